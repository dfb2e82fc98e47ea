// Draws the street into a picture file, without any window:
//   engine_viewer picture.ppm [day|night] [x y z heading pitch]
// Lengths are whole units, angles tenths of a degree.
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <string_view>

#include "tests/by_hand/engine_viewer/street.h"
#include "tests/engine/shapes.h"

int main(int argc, char** argv) {
    using namespace tarmavox;
    if (argc < 2) {
        std::cerr << "engine_viewer picture.ppm [day|night] [x y z heading pitch]\n";
        return 1;
    }
    bool const night = argc > 2 && std::string_view(argv[2]) == "night";
    int place[] = {0, 12, -300, 0, 0};
    for (int i = 0; i < 5 && i + 3 < argc; ++i) place[i] = std::atoi(argv[i + 3]);

    Street street(night ? Daytime::Night : Daytime::Day);
    Street::Frame frame{640, 480, {}};
    street.Look(frame, shapes::At(place[0], place[1], place[2]), place[3], place[4]);

    std::ofstream out(argv[1], std::ios::binary);
    out << "P6 " << frame.width << ' ' << frame.height << " 255\n";
    for (std::uint8_t const pixel : frame.pixels) {
        platform::Color const& colour = street.Colours()[pixel];
        out.put(static_cast<char>(colour.red))
            .put(static_cast<char>(colour.green))
            .put(static_cast<char>(colour.blue));
    }
    return out.flush() ? 0 : 1;
}
