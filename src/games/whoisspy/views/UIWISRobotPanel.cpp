#include "games/whoisspy/views/UIWISRobotPanel.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/templates/Template.h"
#include "games/whoisspy/WISRobotManager.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIWISRobotPanel, Behaviour, METHODS(Add, Remove, Ready, RemoveAll))

using WhoIsSpy::WISRobotManager;

void UIWISRobotPanel::Open() {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    if (auto panel = layer->Find("WISRobotPanel"))
        return Destroy(panel);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
        engine::BuildTemplate("UI/Debug/WISRobotPanel", layer));
}

void UIWISRobotPanel::Add() { WISRobotManager::Instance()->CreateRobot(); }
void UIWISRobotPanel::Remove() { WISRobotManager::Instance()->RemoveOneRobot(); }
void UIWISRobotPanel::Ready() { WISRobotManager::Instance()->RobotReady(); }
void UIWISRobotPanel::RemoveAll() { WISRobotManager::Instance()->RemoveAllRobot(); }
