// FPS: an overlay for developers with the frame rate and the time to the server and back.
#pragma once

#include "core/Singleton.h"

class FPS final : public Singleton<FPS> {
    DESCRIBED(FPS)

    void SetActive();                           // shows it, and measures from then on
    float getPing() const { return delayTime; } // in milliseconds; 0 until measured

private:
    float delayTime = 0;
};
