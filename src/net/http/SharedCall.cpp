#include "net/http/SharedCall.h"

namespace SharedCall {

const Json& Find(const Json& reply, std::string_view place) {
    const Json* found = &reply;
    while (!place.empty()) {
        auto point = std::min(place.find('.'), place.size());
        found = &(*found)[place.substr(0, point)];
        place.remove_prefix(std::min(point + 1, place.size()));
    }
    return *found;
}

void LogMissing(std::string_view place) {
    Log::Error("the reply has no such \"" + std::string(place) + "\"");
}

} // namespace SharedCall
