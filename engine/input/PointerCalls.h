// PointerCalls: finds who handles a pointer event and calls it. Only for this folder.
#pragma once

#include "engine/input/PointerEvent.h"

namespace engine {

// Whether a running behaviour of the node overrides one of the functions.
bool Handles(const Node& node, unsigned calls);
// The node itself or the first one above that does; none when there is none.
Ref<Node> FindHandler(const Ref<Node>& from, unsigned calls);

// Calls the function on every behaviour of the node that overrides it; errors are logged.
template <class... A>
void CallHandlers(const Ref<Node>& node, PointerHandler::Call call,
                  void (PointerHandler::*function)(const A&...), const A&... arguments);

} // namespace engine
