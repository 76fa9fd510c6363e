#include "games/werewolf/RobotUiTest.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/templates/Template.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/RobotController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RobotUiTest, Behaviour, FIELDS(scrollRect), METHODS(AddBot, Play, OnClick))

void RobotUiTest::Open() {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    if (auto panel = layer->Find("RobotUiTest"))
        return Destroy(panel);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
        engine::BuildTemplate("UI/Debug/RobotUiTest", layer));
}

void RobotUiTest::AddBot() { RobotController::GetInstance()->AddBot(); }
void RobotUiTest::Play(int identity) { LRSSync::Want(eLRSIdentity(identity)); }
void RobotUiTest::OnClick() { scrollRect->SetActive(!scrollRect->IsSwitchedOn()); }
