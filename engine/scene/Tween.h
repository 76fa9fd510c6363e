// Tween: moves a value over time. Tweens end with their target.
//
//   TweenTo(*picture, &Picture::Colour, &Picture::SetColour, Colour::White, 0.6f)
//   MoveTo(node, {0, 100, 0}, 0.3f, Ease::OutBack).OnComplete({this, &ShopView::Opened});
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Enum.h"
#include "engine/math/Colour.h"
#include "engine/scene/Node.h"

namespace engine {

// The numbers are stored in saved scenes.
ENUM(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
     InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
     InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
     InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash,
     INTERNAL_Zero, INTERNAL_Custom)

float Eased(Ease ease, float t); // t from 0 to 1

ENUM(TweenLoop, Restart, BackAndForth, Onwards)

// A handle to a running tween; copies mean the same one. Everything on an ended one does nothing.
class Tween {
public:
    Tween() = default;
    Tween& SetEase(Ease ease);
    Tween& SetDelay(float seconds);
    Tween& SetLoops(int count, TweenLoop loop = TweenLoop::Restart); // -1: for ever
    Tween& SetRealTime(bool real = true);          // not held by the game's time scale
    Tween& OnComplete(const Callback<>& callback); // not when killed

    bool IsRunning() const;
    void Pause();
    void Resume();
    enum class End { Here, AtTarget };
    void Kill(End end = End::Here); // AtTarget jumps there and completes

private:
    friend class TweenRunner;
    unsigned number_ = 0;
};

// The base of all: `apply` gets the eased part done of each frame, from 0 to 1.
Tween StartTween(const Ref<Object>& target, float seconds, std::function<void(float)> apply);
void KillTweens(const Ref<Object>& target, Tween::End end = Tween::End::Here);

inline float Mix(float a, float b, float t) { return a + (b - a) * t; }
inline Vector2 Mix(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
inline Vector3 Mix(Vector3 a, Vector3 b, float t) { return a + (b - a) * t; }
inline Quaternion Mix(Quaternion a, Quaternion b, float t) { return Quaternion::Slerp(a, b, t); }
inline Colour Mix(Colour a, Colour b, float t) { return Colour::Lerp(a, b, t); }

// From the value that the target has when the tween begins.
template <class T, class V, class G, class S>
Tween TweenTo(T& target, V (G::*get)() const, void (S::*set)(V), V to, float seconds) {
    return StartTween(Ref<Object>(&target), seconds,
                      [target = &target, get, set, to, from = V(), begun = false](float t) mutable {
                          if (!begun)
                              from = (target->*get)();
                          begun = true;
                          (target->*set)(Mix(from, to, t));
                      });
}

Tween MoveTo(const Ref<Node>& node, Vector3 position, float seconds, Ease ease = Ease::Unset);
Tween MoveLocalTo(const Ref<Node>& node, Vector3 position, float seconds, Ease ease = Ease::Unset);
Tween TurnTo(const Ref<Node>& node, Quaternion rotation, float seconds, Ease ease = Ease::Unset);
Tween TurnLocalTo(const Ref<Node>& node, Quaternion rotation, float seconds, Ease = Ease::Unset);
Tween ScaleTo(const Ref<Node>& node, Vector3 scale, float seconds, Ease ease = Ease::Unset);

// From where the node is when the tween begins, through all the points, as fast everywhere. Round: in
// a curve instead of straight from one to the next.
enum class Corners { Sharp, Round };
Tween MoveAlong(const Ref<Node>& node, std::vector<Vector3> points, float seconds,
                Corners corners = Corners::Round);
Tween MoveLocalAlong(const Ref<Node>& node, std::vector<Vector3> points, float seconds,
                     Corners corners = Corners::Round);

Tween CallLater(const Ref<Object>& target, float seconds, const Callback<>& then);

} // namespace engine
