#include "games/singing/turns/RobSongRobotController.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/templates/Template.h"
#include "games/singing/turns/RobSongRobotService.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "server/NetworkController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RobSongRobotController, Behaviour, METHODS(AddBot, RemoveRoom))

void RobSongRobotController::Open() {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    if (auto panel = layer->Find("RobSongRobotPanel"))
        return Destroy(panel);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
        engine::BuildTemplate("UI/Debug/RobSongRobotPanel", layer));
}

void RobSongRobotController::AddBot() {
    constexpr std::size_t most = 10;
    if (AiController::GetInstance()->All().size() <= most)
        Create<Node>("RobSongRobot")->Add<RobSongRobotService>()->ConnectAndLogin();
}
void RobSongRobotController::RemoveRoom() { NetworkController::GetInstance()->JieSanRoom(); }
