// What people find in rooms: each find is signed, the rest can be bought, and the present comes once.
#include "config/AppSettings.h"
#include "engine/controls/Button.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tests/net/Api.h"
#include "tour/Guest.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

// Plays the collecting of pieces from two sides. The first test sends a guest's requests to a
// local server of its own and reads the state back after every step, so its lines build on each
// other and can't be reordered. The second shows the client's view prepared answers and looks only
// at whether its button can still be clicked.
class PiecesTest : public World {};

TEST_F(PiecesTest, WhoFoundOneMayBuyTheRest) {
    LocalServer server;
    auto ann = Create<Guest>(server.Api(), "Ann");
    auto find = [&](const std::string& salt) {
        // The signed text is the piece, "#" and the time, then the salt, so it has to change
        // together with the two fields sent below.
        std::string sign = ConstantUtils::Md5Encrypt("peach#7" + salt);
        return ann
            ->Ask("room/findRoomPiece",
                  {{"piece_id", "peach"}, {"time", "7"}, {"sign", sign}})["code"]
            .AsText();
    };
    auto told = [&] {
        const Json reply = ann->Ask("activity/pieceCollectEnter", {{"activity_id", "4"}});
        int owned = 0;
        for (const Json& piece : reply["piece_list"].Items())
            owned += piece["count"].AsInt() > 0;
        return Format("{0} for {1}, status {2}", owned, reply["one"].AsText(),
                      reply["status"].AsText());
    };
    auto take = [&] {
        return ann->Ask("activity/pieceCollectReward", {{"activity_id", "4"}})["code"].AsText();
    };
    EXPECT_EQ(told(), "0 for 60, status 0");
    EXPECT_NE(find("guessed"), "0");
    EXPECT_EQ(told(), "0 for 60, status 0");
    EXPECT_EQ(find(AppSettings::Get("finds_salt")), "0");
    // Five pieces for 60 make 12 each, so with one found the other four cost 48.
    EXPECT_EQ(told(), "1 for 48, status 1");
    EXPECT_EQ(take(), "0");
    EXPECT_EQ(told(), "5 for 0, status 2");
    EXPECT_NE(take(), "0") << "it comes twice";
}

TEST_F(Api, WhatAnotherPhoneHasBoughtIsOfferedNoMore) {
    AllowErrors("code:110144");
    constexpr auto id = EnumUIController::ChipCollectController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // In order: the opening with the moon still missing, the refusal of the click, and the state
    // after it, in which the moon is there.
    answers = {R"({"code": "0", "status": 1, "piece_list": [{"piece_id": "moon", "count": 0}]})",
               R"({"code": "110144"})",
               R"({"code": "0", "status": 2, "piece_list": [{"piece_id": "moon", "count": 1}]})"};
    SendMessage(GameCustomEvent::ChipCollectView_Open, PiecesOpening{"4", std::chrono::seconds(0)});
    AwaitAnswers();
    auto button = Node::FindInWorld("m_click_but")->Get<engine::Button>();
    ASSERT_TRUE(button->IsInteractable());
    button->Click();
    AwaitAnswers();
    EXPECT_FALSE(button->IsInteractable());
}
