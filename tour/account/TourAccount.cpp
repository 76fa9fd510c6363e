// The tour through signing in: with a phone, from the stored account and as a guest; and through the
// panels about the user.
#include "account/channel/UIChangeAccountControl.h"
#include "account/panels/NotificationSet.h"
#include "app/BGK.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "scene/LoadController.h"
#include "tour/Tour.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

using brask::BGK;
using brask::uikit::Emvc;
using engine::Device;

// As before any login of this run.
static void Forget() {
    // ExpectSignedIn reads a null account as not signed in; without this line its wait would end
    // at once on the account of the last login.
    MainAccountData::Instance() = nullptr;
    LoadController::GetInstance()->CloseView();
    Emvc::Inst()->ViewMgr()->PopAllView(true); // new users are asked for their looks
}

// Waits for the account to be set, not for a view, so it serves each way of signing in. The word
// in how goes into both the failure text and the picture's name, as in signed-in-by-phone, so each
// call needs a word of its own.
static void ExpectSignedIn(Tour& tour, const std::string& how) {
    tour.Until([] { return bool(MainAccountData::Instance()); },
               "signing in " + how + " doesn't work");
    tour.Wait(0.7);
    tour.Expect(engine::Scene::Current().Name() == "Game", "the main scene doesn't come");
    tour.Picture("signed-in-" + how);
}

// Leaves the screen upright again; the last second lets it turn back before the caller taps
// anything.
static void PictureWide(Tour& tour, const std::string& name) {
    LandScapeChange::ScreenOrientation(true);
    tour.Picture(name);
    LandScapeChange::ScreenOrientation(false);
    tour.Wait(1);
}

// Goes through the wrong inputs first, since the right code ends the login view: no number, then
// the four digits 1380, then a full number with a wrong code.
static void SignInByPhone(Tour& tour) {
    SendMessage(GameCustomEvent::OPEN_LOGIN_VIEW);
    tour.Arrive("UILogin");
    tour.Picture("sign-in");
    PictureWide(tour, "sign-in-wide");
    tour.Tap("phoneLogin");
    tour.Tap("passwordInput");
    tour.Type("secret");
    tour.Picture("password");
    tour.Tap("verifycodeBtn");
    tour.Tap("SendCodeBtn");
    tour.Expect(bool(Node::FindInWorld("phoneNotice")), "nobody says what a number looks like");
    tour.Picture("empty-field");
    tour.Tap("phoneInput");
    tour.Type("1380");
    tour.Tap("SendCodeBtn");
    tour.Picture("no-phone-number");
    tour.Tap("phoneInput");
    // These digits follow the 1380 already in the field, which makes 13800138000, eleven digits in
    // all.
    tour.Type("0138000");
    tour.Tap("SendCodeBtn");
    tour.Arrive("VerifyCode");
    tour.Picture("code");
    tour.Type("4321");
    tour.Arrive("wrongCode");
    tour.Picture("wrong-code");
    tour.Type("1234");
    ExpectSignedIn(tour, "by-phone");
}

// The id is read before Forget, which sets the account to null. No tap follows the message, so the
// login has to go through by itself with what the phone login stored.
static void SignInAgain(Tour& tour) {
    std::string user = OwnId();
    Forget();
    SendMessage(GameCustomEvent::OPEN_LOGIN_VIEW);
    ExpectSignedIn(tour, "again");
    tour.Expect(OwnId() == user, "somebody else signs in");
}

// What goes wrong with the login from now on; see localserver/Trouble.h.
static void MakeTrouble(const std::string& trouble) {
    // The address is that of the login with /api/ turned into /trouble/. SendAndWait holds the
    // tour until the answer is there, so the next login can't overtake the trouble.
    engine::WebRequest::Make(
        "POST", engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") + PROTOCOLS::Login, trouble,
        "application/x-www-form-urlencoded")
        ->SendAndWait();
}

// Needs the stored account, as SignInAgain does. The trouble is set before the view opens, because
// the login starts with it, and set anew before Again is tapped, so that the second attempt goes
// out under the new setting.
static void SignInSlowly(Tour& tour) {
    Forget();
    MakeTrouble("delay=60");
    SendMessage(GameCustomEvent::OPEN_LOGIN_VIEW);
    tour.Wait(3);
    tour.Picture("signing-in");
    tour.Arrive("SignInQuestion", 60);
    tour.Picture("it-takes-long");
    MakeTrouble("");
    tour.Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Again");
    ExpectSignedIn(tour, "in-the-end");
}

// The platform fails at first, so that its screen can be seen.
static void SignInAsGuest(Tour& tour) {
    Forget();
    // With this set, the same message brings UIChannelLogin instead of UILogin. TourAccount takes
    // it back at the very end.
    BGK::Instance()->IsOfficialLogin = true;
    // Shared and captured by value, because the handler stays registered after this function has
    // returned. It also lets the tour turn failure into success between two taps.
    auto works = std::make_shared<bool>(false);
    Device::OnCall("requestLogin", [works](const auto&) {
        Device::Tell("PalluPlatformSDK", *works ? "onLoginSuccess" : "onLoginFailed",
                     R"({"uid": "7", "open_id": "guest-7", "is_guest": 1})");
        return Json();
    });
    SendMessage(GameCustomEvent::OPEN_LOGIN_VIEW);
    tour.Arrive("UIChannelLogin");
    tour.Picture("platform");
    tour.Tap("Google");
    tour.Picture("without-agreement");
    tour.Tap("Agreement");
    tour.Arrive("UIPrivacyPolicy");
    tour.Picture("privacy-policy");
    tour.Tap("Agree");
    *works = true;
    tour.Tap("Guest");
    ExpectSignedIn(tour, "as-guest");
}

// -- Panels --------------------------------------------------------------------------------------------

static void ShowPanels(Tour& tour) {
    SendMessage(GameCustomEvent::OPEN_ChangeName_VIEW, Any());
    tour.Arrive("UIChangeName");
    tour.Tap("RandomBtn");
    tour.Picture("rename");
    tour.Tap("sure");

    SendMessage(GameCustomEvent::OPEN_INTEREST_VIEW, Any());
    tour.Arrive("UIInterest");
    tour.Tap("UGUI/UILayerPop/UIInterestView/UIInterest/ItemList/Viewport/Content/1/Name");
    tour.Picture("interests");
    PictureWide(tour, "interests-wide");
    tour.Tap("Confirm");

    SendMessage(GameCustomEvent::OPEN_Notification_VIEW);
    tour.Arrive("UINotification");
    tour.Picture("notifications");
    tour.Tap("OkBtn");
    NotificationSet::NotificationUp("消息", "进来吧");
    tour.Picture("banner");

    SendMessage(GameCustomEvent::Open_ChangeAccountView, LoginFun::logout);
    tour.Arrive("UIChangeAccount");
    tour.Picture("account");
    tour.Tap("logoutBtn");
    tour.Arrive("UILogin"); // the client has started anew, and isn't an official one
    SendMessage(GameCustomEvent::Open_ChangeAccountView, LoginFun::login);
    tour.Arrive("centerLogin");
    tour.Picture("sign-in-again");
    SendMessage(GameCustomEvent::Close_ChangeAccountView);

    SendMessage(GameCustomEvent::Open_JumpToAPPShopView);
    tour.Arrive("UIJumpToShop");
    tour.Picture("outdated");
    SendMessage(GameCustomEvent::Close_JumpToAPPShopView);

    // Built straight from its template, with no view to open or close it, so it is handed to the
    // language manager here and destroyed at the end.
    auto picker = engine::BuildTemplate("UI/Common/TimePicker", Node::FindInWorld("UGUI/UGUIRoot"));
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(picker);
    tour.Wait(0.2);
    tour.Drag("Year", {0, 200});
    tour.Picture("date");
    PictureWide(tour, "date-wide");
    DestroyNow(picker);
}

// The order counts: the phone login leaves the account that the next two use, and the panels need
// somebody signed in, whom the guest login provides.
void TourAccount(Tour& tour) {
    SignInByPhone(tour);
    SignInAgain(tour);
    SignInSlowly(tour);
    SignInAsGuest(tour);
    ShowPanels(tour);
    BGK::Instance()->IsOfficialLogin = false;
}
