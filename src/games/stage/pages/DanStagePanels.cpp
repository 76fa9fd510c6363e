/*
 * Drives three small panels of the stage page. The race panel compares the numbers in each frame
 * and writes its text only when they differ. The watcher panel steps through the list from
 * WhoPlays, which is built anew each time, and tells the rest of the game by ChangeWatcher whom it
 * chose. The event panel shows one banner, waits, hides itself and then calls back.
 */
#include "games/stage/pages/DanStagePanels.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/module/HEventMain.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANGameStage.h"
#include "player/playing/GamePlayer.h"
#include "player/playing/GamePlayerManager.h"

#include <algorithm>

DESCRIBE(DanRaceView, MoxForm, FIELDS(counttime))
DESCRIBE(DanWatcherView, MoxForm, FIELDS(watchedname), METHODS(OnClickLeft, OnClickRight))
DESCRIBE(DanStageEventView, MoxForm, FIELDS(events))

using DANGame::DANGameMain, Mox_HL::EventType, Mox_HL::GamePlayer, Mox_HL::HEventMain;

// Only who is still playing and has an avatar counts. The list shrinks as people drop out, so an
// index into it may mean somebody else a moment later.
static List<Ref<GamePlayer>> WhoPlays() {
    List<Ref<GamePlayer>> found;
    if (auto players = Mox_HL::GamePlayerManager::Instance())
        for (const auto& [id, player] : players->playerdic())
            if (player && player->playing && player->playergobj())
                found.push_back(player);
    return found;
}

// -- Who is across, or still in ----------------------------------------------------------------------------------------

void DanRaceView::OnUpdate() {
    auto match = DANGameMain::Instance();
    if (!match || !match->gamemodel || !match->mstage)
        return;
    // Glass is the kind that counts who is still in; all others count who got across.
    const bool hasGoal = match->mstage->Kind() != Mox_HL::GameType::Glass;
    const int number = hasGoal ? match->GetCrossNum() : int(WhoPlays().size());
    const std::array now = {int(hasGoal), number, match->gamemodel->CurReadyPlayerCount()};
    // Which text is used is part of the comparison, so it changes with the kind of stage even if
    // both numbers stay the same. The initial -1 matches no real state, so the first frame writes
    // it.
    if (std::exchange(shown_, now) != now)
        counttime->SetText(Translated(hasGoal ? "{0}/{1}人过关" : "{0}/{1}人在场",
                                      {ToText(now[1]), ToText(now[2])}));
}

// -- Watching ----------------------------------------------------------------------------------------------------------

void DanWatcherView::OpenForm() {
    MoxForm::OpenForm();
    // Below 0, OnUpdate leaves the panel alone until the first Step.
    waterindex = -1;
    watched_ = nullptr;
}

void DanWatcherView::Step(int by) {
    auto players = WhoPlays();
    const int count = int(players.size());
    watchedname->ThisNode().SetActive(count > 0);
    watched_ = nullptr;
    if (count == 0)
        return;
    // Goes round at both ends; adding count keeps the sum from being negative. Of 3 players, 2 and
    // a step of 1 give 0, while 0 and a step of -1 give 2. If the list has shrunk to 3 while the
    // index was 3, a step of 0 gives 0.
    waterindex = waterindex < 0 ? 0 : (std::min(waterindex, count) + by + count) % count;
    watched_ = players[std::size_t(waterindex)];
    watchedname->SetText(PlayerNames::NameOf(watched_->mplayerData->gameUserData->UserId));
    HEventMain::Send(EventType::ChangeWatcher, watched_);
}

void DanWatcherView::OnUpdate() {
    // A step of 0 keeps the index, so whoever moved up to it is watched next. If nobody was left,
    // this tries again in each frame.
    if (waterindex >= 0 && (!watched_ || !watched_->playing))
        Step(0);
}

// -- What happened -----------------------------------------------------------------------------------------------------

void DanStageEventView::ShowEent(Happened what, const Callback<>& action) {
    // An earlier banner's wait would otherwise hide this one too soon. Its action isn't called any
    // more.
    StopAllRoutines();
    OpenForm();
    for (std::size_t i = 0; i < events.size(); ++i)
        events[i]->SetActive(int(i) == what);
    StartRoutine(engine::Resting(Wait(action)));
}

// The action is taken by value because the routine outlives the call that started it.
Routine DanStageEventView::Wait(Callback<> action) {
    constexpr float Shown = 2;
    co_await Seconds(Shown);
    // Hidden before the action runs: if that shows the next banner, it stays.
    HideForm();
    action();
}
