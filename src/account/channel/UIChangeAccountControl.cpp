/*
 * Takes a user out of an account and prepares the phone for the next one. Logout and Bind ask the
 * platform while taps are blocked, and the answer or a timeout lifts the block. EndAccount leaves
 * team and room, closes the link, wipes the preferences and starts the client anew, or opens the
 * login page if that isn't possible. Two preferences connect one sign-in with the next: one makes
 * the client ask how to sign in, the other shows TakePhone that somebody else has come.
 */
#include "account/channel/UIChangeAccountControl.h"

#include "account/channel/UIChangeAccountView.h"
#include "account/link/ReconnectController.h"
#include "config/PhoneKeys.h"
#include "config/StartSwitches.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/files/Preferences.h"
#include "engine/scene/Frame.h"
#include "hub/team/PlayMateManager.h"
#include "platform/PalluPlatformSDK.h"
#include "platform/Program.h"
#include "room/RoomSync.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

DESCRIBE(UIChangeAccountControl, brask::uikit::BaseController)

using brask::uikit::Emvc;
using brask::uikit::UIManager;

void UIChangeAccountControl::Init() {
    BaseController::Init();
    _inst = this;
    BindMsg(GameCustomEvent::Open_ChangeAccountView,
            {this, &UIChangeAccountControl::open_ChangeAccountView});
    BindMsg(GameCustomEvent::Close_ChangeAccountView,
            {this, &UIChangeAccountControl::hide_ChangeAccountView});
}

void UIChangeAccountControl::open_ChangeAccountView(const Any& mode) {
    // A message without a mode opens nothing.
    if (!mode)
        return Log::Error("未设置类型!!!");
    UIManager::Open(changeAccountView, EnumUIView::UIChangeAccountView);
    // Only after Open, since SetMode works on the nodes of the view.
    changeAccountView->SetMode(mode.As<LoginFun>());
}

void UIChangeAccountControl::CloseView() { UIManager::Close(changeAccountView); }

// -- Leaving an account --------------------------------------------------------------------------------

// Some platforms never tell that their page was closed.
void UIChangeAccountControl::AwaitPlatform() {
    constexpr float Patience = 10; // seconds
    busy_.Set(true);
    // The timer of an earlier request would lift the block before this one has had its 10 seconds.
    patience_.Kill();
    patience_ = engine::CallLater(this, Patience, {this, &UIChangeAccountControl::EndAwaiting});
}
// Runs for each answer and for the timeout, so twice if the answer comes late. The timeout only
// lifts the block: a late answer still does its work.
void UIChangeAccountControl::EndAwaiting() {
    patience_.Kill();
    busy_.Set(false);
}

void UIChangeAccountControl::Logout() {
    if (!StartSwitches::Now().IsOfficialLogin)
        return EndAccount();
    AwaitPlatform();
    PalluPlatformSDK::GetInstance()->Logout({this, &UIChangeAccountControl::EndAccount},
                                            {this, &UIChangeAccountControl::LogoutFailed});
}

bool UIChangeAccountControl::IsBound() {
    // An id is compared instead of a plain yes, so that the binding of one user doesn't count for
    // another on the same phone.
    return GameTool::GetString(PhoneKeys::BoundGuest) == OwnId();
}

void UIChangeAccountControl::Bind() {
    auto bound = [this] {
        EndAwaiting();
        GameTool::SetString(PhoneKeys::BoundGuest, OwnId());
        Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, nullptr);
        CustomUtils::BobAlter("绑定成功");
    };
    auto failed = [this](const Shared<tolvasdk::ErrorMsg>& error) {
        EndAwaiting();
        Log::Info(error->errMsg);
        CustomUtils::BobAlter("绑定失败");
    };
    AwaitPlatform();
    // The first two callbacks end the binding. The other two are those of Logout, so a logout
    // reported during the upgrade is handled in the same way.
    PalluPlatformSDK::GetInstance()->GuestUpgrade({this, bound}, {this, failed},
                                                  {this, &UIChangeAccountControl::EndAccount},
                                                  {this, &UIChangeAccountControl::LogoutFailed});
}

static void ForgetUser(std::vector<std::string_view> kept) {
    // What isn't named is deleted. A new key that belongs to the phone and not to the user has to
    // be in PhoneKeys::All, or it is lost with the user.
    kept.insert(kept.end(), std::begin(PhoneKeys::All), std::end(PhoneKeys::All));
    engine::Preferences::Default().DeleteAllBut(kept);
}

// LastUser holds the id of whoever signed in last. HadAccount counts by being there; its value
// isn't read.
constexpr const char *LastUser = "last user", *HadAccount = "had account";
static PerWorld<bool> hasAsked;

void UIChangeAccountControl::AskHowToSignIn() { GameTool::SetString(HadAccount, "1"); }
bool UIChangeAccountControl::MustAskHowToSignIn() {
    // The exchange comes first, so the first call uses up the question even if the key is missing.
    return !std::exchange(*hasAsked, true) && GameTool::HasKey(HadAccount);
}

void UIChangeAccountControl::TakePhone() {
    const std::string before = GameTool::GetString(LastUser);
    // Needs the id of the new user, so the login must be done. If "7" is stored and "9" signs in,
    // all but the kept keys go; if "7" comes back, or nothing is stored, nothing is removed.
    if (!before.empty() && before != OwnId()) // keeps what the new login has stored already
        ForgetUser({"localcode", "token", "userInfo", "Login_Read_PhoneNumber", "QUIB_YINSI"});
    GameTool::DeleteTheKey(HadAccount);
    GameTool::SetString(LastUser, OwnId());
}

// Everything that is stored of the user, and every page that shows something; all else goes with the new start.
void UIChangeAccountControl::EndAccount() {
    EndAwaiting();
    engine::TellPause(true); // keeps unsaved work, as when the phone ends the client
    // Team and room are left while link and account are still there; ForgetLink and the wipe come
    // after.
    if (auto teams = PlayMateManager::GetInstance(); teams->GetTeamInfo())
        teams->TeamLeaveRequest(OwnId()); // the team mustn't count on them any more
    if (auto room = RoomSync::GetInstance(); room->IsInRoom() || room->room_Data())
        room->RoomLevel(); // the others mustn't see them there any more
    ReconnectController::ForgetLink();
    ForgetUser({});
    // Set after the wipe, which would take the mark with it unless PhoneKeys::All names it.
    AskHowToSignIn();
    // If the client can't start anew, the rest does it by hand: clearing hasAsked lets the
    // question come again in this run, then the pages go and the login opens.
    if (Program::StartAnew())
        return; // pages end with the client: closed one by one they would drop unsaved work
    *hasAsked = false;
    Emvc::Inst()->ViewMgr()->PopAllView(true);
    CloseView();
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_VIEW);
    SendMessage(GameCustomEvent::OPEN_LOGIN_VIEW);
}

void UIChangeAccountControl::LogoutFailed() {
    // Nothing has been removed yet, so the user simply stays in the account.
    EndAwaiting();
    CustomUtils::BobAlter("退出失败");
    CloseView();
}
