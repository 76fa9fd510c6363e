// HandlerCalls: calls a function of an interface, such as PointerHandler, on those behaviours of a
// node that override it. `calls` are the bits of Type::Notifications that stand for the function.
#pragma once

#include "engine/base/Type.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/Frame.h"

namespace engine {

inline bool Overrides(const Behaviour& behaviour, unsigned calls) {
    return behaviour.IsRunning() && behaviour.GetType().Notifications() & calls;
}

inline bool AnyOverrides(const Node& node, unsigned calls) {
    return std::ranges::any_of(node.Behaviours(), [calls](const Behaviour* behaviour) {
        return Overrides(*behaviour, calls);
    });
}

// Errors are logged.
template <class Handler, class... A>
void CallOverriding(const Ref<Node>& node, unsigned calls, void (Handler::*function)(const A&...),
                    const A&... arguments) {
    if (!node || !AnyOverrides(*node, calls))
        return;
    KeepMemory keep;
    auto behaviours = node->Behaviours(); // what is called may change them
    for (Behaviour* behaviour : behaviours) {
        if (!Overrides(*behaviour, calls))
            continue;
        auto* handler = dynamic_cast<Handler*>(behaviour);
        Guarded(behaviour->GetType().Name(), [&] { (handler->*function)(arguments...); });
    }
}

} // namespace engine
