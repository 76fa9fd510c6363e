/*
 * A tap starts a scaling there and back, always from full size, so quick taps don't add up.
 */
#include "components/motion/TweenObj.h"

DESCRIBE(TweenObj, Behaviour, FIELDS(time, scale))

void TweenObj::OnPointerClick(const engine::PointerEvent&) {
    tween.Kill();
    ThisNode().SetLocalScale(Vector3::One);
    tween = engine::ScaleTo(&ThisNode(), Vector3::One * scale, time);
    tween.SetLoops(2, engine::TweenLoop::BackAndForth);
}
