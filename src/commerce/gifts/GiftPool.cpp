/*
 * Lends out copies of models and takes them back, with one object pool for each key. A bundle is
 * downloaded and loaded once, and its model then stays under an inactive node, named by its key,
 * where later calls find it. Things handed out hang below this node, and Destroyed drops the pools
 * of the keys in keys_.
 */
#include "commerce/gifts/GiftPool.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/pool/ObjectPoolManager.h"
#include "engine/draw/Particles.h"

DESCRIBE(GiftPool, Behaviour)

using brask::objectpool::ObjectPoolManager;

static std::string PoolOf(const std::string& key) { return "gifts/" + key; }

void GiftPool::Created() {
    models_ = Create<Node>("Pool", &ThisNode());
    models_->SetActive(false);
}
void GiftPool::Destroyed() {
    // The pool manager may be gone already, and then there is nothing left to drop.
    if (auto pools = ObjectPoolManager::Instance())
        for (const std::string& key : keys_)
            pools->DestroyInst(PoolOf(key));
}

void GiftPool::GetPrefab(const std::string& key, const std::string& bundle,
                         const Callback<Ref<Node>>& callback, DownType type) {
    if (auto model = models_->Find(key))
        return callback(GetPrefab(key, model));
    auto came = [=, this](bool isThere) {
        auto model = models_->Find(key); // asked for twice, it may be there already
        if (isThere && !model) {
            model = ResourceManager::GetInstance()->LoadPrefabByBundle(bundle, models_);
            if (model)
                model->SetName(key);
        }
        if (model && callback.IsAlive()) // nobody would put it back otherwise
            callback(GetPrefab(key, model));
    };
    DownLoadController::GetInstance()->Download(bundle, {this, came}, type, true);
}

Ref<Node> GiftPool::GetPrefab(const std::string& key, const Ref<Node>& model) {
    // Noted even if no thing comes of it, so that Destroyed misses no pool that was asked for.
    keys_.insert(key);
    auto thing = ObjectPoolManager::Instance()->GetInst(PoolOf(key), model);
    if (!thing)
        return {};
    thing->SetParent(&ThisNode()); // so that it ends with the room
    // A used thing comes back as its last user left it, moved or turned, so it gets its model's
    // place, rotation and scale again.
    thing->SetLocalPosition(model->LocalPosition());
    thing->SetLocalRotation(model->LocalRotation());
    thing->SetLocalScale(model->LocalScale());
    return thing;
}

void GiftPool::EnterToPool(const std::string& key, const Ref<Node>& thing) {
    if (!thing)
        return;
    for (const auto& particles : thing->GetAllBelow<engine::Particles>(Inactive::Include)) {
        particles->Stop(); // they would go on at the next place
        particles->Clear();
    }
    ObjectPoolManager::Instance()->Release(PoolOf(key), thing);
}
