// VoiceCodec: one channel of sound as it travels, in frames of 20 ms.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct OpusDecoder;
struct OpusEncoder;

namespace engine {

using VoiceFrame = std::vector<float>; // VoiceCodec::Samples of them, from -1 to 1

struct VoiceCodec {
    static constexpr int Rate = 48000, Samples = 960;
    static constexpr double Seconds = double(Samples) / Rate;
    static constexpr int MostBytes = 500; // of a frame
};

class VoiceEncoder {
public:
    VoiceEncoder();
    void SetMusic(bool on); // more is heard of it, and it takes more room
    std::string Encode(const VoiceFrame& frame);

private:
    std::unique_ptr<OpusEncoder, void (*)(OpusEncoder*)> codec_;
    bool isMusic_ = true;
};

class VoiceDecoder {
public:
    VoiceDecoder();
    // What can't be read counts as lost.
    VoiceFrame Decode(std::string_view bytes);
    VoiceFrame Replace(); // a frame that didn't come, as what was before goes on

private:
    VoiceFrame Read(std::string_view bytes);
    std::unique_ptr<OpusDecoder, void (*)(OpusDecoder*)> codec_;
};

} // namespace engine
