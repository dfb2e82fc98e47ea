// Shows a test card, fades it away and back, and plays a chord; then a movie runs on the card's screen: the
// file named on the command line, or a small one of four colors. Escape ends it, Space fades and plays again,
// F fills the screen.
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <numbers>
#include <utility>

#include "platform/clock.h"
#include "platform/files.h"
#include "platform/keys.h"
#include "platform/messages.h"
#include "platform/movies/movie.h"
#include "platform/sound/sound.h"
#include "platform/system.h"
#include "platform/text.h"
#include "platform/window.h"
#include "tests/platform/small_movie.h"

namespace platform {
namespace {

constexpr int kRamps = 14, kShades = 16, kMovieColor = kFirstFreeColor, kFirstRampColor = kMovieColor + 1;
constexpr Point kScreen = {400, 40};

Palette CardColors() {
    Palette palette = SystemPalette();
    for (int ramp = 0; ramp < kRamps; ++ramp)
        for (int shade = 0; shade < kShades; ++shade) {
            auto const part = [&](int third) {
                double const turn = 2 * std::numbers::pi * (ramp / double{kRamps} + third / 3.0);
                return static_cast<std::uint8_t>((150 + 100 * std::cos(turn)) * (shade + 1) / kShades);
            };
            palette[kFirstRampColor + ramp * kShades + shade] = {part(0), part(1), part(2)};
        }
    return palette;
}

Surface DrawCard(Palette const& palette) {
    Surface card(640, 480);
    Fill(card, card.Bounds(), 248);
    for (int x = 0; x < 640; x += 40) DrawLine(card, {x, 0}, {x, 480}, 7);
    for (int y = 0; y < 480; y += 40) DrawLine(card, {0, y}, {640, y}, 7);
    for (int i = 0; i < kRamps * kShades; ++i)
        Fill(card, Rect::Sized(40 + i % kShades * 20, 40 + i / kShades * 20, 20, 20),
             static_cast<std::uint8_t>(kFirstRampColor + i));
    for (int width = 1; width < 8; ++width)
        DrawLine(card, {380, 200 + 14 * width}, {600, 190 + 20 * width}, 255, width);
    Surface piece(80, 80);
    Copy(piece, {}, card, {40, 40, 120, 120});
    Stretch(card, Rect::Sized(40, 340, 120, 40), piece, {80, 0, 0, 80});

    int y = 330;
    for (FontStyle const& style :
         {FontStyle{.face = "haettenschweiler", .height = 36}, FontStyle{.height = 12},
          FontStyle{.height = 14, .bold = true}, FontStyle{.height = 18, .italic = true, .underline = true}})
        y += Font(style).Draw(card, {180, y, 620, 480},
                              "Player's choice: Gr\xFC\xDF"
                              "e, \xE9t\xE9, 50 %",
                              NearestColor(palette, {255, 255, 255}));
    DrawLine(card, {0, 0}, {640, 0}, 249), DrawLine(card, {639, 0}, {639, 480}, 249);
    DrawLine(card, {0, 479}, {640, 479}, 249), DrawLine(card, {0, 0}, {0, 480}, 249);
    return card;
}

Voice Chord() {
    constexpr int kRate = 22050;
    std::vector<std::int16_t> samples(2 * kRate);
    for (std::size_t i = 0; i < samples.size(); ++i) {
        double const seconds = i / double{kRate};
        double sum = 0;
        for (double note : {261.6, 329.6, 392.0}) sum += std::sin(2 * std::numbers::pi * note * seconds);
        samples[i] = static_cast<std::int16_t>(6000 * sum * std::exp(-2 * seconds));
    }
    return Voice({.samplesPerSecond = kRate}, std::as_bytes(std::span(samples)));
}

void Fade(Window& window, Surface const& picture, Palette const& palette) {
    constexpr int kSteps = 30;
    for (int step = -kSteps; step <= kSteps; ++step) {
        Palette faded = palette;
        for (int i = kFirstFreeColor; i <= kLastFreeColor; ++i) {
            auto const part = [&](int value) {
                return static_cast<std::uint8_t>(value * std::abs(step) / kSteps);
            };
            faded[i] = {part(palette[i].red), part(palette[i].green), part(palette[i].blue)};
        }
        window.Present(picture, faded);
    }
}

Path MakeSmallMovie() {
    Path const file = std::filesystem::temp_directory_path() / "tarmavox-demo.smk";
    WriteFile(file, SmackerMovie(160, 500, kMovieColor,
                                 {{252, 200, 0}, {0, 160, 160}, {0, 160, 60}, {252, 60, 0}}));
    return file;
}

int Run(char const* movieFile) {
    TurnSignalsIntoMessages();
    OpenSoundDevice();
    Window window("Test card", 640, 480, false);
    if (!window.IsOpen()) return 1;
    Palette palette = CardColors();
    Surface card = DrawCard(palette);
    Voice chord = Chord();
    Movie movie(movieFile ? Path(movieFile) : MakeSmallMovie());
    movie.SetVolume(-1200);

    for (bool fades = true;;) {
        while (auto message = NextMessage()) {
            if (message->kind == MessageKind::CloseRequest) return 0;
            if (message->kind != MessageKind::KeyDown || message->repeat) continue;
            if (message->key == kKeyEscape) return 0;
            if (message->key == kKeySpace) fades = true;
            if (message->key == 'F') window.SetFullScreen(!window.IsFullScreen());
        }
        if (std::exchange(fades, false)) {
            chord.Restart();
            chord.Play(false);
            Fade(window, card, palette);
        }
        if (movie.FrameDue()) {
            movie.DrawFrame(card, kScreen, palette);
            if (movie.OwnPalette()) palette[kMovieColor] = (*movie.OwnPalette())[kMovieColor];
            movie.Advance();
        }
        window.Present(card, palette);
    }
}

}  // namespace
}  // namespace platform

int main(int count, char** arguments) {
    int const result = platform::Run(count > 1 ? arguments[1] : nullptr);
    platform::CloseSoundDevice();
    return result;
}
