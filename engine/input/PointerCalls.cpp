/*
 * Translates the bits of PointerHandler::Call to their place among a type's notifications, and
 * with them finds or calls the behaviours of a node.
 */
#include "engine/input/PointerCalls.h"

#include "engine/scene/HandlerCalls.h"

namespace engine {

// Down, 4, becomes 0x40000. MayDrag, 32768, lands on bit 31, the last of a 32-bit unsigned, so no
// further call fits above it.
static constexpr int FirstBit = 16; // of Type::Notifications

bool Handles(const Node& node, unsigned calls) { return AnyOverrides(node, calls << FirstBit); }

Ref<Node> FindHandler(const Ref<Node>& from, unsigned calls) {
    Ref<Node> node = from;
    while (node && !Handles(*node, calls))
        node = node->Parent();
    return node;
}

template <class... A>
void CallHandlers(const Ref<Node>& node, PointerHandler::Call call,
                  void (PointerHandler::*function)(const A&...), const A&... arguments) {
    CallOverriding(node, unsigned(call) << FirstBit, function, arguments...);
}

// The template's body is only in here, so a handler with other arguments needs its own line, or it
// won't link.
template void CallHandlers(const Ref<Node>&, PointerHandler::Call, void (PointerHandler::*)());
template void CallHandlers(const Ref<Node>&, PointerHandler::Call,
                           void (PointerHandler::*)(const PointerEvent&), const PointerEvent&);
template void CallHandlers(const Ref<Node>&, PointerHandler::Call,
                           void (PointerHandler::*)(const InputEvent&), const InputEvent&);

} // namespace engine
