/*
 * Holds two families of pools by name: GameObjectPool for copies of node templates, and ObjectPool
 * for objects and records, named after their class. GetInst() makes a missing pool on the way, and
 * Release() finds the pool by its name or by the object's class. PerFrame() does one queued
 * request, lets the node pools shrink and from time to time drops one that has long been unused.
 * GetDefaultInst() uses the node pools for empty holders, copied from a template it makes itself.
 */
#include "assets/pool/ObjectPoolManager.h"

namespace brask::objectpool {

DESCRIBE(ObjectPoolManager, MonoSingleton<ObjectPoolManager>)

void ObjectPoolManager::PerFrame() {
    // One request a frame spreads the cost of making copies. It leaves the queue before it runs,
    // as its callback may add requests or clear the queue.
    if (!m_balancedInstQue.empty()) {
        auto make = std::move(m_balancedInstQue.front());
        m_balancedInstQue.pop_front();
        make();
    }
    for (const auto& [name, pool] : m_GameObjectPools)
        pool->PerFrame();
    if (IsCleanGPoolByLRU && Clock::FrameCount() % IntClearCacheIntervalId == 0)
        CheckUnUsedCacheByLRU(1);
}

void ObjectPoolManager::Cleanup(bool forceClear) {
    // Callbacks of requests still in the queue aren't called.
    m_balancedInstQue.clear();
    for (const auto& [name, pool] : std::exchange(m_ObjectPools, {}))
        pool->Cleanup();
    // The map is taken out first, so pools that are kept can be put into the new one while the
    // loop goes over the old.
    for (const auto& [name, pool] : std::exchange(m_GameObjectPools, {}))
        if (forceClear || !pool->isCacheInGameTime())
            pool->Cleanup();
        else
            m_GameObjectPools[name] = pool;
    // A kept pool still hangs its nodes below the root, so the root goes only with the last pool.
    if (m_GameObjectPools.empty())
        Destroy(std::exchange(m_PoolRootObject, nullptr));
}

// -- Copies of templates -----------------------------------------------------------------------------

Ref<Node> ObjectPoolManager::PoolRootObject() {
    if (!m_PoolRootObject) {
        m_PoolRootObject = Create<Node>("ObjectPool", &ThisNode());
        m_PoolRootObject->SetLocalPosition({10000, -10000, 0});
    }
    return m_PoolRootObject;
}

Shared<GameObjectPool> ObjectPoolManager::CreatePool(const std::string& poolName, int initialCount,
                                                     const Ref<Node>& prefab) {
    // An existing pool gets the new template for later copies; initialCount counts for a new pool
    // alone.
    if (auto pool = GetPool(poolName)) {
        pool->SetPrefabOrigin(prefab);
        return pool;
    }
    auto pool = Create<GameObjectPool>(poolName, SettingsOf(poolName), PoolRootObject());
    pool->SetPrefabOrigin(prefab);
    pool->Add(initialCount);
    return m_GameObjectPools[poolName] = pool;
}

Shared<GameObjectPool> ObjectPoolManager::GetPool(const std::string& poolName) const {
    const auto* pool = m_GameObjectPools.Get(poolName);
    return pool ? *pool : nullptr;
}

Ref<Node> ObjectPoolManager::Get(const std::string& poolName) {
    if (auto pool = GetPool(poolName))
        return pool->NextAvailableObject();
    Log::Error("Invalid pool name specified: " + poolName);
    return {};
}

Ref<Node> ObjectPoolManager::GetInst(const std::string& poolName, const Ref<Node>& prefab) {
    return poolName.empty() || !prefab ? Ref<Node>()
                                       : CreatePool(poolName, 0, prefab)->NextAvailableObject();
}

void ObjectPoolManager::GetInstByCb(const std::string& poolName, const Ref<Node>& prefab,
                                    const assetmanager::LoadCallback& callback,
                                    const Any& argument) {
    // Runs in a later frame, when the caller's references may be gone; so it captures copies.
    m_balancedInstQue.push_back([=, this, prefab = engine::Held<Node>(prefab)] {
        callback(GetInst(poolName, prefab), argument);
    });
}

void ObjectPoolManager::Release(const std::string& poolName, const Ref<Node>& instance) {
    if (poolName.empty() || !instance) {
        Log::Error(
            Format("Release: {0}, name={1}", poolName, instance ? instance->Name() : "null"));
    } else if (auto pool = GetPool(poolName)) {
        pool->ReturnObjectToPool(instance);
    } else {
        // Nodes that were out when DestroyInst() or Cleanup() removed their pool end up here,
        // unless a pool of that name has been made since.
        Log::Warning("No pool available with name: " + poolName);
        Destroy(instance);
    }
}

void ObjectPoolManager::DestroyInst(const std::string& poolName) {
    if (auto pool = GetPool(poolName))
        pool->Cleanup();
    m_GameObjectPools.erase(poolName);
}

int ObjectPoolManager::GetMemberCountInPool(const std::string& poolName) const {
    auto pool = GetPool(poolName);
    return pool ? pool->GetMemberCount() : 0;
}

int ObjectPoolManager::GetAllCreatedInstHasNotBeenRecycled(const std::string& poolName) const {
    auto pool = GetPool(poolName);
    // -1 tells a missing pool from one with no copies out.
    return pool ? pool->GetAllCreatedInstHasNotBeenRecycled() : -1;
}

void ObjectPoolManager::CheckUnUsedCacheByLRU(int loopCount) {
    // Collected first, as DestroyInst() erases from the map this loop goes over. A pool from which
    // nothing was taken has 0 as its last visit and so counts as the oldest.
    std::vector<Shared<GameObjectPool>> unused;
    for (const auto& [name, pool] : m_GameObjectPools)
        if (!pool->isCacheInGameTime() &&
            Clock::Now() - pool->fLastVisitActiveTime() > fLastGPoolUnUsedTime &&
            pool->GetAllCreatedInstHasNotBeenRecycled() == 0)
            unused.push_back(pool);
    // With 1 or more just the longest unused pool goes: of last visits at 12 and 40, that of 12.
    // With 0 they all go.
    if (loopCount >= 1 && unused.size() > 1)
        unused = {*std::ranges::min_element(
            unused, {}, [](const auto& pool) { return pool->fLastVisitActiveTime(); })};
    for (const auto& pool : unused) {
        if (IsDebugPool)
            Log::Info("::InvokePoolReleaseReq: release pool name=" + pool->PoolName());
        // The name is a reference into the pool, which leaves the map here; the list still holds
        // the pool, so the name lives on for the next line.
        DestroyInst(pool->PoolName());
        mOnePoolReleaseEventHandler(pool->PoolName());
    }
}

// -- Empty nodes -------------------------------------------------------------------------------------

constexpr const char* Holders = "__GameObjectOrigin__";
constexpr const char* HolderName = "__GameObjectOriginInst__";

// Some kinds of holders share a pool.
static std::string HolderPool(const std::string& poolName) {
    // So "__mBulletFxInstance__" leads to "__GameObjectOrigin__", while an unlisted name stays as
    // it is. Release() doesn't translate: such a holder goes back under "__GameObjectOrigin__".
    for (const char* shared :
         {"__mBeHitFxInstance__", "__anchorFxHolderNode__", "__warnningfxNode__",
          "__mBulletExplodeFxInstance__", "__mBulletFxInstance__", HolderName})
        if (poolName == shared)
            return Holders;
    return poolName;
}

Ref<Node> ObjectPoolManager::GetDefaultInst(const std::string& poolName) {
    if (!gameObjectOriginPrefab) {
        gameObjectOriginPrefab = Create<Node>(Holders);
        gameObjectOriginPrefab->Persist();
    }
    auto holder = GetInst(poolName, gameObjectOriginPrefab);
    if (holder) {
        // A holder from the pool may still have the place, rotation and scale of its last use.
        holder->SetName(HolderName);
        holder->SetLocalPosition(Vector3::Zero);
        holder->SetLocalRotation(Quaternion::Identity);
        holder->SetLocalScale(Vector3::One);
    }
    return holder;
}

Ref<Node> ObjectPoolManager::GetDefaultInst(const std::string& poolName,
                                            const std::string& objectName) {
    std::string pool = HolderPool(poolName);
    auto holder = GetDefaultInst(pool);
    if (holder)
        holder->SetName(objectName.empty() ? pool : objectName);
    return holder;
}

Ref<Node> ObjectPoolManager::GetDefaultInst(const std::string& poolName,
                                            const std::string& objectName,
                                            const Ref<Node>& parent) {
    auto holder = GetDefaultInst(poolName, objectName);
    if (holder)
        holder->SetParent(parent);
    return holder;
}

Ref<Node> ObjectPoolManager::GetDefaultInst(const std::string& poolName, const Ref<Node>& parent,
                                            Vector3 place) {
    auto holder = GetDefaultInst(poolName, HolderName, parent);
    if (holder)
        holder->SetPosition(place);
    else
        Log::Error("池对象为空");
    return holder;
}

void ObjectPoolManager::DestroyDefault() {
    // The next GetDefaultInst() makes a new template, and CreatePool() passes it to the pool in
    // question.
    Destroy(std::exchange(gameObjectOriginPrefab, nullptr));
}

// -- Other objects -----------------------------------------------------------------------------------

Shared<ObjectPool> ObjectPoolManager::CreatePool(const std::string& typeName, int initialCount,
                                                 int maximum) {
    // The first call settles the maximum: a pool that exists comes back unchanged.
    if (auto pool = GetObjPool(typeName))
        return pool;
    const Type* type = Type::Find(typeName);
    if (!type || !type->CanMake()) {
        Log::Error("new ObjectPool's poolTypeKey is error!!!!!! typeName=" + typeName);
        return {};
    }
    return m_ObjectPools[typeName] = Create<ObjectPool>(*type, initialCount, maximum);
}

Shared<ObjectPool> ObjectPoolManager::GetObjPool(const std::string& typeName) const {
    const auto* pool = m_ObjectPools.Get(typeName);
    return pool ? *pool : nullptr;
}

constexpr int MostObjects = 10;

Any ObjectPoolManager::GetInst(const Type& type, const std::string& key) {
    auto pool = CreatePool(std::string(type.Name()), 0, MostObjects);
    return pool ? pool->NextAvailableObject(key) : Any();
}

void ObjectPoolManager::Release(const Any& object, const std::string& key) {
    if (!object)
        return;
    // TypeOf() needs a value that isn't empty, hence the check above. The pool is made if missing,
    // so an object made elsewhere can come in here too.
    const Type& type = ObjectPool::TypeOf(object);
    if (auto pool = CreatePool(std::string(type.Name()), 0, MostObjects))
        pool->ReturnObjectToPool(object, key);
}

} // namespace brask::objectpool
