// UIGuideHand: hands that point at buttons of any page, each while its button can be seen. GuideHandController opens it:
//
//   SendMessage(GameCustomEvent::OPEN_GuideHand_VIEW, button); // a Ref<Node>
//   SendMessage(GameCustomEvent::CLOSE_GuideHand_VIEW);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UIGuideHand_Hand final : public Behaviour {
    DESCRIBED(UIGuideHand_Hand)

    void PointAt(const Ref<Node>& control) { mGuideParent = control; }
    const Ref<Node>& Control() const { return mGuideParent; } // none once it has gone
    bool IsSeen() const;                                      // else its control is hidden
    void ShowMask(bool show);

    static Ref<UIGuideHand_Hand> Instance() { return *instance_; } // the newest

    Ref<Node> mMask; // around the control

protected:
    void Created() override;
    void LateFrame() override;

private:
    static PerWorld<Ref<UIGuideHand_Hand>> instance_;
    Ref<Node> mGuideParent;
};

class UIGuideHand final : public Behaviour {
    DESCRIBED(UIGuideHand)
    void OnShowData(const Ref<Node>& control); // one hand for each
    Ref<Node> mHand;                           // the hands are copies of it

protected:
    void Created() override { mHand->SetActive(false); }
};

class GuideHandView final : public brask::uikit::BaseView {
    DESCRIBED(GuideHandView)
    GuideHandView()
        : BaseView({.mPrefabPath = "GuideHand/UIGuideHand",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
    void ShowAllData(const Ref<Node>& control);
};

class GuideHandController final : public brask::uikit::BaseController {
    DESCRIBED(GuideHandController)
    void Init() override;

private:
    void OnOpenView(const Any& control);
    void OnCloseView();

    Ref<GuideHandView> mView;
};
