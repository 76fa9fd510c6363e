#include "room/SharedKeys.h"

#include "proto/SyncKeys.h"

#include <set>

static std::map<std::string, std::function<void(const std::string&, const SharedBy&)>, std::less<>>&
Hearers() {
    static std::map<std::string, std::function<void(const std::string&, const SharedBy&)>,
                    std::less<>>
        hearers;
    return hearers;
}

void SharedKeys::Add(std::string_view key, Hearer hear) {
    Hearers()[std::string(key)] = std::move(hear);
}

// Some keys end in the id of a user, "TakeRideSync_1002".
static std::pair<std::string, std::string> Split(const std::string& key) {
    std::size_t end = key.find('_');
    if (end != key.npos && Hearers().contains(key.substr(0, end + 1)))
        return {key.substr(0, end + 1), key.substr(end + 1)};
    return {key, ""};
}

void SharedKeys::Tell(const std::string& key, const std::string& bytes, const SharedBy& by) {
    auto [name, userId] = Split(key);
    auto hearer = Hearers().find(name);
    if (hearer == Hearers().end()) {
        static PerWorld<std::set<std::string>> told;
        if (Protos::FindSyncKey(Protos::SyncMap::UserState, key) ||
            Protos::FindSyncKey(Protos::SyncMap::User, key))
            if (told->insert(name).second)
                Log::Warning("not yet built: what people share as " + name);
        return;
    }
    SharedBy who = by;
    if (!userId.empty())
        who.userId = userId;
    try {
        hearer->second(bytes, who);
    } catch (const std::exception& error) {
        Log::Warning(Format("what was shared as {0} is lost: {1}", name, error.what()));
    }
}
