#include "engine/physics/ContactCalls.h"

#include "engine/base/Type.h"
#include "engine/scene/Frame.h"

namespace engine {

static bool Overrides(const Behaviour& behaviour, unsigned calls) {
    return behaviour.IsRunning() &&
           behaviour.GetType().Notifications() & (calls << ContactHandler::FirstBit);
}

bool HearsContacts(const Node& node, unsigned calls) {
    return std::any_of(
        node.Behaviours().begin(), node.Behaviours().end(),
        [calls](const Behaviour* behaviour) { return Overrides(*behaviour, calls); });
}

template <class A>
void TellContact(const Ref<Node>& node, ContactHandler::Call call,
                 void (ContactHandler::*function)(const A&), const A& argument) {
    if (!node || !HearsContacts(*node, call))
        return;
    KeepMemory keep;
    auto behaviours = node->Behaviours(); // what is called may change them
    for (Behaviour* behaviour : behaviours) {
        if (!Overrides(*behaviour, call))
            continue;
        auto* handler = dynamic_cast<ContactHandler*>(behaviour);
        Guarded(behaviour->GetType().Name(), [&] { (handler->*function)(argument); });
    }
}

template void TellContact(const Ref<Node>&, ContactHandler::Call,
                          void (ContactHandler::*)(const Ref<Collider>&), const Ref<Collider>&);
template void TellContact(const Ref<Node>&, ContactHandler::Call,
                          void (ContactHandler::*)(const Contact&), const Contact&);

} // namespace engine
