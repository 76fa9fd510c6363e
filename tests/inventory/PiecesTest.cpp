// What people find in rooms: each find is signed, the rest can be bought, and the present comes once.
#include "config/AppSettings.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"
#include "util/ConstantUtils.h"

class PiecesTest : public World {};

TEST_F(PiecesTest, WhoFoundOneMayBuyTheRest) {
    LocalServer server;
    auto ann = Create<Guest>(server.Api(), "Ann");
    auto find = [&](const std::string& salt) {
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
    EXPECT_EQ(told(), "1 for 48, status 1");
    EXPECT_EQ(take(), "0");
    EXPECT_EQ(told(), "5 for 0, status 2");
    EXPECT_NE(take(), "0") << "it comes twice";
}
