// Flies over a city and writes what it sees:
//   city_flight OUT.ppm day|night CITY X Y HEIGHT HEADING PITCH [X Y HEIGHT HEADING PITCH FRAMES]
// CITY is a file, `tiles` for a city of every tile code, or `town`. X and Y count tiles, HEIGHT is over what
// stands there, angles are tenths of a degree. With a second place it flies there and writes OUT000.ppm on.
// When OUT is `window`, OpenGL draws into one, each picture for a second.
#include <chrono>
#include <cstdio>
#include <string>
#include <thread>
#include <vector>

#include "game/world/city_import.h"
#include "platform/window.h"
#include "tests/by_hand/city_flight/flight.h"
#include "tests/by_hand/city_flight/tile_city.h"

namespace {

using namespace tarmavox;

std::unique_ptr<CityGrids> CityOf(std::string const& name) {
    return name == "tiles" ? TileCity() : name == "town" ? TownCity() : LoadCity(name);
}

Viewpoint Between(Viewpoint const& a, Viewpoint const& b, double t) {
    auto const mix = [t](double from, double to) { return from + t * (to - from); };
    return {mix(a.x, b.x), mix(a.y, b.y), mix(a.height, b.height), mix(a.headingTenths, b.headingTenths),
            mix(a.pitchTenths, b.pitchTenths)};
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<std::string> const words(arguments + 1, arguments + count);
    if (words.size() != 8 && words.size() != 14) {
        std::puts(
            "city_flight OUT.ppm day|night CITY X Y HEIGHT HEADING PITCH [X Y HEIGHT HEADING PITCH FRAMES]");
        return 2;
    }
    auto const place = [&](std::size_t first) {
        auto const number = [&](std::size_t i) { return std::stod(words[first + i]); };
        return Viewpoint{number(0), number(1), number(2), number(3), number(4)};
    };
    auto const city = CityOf(words[2]);
    if (!city) return std::puts("no such city"), 1;
    std::unique_ptr<platform::Window> window;
    if (words[0] == "window") window = std::make_unique<platform::Window>("Flight", 640, 480, false);
    CityFlight flight(words[1] == "night" ? Hour::kNight : Hour::kDay, window ? window->Hardware() : nullptr);
    flight.Enter(*city);
    auto const show = [&](std::string const& file) {
        if (!window) return flight.WritePicture(file);
        std::this_thread::sleep_for(std::chrono::seconds(1));
        return true;
    };
    if (words.size() == 8) {
        flight.Look(place(3));
        return show(words[0]) ? 0 : 1;
    }

    int const frames = std::stoi(words[13]);
    std::chrono::duration<double, std::milli> drawing{};
    for (int frame = 0; frame < frames; ++frame) {
        auto const start = std::chrono::steady_clock::now();
        flight.Look(Between(place(3), place(8), static_cast<double>(frame) / frames));
        drawing += std::chrono::steady_clock::now() - start;
        char number[16];
        std::snprintf(number, sizeof number, "%03d.ppm", frame);
        std::string const file = words[0].substr(0, words[0].rfind('.')) + number;
        if (!show(file)) return 1;
    }
    std::printf("%.2f ms a picture\n", drawing.count() / frames);
}
