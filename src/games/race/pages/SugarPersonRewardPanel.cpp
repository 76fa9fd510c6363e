/*
 * Shows a reward text with the own avatar, and passes two template actions on to the race. Both
 * look up the running race when called, and do nothing if there is none.
 */
#include "games/race/pages/SugarPersonRewardPanel.h"

#include "avatar/stage/AvatarStage.h"
#include "engine/ui/Label.h"
#include "games/race/flow/SugarGame.h"

DESCRIBE(SugarPersonRewardPanel, Behaviour, FIELDS(Reward, Player), METHODS(Leave, PlayAgain))

void SugarPersonRewardPanel::Show(const std::string& reward) {
    ThisNode().SetActive(true);
    Reward->SetText(reward);
    Player->ShowOwn();
}

void SugarPersonRewardPanel::Leave() {
    if (auto race = SugarGame::Running())
        race->LeaveGame();
}
void SugarPersonRewardPanel::PlayAgain() {
    if (auto race = SugarGame::Running())
        race->NextGame();
}
