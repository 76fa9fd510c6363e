/*
 * Carries values between Lua and the client. ToAny turns a stack value into an Any, with plain
 * tables becoming Json, and PushAny goes the other way. Objects and records cross as userdata that
 * hold an Any; their shared metatable sends reads, writes and calls to Index, NewIndex and
 * CallDescribed, which use Reach to find the object and the class to show. A registry table maps
 * client objects to script tables, so PushObject can give a script its own table back.
 * OpenScriptValues has to run on a state first, since new userdata look up the metatable by name.
 */
#include "scripts/ScriptValues.h"

#include "scripts/ScriptKit.h"

constexpr const char* Metatable = "client object";
constexpr int MostDepth = 50; // of lists within lists

// -- From the scripts ----------------------------------------------------------------------------------

// What the client takes lies outside of their memory, so it counts as work. A few small lists can
// name one another so often that the whole is endless.
static std::string_view TakeText(lua_State* state, int index) {
    std::size_t length = 0;
    // The view points into Lua's own string, so it holds only while that string stays reachable.
    // lua_tolstring would turn a number into text in place, but both callers have checked for
    // LUA_TSTRING.
    const char* text = lua_tolstring(state, index, &length);
    Interpreter::Spend(state, long(length));
    return {text, length};
}

static Json TableToJson(lua_State* state, int index, int depth);

static Json ToJsonValue(lua_State* state, int index, int depth) {
    constexpr long Bytes = 50; // about what each takes
    // Charged before the kind is known, so even a nil or one more visit to the same small table
    // costs something.
    Interpreter::Spend(state, Bytes);
    switch (lua_type(state, index)) {
    case LUA_TNIL: return {};
    case LUA_TBOOLEAN: return bool(lua_toboolean(state, index));
    case LUA_TNUMBER:
        return lua_isinteger(state, index) ? Json(lua_tointeger(state, index))
                                           : Json(lua_tonumber(state, index));
    case LUA_TSTRING: return TakeText(state, index);
    // Made absolute because TableToJson pushes onto the stack, after which a relative -1 would
    // mean another value.
    case LUA_TTABLE: return TableToJson(state, lua_absindex(state, index), depth + 1);
    default: throw Error(Format("a list can't hold a {0}", luaL_typename(state, index)));
    }
}

// Numbers that don't go on from 1 are names, as in {[1] = "a", [400] = "b"}.
static bool HasGaps(lua_State* state, int index, std::size_t count) {
    // If {[1] = "a", [400] = "b"} has length 1, key 400 gives 399 >= 1, a gap. Key 0 or below
    // wraps to a huge unsigned number and counts as a gap too. Text keys are passed over.
    for (lua_pushnil(state); lua_next(state, index); lua_pop(state, 1))
        if (lua_isinteger(state, -2) && std::size_t(lua_tointeger(state, -2)) - 1 >= count) {
            // Leaving early, the key has to go along with the value; when lua_next ends the loop,
            // it has popped the key itself.
            lua_pop(state, 2);
            return true;
        }
    return false;
}

static Json TableToJson(lua_State* state, int index, int depth) {
    // The outermost table has depth 0, so depths up to 50 pass and a table that holds itself fails
    // at 51.
    if (depth > MostDepth)
        throw Error("a list holds itself");
    // Each level leaves its key and value on the stack while it goes deeper, so each has to claim
    // room anew.
    luaL_checkstack(state, 4, nullptr);
    // An empty table has length 0 and so becomes an object, not an array.
    if (std::size_t count = lua_rawlen(state, index); count > 0 && !HasGaps(state, index, count)) {
        Json list = Json::Array();
        for (std::size_t i = 1; i <= count; ++i) {
            lua_rawgeti(state, index, lua_Integer(i));
            list.Append(ToJsonValue(state, -1, depth));
            lua_pop(state, 1);
        }
        return list;
    }
    Json object = Json::Object();
    for (lua_pushnil(state); lua_next(state, index); lua_pop(state, 1)) {
        lua_pushvalue(state, -2); // reading a number as a text would change the key itself
        std::string key = lua_tostring(state, -1) ? lua_tostring(state, -1) : "";
        lua_pop(state, 1);
        object.Set(key, ToJsonValue(state, -1, depth));
    }
    return object;
}

// Gives null for whatever isn't userdata with this metatable. The pointer leads into Lua's memory,
// so the userdata must outlive its use.
static const Any* Held(lua_State* state, int index) {
    return static_cast<const Any*>(luaL_testudata(state, index, Metatable));
}

Any ToAny(lua_State* state, int index) {
    switch (lua_type(state, index)) {
    case LUA_TNONE:
    case LUA_TNIL: return {};
    case LUA_TBOOLEAN: return bool(lua_toboolean(state, index));
    case LUA_TNUMBER: {
        if (!lua_isinteger(state, index))
            return float(lua_tonumber(state, index));
        long long whole = lua_tointeger(state, index);
        // With a 32-bit int, 7 arrives as an int, while 3000000000 changes in the cast and so
        // stays a long long. 7.0 is no integer to Lua and has left as a float above.
        return int(whole) == whole ? Any(int(whole)) : Any(whole);
    }
    case LUA_TSTRING: return std::string(TakeText(state, index));
    case LUA_TUSERDATA:
        if (const Any* held = Held(state, index))
            return *held;
        break;
    case LUA_TTABLE: {
        index = lua_absindex(state, index);
        // A table whose "object" field holds client userdata stands for that object; other tables
        // are read as lists.
        lua_getfield(state, index, "object");
        const Any* held = Held(state, -1);
        lua_pop(state, 1);
        // Between the pop and this copy no Lua call runs that could collect what held points to.
        return held ? *held : Any(TableToJson(state, index, 0));
    }
    }
    throw Error(Format("the client can't take a {0}", luaL_typename(state, index)));
}

// -- To the scripts ------------------------------------------------------------------------------------

static void PushText(lua_State* state, std::string_view text) {
    lua_pushlstring(state, text.data(), text.size());
}

static void PushJson(lua_State* state, const Json& json) {
    luaL_checkstack(state, 4, nullptr);
    switch (json.GetKind()) {
    case Json::Kind::Null: lua_pushnil(state); break;
    case Json::Kind::Bool: lua_pushboolean(state, json.AsBool()); break;
    case Json::Kind::Integer: lua_pushinteger(state, json.AsLong()); break;
    case Json::Kind::Number: lua_pushnumber(state, json.AsDouble()); break;
    case Json::Kind::Text: PushText(state, json.AsText()); break;
    case Json::Kind::Array: {
        lua_newtable(state);
        lua_Integer place = 0;
        // Lua counts from 1, so the first item lands at 1. A null stores nil, which leaves no
        // entry: [5, null, 7] fills only places 1 and 3.
        for (const Json& item : json.Items()) {
            PushJson(state, item);
            lua_rawseti(state, -2, ++place);
        }
        break;
    }
    case Json::Kind::Object:
        lua_newtable(state);
        for (const auto& [key, value] : json.Members()) {
            PushText(state, key);
            PushJson(state, value);
            lua_rawset(state, -3);
        }
    }
}

static void PushHeld(lua_State* state, const Any& value) {
    // The Any is built before the metatable goes on, so __gc can't meet an unbuilt one.
    new (lua_newuserdatauv(state, sizeof(Any), 0)) Any(value);
    luaL_setmetatable(state, Metatable);
}

template <class... T>
static bool PushWhole(lua_State* state, const Any& value) {
    // The fold tries the types in order and stops at the first that the value holds; false means
    // that none fitted.
    return (... || [&] {
        auto held = value.TryAs<T>();
        if (held)
            lua_pushinteger(state, lua_Integer(*held));
        return held.has_value();
    }());
}
template <class... T>
static bool PushWritten(lua_State* state, const Any& value) {
    // Goes by way of the type's Json form, so a script gets a copy: changing a part of a table
    // made here leaves the client's value alone until the field is set again.
    return (... || [&] {
        auto held = value.TryAs<T>();
        if (held)
            PushJson(state, engine::ValueTypeOf<T>().Write(&*held));
        return held.has_value();
    }());
}

void PushAny(lua_State* state, const Any& value) {
    if (!value.HasValue())
        return lua_pushnil(state);
    if (const Ref<Object>& object = value.AsObject())
        return PushObject(state, object);
    if (value.AsRecord())
        return PushHeld(state, value);
    if (auto text = value.TryAs<std::string>())
        return PushText(state, *text);
    if (auto truth = value.TryAs<bool>())
        return lua_pushboolean(state, *truth);
    if (PushWhole<int, unsigned, long long, unsigned long long, long, unsigned long, short,
                  unsigned char>(state, value) ||
        PushWritten<float, double, Json, Vector2, Vector3, Vector4, Quaternion, Colour>(state,
                                                                                        value))
        return;
    throw Error("scripts can't take a " + engine::ReadableName(value.TypeId()));
}

// -- Objects -------------------------------------------------------------------------------------------

// A table of the registry: the tables of script objects, by the objects that the client knows.
static void PushInstances(lua_State* state) {
    // The address of this array is the registry key; its text plays no part.
    static const char name[] = "instances";
    if (lua_rawgetp(state, LUA_REGISTRYINDEX, name) == LUA_TTABLE)
        return;
    lua_pop(state, 1);
    lua_newtable(state);
    lua_pushvalue(state, -1);
    lua_rawsetp(state, LUA_REGISTRYINDEX, name);
}

// The table is a plain one, so an entry keeps the script's table alive until nil is stored under
// the same pointer, which a nil at `index` does.
void RememberInstance(lua_State* state, const Object* object, int index) {
    index = lua_absindex(state, index);
    PushInstances(state);
    lua_pushvalue(state, index);
    lua_rawsetp(state, -2, object);
    lua_pop(state, 1);
}

// With Own::Yes, an object remembered as a script's goes back as that table; otherwise it is
// wrapped in new userdata. One object can thus have several userdata, which __eq calls equal but
// which differ as table keys.
void PushObject(lua_State* state, const Ref<Object>& object, Own own) {
    if (!object)
        return lua_pushnil(state);
    if (own == Own::Yes) {
        PushInstances(state);
        bool isInstance = lua_rawgetp(state, -1, object.Get()) == LUA_TTABLE;
        // Takes the instances table out from under the result, so that just one value is left.
        lua_remove(state, -2);
        if (isInstance)
            return;
        lua_pop(state, 1);
    }
    PushHeld(state, object);
}

static engine::Described* Target(const Any& held) {
    if (held.AsObject())
        return held.AsObject().Get();
    return held.AsRecord().Get();
}

// The described object at `index`, and the first of its classes that the scripts may reach.
static std::pair<engine::Described&, const Type&> Reach(lua_State* state, int index) {
    const Any* held = static_cast<const Any*>(luaL_checkudata(state, index, Metatable));
    engine::Described* target = Target(*held);
    if (!target)
        throw Error("this object is gone");
    // Climbs from the object's real class towards its base. If only the base is in the kit, the
    // object passes as that base, and Index finds none of the fields that the derived class adds.
    for (const Type* type = &target->GetType(); type; type = type->Base())
        if (IsInScriptKit(*type))
            return {*target, *type};
    throw Error(Format("scripts may not reach a {0}", target->GetType().Name()));
}

static int CallDescribed(lua_State* state) {
    return Guarded(state, [&] {
        auto [target, type] = Reach(state, 1);
        const char* method = lua_tostring(state, lua_upvalueindex(1));
        // The object is argument 1, so scripts call with a colon. The method gets one value,
        // argument 2; if that is absent, ToAny gives an empty Any.
        auto result = engine::CallMethod(target, method, ToAny(state, 2));
        if (!result)
            throw Error(result.error());
        PushAny(state, *result);
        return 1;
    });
}

static int Index(lua_State* state) {
    return Guarded(state, [&] {
        std::string name = luaL_checkstring(state, 2);
        auto [target, type] = Reach(state, 1);
        // The kit's functions come first, from the reachable class up through its bases, so one of
        // them hides a described field or method of the same name.
        for (const Type* at = &type; at; at = at->Base())
            if (PushKitFunction(state, *at, name))
                return 1;
        if (type.FindField(name)) {
            PushAny(state, engine::GetField(target, name));
        } else if (type.FindMethod(name)) {
            // The closure carries the name along, and CallDescribed reads it back as its upvalue.
            lua_pushvalue(state, 2);
            lua_pushcclosure(state, &CallDescribed, 1);
        } else {
            throw Error(Format("a {0} has no \"{1}\"", type.Name(), name));
        }
        return 1;
    });
}

static int NewIndex(lua_State* state) {
    return Guarded(state, [&] {
        std::string name = luaL_checkstring(state, 2);
        auto [target, type] = Reach(state, 1);
        // An unknown field and a value that SetField refuses end in the same error. The name is
        // looked up in the reachable class before the value is read.
        if (!type.FindField(name) || !engine::SetField(target, name, ToAny(state, 3)))
            throw Error(Format("\"{0}\" of a {1} can't be set to this", name, type.Name()));
        return 0;
    });
}

void OpenScriptValues(lua_State* state) {
    luaL_newmetatable(state, Metatable);
    const luaL_Reg functions[] = {{"__index", &Index},
                                  {"__newindex", &NewIndex},
                                  {"__eq",
                                   [](lua_State* state) {
                                       const Any *a = Held(state, 1), *b = Held(state, 2);
                                       lua_pushboolean(state, a && b && Target(*a) == Target(*b));
                                       return 1;
                                   }},
                                  {"__tostring",
                                   [](lua_State* state) {
                                       engine::Described* target = Target(*Held(state, 1));
                                       PushText(state, target ? target->GetType().Name()
                                                              : "an object that is gone");
                                       return 1;
                                   }},
                                  {"__gc",
                                   [](lua_State* state) {
                                       // Lua frees the memory itself, so only the destructor is
                                       // run here.
                                       static_cast<Any*>(lua_touserdata(state, 1))->~Any();
                                       return 0;
                                   }},
                                  {nullptr, nullptr}};
    luaL_setfuncs(state, functions, 0);
    // Scripts thus can't fetch the metatable that way and call __gc by hand, which would destroy
    // an Any twice.
    lua_pushboolean(state, false); // getmetatable() shows this
    lua_setfield(state, -2, "__metatable");
    lua_pop(state, 1);
}
