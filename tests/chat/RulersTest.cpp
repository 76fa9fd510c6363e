// Who rules a room and goes elsewhere before the server has answered.
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "config/account/MainAccountData.h"
#include "tests/SignedIn.h"

using RulersTest = SignedIn;

// The answer to the ban is held back until the user is already in Theo's room, so the news must go
// to the room where the ban was asked for, not the current one.
TEST_F(RulersTest, WhoIsPutOutGoesAndNobodyElsewhere) {
    const std::string home = "home-" + std::string(OwnId());
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia"), theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    mia->Enter(home);
    theo->Enter("moon-garden");
    Await([&] { return mia->isIn && theo->isIn; });
    Enter(home);
    auto guest = Create<CommonChatPushList>();
    guest->userid = mia->id;
    server->Make("room/roomBlackerSet", "delay=3&times=1");
    bool hasAgreed = false;
    CommonChatSystemProxy::Get()->SetBlackList(guest, [&] { hasAgreed = true; });
    Enter("moon-garden");
    Await([&] { return hasAgreed; });
    // Gives a message to the wrong room time to arrive; without it Theo's check could pass too
    // early.
    Run(1);
    EXPECT_TRUE(mia->heard.contains("Black")) << mia->heard;
    EXPECT_FALSE(theo->heard.contains("Black")) << theo->heard;
}
