/*
 * Moves a panel between its place at zero and a spot just outside its area, which is switched on
 * for the move and, after a way out, off at its end.
 */
#include "chat/panel/SlideIn.h"

#include "engine/scene/Tween.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/LandScapeChange.h"

void SlideIn(const Ref<Node>& area, const Ref<Node>& panel, bool isIn) {
    constexpr float Shadow = 48, SideMargin = 200;
    area->SetActive(true);
    auto& place = panel->Rectangle();
    Vector2 from = place.AnchoredPosition();
    Vector2 away = *LandScapeChange::isLandscape
                       ? Vector2(area->Rectangle().Width() + SideMargin, 0)
                       : Vector2(0, -area->Rectangle().Height() - Shadow);
    // A panel at zero that comes in starts from outside. One caught on its way out has another
    // position and turns round from there.
    if (isIn && from == Vector2())
        from = away;
    Vector2 to = isIn ? Vector2() : away;
    // Otherwise two tweens would write the same position.
    engine::KillTweens(panel);
    engine::StartTween(
        panel, 0.3f, [=, &place](float t) { place.SetAnchoredPosition(engine::Mix(from, to, t)); })
        .SetEase(engine::Ease::OutCubic)
        .OnComplete({panel, [=, &place] {
                         area->SetActive(isIn);
                         if (!isIn) // starts anew, since the screen may turn meanwhile
                             place.SetAnchoredPosition({});
                     }});
}
