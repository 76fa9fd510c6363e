/*
 * Turns contact calls into bits of the scene's general handler mask, to ask whether a node's
 * behaviours override them and to call those that do.
 */
#include "engine/physics/ContactCalls.h"

#include "engine/scene/HandlerCalls.h"

namespace engine {

bool HearsContacts(const Node& node, unsigned calls) {
    return AnyOverrides(node, calls << ContactHandler::FirstBit);
}

template <class A>
void TellContact(const Ref<Node>& node, ContactHandler::Call call,
                 void (ContactHandler::*function)(const A&), const A& argument) {
    CallOverriding(node, unsigned(call) << ContactHandler::FirstBit, function, argument);
}

// The template's body is seen only here, so each kind of argument needs its own line.
template void TellContact(const Ref<Node>&, ContactHandler::Call,
                          void (ContactHandler::*)(const Ref<Collider>&), const Ref<Collider>&);
template void TellContact(const Ref<Node>&, ContactHandler::Call,
                          void (ContactHandler::*)(const Contact&), const Contact&);

} // namespace engine
