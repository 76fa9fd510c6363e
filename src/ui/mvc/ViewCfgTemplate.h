// ViewCfgTemplate: where a view's template is and where its page is put.
#pragma once

// The four UI roots, as views name them.
struct UILayer {
    static constexpr const char* Default = "Default";
    static constexpr const char* Popup = "PopLayer";
    static constexpr const char* Guide = "Guide";
    static constexpr const char* System = "System";
};

// The sorting layers of canvases, lowest first.
struct UISortLayerEnum {
    static constexpr const char* SortLayer1 = "Default";
    static constexpr const char* SortLayer2 = "UILayer2";
    static constexpr const char* SortLayer3 = "UILayer3";
    static constexpr const char* SortLayer4 = "UILayerTop";
};

// What stays away while a page shows. Pages: all but the hub's tabs.
enum class Covers { Nothing, Pages };

namespace brask::uikit {

struct ViewCfgTemplate {
    std::string mPrefabPath;
    bool mIsChildView = false; // gets no holder of its own
    std::string mRootNodeLayer = UILayer::Default;
    std::string strCameraLayer = "UI"; // the layer of the page's nodes
    bool mIsCanvas = true;
    std::string mCanvasSortLayer = UISortLayerEnum::SortLayer1;
    bool mIsMainUI = false;
    Covers mCovers = Covers::Nothing;

    void Release();
};

} // namespace brask::uikit
