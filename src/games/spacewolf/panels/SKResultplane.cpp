/*
 * Runs the result page, from the message that opens it until the user leaves or the countdown
 * ends. SetAcitve takes its own list of the ranked users from SKResultCtr, then builds the rows,
 * the best player and the follow states from it. `users_` and `sKResultUserItems` run in parallel,
 * so the rows must be rebuilt whenever the list changes. Both ways out hide the page and stop the
 * timer before SKResetCtr takes over.
 */
#include "games/spacewolf/panels/SKResultplane.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/spacewolf/SKModelRenderCtr.h"
#include "games/spacewolf/SKResetCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/panels/SKResultCtr.h"
#include "games/spacewolf/panels/SKResultUserItem.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "games/werewolf/views/LRSTopView.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(SKResultplane, Behaviour,
         FIELDS(resultnode, best, mvpicon, mvpnan, mvpnv, titlehao, titlehuai, hong, lan, again,
                won, lost, why, mvpname, daojishi, cellTemplate),
         METHODS(BackClick, NextClick, AskFollows))

void SKResultplane::Created() {
    Watcher::On(SKmessages::SKopenresultview, {this, &SKResultplane::SetAcitve});
    Watcher::On(SKmessages::SKRESETDATA, {this, &SKResultplane::PlaySound});
}
void SKResultplane::Destroyed() { SKModelRenderCtr::Instance()->ClearModel(this); }

// Starts the music after the reset, which ends every sound.
void SKResultplane::PlaySound(const SKReset& reset) {
    if (reset.why == SKReset::NextGame)
        LRSAudioCtr::GetInstance()->PlayAudio(LRSAudioName::SK_bgm_season_s1, LRSAudioCtr::Ship);
}

// -- What it shows ----------------------------------------------------------------------------------------------------

void SKResultplane::SetAcitve(int state) {
    // Anything but a win of the wolves counts as one of the crew. This also decides which side's
    // group is placed first.
    const bool wolvesWin = state == int(SKWinner::Wolves);
    resultnode->SetActive(true);
    UniversalHnit::Hide(); // a message about the game may still show
    titlehuai->SetActive(wolvesWin);
    titlehao->SetActive(!wolvesWin);
    (wolvesWin ? hong : lan)->SetFirstSibling();
    users_ = SKResultCtr::Instance()->GetSortUsers();
    auto own = std::ranges::find_if(users_, [](auto& user) { return user->UserId == OwnId(); });
    // True if the user's side matches the winning one: for a crew member when the crew wins, false
    // == false. Somebody who isn't in the list sees neither `won` nor `lost`.
    const bool hasPlayed = own != users_.end(),
               hasWon = hasPlayed && ((*own)->Identity == eSKIdentity::Bader) == wolvesWin;
    won->SetActive(hasWon);
    lost->SetActive(hasPlayed && !hasWon);
    ShowTranslated(why, SKResultCtr::Instance()->why);
    // Must come before AskFollows, which reaches for a row for each user.
    AddEverybody();
    ShowMvp();
    AskFollows();
    SetTime();
}

void SKResultplane::AddEverybody() {
    // Empties the list as it destroys the old rows, so the places below count from 0 again.
    for (const auto& row : std::exchange(sKResultUserItems, {}))
        Destroy(&row->ThisNode());
    for (const auto& user : users_) {
        const auto& side = user->Identity == eSKIdentity::Bader ? hong : lan;
        auto row = cellTemplate->ThisNode().Copy(side->Find("Grid"));
        row->SetActive(true);
        // The size before the row is added is its place. It counts on across both sides, so the
        // best of the winners gets 0 and the first of the losers doesn't.
        row->Get<SKResultUserItem>()->SetData(user, int(sKResultUserItems.size()));
        sKResultUserItems.push_back(row->Get<SKResultUserItem>());
    }
}

void SKResultplane::ShowMvp() {
    best->SetActive(!users_.empty());
    if (users_.empty())
        return;
    const auto& user = users_.front();
    // The portrait is held under this page's name until Destroyed clears it.
    SKModelRenderCtr::Instance()->SetRenderModel(this, user, nullptr, "space_role");
    PlayerNames::ShowHead(*mvpicon, user->UserId);
    mvpname->SetText(PlayerNames::NameOf(user->UserId));
}

void SKResultplane::AskFollows() {
    // Draws at once what is already known and hides `again`, without a toast; the answer then
    // calls ShowFollows a second time.
    ShowFollows(true);
    SKResultCtr::Instance()->GetWebData(users_, {this, &SKResultplane::ShowFollows});
}

void SKResultplane::ShowFollows(bool isknown) {
    auto game = SKResultCtr::Instance();
    again->SetActive(!isknown);
    if (!isknown)
        Toast("好友加载失败");
    // Runs after a failure too, so the rows show whatever data is there.
    for (std::size_t i = 0; i < users_.size(); ++i) {
        const auto data = game->GetFolloeData(users_[i]->UserId);
        sKResultUserItems[i]->SetFollow(data);
        // The first user is also the one ShowMvp presents, so their gender is shown there as well.
        if (i == 0)
            SKResultUserItem::ShowGender(*mvpnan, *mvpnv, *users_[i], data);
    }
}

// -- On to the next game ----------------------------------------------------------------------------------------------

void SKResultplane::SetTime() {
    constexpr int Stays = 15; // seconds
    // When the 15 seconds are over, the page goes on as if the user had tapped for the next game.
    readygameTimer.CountDown(Stays, {this, &SKResultplane::ShowTime},
                             {this, &SKResultplane::NextClick});
}
void SKResultplane::ShowTime(int left) {
    daojishi->SetText(Translated("{0}后自动进入场景", {LRSTopView::Clock(left)}));
}

void SKResultplane::Hide() {
    resultnode->SetActive(false);
    // Otherwise the countdown could still start the next game after the user has gone home.
    readygameTimer.Close();
}
void SKResultplane::BackClick() {
    Hide();
    SKResetCtr::Instance()->BackHome(true);
}
void SKResultplane::NextClick() {
    Hide();
    SKResetCtr::Instance()->ToNextGame();
}
