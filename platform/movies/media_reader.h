// One track of a film or sound file, decoded frame after frame.
#pragma once

#include <filesystem>
#include <memory>
#include <optional>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace platform {

class MediaReader {
public:
    // The format is known by the content. Nothing is thrown: IsOpen tells.
    MediaReader(std::filesystem::path const& file, AVMediaType kind);

    bool IsOpen() const { return decoder_ != nullptr; }
    // Pictures a second; nothing when the file doesn't tell.
    std::optional<double> FrameRate() const;
    AVCodecContext const& Decoder() const { return *decoder_; }
    // Pictures or pieces of sound in the track, counted where the file doesn't say.
    int CountFrames();
    // Valid until the next call; null at the end. Damaged frames are left out.
    AVFrame const* Next();
    void Rewind();

private:
    void Open();
    bool ReadPacket();

    struct Free {
        void operator()(AVFormatContext* p) const { avformat_close_input(&p); }
        void operator()(AVCodecContext* p) const { avcodec_free_context(&p); }
        void operator()(AVFrame* p) const { av_frame_free(&p); }
        void operator()(AVPacket* p) const { av_packet_free(&p); }
    };
    std::filesystem::path file_;
    AVMediaType kind_;
    int track_ = -1;
    std::unique_ptr<AVFormatContext, Free> format_;
    std::unique_ptr<AVCodecContext, Free> decoder_;
    std::unique_ptr<AVFrame, Free> frame_;
    std::unique_ptr<AVPacket, Free> packet_;
};

}  // namespace platform
