/*
 * Opens and closes one page in answer to two messages, both bound in Init(). Opening also asks for
 * the scene's guide films, for which DecorationManager has to know its scene already.
 */
#include "editor/DecorationController.h"

#include "editor/DecorationManager.h"
#include "editor/page/DecorationView.h"
#include "ugc/UGCGuideVideoConfig.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(DecorationController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void DecorationController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_Decoration_VIEW, {this, &DecorationController::OnOpenDecoration});
    BindMsg(GameCustomEvent::CLOSE_Decoration_VIEW,
            {this, &DecorationController::OnCLOSE_Decoration_VIEW});
}

// Each scene shows its films by itself once.
void DecorationController::OnOpenDecoration() {
    UIManager::Open(mview, EnumUIView::DecorationView);
    SendMessage(GameCustomEvent::OPEN_SCENEPRE_VIEW);
    std::string scene = DecorationManager::Instance()->GuideId(), key = "sceneguidevideo:" + scene;
    // Scene "42" has the key "sceneguidevideo:42". While nothing is stored under it the films are
    // shown and "1" is written; from then on this returns early. A scene without a film writes
    // nothing, so films added later still get their one showing.
    if (!UGCGuideVideoConfig::getconfig(scene) || !GameTool::GetString(key).empty())
        return;
    GameTool::SetString(key, "1");
    SendMessage(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW, scene);
}

void DecorationController::OnCLOSE_Decoration_VIEW() { UIManager::Close(mview); }
