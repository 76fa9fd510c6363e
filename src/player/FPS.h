// FPS: an overlay for developers with the frame rate, the time to a server and back, and who and where one is.
#pragma once

#include "core/Singleton.h"
#include "engine/net/TcpStream.h"

namespace engine {
class Label;
}

class FPS final : public Singleton<FPS> {
    DESCRIBED(FPS)

    void SetActive();                           // shows it, and measures from then on
    float getPing() const { return delayTime; } // in milliseconds; 0 until measured

protected:
    void PerFrame() override;

private:
    void SendPing();
    void ReadPing();

    Ref<engine::Label> fpstext;
    std::optional<engine::TcpStream> ping; // on its way
    float delayTime = 0;
    float sinceSent_ = 0;
    float _nextTime = 0; // seconds from frame to frame, smoothed
};
