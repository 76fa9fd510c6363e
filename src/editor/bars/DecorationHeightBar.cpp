/*
 * Moves the thing given to SetBar straight up or down while a button's flag is set, and looks
 * ahead with a ray before each step. Its listeners hear of presses through held.
 */
#include "editor/bars/DecorationHeightBar.h"

#include "building/BuildObject.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "ui/widgets/HoldButton.h"

DESCRIBE(DecorationHeightBar, Behaviour, FIELDS(up, down), METHODS(BottomBuild))

using engine::Physics;

void DecorationHeightBar::Created() {
    auto hear = [this](const Ref<HoldButton>& button, bool& isHeld) {
        button->held.Add({this, [this, &isHeld](bool now) {
                              isHeld = now;
                              held(now);
                          }});
    };
    hear(up, pointup);
    hear(down, pointdown);
}

void DecorationHeightBar::SetBar(const Ref<BuildObject>& build) {
    curbuild = build;
    ThisNode().SetActive(bool(build));
}

void DecorationHeightBar::PerFrame() {
    if (pointup)
        Move(1);
    if (pointdown)
        Move(-1);
}

void DecorationHeightBar::Move(float way) {
    constexpr float speed = 0.5f;
    if (!curbuild)
        return;
    engine::Box bounds = curbuild->GetCenterBound();
    const float half = bounds.Size().y / 2;
    const float inside = std::min(half, 0.25f); // from within it, also in a carpet on a thin floor
    Vector3 from = bounds.Centre();
    // Starts a little inside the leading face: with half at 1 and inside at 0.25, the ray begins
    // 0.75 from the centre.
    from.y += way * (half - inside);
    const float step = speed * Clock::FrameTime();
    const auto hit = Physics::CastRay(from, Vector3::Up * way, inside + step, Physics::RayLayers,
                                      engine::Triggers::Skip);
    // At 60 frames a second a step is about 0.0083. A hit at 0.255 leaves 0.005 of it, and one at
    // 0.25 or nearer leaves none.
    const float room = hit ? hit->distance - inside : step;
    if (room > 0)
        curbuild->SetMove(Vector3::Up * (way * room));
}

void DecorationHeightBar::BottomBuild() {
    // Listeners hear the same pair as from a button, around the fall.
    held(true);
    Watcher::Dispatch(MoxEventType::BuildToBottom, curbuild);
    held(false);
}
