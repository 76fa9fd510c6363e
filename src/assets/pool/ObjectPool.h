// ObjectPool: objects or records of one class that wait to be needed again, apart from each other by keys.
// Whoever takes one finds it as it was given back.
#pragma once

namespace brask::objectpool {

class ObjectPool final : public Record {
public:
    ObjectPool(const Type& type, int initialCount, int maximum); // for each key

    // No key is the same as "__default".
    Any NextAvailableObject(const std::string& key = ""); // a new one when none waits
    void ReturnObjectToPool(const Any& object, const std::string& key = "");
    void Cleanup();

    static const Type& TypeOf(const Any& object);

private:
    std::vector<Any>& Waiting(const std::string& key) {
        return m_objStack[key.empty() ? "__default" : key];
    }

    const Type& m_poolType;
    std::size_t m_poolSize;
    Map<std::string, std::vector<Any>> m_objStack;
};

} // namespace brask::objectpool
