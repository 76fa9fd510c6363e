// HiddenPages: a token for whoever needs room. What showed when it was taken shows again, at its old place, once nobody
// holds one over it, unless its owner has hidden it meanwhile. Whoever shows a page himself gets it at once.
//
//   tabs_.HideTabs(); // the post takes the whole screen
//   tabs_.Show();     // it closes; with its owner at the latest
#pragma once

#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/IView.h"

namespace brask::uikit {
class BaseView;
}

class HiddenPages {
public:
    HiddenPages() = default;
    HiddenPages(const HiddenPages&) = delete;
    HiddenPages& operator=(const HiddenPages&) = delete;
    ~HiddenPages() { Show(); }

    void Hide(std::initializer_list<EnumUIView> but =
                  {}); // all pages but these and what passes by itself
    void HideOne(EnumUIView page);
    void HideTabs();                 // the hub's
    void HideButtons();              // the lowest layer, which goes on: a room's buttons
    void HideControlsIf(bool hides); // pedals and keys: a room's panels open below them
    void Show();

    // The pages that Hide would take.
    static std::vector<Ref<brask::uikit::BaseView>> Others(std::initializer_list<EnumUIView> but);

private:
    std::vector<Ref<brask::uikit::BaseView>> pages_;
    Ref<Node> buttons_; // their layer
};
