/*
 * Replaces string.find, match, gmatch and gsub with functions built on TextPattern, whose matching
 * steps count, and wraps or rewrites further functions in a Lua chunk, so that their loops run as
 * script code. The pattern functions read their arguments from the Lua stack and give back places
 * or captures. gmatch keeps its progress in the upvalues of a closure, gsub gathers its result in
 * a Lua buffer. The string, table and coroutine libraries must be open before
 * OpenStandardFunctions runs, because it changes their tables and the chunk keeps the originals as
 * locals.
 */
#include "scripts/StandardFunctions.h"

#include "scripts/TextPattern.h"

#include <lua5.4/lua.hpp>

// Here steps are counted. Lists may claim any length, and handlers run within the error that they hear of,
// where nobody counts: that of one that took too long, too.
constexpr std::string_view Counted = R"lua(
local set, call, select, error, least, whole = setmetatable, pcall, select, error, math.min, math.tointeger
function setmetatable(object, meta)
    if type(meta) == "table" and rawget(meta, "__gc") ~= nil then
        error("scripts can't have __gc", 2)
    end
    return set(object, meta)
end

local function AfterAll(handler, worked, ...)
    if worked then return true, ... end
    local _, answer = call(handler, ...)
    return false, answer
end
function xpcall(run, handler, ...) return AfterAll(handler, call(run, ...)) end

-- The same goes for what is closed with a coroutine that has failed.
local function Pass(worked, ...)
    if worked then return ... end
    error(..., 0)
end
for _, name in ipairs({"create", "wrap"}) do
    local make = coroutine[name]
    coroutine[name] = function(run)
        if type(run) ~= "function" then make(run) end
        return make(function(...) return Pass(call(run, ...)) end)
    end
end

local rep = string.rep
function string.rep(text, times, between)
    local isEmpty = text == "" and (between or "") == ""
    return rep(text, isEmpty and least(times, 1) or times, between)
end

local sort, insert = table.sort, table.insert
local function IsLess(a, b) return a < b end
function table.sort(list, isBefore) return sort(list, isBefore or IsLess) end

local function Place(at, count, name)
    at = whole(at) or error("bad argument #2 to '" .. name .. "' (integer expected)", 3)
    if at < 1 or at > count + 1 then
        error("bad argument #2 to '" .. name .. "' (position out of bounds)", 3)
    end
    return at
end
function table.insert(list, ...)
    if select("#", ...) ~= 2 then return insert(list, ...) end
    local count, at, value = #list, ...
    at = Place(at, count, "insert")
    for i = count, at, -1 do list[i + 1] = list[i] end
    list[at] = value
end
function table.remove(list, at)
    local count = #list
    at = (at == nil or at == count) and count or Place(at, count, "remove")
    local removed = list[at]
    for i = at, count - 1 do list[i] = list[i + 1] end
    list[at < count and count or at] = nil
    return removed
end
function table.move(from, first, last, to, into)
    into = into or from
    if to > last or to <= first or into ~= from then
        for i = 0, last - first do into[to + i] = from[first + i] end
    else
        for i = last - first, 0, -1 do into[to + i] = from[first + i] end
    end
    return into
end
)lua";

namespace {

// -- Patterns ------------------------------------------------------------------------------------------

std::string_view TextAt(lua_State* state, int index) {
    // The view points into Lua's own string, so it is valid only while that value stays on the
    // stack or in its upvalue. A number is turned into text in place; other types raise a script
    // error.
    std::size_t length = 0;
    const char* text = luaL_checklstring(state, index, &length);
    return {text, length};
}

// A place that counts from 1, or from the end when it is negative; as an offset.
std::size_t StartAt(lua_State* state, int index, std::size_t length) {
    // With a length of 5, place 2 gives offset 1, -2 gives 3, and both 0 and -9 give 0. A place
    // beyond the end isn't cut back, so callers compare the result with the length themselves.
    const lua_Integer place = luaL_optinteger(state, index, 1);
    if (place > 0)
        return std::size_t(place) - 1;
    // Negating as an unsigned number also works for the smallest lua_Integer, which has no
    // positive counterpart.
    const auto fromEnd = std::size_t(0) - std::size_t(place);
    return place == 0 || fromEnd > length ? 0 : length - fromEnd;
}

bool TakeAnchor(std::string_view& pattern) {
    // The bool serves as the count of letters to remove, 1 or 0.
    const bool isThere = pattern.starts_with('^');
    pattern.remove_prefix(isThere);
    return isThere;
}

enum class Wanted { Place, Captures };

int FindPlain(lua_State* state, std::string_view text, std::string_view part, std::size_t from) {
    // Unlike string_view::find it never goes back.
    const void* found = ::memmem(text.data() + from, text.size() - from, part.data(), part.size());
    if (!found) {
        lua_pushnil(state);
        return 1;
    }
    // Places count from 1 and include the last letter: "l" in "hello" is found at offset 2 and
    // gives 3 and 3.
    const auto place = static_cast<const char*>(found) - text.data();
    lua_pushinteger(state, place + 1);
    lua_pushinteger(state, place + lua_Integer(part.size()));
    return 2;
}

template <Wanted Which>
int Find(lua_State* state) {
    const std::string_view text = TextAt(state, 1);
    std::string_view pattern = TextAt(state, 2);
    const std::size_t from = StartAt(state, 3, text.size());
    // A start right at the end is still allowed, since an empty pattern or "$" can match there.
    if (from > text.size()) {
        lua_pushnil(state);
        return 1;
    }
    // Without special letters, or when the fourth argument asks for it, the pattern is searched
    // for as plain text. string.match doesn't take this way, as it has to return captures.
    if (Which == Wanted::Place &&
        (lua_toboolean(state, 4) || pattern.find_first_of("^$*+?.([%-") == std::string_view::npos))
        return FindPlain(state, text, pattern, from);

    const bool isAnchored = TakeAnchor(pattern);
    TextPattern wanted(state, text, pattern);
    // An anchored pattern is tried once, at `from`, which needn't be the beginning of the text.
    // Others are tried at each offset up to and including the end.
    for (const char* start = text.data() + from;; ++start) {
        if (const char* end = wanted.MatchAt(start)) {
            if (Which == Wanted::Captures)
                return wanted.PushCaptures(start, end);
            // "l+" in "hello" matches offsets 2 to 4 and gives 3 and 4: the end is exclusive here,
            // so it already equals the last place counted from 1. An empty match gives an end one
            // below its start.
            lua_pushinteger(state, start - text.data() + 1);
            lua_pushinteger(state, end - text.data());
            return wanted.Captures() ? 2 + wanted.PushCaptures(start, end) : 2;
        }
        if (isAnchored || start == text.data() + text.size())
            break;
    }
    lua_pushnil(state);
    return 1;
}

// It keeps the text, the pattern, where to go on, and where the last match ended.
int NextMatch(lua_State* state) {
    const std::string_view text = TextAt(state, lua_upvalueindex(1));
    const auto from = std::size_t(lua_tointeger(state, lua_upvalueindex(3)));
    const auto lastEnd = lua_tointeger(state, lua_upvalueindex(4));
    TextPattern wanted(state, text, TextAt(state, lua_upvalueindex(2)));
    for (std::size_t start = from; start <= text.size(); ++start) {
        const char* end = wanted.MatchAt(text.data() + start);
        // An empty match right where the last one ended is passed over. "%a*" on "abc" yields
        // "abc" once; the empty match at offset 3 ends there too and isn't reported. The initial
        // -1 equals no possible end.
        if (!end || end - text.data() == lastEnd)
            continue;
        // Both the next start and the last end become this match's end, and they are stored before
        // the captures are pushed.
        for (int kept : {3, 4}) {
            lua_pushinteger(state, end - text.data());
            lua_replace(state, lua_upvalueindex(kept));
        }
        return wanted.PushCaptures(text.data() + start, end);
    }
    // Returning no value gives the script's `for` a nil, which ends it.
    return 0;
}

int EachMatch(lua_State* state) {
    const std::string_view text = TextAt(state, 1);
    // Called for its check alone, so that a wrong pattern argument raises its error in gmatch
    // itself and not at the first step of the loop.
    TextAt(state, 2);
    const std::size_t from = StartAt(state, 3, text.size());
    // Drops the optional start, so that text, pattern, next start and last end lie on the stack in
    // the order in which NextMatch reads its upvalues.
    lua_settop(state, 2);
    // A start beyond the end becomes length + 1, with which NextMatch finds nothing, not even an
    // empty match.
    lua_pushinteger(state, lua_Integer(std::min(from, text.size() + 1)));
    lua_pushinteger(state, -1);
    lua_pushcclosure(state, &NextMatch, 4);
    return 1;
}

// -- Replacing -----------------------------------------------------------------------------------------

// "%1" stands for a capture, "%0" for all that was found.
void AddReplaced(lua_State* state, luaL_Buffer& result, const TextPattern& found, const char* start,
                 const char* end) {
    const std::string_view by = TextAt(state, 3);
    for (std::size_t at = 0; at < by.size(); ++at) {
        const std::size_t next = std::min(by.find('%', at), by.size());
        luaL_addlstring(&result, by.data() + at, next - at);
        // Moves to the letter after "%"; the loop's own ++at then steps over it. For "<%1>" this
        // adds "<", the first capture and ">".
        at = next + 1;
        if (next == by.size())
            return;
        // After a "%" at the very end this reads the zero that ends Lua strings, which leads to
        // the error below.
        const char named = by.data()[at];
        if (named == '%') {
            luaL_addchar(&result, '%');
        } else if (named == '0') {
            luaL_addlstring(&result, start, std::size_t(end - start));
        } else if (std::isdigit(static_cast<unsigned char>(named))) {
            // "%1" is capture 0. In a pattern without captures it stands for the whole match, as
            // PushCapture allows that for index 0.
            found.PushCapture(named - '1', start, end);
            luaL_addvalue(&result);
        } else {
            luaL_error(state, "invalid use of '%%' in replacement string");
        }
    }
}

// Adds what a function or a table has for a match. Nothing leaves it as it is.
bool AddAnswer(lua_State* state, luaL_Buffer& result, const TextPattern& found, const char* start,
               const char* end) {
    if (lua_type(state, 3) == LUA_TFUNCTION) {
        lua_pushvalue(state, 3);
        lua_call(state, found.PushCaptures(start, end), 1);
    } else {
        // A table is asked only for the first capture, or for the whole match when there are none.
        found.PushCapture(0, start, end);
        lua_gettable(state, 3);
    }
    // False counts like nil: the matched text goes into the result and the match doesn't count as
    // a change.
    if (!lua_toboolean(state, -1)) {
        lua_pop(state, 1);
        luaL_addlstring(&result, start, std::size_t(end - start));
        return false;
    }
    if (!lua_isstring(state, -1))
        luaL_error(state, "invalid replacement value (a %s)", luaL_typename(state, -1));
    luaL_addvalue(&result);
    return true;
}

int Replace(lua_State* state) {
    const std::string_view text = TextAt(state, 1);
    std::string_view pattern = TextAt(state, 2);
    const int kind = lua_type(state, 3);
    const bool isText = kind == LUA_TSTRING || kind == LUA_TNUMBER;
    luaL_argexpected(state, isText || kind == LUA_TFUNCTION || kind == LUA_TTABLE, 3,
                     "string/function/table");
    // No text has more matches than its length plus one: the empty pattern matches "abc" 4 times,
    // before each letter and at the end.
    const lua_Integer most = luaL_optinteger(state, 4, lua_Integer(text.size()) + 1);
    const bool isAnchored = TakeAnchor(pattern);

    TextPattern wanted(state, text, pattern);
    luaL_Buffer result;
    luaL_buffinit(state, &result);
    const char* at = text.data();
    const char* const textEnd = at + text.size();
    const char* lastEnd = nullptr;
    lua_Integer count = 0;
    bool isChanged = false;
    while (count < most) {
        const char* end = wanted.MatchAt(at);
        // An empty match where the last one ended doesn't count; one letter is copied instead, so
        // that the loop moves on. "%w*" on "abc" therefore replaces once, not twice.
        if (end && end != lastEnd) {
            ++count;
            if (isText)
                AddReplaced(state, result, wanted, at, end);
            // For a replacement text AddAnswer is skipped, since AddReplaced has already filled
            // the buffer. The match counts as a change even if the new text equals the old.
            isChanged |= isText || AddAnswer(state, result, wanted, at, end);
            at = lastEnd = end;
        } else if (at < textEnd) {
            luaL_addchar(&result, *at++);
        } else {
            break;
        }
        if (isAnchored)
            break;
    }
    luaL_addlstring(&result, at, std::size_t(textEnd - at));
    luaL_pushresult(&result);
    // When nothing changed, the script gets its original string back. It is pushed above the built
    // one, and only the top two values are returned.
    if (!isChanged)
        lua_pushvalue(state, 1);
    lua_pushinteger(state, count);
    return 2;
}

} // namespace

void OpenStandardFunctions(lua_State* state) {
    // Methods such as text:find(...) look into this same table, so they get the replacements too.
    lua_getglobal(state, LUA_STRLIBNAME);
    const luaL_Reg patterns[] = {{"find", &Find<Wanted::Place>},
                                 {"match", &Find<Wanted::Captures>},
                                 {"gmatch", &EachMatch},
                                 {"gsub", &Replace},
                                 {nullptr, nullptr}};
    luaL_setfuncs(state, patterns, 0);
    lua_pop(state, 1);

    // The chunk puts its functions in place of the originals. A failure here is thrown, so that no
    // interpreter goes on with only half of them replaced.
    if (auto ran = Interpreter::Of(state).Run(std::string(Counted), "functions"); !ran)
        throw Error(ran.error());
}
