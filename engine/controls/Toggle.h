// Toggle: something that is on or off: a switch, a check box, a filter chip, a tab.
//
//   sound->changed.Add({this, &SettingsView::OnSound}); // with the new state
#pragma once

#include "engine/base/Callback.h"
#include "engine/controls/Control.h"
#include "engine/scene/Handler.h"

namespace engine {

class ToggleGroup;

class Toggle final : public Control {
    DESCRIBED(Toggle)

    bool IsOn() const { return on_; }
    void SetOn(bool on);         // tells the listeners of a change
    void SetOnSilently(bool on); // doesn't; its group still switches the others off

    Ref<ToggleGroup> Group() const { return group_; }
    void SetGroup(const Ref<ToggleGroup>& group);

    Listeners<bool> changed;
    Listeners<> tappedAgain; // while on in a group that keeps one: it stays so

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void Created() override;
    void Destroyed() override;
    std::optional<ControlLook::Colours> StateColours() const override;

private:
    friend class ToggleGroup;
    Ref<ToggleGroup> OwnGroup() const;
    void MeetOthers();
    void Set(bool on, bool tell);
    void Show(bool glide);

    bool on_ = false;
    Handler change_;
    Ref<ToggleGroup> group_; // the nearest one above, unless set
    Ref<Node> mark_;         // shows while it is on
    Ref<Node> rest_;         // shows while it is off
    Ref<Node> knob_;         // stands on the right of the middle while it is on, else on the left
    Fill onFill_;            // while on, for its shape and for its texts and icons
    Colour onInk_ = Colour::Clear;
};

} // namespace engine
