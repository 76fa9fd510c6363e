// Focus: the one node that keys and text go to. A press on something that doesn't take the focus
// takes it from the one that has it.
#pragma once

#include "engine/scene/Node.h"

namespace engine {

class Focus {
public:
    static Ref<Node> Current();
    static void Set(const Ref<Node>& node); // none: takes it away
    static bool Has(const Node& node) { return Current() == &node; }
};

} // namespace engine
