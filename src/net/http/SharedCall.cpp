/*
 * Passes requests on to WebManager and takes replies apart, so that a reply that can't be read
 * ends with the same callback as a refusal.
 */
#include "net/http/SharedCall.h"

#include "core/events/Watcher.h"

namespace SharedCall {

Callback<Json> Reading::Or(const Callback<Json>& failed) const {
    return [read = read_, failed](const Json& reply) {
        if (!read(reply))
            failed(reply);
    };
}

void SayRefused(const Json& refusal) {
    if (!WebManager::HasSaidWhy(refusal))
        Watcher::Dispatch(WebManager::Says, 2, "请求失败");
}

// If the caller ignores failures, but the user waits behind the busy sign, they are told here.
static Callback<Json> Heard(const Callback<Json>& failed, Asking how) {
    const bool isAwaited = !Has(how, Asking::Quiet);
    const bool isIgnored = !failed || failed == Callback<Json>(&Ignore);
    return isAwaited && isIgnored ? Callback<Json>(&SayRefused) : failed;
}

void Ask(const std::string& path, const Form& form, const Callback<Json>& done,
         const Callback<Json>& failed, Asking how) {
    WebManager::GetInstance()->HttpPostRequest_Send(path, form, done, Heard(failed, how), how);
}
void Ask(const std::string& path, const Form& form, const Reading& done,
         const Callback<Json>& failed, Asking how) {
    // Heard is applied here for a reply that `done` can't read. `failed` itself goes on unchanged,
    // since the other Ask applies Heard to it for refusals.
    Ask(path, form, done.Or(Heard(failed, how)), failed, how);
}

const Json& Find(const Json& reply, std::string_view place) {
    const Json* found = &reply;
    while (!place.empty()) {
        auto point = std::min(place.find('.'), place.size());
        found = &(*found)[place.substr(0, point)];
        // "friend.list" loses 7 characters, then "list" loses 4: no point follows the last name,
        // and remove_prefix must not go beyond the end.
        place.remove_prefix(std::min(point + 1, place.size()));
    }
    return *found;
}

// The false lets a Reading return this call as its own result.
bool LogMissing(std::string_view place) {
    Log::Error("the reply has no such \"" + std::string(place) + "\"");
    return false;
}

} // namespace SharedCall
