/*
 * Loads pages by their id, shows them below one of three roots and hides them again. A loaded page
 * enters both dicAllUI and dicShownUI; HideUI takes it out of the shown ones and, when it destroys
 * the page, out of both. What is in dicAllUI alone is therefore a hidden page, which ShowUI brings
 * back without loading it. Created has to run first, as it makes the roots.
 */
#include "ui/older/UIManager.h"

#include "assets/cache/ResourceManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "ui/older/BaseView.h"

DESCRIBE(UIManager, BaseManager<UIManager>)

Map<EUiId, std::string> UIManager::dicPath = {
    {EUiId::HandleForm, "Prefabs/Ui/HandleForm"},
    {EUiId::LoadUi, "Prefabs/Ui/LoadUi"},
    {EUiId::InDoorLoad, "Prefabs/Ui/InDoorLoad"},
    {EUiId::AniUi, "Prefabs/Ui/AniUi"},
    {EUiId::TriggerEditorUI, "Prefabs/Ui/TriggerEditorUI"},
    {EUiId::RefreshSceneSliderUi, "Prefabs/Ui/RefreshSceneSliderUi"},
    {EUiId::RefreshSceneUi, "Prefabs/Ui/RefreshSceneUi"},
    {EUiId::LoadMaskUi, "Prefabs/Ui/LoadMaskUi"},
    {EUiId::AlbumUi, "Prefabs/Ui/AlbumUi"},
    {EUiId::PhotoUi, "Prefabs/Ui/PhotoUi"},
    {EUiId::DecorationForm, "HL/Prefabs/UI/DecorationForm"},
    {EUiId::PersonConterView, "HL/Prefabs/UI/PersonConterView"},
    {EUiId::HomeUi, "Prefabs/Ui/HomeUi"},
    {EUiId::TshowUi, "Prefabs/Ui/TshowUi"},
    {EUiId::DongTaiUi, "Prefabs/Ui/DongTaiUi"},
};

void UIManager::Created() {
    BaseManager::Created();
    CanvasTrans = Node::FindInWorld("Canvas");
    if (!CanvasTrans) { // scenes may bring their own
        CanvasTrans = Create<Node>("Canvas");
        CanvasTrans->SetLayer(engine::Layers::UI);
        CanvasTrans->Add<engine::Canvas>();
        CanvasTrans->Add<engine::CanvasScaler>();
    }
    // The pages hang below this canvas, so they outlive a change of scene with it.
    CanvasTrans->Persist();
    uiUIRoot = MakeRoot("uiUIRoot");
    tipUIRoot = MakeRoot("tipUIRoot");
    popUIRoot = MakeRoot("popUIRoot");
}

Ref<Node> UIManager::MakeRoot(const std::string& name) {
    // A canvas that a scene brought may have the root already; that one is used as it is.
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

void UIManager::ShowUI(EUiId uiId, EUIRootType rootType, const Any& content) {
    // The new content is dropped: a page that is up isn't rendered again.
    if (dicShownUI.contains(uiId)) {
        Log::Info("ui is show:" + EnumName(uiId));
        return;
    }
    // A kept page gets Render instead of ShowUI and stays below its first root, whatever rootType
    // says now.
    if (auto* hidden = dicAllUI.Get(uiId)) {
        Ref<BaseView> view = *hidden;
        view->ThisNode().SetActive(true);
        dicShownUI[uiId] = view;
        view->Render(content);
        return;
    }
    // uiId needs an entry in dicPath.
    Ref<Node> node = ResourceManager::GetInstance()->LoadPrefab(dicPath.at(uiId));
    if (!node) {
        Log::Error("Load UI Null");
        return;
    }
    node->SetActive(true);
    auto view = node->Get<BaseView>();
    node->SetParent(Root(rootType), Keep::LocalPlace);
    // Listed before its ShowUI runs, so GetView finds the page from in there.
    dicShownUI[uiId] = view;
    dicAllUI[uiId] = view;
    view->ShowUI(content);
}

void UIManager::HideUI(EUiId uiId, bool isdestory) {
    auto* shown = dicShownUI.Get(uiId);
    if (!shown)
        return;
    // A copy, because `shown` points into the map and is no good after the erase below.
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
    // Kept but hidden pages end up here too.
    Log::Error(EnumName(uiId) + " Not Exist");
    return {};
}
