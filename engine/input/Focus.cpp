/*
 * Keeps the focused node and stores a new one before the old one hears OnDeselect, so a handler
 * that moves the focus elsewhere at that moment has the last word.
 */
#include "engine/input/Focus.h"

#include "engine/base/PerWorld.h"
#include "engine/input/PointerCalls.h"

namespace engine {

namespace {
PerWorld<Ref<Node>> current;
}

Ref<Node> Focus::Current() { return *current; }

void Focus::Set(const Ref<Node>& node) {
    Ref<Node> before = *current;
    if (before == node && bool(before) == bool(node))
        return;
    *current = node;
    CallHandlers(before, PointerHandler::Deselect, &PointerHandler::OnDeselect);
    if (*current == node) // it may have gone elsewhere meanwhile
        CallHandlers(node, PointerHandler::Select, &PointerHandler::OnSelect);
}

} // namespace engine
