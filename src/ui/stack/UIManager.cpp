/*
 * Turns view ids into pages and looks after the roots they hang under. PushView and
 * CreateAndAddChildView first make the view object, then give Load a callback that attaches the
 * loaded frame and enters the view in the stack or under its parent. The stack belongs to Emvc's
 * view manager, to which popping and closing are passed on. The four roots are looked up once, in
 * the constructor, so the UI tree must exist before the first call of Inst.
 */
#include "ui/stack/UIManager.h"

#include "assets/bundles/AssetLoader.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/HotUpdateScripts.h"
#include "ui/stack/PageScale.h"

namespace brask::uikit {

DESCRIBE(UIManager, Object)

// Ids from here on belong to views of the hot-update scripts.
constexpr int FirstScriptViewId = 10000;

Ref<UIManager> UIManager::Inst() {
    if (!mInst)
        mInst = Create<UIManager>();
    return mInst;
}

// The start scene brings the UI tree along.
UIManager::UIManager()
    : mRootNodeUGUI(Node::FindInWorld("UGUI/UGUIRoot")),
      mRootNodePopLayer(Node::FindInWorld("UGUI/UILayerPop")),
      mRootNodeGuideLayer(Node::FindInWorld("UGUI/UILayerGuide")),
      mRootNodeSystemLayer(Node::FindInWorld("UGUI/UILayerSys")) {
    // The camera lies beside the root, so the search starts at their common parent.
    if (mRootNodeUGUI && mRootNodeUGUI->Parent())
        UICamera = mRootNodeUGUI->Parent()->Find("Camera");
}

// -- Views -------------------------------------------------------------------------------------------

Ref<BaseView> UIManager::CreateView(int viewId) const {
    // 9999 is still looked up in the enum; 10000 is the first id whose name comes from the
    // scripts.
    bool ofScripts = viewId >= FirstScriptViewId;
    std::string name = ofScripts ? HotUpdateScripts::ViewNameOf(viewId)
                                 : EnumName(static_cast<EnumUIView>(viewId));
    // An enum id whose name has no type here is also tried with the scripts, so `object` can come
    // from either side.
    const Type* type = ofScripts ? nullptr : Type::Find(name);
    Ref<Object> object = type ? type->Make().AsObject() : HotUpdateScripts::CreateObject(name);
    auto view = object.As<BaseView>();
    // The name may have led to an object of another class. Nobody else would hold that one, so it
    // is destroyed here.
    if (!view) {
        Log::Warning(Format("there is no view {0} ({1})", viewId, name));
        Destroy(object);
    }
    return view;
}

void UIManager::Load(const Ref<BaseView>& view, const std::function<void(const Ref<Node>&)>& show) {
    // Captures by reference, which works because the loader calls this before Load returns.
    auto loaded = [&](const Any& instance, const Any&) {
        Ref<Node> frame = instance.TryAs<Ref<Node>>().value_or(Ref<Node>());
        // Nothing loaded, or something other than a node: the view is released and `show` never
        // runs.
        if (!frame)
            return view->Release();
        try {
            show(frame);
        } catch (...) { // the caller gets no view that it could close
            // The view manager goes first, for a view that has already reached the stack. If the
            // view is still there afterwards, it is closed directly, and the error goes on to the
            // caller.
            Emvc::Inst()->ViewMgr()->CloseView(view);
            if (view) // it wasn't in the stack yet
                view->Close();
            throw;
        }
    };
    assetmanager::AssetLoader::Inst()->Load(view->ViewCfgData().mPrefabPath, "", nullptr, loaded);
}

Ref<IView> UIManager::PushView(EnumId viewId) {
    auto view = CreateView(viewId);
    if (!view)
        return {};
    // Runs before the template is loaded, and only once it is certain that there is a view.
    view->MakeRoom();
    Load(view, [&](const Ref<Node>& frame) {
        view->SetUIFrame(frame);
        Emvc::Inst()->ViewMgr()->PushView(view);
    });
    return view;
}

// Undoes whatever may have hidden the view: its frame is switched on, its holder moves to the
// front, and the view manager gets it again. No template is loaded, so the page keeps its state.
void UIManager::BringBack(const Ref<IView>& view) {
    if (auto page = view.As<BaseView>(); page && page->Frame()) {
        page->Frame()->SetActive(true); // some controllers have switched off only the frame
        page->MakeRoom();
    }
    // The last sibling is drawn over the others in its layer.
    if (auto holder = view->ParentHolder())
        holder->SetLastSibling();
    Emvc::Inst()->ViewMgr()->PushView(view);
}

// Children skip both MakeRoom and the view manager's stack. When both parents are given, the frame
// hangs under `parentNode` while the child still belongs to `ParentView`.
Ref<IView> UIManager::CreateAndAddChildView(EnumId childViewId, const Ref<IView>& ParentView,
                                            const Ref<Node>& parentNode) {
    auto child = CreateView(childViewId);
    if (!child)
        return {};
    Load(child, [&](const Ref<Node>& frame) {
        child->SetUIFrame(frame, false);
        // Without a node the parent view's holder is used, so one of the two parents must be
        // given.
        child->SetFrameParentNode(parentNode ? parentNode : ParentView->ParentHolder());
        if (ParentView)
            ParentView->AddChildView(child);
    });
    return child;
}

void UIManager::PopView(const Ref<IView>& view) { Emvc::Inst()->ViewMgr()->PopView(view); }
void UIManager::CloseView(const Ref<IView>& view) { Emvc::Inst()->ViewMgr()->CloseView(view); }

// -- Roots -------------------------------------------------------------------------------------------

Ref<Node> UIManager::FindRootCanvasNode(const std::string& layerName) const {
    if (layerName == UILayer::Default)
        return mRootNodeUGUI;
    if (layerName == UILayer::Popup)
        return mRootNodePopLayer;
    if (layerName == UILayer::Guide)
        return mRootNodeGuideLayer;
    if (layerName == UILayer::System)
        return mRootNodeSystemLayer;
    // An unknown layer name gives no node, which callers have to check.
    return {};
}

void UIManager::SetLayerName(const Ref<Node>& go, const std::string& layerName) {
    SetLayerName(go, engine::Layers::Number(layerName));
}

// Children that are switched off are skipped with everything below them. They keep their old
// layer, so whoever switches them on later has to set it again.
static void SetLayerBelow(Node& node, int layer) {
    node.SetLayer(layer);
    for (Node* child : node.Children())
        if (child->IsSwitchedOn())
            SetLayerBelow(*child, layer);
}

void UIManager::SetLayerName(const Ref<Node>& go, int intLayer) {
    if (go)
        SetLayerBelow(*go, intLayer < 0 ? UILayerNameDefine::INT_UI2D : intLayer);
}

Vector2 UIManager::GetCanvasTransSize() const { return mRootNodeUGUI->Rectangle().Size(); }

void UIManager::SetRootNodeCanvasRenderMode() {
    UICamera->SetActive(true);
    for (const auto& root :
         {mRootNodeUGUI, mRootNodePopLayer, mRootNodeGuideLayer, mRootNodeSystemLayer})
        if (auto canvas = root ? root->Get<engine::Canvas>() : Ref<engine::Canvas>())
            canvas->SetSpace(engine::CanvasSpace::Camera);
}

// Needs the UGUI root and its parent. All scalers get the same reference size, 2400 x 1080
// sideways or 1080 x 2400 upright.
void UIManager::SetRootCanvasScaler(bool isLandscape) {
    // Inactive ones are included; otherwise a hidden page would come back scaled for the previous
    // orientation.
    auto scalers = mRootNodeUGUI->Parent()->GetAllBelow<engine::CanvasScaler>(Inactive::Include);
    if (auto pages = Node::FindInWorld("Canvas")) // the older page stack turns too
        if (auto scaler = pages->Get<engine::CanvasScaler>())
            scalers.push_back(scaler);
    for (const auto& scaler : scalers)
        ScalePages(*scaler, isLandscape);
}

// Switches the nodes themselves, in the order UGUI, pop, guide, system. All four are set on each
// call, so a root that should stay as it is needs its present state passed in.
void UIManager::SetUIRootActive(bool Active1, bool Active2, bool Active3, bool Active4) {
    auto set = [](const Ref<Node>& root, bool active) {
        if (root)
            root->SetActive(active);
    };
    set(mRootNodeUGUI, Active1);
    set(mRootNodePopLayer, Active2);
    set(mRootNodeGuideLayer, Active3);
    set(mRootNodeSystemLayer, Active4);
}

// Changes only transparency and whether pointers are blocked, so the nodes stay active and keep
// running. Roots not chosen in `which` keep their state: HiddenPages passes `ugui = false, root =
// true` and so reaches the page root without its parent.
void UIManager::SetUIRootCanvasActive(bool active, const UIRoots& which) {
    auto set = [active](const Ref<Node>& node, bool wanted) {
        if (!wanted || !node)
            return;
        // The group is added the first time a root is hidden or shown this way, and used again
        // afterwards.
        auto group = node->GetOrAdd<engine::CanvasGroup>();
        group->SetAlpha(active ? 1 : 0);
        group->SetBlocksPointers(active);
    };
    set(mRootNodeUGUI ? mRootNodeUGUI->Parent() : Ref<Node>(), which.ugui);
    set(mRootNodeUGUI, which.root);
    set(mRootNodePopLayer, which.pop);
    set(mRootNodeGuideLayer, which.guide);
    set(mRootNodeSystemLayer, which.system);
}

} // namespace brask::uikit
