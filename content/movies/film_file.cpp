/*
 * Packs a film into an AVI file in memory, with ZMBV pictures and 4-bit ADPCM sound. Sound is made
 * and packed on one thread while the scenes are packed on others; then both are interleaved and
 * indexed. The headers are built after that, though they stand first in the file, since they need
 * the numbers of frames and blocks. The frame rate must be above zero, as it is a divisor.
 */
#include <algorithm>
#include <future>

#include "content/movies/film.h"
#include "content/movies/motion_video.h"
#include "content/movies/packed_sound.h"

namespace content {
namespace {

using tarmavox::Bytes;
using tarmavox::ByteWriter;
using tarmavox::operator""_tag;

// The chunks of an AVI file: a name, a length, and contents of an even number of bytes.
Bytes Chunk(tarmavox::Tag name, Bytes const& contents) {
    ByteWriter out;
    out.Tag(name);
    // The length leaves out the padding: 3 bytes of contents make a chunk of 12 bytes that gives
    // its length as 3.
    out.U32Le(static_cast<std::uint32_t>(contents.size()));
    out.Put(contents);
    if (contents.size() % 2) out.U8(0);
    return out.Release();
}

Bytes List(tarmavox::Tag form, tarmavox::Tag name, std::initializer_list<Bytes> chunks) {
    ByteWriter out;
    // The name is part of the contents, so the length counts it.
    out.Tag(name);
    for (Bytes const& chunk : chunks) out.Put(chunk);
    return Chunk(form, out.Data());
}

// Numbers in a row, all little-endian.
void PutWords(ByteWriter& out, std::initializer_list<std::size_t> words) {
    for (std::size_t const word : words) out.U32Le(static_cast<std::uint32_t>(word));
}

Bytes FileHeader(Film const& film, Picture const& first, std::size_t frames) {
    constexpr std::uint32_t kHasIndex = 0x10;
    ByteWriter out;
    PutWords(out, {1'000'000u / static_cast<std::uint32_t>(film.frameRate), 0, 0, kHasIndex, frames, 0,
                   film.sound ? 2u : 1u, 0, static_cast<std::size_t>(first.width),
                   static_cast<std::size_t>(first.height), 0, 0, 0, 0});
    return Chunk("avih"_tag, out.Data());
}

// Pictures or blocks of sound, `rate` of them in `seconds`.
struct Track {
    tarmavox::Tag kind, codec;
    int seconds, rate;
    std::size_t length;
    int bytes;  // of each, if all are equal
};
Bytes TrackHeader(Track const& track) {
    ByteWriter out;
    out.Tag(track.kind);
    if (track.codec)
        out.Tag(track.codec);
    else
        out.U32Le(0);
    // Players divide `rate` by `seconds`. For sound that is samples a second by samples a block,
    // which gives blocks a second, and so `length` counts blocks.
    PutWords(out, {0, 0, 0, static_cast<std::size_t>(track.seconds), static_cast<std::size_t>(track.rate), 0,
                   track.length, 0, 0xFFFFFFFF, static_cast<std::size_t>(track.bytes), 0, 0});
    return Chunk("strh"_tag, out.Data());
}

Bytes PictureTrack(Film const& film, Picture const& first, std::size_t frames) {
    ByteWriter format;
    PutWords(format, {40, static_cast<std::size_t>(first.width), static_cast<std::size_t>(first.height)});
    format.U16Le(1), format.U16Le(8);
    format.Tag("ZMBV"_tag);
    PutWords(format, {first.texels.size(), 0, 0, 0, 0});
    return List("LIST"_tag, "strl"_tag,
                {TrackHeader({"vids"_tag, "ZMBV"_tag, 1, film.frameRate, frames, 0}),
                 Chunk("strf"_tag, format.Data())});
}

Bytes SoundTrack(std::size_t blocks) {
    // Without sound the empty result adds nothing to the header list, so no second track is
    // declared.
    if (blocks == 0) return {};
    ByteWriter format;
    constexpr int kFourBitSteps = 0x11;
    format.U16Le(kFourBitSteps), format.U16Le(1);
    PutWords(format, {sound::kRate, sound::kRate * kPackedBlockBytes / kPackedBlockSamples});
    // Block size, bits a sample, two more bytes to come, and in those the samples a block.
    for (int const value : {kPackedBlockBytes, 4, 2, kPackedBlockSamples})
        format.U16Le(static_cast<std::uint32_t>(value));
    return List("LIST"_tag, "strl"_tag,
                {TrackHeader({"auds"_tag, 0, kPackedBlockSamples, sound::kRate, blocks, kPackedBlockBytes}),
                 Chunk("strf"_tag, format.Data())});
}

struct PackedFrame {
    Bytes bytes;
    bool isKey;
};

// Scenes are packed on all cores.
std::vector<PackedFrame> PackFrames(Film const& film) {
    std::vector<std::future<std::vector<PackedFrame>>> scenes;
    for (Scene const& scene : film.scenes) {
        // The reference to the scene stays valid because the results are fetched before this
        // method returns. A scene has its own `MotionVideo` and starts with a key frame, so its
        // packing doesn't depend on another scene.
        scenes.push_back(std::async(std::launch::async, [&scene] {
            MotionVideo video(scene);
            std::vector<PackedFrame> frames{{video.First(), true}};
            for (std::size_t frame = 1; frame < scene.pictures.size(); ++frame)
                frames.push_back({video.PackNext(scene.pictures[frame]), false});
            return frames;
        }));
    }
    std::vector<PackedFrame> frames;
    // Fetched in the order of the film, whichever scene is ready first.
    for (auto& scene : scenes)
        for (PackedFrame& frame : scene.get()) frames.push_back(std::move(frame));
    return frames;
}

// The tracks' chunks with their index.
class Chunks {
public:
    Chunks() { contents_.Tag("movi"_tag); }
    void Add(tarmavox::Tag name, Bytes const& bytes, bool isKey) {
        constexpr std::uint32_t kIsKeyFrame = 0x10;
        index_.Tag(name);
        // Must come before the chunk is put: the size so far is its offset, counted from the
        // `movi` tag. The first chunk lies at 4; if it has 5 bytes, it takes 8 + 6, and the next
        // lies at 18.
        PutWords(index_, {isKey ? kIsKeyFrame : 0, contents_.Size(), bytes.size()});
        contents_.Put(Chunk(name, bytes));
    }
    Bytes Contents() const { return Chunk("LIST"_tag, contents_.Data()); }
    Bytes Index() const { return Chunk("idx1"_tag, index_.Data()); }

private:
    ByteWriter contents_, index_;
};

// The sound that belongs to a picture comes before it.
Chunks Interleave(std::vector<PackedFrame> const& frames, std::vector<Bytes> const& sound, int frameRate) {
    Chunks chunks;
    std::size_t block = 0;
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        // Counted from the film's start, so rounding doesn't add up. If `kRate` were 22050 with 15
        // pictures a second, this would be 1470 for the first picture and 2940 for the second;
        // blocks that begin before it go in.
        std::size_t const until = (frame + 1) * sound::kRate / static_cast<std::size_t>(frameRate);
        for (; block < sound.size() && block * kPackedBlockSamples < until; ++block)
            chunks.Add("01wb"_tag, sound[block], true);
        chunks.Add("00dc"_tag, frames[frame].bytes, frames[frame].isKey);
    }
    return chunks;
}

}  // namespace

Bytes MakeFilmFile(Film const& film) {
    auto packing =
        std::async(std::launch::async, [&] { return PackSound(film.sound ? film.sound() : sound::Wave()); });
    std::vector<PackedFrame> const frames = PackFrames(film);
    std::vector<Bytes> const sound = packing.get();
    Chunks const chunks = Interleave(frames, sound, film.frameRate);
    // Throws when the film has no scene or its first scene no picture. The size of this picture is
    // declared for the whole film.
    Picture const& first = film.scenes.at(0).pictures.at(0);
    Bytes const headers = List("LIST"_tag, "hdrl"_tag,
                               {FileHeader(film, first, frames.size()),
                                PictureTrack(film, first, frames.size()), SoundTrack(sound.size())});
    return List("RIFF"_tag, "AVI "_tag, {headers, chunks.Contents(), chunks.Index()});
}

}  // namespace content
