/*
 * Finds a newly added look by comparing the user's list before an order with the list after it. Of
 * returns a trace whose prepare step notes the old list and whose look step asks again, drops the
 * known ids and has FindAmong compare the rest one by one. The result is the row of the look, an
 * empty object when nothing was added, or null when it can't be told.
 */
#include "avatar/record/LookTrace.h"

#include "config/account/MainAccountData.h"

#include <map>
#include <optional>

using Looks = std::map<std::string, Json>; // the user's own, by their ids

static void AskForAll(const Callback<std::optional<Looks>>& told, Asking how) {
    auto read = [=](const Json& reply) {
        Looks looks;
        for (const Json& look : reply["mould_list"].Items())
            looks[look["mould_id"].AsText()] = look;
        told(looks);
    };
    SharedCall::Ask(PROTOCOLS::mouldUser, {}, Callback<Json>(read),
                    Callback<Json>([=](const Json&) { told(std::nullopt); }), how);
}

bool LookTrace::IsLike(const Json& look, const Json& wanted) {
    // A part may come as an object or as text that holds JSON; both are brought to one form before
    // comparing. Text that can't be parsed is compared as it stands.
    auto read = [](const Json& part) { return Json::Parse(part.AsText()).value_or(part); };
    return std::ranges::all_of(
        std::initializer_list<const char*>{"mould_face", "mould_body", "mould_wear"},
        [&](const char* part) { return read(look[part]) == read(wanted[part]); });
}

// Null when none is: servers may tell it in other words.
static void FindAmong(Looks looks, const Json& wanted, const Callback<Json>& found) {
    if (looks.empty())
        return found(Json());
    // looks is this call's own copy, so each round goes on with one look fewer and the search
    // ends.
    const auto first = looks.extract(looks.begin());
    auto compare = [=, look = first.mapped()](const Json& reply) mutable {
        const Json& data = reply["mould_data"];
        LookTrace::IsLike(data, wanted) ? found(look.Set("mould_data", data))
                                        : FindAmong(looks, wanted, found);
    };
    // One failed request ends the search with null, since the look that couldn't be read may be
    // the one wanted.
    SharedCall::Ask(PROTOCOLS::mouldData, {{"mould_id", first.key()}}, Callback<Json>(compare),
                    Callback<Json>([=](const Json&) { found(Json()); }), Asking::Quiet);
}

Order::Trace LookTrace::Of(const std::string& mark, const Wanted& wanted) {
    // Shared because prepare fills it and look reads it later. Unset means that the old list isn't
    // known, which differs from a list known to be empty.
    auto before = std::make_shared<std::optional<Looks>>();
    auto prepare = [=](const Callback<>& ready) {
        auto keep = [=](const std::optional<Looks>& looks) {
            *before = looks;
            ready();
        };
        // Without clothes there is no earlier look, so an empty list is noted without asking and
        // whatever turns up later counts as new.
        if (MainAccountData::Instance()->userMould->mould_wear.empty()) // it is the first one
            return keep(Looks());
        AskForAll(Callback<std::optional<Looks>>(keep), Asking::Regular);
    };
    auto look = [=](const Callback<Json>& found) {
        auto judge = [=](const Json& one) { // it may be an older one if nobody told before
            found(*before ? one : Json());
        };
        auto search = [=](const std::optional<Looks>& now) {
            if (!now)
                return found(Json());
            Looks looks = *now;
            // With 3 and 5 before and 3, 5 and 9 now, only 9 is left to compare.
            for (const auto& known : before->value_or(Looks()))
                looks.erase(known.first);
            if (looks.empty())
                return found(Json::Object());
            wanted(Callback<Json>([=](const Json& as) {
                as.IsNull() ? found(Json()) : FindAmong(looks, as, Callback<Json>(judge));
            }));
        };
        AskForAll(Callback<std::optional<Looks>>(search), Asking::Quiet);
    };
    return {mark, look, {}, prepare};
}
