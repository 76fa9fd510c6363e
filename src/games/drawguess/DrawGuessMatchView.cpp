/*
 * Sets up the draw-and-guess page and links it to its UIDrawGuessMatch: OnCreate looks the
 * component up, OnActive hands it the view, and OnDestroy lets go of it. The Back button only
 * sends the close message; the controller answers by closing the view.
 */
#include "games/drawguess/DrawGuessMatchView.h"

#include "engine/controls/Button.h"
#include "games/drawguess/UIDrawGuessMatch.h"

DESCRIBE(DrawGuessMatchView, brask::uikit::BaseView)

void DrawGuessMatchView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    Log::Error("DrawGuessMatchView ParseViewCfgData");
    mViewCfgData.mPrefabPath = "MyMessage/UIDrawGuessMatch";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

void DrawGuessMatchView::OnInit() {
    BaseView::OnInit();
    Log::Error("DrawGuessMatchView OnInit");
}
void DrawGuessMatchView::OnCreate() {
    BaseView::OnCreate();
    Log::Error("DrawGuessMatchView OnCreate");
    mUI = mFrameObj->Get<UIDrawGuessMatch>();
    mFrameObj->FindDeep("Back")->Get<engine::Button>()->clicked.Add(
        {this, &DrawGuessMatchView::OnHide});
}
void DrawGuessMatchView::OnActive() {
    BaseView::OnActive();
    Log::Error("DrawGuessMatchView OnActive");
    // Skipped when the frame had no UIDrawGuessMatch.
    if (mUI)
        mUI->OnShow(this);
}
void DrawGuessMatchView::OnDestroy() {
    Log::Error("DrawGuessMatchView OnDestroy");
    // Emptying mUI first means that the component is told to hide at most once.
    if (auto page = std::exchange(mUI, nullptr))
        page->OnHide();
    BaseView::OnDestroy();
}

void DrawGuessMatchView::OnHide() { SendMessage(GameCustomEvent::CLOSE_DrawGuessMatch_VIEW); }
