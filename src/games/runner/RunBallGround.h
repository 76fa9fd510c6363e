// RunBallGround: a platform of a song's track, where somebody lands at the moment of its entry. Some slide from side to
// side, some carry a star.
#pragma once

#include "games/runner/GMEditor.h"

class RunBallLevel;
namespace engine {
class Animator;
}

namespace GMEditor {

class RunBallGround final : public Behaviour {
    DESCRIBED(RunBallGround)

    void Init(const Shared<MusicTLData>& entry, const RunBallLevel& level);
    void SetModel(const Ref<Node>& model);
    void SetStar(const Ref<Node>& newStar) { star = newStar; }

    void UpFun(float songTime); // each frame while it lies ahead
    void PlayPrefab();          // it hops with the music
    void EndFun();              // somebody lands on it

    bool HasStar() const { return bool(star); } // stays true when the star is taken
    void GetStar();                             // which is gone then

private:
    Ref<engine::Animator> ani;
    Ref<Node> star;
    bool canMove = false;
    float _moveSpeed = 0;        // units a second
    float board = 4;             // there it turns round
    std::optional<float> since_; // when in the song it began to slide
    float from_ = 0;
};

} // namespace GMEditor
