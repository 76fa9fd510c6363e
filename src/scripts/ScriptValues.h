// What passes between the scripts and the client: texts, numbers, objects, records, lists and
// functions. Only for this folder.
//
// An object shows the scripts the described fields and methods of its class, if that is on the list
// of ScriptKit.cpp; one that is gone equals nil in `IsGone(object)`.
#pragma once

#include "scripts/Interpreter.h"

#include <lua5.4/lua.hpp>

Any ToAny(lua_State* state, int index);
void PushAny(lua_State* state, const Any& value);

// The table of a script object stands for it, unless the object itself is wanted.
enum class Own { Yes, No };
void PushObject(lua_State* state, const Ref<Object>& object, Own own = Own::Yes);
void RememberInstance(lua_State* state, const Object* object, int index); // nil forgets it
void OpenScriptValues(lua_State* state);

// -- Arguments of the kit's functions, by their types ------------------------------------------------

template <class T>
struct Argument {
    static T Read(lua_State* state, int index) {
        Any value = ToAny(state, index);
        T read{};
        const engine::ValueType& type = engine::ValueTypeOf<T>();
        if (auto list = value.TryAs<Json>();
            list && list->IsObject() ? type.Read(&read, *list) : false)
            return read;
        if (value.HasValue() && !type.Set(&read, value))
            value.As<T>(); // throws and names both types
        return read;
    }
};
template <>
struct Argument<Any> {
    static Any Read(lua_State* state, int index) { return ToAny(state, index); }
};
template <>
struct Argument<EnumId> {
    static EnumId Read(lua_State* state, int index) { return int(luaL_checkinteger(state, index)); }
};
template <class T>
struct Argument<Ref<T>> {
    static Ref<T> Read(lua_State* state, int index) {
        return ToAny(state, index).template As<Ref<T>>();
    }
};
template <class T>
struct Argument<std::optional<T>> { // may be left out
    static std::optional<T> Read(lua_State* state, int index) {
        if (lua_isnoneornil(state, index))
            return std::nullopt;
        return Argument<T>::Read(state, index);
    }
};
template <class... A>
struct Argument<Callback<A...>> {
    static Callback<A...> Read(lua_State* state, int index) {
        if (lua_isnoneornil(state, index))
            return {};
        luaL_checktype(state, index, LUA_TFUNCTION);
        return Callback<A...>(ScriptFunction::At(state, index).Get(), &ScriptFunction::Hear<A...>);
    }
};

// Runs `work` for a script: what it throws becomes an error there, once everything of ours is gone.
template <class F>
int Guarded(lua_State* state, F work) {
    std::string error;
    try {
        return work();
    } catch (const std::exception& fault) { // the interpreter's own errors pass through
        error = fault.what();
    }
    lua_pushlstring(state, error.data(), error.size());
    error = {};
    return lua_error(state);
}

template <class R, class... A>
int CallKit(lua_State* state, R (*function)(A...)) {
    return Guarded(state, [&] {
        int index = 0;
        std::tuple<std::remove_cvref_t<A>...> arguments{
            // braces, so that they are read in their order
            Argument<std::remove_cvref_t<A>>::Read(state, ++index)...};
        if constexpr (std::is_void_v<R>) {
            std::apply(function, arguments);
            return 0;
        } else {
            PushAny(state, Any(std::apply(function, arguments)));
            return 1;
        }
    });
}

// Makes a function of the scripts from one of ours: Kit<+[](const Ref<Node>& node) { ... }>.
template <auto Function>
int Kit(lua_State* state) {
    return CallKit(state, Function);
}
