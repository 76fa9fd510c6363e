/*
 * Toggles the robot panel: one call builds it on the system layer from the template that the
 * room's kind names, the next destroys it.
 */
#include "games/framework/robots/RobotPanel.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/templates/Template.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "ui/stack/UIManager.h"

static PerWorld<Ref<Node>> panel;

void RobotPanel::Open() {
    // Emptied as it is destroyed, so that the following call builds a new one.
    if (*panel)
        return Destroy(std::exchange(*panel, nullptr));
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    *panel = engine::BuildTemplate(
        std::string("UI/Debug/") + RoomSync::GetInstance()->Kind().robots, layer);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(*panel);
}
