// PageDescriptionView: the bubble of PageDescriptionController, beside what it is about. UIPageDescription is its content.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
struct PageDescriptionData;

class UIPageDescription final : public Behaviour {
    DESCRIBED(UIPageDescription)

    void ShowAllList(const PageDescriptionData& about); // nothing new while it is about the same

    // Beside the element, or above or below it, towards the middle of the screen, which is 0. `at` is the element's.
    static Vector2 PlaneWidthHeight(Vector2 plane, Vector2 element, Vector2 bubble, Vector2 at);

protected:
    void PerFrame() override;

private:
    void SetShow(const PageDescriptionData& about);
    Vector2 Place() const;
    void EnterFun();
    void ExitFun();
    void Hide();

    // From the template.
    Ref<Node> mPop, mposImg; // the bubble, and a dot on the element
    Ref<engine::Picture> micon;
    Ref<engine::Label> mtitle, mdes;

    Ref<Node> mCurRect;
    engine::Tween t1;
};

class PageDescriptionView final : public brask::uikit::BaseView {
    DESCRIBED(PageDescriptionView)
    PageDescriptionView()
        : BaseView({.mPrefabPath = "PageDescription/UIPageDescription",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void ShowAllList(const PageDescriptionData& about);
};
