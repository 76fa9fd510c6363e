// The tour through the settings: the language, the graphics, and out of the account.
#include "account/channel/UIChangeAccountControl.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "hub/HomeController.h"
#include "net/http/SharedCall.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/records/RoomData.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/Words.h"
#include "util/CustomUtils.h"

// From the settings it leads out of the hub; whoever is sent out of their account may be anywhere.
static void SignOut(Tour& tour) {
    UIChangeAccountControl::Inst()->Logout();
    tour.Arrive("UILogin");
    // Checked only after the login page has arrived. Signing out must leave no account behind:
    // Instance() has to be null.
    tour.Expect(!MainAccountData::Instance(), "the account is still there");
    // A room may have turned the screen, so the login page has to stand upright wherever the user
    // came from.
    tour.Expect(engine::Device::GetOrientation() == engine::Orientation::Portrait,
                "the page lies on its side");
}

// Signs out once inside a room, then three times while a room is still being entered. At the end
// another user goes to the first room, to see that nothing of Ada was left.
static void SignOutAnywhere(Tour& tour) {
    SignInAs(tour, "Ada");
    // Kept now, because after the last sign-in OwnId() is Juno's.
    const std::string ada = OwnId();
    EnterRoom(tour, "cloudtop-cafe");
    SignOut(tour);
    tour.Picture("signed-out-in-a-room");
    // Seconds between asking for the room and signing out, so that the sign-out meets the entry at
    // three different stages.
    for (double onTheWay : {0.1, 0.4, 1.0}) {
        SignInAs(tour, "Ada");
        auto enter = [](const Json& reply) {
            HomeController::GetInstance()->JumpToRefreshScene(
                engine::FromJson<RoomData>(reply["room_data"]));
        };
        // Asked for directly, so the tour goes on at once. The answer may still be on its way when
        // the account is signed out.
        SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", "playground"}}, Callback<Json>(enter),
                        &SharedCall::Ignore);
        tour.Wait(onTheWay);
        tour.Picture("on-the-way");
        SignOut(tour);
    }
    SignInAsJuno(tour);
    EnterRoom(tour, "cloudtop-cafe");
    tour.Picture("in-a-room-again");
    tour.Expect(!AiController::GetInstance()->GetAi(ada), "Ada stands there still");
    LeaveRoom(tour);
}

// Works through the pages one by one and comes back to OptionView after each, since the next tap
// needs a button there. Signing out comes last, because it ends the account the other steps work
// with.
void TourSettings(Tour& tour) {
    SignInAsJuno(tour);
    tour.Tap("huichengBtn");
    tour.Arrive("UINewMain");
    tour.Tap("setBtn");
    tour.Arrive("OptionView");
    tour.Picture("settings");

    tour.Tap("You");
    tour.Arrive("OptionUserView");
    tour.Picture("about-you");
    tour.Tap("Place");
    tour.Picture("countries");
    tour.Tap("Confirm");
    tour.Tap("Birthday");
    tour.Picture("birthday");
    tour.Tap("Confirm");
    tour.Tap("City");
    tour.Tap("Words");
    tour.Type("Porto");
    tour.Picture("city");
    tour.Tap("Sure");
    tour.Picture("about-you-now");
    tour.Tap("Back");
    tour.Arrive("OptionView");

    tour.Tap("Language");
    tour.Arrive("zh");
    tour.Picture("languages");
    tour.Tap("zh");
    tour.Picture("languages-in-chinese");
    tour.Tap("Back");
    tour.Arrive("OptionView");
    tour.Picture("settings-in-chinese");
    // True if some text on the screen equals the words as a whole; a longer sentence that contains
    // them doesn't count.
    auto reads = [](std::string_view words) {
        return std::ranges::any_of(Words::OnScreen(),
                                   [&](const Words& one) { return one.text == words; });
    };
    tour.Expect(reads("语言"), "the settings stay English");
    tour.Tap("Back");
    tour.Arrive("UINewMain");
    tour.Picture("hub-in-chinese");
    tour.Tap("setBtn");
    tour.Arrive("OptionView");
    tour.Tap("Language");
    tour.Arrive("en");
    tour.Tap("en");
    tour.Tap("Back");
    // No page is awaited after "Back", so the English word is waited for instead of being expected
    // at once.
    tour.Until([=] { return reads("Language"); }, "the settings stay Chinese");

    tour.Tap("Graphics");
    tour.Arrive("OptionPicQView");
    tour.Picture("graphics");
    tour.Tap("Fold");
    tour.Tap("Medium");
    // Tapped after "Medium", so that the single choice comes on top of the chosen level.
    tour.Tap("NoShadows");
    tour.Picture("details");
    tour.Tap("Save");
    tour.Arrive("OptionView");
    // The stored setting is read and not the page: 0 after "NoShadows", and 1 again once "High" is
    // saved below.
    tour.Expect(CustomUtils::GetESetting(ESystemSetting::Shadow) == 0, "the shadows stay");

    tour.Tap("Graphics");
    tour.Tap("High");
    tour.Tap("Save");
    tour.Arrive("OptionView");
    tour.Expect(CustomUtils::GetESetting(ESystemSetting::Shadow) == 1,
                "the shadows don't come back");

    tour.Tap("Out");
    tour.Picture("really");
    tour.Tap("SignOutNow");
    tour.Picture("signing-out");
    tour.Arrive("UILogin");
    tour.Picture("signed-out");
    tour.Expect(!MainAccountData::Instance(), "the account is still there");
    SignInAs(tour, "Ada");
    tour.Picture("somebody-else");
    SignOutAnywhere(tour);
}
