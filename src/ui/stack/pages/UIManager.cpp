/*
 * Shows and hides pages by their id, each under one of three roots on a shared canvas. dicAllUI
 * holds the pages that were loaded and not destroyed, and dicShownUI those of them that are
 * showing, so a page in the first map alone is hidden and can come back without loading. Created
 * has to run before ShowUI, since it makes the roots that new pages are put under.
 */
#include "ui/stack/pages/UIManager.h"

#include "assets/cache/ResourceManager.h"
#include "config/GameDefine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "ui/stack/pages/BaseView.h"

DESCRIBE(UIManager, BaseManager<UIManager>)

void UIManager::Created() {
    BaseManager::Created();
    CanvasTrans = Node::FindInWorld("Canvas");
    if (!CanvasTrans) { // scenes may bring their own
        CanvasTrans = Create<Node>("Canvas");
        CanvasTrans->SetLayer(engine::Layers::UI);
        CanvasTrans->Add<engine::Canvas>();
        CanvasTrans->Add<engine::CanvasScaler>();
    }
    CanvasTrans->Persist();
    uiUIRoot = MakeRoot("uiUIRoot");
    tipUIRoot = MakeRoot("tipUIRoot");
    popUIRoot = MakeRoot("popUIRoot");
}

Ref<Node> UIManager::MakeRoot(const std::string& name) {
    // A canvas that was found in the world may already have this root, which is then used again
    // instead of doubled.
    if (auto known = CanvasTrans->Find(name))
        return known;
    auto root = Create<Node>(name, CanvasTrans);
    root->SetLayer(CanvasTrans->Layer());
    root->AddRectangle().Stretch();
    return root;
}

Ref<Node> UIManager::Root(EUIRootType rootType) const {
    switch (rootType) {
    case EUIRootType::Normal: return uiUIRoot;
    case EUIRootType::TipUIRoot: return tipUIRoot;
    case EUIRootType::TopUIRoot: return popUIRoot;
    }
    return {};
}

void UIManager::ShowUI(EUiId uiId, EUIRootType rootType, bool isABLoad, const Any& content) {
    if (dicShownUI.contains(uiId)) {
        Log::Info("ui is show:" + EnumName(uiId));
        return;
    }
    // A page that was hidden but kept stays under the root it first got: rootType and isABLoad
    // have no effect here, and it is told by Render instead of ShowUI.
    if (auto* hidden = dicAllUI.Get(uiId)) {
        Ref<BaseView> view = *hidden;
        view->ThisNode().SetActive(true);
        dicShownUI[uiId] = view;
        view->Render(content);
        return;
    }
    Ref<Node> node;
    if (!isABLoad)
        node = ResourceManager::GetInstance()->LoadPrefab(GameDefine::dicPath.at(uiId));
    if (!node) {
        Log::Error("Load UI Null");
        return;
    }
    node->SetActive(true);
    auto view = node->Get<BaseView>();
    node->SetParent(Root(rootType), Keep::LocalPlace);
    // Both maps know the page before its ShowUI runs, so code called from there already finds it
    // with GetView.
    dicShownUI[uiId] = view;
    dicAllUI[uiId] = view;
    view->ShowUI(content);
}

void UIManager::HideUI(EUiId uiId, bool isdestory) {
    auto* shown = dicShownUI.Get(uiId);
    if (!shown)
        return;
    // Copied out, since `shown` points into the entry that is erased below, while the view is
    // still needed after that.
    Ref<BaseView> view = *shown;
    view->HideUI();
    dicShownUI.erase(uiId);
    if (isdestory) {
        dicAllUI.erase(uiId);
        Destroy(&view->ThisNode());
    } else {
        view->ThisNode().SetActive(false);
    }
}

Ref<BaseView> UIManager::GetView(EUiId uiId) {
    if (auto* shown = dicShownUI.Get(uiId))
        return *shown;
    Log::Error(EnumName(uiId) + " Not Exist");
    return {};
}
