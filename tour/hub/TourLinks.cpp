// The tour through invitations: a link is made and sent, and opens the client again at a room, a person, a post's author.
#include "account/LoginInData.h"
#include "account/channel/UIChangeAccountControl.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "room/RoomSync.h"
#include "social/ShareManager.h"
#include "social/homepage/FriendsHomePageController.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using engine::Device;

// Waits for the given number of shared texts and returns the link out of the last one. The number
// is the total so far, which is why the calls below pass 1, 2 and 3, and it has to match exactly.
// The greeting ends with the first line break, and all that follows it is the link.
static std::string LastLink(Tour& tour, std::size_t sent) {
    auto& shared = Device::Pretend().shared;
    tour.Until([&] { return shared.size() == sent; }, "nothing was shared");
    const std::string text = shared.back();
    tour.Expect(text.starts_with("Hi! Let's play together:\n"), "it doesn't say what it is");
    return text.substr(text.find('\n') + 1);
}

// The link was tapped in another app, while this one didn't run.
static void OpenBy(Tour& tour, const std::string& link) {
    // The device has the link before anybody signs in, so it is waiting when Ada's login goes
    // through.
    Device::OpenedBy(link);
    UIChangeAccountControl::Inst()->Logout();
    tour.Arrive("UILogin");
    // The login is sent as a message, so that no tap comes between the link and what it opens.
    auto ada = Create<LoginInData>();
    ada->loginType = LoginInData::Device;
    ada->token = "guest Ada";
    SendMessage(GameCustomEvent::StartLogin, ada);
}

void TourLinks(Tour& tour) {
    SignInAs(tour, "Ada"); // so that Ada has a look by now
    SignInAsJuno(tour);
    // Kept now, because OwnId follows whoever is signed in, and the check of ShareId comes when
    // that is Ada.
    const std::string juno = OwnId();
    auto links = ShareManager::GetInstance();
    links->ShareRoom("moon-garden");
    const std::string toRoom = LastLink(tour, 1);
    links->ShareUser(juno);
    const std::string toJuno = LastLink(tour, 2);
    links->SharePost("1", juno);
    const std::string toPost = LastLink(tour, 3);

    OpenBy(tour, toRoom);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "the room doesn't open", 30);
    tour.Expect(RoomSync::GetInstance()->curroomid == "moon-garden", "it is another room");
    tour.Expect(*MainAccountData::ShareId == juno, "nobody knows who invited Ada");
    tour.Picture("room");

    // Juno is also given as the author of the post, so both links lead to a home page and one
    // condition serves for both.
    for (const auto& [name, link] : {std::pair{"person", toJuno}, {"post", toPost}}) {
        OpenBy(tour, link);
        tour.Until([] { return bool(FriendsHomePageController::GetInstance()->Page()); },
                   "nobody's page opens", 30);
        tour.Wait(5);
        tour.Picture(name);
    }
    tour.Tap("Back");
    tour.Arrive("UIHome11");
    tour.Picture("back");
}
