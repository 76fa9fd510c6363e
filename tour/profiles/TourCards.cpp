// The tour past the user's own card, and through the scanner to somebody else's page.
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageView.h"
#include "social/homepage/UIFriendsHomePageView.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

#include <filesystem>

void TourCards(Tour& tour) {
    SignInAsJuno(tour);
    const std::string folder = std::filesystem::temp_directory_path() / "tour-cards";
    // The pretended phone gets its gallery folder before the card is saved, so the tour knows
    // where the photo has to turn up.
    engine::Device::Pretend().galleryFolder = folder;
    SendMessage(GameCustomEvent::Open_QRCodeView);
    tour.Arrive("UIQRCode");
    tour.Wait(3);
    tour.Picture("card");
    tour.Tap("ChangeBtn");
    tour.Picture("another pose");
    tour.Tap("SaveBtn");
    const std::string photo = folder + "/Screenshots/Screenshot.png";
    // Saving goes by a file and not by a node, so the tour waits for the path itself to exist.
    tour.Until([&] { return std::filesystem::exists(photo); }, "the card isn't saved");
    tour.Picture("saved");

    tour.Tap("ScanningBtn");
    tour.Arrive("QRcodeScanView");
    tour.Picture("no camera");
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->DressLike("101");
    const std::string code = folder + "/code.png";
    // Mia asks for her own code, as herself, and the picture behind the answered URL is then
    // fetched in a request of its own.
    auto request = engine::WebRequest::Get(mia->Ask("user/qcodeMine")["qcode_url"].AsText());
    request->SendAndWait();
    tour.Expect(engine::Files::Write(code, request->Body()).has_value(), "the code can't be kept");
    // The camera gets its picture before "Allow" is tapped, since the scanner may start to look
    // right after that tap.
    engine::Device::Pretend().camera = code;
    tour.Tap("Allow");
    tour.Picture("scanner");
    // Nothing is tapped here: the scanner has to close by itself once it has read the code.
    tour.Vanish("QRcodeScanView");
    tour.Arrive("UIFriendsHomePage");
    // A page also arrives for a wrong code, so its uid is compared with Mia's id.
    tour.Expect(FriendsHomePageController::GetInstance()->Page()->mUI->uid == mia->id,
                "it is somebody else's page");
    tour.Picture("whose it was");
    tour.Tap("UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List/Viewport/Content/Stage/Over/"
             "Back");
}
