/*
 * Holds a state that is on or off, shows it by nodes and colours, and settles it with a group if
 * there is one. Taps and calls from code meet in Set: the group may refuse to let the toggle go
 * off, and once it is on the group switches the others off. Only then are its own listeners told.
 */
#include "engine/controls/Toggle.h"

#include "engine/base/Type.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Toggle, Control, FIELDS(on_, change_, group_, mark_, rest_, knob_, onFill_, onInk_),
         METHODS(SetOn, SetOnSilently))

void Toggle::Created() {
    SetGroup(OwnGroup());
    Show(false);
}

void Toggle::Destroyed() { SetGroup({}); }

void Toggle::SetGroup(const Ref<ToggleGroup>& group) {
    // The former group must forget it first, or it would still switch this toggle off.
    if (group_ && group_ != group)
        group_->Leave(*this);
    group_ = group;
    if (group)
        group->Join(*this);
}

Ref<ToggleGroup> Toggle::OwnGroup() const {
    return group_ ? group_ : ThisNode().GetAbove<ToggleGroup>();
}

// A hidden page may choose a toggle before the others of its group were created: they join now.
void Toggle::MeetOthers() {
    auto group = OwnGroup();
    if (!group || group->Has(*this))
        return;
    // A toggle further down may belong to a nearer group or have been given another, so each is
    // asked for its own.
    for (const auto& toggle : group->ThisNode().GetAllBelow<Toggle>(Inactive::Include))
        if (toggle->OwnGroup() == group)
            toggle->SetGroup(group);
    // The search misses this toggle if it was given a group that isn't above it. Joining twice
    // does no harm.
    SetGroup(group);
}

void Toggle::SetOn(bool on) { Set(on, true); }
void Toggle::SetOnSilently(bool on) { Set(on, false); }

void Toggle::Set(bool on, bool tell) {
    if (on_ == on || (!on && group_ && !group_->MayRelease(*this)))
        return;
    if (on)
        MeetOthers();
    // Set before the group hears of it, so listeners of the toggles that go off already find this
    // one on.
    on_ = on;
    Show(true);
    // Those listeners may destroy this toggle, so it is checked before its own are told.
    Ref<Toggle> self(this);
    if (on && group_)
        group_->Chose(*this, tell);
    if (tell && self)
        Tell(changed, change_, on);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (!IsInteractable())
        return;
    if (on_ && group_ && !group_->MayRelease(*this))
        tappedAgain();
    else
        SetOn(!on_);
}

std::optional<ControlLook::Colours> Toggle::StateColours() const {
    if (!on_ || (onFill_.IsNothing() && onInk_.a == 0))
        return {};
    ControlLook::Colours colours;
    if (!onFill_.IsNothing())
        colours = {.fill = onFill_, .fillsEmpty = true};
    if (onInk_.a > 0)
        colours.ink = onInk_;
    return colours;
}

void Toggle::Show(bool glide) {
    UpdateLook();
    if (mark_)
        mark_->SetActive(on_);
    if (rest_)
        rest_->SetActive(!on_);
    if (!knob_ || !knob_->HasRectangle())
        return;
    Vector2 from = knob_->Rectangle().AnchoredPosition();
    Vector2 to{on_ ? std::abs(from.x) : -std::abs(from.x), from.y};
    KillTweens(knob_, Tween::End::AtTarget);
    if (!glide || !IsRunning()) {
        knob_->Rectangle().SetAnchoredPosition(to);
        return;
    }
    StartTween(knob_, Theme::Current().times["quick"], [knob = knob_, from, to](float t) {
        knob->Rectangle().SetAnchoredPosition(Mix(from, to, t));
    }).SetRealTime();
}

} // namespace engine
