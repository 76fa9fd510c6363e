// ContactCalls: finds who hears of contacts and calls it. Only for this folder.
#pragma once

#include "engine/physics/ContactHandler.h"

namespace engine {

// Whether a running behaviour of the node overrides one of the functions.
bool HearsContacts(const Node& node, unsigned calls);

// Calls the function on every behaviour of the node that overrides it; errors are logged.
template <class A>
void TellContact(const Ref<Node>& node, ContactHandler::Call call,
                 void (ContactHandler::*function)(const A&), const A& argument);

} // namespace engine
