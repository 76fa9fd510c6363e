/*
 * Plays the end of a stage in timed steps and then moves the race on. Show puts up Dianshi for one
 * Pause, after which Show1 replaces it with the result, reports it and chooses what follows.
 * InitScene fills podium_ and users_; BanPlayer reads both one Pause later, so they have to stay
 * until Hide drops them. step_ carries the way from Show to the next scene, and poses_ runs beside
 * it for the cheering alone. Hide stops both timers, whatever step has been reached.
 */
#include "games/race/results/SugarStageSettlementPanel.h"

#include "chat/heads/VoiceMessage.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/results/SugarPodium.h"
#include "games/werewolf/views/LRSTopView.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/sugarman.pb.h"

#include <algorithm>

DESCRIBE(SugarStageSettlementPanel, Behaviour,
         FIELDS(Dianshi, Result, fail, playername, PassText, Next))

constexpr float Pause = 3; // before each step

void SugarStageSettlementPanel::Created() {
    Watcher::On(SugarGameEvent::StageLoading, {this, &SugarStageSettlementPanel::OnLoading});
}
void SugarStageSettlementPanel::Destroyed() { Hide(); }

// After a lost link the next course may load while the result still shows.
void SugarStageSettlementPanel::OnLoading(const Shared<SugarLoadData>&) { Hide(); }

// Only for those who ran this stage: whoever is out looks at the end of their race.
void SugarStageSettlementPanel::Show(const Protos::MStageFinishPush& push) {
    if (std::ranges::count(push.StageUsers, OwnId()) == 0)
        return;
    // Clears what an earlier stage may have left, its timers, podium and row. It has to come
    // before the node is switched on, since Hide switches it off.
    Hide();
    game = SugarGame::Running();
    if (!game)
        return;
    Dianshi->SetActive(true);
    Result->SetActive(false);
    ThisNode().SetActive(true);
    // The push is captured by value, because the caller's one may be gone when the timer fires.
    step_.Start(Pause, {this, [this, push] { Show1(push); }});
}

// The timers close before the row and the podium go, so that no later step works on an emptied
// scene. It can be called again at any time: the exchange leaves podium_ null, and a second call
// finds nothing to close.
void SugarStageSettlementPanel::Hide() {
    step_.Close();
    poses_.Close();
    engine::KillTweens(fail);
    users_.clear();
    if (auto podium = std::exchange(podium_, nullptr))
        podium->Close();
    ThisNode().SetActive(false);
}

void SugarStageSettlementPanel::Show1(const Protos::MStageFinishPush& push) {
    InitScene(push);
    // A timer of its own, as step_ is taken by the countdown that LeadOn starts below. The poses
    // come about 6 seconds after Show, two Pauses.
    poses_.Start(Pause, {this, &SugarStageSettlementPanel::BanPlayer});
    Dianshi->SetActive(false);
    fail->SetActive(false);
    Result->SetActive(true);
    const std::size_t through = push.StageCrossUsers.size();
    PassText->SetText(Translated("{0}人通关！", {ToText(through)}));

    // Set before Report and the choice below, which read it, and BanPlayer reads it later.
    isOut_ = !push.StageCrossUsers.contains(OwnId());
    const bool hasNext = bool(game->GameInfo->CurStage());
    Report();
    // Being out comes first, even if there is a next stage. With no next stage and one person
    // through, the result is counted down to; with two or more, or none, no countdown starts and
    // the panel stays until Hide is called from elsewhere.
    if (isOut_)
        LeadOn("{1}后公布结果", &SugarStageSettlementPanel::ToFailSettlement);
    else if (hasNext)
        LeadOn("{1}后开始第{0}关", &SugarStageSettlementPanel::ToNextScene);
    else if (through == 1)
        LeadOn("{1}后公布结果", &SugarStageSettlementPanel::ToNextScene);
    else // the server ends the race
        ShowTranslated(Next, "等待公布结果");
}

void SugarStageSettlementPanel::Report() const {
    const SugarGameData& race = *game->GameInfo;
    const auto level = unsigned(race.CurSceneIndex); // of the stage that is over
    auto self = race.GetSelf();
    // Null if the user or their state for this stage isn't known; self_level is then 0.
    const auto* state = self ? self->GetState(level) : nullptr;
    Json about = game->AboutStage();
    about.Set("level", level);
    about.Set("iswin", isOut_ ? 2 : 1);
    about.Set("self_level", state ? state->CrossIndex : 0);
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("end_obr_game", about);
}

// -- Who ran -----------------------------------------------------------------------------------------------------------

// The best begin at the left; those who are out stand at both ends.
void SugarStageSettlementPanel::InitScene(const Protos::MStageFinishPush& push) {
    const SugarGameData& race = *game->GameInfo;
    podium_ = SugarPodium::Build("scene/sugar/sugarstage");
    List<StageUserState> out;
    for (const auto& userid : push.StageUsers) {
        auto model = SugarPodium::ModelOf(userid, race);
        // Somebody without a model is left out of the row, so users_ can be shorter than
        // push.StageUsers.
        if (!model)
            continue;
        // Who stands there is through; what the number beside them means is the server's affair.
        const bool isThrough = push.StageCrossUsers.contains(userid);
        auto user = race.GetUser(userid);
        const auto* state = user ? user->GetState(race.Round) : nullptr;
        (isThrough ? users_ : out)
            .push_back({userid, isThrough, state ? state->CrossIndex : 0, model});
    }
    // Unsigned, so that 0 (unknown) comes last.
    std::ranges::sort(users_, {}, [](const auto& user) { return user.place - 1; });
    // They go in turn to the front and the back, around the sorted ones: with A and B through and
    // x, y, z out, the row becomes x A B, then x A B y, then z x A B y.
    for (std::size_t i = 0; i < out.size(); ++i)
        users_.insert(i % 2 == 0 ? users_.begin() : users_.end(), out[i]);
    // Only now is the row complete; each position depends on the index and on the final number of
    // people.
    for (std::size_t i = 0; i < users_.size(); ++i) {
        const float head = podium_->StandInRow(users_[i].model, int(i), int(users_.size()));
        CreateName(users_[i], head);
    }
}

void SugarStageSettlementPanel::CreateName(const StageUserState& user, float height) {
    const std::string name = PlayerNames::NameOf(user.userid);
    // The copied template holds a pill for the user and one for others; just the fitting one is
    // switched on.
    auto pill = podium_->AddName(*playername, user.model, height)
                    ->Find(PlayerNames::IsOwn(user.userid) ? "Own" : "Other");
    pill->SetActive(true);
    pill->Find("Icon")->SetActive(!user.isThrough);
    // Place 2 gives "2 name"; an unknown place, 0, gives the name alone.
    VoiceMessage::SetText(pill->Find("Label")->Get<engine::Label>(),
                          user.place > 0 ? Format("{0} {1}", user.place, name) : name);
}

void SugarStageSettlementPanel::BanPlayer() {
    if (isOut_) {
        fail->SetActive(true);
        // Starts from nothing and grows to full size in 0.3 seconds; Hide kills this tween if it
        // still runs.
        fail->SetLocalScale({});
        engine::ScaleTo(fail, Vector3::One, 0.3f);
    }
    for (const auto& user : users_)
        if (user.isThrough)
            SugarPodium::Cheer(*user.model);
        else
            podium_->Ban(user.model);
}

// -- What comes next -----------------------------------------------------------------------------------------------------

void SugarStageSettlementPanel::LeadOn(const char* text,
                                       void (SugarStageSettlementPanel::*then)()) {
    // The texts pick what they need: {0} is the number of the stage after CurSceneIndex, so 2
    // gives "3", and {1} is the time left. A text without {0} just doesn't show the stage.
    constexpr int Stays = 6;
    const std::string stage = ToText(game->GameInfo->CurSceneIndex + 1);
    // Copies the pointer, not the characters, so `text` must outlive the countdown; the callers
    // pass literals.
    auto show = [=, this](int left) {
        Next->SetText(Translated(text, {stage, LRSTopView::Clock(left)}));
    };
    step_.CountDown(Stays, Callback<int>(this, show), {this, then});
}

void SugarStageSettlementPanel::ToNextScene() {
    // Checked again, as the race may have ended during the countdown.
    if (game)
        game->ToNextScene();
    if (!game || !game->loadingScene) // the loading page hides this one by itself
        Hide();
}
// Unlike ToNextScene, this doesn't hide the panel itself.
void SugarStageSettlementPanel::ToFailSettlement() {
    if (game)
        game->ToFailSettlement();
}
