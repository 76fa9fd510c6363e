/*
 * Matches Lua patterns by backtracking: MatchOn walks along the pattern, and items that allow
 * several ways call Match for the rest and try the next way when that fails. Captures are filled
 * on the way and taken back on failure, so after a successful MatchAt they describe that match
 * until the next call. Steps are gathered in Work and carried over from one MatchAt to the next.
 * Reading one letter past an item relies on the zero that ends both texts.
 */
#include "scripts/TextPattern.h"

#include <lua5.4/lua.hpp>

constexpr int MostDepth = 200; // of matches within each other

void TextPattern::Work(std::size_t steps) {
    constexpr std::size_t Together = 1000;
    // Steps are reported in bundles of at least 1000, so that single letters stay cheap. The
    // counter is cleared before Spend is called; a large amount goes through at once.
    steps_ += steps;
    if (steps_ >= Together)
        Interpreter::Spend(state_, long(std::exchange(steps_, 0)));
}

const char* TextPattern::MatchAt(At start) {
    // Forgets the captures of an earlier attempt, so one object can be tried at many starts.
    count_ = 0;
    depth_ = 0;
    return Match(start, pattern_.data());
}

// -- One item after the other --------------------------------------------------------------------------

const char* TextPattern::Match(At text, At item) {
    // Each open alternative takes a level of the native stack, so the depth is limited and a
    // pattern beyond it becomes a script error.
    if (++depth_ > MostDepth)
        luaL_error(state_, "pattern too complex");
    At end = MatchOn(text, item);
    --depth_;
    return end;
}

const char* TextPattern::MatchOn(At text, At item) {
    // Items with a single outcome go on in this loop without a deeper call. A null text means that
    // the last item failed, and is returned as it is.
    while (text && item != PatternEnd()) {
        Work();
        if (*item == '(')
            return item[1] == ')' ? MatchCapture(text, item + 2, Capture::Place)
                                  : MatchCapture(text, item + 1, Capture::Open);
        if (*item == ')')
            return MatchCaptureEnd(text, item + 1);
        // Only as the last letter does "$" mean the end of the text; elsewhere it is an ordinary
        // letter.
        if (*item == '$' && item + 1 == PatternEnd())
            return text == TextEnd() ? text : nullptr;
        if (*item == '%' && item[1] == 'b') {
            text = MatchBalanced(text, item + 2);
            // Skips "%b" and its two letters. MatchBalanced has raised an error if they weren't
            // there, so this stays within the pattern.
            item += 4;
            continue;
        }
        if (*item == '%' && item[1] == 'f') {
            item += 2;
            if (*item != '[')
                luaL_error(state_, "missing '[' after '%%f' in pattern");
            At setEnd = ItemEnd(item);
            // A border takes up no text: only the item moves on.
            if (!IsBorder(text, item, setEnd))
                return nullptr;
            item = setEnd;
            continue;
        }
        if (*item == '%' && std::isdigit(static_cast<unsigned char>(item[1]))) {
            text = MatchAgain(text, item[1]);
            item += 2;
            continue;
        }

        At itemEnd = ItemEnd(item);
        // For the last item this reads the pattern's final zero and ends in the default case.
        switch (*itemEnd) { // how often
        case '*': return MatchOften(text, item, itemEnd);
        // The first letter is taken before MatchOften starts, so it can't be given back.
        case '+': return IsOne(text, item, itemEnd) ? MatchOften(text + 1, item, itemEnd) : nullptr;
        case '-': return MatchSeldom(text, item, itemEnd);
        // Tries with the letter first; without it the loop simply goes on after the "?".
        case '?':
            if (IsOne(text, item, itemEnd))
                if (At end = Match(text + 1, itemEnd + 1))
                    return end;
            item = itemEnd + 1;
            break;
        default: text = IsOne(text, item, itemEnd) ? text + 1 : nullptr; item = itemEnd;
        }
    }
    return text;
}

const char* TextPattern::MatchOften(At text, At item, At itemEnd) {
    // Takes as many letters as it can, then gives them back one by one until the rest fits. For
    // "a*ab" on "aaab" it takes three, fails, gives one back and matches up to offset 4.
    At last = text;
    while (IsOne(last, item, itemEnd))
        ++last;
    for (;; --last) {
        if (At end = Match(last, itemEnd + 1))
            return end;
        if (last == text)
            return nullptr;
    }
}

const char* TextPattern::MatchSeldom(At text, At item, At itemEnd) {
    // Takes as few letters as it can: "<.->" on "<a><b>" ends at offset 3, after the first ">".
    for (;; ++text) {
        if (At end = Match(text, itemEnd + 1))
            return end;
        if (!IsOne(text, item, itemEnd))
            return nullptr;
    }
}

// -- Captures ------------------------------------------------------------------------------------------

const char* TextPattern::MatchCapture(At text, At rest, std::ptrdiff_t length) {
    if (count_ == MostCaptures)
        luaL_error(state_, "too many captures");
    // The entry is made at the opening bracket, so captures are numbered by "(" even when they are
    // nested.
    captures_[count_++] = {text, length};
    At end = Match(text, rest);
    if (!end)
        --count_;
    return end;
}

const char* TextPattern::MatchCaptureEnd(At text, At rest) {
    // A ")" closes the latest capture that is still open: in "((a)b)" the first one closes the
    // second capture.
    int open = count_ - 1;
    while (open >= 0 && captures_[open].length != Capture::Open)
        --open;
    if (open < 0)
        luaL_error(state_, "invalid pattern capture");
    captures_[open].length = text - captures_[open].start;
    At end = Match(text, rest);
    // Opens it again, so that another way through the pattern can close it elsewhere.
    if (!end)
        captures_[open].length = Capture::Open;
    return end;
}

const char* TextPattern::MatchAgain(At text, char digit) {
    const int index = digit - '1';
    // "%0" gives -1 and fails here, as does a capture that hasn't been closed yet.
    if (index < 0 || index >= count_ || captures_[index].length == Capture::Open)
        luaL_error(state_, "invalid capture index %%%d", index + 1);
    const auto [start, length] = captures_[index];
    // A place capture has a negative length and so never matches again.
    if (length < 0 || length > TextEnd() - text)
        return nullptr;
    Work(std::size_t(length) / 16);
    return std::memcmp(start, text, std::size_t(length)) == 0 ? text + length : nullptr;
}

void TextPattern::PushCapture(int index, At start, At end) const {
    // Without captures, index 0 is the whole match; higher ones are an error.
    if (index >= count_) {
        if (index > 0)
            luaL_error(state_, "invalid capture index %%%d", index + 1);
        lua_pushlstring(state_, start, std::size_t(end - start));
        return;
    }
    const Capture& capture = captures_[index];
    if (capture.length == Capture::Open)
        luaL_error(state_, "unfinished capture");
    if (capture.length == Capture::Place)
        lua_pushinteger(state_, capture.start - text_.data() + 1);
    else
        lua_pushlstring(state_, capture.start, std::size_t(capture.length));
}

int TextPattern::PushCaptures(At start, At end) const {
    const int count = std::max(count_, 1);
    luaL_checkstack(state_, count, "too many captures");
    for (int i = 0; i < count; ++i)
        PushCapture(i, start, end);
    return count;
}

// -- Single letters, and what counts as one ------------------------------------------------------------

const char* TextPattern::MatchBalanced(At text, At pair) {
    if (PatternEnd() - pair < 2)
        luaL_error(state_, "malformed pattern (missing arguments to '%%b')");
    if (text == TextEnd() || *text != pair[0])
        return nullptr;
    // The closing letter is compared first, so a pair of equal letters closes at the second one.
    // "%b()" on "(a(b)c)d" counts 1, 2, 1, 0 and ends at offset 7.
    for (int open = 1; ++text < TextEnd();) {
        Work();
        if (*text == pair[1]) {
            if (--open == 0)
                return text + 1;
        } else if (*text == pair[0]) {
            ++open;
        }
    }
    return nullptr;
}

// Before and after the text there are zeros.
bool TextPattern::IsBorder(At text, At set, At setEnd) {
    // At the end of the text the letter after the border is the zero that ends it. "%f[%a]" fits
    // "a b" at offsets 0 and 2.
    const char before = text == text_.data() ? '\0' : text[-1];
    return !IsInSet(static_cast<unsigned char>(before), set, setEnd) &&
           IsInSet(static_cast<unsigned char>(*text), set, setEnd);
}

const char* TextPattern::ItemEnd(At item) {
    const At first = item++;
    if (*first == '%') {
        if (item == PatternEnd())
            luaL_error(state_, "malformed pattern (ends with '%%')");
        return item + 1;
    }
    if (*first != '[')
        return item;
    if (*item == '^')
        ++item;
    do { // a "]" that comes first is one of its letters
        if (item == PatternEnd())
            luaL_error(state_, "malformed pattern (missing ']')");
        // A letter after "%" is skipped, so the "]" of "%]" doesn't end the set: for "[%]]+" the
        // result points to "+".
        if (*item++ == '%' && item != PatternEnd())
            ++item;
    } while (*item != ']');
    Work(std::size_t(item - first));
    return item + 1;
}

static bool IsOfClass(unsigned char letter, unsigned char name) {
    bool is = false;
    switch (std::tolower(name)) {
    case 'a': is = std::isalpha(letter); break;
    case 'c': is = std::iscntrl(letter); break;
    case 'd': is = std::isdigit(letter); break;
    case 'g': is = std::isgraph(letter); break;
    case 'l': is = std::islower(letter); break;
    case 'p': is = std::ispunct(letter); break;
    case 's': is = std::isspace(letter); break;
    case 'u': is = std::isupper(letter); break;
    case 'w': is = std::isalnum(letter); break;
    case 'x': is = std::isxdigit(letter); break;
    case 'z': is = letter == 0; break; // older scripts have it
    default: return letter == name;
    }
    // A capital name turns the class round: "%D" refuses '7'. Names without a class stand for
    // themselves, as in "%.".
    return is != bool(std::isupper(name));
}

bool TextPattern::IsOne(At text, At item, At itemEnd) {
    Work();
    if (text == TextEnd())
        return false;
    const auto letter = static_cast<unsigned char>(*text);
    switch (*item) {
    case '.': return true;
    case '%': return IsOfClass(letter, static_cast<unsigned char>(item[1]));
    case '[': return IsInSet(letter, item, itemEnd);
    default: return *item == *text;
    }
}

bool TextPattern::IsInSet(unsigned char letter, At set, At setEnd) {
    const At last = setEnd - 1; // its "]"
    const bool isWanted = set[1] != '^';
    Work(std::size_t(setEnd - set) / 4);
    for (At at = set + (isWanted ? 1 : 2); at < last; ++at) {
        if (*at == '%') {
            // Steps onto the letter after "%", which therefore can't begin a range.
            if (IsOfClass(letter, static_cast<unsigned char>(*++at)))
                return isWanted;
        } else if (at[1] == '-' && at + 2 < last) {
            if (static_cast<unsigned char>(at[0]) <= letter &&
                letter <= static_cast<unsigned char>(at[2]))
                return isWanted;
            // Together with the loop's ++at this skips the whole range. In "[a-]" the "-" has only
            // the "]" after it, so both letters stand for themselves.
            at += 2;
        } else if (static_cast<unsigned char>(*at) == letter) {
            return isWanted;
        }
    }
    return !isWanted;
}
