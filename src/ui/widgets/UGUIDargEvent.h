// UGUIDargEvent: tells its owner of drags on its node. UGUIEvenDrap is for those who don't care
// where the finger is.
#pragma once

#include "core/events/EventBus.h"
#include "engine/input/PointerEvent.h"

// Each override hands its event straight on to the callback of the same stage, so what listens
// there runs within the pointer call itself and learns where the finger is from the event.
class UGUIDargEvent final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(UGUIDargEvent)

    EventCallBack<engine::PointerEvent> onBeginDrag;
    EventCallBack<engine::PointerEvent> onDrag;
    EventCallBack<engine::PointerEvent> onEndDrag;

    void OnBeginDrag(const engine::PointerEvent& event) override { onBeginDrag(event); }
    void OnDrag(const engine::PointerEvent& event) override { onDrag(event); }
    void OnEndDrag(const engine::PointerEvent& event) override { onEndDrag(event); }
};

// The same three stages, but the event is dropped here and the callbacks get no arguments. What
// listens can count or time the stages; for the pointer's place it has to use UGUIDargEvent.
class UGUIEvenDrap final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(UGUIEvenDrap)

    EventCallBack<> OnBeginDragClick;
    EventCallBack<> OnDragClick;
    EventCallBack<> OnEndDargClick;

    void OnBeginDrag(const engine::PointerEvent&) override { OnBeginDragClick(); }
    void OnDrag(const engine::PointerEvent&) override { OnDragClick(); }
    void OnEndDrag(const engine::PointerEvent&) override { OnEndDargClick(); }
};
