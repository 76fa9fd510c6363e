#include "components/sport/RankFireListComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "net/http/SharedCall.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(RankFireListComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(RankFireListSaveData, ComponentData)
}

bool RankFireListComponent::InitObject(const SavedComponent& saved) {
    return saved.record.As<Data>() &&
           PAEditorComponentExtension::InitObject<RankFireListComponent>(
               ComponentClass::RankFireListSave, saved, TriggerType::Click,
               PAEditorComponentExtension::WhenLeft::SwitchIconOff);
}

// Most boards are parts of their hoop, and come after it. One that was there first is asked by the hoop.
void RankFireListComponent::InitComplete() {
    if (ThisNode().GetAbove<BasketBallBinderComponent>())
        BasketBallRank();
}

void RankFireListComponent::Play() {
    m_isPlay = true;
    if (!ThisNode().GetAbove<BasketBallBinderComponent>())
        return;
    BasketBallRank({this, [](const Shared<RankSyncHttp>& ranking) {
                        SendMessage(GameCustomEvent::UniversalMatchView_Open);
                        if (auto page = UniversalMatchController::Page())
                            page->OpenRankList(ranking, TimeRankEnum::sco);
                    }});
}

void RankFireListComponent::BasketBallRank(const Callback<Shared<RankSyncHttp>>& callback) {
    auto came = [=, this](const Json& reply) {
        auto ranking = engine::FromJson<RankSyncHttp>(reply);
        if (!ranking)
            return Log::Warning("a ranking makes no sense");
        Show(*ranking);
        callback(ranking);
    };
    SharedCall::Ask("play/basketballRank", {{"guid", selement()->guid}}, {this, came},
                    {&SharedCall::Ignore});
}

// Rows of place, name and points; the last one is the user's own.
void RankFireListComponent::Show(const RankSyncHttp& ranking) const {
    constexpr int rows = 10, columns = 3;
    auto board = ThisNode().FindDeep("rank");
    auto cells = board ? board->Find("paihangbang") : nullptr;
    if (!cells || cells->ChildCount() != rows * columns)
        return;
    auto fill = [&](int row, const RankSyncHttp::RankSyncHttpItem& item) {
        const std::string texts[columns] = {
            "#" + ToText(item.user_rank),
            engine::PeersText(item.master ? std::string(item.master->nickname) : ""),
            ToText(item.user_score)};
        for (int i = 0; i < columns; ++i) {
            auto label = cells->Child(row * columns + i)->Get<engine::Label>();
            label->SetText(texts[i]);
            if (row == rows - 1)
                label->SetColour({0.4f, 1, 0.9f, 1});
        }
    };
    int row = 0;
    for (const auto& item : ranking.rank_list)
        if (item && row < rows - 1)
            fill(row++, *item);
    if (auto own = ranking.Own())
        fill(rows - 1, *own);
}

void RankFireListComponent::BasketBallPlay(int score) {
    std::string guid = selement()->guid,
                time = ToText((long long)MainAccountData::Instance()->ServerTime());
    std::string sign = ConstantUtils::Md5Encrypt(
        Format("{0}#{1}#{2}{3}", guid, score, time, AppSettings::Get("score_salt")));
    SharedCall::Ask("play/basketballPlay",
                    {{"guid", guid}, {"score", score}, {"time", time}, {"sign", sign}},
                    {this, [this](const Json&) { BasketBallRank(); }}, {&SharedCall::Ignore});
}
