/*
 * When created, destroys its own node if a top node outside any scene has the same name and a
 * Persistent; otherwise it makes the node persist.
 */
#include "engine/scene/Persistent.h"

#include "engine/base/Type.h"
#include "engine/scene/SceneTree.h"

#include <algorithm>

namespace engine {

DESCRIBE(Persistent, Behaviour)

void Persistent::Created() {
    Node& node = ThisNode();
    bool isThere = std::ranges::any_of(SceneTree::Tops(), [&](const Node* other) {
        return other != &node && !other->InScene() && other->Name() == node.Name() &&
               other->Get<Persistent>();
    });
    if (isThere)
        DestroyNow(&node);
    else
        node.Persist();
}

} // namespace engine
