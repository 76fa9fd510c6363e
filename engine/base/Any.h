// Any: a value of any kind, such as the data of a message. It remembers its exact type: an int is
// no float. An enum's value can also be read as its integer and the reverse, nothing else converts.
#pragma once

#include "engine/base/Record.h"
#include "engine/base/Ref.h"

#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace engine {

class Text;

class Any {
public:
    Any() = default;
    Any(std::nullptr_t) {}
    Any(const char* text) : Any(std::string(text)) {}
    template <class T>
        requires(!std::same_as<std::remove_cvref_t<T>, Any> &&
                 !std::convertible_to<T, const char*>)
    Any(T&& value) {
        Store(std::forward<T>(value));
    }

    // False for none: nothing stored, or a reference that was or has become empty.
    bool HasValue() const;
    explicit operator bool() const { return HasValue(); }
    bool operator==(std::nullptr_t) const { return !HasValue(); }

    // Throws when the value is of another type. For a Ref, a Shared or a text, none reads as an
    // empty one; a reference reads as any class or interface that the object has.
    template <class T>
    T As() const {
        if (auto value = TryAs<T>())
            return *std::move(value);
        ThrowWrongType(typeid(T));
    }
    template <class T>
    std::optional<T> TryAs() const;
    template <class T>
    bool Is() const {
        return HasValue() && TryAs<T>().has_value();
    }

    const std::type_info& TypeId() const { return type_ ? *type_ : typeid(void); }
    const Ref<Object>& AsObject() const { return object_; } // none unless it holds an object
    const Shared<Record>& AsRecord() const { return record_; }

private:
    template <class T>
    static constexpr bool IsRef = false;
    template <class T>
    static constexpr bool IsRef<Ref<T>> = true;
    template <class T>
    static constexpr bool IsShared = false;
    template <class T>
    static constexpr bool IsShared<Shared<T>> = true;
    template <class T>
    static constexpr bool IsText = std::derived_from<T, std::string>;
    template <class T>
    static constexpr bool IsInteger = std::is_integral_v<T> && !std::same_as<T, bool>;

    template <class T>
    void Store(T&& value);
    [[noreturn]] void ThrowWrongType(const std::type_info& wanted) const;

    const std::type_info* type_ = nullptr;
    const std::type_info* underlying_ = nullptr; // of an enum
    long long integer_ = 0;                      // of an integer or an enum
    std::shared_ptr<const void> value_;          // everything else that is a value
    Ref<Object> object_;
    Shared<Record> record_;
};

template <class T>
void Any::Store(T&& value) {
    using V = std::decay_t<T>;
    if constexpr (IsRef<V>) {
        object_ = Ref<Object>(dynamic_cast<Object*>(value.Get()));
        type_ = &typeid(Object);
    } else if constexpr (std::is_pointer_v<V> &&
                         std::is_polymorphic_v<std::remove_pointer_t<V>>) {
        Store(Ref<std::remove_pointer_t<V>>(value));
    } else if constexpr (IsShared<V>) {
        record_ = value;
        type_ = &typeid(Record);
    } else if constexpr (std::is_enum_v<V>) {
        integer_ = static_cast<long long>(value);
        type_ = &typeid(V);
        underlying_ = &typeid(std::underlying_type_t<V>);
    } else if constexpr (IsInteger<V>) {
        integer_ = static_cast<long long>(value);
        type_ = &typeid(V);
    } else if constexpr (IsText<V>) {
        if constexpr (requires { value.IsSet(); })
            if (!value.IsSet())
                return;
        value_ = std::make_shared<std::string>(std::forward<T>(value));
        type_ = &typeid(std::string);
    } else if constexpr (std::same_as<V, std::string_view>) {
        value_ = std::make_shared<std::string>(value);
        type_ = &typeid(std::string);
    } else {
        value_ = std::make_shared<V>(std::forward<T>(value));
        type_ = &typeid(V);
    }
}

template <class T>
std::optional<T> Any::TryAs() const {
    if constexpr (IsRef<T>) {
        if (!object_)
            return type_ && *type_ != typeid(Object) ? std::nullopt : std::optional<T>(T());
        T seen = object_.As<typename T::Target>();
        return seen ? std::optional<T>(seen) : std::nullopt;
    } else if constexpr (IsShared<T>) {
        if (!record_)
            return type_ && *type_ != typeid(Record) ? std::nullopt : std::optional<T>(T());
        T seen = record_.As<typename T::Target>();
        return seen ? std::optional<T>(seen) : std::nullopt;
    } else if constexpr (IsText<T>) {
        if (!type_)
            return T();
        if (*type_ != typeid(std::string))
            return std::nullopt;
        return T(*static_cast<const std::string*>(value_.get()));
    } else if constexpr (std::is_enum_v<T>) {
        if (type_ && (*type_ == typeid(T) || *type_ == typeid(std::underlying_type_t<T>)))
            return static_cast<T>(integer_);
        return std::nullopt;
    } else if constexpr (IsInteger<T>) {
        if (type_ && (*type_ == typeid(T) || (underlying_ && *underlying_ == typeid(T))))
            return static_cast<T>(integer_);
        return std::nullopt;
    } else {
        if (type_ && *type_ == typeid(T))
            return *static_cast<const T*>(value_.get());
        return std::nullopt;
    }
}

} // namespace engine
