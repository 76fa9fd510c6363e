/*
 * Lends out copies of templates and takes them back for reuse. Idle ones are filed under their own
 * names, so a copy gets its template's name and has to keep it while it is out.
 */
#include "player/guns/MoxPoolManager.h"

namespace Mox_HL {

DESCRIBE(MoxPoolManager, Behaviour)

Ref<Node> MoxPoolManager::GetGameObject(const Ref<Node>& model) {
    if (!model)
        return {};
    Ref<Node> found;
    auto& idle = Sprite3DDic[model->Name()];
    // Passes over entries that have become empty.
    while (!found && !idle.empty()) {
        found = idle.front();
        idle.erase(idle.begin());
    }
    if (found) {
        found->SetParent(nullptr);
        found->SetPosition(model->Position());
        found->SetRotation(model->Rotation());
        found->SetLocalScale(model->LocalScale());
    } else {
        found = model->CopyAs(model->Name());
    }
    found->SetActive(true);
    return found;
}

void MoxPoolManager::RecoverGameObject(const Ref<Node>& obj, bool active) {
    if (!obj)
        return Log::Warning("PoolManager Recover Error! null");
    // Recovering hides a node, so this also keeps one from being filed twice, which would lend it
    // to two users.
    if (!active && !obj->IsActive())
        return Log::Warning("PoolManager Recover Error!" + obj->Name());
    Sprite3DDic[obj->Name()].push_back(obj);
    obj->SetPosition({0, 0, -100});
    obj->SetParent(&ThisNode());
    obj->SetActive(false);
}

void MoxPoolManager::ClearPool() {
    for (const auto& [name, idle] : std::exchange(Sprite3DDic, {}))
        for (const auto& obj : idle)
            Destroy(obj);
    Destroy(this);
}

} // namespace Mox_HL
