// The tour through what users see when they have got something, and then something else.
#include "core/events/MessageTypes.h"
#include "proto/records/RewardData.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/LandScapeChange.h"

// Shows the reward page twice without asking a server: Give turns a JSON text into RewardData and
// dispatches it as the event that opens the page. No step closes the page between the two, so the
// second reward has to follow the first by itself.
static void Give(const char* reward) {
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward,
                      engine::FromJson<RewardData>(Json::Parse(reward).value()), Callback<>());
}

void TourReward(Tour& tour) {
    SignInAsJuno(tour);
    Give(R"({"reward_jb": 500, "reward_zs": 10,
             "reward_gifts": [{"gifts_id": "3", "gifts_name": "Rose", "gifts_icon": "goods/rose.png", "gifts_count": "3"}],
             "reward_element": [{"element_id": "7", "element_name": "Sunset hoodie", "element_icon": "goods/hoodie.png"}]})");
    tour.Arrive("UICommonGet");
    tour.Picture("several-things");
    tour.Wait(1.5);
    tour.Picture("they-have-flown");
    Give(
        R"({"reward_element": [{"element_id": "8", "element_type_id": "3", "element_sub_type_id": "9",
                                 "element_name": "Balloon", "element_icon": "goods/vehicle_hotairballoon.png"}]})");
    tour.Picture("the-next-one");
    // The page is turned while it shows the reward, so one picture has it wide. It is turned back
    // before the tap on Close.
    LandScapeChange::ScreenOrientation(true);
    tour.Picture("the-next-one-wide");
    LandScapeChange::ScreenOrientation(false);
    tour.Wait(1); // turning takes a moment
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
    tour.Vanish("UICommonGet");
}
