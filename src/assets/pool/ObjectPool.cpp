#include "assets/pool/ObjectPool.h"

namespace brask::objectpool {

ObjectPool::ObjectPool(const Type& type, int initialCount, int maximum)
    : m_poolType(type), m_poolSize(maximum) {
    for (; initialCount > 0; --initialCount)
        m_objStack[""].push_back(m_poolType.Make());
}

Any ObjectPool::NextAvailableObject(const std::string& key) {
    auto& waiting = m_objStack[key];
    while (!waiting.empty()) {
        Any object = std::move(waiting.back());
        waiting.pop_back();
        if (object) // nobody destroyed it
            return object;
    }
    return m_poolType.Make();
}

void ObjectPool::ReturnObjectToPool(const Any& object, const std::string& key) {
    auto& waiting = m_objStack[key];
    auto isSame = [&](const Any& other) {
        return other.AsObject() == object.AsObject() && other.AsRecord() == object.AsRecord();
    };
    if (std::ranges::any_of(waiting, isSame))
        return;
    if (waiting.size() < m_poolSize)
        waiting.push_back(object);
    else
        Destroy(object.AsObject());
}

void ObjectPool::Cleanup() {
    for (const auto& [key, waiting] : std::exchange(m_objStack, {}))
        for (const Any& object : waiting)
            Destroy(object.AsObject());
}

} // namespace brask::objectpool
