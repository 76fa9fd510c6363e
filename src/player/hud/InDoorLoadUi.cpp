/*
 * Frames a hole in the middle of the screen with four sides and tweens its size between Open and
 * Closed. From InitUIOnAwake until HideUI two messages drive this: one closes the hole and then
 * shows `loading`, the other opens it again. Each step passes through SetTweens, which keeps the
 * size in `center`, where the next Move starts.
 */
#include "player/hud/InDoorLoadUi.h"

#include "core/events/MessageTypes.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(InDoorLoadUi, BaseView, FIELDS(top, bottom, left, right, loading, rotate))

constexpr float Open = 2500, Closed = 1;

void InDoorLoadUi::InitUIOnAwake() {
    loading->SetActive(false);
    engine::StartTween(rotate, 1.5f, [this](float t) { rotate->SetLocalAngles({0, 0, -360 * t}); })
        .SetEase(engine::Ease::Linear)
        .SetLoops(-1);
    Watcher::On(MessageTypes::closeloadui, {this, &InDoorLoadUi::CloseLoadUi});
    Watcher::On(MessageTypes::openloadui, {this, &InDoorLoadUi::OpenLoadUi});
}

void InDoorLoadUi::ShowUI(const Any& isOpen) {
    // Sets the hole at once, without a tween; whatever isn't a bool that is true closes it.
    SetTweens(isOpen.TryAs<bool>().value_or(false) ? Open : 0);
}

void InDoorLoadUi::HideUI() {
    tween_.Kill();
    Watcher::Off(MessageTypes::closeloadui, {this, &InDoorLoadUi::CloseLoadUi});
    Watcher::Off(MessageTypes::openloadui, {this, &InDoorLoadUi::OpenLoadUi});
}

// The four sides overlap a little, so that no line shows between them.
void InDoorLoadUi::SetTweens(float size) {
    constexpr float Overlap = 15;
    center = size;
    // At Closed this is 0.5 - 15 = -14.5, so each side is placed past the middle; at Open it is
    // 1235.
    float edge = size / 2 - Overlap;
    Vector2 whole = ThisNode().Rectangle().Size();
    Vector2 flat = {whole.x + Overlap, whole.y / 2 + Overlap},
            tall = {whole.x / 2 + Overlap, whole.y + Overlap};
    auto place = [](const Ref<Node>& side, Vector2 position, Vector2 size) {
        side->Rectangle().SetAnchoredPosition(position);
        side->Rectangle().SetSize(size);
    };
    place(top, {0, edge}, flat);
    place(bottom, {0, -edge}, flat);
    place(left, {-edge, 0}, tall);
    place(right, {edge, 0}, tall);
}

// An earlier move ends at once, and calls whoever waits for it.
void InDoorLoadUi::Move(float to, const Callback<>& action) {
    // Before `center` is captured, so that the new move starts where the old one ends.
    tween_.Kill(engine::Tween::End::AtTarget);
    tween_ = engine::StartTween(Ref<Object>(this), 1, [=, this, from = center](float t) {
        SetTweens(engine::Mix(from, to, t));
    });
    tween_.OnComplete(action);
}

void InDoorLoadUi::CloseLoadUi(const Callback<>& action) {
    Move(Closed, {this, [=, this] {
                      action();
                      loading->SetActive(true);
                  }});
}

void InDoorLoadUi::OpenLoadUi(const Callback<>& action) {
    Move(Open, action);
    // After Move, which may finish a closing move whose callback turns `loading` on.
    loading->SetActive(false);
}
