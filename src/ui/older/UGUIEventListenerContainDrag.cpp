#include "ui/older/UGUIEventListenerContainDrag.h"

#include "engine/controls/Button.h"

DESCRIBE(UGUIEventListenerContainDrag, Behaviour)

void UGUIEventListenerContainDrag::OnPointerClick(const engine::PointerEvent&) {
    if (onLengthClick) {
        Openclick = true;
        ++clickCount;
        return;
    }
    auto button = Get<engine::Button>();
    if (!button || button->IsInteractable())
        onClick();
}

void UGUIEventListenerContainDrag::PerFrame() {
    if (!Openclick)
        return;
    timer -= Clock::FrameTime();
    if (timer >= 0 && clickCount < 2)
        return;
    // A second press in the frame in which the time ran out counts neither as single nor as double.
    bool isDouble = timer >= 0, isSingle = clickCount < 2;
    Forget();
    if (isDouble) {
        Log::Info("连点");
        onLengthClick();
    } else if (isSingle) {
        Log::Info("单点");
        onClick();
    }
}

void UGUIEventListenerContainDrag::Forget() {
    clickCount = 0;
    timer = Window;
    Openclick = false;
}
