/*
 * Keeps a record for each user who is ready, keyed by id, and answers questions about them. The
 * constructor fills it from the server's game info; later SetUser adds or drops people and
 * SetSides writes who seeks into the same records. HiddenCount and getmainplayerdata only read
 * them, so their answers are as fresh as the last of those calls.
 */
#include "games/hiding/DMMGameModel.h"

#include "config/account/MainAccountData.h"

#include <algorithm>

namespace DMMGame {

DESCRIBE(IdentityData, Record, FIELDS(identity, identityname, identitydesc, gamestarttip))
DESCRIBE(DMMGameUserData, Mox_HL::GameUserData, FIELDS(indentitycard, Identity, KilledBy, isHide))
DESCRIBE(DMMGameModel, Object)

Shared<IdentityData> IdentityData::Of(int identity) {
    // Any value but Hider gets the seeker's texts, Unknown included.
    auto card = Create<IdentityData>();
    card->identity = identity;
    const bool hides = identity == Hider;
    card->identityname = hides ? "伪装者" : "追捕者";
    card->identitydesc = hides ? "躲藏起来，不让追捕者发现" : "抓住所有坏人";
    card->gamestarttip = hides ? "躲避搜寻者的攻击" : "开始行动 找到所有伪装者";
    return card;
}

DMMGameModel::DMMGameModel(const Protos::DMMInfo& game) {
    if (game.Setting)
        gamesettings = *game.Setting;
    for (const auto& user : game.Users)
        SetUser(user.UserId, user.Sit, true);
}

void DMMGameModel::SetUser(const std::string& userId, unsigned seat, bool ready) {
    // Being unready means having no record. Getting ready again makes a new one, so side, card and
    // finder start empty.
    if (!ready)
        return void(useriddic.Remove(userId));
    auto user = Create<DMMGameUserData>();
    user->UserId = userId;
    user->Sit = seat;
    useriddic.AddOrReplace(userId, user);
}

void DMMGameModel::SetSides(const Protos::DMMGameStartPush& push) {
    if (push.Teamates.empty())
        return;
    for (const auto& user : useriddic.m_base_TValue()) {
        const bool isMate = std::ranges::count(push.Teamates, std::string(user->UserId)) > 0;
        // Mates share the user's side and the rest get the other. For a Seeker, a mate gives true
        // == true, so Seeker; for a Hider, somebody who isn't a mate gives false == false, so
        // Seeker too.
        user->Identity = isMate == (push.Identity == Seeker) ? Seeker : Hider;
    }
}

int DMMGameModel::HiddenCount(const std::string& seeker) const {
    return int(std::ranges::count_if(useriddic.m_base_TValue(), [&](const auto& user) {
        // Somebody whose side is still Unknown counts as hidden.
        return user->UserId != seeker && user->Identity != Seeker && !user->KilledBy.IsSet();
    }));
}

Shared<DMMGameUserData> DMMGameModel::getmainplayerdata() const {
    return useriddic.getDataByKey(MainAccountData::Instance()->userBase->user_id);
}

} // namespace DMMGame
