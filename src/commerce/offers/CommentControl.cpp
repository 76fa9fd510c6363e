/*
 * Asks for a rating and keeps in mind that the user has been to the store. A message opens the
 * page; its main button goes to the store and comes back through OnReviewed, the others send
 * Close_CommentView. Once google_star is 1 the page doesn't open any more. Openings that nobody
 * tapped for must first pass Unasked.
 */
#include "commerce/offers/CommentControl.h"

#include "commerce/dialog/WhenElsewhere.h"
#include "commerce/offers/Unasked.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "platform/StoreInAppReview.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommentControl, brask::uikit::BaseController)
DESCRIBE(CommentView, brask::uikit::BaseView)

using brask::uikit::UIManager;

static void CommentTaEvent(const char* what) {
    PalluPlatformSDK::GetInstance()->TaEvent("Comment", Json::Object({{"openComment", what}}));
}

void CommentControl::Init() {
    BaseController::Init();
    _inst = this;
    BindMsg(GameCustomEvent::Open_CommentView, {this, &CommentControl::open_CommentView});
    BindMsg(GameCustomEvent::Close_CommentView, {this, &CommentControl::hide_CommentView});
    Unasked::GoWithHub({this, &CommentControl::hide_CommentView});
    WhenElsewhere(this, {this, &CommentControl::hide_CommentView});
}

bool CommentControl::isGp() { return MainAccountData::Instance()->google_star == 1; }

void CommentControl::open_CommentView(const Any& tapped) {
    const bool isTapped = tapped.As<int>() == 1;
    // Whoever has rated gets a word of thanks for a tap, and nothing at all when the page would
    // have come by itself.
    if (isGp())
        return isTapped ? Toast("你已经评过分了，谢谢") : void();
    // A tap goes straight to the page. Only an opening by itself needs leave, and is reported with
    // Came.
    if (!isTapped) {
        if (!Unasked::MayShow(EnumUIView::CommentView))
            return;
        Unasked::Came(EnumUIView::CommentView);
    }
    UIManager::Open(commentView, EnumUIView::CommentView);
    CommentTaEvent("好评界面展示成功");
}

void CommentControl::hide_CommentView() {
    // This also runs when no page is open, such as on a message from elsewhere, and then there is
    // nothing to report.
    if (commentView)
        Unasked::Went(EnumUIView::CommentView);
    UIManager::Close(commentView);
}

// The store doesn't tell what the user did there: to have been there counts.
void CommentControl::OnReviewed(bool isDone) {
    // The mark is set here at once, so isGp holds without waiting for the server, whose answer is
    // ignored either way. If it isn't done, the mark stays as it was and the page may come again.
    if (isDone) {
        MainAccountData::Instance()->google_star = 1;
        SharedCall::Ask(PROTOCOLS::userGoogleStar, {}, &SharedCall::Ignore, &SharedCall::Ignore,
                        Asking::Quiet);
    }
    hide_CommentView();
}

// -- The page --------------------------------------------------------------------------------------------------------

void CommentView::OnCreate() {
    BaseView::OnCreate();
    // Ties a button to a method by the name of its node in the template. A node renamed there
    // isn't noticed until the page is created.
    auto onTap = [this](const char* name, void (CommentView::*answer)()) {
        Frame()->FindDeep(name)->Get<engine::Button>()->clicked.Add({this, answer});
    };
    onTap("JoinBtn", &CommentView::openGp);
    onTap("BackBtn", &CommentView::backBtnFun);
    onTap("Behind", &CommentView::backBtnFun);
}

// The button stays busy for good, which stops a second tap: OnReviewed closes the page whatever
// the outcome. The controller gets the answer, as it outlasts the page.
void CommentView::openGp() {
    Frame()->FindDeep("JoinBtn")->Get<engine::Button>()->SetBusy(true);
    StoreInAppReview::GetInstance()->Ask({CommentControl::Instance(), &CommentControl::OnReviewed});
}

void CommentView::backBtnFun() {
    SendMessage(GameCustomEvent::Close_CommentView);
    // Told only here, so a page that closes for another reason isn't counted as closed by the
    // user.
    CommentTaEvent("好评界面关闭");
}
