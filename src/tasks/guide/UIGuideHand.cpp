/*
 * Keeps pointing hands over controls of other pages. A message with a control makes the controller
 * push the page if it isn't there, and the page copies its sample hand for that control. Each hand
 * then follows its control frame by frame and destroys itself once the control is gone. Closing
 * the page, by message or at the end of the newbie guide, ends them all.
 */
#include "tasks/guide/UIGuideHand.h"

#include "core/events/MessageTypes.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIGuideHand_Hand, Behaviour, FIELDS(mMask))
DESCRIBE(UIGuideHand, Behaviour, FIELDS(mHand))
DESCRIBE(GuideHandView, brask::uikit::BaseView)
DESCRIBE(GuideHandController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- Hands -----------------------------------------------------------------------------------------------------------

PerWorld<Ref<UIGuideHand_Hand>> UIGuideHand_Hand::instance_;

void UIGuideHand_Hand::Created() {
    *instance_ = this;
    ShowMask(false);
}

void UIGuideHand_Hand::ShowMask(bool show) { mMask->SetActive(show); }

static bool CanBeSeen(const Node& control) {
    return control.IsActive() && engine::CanvasGroup::At(control).alpha > 0;
}

static Vector3 Centre(const Node& control) {
    // A rectangle's origin need not be its middle, so the centre of its area is taken; a node
    // without a rectangle is pointed at by its origin.
    Vector2 centre = control.HasRectangle() ? control.Rectangle().Area().Centre() : Vector2();
    return control.PointToWorld({centre.x, centre.y, 0});
}

bool UIGuideHand_Hand::IsSeen() const { return Get<engine::CanvasGroup>()->Alpha() > 0; }

// Runs late in the frame, so the hand lands where its control has moved to.
void UIGuideHand_Hand::LateFrame() {
    if (!mGuideParent)
        return Destroy(Ref<Node>(&ThisNode()));
    ThisNode().SetPosition(Centre(*mGuideParent));
    // Only the alpha changes: a hand that was switched off would get no more frames and couldn't
    // come back with its control.
    Get<engine::CanvasGroup>()->SetAlpha(CanBeSeen(*mGuideParent) ? 1 : 0);
}

void UIGuideHand::OnShowData(const Ref<Node>& control) {
    // A control that already has a hand keeps it and gets no second one.
    for (const auto& hand : ThisNode().GetAllBelow<UIGuideHand_Hand>())
        if (hand->Control() == control)
            return;
    auto hand = mHand->Copy(&ThisNode());
    hand->SetActive(true);
    hand->Get<UIGuideHand_Hand>()->PointAt(control);
}

// -- Their page ------------------------------------------------------------------------------------------------------

void GuideHandView::ShowAllData(const Ref<Node>& control) {
    if (mFrameObj)
        mFrameObj->Get<UIGuideHand>()->OnShowData(control);
}

void GuideHandController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_GuideHand_VIEW, {this, &GuideHandController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_GuideHand_VIEW, {this, &GuideHandController::OnCloseView});
    Watcher::On(MessageTypes::NewbieGuide_GuideEnd, {this, &GuideHandController::OnCloseView});
}

void GuideHandController::OnOpenView(const Any& control) {
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::GuideHandView).As<GuideHandView>();
    if (mView)
        mView->ShowAllData(control.As<Ref<Node>>());
}

void GuideHandController::OnCloseView() { UIManager::Close(mView); }
