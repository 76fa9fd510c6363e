// Type: what a class tells of itself: its name, base, maker, fields and methods. Templates, JSON,
// copies, saved settings, configuration rows and calls by name all work from it.
//
//   // ShopView.h
//   class ShopView : public BaseView {
//       DESCRIBED(ShopView)          // members after it are public
//       Ref<Node> mList;
//       void Btn_Buy();
//   };
//   // ShopView.cpp
//   DESCRIBE(ShopView, BaseView, FIELDS(mList), METHODS(Btn_Buy))
#pragma once

#include "engine/base/Create.h"
#include "engine/base/Value.h"

#include <cstddef>
#include <span>

namespace engine {

// One line of a description.
struct Member {
    enum class Kind { Field, Computed, Method };

    std::string_view name;
    Kind kind = Kind::Field;
    std::size_t offset = 0;                        // Field
    const ValueType* value = nullptr;              // of a field, or of a method's argument if any
    Json (*compute)(const void* self) = nullptr;   // Computed: written, never read
    Any (*call)(void* self, const Any&) = nullptr; // Method

    void* In(void* self) const { return static_cast<char*>(self) + offset; }
    const void* In(const void* self) const { return static_cast<const char*>(self) + offset; }
};

class Type {
public:
    // The full name, its parts joined by dots: "AnimatorEditor.MatGirdScrollView".
    std::string_view Name() const { return name_; }
    std::string_view ShortName() const;
    const Type* Base() const { return base_ ? &base_() : nullptr; }
    bool Is(const Type& other) const;

    std::span<const Member> OwnMembers() const { return members_; }
    // Own ones first, then the base's. Null when there is none of that name and kind.
    const Member* FindField(std::string_view name) const;
    const Member* FindMethod(std::string_view name) const;
    // Every field and computed value, the base's first, in the order of declaration.
    void EachValue(const std::function<void(const Member&, const Type& owner)>& visit) const;

    bool CanMake() const { return make_ != nullptr; }
    Any Make() const; // a Ref or a Shared, as Create<T>() gives it; none for an abstract class

    // The object's address as this class sees it, for Member::In.
    void* Address(Described& object) const { return address_(&object); }
    const void* Address(const Described& object) const {
        return address_(const_cast<Described*>(&object));
    }

    // Which of a behaviour's notifications the class overrides; see Behaviour.
    unsigned Notifications() const { return notifications_; }

    // The classes of the written lists, by full name.
    static const Type* Find(std::string_view name);
    static std::vector<const Type*> All();
    static void Register(std::initializer_list<const Type*> types);

    // Used by DESCRIBE.
    struct Parts {
        std::string_view function; // the signature of StaticType(), which holds the full name
        const Type& (*base)();
        Any (*make)();
        void* (*address)(Described*);
        unsigned notifications;
    };
    Type(const Parts& parts, std::initializer_list<std::initializer_list<Member>> members);

private:
    std::string name_;
    const Type& (*base_)();
    Any (*make_)();
    void* (*address_)(Described*);
    unsigned notifications_;
    std::vector<Member> members_;
};

// Puts the classes of an area on record, so that their names find them.
template <class... T>
void RegisterTypes() {
    Type::Register({&T::StaticType()...});
}

// A new object or record of the class with that full name; none unless that class is a T. Made for
// names that come from files and peers: nothing else is created on the way.
template <class T>
auto CreateNamed(std::string_view name) {
    using Made = std::conditional_t<std::derived_from<T, Record>, Shared<T>, Ref<T>>;
    const Type* type = Type::Find(name);
    return type && type->Is(T::StaticType()) ? type->Make().template As<Made>() : Made();
}

// Records to and from JSON. Reading sets the fields that are there and skips unknown members;
// writing gives every field in order.
Json ToJson(const Record& record);
bool FromJson(Record& record, const Json& json); // false when it is no object
template <class R>
Json ToJson(const Shared<R>& record) {
    return record ? ToJson(*record) : Json();
}
// None when the JSON is no object.
template <class R>
Shared<R> FromJson(const Json& json) {
    auto record = Create<R>();
    return FromJson(static_cast<Record&>(*record), json) ? record : Shared<R>();
}

// A copy with copies of its own of all records inside.
Shared<Record> CloneRecord(const Record& record);
template <class R>
Shared<R> Clone(const Shared<R>& record) {
    return record ? CloneRecord(*record).template As<R>() : Shared<R>();
}

// Calls a described method by its name. Errors when there is none or the argument doesn't fit.
Result<Any> CallMethod(Described& object, std::string_view method, const Any& argument = {});
Any GetField(const Described& object, std::string_view field); // none when there is none
// Type and place of a field; none for an unknown one.
std::pair<const ValueType*, void*> FindField(Described& object, std::string_view field);
bool SetField(Described& object, std::string_view field, const Any& value);

std::string ReadableName(const std::type_info& type);

// Lets DESCRIBE see private members.
struct Access {
    template <class T>
    static Any Make() {
        return Create<T>();
    }
    template <class T>
    static constexpr Any (*MakerOf())() {
        if constexpr (!std::is_abstract_v<T> && requires { new T(); })
            return &Make<T>;
        else
            return nullptr;
    }
    template <class T>
    static void* Address(Described* object) {
        return static_cast<T*>(object);
    }
    template <class T>
    static constexpr unsigned Notifications() {
        unsigned overridden = 0;
        if constexpr (requires { T::template OverriddenBy<T, Access>(); })
            overridden |= T::template OverriddenBy<T, Access>();
        if constexpr (requires { T::template HandledBy<T, Access>(); }) // see PointerHandler
            overridden |= T::template HandledBy<T, Access>() << 16;
        if constexpr (requires { T::template ContactsHeardBy<T, Access>(); }) // see ContactHandler
            overridden |= T::template ContactsHeardBy<T, Access>();
        return overridden;
    }

    template <auto Getter, class T>
    static Json Compute(const void* self) {
        auto value = (static_cast<const T*>(self)->*Getter)();
        return ValueTypeOf<decltype(value)>().Write(&value);
    }

    template <class R, class C, class... P>
    static const ValueType* ArgumentOf(R (C::*)(P...)) {
        static_assert(sizeof...(P) <= 1, "a described method takes at most one argument");
        if constexpr (sizeof...(P) == 1)
            return ArgumentType<std::remove_cvref_t<P>...>();
        else
            return nullptr;
    }
    template <class P>
    static const ValueType* ArgumentType() {
        if constexpr (requires { ValueTypeFor<P>::Instance(); })
            return &ValueTypeOf<P>();
        else
            return nullptr; // only an exact Any fits
    }

    template <auto Method, class T>
    static Any Call(void* self, const Any& argument) {
        return CallWith<T>(Method, static_cast<T*>(self), argument);
    }
    template <class T, class R, class C>
    static Any CallWith(R (C::*method)(), T* self, const Any&) {
        return Answer([&]() -> decltype(auto) { return (self->*method)(); });
    }
    template <class T, class R, class C, class P>
    static Any CallWith(R (C::*method)(P), T* self, const Any& argument) {
        using V = std::remove_cvref_t<P>;
        if constexpr (std::same_as<V, Any>) {
            return Answer([&]() -> decltype(auto) { return (self->*method)(argument); });
        } else if constexpr (requires { ValueTypeFor<V>::Instance(); }) {
            V value{};
            if (!ValueTypeOf<V>().Set(&value, argument))
                argument.As<V>(); // throws and names both types
            return Answer([&]() -> decltype(auto) { return (self->*method)(value); });
        } else {
            V value = argument.As<V>();
            return Answer([&]() -> decltype(auto) { return (self->*method)(value); });
        }
    }
    template <class F>
    static Any Answer(F call) {
        if constexpr (std::is_void_v<decltype(call())>) {
            call();
            return {};
        } else {
            return Any(call());
        }
    }
};

} // namespace engine

// In the class's .cpp, in its namespace: DESCRIBE(Class, Base, FIELDS(...), METHODS(...)). The base
// goes by its own name, without template arguments: DESCRIBE(RoomSync, Singleton).
#define DESCRIBE(Class_, Base_, ...)                                                               \
    const engine::Type& Class_::StaticType() {                                                     \
        using Self [[maybe_unused]] = Class_;                                                      \
        static_assert(std::is_same_v<Class_::DescribedAs, Class_>,                                 \
                      #Class_ " lacks its DESCRIBED line");                                        \
        static const engine::Type type(                                                            \
            {__PRETTY_FUNCTION__, &Base_::StaticType, engine::Access::MakerOf<Self>(),             \
             &engine::Access::Address<Self>, engine::Access::Notifications<Self>()},               \
            {__VA_ARGS__});                                                                        \
        return type;                                                                               \
    }

// Fields go by their names in code; a trailing underscore is not part of the name.
#define FIELDS(...) {ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)}
#define FIELD_AS(Member_, Name_) {ENGINE_FIELD_NAMED(Member_, Name_)}
// Results of const functions that are written with the fields and never read.
#define WRITE_ONLY(...) {ENGINE_EACH(ENGINE_COMPUTED, __VA_ARGS__)}
// Methods that templates, clips, timelines and scripts call by name.
#define METHODS(...) {ENGINE_EACH(ENGINE_METHOD, __VA_ARGS__)}

#define ENGINE_FIELD(Member_) ENGINE_FIELD_NAMED(Member_, #Member_)
#define ENGINE_FIELD_NAMED(Member_, Name_)                                                         \
    engine::Member {                                                                               \
        .name = Name_, .offset = offsetof(Self, Member_),                                          \
        .value = &engine::ValueTypeOf<decltype(Self::Member_)>()                                   \
    }
#define ENGINE_COMPUTED(Function_)                                                                 \
    engine::Member {                                                                               \
        .name = #Function_, .kind = engine::Member::Kind::Computed,                                \
        .compute = &engine::Access::Compute<&Self::Function_, Self>                                \
    }
#define ENGINE_METHOD(Method_)                                                                     \
    engine::Member {                                                                               \
        .name = #Method_, .kind = engine::Member::Kind::Method,                                    \
        .value = engine::Access::ArgumentOf(&Self::Method_),                                       \
        .call = &engine::Access::Call<&Self::Method_, Self>                                        \
    }

#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...)                                                                         \
    ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...)                                                                        \
    ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...)                                                                        \
    ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(Do_, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_STEP(Do_, __VA_ARGS__)))
#define ENGINE_EACH_STEP(Do_, First_, ...)                                                         \
    Do_(First_) __VA_OPT__(, ENGINE_EACH_AGAIN ENGINE_PARENS(Do_, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_STEP
