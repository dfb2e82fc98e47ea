/*
 * Opens one track of a media file with FFmpeg and gives out its decoded frames in order. Open
 * picks the track and builds the decoder, then Next feeds it packets until a frame comes out.
 * Counting and decoding share one read position in the file, so CountFrames rewinds after reading
 * through it. FrameRate and CountFrames need IsOpen to be true first.
 */
#include "platform/movies/media_reader.h"

namespace platform {

MediaReader::MediaReader(std::filesystem::path const& file, AVMediaType kind)
    : file_(file), kind_(kind), frame_(av_frame_alloc()), packet_(av_packet_alloc()) {
    av_log_set_level(AV_LOG_FATAL);
    Open();
}

void MediaReader::Open() {
    decoder_.reset();
    format_.reset();
    // Some formats are lists of addresses: none of them may lead into the network.
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", "file", 0);
    AVFormatContext* format = nullptr;
    // The prefix keeps a file name with a colon in it from being read as a protocol.
    int const opened = avformat_open_input(&format, ("file:" + file_.string()).c_str(), nullptr, &options);
    av_dict_free(&options);
    if (opened != 0) return;
    // From here on the context is owned. The returns below leave decoder_ null, which is how
    // IsOpen tells of a failure.
    format_.reset(format);
    if (avformat_find_stream_info(format, nullptr) < 0) return;

    AVCodec const* codec = nullptr;
    track_ = av_find_best_stream(format, kind_, -1, -1, &codec, 0);
    if (track_ < 0 || !codec) return;
    for (unsigned i = 0; i < format->nb_streams; ++i)
        format->streams[i]->discard = static_cast<int>(i) == track_ ? AVDISCARD_DEFAULT : AVDISCARD_ALL;
    decoder_.reset(avcodec_alloc_context3(codec));
    if (avcodec_parameters_to_context(decoder_.get(), format->streams[track_]->codecpar) < 0 ||
        avcodec_open2(decoder_.get(), codec, nullptr) < 0)
        decoder_.reset();
}

bool MediaReader::ReadPacket() {
    while (av_read_frame(format_.get(), packet_.get()) >= 0) {
        if (packet_->stream_index == track_) return true;
        av_packet_unref(packet_.get());
    }
    return false;
}

std::optional<double> MediaReader::FrameRate() const {
    AVRational const rate = av_guess_frame_rate(format_.get(), format_->streams[track_], nullptr);
    return rate.num > 0 && rate.den > 0 ? std::optional(av_q2d(rate)) : std::nullopt;
}

int MediaReader::CountFrames() {
    if (std::int64_t const told = format_->streams[track_]->nb_frames; told > 0)
        return static_cast<int>(told);
    int frames = 0;
    // Counts packets without decoding them, so damaged ones count too.
    for (; ReadPacket(); ++frames) av_packet_unref(packet_.get());
    Rewind();
    return frames;
}

AVFrame const* MediaReader::Next() {
    while (IsOpen()) {
        int const received = avcodec_receive_frame(decoder_.get(), frame_.get());
        if (received == 0) return frame_.get();
        if (received == AVERROR_EOF) return nullptr;
        bool const more = ReadPacket();
        // The null packet at the end of the file makes the decoder give out the frames it still
        // holds; after the last of them it answers AVERROR_EOF.
        avcodec_send_packet(decoder_.get(), more ? packet_.get() : nullptr);
        if (more) av_packet_unref(packet_.get());
    }
    return nullptr;
}

void MediaReader::Rewind() {
    if (!IsOpen()) return;
    avcodec_flush_buffers(decoder_.get());
    // Where seeking fails, opening the file anew also leads back to its start.
    if (av_seek_frame(format_.get(), track_, 0, AVSEEK_FLAG_BACKWARD) < 0) Open();
}

}  // namespace platform
