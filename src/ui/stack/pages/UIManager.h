// UIManager: the older view stack, for a handful of full-screen pages. They stand on a canvas of their
// own, and brask::uikit::UIManager knows nothing of them.
//
//   UIManager::GetInstance()->ShowUI(EUiId::AlbumUi, EUIRootType::Normal);
#pragma once

#include "core/Singleton.h"
#include "ui/stack/pages/EUiId.h"

class BaseView;

class UIManager final : public BaseManager<UIManager> {
    DESCRIBED(UIManager)

    // Pages never came from bundles: with `isABLoad` nothing is shown.
    void ShowUI(EUiId uiId, EUIRootType rootType, bool isABLoad = false, const Any& content = {});
    void HideUI(EUiId uiId, bool isdestory = true); // kept pages come back as they were
    Ref<BaseView> GetView(EUiId uiId);              // among the shown ones

    void Created() override;

private:
    Ref<Node> MakeRoot(const std::string& name);
    Ref<Node> Root(EUIRootType rootType) const;

    Map<EUiId, Ref<BaseView>> dicAllUI;
    Map<EUiId, Ref<BaseView>> dicShownUI;
    Ref<Node> CanvasTrans;
    Ref<Node> uiUIRoot, tipUIRoot, popUIRoot;
};
