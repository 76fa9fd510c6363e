// Button: calls its listeners when it is tapped.
//
//   button->clicked.Add({this, &ShopView::OnBuy});
#pragma once

#include "engine/base/Callback.h"
#include "engine/controls/Control.h"
#include "engine/scene/Handler.h"

namespace engine {

class Button final : public Control {
    DESCRIBED(Button)

    Listeners<> clicked;
    void Click(); // as if it were tapped, also when it is off

    // Busy: answers no taps and shows its `dots` instead of its text, at the same width.
    bool IsBusy() const { return busy_; }
    void SetBusy(bool busy);

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void Created() override;
    std::optional<ControlLook::Colours> StateColours() const override;
    Ref<Node> KeepsItsColours() const override { return dots_; }

private:
    Handler click_;
    Ref<Node> dots_;
    bool busy_ = false;
};

} // namespace engine
