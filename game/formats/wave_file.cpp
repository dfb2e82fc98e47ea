/*
 * Opens a WAV file and hands out its samples in pieces. Open has FindChunks walk the chunks until
 * it knows both format and samples, then Rewind goes to the first sample. From there Read moves
 * the stream and left_ on together, so both have to be set together too, as Rewind does.
 */
#include "game/formats/wave_file.h"

#include <algorithm>
#include <array>

#include "game/base/bytes.h"

namespace tarmavox {
namespace {

constexpr std::size_t kFormatSize = 16;
constexpr int kPlainSamples = 1;

std::optional<platform::SoundFormat> ReadFormat(std::span<const std::byte> chunk) {
    ByteReader in(chunk);
    if (in.U16Le() != kPlainSamples) return std::nullopt;
    platform::SoundFormat format;
    format.channels = in.U16Le();
    format.samplesPerSecond = in.I32Le();
    in.Skip(6);  // bytes a second and bytes a frame follow from the rest
    format.bitsPerSample = in.U16Le();
    if (!in.Ok() || !format.IsPlayable()) return std::nullopt;
    return format;
}

}  // namespace

std::optional<WaveFile> WaveFile::Open(platform::Path const& path) {
    std::error_code error;
    auto const size = std::filesystem::file_size(path, error);
    if (error) return std::nullopt;
    WaveFile wave(path);
    if (!wave.FindChunks(size)) return std::nullopt;
    wave.Rewind();
    return wave;
}

bool WaveFile::FindChunks(std::size_t fileSize) {
    std::array<std::byte, kFormatSize> bytes;
    // All calls share one buffer, so a reader must be used up before the next call. It covers only
    // the bytes that the file really gave.
    auto const take = [&](std::size_t count) {
        file_.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(count));
        return ByteReader(std::span(bytes).first(static_cast<std::size_t>(file_.gcount())));
    };
    ByteReader head = take(12);
    if (head.Tag() != "RIFF"_tag) return false;
    head.Skip(4);
    if (head.Tag() != "WAVE"_tag) return false;

    bool hasFormat = false;
    // The two chunks may come in either order. 0 can mean "not found yet", since samples start at
    // 20 or later.
    for (std::size_t at = 12; !hasFormat || dataStart_ == 0;) {
        file_.seekg(static_cast<std::streamoff>(at));
        ByteReader chunk = take(8);
        Tag const id = chunk.Tag();
        std::size_t const size = chunk.U32Le();
        at += 8;
        // Ok() has to come first: with a whole header read, at is within the file and the
        // subtraction can't wrap round.
        if (!chunk.Ok() || size > fileSize - at) return false;
        if (id == "data"_tag) {
            dataStart_ = at;
            dataSize_ = size;
        } else if (id == "fmt "_tag) {
            // Longer format chunks are cut to the 16 bytes needed here; one of 14 lacks the bits
            // per sample and is refused by ReadFormat.
            take(std::min(size, kFormatSize));
            auto const format = ReadFormat(std::span(bytes).first(std::min(size, kFormatSize)));
            if (!format) return false;
            format_ = *format;
            hasFormat = true;
        }
        // Chunks start at even offsets, so one of 5 bytes takes up 6.
        at += size + size % 2;
    }
    return true;
}

std::size_t WaveFile::Read(std::span<std::byte> room) {
    // The limit of left_ keeps chunks behind the samples from being read as sound.
    file_.read(reinterpret_cast<char*>(room.data()),
               static_cast<std::streamsize>(std::min(room.size(), left_)));
    auto const count = static_cast<std::size_t>(file_.gcount());
    left_ -= count;
    return count;
}

void WaveFile::Rewind() {
    // A read that met the end of the file leaves error flags, with which seekg would fail.
    file_.clear();
    file_.seekg(static_cast<std::streamoff>(dataStart_));
    left_ = dataSize_;
}

}  // namespace tarmavox
