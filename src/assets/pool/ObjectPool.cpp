/*
 * Keeps objects or records of one class in a stack for each key and hands out the one that came
 * back last, or makes a new one. What comes back is checked for its class, for being there already
 * and for the room left. Cleanup() empties the stacks and destroys the objects in them.
 */
#include "assets/pool/ObjectPool.h"

namespace brask::objectpool {

ObjectPool::ObjectPool(const Type& type, int initialCount, int maximum)
    : m_poolType(type), m_poolSize(maximum) {
    for (; initialCount > 0; --initialCount)
        Waiting("").push_back(m_poolType.Make());
}

Any ObjectPool::NextAvailableObject(const std::string& key) {
    auto& waiting = Waiting(key);
    while (!waiting.empty()) {
        Any object = std::move(waiting.back());
        waiting.pop_back();
        if (object) // nobody destroyed it
            return object;
    }
    return m_poolType.Make();
}

const Type& ObjectPool::TypeOf(const Any& object) {
    // The callers rule out an empty value first: without an object, the record is used unchecked.
    return object.AsObject() ? object.AsObject()->GetType() : object.AsRecord()->GetType();
}

void ObjectPool::ReturnObjectToPool(const Any& object, const std::string& key) {
    if (!object)
        return;
    // Compared by address: an object of a derived class is refused too.
    if (const Type& type = TypeOf(object); &type != &m_poolType)
        return Log::Error(
            Format("ReturnObjectToPool obj'Type isnot poolType!!! poolType is {0}_objType is {1}",
                   m_poolType.Name(), type.Name()));
    auto& waiting = Waiting(key);
    auto isSame = [&](const Any& other) {
        return other.AsObject() == object.AsObject() && other.AsRecord() == object.AsRecord();
    };
    if (std::ranges::any_of(waiting, isSame))
        return;
    // The room is for each key: with 10, the eleventh to wait under one key isn't kept.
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
