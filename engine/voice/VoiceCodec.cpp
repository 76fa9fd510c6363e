/*
 * Packs frames with Opus and unpacks them again. Both sides keep a state that runs from frame to
 * frame, so each stream needs its own encoder and decoder. The encoder throws when Opus fails,
 * while decoding hands out a full frame even for what is lost or broken.
 */
#include "engine/voice/VoiceCodec.h"

#include "engine/base/Errors.h"

#include <opus/opus.h>

#include <utility>

namespace engine {

VoiceEncoder::VoiceEncoder() : codec_(nullptr, &opus_encoder_destroy) {
    int error = 0;
    codec_.reset(opus_encoder_create(VoiceCodec::Rate, 1, OPUS_APPLICATION_VOIP, &error));
    if (error != OPUS_OK)
        throw Error(opus_strerror(error));
    // isMusic_ starts as true, so this counts as a change and really sets the values for speech.
    SetMusic(false);
}

void VoiceEncoder::SetMusic(bool on) {
    if (std::exchange(isMusic_, on) == on)
        return;
    opus_encoder_ctl(codec_.get(), OPUS_SET_BITRATE(on ? 80'000 : 32'000));
    opus_encoder_ctl(codec_.get(), OPUS_SET_SIGNAL(on ? OPUS_SIGNAL_MUSIC : OPUS_SIGNAL_VOICE));
}

std::string VoiceEncoder::Encode(const VoiceFrame& frame) {
    // Room for the largest packet, which is also Opus's limit; at 80 kbit/s a frame takes about
    // 200 bytes.
    std::string bytes(VoiceCodec::MostBytes, '\0');
    int size = opus_encode_float(codec_.get(), frame.data(), VoiceCodec::Samples,
                                 reinterpret_cast<unsigned char*>(bytes.data()), int(bytes.size()));
    if (size < 0)
        throw Error(opus_strerror(size));
    bytes.resize(std::size_t(size));
    return bytes;
}

VoiceDecoder::VoiceDecoder() : codec_(nullptr, &opus_decoder_destroy) {
    int error = 0;
    codec_.reset(opus_decoder_create(VoiceCodec::Rate, 1, &error));
    if (error != OPUS_OK)
        throw Error(opus_strerror(error));
}

VoiceFrame VoiceDecoder::Read(std::string_view bytes) {
    VoiceFrame frame(VoiceCodec::Samples);
    // Without data Opus makes up a frame from what came before.
    auto* data = bytes.empty() ? nullptr : reinterpret_cast<const unsigned char*>(bytes.data());
    int read = opus_decode_float(codec_.get(), data, int(bytes.size()), frame.data(),
                                 VoiceCodec::Samples, 0);
    return read == VoiceCodec::Samples ? frame : VoiceFrame();
}

VoiceFrame VoiceDecoder::Decode(std::string_view bytes) {
    VoiceFrame frame = Read(bytes);
    return frame.empty() ? Replace() : frame;
}
VoiceFrame VoiceDecoder::Replace() {
    VoiceFrame frame = Read("");
    // If even that fails, the empty frame becomes silence.
    frame.resize(VoiceCodec::Samples);
    return frame;
}

} // namespace engine
