/*
 * Turns Paths.inc into a table at compile time, which Find searches from the front by path, while
 * the gateways are read from the settings at each call.
 */
#include "net/http/PROTOCOLS.h"

#include "config/AppSettings.h"

#include <algorithm>

std::vector<std::string> PROTOCOLS::MainURLs() { return AppSettings::GetList("gateways"); }

using enum WhenLost;
static constexpr PROTOCOLS::Operation operations[] = {
#define PATH(name, path, ...) {path, __VA_ARGS__},
#include "net/http/Paths.inc"
#undef PATH
};

static_assert(
    [] {
        auto sorted = std::to_array(operations);
        // Sorted first, because adjacent_find compares neighbours only.
        std::ranges::sort(sorted, {}, &PROTOCOLS::Operation::path);
        return std::ranges::adjacent_find(sorted, {}, &PROTOCOLS::Operation::path) == sorted.end();
    }(),
    "a path stands in the table once; PROTOCOLS.h has second names");

const PROTOCOLS::Operation& PROTOCOLS::Find(std::string_view path) {
    // For a path outside the table: asked again when no answer comes, and without a title for paid
    // things. Static, as Find returns a reference.
    static constexpr Operation other;
    const auto* known = std::ranges::find(operations, path, &Operation::path);
    return known == std::end(operations) ? other : *known;
}
