// ZEGORangeAudio: in some rooms of the second service one hears those who stand near, from where they stand. Everybody
// tells the others their place after a move.
#pragma once

namespace engine {
class VoiceEngine;
}

class ZEGORangeAudio final : public Object {
    DESCRIBED(ZEGORangeAudio)
    ZEGORangeAudio(const Ref<engine::VoiceEngine>& voices, float range);

    void Update(); // every frame

protected:
    void Ending() override; // everybody is heard alike again

private:
    void UpdateSelfPosition();
    void OnIMRecvBroadcastMessage(const std::string& user, const std::string& text);

    Ref<engine::VoiceEngine> voices_;
    double lookedAt_ = 0;
    // Where the others hear the user; none if somebody doesn't know it.
    std::optional<Vector3> told_;
};
