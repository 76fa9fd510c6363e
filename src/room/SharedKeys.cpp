/*
 * Routes a shared value to the one hearer registered for its key, matched in full or by the part
 * up to the first underscore. Add fills a single static table and the rest looks it up through
 * Find, so a key that is not registered yet is silently ignored. Tell delivers a value, while
 * LastingIn and WhoIsAt use the same entries to order and attribute what people are at.
 */
#include "room/SharedKeys.h"

#include "proto/SyncKeys.h"

#include <algorithm>

std::map<std::string, SharedKeys::Hearer, std::less<>>& SharedKeys::All() {
    static std::map<std::string, Hearer, std::less<>> hearers;
    return hearers;
}

void SharedKeys::Add(std::string_view key, Hearer hearer) {
    // A key registered twice gets the new hearer but keeps its old place, so the order in
    // LastingIn doesn't shift. Places start at 1, as the size is read after the insertion.
    auto [known, isNew] = All().try_emplace(std::string(key));
    hearer.place = isNew ? All().size() : known->second.place;
    known->second = std::move(hearer);
}

const SharedKeys::Hearer* SharedKeys::Find(std::string_view key, std::string* userId) {
    auto found = All().find(key);
    // A full match wins. "TakeRideSync_1002" has none, so "TakeRideSync_" is looked up, underscore
    // included, and userId becomes "1002".
    if (std::size_t end = key.find('_'); found == All().end() && end != key.npos) {
        found = All().find(key.substr(0, end + 1));
        if (userId && found != All().end())
            *userId = key.substr(end + 1);
    }
    return found == All().end() ? nullptr : &found->second;
}

void SharedKeys::Tell(const std::string& key, const std::string& bytes, const SharedBy& by) {
    std::string userId;
    const Hearer* hearer = Find(key, &userId);
    if (!hearer)
        return;
    SharedBy who = by;
    if (!userId.empty())
        who.userId = userId;
    else if (by.userId.empty() && hearer->senderOf &&
             Protos::FindSyncKey(Protos::SyncMap::UserState, key)) // there the server checks it
        who.userId = hearer->senderOf(bytes);
    try {
        hearer->hear(bytes, who);
    } catch (const std::exception& error) {
        Log::Warning(Format("what was shared as {0} is lost: {1}", key, error.what()));
    }
}

bool SharedKeys::IsLasting(const std::string& key) {
    const Hearer* hearer = Find(key);
    return hearer && hearer->lasting != Lasting::No;
}

std::vector<std::string> SharedKeys::LastingIn(const Map<std::string, std::string>& values,
                                               Lasting least) {
    std::vector<std::tuple<bool, std::size_t, std::string>> found;
    for (const auto& [key, value] : values)
        if (const Hearer* hearer = Find(key); hearer && hearer->lasting >= least)
            found.emplace_back(!hearer->isEnd(value), hearer->place, key);
    // False sorts before true, so ended ones lead; then the place decides, and the key breaks
    // ties.
    std::ranges::sort(found);
    std::vector<std::string> keys;
    for (auto& [lasts, place, key] : found)
        keys.push_back(std::move(key));
    return keys;
}

std::string SharedKeys::WhoIsAt(const std::string& key, const std::string& bytes, Lasting most) {
    std::string userId;
    const Hearer* hearer = Find(key, &userId);
    if (!hearer || hearer->lasting == Lasting::No || hearer->lasting > most)
        return "";
    // HearText leaves lasting at No, so hearers without senderOf have already returned above.
    return userId.empty() ? hearer->senderOf(bytes) : userId;
}
