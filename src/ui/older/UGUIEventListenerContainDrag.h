// UGUIEventListenerContainDrag: tells its owner what a finger does to its node, and knows a double
// press from a single one.
//
//   auto listener = node->GetOrAdd<UGUIEventListenerContainDrag>();
//   listener->onClick = {this, &SofaButton::OnSit};
//   listener->onLengthClick = {this, &SofaButton::OnLie}; // from now on clicks come half a second late
#pragma once

#include "core/events/EventBus.h"
#include "engine/input/PointerEvent.h"

class UGUIEventListenerContainDrag final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(UGUIEventListenerContainDrag)

    EventCallBack<> onClick;
    EventCallBack<engine::PointerEvent> onEnter;
    EventCallBack<engine::PointerEvent> onExit;
    EventCallBack<engine::PointerEvent> ondown;
    EventCallBack<engine::PointerEvent> onup;
    EventCallBack<> onLengthClick; // a double press

    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnPointerEnter(const engine::PointerEvent& event) override { onEnter(event); }
    void OnPointerExit(const engine::PointerEvent& event) override { onExit(event); }
    void OnPointerDown(const engine::PointerEvent& event) override { ondown(event); }
    void OnPointerUp(const engine::PointerEvent& event) override { onup(event); }
    void PerFrame() override;
    void Disabled() override { Forget(); } // a press isn't kept for the next time

private:
    void Forget();

    static constexpr float Window = 0.5f; // seconds in which the second press must come

    bool Openclick = false; // not decided yet
    int clickCount = 0;
    float timer = Window;
};
