// What reading and writing films share of the library that does it; for .cpp files only.
#pragma once

#include "engine/base/Errors.h"
#include "engine/base/Log.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavutil/dict.h>
}

#include <memory>
#include <string>

namespace engine {

// The library's own functions take a pointer to the pointer.
template <auto Function>
struct Free {
    template <class T>
    void operator()(T* one) const {
        Function(&one);
    }
};
using Codec = std::unique_ptr<AVCodecContext, Free<avcodec_free_context>>;
using Frame = std::unique_ptr<AVFrame, Free<av_frame_free>>;
using Packet = std::unique_ptr<AVPacket, Free<av_packet_free>>;

class Options {
public:
    Options() = default;
    Options(const Options&) = delete;
    ~Options() { av_dict_free(&all_); }
    void Set(const char* name, const char* value) { av_dict_set(&all_, name, value, 0); }
    AVDictionary** Get() { return &all_; }

private:
    AVDictionary* all_ = nullptr;
};

// It likes to talk; errors come as results.
inline const bool isLibavQuiet = (av_log_set_level(AV_LOG_QUIET), true);

inline std::string LibavError(int number) {
    char text[AV_ERROR_MAX_STRING_SIZE] = {};
    av_strerror(number, text, sizeof(text));
    return text;
}

} // namespace engine
