/*
 * Shows how a race ended: the user's place and prize, their model on a podium, and the other
 * racers around it. Show sets race_ and rank_ and builds podium_ before anything else reads them.
 * The winner first gets a view of their own, everybody else goes straight to ShowNormal. A set
 * podium_ also marks the panel as open, until Hide clears it.
 */
#include "games/race/results/SugarSettlementPanel.h"

#include "chat/heads/VoiceMessage.h"
#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/GameRows.h"
#include "engine/controls/Button.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/results/SugarPodium.h"
#include "games/werewolf/LRSController.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(SugarSettlementPanel, Behaviour,
         FIELDS(first, normal, reward, otherplayer, name, place, rewardnum),
         METHODS(ShowNormal, OnClickHome, OnClickAgain))

constexpr unsigned LastPrize = 3; // the third place

// Reads the whole table: if several rows fit, the last one read counts, and if none does, the
// result is "0".
static std::string CoinsFor(unsigned rank) {
    std::string coins = "0";
    for (const auto& [id, row] : CfgManager::Instance().dic_vantor_game_reward)
        if (row->game_type == "200" && row->game_rank == ToText(rank))
            coins = row->reward_jb;
    return coins;
}

void SugarSettlementPanel::Show(const Shared<SugarGameData>& data) {
    // A second call while the result is up would add the prize to the purse again and build
    // another podium.
    if (podium_)
        return;
    race_ = data;
    auto self = data->GetSelf();
    const auto* state = self ? self->GetState(data->Round) : nullptr;
    // 0 stands for not through: no record of the user, no state for this round, or no crossing in
    // it.
    rank_ = state && state->IsCross ? state->CrossIndex : 0;
    ThisNode().SetActive(true);
    Purse::Receive({engine::ToInt(CoinsFor(rank_)), 0}); // the server has given the prize already
    // Has to come before ShowNormal, which seats the others on podium_.
    InitSelfModel();
    if (rank_ != 1)
        return ShowNormal();
    // The winner gets to the normal view through ShowNormal, which the template can call as well.
    first->SetActive(true);
    normal->SetActive(false);
    name->SetText(engine::PeersText(MainAccountData::Instance()->userBase->nickname));
}

void SugarSettlementPanel::Hide() {
    // podium_ is emptied here, which lets the next Show through.
    if (auto podium = std::exchange(podium_, nullptr))
        podium->Close();
    ThisNode().SetActive(false);
}

void SugarSettlementPanel::OnClickHome() {
    if (auto game = SugarGame::Running())
        game->LeaveGame();
}
void SugarSettlementPanel::OnClickAgain() {
    if (auto game = SugarGame::Running())
        game->NextGame();
}

// -- The user's place --------------------------------------------------------------------------------------------------

void SugarSettlementPanel::InitSelfModel() {
    podium_ = SugarPodium::Build("Preview/SugarSettlement");
    // The first three have steps of their own, such as taipos2 for the second. All others, and
    // those not through, share taipos.
    auto step = podium_->ThisNode().Find(
        rank_ >= 1 && rank_ <= LastPrize ? Format("taipos{0}", rank_) : "taipos");
    step->SetActive(true);
    // Without a model the step stays empty and the rest of the panel still shows.
    if (auto model = SugarPodium::ModelOf(OwnId(), *race_)) {
        podium_->Stand(model, step->Position());
        SugarPodium::Cheer(*model);
    }
}

static std::string Praise(unsigned rank) {
    switch (rank) {
    case 0: return "没有通关";
    case 1: return "第一名！";
    case 2: return "第二名！";
    case 3: return "第三名！";
    // The one text with a gap for the number; ShowNormal passes the rank for all of them.
    default: return "第{0}名";
    }
}

void SugarSettlementPanel::ShowNormal() {
    first->SetActive(false);
    normal->SetActive(true);
    place->SetText(Translated(Praise(rank_), {ToText(rank_)}));
    reward->SetActive(rank_ >= 1 && rank_ <= LastPrize);
    rewardnum->SetText("+" + MainAccountData::MoneyNumShow(engine::ToInt(CoinsFor(rank_))));
    InitPlayer();
}

// -- The others --------------------------------------------------------------------------------------------------------

void SugarSettlementPanel::InitPlayer() {
    constexpr float BelowFeet = -0.2f;
    auto seats = podium_->ThisNode().Find("otherpos");
    int seat = 0;
    for (const auto& userid : race_->GetRandomUser()) {
        auto model = SugarPodium::ModelOf(userid, *race_);
        // seat moves on only when somebody is placed, so a racer without a model leaves no gap.
        // Once the seats are full, nobody else is placed.
        if (!model || seat == seats->ChildCount())
            continue;
        podium_->Stand(model, seats->Child(seat++)->Position());
        auto label = podium_->AddName(*otherplayer, model, BelowFeet);
        VoiceMessage::SetText(label->FindDeep("name")->GetBelow<engine::Label>(),
                              PlayerNames::NameOf(userid));
        CheckIsFollow(label->FindDeep("FollowBtn")->Get<engine::Button>(), userid);
    }
}

// Robots can't be followed.
void SugarSettlementPanel::CheckIsFollow(const Ref<engine::Button>& button,
                                         const std::string& userid) {
    // A robot is known by "sugar" in its user id.
    if (userid.contains("sugar"))
        return;
    auto told = [=, this](const LRSController::Profile& profile) {
        // The label may be gone by the time the profile arrives, so the button is checked first.
        // For somebody already followed it is left as it is.
        if (!button || MakingFriendProxy::IsFollowed(profile->follow))
            return;
        button->ThisNode().SetActive(true);
        button->clicked.Add({this, [=, this] { FollowOther(button, userid); }});
    };
    LRSController::GetInstance()->GetUserInfo(userid, {this, told});
}

void SugarSettlementPanel::FollowOther(const Ref<engine::Button>& button,
                                       const std::string& userid) {
    // Locked while the request is on its way, so a second click can't send another. Success hides
    // the button, a refusal unlocks it for a new try.
    button->SetInteractable(false);
    auto done = [=](int) {
        if (button)
            button->ThisNode().SetActive(false);
        Toast("关注成功");
    };
    auto refused = [=] {
        if (button)
            button->SetInteractable(true);
    };
    MakingFriendProxy::ConcernFriend(userid, MakingFriendProxy::Room, {this, done}, "",
                                     {this, refused});
}
