/*
 * Finds out which behaviours of a node override certain pointer calls, and makes those calls.
 * FindHandler() climbs from a node, itself included, to the nearest one with such a behaviour;
 * CallHandlers() stays on the node it is given.
 */
#include "engine/ui/PointerCalls.h"

#include "engine/base/Type.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

// The overridden pointer calls sit above the lower 16 bits. `calls` may hold several; one match is
// enough.
bool Overrides(const Behaviour& behaviour, unsigned calls) {
    return behaviour.IsRunning() && behaviour.GetType().Notifications() >> 16 & calls;
}

} // namespace

bool Handles(const Node& node, unsigned calls) {
    return std::any_of(
        node.Behaviours().begin(), node.Behaviours().end(),
        [calls](const Behaviour* behaviour) { return Overrides(*behaviour, calls); });
}

Ref<Node> FindHandler(const Ref<Node>& from, unsigned calls) {
    Ref<Node> node = from;
    while (node && !Handles(*node, calls))
        node = node->Parent();
    return node;
}

template <class... A>
void CallHandlers(const Ref<Node>& node, PointerHandler::Call call,
                  void (PointerHandler::*function)(const A&...), const A&... arguments) {
    if (!node)
        return;
    KeepMemory keep;
    auto behaviours = node->Behaviours(); // what is called may change them
    for (Behaviour* behaviour : behaviours) {
        // Asked anew before each call, since an earlier handler may have stopped this behaviour.
        if (!Overrides(*behaviour, call))
            continue;
        // Behaviour and PointerHandler are separate bases, so only a dynamic cast gets across.
        auto* handler = dynamic_cast<PointerHandler*>(behaviour);
        Guarded(behaviour->GetType().Name(), [&] { (handler->*function)(arguments...); });
    }
}

// The template's body is in this file alone: another form of arguments needs its own line here to
// link.
template void CallHandlers(const Ref<Node>&, PointerHandler::Call, void (PointerHandler::*)());
template void CallHandlers(const Ref<Node>&, PointerHandler::Call,
                           void (PointerHandler::*)(const PointerEvent&), const PointerEvent&);
template void CallHandlers(const Ref<Node>&, PointerHandler::Call,
                           void (PointerHandler::*)(const InputEvent&), const InputEvent&);

} // namespace engine
