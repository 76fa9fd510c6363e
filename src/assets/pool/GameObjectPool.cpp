/*
 * Moves copies of a template between a stack of waiting ones and a set of those in use. Waiting
 * copies are inactive and stand below poolRoot; NextAvailableObject() wakes the last one or makes
 * a new one, and ReturnObjectToPool() puts it back or destroys it. PerFrame() shrinks the stack
 * while it is above its reserve and nobody takes from it.
 */
#include "assets/pool/GameObjectPool.h"

namespace brask::objectpool {

// The pool "fx/hit/spark" names its copies "spark". poolName is declared before assetName, so it
// is ready when assetName is cut from it.
GameObjectPool::GameObjectPool(std::string name, const assetmanager::GPoolAssetCfg& settings,
                               const Ref<Node>& poolRoot)
    : poolName(std::move(name)), assetName(poolName.substr(poolName.rfind('/') + 1)),
      settings(settings), poolRoot(poolRoot) {}

Ref<Node> GameObjectPool::NewObjectInstance() {
    if (poolObjectPrefab)
        return poolObjectPrefab->CopyAs(assetName);
    Log::Error("Error: origin lost>>" + poolName);
    return {};
}

void GameObjectPool::Add(int count) {
    for (; count > 0; --count)
        if (auto instance = NewObjectInstance())
            AddObjectToPool(instance);
}

Ref<Node> GameObjectPool::NextAvailableObject() {
    Ref<Node> instance;
    while (!instance && !availableObjStack.empty()) { // others may have destroyed some
        instance = availableObjStack.back();
        availableObjStack.pop_back();
    }
    if (!instance)
        instance = NewObjectInstance();
    if (!instance)
        return {};
    // The pool's node persists, and so would the copy: by way of a new node it becomes a part of the scene.
    if (instance->Parent() == poolRoot) {
        auto inScene = Create<Node>();
        instance->SetParent(inScene, Keep::LocalPlace);
        instance->SetParent({}, Keep::LocalPlace);
        DestroyNow(inScene);
    }
    instance->SetActive(true);
    mDictGObjectOutSideInst.insert(instance);
    // Taking one also restarts the wait in PerFrame(), so a pool in use isn't culled.
    mfLastVisitActiveTime = fPreCullPoolTimeStamp = Clock::Now();
    return instance;
}

void GameObjectPool::ReturnObjectToPool(const Ref<Node>& instance) {
    mDictGObjectOutSideInst.erase(instance);
    // A node returned twice would wait twice and be given to two takers.
    if (std::ranges::find(availableObjStack, instance) != availableObjStack.end())
        return;
    // With a maximum of 80, one that returns while 80 wait is destroyed. Add() doesn't ask for
    // this limit.
    if (GetMemberCount() < settings.intMaxPoolSize)
        AddObjectToPool(instance);
    else
        Destroy(instance);
}

void GameObjectPool::AddObjectToPool(const Ref<Node>& instance) {
    availableObjStack.push_back(instance);
    instance->SetName(assetName);
    instance->SetActive(false);
    instance->SetParent(poolRoot, Keep::LocalPlace);
}

int GameObjectPool::GetAllCreatedInstHasNotBeenRecycled() {
    // Nodes that others destroyed leave an empty reference here.
    std::erase_if(mDictGObjectOutSideInst, [](const auto& instance) { return !instance; });
    return int(mDictGObjectOutSideInst.size());
}

void GameObjectPool::CleanBottomObject() {
    if (availableObjStack.empty())
        return;
    Destroy(availableObjStack.back());
    availableObjStack.pop_back();
}

void GameObjectPool::Cleanup() {
    for (const auto& instance : std::exchange(availableObjStack, {}))
        DestroyNow(instance); // their bundles may close in this frame
}

void GameObjectPool::PerFrame() {
    constexpr int interval = 30; // frames
    if (!settings.autoClearPoolCache || Clock::FrameCount() % interval != 0)
        return;
    if (GetMemberCount() <= settings.intMinPoolReservedSize) {
        fPreCullPoolTimeStamp = 0;
        return;
    }
    if (fPreCullPoolTimeStamp == 0)
        fPreCullPoolTimeStamp = Clock::Now();
    // With a reserve of 50, a delay of 5 and one at a time, 52 waiting ones become 51 at the first
    // check more than 5 after the stamp, and 50 after another such wait; then the stamp goes to 0.
    if (Clock::Now() - fPreCullPoolTimeStamp <= settings.fClearPoolTimeDelay)
        return;
    for (int i = 0; i < settings.intPerCullCacheCount; ++i)
        CleanBottomObject();
    fPreCullPoolTimeStamp = Clock::Now();
}

} // namespace brask::objectpool
