// JitterBuffer: frames of a voice as they arrive, late, in disorder or not at all; and out of it one every
// 20 ms. It waits longer for a line that is less steady.
#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace engine {

struct VoicePacket {
    std::uint16_t number = 0;
    bool isLast = false; // a pause follows
    std::string frame;
    std::string before; // the frame before it once more, since that may be lost

    std::string Write() const;
    static VoicePacket Read(std::string_view data); // with "" as its frame when it is none
    static constexpr std::size_t MostBytes = 1010;
};

class JitterBuffer {
public:
    void Put(VoicePacket packet, double now); // in seconds

    struct Next {
        enum Kind { Silence, Frame, Lost } kind = Silence;
        std::string frame;
    };
    Next Take();

    int Depth() const { return depth_; } // how many frames it waits for

private:
    void Measure(long number, double now);
    void CatchUp();
    Next Miss();

    struct Waiting {
        std::string frame;
        bool isLast;
    };
    std::map<long, Waiting> waiting_;
    bool isPlaying_ = false, hasBegun_ = false, hasPaused_ = false;
    long newest_ = 0; // numbers as they would be without turning over
    long next_ = 0;   // to be played
    int missed_ = 0;  // in a row, with nothing after them
    double earliest_ = 0, late_ = 0;
    int depth_ = 2;
};

} // namespace engine
