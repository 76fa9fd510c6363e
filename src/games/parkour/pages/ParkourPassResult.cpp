/*
 * Shows the result of a passed level and leads on from there. Show fills in the texts, offers the
 * next level unless this was the last, and starts the stars and the confetti. Restart and Next
 * hand over to the running level game and leave it alone if there is none.
 */
#include "games/parkour/pages/ParkourPassResult.h"

#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/scene/Tween.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "games/parkour/ParkourLevelGame.h"
#include "hub/HomeController.h"
#include "player/PlayerController.h"
#include "social/ShareManager.h"

DESCRIBE(ParkourPassResult, Behaviour, FIELDS(mLevelNumber, mTime, mStars, mNext),
         METHODS(SelectLevel, Restart, Next, Exit, Share))

void ParkourPassResult::Show(const std::string& stageId, const std::string& time, int stars) {
    ThisNode().SetActive(true);
    ShowTranslated(mLevelNumber, "关卡{0}完成！", {stageId});
    mTime->SetText(time);
    const int last = int(CfgManager::Instance().dic_vantor_paoku_stage.size());
    mNext->SetActive(engine::ToInt(stageId) < last);
    constexpr float first = 0.2f, between = 0.25f, grows = 0.35f;
    for (int i = 0; i < int(mStars.size()); ++i) {
        // All stars shrink to nothing first, as an earlier result may have left them grown. The
        // earned ones then start at 0.2, 0.45 and 0.7, each growing for 0.35.
        mStars[i]->SetLocalScale({});
        if (i < stars)
            engine::ScaleTo(mStars[i], Vector3::One, grows, engine::Ease::OutBack)
                .SetDelay(first + between * float(i));
    }
    Throw();
}

void ParkourPassResult::Throw() {
    auto avatar = OwnPlayer();
    if (!avatar)
        return;
    // The last confetti goes first, so no more than one stands there; Destroyed() removes the
    // final one.
    Destroy(confetti_);
    confetti_ = engine::BuildTemplate("Effects/confetti");
    confetti_->SetPosition(avatar->ThisNode().Position());
}

void ParkourPassResult::Restart() {
    ThisNode().SetActive(false);
    if (auto game = ParkourLevelGame::Running())
        game->Restart();
}
void ParkourPassResult::Next() {
    if (auto game = ParkourLevelGame::Running())
        game->NextStage();
}
void ParkourPassResult::Exit() { HomeController::GetInstance()->BackHome(); }
void ParkourPassResult::Share() { ShareManager::GetInstance()->ShareUser(""); }
