// Gifts in a room: they fly from who gives to who gets them, and whatever happens on the way, they end.
#include "assets/pool/ObjectPoolManager.h"
#include "commerce/gifts/GifPrefab.h"
#include "commerce/gifts/GiftCr.h"
#include "commerce/gifts/GiftMessage.h"
#include "config/tables/CfgManager.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "tests/components/Downloaded.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Plays gifts in a room, from the message naming giver, receiver and gift to the moment the effect
// is gone. The fixture puts the user at the origin and fills the gift table; a test lets others
// come in, gives something, runs time on and counts the effects still running. Give goes straight
// to GiftCr, while one test sends pushes through the server. Table, pool and GiftCr are shared, so
// what one gift leaves behind could show in the next.
class GiftsInRoomTest : public NetworkTest {
protected:
    GiftsInRoomTest() {
        Create<Node>("GameWorld")->Add<brask::objectpool::ObjectPoolManager>();
        HaveDownloaded("stardust", "templates/Effects/stardust.yaml");
        // The three numbers: height, way ahead and speed.
        Row("rose", "1", "12", "1,0.4,2");
        // Without a speed it stays 0.4 ahead of the giver, here for 2 seconds.
        Row("popper", "0", "2", "1.5,0.4");
        Row("statue", "0", "-1", "");
        Connect();
        player = MakePlayer("FE_standard");
        PlayerController::GetInstance()->SetRole(player);
        player->ThisNode().SetPosition({0, 0, 0});
        RoomSync::GetInstance()->curroomid = "garden";
    }
    // The table outlives the test, so rows left in it would reach the next one.
    ~GiftsInRoomTest() override { CfgManager::Instance().dic_vantor_gifts.clear(); }

    static void Row(const char* id, const char* effect, const char* time, const char* extra) {
        auto row = Create<CFG_Vantor_Gifts>();
        row->gifts_id = id;
        row->gifts_type = "2";
        row->gifts_fx = "stardust"; // all have the same effect
        row->gifts_effect = effect;
        row->gift_showtime = time;
        row->gift_losstime = "1";
        row->gift_extra = extra;
        CfgManager::Instance().dic_vantor_gifts[id] = row;
    }
    // The visitor need not be there when CreateRoomUser returns, so this waits up to 50 steps of
    // 0.1 before placing them.
    Ref<Ai> Come(const std::string& id, Vector3 place) {
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = id;
        AiController::GetInstance()->CreateRoomUser(record, true);
        for (int i = 0; i < 50 && !AiController::GetInstance()->GetAi(id); ++i)
            Run(0.1);
        auto ai = AiController::GetInstance()->GetAi(id);
        ai->IsStopUpdata = true;
        ai->ThisNode().SetPosition(place);
        return ai;
    }
    // The short run lets the effect start. At speed 2 it has then moved by 0.04, which the
    // tolerance of 0.1 around the start allows for.
    void Give(const std::string& from, const std::string& to, const std::string& gift) {
        GiftMessage message;
        message.from.id = from;
        message.to.id = to;
        message.gift = gift;
        GiftCr::GetInstance()->CreatePrefab(message);
        Run(0.02);
    }
    // Effects that have ended may still exist for reuse, so only running ones count.
    static std::vector<Ref<GifPrefab>> Seen() {
        auto all = Node::FindBehaviours<GifPrefab>();
        std::erase_if(all, [](const auto& one) { return !one->IsRunning(); });
        return {all.begin(), all.end()};
    }

    Ref<Player> player;
};

} // namespace

TEST_F(GiftsInRoomTest, ItFliesOverInAnArcAndForgetsThat) {
    Come("2", {4, 0, 0});
    Give(OwnId(), "2", "rose");
    ASSERT_EQ(Seen().size(), 1u);
    Node& rose = Seen()[0]->ThisNode();
    EXPECT_NEAR(player->ThisNode().Angles().y, 90, 1) << "the user doesn't look at them";
    EXPECT_NEAR(rose.Position().x, 0.4f, 0.1f);
    Run(1);
    // 0.4 ahead plus one second at speed 2 makes 2.4. The remaining 1.6 take 0.8 seconds, so the
    // next run outlasts the flight.
    EXPECT_NEAR(rose.Position().x, 2.4f, 0.2f);
    EXPECT_GT(rose.Position().y, 1.4f);
    Run(1);
    EXPECT_TRUE(Seen().empty());

    Give(OwnId(), "2", "popper"); // the same effect as before, for something that stays
    ASSERT_EQ(Seen().size(), 1u);
    Run(1);
    // With the rose's speed left over it would be near 2.4 by now.
    EXPECT_NEAR(Seen()[0]->ThisNode().Position().x, 0.4f, 0.1f);
    Run(1.2);
    EXPECT_TRUE(Seen().empty());
}

TEST_F(GiftsInRoomTest, WhoSitsDoesNotTurn) {
    Come("2", {4, 0, 0});
    player->ThisNode().SetParent(Create<Node>("Chair"));
    Give(OwnId(), "2", "rose");
    EXPECT_EQ(Seen().size(), 1u);
    EXPECT_NEAR(player->ThisNode().Angles().y, 0, 1);
}

// Two people at one point give no direction to turn to and no way to fly. The user keeps the 40
// degrees, and the effect ends all the same.
TEST_F(GiftsInRoomTest, ToWhomOneCarries) { // or who stands at the same place
    auto ai = Come("2", {0, 0, 0});
    player->ThisNode().SetAngles({0, 40, 0});
    ai->ThisNode().SetPosition(player->ThisNode().Position());
    Give(OwnId(), "2", "rose");
    Run(3);
    EXPECT_TRUE(Seen().empty());
    EXPECT_NEAR(player->ThisNode().Angles().y, 40, 1);
}

TEST_F(GiftsInRoomTest, WhoeverLeavesItEnds) {
    Come("2", {4, 0, 0});
    Come("3", {0, 0, 9});
    // The way is about 9.8 long and takes over 4 seconds at speed 2. What is gone after 1.5
    // seconds ended because the receiver left, not because it arrived.
    Give("2", "3", "rose");
    EXPECT_EQ(Seen().size(), 1u);
    AiController::GetInstance()->GoOut("3");
    Run(0.5);
    ASSERT_EQ(Seen().size(), 1u) << "it rises for a moment";
    Run(1);
    EXPECT_TRUE(Seen().empty());
    Give("nobody", "2", "rose");
    EXPECT_TRUE(Seen().empty());

    for (int i = 0; i < 30; ++i)
        Give("2", OwnId(), "statue");
    EXPECT_EQ(Seen().size(), 20u) << "some stay, but not any number";
    GiftCr::GetInstance()->ClearGiftSystem();
    Run(0.1);
    EXPECT_TRUE(Seen().empty()) << "the room was left";
}

TEST_F(GiftsInRoomTest, TheServerTellsOfGifts) {
    Come("2", {4, 0, 0});
    Protos::RoomGiftsSendPush push;
    push.GiftsId = "popper";
    for (const char* user : {"", "2|Ben", "2|Ben||7|Me||1"}) {
        // Checks what the earlier texts left behind: the empty one and the one without a receiver
        // show nothing. The third is checked after the loop.
        EXPECT_TRUE(Seen().empty()) << user;
        push.SendUser = user;
        server->SendAll({Network::Opcode::RoomGiftsSendPush, push});
        Run(0.2);
    }
    EXPECT_EQ(Seen().size(), 1u);
    // The first popper lasts 2 seconds and still runs when the push is repeated, so a count of 1
    // means the second was dropped.
    MainAccountData::blockUser->push_back("2");
    server->SendAll({Network::Opcode::RoomGiftsSendPush, push});
    Run(0.2);
    EXPECT_EQ(Seen().size(), 1u) << "they are blocked";
}

TEST_F(GiftsInRoomTest, OtherFeaturesKeepTheirThingsThereToo) {
    auto gifts = GiftCr::GetInstance();
    auto model = Create<Node>("Dart");
    auto take = [&] {
        Ref<Node> taken;
        gifts->GetPrefab("dart", model, [&](const Ref<Node>& dart) { taken = dart; });
        return taken;
    };
    auto first = take(), second = take(), third = take();
    EXPECT_NE(first, second);
    for (const auto& dart : {first, second, third}) {
        EXPECT_TRUE(dart->IsActive());
        gifts->EnterToPool("dart", dart);
        EXPECT_FALSE(dart->IsActive());
    }
    // The pool must pass over a destroyed node, which leaves second and third, in either order.
    DestroyNow(first);
    auto again = std::pair(take(), take());
    EXPECT_TRUE(again == std::pair(second, third) || again == std::pair(third, second));
    EXPECT_TRUE(take()->IsActive()) << "a new one";

    gifts->ClearGiftSystem();
    Run(0.1);
    // Third had been taken out again, so clearing destroys what is in use as well.
    EXPECT_FALSE(third);
    auto late = Create<Node>("Dart");
    gifts->EnterToPool("dart", late);
    Run(0.1);
    EXPECT_FALSE(late) << "nobody would ever take it";
}
