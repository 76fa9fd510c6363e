/*
 * Merges what the server says about the user into the account without undoing what was changed
 * here meanwhile. The constructor takes a snapshot as the request goes out; when the reply comes,
 * a value counts as news only if the account still equals the snapshot. Ask ties this together,
 * and each request needs an OwnNews of its own.
 */
#include "account/OwnNews.h"

#include "commerce/vip/VipFuntion.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"

static std::string Interests() {
    return MainAccountData::Instance()->user_base["interest"].AsText();
}
static std::string Look() { return MainAccountData::Instance()->userMould->mould_wear; }

// userBase is cloned because the live object is changed in place: a shared pointer to it would
// make every later comparison come out equal.
OwnNews::OwnNews()
    : user_(engine::Clone(MainAccountData::Instance()->userBase)), interests_(Interests()),
      look_(Look()), isSettled_(!WebManager::IsAnyInTurn(PROTOCOLS::userInfoSet)) {}

void OwnNews::Learn(const JsonUserInfoData& told) const {
    // Another user may have signed in since the question, so the reply, the snapshot and the
    // present account must all name the same one.
    if (told.user_id != user_->user_id || user_->user_id != OwnId())
        return;
    // While a change was still on its way, the reply may hold the value from before it.
    if (isSettled_)
        LearnProfile(told);
    LearnLook(told);
}

void OwnNews::LearnProfile(const JsonUserInfoData& told) const {
    using User = MainAccountData::UserBase;
    auto account = MainAccountData::Instance();
    User& own = *account->userBase;
    const std::pair<Text User::*, std::string> values[] = {
        {&User::nickname, told.nickname},
        {&User::avatar, told.avatar},
        {&User::country, told.country},
        {&User::city, told.city},
        {&User::gender, told.gender > 0 ? ToText(told.gender) : ""},
        {&User::age, told.age > 0 ? ToText(told.age) : ""}};
    auto isTold = [&](Text User::* value, const std::string& now) { // a city can be taken away
        return !now.empty() || (value == &User::city && told.city.IsSet());
    };
    bool isNew = false;
    // If the nickname was Ann at the snapshot and still is, the server's Eve is taken; if it has
    // become Bob here, Bob stays.
    for (const auto& [value, now] : values)
        if (isTold(value, now) && own.*value != now && own.*value == (*user_).*value) {
            own.*value = now;
            isNew = true;
        }
    if (isNew) {
        if (own.nickname != user_->nickname)
            Watcher::Dispatch(MessageTypes::UpdateUserNickName, own.user_id, own.nickname);
        Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, nullptr);
        Watcher::Dispatch(Changed);
    }
    if (told.tags.IsSet() && Interests() == interests_)
        account->user_base.Set("interest", std::string(told.tags));
    VipFuntion::Learn({told.vip_level, told.vip_etime}, told.vip_growth,
                      {user_->vip_level, user_->vip_etime});
}

void OwnNews::LearnLook(const JsonUserInfoData& told) const {
    const std::string now = told.mould ? std::string(told.mould->mould_wear) : "";
    if (!now.empty() && now != look_ && !look_.empty() && Look() == look_)
        Watcher::Dispatch(Dressed, told.mould_id, told.mould);
}

// Another day may have begun while the phone slept.
void OwnNews::LearnPresents(const Json& told) const {
    auto& own = *MainAccountData::Instance()->userBase;
    if (own.is_today_sign != user_->is_today_sign) // it was taken since the question
        return;
    own.is_today_sign = told["is_today_sign"].AsInt(own.is_today_sign);
    own.sign_day_num = told["sign_day_num"].AsInt(own.sign_day_num);
}

void OwnNews::Ask() {
    Watcher::Dispatch(Outdated);
    // The capture takes the snapshot now, before the request is sent. Made inside the body, it
    // would compare the account with itself.
    auto take = [news = OwnNews()](const Json& reply) {
        const Json& told = reply["user_info"];
        if (auto user = engine::FromJson<JsonUserInfoData>(told))
            news.Learn(*user);
        news.LearnPresents(told);
    };
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", OwnId()}}, Callback<Json>(take),
                    &SharedCall::Ignore, Asking::Quiet);
}
