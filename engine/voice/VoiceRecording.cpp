/*
 * Encodes a voice as AAC with libavcodec and gathers the packets in file_, each behind a header of
 * seven bytes. Add() takes frames of any length and cuts them through waiting_ into pieces of the
 * encoder's size. Finish() encodes the rest, empties the encoder and hands the bytes out; the
 * encoder takes nothing after that, so one object makes one recording.
 */
#include "engine/voice/VoiceRecording.h"

#include "engine/video/Libav.h"

extern "C" {
#include <libavutil/channel_layout.h>
}

#include <algorithm>
#include <utility>

namespace engine {

struct VoiceRecording::Parts {
    Codec codec;
    engine::Frame frame;
    // Samples written so far, which is the time stamp of the next piece.
    std::int64_t next = 0;
};

static void Check(int result) {
    if (result < 0)
        throw Error("a voice can't be recorded: " + LibavError(result));
}

VoiceRecording::VoiceRecording() : parts_(std::make_unique<Parts>()) {
    const AVCodec* encoder = avcodec_find_encoder(AV_CODEC_ID_AAC);
    parts_->codec.reset(avcodec_alloc_context3(encoder));
    AVCodecContext& codec = *parts_->codec;
    codec.sample_fmt = AV_SAMPLE_FMT_FLTP;
    codec.sample_rate = VoiceCodec::Rate;
    codec.bit_rate = 96'000;
    av_channel_layout_default(&codec.ch_layout, 1);
    Check(avcodec_open2(&codec, encoder, nullptr));
    parts_->frame.reset(av_frame_alloc());
    AVFrame& frame = *parts_->frame;
    frame.format = codec.sample_fmt;
    // The encoder sets frame_size only when it is opened, and the buffer below is sized by these
    // fields, so the order matters.
    frame.nb_samples = codec.frame_size;
    frame.sample_rate = codec.sample_rate;
    Check(av_channel_layout_copy(&frame.ch_layout, &codec.ch_layout));
    Check(av_frame_get_buffer(&frame, 0));
}
// Stands here because Parts is complete only in this file.
VoiceRecording::~VoiceRecording() = default;

// Before each piece what a reader needs to know, since the file has no beginning of its own.
static std::string Header(std::size_t size) {
    constexpr int lowComplexity = 1, rate48000 = 3, channels = 1;
    // The length counts the header too and is spread over three bytes: a packet of 250 gives 257,
    // stored as 0, 32 and 1.
    std::size_t all = size + 7;
    return {char(0xff),
            char(0xf1),
            char(lowComplexity << 6 | rate48000 << 2 | channels >> 2),
            char((channels & 3) << 6 | int(all >> 11)),
            char(all >> 3),
            char(int(all & 7) << 5 | 0x1f),
            char(0xfc)};
}

void VoiceRecording::Write(std::size_t count) {
    AVFrame& frame = *parts_->frame;
    if (count > 0) {
        // The encoder may still hold the buffer of the last piece; then this gives the frame
        // another.
        Check(av_frame_make_writable(&frame));
        std::copy_n(waiting_.begin(), count, reinterpret_cast<float*>(frame.data[0]));
        waiting_.erase(waiting_.begin(), waiting_.begin() + long(count));
        frame.nb_samples = int(count);
        frame.pts = parts_->next;
        parts_->next += std::int64_t(count);
    }
    // A null frame tells the encoder that nothing more comes. Any call may yield no packet or
    // several, hence the loop.
    Check(avcodec_send_frame(parts_->codec.get(), count > 0 ? &frame : nullptr));
    Packet packet(av_packet_alloc());
    while (avcodec_receive_packet(parts_->codec.get(), packet.get()) == 0)
        file_ +=
            Header(std::size_t(packet->size)) +
            std::string(reinterpret_cast<const char*>(packet->data), std::size_t(packet->size));
}

void VoiceRecording::Add(const VoiceFrame& frame) {
    waiting_.insert(waiting_.end(), frame.begin(), frame.end());
    // If the encoder takes 1024 samples, the first 960 wait; the second frame makes 1920, of which
    // 896 stay.
    while (waiting_.size() >= std::size_t(parts_->codec->frame_size))
        Write(std::size_t(parts_->codec->frame_size));
}

std::string VoiceRecording::Finish() {
    // Only the last piece may be shorter than frame_size.
    if (!waiting_.empty())
        Write(waiting_.size());
    Write(0);
    return std::exchange(file_, {});
}

} // namespace engine
