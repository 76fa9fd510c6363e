/*
 * Lists web games, times how long one is played and reports that time to the server, which pays
 * coins once enough is reached. Each Open loads the list afresh, and its rows call back into the
 * page to play a game or to move one whose coins were taken. Playing runs from OpenMinPath over
 * the first finished page to CloseMINIGAME, with thisPlayData, isloadSure and startTime shared
 * between them. When an answer to the report gets lost, the list is asked before anything is sent
 * again.
 */
#include "commerce/payment/PlayGameNodeUI.h"

#include "commerce/payment/PayMoneyProxy.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Progress.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/web/MiniGameForm.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(PlayGameData, Record,
         FIELDS(name, icon, reward_jb, game_url, game_time, game_id, task_status, user_game_time))
DESCRIBE(PlayGameNodeUI, PaymentMoneyNodeUIBase, FIELDS(Games, Nothing))
DESCRIBE(PlayGameUIITem, Behaviour, FIELDS(Icon, Name, Coins, Done, Go), METHODS(Tap))

void PlayGameNodeUI::Open(const Json& data) {
    PaymentMoneyNodeUIBase::Open(data);
    Load();
}
void PlayGameNodeUI::Load() {
    auto refused = [this](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        // Only a page without games closes; a refusal of a later load leaves the rows that are
        // there.
        if (playGameDatasList.empty()) // without games there is nothing to show
            Close();
    };
    PayMoneyProxy::RewardJbGameList({this, &PlayGameNodeUI::OnGames}, {this, refused});
}

void PlayGameNodeUI::OnGames(const Json& reply) {
    playGameDatasList = SharedCall::Rows<PlayGameData>(reply["list"]);
    Nothing->SetActive(playGameDatasList.empty());
    // The list view asks OnGetItemByIndex for rows by index, so playGameDatasList has to be
    // replaced before this start.
    Games->Start(int(playGameDatasList.size()), this, &PlayGameNodeUI::OnGetItemByIndex);
}

Ref<engine::ListRow> PlayGameNodeUI::OnGetItemByIndex(const Ref<engine::ListView>& list,
                                                      int index) {
    if (index < 0 || index >= int(playGameDatasList.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<PlayGameUIITem>()->SetItemData(playGameDatasList[std::size_t(index)]);
    return row;
}

// -- Playing --------------------------------------------------------------------------------------------------------

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

void PlayGameNodeUI::OpenMinPath(const Shared<PlayGameData>& game) {
    if (game->game_url.empty())
        return;
    // The form is looked up only after the broadcast that opens it; without one the method leaves
    // before any state is set or listener added.
    Bus()->Broadcast(GameCustomEvent::OPEN_MINIGAME_VIEW);
    auto page = MiniGameForm::Instance();
    if (!page)
        return;
    thisPlayData = game;
    // Has to be false before the page loads, or its first finished page would not set startTime.
    isloadSure = false;
    Bus()->AddListener(GameCustomEvent::MINIGAME_OnPageFinished,
                       {this, &PlayGameNodeUI::MINIGAMEOnPageFinished});
    Bus()->AddListener(GameCustomEvent::CLOSE_MINIGAME_VIEW,
                       {this, &PlayGameNodeUI::CloseMINIGAME});
    page->LoadMiniGame(std::string(game->game_url));
}

// Games may go on to further pages of theirs.
void PlayGameNodeUI::MINIGAMEOnPageFinished(const Any&) {
    // The exchange returns the old value, so only the first finished page starts the clock.
    if (!std::exchange(isloadSure, true))
        startTime = engine::Clock::SinceStart();
}

void PlayGameNodeUI::CloseMINIGAME() {
    // Undoes both AddListener calls of OpenMinPath with the same pairs of object and method, even
    // if no page ever finished.
    Bus()->RemoveListener(GameCustomEvent::MINIGAME_OnPageFinished,
                          {this, &PlayGameNodeUI::MINIGAMEOnPageFinished});
    Bus()->RemoveListener(GameCustomEvent::CLOSE_MINIGAME_VIEW,
                          {this, &PlayGameNodeUI::CloseMINIGAME});
    // Closed before its page was there: startTime is not of this game, so there is nothing to
    // report.
    if (!isloadSure)
        return;
    // Whole seconds only: 59.9 become 59.
    int played = int(engine::Clock::SinceStart() - startTime);
    // The record is captured, as thisPlayData may be another game by the time the answer comes.
    auto counted = [this, game = thisPlayData, played] {
        game->user_game_time += played;
        // A game that has become done moves to the front. If a new list came meanwhile, Remove
        // doesn't find the old record and it isn't put in.
        if (game->IsDone() && playGameDatasList.Remove(game))
            playGameDatasList.insert(playGameDatasList.begin(), game);
        Games->Refresh();
    };
    // Id and earlier time are copied now, since the check after a lost answer needs the values
    // from before this report.
    auto refused = [this, id = std::string(thisPlayData->game_id),
                    before = thisPlayData->user_game_time, played](const Json& refusal) {
        // An empty refusal counts as a lost answer; one with content comes from the server and is
        // told to the user.
        const bool isLost = refusal.Size() == 0;
        isLost ? CountOnceMore(id, before, played) : SharedCall::SayRefused(refusal);
    };
    PayMoneyProxy::RewardJbAddtime(thisPlayData->game_id, played, {this, counted}, {this, refused});
}

// Sends the time again, unless the list shows that the lost request has counted.
void PlayGameNodeUI::CountOnceMore(const std::string& gameId, int before, int played) {
    auto count = [=, this](const Json& reply) {
        OnGames(reply);
        // With 100 seconds before and 30 played, a list that still says 100 means the report is to
        // be sent again; at 130 it has counted. A game that has left the list gets nothing more.
        auto isStill = [&](const auto& game) {
            return game->game_id == gameId && game->user_game_time == before;
        };
        if (std::ranges::any_of(playGameDatasList, isStill))
            PayMoneyProxy::RewardJbAddtime(gameId, played, {this, &PlayGameNodeUI::Load},
                                           &SharedCall::Ignore);
    };
    PayMoneyProxy::RewardJbGameList({this, count}, &SharedCall::Ignore);
}

void PlayGameNodeUI::OnPaid(const Shared<PlayGameData>& game) {
    // Anything but 1 makes IsOpen() false, so the refreshed row hides its button; the game goes to
    // the end of the list.
    game->task_status = 2;
    if (playGameDatasList.Remove(game)) // a list that came meanwhile has new records
        playGameDatasList.push_back(game);
    Games->Refresh();
}

// -- A row ----------------------------------------------------------------------------------------------------------

void PlayGameUIITem::SetItemData(const Shared<PlayGameData>& game) {
    dataITem = game;
    PictureLoader::Show(Icon, game->icon, DownType::Texture);
    ShowTranslated(Name, game->name);
    ShowTranslated(Coins, "{0}金币",
                   {MainAccountData::MoneyNumShow(engine::ToInt(game->reward_jb))});
    // 30 of 120 seconds fill a quarter. A game_time of 0 is done with any time from 0 up, so the
    // division isn't reached.
    Done->SetValue(game->IsDone() ? 1 : float(game->user_game_time) / float(game->game_time));
    Go->ThisNode().SetActive(game->IsOpen());
    // The line above may have just switched the button off, so its label has to be sought among
    // inactive nodes too.
    ShowTranslated(Go->ThisNode().GetBelow<engine::Label>(Inactive::Include),
                   game->IsDone() ? "领取" : "去玩");
}

void PlayGameUIITem::Tap() {
    auto page = ThisNode().GetAbove<PlayGameNodeUI>();
    if (!dataITem->IsDone())
        return page->OpenMinPath(dataITem);
    // The row may show another game when the answer comes, so the record that was tapped is kept
    // here.
    auto taken = [page, game = dataITem](int coins) {
        auto reward = Create<RewardData>();
        reward->reward_jb = coins;
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
        page->OnPaid(game);
    };
    // After a refusal the list tells whether the coins were taken, here or on another phone.
    PayMoneyProxy::RewardJbGame(dataITem->game_id, {this, taken}, {page, &PlayGameNodeUI::Load});
}
