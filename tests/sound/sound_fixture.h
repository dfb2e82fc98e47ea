// Sounds written as files, and what the player would hear of them.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "game/base/bytes.h"
#include "game/base/directories.h"
#include "platform/clock.h"
#include "platform/sound/sound.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {

struct WaveParts {
    std::string form = "RIFFxxxxWAVE";
    int formatTag = 1, channels = 1, hertz = 44100, bits = 16;
    std::uint32_t formatSize = 16;
    int missingBytes = 0;  // that the header promises
};

inline std::string WaveBytes(std::vector<std::int16_t> const& samples, WaveParts const& parts = {}) {
    ByteWriter out;
    out.Put(std::as_bytes(std::span(parts.form)));
    for (Tag const tag : {"LIST"_tag, "fmt "_tag}) {
        out.Tag(tag);
        out.U32Le(parts.formatSize);
        out.U16Le(parts.formatTag);
        out.U16Le(parts.channels);
        out.U32Le(parts.hertz);
        out.U32Le(0);
        out.U16Le(0);
        out.U16Le(parts.bits);
    }
    out.Tag("data"_tag);
    out.U32Le(static_cast<std::uint32_t>(2 * samples.size() + parts.missingBytes));
    for (std::int16_t const sample : samples) out.U16Le(static_cast<std::uint16_t>(sample));
    return {reinterpret_cast<char const*>(out.Data().data()), out.Size()};
}

inline std::vector<std::int16_t> Steady(int frames, int value) {
    return std::vector<std::int16_t>(static_cast<std::size_t>(frames), static_cast<std::int16_t>(value));
}

class SoundFixture : public testing::Test {
protected:
    SoundFixture() {
        SetDataRoots(folder / "player", folder / "shipped");
        EXPECT_TRUE(platform::OpenSoundIntoMemory());
    }
    ~SoundFixture() override { platform::CloseSoundDevice(); }

    platform::Path Put(char const* name, std::vector<std::int16_t> const& samples) const {
        return folder.Make(name, WaveBytes(samples));
    }

    struct Ears {
        int left, right;
        bool operator==(Ears const&) const = default;
    };
    // Goes on by a tenth of a second or as told and gives the last sample, in the size that it has in the
    // file.
    static Ears Listen(int frames = 4410) {
        std::vector<std::int16_t> samples(2 * static_cast<std::size_t>(frames));
        platform::RenderSound(samples);
        return {2 * samples[samples.size() - 2], 2 * samples.back()};
    }
    // In hundredths of a decibel below a sample that is heard in full.
    static int Loss(int heard, int full) {
        return static_cast<int>(std::lround(-2000 * std::log10(static_cast<double>(heard) / full)));
    }

    TemporaryFolder folder;
};

}  // namespace tarmavox
