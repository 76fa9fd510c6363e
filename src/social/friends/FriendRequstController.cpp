/*
 * Turns a scanned QR code into a page for sending a friend request. The controller takes the code
 * from a message and has the proxy ask the server whose it is; when the person arrives, it opens
 * the page and fills it in. The page sends what stands in its two fields and closes once the
 * request has gone through. MasterRefresh must run before Send, which reads master unchecked.
 */
#include "social/friends/FriendRequstController.h"

#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(FriendRequstDataModel, brask::uikit::BaseModel)
DESCRIBE(FriendRequstProxy, brask::uikit::BaseProxy)
DESCRIBE(FriendRequstView, brask::uikit::BaseView)
DESCRIBE(FriendRequstController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using engine::Button, engine::InputField, engine::Label;

void FriendRequstProxy::QrCodeToUserInfo(const std::string& code,
                                         const Callback<Shared<MasterData>>& act) {
    // A failure is ignored here, so for a code that the server refuses no page opens.
    SharedCall::Ask(PROTOCOLS::qcodeDiscern, {{"qcode_str", code}},
                    SharedCall::Read("user_info", act), &SharedCall::Ignore);
}

// -- The page ------------------------------------------------------------------------------------------------------

void FriendRequstView::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->FindDeep("Behind")->Get<Button>()->clicked.Add({this, &FriendRequstView::Leave});
    mFrameObj->FindDeep("SendButton")->Get<Button>()->clicked.Add({this, &FriendRequstView::Send});
}
void FriendRequstView::Leave() { UIManager::Inst()->CloseView(this); }

void FriendRequstView::MasterRefresh(const Shared<MasterData>& masterData) {
    master = masterData;
    auto photo = mFrameObj->FindDeep("photo")->Get<engine::Picture>();
    PictureLoader::ShowHead(photo, master->avatar, master->user_id);
    mFrameObj->FindDeep("Nmae")->Get<Label>()->SetText(engine::PeersText(master->nickname));
    mFrameObj->FindDeep("Id")->Get<Label>()->SetText("ID " + std::string(master->user_id));
    // Both fields start with a suggestion: the user's own nickname for who is asking, and the
    // other's nickname for the remark. The user may change either.
    mFrameObj->FindDeep("who")->GetBelow<InputField>()->SetText(
        MainAccountData::Instance()->userBase->nickname);
    mFrameObj->FindDeep("remark")->GetBelow<InputField>()->SetText(master->nickname);
}

void FriendRequstView::Send() {
    // Runs as the callback of the request, not on the tap. Until then the page stays open with
    // what was typed.
    auto sent = [this](int) {
        Toast("发送成功");
        Leave();
    };
    // Reads the fields at the moment of the tap, so changes to the suggested names are sent.
    MakingFriendProxy::FriendRequst(master->user_id,
                                    mFrameObj->FindDeep("who")->GetBelow<InputField>()->Text(),
                                    mFrameObj->FindDeep("remark")->GetBelow<InputField>()->Text(),
                                    MakingFriendProxy::Requests, {this, sent});
}

// -- When it opens -------------------------------------------------------------------------------------------------

void FriendRequstController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::FriendRequstView, {this, &FriendRequstController::OnOpen});
}

void FriendRequstController::OnOpen(const Any& code) {
    // The message has to carry the code as a string. Unlike the pages that use TryAs, there is no
    // value to fall back on.
    FriendRequstProxy::QrCodeToUserInfo(code.As<std::string>(),
                                        {this, &FriendRequstController::Show});
}

void FriendRequstController::Show(const Shared<MasterData>& person) {
    // Opening comes first, because MasterRefresh fills nodes of the opened page. As the person is
    // known by now, the page is filled right after it opens.
    UIManager::Open(friendRequstView, EnumUIView::FriendRequstView);
    friendRequstView->MasterRefresh(person);
}
