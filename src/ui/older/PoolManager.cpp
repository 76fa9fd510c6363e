/*
 * Lends out copies of templates and keeps returned ones in queues by name. A request takes the
 * node that has waited longest, or copies the template if none waits.
 */
#include "ui/older/PoolManager.h"

DESCRIBE(PoolManager, Behaviour)

PerWorld<Map<std::string, std::deque<Ref<Node>>>> PoolManager::Sprite3DDic;

Ref<Node> PoolManager::GetGameObject(const NodeOf& _obj) {
    Ref<Node> node;
    auto* parked = Sprite3DDic->Get(_obj->Name());
    if (parked && !parked->empty()) {
        node = parked->front();
        parked->pop_front();
    }
    if (node)
        node->SetParent(nullptr);
    else
        node = _obj->CopyAs(_obj->Name());
    // A used node still has the place, turn and scale of its last user, so both cases are set to
    // the template's.
    node->SetPosition(_obj->Position());
    node->SetRotation(_obj->Rotation());
    node->SetLocalScale(_obj->LocalScale());
    node->SetActive(true);
    return node;
}

void PoolManager::RecoverGameObject(const NodeOf& _obj, bool _active) {
    if (!_obj) {
        Log::Warning("PoolManager Recover Error! null");
        return;
    }
    // Waiting nodes are switched off, so this keeps one from being filed twice and lent to two
    // users.
    if (!_active && !_obj->IsSwitchedOn()) {
        Log::Warning("PoolManager Recover Error!" + _obj->Name());
        return;
    }
    (*Sprite3DDic)[_obj->Name()].push_back(_obj);
    if (instance) {
        _obj->SetPosition({0, 0, -100});
        _obj->SetParent(&instance->ThisNode());
    }
    _obj->SetActive(false);
}

void PoolManager::ClearPool() {
    for (const auto& [name, nodes] : std::exchange(*Sprite3DDic, {}))
        for (const auto& node : nodes)
            Destroy(node);
}
