/*
 * Fetches the ranking of one hoop from the server and shows it on this board. BasketBallRank does
 * the asking for all: when the board is set up, after a round has been reported by BasketBallPlay,
 * and on a tap, where Play also opens the full list. The guid of the element tells the server
 * which hoop is meant.
 */
#include "components/sport/RankFireListComponent.h"

#include "components/framework/SceneElement.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "games/match/RankBoard.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "net/http/SharedCall.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

DESCRIBE(RankFireListComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(RankFireListSaveData, ComponentData)
}

// A board that is part of a hoop and comes after it asks here; for one that was there first, the hoop asks.
void RankFireListComponent::InitComplete() {
    if (ThisNode().GetAbove<BasketBallBinderComponent>())
        BasketBallRank();
}

void RankFireListComponent::Play() {
    m_isPlay = true;
    EnterClickTriggerExit(); // the next tap opens it again
    // A board without a hoop above it has no ranking to ask for; the tap still counts as played.
    if (!ThisNode().GetAbove<BasketBallBinderComponent>())
        return;
    BasketBallRank({this, [](const Shared<RankSyncHttp>& ranking) {
                        SendMessage(GameCustomEvent::UniversalMatchView_Open);
                        if (auto page = UniversalMatchController::Page())
                            page->OpenRankList(ranking, TimeRankEnum::sco);
                    }});
}

void RankFireListComponent::BasketBallRank(const Callback<Shared<RankSyncHttp>>& callback) {
    // Both ways of asking below end here. A reply that can't be read leaves the board as it was
    // and never reaches the callback.
    auto came = [=, this](const Json& reply) {
        auto ranking = engine::FromJson<RankSyncHttp>(reply);
        if (!ranking)
            return Log::Warning("a ranking makes no sense");
        RankBoard::Show(ThisNode(), *ranking, TimeRankEnum::sco);
        callback(ranking);
    };
    constexpr const char* path = "play/basketballRank";
    const SharedCall::Form hoop{{"guid", selement()->guid}};
    if (callback)
        SharedCall::Ask(path, hoop, {this, came}, {&SharedCall::Ignore});
    else
        best_.Ask(path, hoop, Callback<Json>(this, came));
}

void RankFireListComponent::BasketBallPlay(int score) {
    // The time is read once, as the form and the signature have to carry the same text.
    std::string guid = selement()->guid,
                time = ToText((long long)MainAccountData::Instance()->ServerTime());
    // For guid "a", score 3 and time 100 the signed text is "a#3#100" with the salt straight
    // behind it. Order and separators are part of the signature.
    std::string sign = ConstantUtils::Md5Encrypt(
        Format("{0}#{1}#{2}{3}", guid, score, time, AppSettings::Get("score_salt")));
    // The board asks again only after the server has taken the score, so that the new ranking can
    // contain it.
    SharedCall::Ask(
        "play/basketballPlay", {{"guid", guid}, {"score", score}, {"time", time}, {"sign", sign}},
        {this, [this](const Json&) { BasketBallRank(); }}, {&SharedCall::Ignore}, Asking::Quiet);
}
