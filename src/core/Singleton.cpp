/*
 * Gathers nodes under one shared parent, which the first call creates and makes persistent before
 * anything is attached to it; later calls reuse it.
 */
#include "core/Singleton.h"

Ref<Node> SingletonNode::_SingletonNode;

void SingletonNode::SetParent(const Ref<Node>& node) {
    if (!_SingletonNode) {
        _SingletonNode = Create<Node>("_SingletonNode");
        _SingletonNode->Persist();
    }
    node->SetParent(_SingletonNode);
}
