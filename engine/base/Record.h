// Record: data that several places share, such as a post that a list and its cells both change.
// Shared<T> holds it; the last holder to go frees it.
#pragma once

#include "engine/base/Described.h"
#include "engine/base/Errors.h"

#include <cstdint>
#include <functional>
#include <type_traits>
#include <utility>

namespace engine {

class Record : public Described {
public:
    Record() = default;
    Record(const Record&) : Described() {} // a copy has holders of its own
    Record& operator=(const Record&) { return *this; }

    static const Type& StaticType();
    const Type& GetType() const override { return StaticType(); }

private:
    template <class>
    friend class Shared;
    mutable std::uint32_t holders_ = 0; // one thread alone holds records
};

[[noreturn]] void ThrowEmptyReference(const std::type_info& type);

// Compares and hashes by identity. Using an empty one throws. Made by Create<T>().
template <class T>
class Shared {
public:
    using Target = T;

    constexpr Shared() = default;
    constexpr Shared(std::nullptr_t) {}
    explicit Shared(T* record) : record_(record) { Hold(); }
    Shared(const Shared& other) : record_(other.record_) { Hold(); }
    Shared(Shared&& other) noexcept : record_(std::exchange(other.record_, nullptr)) {}
    template <class U>
        requires(std::convertible_to<U*, T*> && !std::same_as<U, T>)
    Shared(const Shared<U>& other) : record_(other.record_) {
        Hold();
    }
    ~Shared() { Drop(); }

    Shared& operator=(Shared other) noexcept {
        std::swap(record_, other.record_);
        return *this;
    }

    T* Get() const { return static_cast<T*>(record_); }
    explicit operator bool() const { return record_ != nullptr; }
    T* operator->() const { return &**this; }
    // The compiler refuses `T& post = *Create<T>()`: nobody would hold the record.
    T& operator*() const [[clang::lifetimebound]] {
        if (record_)
            return *Get();
        ThrowEmptyReference(typeid(T));
    }

    template <class U>
    Shared<U> As() const {
        return Shared<U>(dynamic_cast<U*>(record_));
    }
    template <class U>
    bool Is() const {
        return dynamic_cast<U*>(record_) != nullptr;
    }

    template <class U>
    bool operator==(const Shared<U>& other) const {
        return record_ == other.record_;
    }
    bool operator==(std::nullptr_t) const { return !record_; }

private:
    template <class>
    friend class Shared;
    void Hold() const {
        if (record_)
            ++record_->holders_;
    }
    void Drop() const {
        if (record_ && --record_->holders_ == 0)
            delete record_;
    }
    // The base, so that a class may hold records that are only declared where it is.
    Record* record_ = nullptr;
};

} // namespace engine

template <class T>
struct std::hash<engine::Shared<T>> {
    std::size_t operator()(const engine::Shared<T>& record) const noexcept {
        return std::hash<const void*>()(record.Get());
    }
};
