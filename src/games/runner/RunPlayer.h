// RunPlayer: who hops from platform to platform in time with the song, steered by a finger. The avatar stands on its node.
#pragma once

#include "engine/input/Pointers.h"
#include "games/runner/GM_EventName.h"

namespace engine {
class Animator;
}
namespace GMEditor {
class MusicTLData;
class RunBallGround;
class RunBallMgr;
} // namespace GMEditor

class RunPlayer final : public Behaviour {
    DESCRIBED(RunPlayer)

    void SetAvatar(const Ref<Node>& avatar);
    void Init(const Ref<GMEditor::RunBallMgr>& mgr); // stands where the track begins
    void GameStart();
    using Finger = engine::Pointers::Finger;
    void UpdateFun(const Finger& finger); // one frame of a run
    void Rest();                          // until the next one: the finger is up
    void ReLife();                        // stands on the platform that was missed
    float GetRelifeTime() const;          // when one lands there, in the song

private:
    using Entry = Shared<GMEditor::MusicTLData>;
    float Steer(const Finger& finger); // the step to the side
    void DisFun();
    bool OnGround(const Entry& entry, const Entry& next);
    void ShowLanding(const Ref<GMEditor::RunBallGround>& ground, const Entry& entry,
                     bool isLast) const;
    void Hop();
    float Height(float songTime) const;
    void Die();
    void Win();

    Ref<GMEditor::RunBallMgr> runBallMgr;
    Ref<engine::Animator> ani;

    // The level's; lengths in units, of the finger in pixels of a screen 1080 wide.
    float board = 3, disZ = 2, upHeight = 1, shortTime = 1;
    float prefectValue = 0.1f, greatValue = 0.6f, missValue = 1; // shares of half a platform
    float hangmoveSpeed = 30, mMoveSpXMax = 0.8f, m_HuadongDist = 400, m_Huadonglerp = 0.15f;

    std::size_t indexData = 1; // the entry that comes next
    bool becomeDie = false;    // missed it
    float x_ = 0;
    float since_ = 0, length_ = 1; // of this hop, in the song
    float height_ = 1;             // parameter of its curve
    float offestx = 0;             // how fast the finger slides, in pixels a sixtieth of a second
    std::optional<int> finger_;
    float curMousePos = 0;
};
