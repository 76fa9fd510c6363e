// Interpreter: runs scripts, kept away from files, processes and the client's insides. What they may
// reach is on the list of ScriptKit.cpp.
//
//   auto scripts = Interpreter::Start();
//   if (auto ran = scripts->Run(text, "module"); !ran)
//       Log::Error(ran.error());
#pragma once

#include <memory>

struct lua_State;

class Interpreter : public std::enable_shared_from_this<Interpreter> {
public:
    static std::shared_ptr<Interpreter> Start();
    ~Interpreter();

    Result<void> Run(const std::string& text, const std::string& name);

    // Runs what `push` puts on the stack: a function and its arguments, whose number it returns. Errors are logged.
    Any Call(const std::function<int(lua_State*)>& push);
    static constexpr int NoCall = -1; // in place of that number

    lua_State* State() const { return state_; }
    static Interpreter& Of(lua_State* state);

    // Counts what lasts within one step of a script. Ends the script once it has taken too long.
    static void Spend(lua_State* state, long steps);

    static constexpr std::size_t MostMemory = 64 << 20;
    // Of one call from outside; a fraction of a second.
    static constexpr long MostSteps = 20'000'000;

private:
    Interpreter() = default;
    Result<Any> Protected(const std::function<int(lua_State*)>& push);
    static void* Allocate(void* self, void* block, std::size_t oldSize, std::size_t size);
    static void Count(lua_State* state, struct lua_Debug* at);

    lua_State* state_ = nullptr;
    std::size_t memory_ = 0;
    long steps_ = 0;
    int depth_ = 0; // calls from outside within each other
};

// A function of the scripts as the client keeps it. The same function always comes as the same
// record, so that a listener is removed by naming it again.
class ScriptFunction final : public Record {
    DESCRIBED(ScriptFunction)
    static Shared<ScriptFunction> At(lua_State* state, int index);
    ~ScriptFunction() override;

    Any Call(const std::vector<Any>& arguments) const;
    template <class... A>
    void Hear(A... arguments) {
        Call({Any(arguments)...});
    }

private:
    std::shared_ptr<Interpreter> interpreter_;
    int place_ = 0; // in the interpreter's registry
    const void* function_ = nullptr;
};

// An object of a script class, which the client sees as a view, a controller or the like.
class ScriptInstance {
public:
    // None without such a class. `object` is what the scripts reach through it.
    static std::optional<ScriptInstance> New(Interpreter& interpreter,
                                             const std::string& className);
    ~ScriptInstance();
    ScriptInstance(ScriptInstance&& other) noexcept = default; // leaves no interpreter behind

    void Attach(const Ref<Object>& object);
    const std::string& Base() const { return base_; } // "BaseView", or "" for a class without one
    Any Call(const char* method, const std::vector<Any>& arguments = {}) const; // if it has one
    Any CallStatic(const char* method, const Any& argument) const; // the same without the object

private:
    ScriptInstance() = default;
    bool PushMethod(lua_State* state, const char* name) const; // false when it has none
    std::shared_ptr<Interpreter> interpreter_;
    int place_ = 0;
    const Object* object_ = nullptr;
    std::string base_;
};
