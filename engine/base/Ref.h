// Ref: a reference to an object that others own. It reads as none once the object is gone.
#pragma once

#include "engine/base/Errors.h"
#include "engine/base/Object.h"

#include <concepts>
#include <functional>
#include <type_traits>

namespace engine {

[[noreturn]] void ThrowEmptyReference(const std::type_info& type);

// Equality and hash tell objects apart even after their end, so a destroyed object can stay a key
// in a table. Only the test for none (`if (ref)`, `ref == nullptr`) asks whether the object lives.
template <class T>
class Ref {
public:
    using Target = T;

    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    Ref(T* object) : pointer_(object) {
        if (!object)
            return;
        if constexpr (std::derived_from<T, Object>)
            id_ = object->Id();
        else // an interface; what implements it is an object
            id_ = dynamic_cast<const Object&>(*object).Id();
    }
    template <class U>
        requires(std::convertible_to<U*, T*> && !std::same_as<U, T>)
    Ref(const Ref<U>& other) : pointer_(other.pointer_), id_(other.id_) {}

    T* Get() const { return pointer_ && Object::IsAlive(id_) ? pointer_ : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }

    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* object = Get())
            return *object;
        ThrowEmptyReference(typeid(T));
    }

    // The same object seen as another class or interface; none when it isn't one.
    template <class U>
    Ref<U> As() const {
        return Ref<U>(dynamic_cast<U*>(Get()));
    }
    template <class U>
    bool Is() const {
        return dynamic_cast<U*>(Get()) != nullptr;
    }

    ObjectId Id() const { return id_; }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return id_ == other.Id();
    }
    bool operator==(std::nullptr_t) const { return !Get(); }
    template <class U>
        requires(std::convertible_to<U*, const Object*> || std::convertible_to<U*, const T*>)
    bool operator==(U* other) const {
        return Get() == other;
    }

private:
    template <class>
    friend class Ref;
    T* pointer_ = nullptr;
    ObjectId id_;
};

template <class T>
void Destroy(const Ref<T>& object) {
    Destroy(Object::Find(object.Id()));
}
template <class T>
void DestroyNow(const Ref<T>& object) {
    DestroyNow(Object::Find(object.Id()));
}

} // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& ref) const noexcept {
        return std::hash<engine::ObjectId>()(ref.Id());
    }
};
