// VoiceRecording: a voice as the bytes of an AAC file.
#pragma once

#include "engine/voice/VoiceCodec.h"

struct AVCodecContext;

namespace engine {

class VoiceRecording {
public:
    VoiceRecording();
    ~VoiceRecording();

    void Add(const VoiceFrame& frame);
    std::string Finish(); // all of it

private:
    struct Parts;
    void Write(std::size_t count); // 0: what the encoder has kept back
    std::unique_ptr<Parts> parts_;
    std::vector<float> waiting_;
    std::string file_;
};

} // namespace engine
