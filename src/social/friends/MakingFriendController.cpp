/*
 * Runs a popup where the user's fans and the results of a search take turns. The controller opens
 * and closes the view on messages, and the view's text field decides which of its two PeopleLists
 * is in sight. Init has to come before the view is created, because the Back button binds to the
 * instance that Init sets.
 */
#include "social/friends/MakingFriendController.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "social/friends/PeopleList.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MakingFriendDataModel, brask::uikit::BaseModel)
DESCRIBE(MakingFriendView, brask::uikit::BaseView)
DESCRIBE(MakingFriendController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void MakingFriendView::OnCreate() {
    BaseView::OnCreate();
    auto button = [this](const char* name) {
        return mFrameObj->FindDeep(name)->Get<engine::Button>();
    };
    button("Back")->clicked.Add(
        {MakingFriendController::Instance(), &MakingFriendController::Close});
    button("scan")->clicked.Add([] { ::SendMessage(GameCustomEvent::QRCodeScanView); });
    button("QR")->clicked.Add([] { ::SendMessage(GameCustomEvent::MyQRCodeView); });
    mFrameObj->FindDeep("InputField")
        ->Get<engine::InputField>()
        ->changed.Add({this, &MakingFriendView::OnType});
}

// Starts the fans list over on activation, not just once in OnCreate.
void MakingFriendView::OnActive() {
    BaseView::OnActive();
    mFrameObj->FindDeep("FansList")->Get<PeopleList>()->Show(PeopleList::Fans, OwnId());
}

void MakingFriendView::OnType(const std::string& text) {
    // Just one list is active at a time: typing "ab" hides the fans and searches, and clearing the
    // field brings them back without another Show.
    mFrameObj->FindDeep("FansList")->SetActive(text.empty());
    auto found = mFrameObj->FindDeep("SearchList");
    found->SetActive(!text.empty());
    if (!text.empty())
        found->Get<PeopleList>()->Search(text);
}

void MakingFriendController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::MakingFriendView, {this, &MakingFriendController::OnOpen});
    // A scene jump closes the page just as the Back button does.
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &MakingFriendController::Close});
}
void MakingFriendController::OnOpen() {
    UIManager::Open(makingFriendView, EnumUIView::MakingFriendView);
}
void MakingFriendController::Close() { UIManager::Close(makingFriendView); }
