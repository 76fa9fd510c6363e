#include "net/http/PROTOCOLS.h"

#include "config/AppSettings.h"

#include <algorithm>

std::vector<std::string> PROTOCOLS::MainURLs() { return AppSettings::GetList("gateways"); }

WhenLost PROTOCOLS::After(std::string_view path) {
    using enum WhenLost;
    static constexpr std::pair<std::string_view, WhenLost> table[] = {
#define PATH(name, path, whenLost) {path, whenLost},
#include "net/http/Paths.inc"
#undef PATH
        // Written out by the one place that asks for them.
        {"room/roomNameChange", InTurn},
        {"room/roomForbidSpeakAll", InTurn},
        {"room/roomForbidSpeakOne", InTurn},
    };
    auto row = std::ranges::find(table, path, &std::pair<std::string_view, WhenLost>::first);
    return row == std::end(table) ? Again : row->second;
}
