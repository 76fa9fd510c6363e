// SoundWorld: brings what plays in the world to the mixer, and back what has been heard.
#pragma once

#include "engine/sound/Mixer.h"
#include "engine/sound/SoundSource.h"

namespace engine {

class SoundWorld {
public:
    static SoundWorld& Get(); // begins with the first sound
    SoundWorld();

    // All that is heard, frame by frame; for recordings and tests.
    Listeners<SoundPiece> heard;

    std::vector<SoundSource*> sources; // that play or pause
    std::vector<Node*> listeners;
    const Node* Listener() const { return listeners.empty() ? nullptr : listeners.front(); }

private:
    void Advance();
    double start_; // real time
    long mixed_ = 0;
};

} // namespace engine
