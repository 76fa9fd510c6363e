// UIManager: the older view stack, for a handful of full-screen pages. They stand on a canvas of their
// own, and brask::uikit::UIManager knows nothing of them.
//
//   UIManager::GetInstance()->ShowUI(EUiId::AlbumUi, EUIRootType::Normal);
#pragma once

#include "core/Singleton.h"
#include "ui/older/EUiId.h"

class BaseView;

class UIManager final : public BaseManager<UIManager> {
    DESCRIBED(UIManager)

    void ShowUI(EUiId uiId, EUIRootType rootType, const Any& content = {});
    void HideUI(EUiId uiId, bool isdestory = true); // kept pages come back as they were
    Ref<BaseView> GetView(EUiId uiId);              // among the shown ones

    static Map<EUiId, std::string> dicPath; // the pages' templates

    void Created() override;

private:
    Ref<Node> MakeRoot(const std::string& name);
    Ref<Node> Root(EUIRootType rootType) const;

    Map<EUiId, Ref<BaseView>> dicAllUI;
    Map<EUiId, Ref<BaseView>> dicShownUI;
    Ref<Node> CanvasTrans;
    Ref<Node> uiUIRoot, tipUIRoot, popUIRoot;
};
