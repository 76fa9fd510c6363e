/*
 * Connects the buttons of a panel with the robot, role and recording controllers. The walk itself
 * is recorded by SkPathStatisticsCtr; this class only runs a clock of its own beside it, which
 * starts and ends with the recording. ShowZombie stands apart and loads a model to look at.
 */
#include "games/spacewolf/bots/SKRobotUiTest.h"

#include "assets/scenebundle/ABLoaderManager.h"
#include "avatar/body/CustomRoleController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Label.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/bots/SKRobotController.h"
#include "games/spacewolf/bots/SkPathStatisticsCtr.h"
#include "player/PlayerController.h"
#include "util/GameTool.h"

DESCRIBE(SKRobotUiTest, Behaviour, FIELDS(scrollRect, inputField, times),
         METHODS(OnClick, AddBot, Play, StartRecord, StopRecord, ShowZombie))

void SKRobotUiTest::OnClick() { scrollRect->SetActive(!scrollRect->IsSwitchedOn()); }
void SKRobotUiTest::AddBot() { SKRobotController::GetInstance()->AddBot(); }
void SKRobotUiTest::Play(int identity) { SKSync::Want(eSKIdentity(identity)); }

// -- Walks ------------------------------------------------------------------------------------------------------------

void SKRobotUiTest::StartRecord() {
    SkPathStatisticsCtr::Instance()->StartRecord();
    // Pressing start again during a recording must not restart the clock, as the recording goes
    // on, too.
    if (!loopTimer.IsRunning())
        loopTimer.Repeat(1, {this, [this] {
                                 ++t;
                                 ShowTime();
                             }});
}

void SKRobotUiTest::StopRecord() {
    // On false the recording is still running, for example because the name is empty, so the clock
    // and its count are left alone.
    if (!SkPathStatisticsCtr::Instance()->StopRecord(inputField->Text()))
        return;
    loopTimer.Close();
    t = 0;
    ShowTime();
}

// After 75 ticks this reads 时间:75S.
void SKRobotUiTest::ShowTime() { times->SetText(Translated("时间:{0}S", {ToText(t)})); }

// -- Costumes ---------------------------------------------------------------------------------------------------------

void SKRobotUiTest::ShowZombie() {
    const std::string name = GameTool::Random(0, 2) == 0 ? "zombie02" : "zombie_girlA";
    auto came = [](const Ref<Object>& model) {
        // What was loaded may be missing or no node; then nothing is shown.
        auto node = model.As<Node>();
        if (!node)
            return;
        if (auto body = node->Get<VantaClient::CustomRoleController>())
            Destroy(body);
        // One unit along the x axis of the world, whichever way the user faces.
        node->SetPosition(PlayerController::GetInstance()->GetRolePosition() + Vector3{1, 0, 0});
    };
    ABLoaderManager::GetInstance()->LoadLocalResource(
        "sub2", "Assets/Artist/Charactor/SpecialCloth/" + name + ".prefab", {came});
}
