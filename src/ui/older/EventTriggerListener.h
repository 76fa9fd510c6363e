// EventTriggerListener: tells its owner which node a finger or the focus did something to.
//
//   EventTriggerListener::Get(swimUp)->onDown = {this, &SwimPanel::OnUp};
#pragma once

#include "core/util/NodeOf.h"
#include "engine/input/PointerEvent.h"

class EventTriggerListener final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(EventTriggerListener)
    using VoidDelegate = Callback<Ref<Node>>;

    static Ref<EventTriggerListener> Get(const NodeOf& go) { // the one that is there, if any
        return go->GetOrAdd<EventTriggerListener>();
    }

    VoidDelegate onClick;
    VoidDelegate onDown;
    VoidDelegate onEnter;
    VoidDelegate onExit;
    VoidDelegate onUp;
    VoidDelegate onSelect;
    VoidDelegate onUpdateSelect;

    void OnPointerClick(const engine::PointerEvent&) override { onClick(&ThisNode()); }
    void OnPointerDown(const engine::PointerEvent&) override { onDown(&ThisNode()); }
    void OnPointerEnter(const engine::PointerEvent&) override { onEnter(&ThisNode()); }
    void OnPointerExit(const engine::PointerEvent&) override { onExit(&ThisNode()); }
    void OnPointerUp(const engine::PointerEvent&) override { onUp(&ThisNode()); }
    void OnSelect() override { onSelect(&ThisNode()); }
    void OnUpdateSelected() override { onUpdateSelect(&ThisNode()); }
};
