/*
 * Shows a profile change at once and settles it with the server afterwards. For each key, Make
 * counts the unanswered requests and remembers the value the server holds, which goes back into
 * the profile when the last answer is in. A refused text waits until Draft hands it out once or a
 * later change is kept.
 */
#include "account/ProfileChange.h"

#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"

namespace {

struct Field {
    std::string known; // what the server has
    int unanswered = 0;
    std::string refused;
};

PerWorld<std::map<std::string, Field>> fields;

using User = ProfileChange::User;

void Set(const Shared<User>& user, Text User::* value, const std::string& now) {
    (*user).*value = now;
    if (value == &User::nickname)
        Watcher::Dispatch(MessageTypes::UpdateUserNickName, user->user_id, now);
    Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, nullptr);
}

} // namespace

void ProfileChange::Make(const std::string& key, Text User::* value, const std::string& to,
                         const Callback<Json>& kept, const Callback<Json>& refused) {
    auto user = MainAccountData::Instance()->userBase;
    Field& field = (*fields)[key];
    // Only the first of several overlapping changes records the server's value: from A to B, then
    // to C before an answer, known stays A and not the unconfirmed B.
    if (field.unanswered++ == 0)
        field.known = (*user).*value;
    auto end = [=] {
        Field& field = (*fields)[key];
        if (--field.unanswered == 0) // above 0: it was changed again meanwhile
            Set(user, value, field.known);
    };
    auto onKept = [=](const Json& reply) {
        const Json& now = reply["user_info"];
        Field& field = (*fields)[key];
        field.known = now[key].AsText(to); // the server may write it in its own way
        field.refused.clear();
        if (now.Has("age"))
            user->age = now["age"].AsText();
        // known must be up to date by now, since end() may write it to the profile.
        end();
        kept(reply);
    };
    auto onRefused = [=](const Json& reply) {
        (*fields)[key].refused = to;
        end();
        refused(reply);
    };
    Set(user, value, to);
    SharedCall::Ask(PROTOCOLS::userInfoSet, {{key, to}}, Callback<Json>(onKept), onRefused,
                    Asking::Quiet);
}

std::string ProfileChange::Draft(const std::string& key, Text User::* value) {
    const std::string refused = std::exchange((*fields)[key].refused, "");
    return refused.empty() ? std::string((*MainAccountData::Instance()->userBase).*value) : refused;
}
