/*
 * Lets the user pick one friend and tells whoever listens to GiftVipMaster. The controller opens
 * the page on a message and passes on who is chosen beforehand. The choice itself lives in
 * FindFriendsList; the view reads it from there whenever the list reports a change, and again on
 * confirming. Both Back and Confirm close the page through the same message.
 */
#include "social/friends/FindFriendsController.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "social/friends/FindFriendsList.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FindFriendsView, brask::uikit::BaseView)
DESCRIBE(FindFriendsController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using engine::Button;

// -- The page ------------------------------------------------------------------------------------------------------

Ref<FindFriendsList> FindFriendsView::People() const {
    return mFrameObj->FindDeep("Scroll")->Get<FindFriendsList>();
}

void FindFriendsView::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->FindDeep("Back")->Get<Button>()->clicked.Add(
        {this, [this] { SendMessage(GameCustomEvent::FindFriendsView_Close); }});
    mFrameObj->FindDeep("confirm_but")
        ->Get<Button>()
        ->clicked.Add({this, &FindFriendsView::Confirm});
    mFrameObj->FindDeep("search")->Get<engine::InputField>()->ended.Add(
        {People(), &FindFriendsList::Search});
    // The list reports later changes only, so ShowChosen is called once by hand to set the
    // button's first state.
    People()->changed.Add({this, &FindFriendsView::ShowChosen});
    ShowChosen();
}

void FindFriendsView::SetData(const std::string& chosen) { People()->Choose(chosen); }

void FindFriendsView::ShowChosen() {
    auto chosen = People()->Chosen();
    auto confirm = mFrameObj->FindDeep("confirm_but");
    // Goes by the friend's record, not the id. Somebody chosen beforehand leaves the button off
    // until the page of friends with their row has loaded.
    confirm->Get<Button>()->SetInteractable(bool(chosen));
    confirm->GetBelow<engine::Label>(Inactive::Include)
        ->SetText(chosen ? Format(Translated("送给{0}"), engine::PeersText(chosen->nickname))
                         : Translated("选择一位好友"));
}

void FindFriendsView::Confirm() {
    // The listeners get the record before the page is asked to close. With nobody chosen it just
    // closes.
    if (auto chosen = People()->Chosen())
        Watcher::Dispatch(FindFriendsController::GiftVipMaster, chosen);
    SendMessage(GameCustomEvent::FindFriendsView_Close);
}

// -- When it is open -----------------------------------------------------------------------------------------------

void FindFriendsController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::FindFriendsView_Open, {this, &FindFriendsController::OpenView});
    BindMsg(GameCustomEvent::FindFriendsView_Close, {this, &FindFriendsController::Close});
}

void FindFriendsController::OpenView(const Any& chosen) {
    // Comes first, because SetData below needs the opened page in view.
    UIManager::Open(view, EnumUIView::FindFriendsView);
    auto ids = chosen.TryAs<List<Text>>().value_or(List<Text>());
    // The last id counts: a list of "7" and "9" chooses "9". A message with anything but a list of
    // texts chooses nobody.
    view->SetData(ids.empty() ? "" : std::string(ids.back()));
}

void FindFriendsController::Close() { UIManager::Close(view); }
