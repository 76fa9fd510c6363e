// UIManager: makes views from their ids, has their templates loaded, and knows the four UI roots.
//
//   UIManager::Open(mView, EnumUIView::ShopView);
//   UIManager::Close(mView);
//
// Not in use yet: SetRootNodeCanvasRenderMode.
#pragma once

#include "ui/mvc/IView.h"
#include "ui/mvc/ViewCfgTemplate.h"

namespace engine {
class Camera;
}

// The layers of nodes that UI uses.
struct UILayerNameDefine {
    static constexpr const char* UI2D = "UI";
    static constexpr const char* UI3D = "3DUI";
    static constexpr const char* UISpecial = "UISpecial";
    static constexpr const char* UINotRender = "UINotRender";
    static constexpr const char* UIModel = "UIModel";
    static constexpr int INT_UI2D = engine::Layers::UI;
};

namespace brask::uikit {

class BaseView;

// `ugui` holds the pages of `root` and whatever else lies there.
struct UIRoots {
    bool ugui = true, root = false, pop = false, guide = false, system = false;
};

class UIManager final : public Object {
    DESCRIBED(UIManager)
    UIManager();

    static Ref<UIManager> Inst();

    // Shows the view that `view` holds, in front of its layer, whoever has hidden it; without one it makes it. True
    // when it is new.
    template <class V>
    static bool Open(Ref<V>& view, EnumId viewId) {
        if (view) {
            BringBack(view);
            return false;
        }
        view = Inst()->PushView(viewId).template As<V>();
        return bool(view);
    }
    template <class V>
    static void Close(Ref<V>& view) { // none: nothing happens
        Inst()->CloseView(std::exchange(view, nullptr));
    }

    // Every call makes a new view, which is shown when this returns. None when there is no class
    // for the id; a view without its template never shows.
    Ref<IView> PushView(EnumId viewId);
    // Under a parent view, or under a node, or both.
    Ref<IView> CreateAndAddChildView(EnumId childViewId, const Ref<IView>& ParentView,
                                     const Ref<Node>& parentNode = {});
    void PopView(const Ref<IView>& view);
    void CloseView(const Ref<IView>& view);

    Ref<Node> FindRootCanvasNode(const std::string& layerName) const; // see UILayer
    // Of the node and all active ones below it.
    void SetLayerName(const Ref<Node>& go, const std::string& layerName);
    void SetLayerName(const Ref<Node>& go, int intLayer); // below 0: "UI"

    Vector2 GetCanvasTransSize() const;
    void SetRootNodeCanvasRenderMode();
    void SetRootCanvasScaler(bool isLandscape);
    void SetUIRootActive(bool Active1, bool Active2, bool Active3, bool Active4);
    // Shows or hides whole roots while everything in them goes on.
    void SetUIRootCanvasActive(bool active, const UIRoots& which = {});

private:
    Ref<BaseView> CreateView(int viewId) const;
    // Loads the page and has it shown before it returns. Without its template, or when that fails,
    // the view ends.
    static void Load(const Ref<BaseView>& view, const std::function<void(const Ref<Node>&)>& show);
    static void BringBack(const Ref<IView>& view);

    static inline Ref<UIManager> mInst;
    Ref<Node> mRootNodeUGUI;
    Ref<Node> mRootNodePopLayer;
    Ref<Node> mRootNodeGuideLayer;
    Ref<Node> mRootNodeSystemLayer;
    Ref<Node> UICamera; // the node "Camera" beside the roots
};

} // namespace brask::uikit
