/*
 * Puts a bar with place, name and points over each avatar once a stage has ended. ShowBars is
 * tried when the page opens and then in each frame until there are bars, since it does nothing
 * without the scene and the players. HideForm clears the bars, so the next opening starts from
 * none.
 */
#include "games/stage/pages/DanStageSettelment.h"

#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/stage/DANStageSettlementScene.h"
#include "player/playing/GamePlayer.h"
#include "player/playing/GamePlayerManager.h"

#include <algorithm>

DESCRIBE(DanSettlementBar, FollowBar, FIELDS(rank, name, propnumtext, icon))
DESCRIBE(DanStageSettelment, MoxForm, FIELDS(barparent, baritem))

using Mox_HL::GamePlayer;

// The place comes from the caller, as it depends on the neighbours' scores and not on this player
// alone.
void DanSettlementBar::ShowInfor(const GamePlayer& player, int place) {
    const auto& user = *player.mplayerData->gameUserData;
    rank->SetText(ToText(place));
    name->SetText(PlayerNames::NameOf(user.UserId));
    propnumtext->SetText(ToText(user.Score));
    icon->SetActive(PlayerNames::IsOwn(user.UserId));
}

void DanStageSettelment::OpenForm() {
    MoxForm::OpenForm();
    ShowBars();
}

// The avatars may need a moment longer to stand there.
void DanStageSettelment::OnUpdate() {
    // As soon as there is one bar, no more are made.
    if (bars.empty())
        ShowBars();
}

void DanStageSettelment::ShowBars() {
    constexpr float Head = 2; // above hair and hats
    auto players = Mox_HL::GamePlayerManager::Instance();
    if (!DANStageSettlementScene::Instance() || !players)
        return;
    List<Ref<GamePlayer>> best;
    for (const auto& [id, player] : players->playerdic())
        if (player && player->playergobj())
            best.push_back(player);
    // In the order in which they stand there.
    std::ranges::sort(best, {},
                      [](const auto& player) { return player->playergobj()->Position().x; });
    // Each score is compared only with the one before it, so places are right only if the avatars
    // stand from the highest score to the lowest along x.
    auto score = [&](std::size_t i) { return best[i]->mplayerData->gameUserData->Score; };
    int place = 1;
    for (std::size_t i = 0; i < best.size(); ++i) {
        // After a tie the numbers skip: scores of 50, 40, 40 and 30 give places 1, 2, 2 and 4.
        if (i > 0 && score(i) != score(i - 1)) // equal scores share a place
            place = int(i) + 1;
        auto bar = baritem->ThisNode().Copy(barparent)->Get<DanSettlementBar>();
        bar->Init(best[i]->playergobj());
        bar->SetFollow(0, Head, 0);
        bar->ShowInfor(*best[i], place);
        bars.push_back(bar);
    }
}

void DanStageSettelment::HideForm() {
    MoxForm::HideForm();
    // The exchange leaves the member empty before the first bar is cleared, so no cleared bar
    // stays in the list.
    for (const auto& bar : std::exchange(bars, {}))
        if (bar)
            bar->Clear();
}
