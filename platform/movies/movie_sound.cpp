/*
 * Decodes the sound track of a movie into 16-bit samples for a Voice. The voice calls Fill for
 * more bytes; Fill empties samples_ and has Decode refill it from the reader. PlayFrom starts the
 * track from its beginning and sets bytesToSkip_, which Decode uses up before any sound is let
 * through. If the track can't be opened or converted, voice_ stays empty and PlayFrom does
 * nothing.
 */
#include "platform/movies/movie_sound.h"

#include <algorithm>

extern "C" {
#include <libavutil/channel_layout.h>
#include <libswresample/swresample.h>
}

namespace platform {

namespace {

constexpr int kSampleBytes = 2;

}  // namespace

MovieSound::MovieSound(std::filesystem::path const& file) : reader_(file, AVMEDIA_TYPE_AUDIO) {
    if (!reader_.IsOpen()) return;
    AVCodecContext const& from = reader_.Decoder();
    int const channels = std::min(from.ch_layout.nb_channels, 2);
    AVChannelLayout wanted;
    av_channel_layout_default(&wanted, channels);
    AVChannelLayout layout = from.ch_layout;  // borrowed
    // Some files tell only the number of channels, so the usual layout for that number is assumed.
    if (layout.order == AV_CHANNEL_ORDER_UNSPEC) av_channel_layout_default(&layout, layout.nb_channels);
    if (swr_alloc_set_opts2(&converter_, &wanted, AV_SAMPLE_FMT_S16, from.sample_rate, &layout,
                            from.sample_fmt, from.sample_rate, 0, nullptr) < 0 ||
        swr_init(converter_) < 0)
        return;
    frameBytes_ = static_cast<std::size_t>(channels * kSampleBytes);
    samplesPerSecond_ = from.sample_rate;
    decodedFormat_ = from.sample_fmt;
    decodedChannels_ = from.ch_layout.nb_channels;
    SoundFormat const format{.samplesPerSecond = from.sample_rate, .channels = channels};
    // The callback holds this, so the object must stay where it is while the voice lives.
    voice_ = Voice(format, [this](std::span<std::byte> room) { return Fill(room); });
}

MovieSound::~MovieSound() {
    // The voice goes first, because Fill uses the converter that is freed next.
    voice_ = Voice();
    swr_free(&converter_);
}

void MovieSound::PlayFrom(double seconds) {
    if (!voice_) return;
    voice_.Stop();
    reader_.Rewind();
    samples_.clear();
    taken_ = 0;
    // Rounding to whole sample frames before multiplying keeps the channels in step. At 22050 Hz
    // in stereo, 2.5 seconds are 55125 frames of 4 bytes, 220500 bytes.
    bytesToSkip_ = static_cast<std::size_t>(seconds * samplesPerSecond_) * frameBytes_;
    voice_.Play(false);
}

bool MovieSound::Decode() {
    AVFrame const* const frame = reader_.Next();
    if (!frame) return false;
    if (frame->format != decodedFormat_ || frame->ch_layout.nb_channels != decodedChannels_) {
        samples_.clear();  // a file may change its mind on the way
        taken_ = 0;
        // Returns true with nothing to take, so Fill simply asks for the next frame.
        return true;
    }
    // This is an upper bound; the size is cut to what was really converted below.
    samples_.resize(static_cast<std::size_t>(swr_get_out_samples(converter_, frame->nb_samples)) *
                    frameBytes_);
    auto* out = reinterpret_cast<std::uint8_t*>(samples_.data());
    int const frames = swr_convert(converter_, &out, static_cast<int>(samples_.size() / frameBytes_),
                                   const_cast<std::uint8_t const**>(frame->extended_data), frame->nb_samples);
    samples_.resize(static_cast<std::size_t>(std::max(frames, 0)) * frameBytes_);
    // With 5000 bytes to skip and 4096 decoded, the whole buffer is passed over and 904 bytes
    // remain for the next one.
    taken_ = std::min(bytesToSkip_, samples_.size());
    bytesToSkip_ -= taken_;
    return true;
}

std::size_t MovieSound::Fill(std::span<std::byte> room) {
    std::size_t written = 0;
    while (written < room.size()) {
        if (taken_ == samples_.size() && !Decode()) break;
        std::size_t const count = std::min(room.size() - written, samples_.size() - taken_);
        std::copy_n(samples_.begin() + static_cast<std::ptrdiff_t>(taken_), count,
                    room.begin() + static_cast<std::ptrdiff_t>(written));
        taken_ += count;
        written += count;
    }
    // Less than the room asked for means that the track has ended.
    return written;
}

}  // namespace platform
