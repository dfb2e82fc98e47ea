// Shows the street and a rear-view mirror in a window, drawn with OpenGL, for some seconds:
//   hardware_viewer seconds [day|night] [x y z heading pitch]
// Lengths are whole units, angles tenths of a degree.
#include <cstdlib>
#include <iostream>
#include <string_view>

#include "game/engine/hardware/hardware_view.h"
#include "game/engine/view.h"
#include "platform/clock.h"
#include "platform/graphics/hardware_drawing.h"
#include "platform/window.h"
#include "tests/by_hand/engine_viewer/street.h"
#include "tests/engine/shapes.h"

int main(int argc, char** argv) {
    using namespace tarmavox;
    int const seconds = argc > 1 ? std::atoi(argv[1]) : 10;
    bool const night = argc > 2 && std::string_view(argv[2]) == "night";
    int place[] = {0, 12, -300, 0, 0};
    for (int i = 0; i < 5 && i + 3 < argc; ++i) place[i] = std::atoi(argv[i + 3]);

    platform::Window window("Street", 640, 480, false);
    platform::HardwareDrawing* const device = window.IsOpen() ? window.Hardware() : nullptr;
    if (!device) {
        std::cerr << "no OpenGL here\n";
        return 1;
    }
    Street street(night ? Daytime::Night : Daytime::Day);
    SetRenderBackEnd(device, street.Colours());
    SetFogDistance(GetFarClip());
    Street::Frame frame{640, 480, {}}, mirror{184, 64, {}};
    int frames = 0;
    std::uint32_t const start = platform::Milliseconds();
    while (platform::Milliseconds() - start < seconds * 1000u) {
        BeginHardwareFrame(night);
        street.Look(frame, shapes::At(place[0], place[1], place[2]), place[3], place[4]);
        SetMirrorView(true);
        street.Look(mirror, shapes::At(place[0], place[1], place[2]), place[3] + 1800, 0);
        SetMirrorView(false);
        device->EndFrame();
        ++frames;
    }
    std::cout << frames / seconds << " frames a second\n";
    SetRenderBackEnd(nullptr, street.Colours());
}
