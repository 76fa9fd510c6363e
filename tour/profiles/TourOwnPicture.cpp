// The tour through one's own head picture: a photo of the phone is moved and sized in the ring, and a ready one taken.
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

void TourOwnPicture(Tour& tour) {
    SignInAsJuno(tour);
    auto user = MainAccountData::Instance()->userBase;
    SendMessage(GameCustomEvent::OPEN_UIOPTION_User_VIEW, Any());
    tour.Arrive("OptionUserView");
    tour.Picture("about-you");
    tour.Tap("Change");
    tour.Arrive("OptionUserPicView");
    tour.Picture("picture");
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/rooms/lantern-lake.webp";
    tour.Tap("Phone");
    tour.Picture("photo");
    tour.Drag("Fingers", {150, -200});
    tour.Picture("moved");
    std::string before = user->avatar;
    tour.Tap("Keep");
    tour.Until([&] { return user->avatar != before; }, "the picture isn't sent");
    tour.Picture("about-you-now");
    before = user->avatar;
    tour.Tap("Change");
    tour.Arrive("Ready(Clone)");
    tour.Tap("Ready(Clone)");
    tour.Until([&] { return user->avatar != before; }, "the ready picture isn't taken");
    tour.Picture("ready-one");
}
