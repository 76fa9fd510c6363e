// EventTriggerListenerHotFix: tells the hot-update scripts everything that happens to a node.
#pragma once

#include "engine/input/PointerEvent.h"

// Each handler passes its event on to the callback of the matching name and keeps nothing itself.
// Where EventTriggerListener gives its owner only the node, this class gives the whole pointer
// event, and it also forwards the start, course and end of a drag as well as drops. A new kind of
// event needs both a callback and an override.
class EventTriggerListenerHotFix final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(EventTriggerListenerHotFix)
    using PointerAction = Callback<engine::PointerEvent>;

    PointerAction onClick;
    PointerAction onDown;
    PointerAction onEnter;
    PointerAction onExit;
    PointerAction onUp;
    PointerAction onBeginDrag;
    PointerAction onDrag;
    PointerAction onEndDrag;
    PointerAction onDrop;
    // Selection brings no pointer event with it, so these two callbacks take no argument.
    Callback<> onSelect;
    Callback<> onUpdateSelect;

    void OnPointerEnter(const engine::PointerEvent& event) override { onEnter(event); }
    void OnPointerExit(const engine::PointerEvent& event) override { onExit(event); }
    void OnDrag(const engine::PointerEvent& event) override { onDrag(event); }
    void OnDrop(const engine::PointerEvent& event) override { onDrop(event); }
    void OnPointerDown(const engine::PointerEvent& event) override { onDown(event); }
    void OnPointerUp(const engine::PointerEvent& event) override { onUp(event); }
    void OnPointerClick(const engine::PointerEvent& event) override { onClick(event); }
    void OnSelect() override { onSelect(); }
    void OnUpdateSelected() override { onUpdateSelect(); }
    void OnBeginDrag(const engine::PointerEvent& event) override { onBeginDrag(event); }
    void OnEndDrag(const engine::PointerEvent& event) override { onEndDrag(event); }
};
