/*
 * Hosts one Lua state with limits on memory and running time. Calls from the client go through
 * Protected, which sets the step budget, runs RunTask under lua_pcall and turns a Lua error into a
 * failed Result. ScriptFunction and ScriptInstance hold script values by a place in the registry,
 * and each shares ownership of the interpreter, so the state stays open until the last of them is
 * gone. Steps, memory and depth are shared by calls that nest.
 */
#include "scripts/Interpreter.h"

#include "scripts/ScriptKit.h"
#include "scripts/ScriptValues.h"

#include <lua5.4/lua.hpp>

DESCRIBE(ScriptFunction, Record)

// The scripts' own part: classes. A class derives from one of the client's, such as BaseView, whose
// functions it has then, or from another one of the scripts.
constexpr std::string_view Prelude = R"(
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

// Also what one count takes off the budget: 20'000'000 steps are used up after 20,000 counts.
constexpr int StepsPerCount = 1000;

// -- Life ----------------------------------------------------------------------------------------------

std::shared_ptr<Interpreter> Interpreter::Start() {
    std::shared_ptr<Interpreter> made(new Interpreter);
    // The interpreter itself is handed to Allocate as its first argument, so the memory is counted
    // from the state's first block on.
    made->state_ = lua_newstate(&Allocate, made.get());
    if (!made->state_)
        throw Error("no memory for scripts");
    lua_State* state = made->state_;
    *static_cast<Interpreter**>(lua_getextraspace(state)) = made.get();

    // What isn't opened here doesn't exist for scripts: there is no io, os, package or debug
    // library.
    const luaL_Reg libraries[] = {
        {LUA_GNAME, luaopen_base},        {LUA_TABLIBNAME, luaopen_table},
        {LUA_STRLIBNAME, luaopen_string}, {LUA_MATHLIBNAME, luaopen_math},
        {LUA_UTF8LIBNAME, luaopen_utf8},  {LUA_COLIBNAME, luaopen_coroutine}};
    for (const luaL_Reg& library : libraries) {
        // The 1 makes the library a global as well. The copy left on the stack is popped next.
        luaL_requiref(state, library.name, library.func, 1);
        lua_pop(state, 1);
    }
    // These come with the base library. `load` would also take precompiled code, which Run
    // refuses, and `collectgarbage` could stop the collector.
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
    // Null when lua_newstate failed. Closing calls Allocate for the blocks that are freed, which
    // still works here because the members outlive the destructor's body.
    if (state_)
        lua_close(state_);
}

Interpreter& Interpreter::Of(lua_State* state) {
    // Lua copies the main state's extra space into new coroutines, so this works from within
    // those, too.
    return **static_cast<Interpreter**>(lua_getextraspace(state));
}

// -- Limits --------------------------------------------------------------------------------------------

void* Interpreter::Allocate(void* self, void* block, std::size_t oldSize, std::size_t size) {
    auto& interpreter = *static_cast<Interpreter*>(self);
    auto& memory = interpreter.memory_;
    std::size_t before = block ? oldSize : 0; // without a block, `oldSize` is a kind of value
    if (size == 0) {
        std::free(block);
        memory -= before;
        return nullptr;
    }
    // With 60 MiB in use, growing a block from 1 to 6 MiB would make 65, which is over the 64
    // allowed. Shrinking is never refused, as Lua counts on that.
    const bool isTooMuch = size > before && memory + size - before > MostMemory;
    if (isTooMuch && interpreter.depth_ > 0) // outside of a call nobody would catch the error
        return nullptr;
    void* made = std::realloc(block, size);
    // When a block shrinks, the unsigned difference wraps around and the sum still comes out
    // right. A failed realloc leaves the old block and the count as they were.
    if (made)
        memory += size - before;
    return made;
}

void Interpreter::Count(lua_State* state, lua_Debug*) { Spend(state, StepsPerCount); }

void Interpreter::Spend(lua_State* state, long steps) {
    Interpreter& self = Of(state);
    // Stays at zero or below until the next outermost call, so each later count raises the error
    // again.
    self.steps_ -= steps;
    if (self.steps_ > 0)
        return;
    // From now on at every step, so that a script can't catch it and go on.
    lua_sethook(state, &Count, LUA_MASKCOUNT | LUA_MASKCALL, 1);
    luaL_error(state, "the script takes too long");
}

// -- Calls from the client -----------------------------------------------------------------------------

namespace {
struct Task {
    const std::function<int(lua_State*)>& push;
    Any result = {};
};
} // namespace

static int RunTask(lua_State* state) {
    auto& task = *static_cast<Task*>(lua_touserdata(state, 1));
    return Guarded(state, [&] {
        luaL_checkstack(state, 20, nullptr);
        // With NoCall the work was done by `push` itself, and the result stays empty.
        if (int arguments = task.push(state); arguments != Interpreter::NoCall) {
            lua_call(state, arguments, 1);
            task.result = ToAny(state, -1);
        }
        return 0;
    });
}

static int AddPlace(lua_State* state) {
    // Runs as the message handler, while the failed call is still on the stack, so the traceback
    // can show where it happened.
    luaL_traceback(state, state, luaL_tolstring(state, 1, nullptr), 1);
    return 1;
}

// An error outside of a protected call would end the client.
Result<Any> Interpreter::Protected(const std::function<int(lua_State*)>& push) {
    if (!lua_checkstack(state_, LUA_MINSTACK))
        return engine::Failure("in the scripts: too many calls within each other");
    // Only the outermost call fills the budget. A script that calls the client, which calls
    // scripts again, goes on spending the same steps.
    if (depth_++ == 0) {
        steps_ = MostSteps;
        lua_sethook(state_, &Count, LUA_MASKCOUNT, StepsPerCount);
    }
    Task task{push};
    const int top = lua_gettop(state_);
    lua_pushcfunction(state_, &AddPlace);
    lua_pushcfunction(state_, &RunTask);
    lua_pushlightuserdata(state_, &task);
    // The handler lies at top + 1, below the function and its one argument. Results are dropped
    // because RunTask has put them into `task`.
    const bool worked = lua_pcall(state_, 1, 0, top + 1) == LUA_OK;
    --depth_;
    std::string error;
    // Copied before the stack is cut back, for the text belongs to Lua.
    if (!worked)
        error = lua_type(state_, -1) == LUA_TSTRING ? lua_tostring(state_, -1) : "an unknown error";
    lua_settop(state_, top);
    if (!worked)
        return engine::Failure("in the scripts: " + error);
    return task.result;
}

Result<void> Interpreter::Run(const std::string& text, const std::string& name) {
    auto ran = Protected([&](lua_State* state) {
        // "t" takes source text only, and the "=" makes Lua show the name as it stands in its
        // messages.
        if (luaL_loadbufferx(state, text.data(), text.size(), ("=" + name).c_str(), "t") != LUA_OK)
            throw Error(lua_tostring(state, -1));
        return 0;
    });
    if (!ran)
        return engine::Failure(ran.error());
    return {};
}

Any Interpreter::Call(const std::function<int(lua_State*)>& push) {
    auto result = Protected(push);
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
    // The address of this array is the key, not its text, so it can't clash with the numbers that
    // luaL_ref gives out.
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
    // Made absolute before anything is pushed, since a negative index would then mean another
    // value.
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
        // A bare pointer, which doesn't keep the record alive. The destructor takes it out again.
        lua_pushlightuserdata(state, found.Get());
        lua_rawsetp(state, -2, function);
        lua_pushvalue(state, index);
        // Keeps the function from being collected, so its address can't pass to another function
        // while the record stands for it.
        found->place_ = luaL_ref(state, LUA_REGISTRYINDEX);
    }
    lua_pop(state, 1);
    return found;
}

ScriptFunction::~ScriptFunction() {
    if (!interpreter_)
        return;
    lua_State* state = interpreter_->State();
    // The entry has to go before the place is given up, or a new function at the same address
    // would be taken for this one.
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
    ScriptInstance made;
    interpreter.Call([&](lua_State* state) {
        lua_newtable(state); // the instance
        lua_getglobal(state, "FindClass");
        lua_pushlstring(state, className.data(), className.size());
        lua_call(state, 1, 1);
        if (!lua_istable(state, -1))
            return Interpreter::NoCall;
        // Found through the chain of classes: for class("Shop", BaseView) it is BaseView's own
        // "nativeClass". A class without a base leaves `base_` empty.
        if (lua_getfield(state, -1, "nativeClass") == LUA_TSTRING)
            made.base_ = lua_tostring(state, -1);
        lua_pop(state, 1);
        // The class has itself as __index, so a lookup goes from the instance to the class and on
        // to its base.
        lua_setmetatable(state, -2);
        made.place_ = luaL_ref(state, LUA_REGISTRYINDEX);
        // Set last, as the sign of success: after an error or without such a class it is null, and
        // New returns nothing.
        made.interpreter_ = interpreter.shared_from_this();
        return Interpreter::NoCall;
    });
    if (!made.interpreter_)
        return std::nullopt;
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
    object_ = object.Get();
    interpreter_->Call([&](lua_State* state) {
        lua_rawgeti(state, LUA_REGISTRYINDEX, place_);
        PushObject(state, object, Own::No);
        // Takes the object off the stack, which leaves the instance on top for RememberInstance.
        lua_setfield(state, -2, "object");
        RememberInstance(state, object_, -1);
        return Interpreter::NoCall;
    });
}

bool ScriptInstance::PushMethod(lua_State* state, const char* name) const {
    // Leaves the instance and what was found on the stack, whatever the answer. Protected clears
    // away what the call doesn't take.
    lua_rawgeti(state, LUA_REGISTRYINDEX, place_);
    return lua_getfield(state, -1, name) == LUA_TFUNCTION;
}

Any ScriptInstance::Call(const char* method, const std::vector<Any>& arguments) const {
    return interpreter_->Call([&](lua_State* state) {
        if (!PushMethod(state, method))
            return Interpreter::NoCall;
        lua_rawgeti(state, LUA_REGISTRYINDEX, place_);
        // The instance goes first, as `self`: one argument from the client makes two here.
        return 1 + PushAll(state, arguments);
    });
}

Any ScriptInstance::CallStatic(const char* method, const Any& argument) const {
    return interpreter_->Call([&](lua_State* state) {
        return PushMethod(state, method) ? PushAll(state, {argument}) : Interpreter::NoCall;
    });
}
