// ValueType: how the fields of one C++ type are read, written, copied and set, whichever class
// they stand in. There is one for each type; ValueTypeOf<T>() finds it.
#pragma once

#include "engine/base/Any.h"
#include "engine/base/Enum.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"

namespace engine {

// Only named here, because Type.h includes this header.
class Type;

// Works on untyped pointers: each must point to a live object of the very C++ type that the
// instance stands for, as the implementations cast without a check. The instances are const and
// shared by all fields of their type, so nothing about a single field may be kept in them.
class ValueType {
public:
    virtual ~ValueType() = default;

    virtual Json Write(const void* value) const = 0;
    // Takes numbers given as texts and the reverse. False leaves the value as it was.
    virtual bool Read(void* value, const Json& json) const = 0;
    // Records inside are copied too, references to objects are not.
    virtual void Copy(void* to, const void* from) const = 0;
    // The Any holds a value of the field's own type, so Set on a field of the same type takes it
    // back unchanged.
    virtual Any Get(const void* value) const = 0;
    // From the same type, or from a text or number that reads as one.
    virtual bool Set(void* value, const Any& from) const = 0;

    // Fields that refer to an object of the world are set by whoever can find it.
    virtual bool IsReference() const { return false; }
    // Whether the object fits the field; with a field given, it is set.
    virtual bool Refer(void*, Object*) const { return false; }

    // For copies of whole trees: puts others in the place of the objects that the value, or anything
    // in it, refers to. `other` gives none for those that stay.
    using Replace = std::function<Object*(Object*)>;
    // Lets a walk over fields skip those that can't lead to an object. True may be said too often,
    // at the price of a needless Redirect, but a wrong false would leave old references in a
    // copied tree.
    virtual bool HoldsReferences() const { return false; }
    virtual void Redirect(void*, const Replace&) const {}
    // The class of those objects; null for an interface.
    virtual const Type* TargetType() const { return nullptr; }
};

// An instance for every type that a field may have. Plain ones are made in Value.cpp.
template <class T>
struct ValueTypeFor;

// Compiles only for types with a ValueTypeFor. The instance lives until the program ends, so its
// address may be kept, as Member::value does.
template <class T>
const ValueType& ValueTypeOf() {
    return ValueTypeFor<T>::Instance();
}

// Declares the specialisations only, so the mathematical types below can be named with struct and
// need no headers here. A new plain type needs a line in this list and one in Value.cpp.
#define ENGINE_PLAIN_VALUE(T_)                                                                     \
    template <>                                                                                    \
    struct ValueTypeFor<T_> {                                                                      \
        static const ValueType& Instance();                                                        \
    };
ENGINE_PLAIN_VALUE(bool)
ENGINE_PLAIN_VALUE(int)
ENGINE_PLAIN_VALUE(unsigned)
ENGINE_PLAIN_VALUE(long)
ENGINE_PLAIN_VALUE(long long)
ENGINE_PLAIN_VALUE(unsigned long)
ENGINE_PLAIN_VALUE(unsigned long long)
ENGINE_PLAIN_VALUE(short)
ENGINE_PLAIN_VALUE(unsigned char)
ENGINE_PLAIN_VALUE(float)
ENGINE_PLAIN_VALUE(double)
ENGINE_PLAIN_VALUE(std::string)
ENGINE_PLAIN_VALUE(Text)
ENGINE_PLAIN_VALUE(Json)
ENGINE_PLAIN_VALUE(struct Vector2)
ENGINE_PLAIN_VALUE(struct Vector3)
ENGINE_PLAIN_VALUE(struct Vector4)
ENGINE_PLAIN_VALUE(struct Quaternion)
ENGINE_PLAIN_VALUE(struct Colour)
#undef ENGINE_PLAIN_VALUE

// What the templates below share, compiled once.
class EnumValue : public ValueType {
public:
    Json Write(const void* value) const override;
    bool Read(void* value, const Json& json) const override;
    void Copy(void* to, const void* from) const override;

protected:
    // Null for an enum without names, which then reads from integers only.
    virtual const EnumNames* Names() const = 0;
    // Load and Store carry the enum as a long long, so the shared code works for an enum of any
    // width.
    virtual long long Load(const void* value) const = 0;
    virtual void Store(void* value, long long number) const = 0;
    // Leaves the value alone when the text or number is refused.
    bool SetFromAny(void* value, const Any& from) const;
};

// Sees any Shared<R> as a Shared<Record>, so that reading, writing and copying need no knowledge
// of R.
class RecordValue : public ValueType {
public:
    Json Write(const void* value) const override;
    bool Read(void* value, const Json& json) const override;
    void Copy(void* to, const void* from) const override;
    // Answered without a look at the fields, since the record may be of a class derived from the
    // declared one and hold more than that shows.
    bool HoldsReferences() const override { return true; } // perhaps
    void Redirect(void* value, const Replace& other) const override;

protected:
    virtual Shared<Record> Load(const void* value) const = 0;
    // False when the record is of another class than the field takes; null is taken and empties
    // the field.
    virtual bool Store(void* value, const Shared<Record>& record) const = 0;
    // The class that Read makes a new record of.
    virtual const Type& RecordType() const = 0;
};

class ListValue : public ValueType {
public:
    Json Write(const void* value) const override;
    bool Read(void* value, const Json& json) const override;
    void Copy(void* to, const void* from) const override;
    // The question goes down to the innermost item: true for a list of lists of Ref, false for a
    // list of int.
    bool HoldsReferences() const override { return Item().HoldsReferences(); }
    void Redirect(void* value, const Replace& other) const override;

protected:
    virtual const ValueType& Item() const = 0;
    // Tells a list that is absent, written as null, from one that is just empty.
    virtual bool IsSet(const void* list) const = 0;
    virtual std::size_t Size(const void* list) const = 0;
    virtual const void* At(const void* list, std::size_t index) const = 0;
    // The pointer holds only until the next Append, which may move the items of a vector, so fill
    // each item before adding another.
    virtual void* Append(void* list) const = 0; // a new item to be filled
    // Drops all items and leaves the list empty but present, or unset when set is false.
    virtual void Clear(void* list, bool set) const = 0;
};

class MapValue : public ValueType {
public:
    Json Write(const void* value) const override;
    bool Read(void* value, const Json& json) const override;
    void Copy(void* to, const void* from) const override;
    bool HoldsReferences() const override { return Item().HoldsReferences(); }
    void Redirect(void* value, const Replace& other) const override;

protected:
    virtual const ValueType& Item() const = 0;
    // Gives each key as text, in the form that Add reads back, and a pointer to the item inside
    // the map.
    virtual void Each(const void* map,
                      const std::function<void(const std::string&, const void*)>& visit) const = 0;
    virtual void* Add(void* map, const std::string& key) const = 0; // none when the key is no key
    virtual void Clear(void* map) const = 0;
};

class ReferenceValue : public ValueType {
public:
    // A reference is written as null, and Read refuses null, so a reference doesn't survive a way
    // through JSON.
    Json Write(const void*) const override { return {}; }
    bool Read(void* field, const Json& json) const override; // by name, while ValueNames knows some
    bool IsReference() const override { return true; }
    bool HoldsReferences() const override { return true; }
    // An empty field stays empty, and one for which the function gives none stays as it is. Refer
    // also leaves the field alone when the new object is of a class that doesn't fit.
    void Redirect(void* field, const Replace& other) const override {
        if (Object* object = Get(field).AsObject().Get())
            if (Object* instead = other(object))
                Refer(field, instead);
    }
};

// Get and Set of types that an Any holds as they are.
template <class Base, class T>
class TypedValue : public Base {
public:
    Any Get(const void* value) const override { return Any(*static_cast<const T*>(value)); }
    // Takes only what the Any gives as a T and otherwise leaves the value untouched. Types that
    // accept more, such as plain values, call this first and then try text.
    bool Set(void* value, const Any& from) const override {
        auto held = from.TryAs<T>();
        if (held)
            *static_cast<T*>(value) = *std::move(held);
        return held.has_value();
    }
};

template <class E>
    requires std::is_enum_v<E>
struct ValueTypeFor<E> {
    class Value final : public EnumValue {
        const EnumNames* Names() const override {
            if constexpr (NamedEnum<E>)
                return &NamesOf(E{});
            else
                return nullptr;
        }
        long long Load(const void* value) const override {
            return static_cast<long long>(*static_cast<const E*>(value));
        }
        void Store(void* value, long long number) const override {
            *static_cast<E*>(value) = static_cast<E>(number);
        }
        Any Get(const void* value) const override { return Any(*static_cast<const E*>(value)); }
        // The enum's own type must be tried first, because the way through text knows only texts,
        // flags and plain numbers.
        bool Set(void* value, const Any& from) const override {
            auto held = from.TryAs<E>();
            if (held)
                *static_cast<E*>(value) = *held;
            return held || SetFromAny(value, from);
        }
    };
    static const ValueType& Instance() {
        static const Value value;
        return value;
    }
};

// Fields that hold a record. Get and Set share the record with the Any, while Copy, from
// RecordValue, makes a clone.
template <class R>
struct ValueTypeFor<Shared<R>> {
    class Value final : public TypedValue<RecordValue, Shared<R>> {
        Shared<Record> Load(const void* value) const override {
            return *static_cast<const Shared<R>*>(value);
        }
        bool Store(void* value, const Shared<Record>& record) const override {
            Shared<R> seen = record.As<R>();
            // Tells a record of the wrong class, which is refused, from a null one, which gives an
            // empty field.
            if (record && !seen)
                return false;
            *static_cast<Shared<R>*>(value) = seen;
            return true;
        }
        const Type& RecordType() const override { return R::StaticType(); }
    };
    static const ValueType& Instance() {
        static const Value value;
        return value;
    }
};

// Serves any list type with size, operator[] and emplace_back that can be made from a vector.
template <class L, class T>
struct ListValueFor {
    class Value final : public TypedValue<ListValue, L> {
        const ValueType& Item() const override { return ValueTypeOf<T>(); }
        bool IsSet(const void* list) const override {
            // A type without IsSet, such as std::vector, counts as set at all times: null JSON
            // reads as an empty vector, which is then written as [].
            if constexpr (requires(const L& l) { l.IsSet(); })
                return static_cast<const L*>(list)->IsSet();
            return true;
        }
        std::size_t Size(const void* list) const override {
            return static_cast<const L*>(list)->size();
        }
        const void* At(const void* list, std::size_t index) const override {
            return &(*static_cast<const L*>(list))[index];
        }
        void* Append(void* list) const override { return &static_cast<L*>(list)->emplace_back(); }
        // Builds from an empty vector to get a list that is set yet has no items; for a
        // std::vector both branches come to the same.
        void Clear(void* list, bool set) const override {
            *static_cast<L*>(list) = set ? L(std::vector<T>()) : L();
        }
    };
    static const ValueType& Instance() {
        static const Value value;
        return value;
    }
};
template <class T>
struct ValueTypeFor<List<T>> : ListValueFor<List<T>, T> {};
template <class T>
struct ValueTypeFor<std::vector<T>> : ListValueFor<std::vector<T>, T> {};

// Maps go to and from JSON objects, so K must turn into text and have a ValueType that reads it
// back.
template <class K, class V>
struct ValueTypeFor<Map<K, V>> {
    class Value final : public TypedValue<MapValue, Map<K, V>> {
        const ValueType& Item() const override { return ValueTypeOf<V>(); }
        void Each(const void* map, const std::function<void(const std::string&, const void*)>& visit)
            const override {
            for (const auto& [key, item] : *static_cast<const Map<K, V>*>(map)) {
                // Named enums go by their names, so a renumbered enum still finds its keys.
                if constexpr (NamedEnum<K>)
                    visit(EnumName(key), &item);
                else
                    visit(ToText(key), &item);
            }
        }
        void* Add(void* map, const std::string& text) const override {
            K key;
            // Set does the reading, so a key follows the rules of a field of type K. The key has
            // no value before this succeeds and must not be used when it fails.
            if (!ValueTypeOf<K>().Set(&key, text))
                return nullptr;
            // Makes a default item for a new key but gives the present one for a key that is
            // already there.
            return &(*static_cast<Map<K, V>*>(map))[key];
        }
        void Clear(void* map) const override { static_cast<Map<K, V>*>(map)->clear(); }
    };
    static const ValueType& Instance() {
        static const Value value;
        return value;
    }
};

template <class T>
struct ValueTypeFor<Ref<T>> {
    class Value final : public TypedValue<ReferenceValue, Ref<T>> {
        void Copy(void* to, const void* from) const override {
            *static_cast<Ref<T>*>(to) = *static_cast<const Ref<T>*>(from);
        }
        // An object that fits is set and gives true. A null object empties the field yet gives
        // false, and one of another class leaves it alone. Without a field this is only a test.
        bool Refer(void* field, Object* object) const override {
            T* seen = dynamic_cast<T*>(object);
            if (field && (seen || !object))
                *static_cast<Ref<T>*>(field) = Ref<T>(seen);
            return seen != nullptr;
        }
        // A T without a StaticType, such as an interface, has no class to tell of; Refer still
        // works for it by its cast.
        const Type* TargetType() const override {
            if constexpr (requires { T::StaticType(); })
                return &T::StaticType();
            else
                return nullptr;
        }
    };
    static const ValueType& Instance() {
        static const Value value;
        return value;
    }
};

} // namespace engine
