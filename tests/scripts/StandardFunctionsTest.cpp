// The functions that scripts have in place of the language's own find what those find.
#include "scripts/Interpreter.h"
#include "tests/World.h"

#include <lua5.4/lua.hpp>
#include <random>

namespace {

// Both the language's own interpreter and ours run the same text.
class StandardFunctionsTest : public World {
protected:
    // The plain state is a bare pointer and has to be closed by hand, while ours_ ends with its
    // shared_ptr.
    ~StandardFunctionsTest() override { lua_close(plain_); }

    // Runs the expression in both interpreters and compares everything it returns, written as one
    // text. A failing expression is a valid case, since pcall turns its error into a value to
    // compare.
    void ExpectTheSame(const std::string& expression) {
        // table.pack keeps the number of values in n, so a nil among them is not lost:
        // ("a"):find("b") becomes "true|nil". tostring comes before concat because concat does not
        // accept nil or booleans.
        const std::string text = Format(R"(
            local all = table.pack(pcall(function() return {0} end))
            for i = 1, all.n do all[i] = tostring(all[i]) end
            told = table.concat(all, "|", 1, all.n))",
                                        expression);
        ASSERT_EQ(luaL_dostring(plain_, text.c_str()), LUA_OK) << lua_tostring(plain_, -1);
        ASSERT_TRUE(ours_->Run(text, "text"));
        EXPECT_EQ(Told(ours_->State()), Told(plain_)) << expression;
    }

private:
    static std::string Told(lua_State* state) {
        lua_getglobal(state, "told");
        // The length is passed along because a result may contain zero bytes. The text is copied
        // before the pop, after which Lua may free it.
        std::string told(lua_tostring(state, -1), lua_rawlen(state, -1));
        lua_pop(state, 1);
        // Cuts up to the first colon and space, because the two interpreters may name the place
        // differently. Without one, find gives npos, npos + 1 is 0, and the whole text stays.
        return told.substr(told.find(": ") + 1); // errors begin with their place
    }
    lua_State* plain_ = [] {
        lua_State* made = luaL_newstate();
        luaL_openlibs(made);
        return made;
    }();
    std::shared_ptr<Interpreter> ours_ = Interpreter::Start();
};

} // namespace

TEST_F(StandardFunctionsTest, PatternsFindTheSame) {
    // The later expressions are meant to fail, and the messages have to agree too. 33 open
    // captures are one more than Lua's 32, and 300 optional letters test how deep a match may
    // nest.
    for (const char* expression :
         {R"-(("key = value"):match("^(%w+)%s*=%s*(%w+)$"))-",
          R"-(("a.b"):find(".", 1, true), ("a.b"):find("b", -1), ("a.b"):find("", 9))-",
          R"-(("a.b"):find("", 4), ("a.b"):find("a", -99), ("a"):find("b"), ("aab"):find("ab"))-",
          R"-(("f(a(b)c)d"):match("%b()"), ("THE (quick) fox"):find("%f[%a]%a+%f[%A]", 5))-",
          R"-(("say 'hi' \"x\""):match("(['\"])(.-)%1"), ("abc"):match("()b()"))-",
          R"-(("x]-^"):gsub("[]^-]", "."), ("a-z"):gsub("[a%-]", "+"), ("5%"):gsub("%%", "%%%%"))-",
          R"-(("hello world"):gsub("o", {o = 0}), ("abc"):gsub("%w", "%0%0", 2))-",
          R"-(("abc"):gsub("", "-"), ("abc"):gsub("b*", "x"), ("aaa"):gsub("^a", "b"))-",
          R"-(("abc"):gsub("(a)(b)", "%2%1"), ("abc"):gsub("()", "%1"))-",
          R"-(("$name is $it"):gsub("%$(%w+)", function(n) return n == "name" and n:upper() end))-",
          R"-((function() local all = "" for k, v in ("a=1, b=2"):gmatch("(%w+)=(%w+)") do
                 all = all .. k .. v end return all end)())-",
          R"-((function() local all = "" for w in ("abc"):gmatch("b*", 2) do
                 all = all .. "<" .. w .. ">" end return all end)())-",
          R"-(("a\0b"):find("\0"), ("a\0b"):find("%z"), ("\xff"):find("[\x80-\xff]"))-",
          R"-(("x"):find(("(x"):rep(33)))-",
          R"-(("x"):rep(300):find(("x?"):rep(300)))-",
          R"-(("a"):find("%"))-",
          R"-(("a"):find("[a"))-",
          R"-(("a"):find("[a%"))-",
          R"-(("a"):find("a)"))-",
          R"-(("a"):find("(a"))-",
          R"-(("a"):find("%1"))-",
          R"-(("a"):find("%b"))-",
          R"-(("a"):find("%fa"))-",
          R"-(("a"):gsub("a", "%2"))-",
          R"-(("a"):gsub("a", "%x"))-",
          R"-(("a"):gsub("a", true))-",
          R"-(("a"):find(nil))-",
          R"-(("a"):gsub("a", function() return {} end))-"})
        ExpectTheSame(expression);

    // The fixed seed gives the same texts in each run, so a failure can be repeated.
    std::mt19937 random(7);
    // Makes a text of 0 to most - 1 letters. A letter that stands twice in letters is drawn twice
    // as often.
    const auto Some = [&](std::string_view letters, std::size_t most) {
        std::string made;
        for (std::size_t length = random() % most; made.size() < length;)
            made += letters[random() % letters.size()];
        return made;
    };
    for (int i = 0; i < 3000; ++i) {
        // None of these letters is a quote or a backslash, so each text can stand in a Lua string
        // as it is. Many patterns are malformed, which compares the errors as well.
        const std::string text = Some("aabb(1 ", 9), pattern = Some("aab.%%bdw1()[]^$*+-?", 8);
        ExpectTheSame(Format(R"(("{0}"):find("{1}"))", text, pattern));
        // If the pattern has no captures, %1 stands for the whole match.
        ExpectTheSame(Format(R"(("{0}"):gsub("{1}", "<%0%1>"))", text, pattern));
    }
}

TEST_F(StandardFunctionsTest, ListsAndErrorsAreTheSame) {
    // The list has 3 entries, so position 4 is still allowed for insert and remove, while 5 and 0
    // for insert and 6 for remove are errors. Position 0 is allowed for an empty list. The list is
    // returned too, to show what a failed call left behind; of the error itself only the fact is
    // compared.
    for (const char* change :
         {"table.insert(t, 9)", "table.insert(t, 1, 9)", "table.insert(t, 4, 9)",
          "table.insert(t, 5, 9)", "table.insert(t, 0, 9)", "table.insert(t)", "table.remove(t)",
          "table.remove(t, 1)", "table.remove(t, 4)", "table.remove(t, 6)", "table.remove({})",
          "table.remove({}, 0)", "table.move(t, 1, 3, 2)", "table.move(t, 2, 3, 1)",
          "table.move(t, 1, 2, 3, {7})", "table.move(t, 3, 1, 5)", "table.sort(t)",
          "table.sort(t, function(a, b) return a > b end)", "table.sort({1, 'x'})"})
        ExpectTheSame(Format(R"((function()
                local t = {5, 3, 4}
                local worked, answer = pcall(function() return {0} end)
                if type(answer) == "table" then answer = table.concat(answer, ",") end
                return worked, worked and answer, table.concat(t, ",")
            end)())",
                             change));
    // The coroutine that throws a table is compared with false, which leaves a single value.
    // Written out, the table would show its address, and that differs between the interpreters.
    for (const char* expression :
         {"(''):rep(3, '-'), (''):rep(3), ('ab'):rep(2), (''):rep(0)",
          "xpcall(function(a, b) return b, a end, print, 1, 2)",
          "xpcall(error, function(e) return 'heard ' .. e, 2 end, 'it')",
          "coroutine.wrap(function(a) return a, coroutine.yield() end)(1)",
          "coroutine.resume(coroutine.create(function() error({}, 0) end)) == false",
          "coroutine.resume(coroutine.create(function() error('x', 0) end))"})
        ExpectTheSame(expression);
}
