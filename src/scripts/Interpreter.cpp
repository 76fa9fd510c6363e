#include "scripts/Interpreter.h"

#include "scripts/ScriptKit.h"
#include "scripts/ScriptValues.h"

#include <lua5.4/lua.hpp>

DESCRIBE(ScriptFunction, Record)

// The scripts' own part: classes. A class derives from one of the client's, such as BaseView, whose
// functions it has then, or from another one of the scripts.
constexpr std::string_view Prelude = R"(
-- Nobody counts the steps of what runs when an object is collected.
local set = setmetatable
function setmetatable(object, meta)
    if type(meta) == "table" and rawget(meta, "__gc") ~= nil then
        error("scripts can't have __gc", 2)
    end
    return set(object, meta)
end

local classes = {}
function class(name, base)
    local made = setmetatable({className = name}, {__index = base})
    made.__index = made
    classes[name] = made
    return made
end
-- With or without the module's own name before it.
function FindClass(name)
    return classes[name] or classes[name:match("[^.]+$")]
end
)";

constexpr int StepsPerCount = 10'000;

// -- Life ----------------------------------------------------------------------------------------------

std::shared_ptr<Interpreter> Interpreter::Start() {
    std::shared_ptr<Interpreter> made(new Interpreter);
    made->state_ = lua_newstate(&Allocate, made.get());
    if (!made->state_)
        throw Error("no memory for scripts");
    lua_State* state = made->state_;
    *static_cast<Interpreter**>(lua_getextraspace(state)) = made.get();
    lua_sethook(state, &Count, LUA_MASKCOUNT, StepsPerCount);

    const luaL_Reg libraries[] = {
        {LUA_GNAME, luaopen_base},        {LUA_TABLIBNAME, luaopen_table},
        {LUA_STRLIBNAME, luaopen_string}, {LUA_MATHLIBNAME, luaopen_math},
        {LUA_UTF8LIBNAME, luaopen_utf8},  {LUA_COLIBNAME, luaopen_coroutine}};
    for (const luaL_Reg& library : libraries) {
        luaL_requiref(state, library.name, library.func, 1);
        lua_pop(state, 1);
    }
    for (const char* name : {"load", "loadfile", "dofile", "collectgarbage"}) {
        lua_pushnil(state);
        lua_setglobal(state, name);
    }
    lua_getglobal(state, LUA_STRLIBNAME);
    lua_pushnil(state);
    lua_setfield(state, -2, "dump");
    lua_pop(state, 1);

    if (auto ran = made->Run(std::string(Prelude), "classes"); !ran)
        throw Error(ran.error());
    OpenScriptKit(state);
    return made;
}

Interpreter::~Interpreter() {
    if (state_)
        lua_close(state_);
}

Interpreter& Interpreter::Of(lua_State* state) {
    return **static_cast<Interpreter**>(lua_getextraspace(state));
}

// -- Limits --------------------------------------------------------------------------------------------

void* Interpreter::Allocate(void* self, void* block, std::size_t oldSize, std::size_t size) {
    auto& memory = static_cast<Interpreter*>(self)->memory_;
    std::size_t before = block ? oldSize : 0; // otherwise it says what is to be made
    if (size == 0) {
        std::free(block);
        memory -= before;
        return nullptr;
    }
    if (size > before && memory + size - before > MostMemory)
        return nullptr;
    void* made = std::realloc(block, size);
    if (made)
        memory += size - before;
    return made;
}

void Interpreter::Count(lua_State* state, lua_Debug*) {
    Interpreter& self = Of(state);
    if (self.steps_ > 0) {
        self.steps_ -= StepsPerCount;
        return;
    }
    // From now on at every step, so that a script can't catch it and go on.
    lua_sethook(state, &Count, LUA_MASKCOUNT, 1);
    luaL_error(state, "the script takes too long");
}

// -- Calls from the client -----------------------------------------------------------------------------

Result<Any> Interpreter::CallPushed(int arguments) {
    if (depth_++ == 0) {
        steps_ = MostSteps;
        lua_sethook(state_, &Count, LUA_MASKCOUNT, StepsPerCount);
    }
    int function = lua_gettop(state_) - arguments;
    lua_pushcfunction(state_, [](lua_State* state) {
        luaL_traceback(state, state, luaL_tolstring(state, 1, nullptr), 1);
        return 1;
    });
    lua_insert(state_, function);
    bool worked = lua_pcall(state_, arguments, 1, function) == LUA_OK;
    --depth_;
    Result<Any> result;
    if (worked)
        result = ToAny(state_, -1);
    else
        result =
            engine::Failure("in the scripts: " + std::string(luaL_tolstring(state_, -1, nullptr)));
    lua_settop(state_, function - 1);
    return result;
}

Result<void> Interpreter::Run(const std::string& text, const std::string& name) {
    if (luaL_loadbufferx(state_, text.data(), text.size(), ("=" + name).c_str(), "t") != LUA_OK) {
        std::string error = lua_tostring(state_, -1);
        lua_pop(state_, 1);
        return engine::Failure("in the scripts: " + error);
    }
    auto ran = CallPushed(0);
    if (!ran)
        return engine::Failure(ran.error());
    return {};
}

Any Interpreter::Call(const std::function<int(lua_State*)>& push) {
    luaL_checkstack(state_, 20, nullptr);
    int arguments = push(state_);
    auto result = CallPushed(arguments);
    if (!result)
        Log::Error(result.error());
    return result.value_or(Any());
}

static int PushAll(lua_State* state, const std::vector<Any>& values) {
    luaL_checkstack(state, int(values.size()), nullptr);
    for (const Any& value : values)
        PushAny(state, value);
    return int(values.size());
}

// -- Functions -----------------------------------------------------------------------------------------

// A table of the registry: the records of functions that the client keeps, by the functions.
static void PushKnownFunctions(lua_State* state) {
    static const char name[] = "functions";
    if (lua_rawgetp(state, LUA_REGISTRYINDEX, name) == LUA_TTABLE)
        return;
    lua_pop(state, 1);
    lua_newtable(state);
    lua_pushvalue(state, -1);
    lua_rawsetp(state, LUA_REGISTRYINDEX, name);
}

Shared<ScriptFunction> ScriptFunction::At(lua_State* state, int index) {
    const void* function = lua_topointer(state, index);
    index = lua_absindex(state, index);
    PushKnownFunctions(state);
    lua_rawgetp(state, -1, function);
    auto* known = static_cast<ScriptFunction*>(lua_touserdata(state, -1));
    lua_pop(state, 1);
    Shared<ScriptFunction> found(known);
    if (!known) {
        found = Create<ScriptFunction>();
        found->interpreter_ = Interpreter::Of(state).shared_from_this();
        found->function_ = function;
        lua_pushlightuserdata(state, found.Get());
        lua_rawsetp(state, -2, function);
        lua_pushvalue(state, index);
        found->place_ = luaL_ref(state, LUA_REGISTRYINDEX);
    }
    lua_pop(state, 1);
    return found;
}

ScriptFunction::~ScriptFunction() {
    if (!interpreter_)
        return;
    lua_State* state = interpreter_->State();
    PushKnownFunctions(state);
    lua_pushnil(state);
    lua_rawsetp(state, -2, function_);
    lua_pop(state, 1);
    luaL_unref(state, LUA_REGISTRYINDEX, place_);
}

Any ScriptFunction::Call(const std::vector<Any>& arguments) const {
    return interpreter_->Call([&](lua_State* state) {
        lua_rawgeti(state, LUA_REGISTRYINDEX, place_);
        return PushAll(state, arguments);
    });
}

// -- Objects of script classes -------------------------------------------------------------------------

std::optional<ScriptInstance> ScriptInstance::New(Interpreter& interpreter,
                                                  const std::string& className) {
    lua_State* state = interpreter.State();
    lua_newtable(state); // the instance
    lua_getglobal(state, "FindClass");
    lua_pushlstring(state, className.data(), className.size());
    if (lua_pcall(state, 1, 1, 0) != LUA_OK || !lua_istable(state, -1)) {
        lua_pop(state, 2);
        return std::nullopt;
    }
    ScriptInstance made;
    if (lua_getfield(state, -1, "nativeClass") == LUA_TSTRING)
        made.base_ = lua_tostring(state, -1);
    lua_pop(state, 1);
    lua_setmetatable(state, -2);
    made.place_ = luaL_ref(state, LUA_REGISTRYINDEX);
    made.interpreter_ = interpreter.shared_from_this();
    return made;
}

ScriptInstance::~ScriptInstance() {
    if (!interpreter_)
        return;
    lua_State* state = interpreter_->State();
    lua_pushnil(state);
    RememberInstance(state, object_, -1);
    lua_pop(state, 1);
    luaL_unref(state, LUA_REGISTRYINDEX, place_);
}

void ScriptInstance::Attach(const Ref<Object>& object) {
    lua_State* state = interpreter_->State();
    lua_rawgeti(state, LUA_REGISTRYINDEX, place_);
    PushObject(state, object, Own::No);
    lua_setfield(state, -2, "object");
    RememberInstance(state, object.Get(), -1);
    lua_pop(state, 1);
    object_ = object.Get();
}

bool ScriptInstance::PushMethod(const char* name) const {
    lua_State* state = interpreter_->State();
    lua_rawgeti(state, LUA_REGISTRYINDEX, place_);
    bool has = lua_getfield(state, -1, name) == LUA_TFUNCTION;
    lua_remove(state, -2);
    if (!has)
        lua_pop(state, 1);
    return has;
}

Any ScriptInstance::Call(const char* method, const std::vector<Any>& arguments) const {
    if (!PushMethod(method))
        return {};
    return interpreter_->Call([&](lua_State* state) {
        lua_rawgeti(state, LUA_REGISTRYINDEX, place_);
        return 1 + PushAll(state, arguments);
    });
}

Any ScriptInstance::CallStatic(const char* method, const Any& argument) const {
    if (!PushMethod(method))
        return {};
    return interpreter_->Call([&](lua_State* state) { return PushAll(state, {argument}); });
}
