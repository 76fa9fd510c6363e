// Fireworks: one throw, one show for everybody who is there, and that whatever ends it gives everything back.
#include "components/fireworks/FireworkComponent.h"
#include "components/fireworks/FireworkModel.h"
#include "components/framework/UseInteractionState.h"
#include "config/tables/CfgManager.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/components/Downloaded.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

using M = MessageTypes;

namespace {

// Takes, throws and ends fireworks in a small room with a floor, and checks three things: the
// nodes in the world, the model's record of what is in use, and the state sent to the server under
// this key. The user's own throw starts with a dispatched click, while other avatars are driven by
// the same state coming in through `SharedKeys`. A throw unfolds over about two seconds, from the
// throwing clip through a spark to the show, so the lengths given to `Run` pick the stage a test
// looks at.
constexpr const char* Key = "FireworkCompontSyncChange";

class FireworksTest : public NetworkTest {
protected:
    FireworksTest() {
        // The item's model, its effects and the throwing clip must be there as bundles before
        // anything is taken.
        for (auto [name, file] : {std::pair{"firework", "models/props/firework.glb"},
                                  {"firework_spark", "templates/Effects/firework_spark.yaml"},
                                  {"firework_sun", "templates/Effects/firework_sun.yaml"},
                                  {"fireworks_nv", "models/clips/fireworks_nv.glb"}})
            HaveDownloaded(name, file);
        Row("1", "Hand_R|0,0.09,0|0,0,0|1,1,1", "6|2.2|firework_spark|firework_sun");
        // Differs from the first item in its hand, and its trailing "|" adds an empty field that
        // mustn't keep it from being taken.
        Row("2", "Hand_L|0,0,0|0,90,0|2,2,2", "6|2.2|firework_spark|firework_sun|");
        Connect();
        CameraController::GetInstance()->Init();
        auto floor = Create<Node>("Floor");
        // The box is 1 high and centred at -0.5, so its top is at 0, just below where the avatar
        // is put.
        floor->SetPosition({0, -0.5f, 0});
        floor->Add<engine::BoxCollider>()->SetSize({80, 1, 80});
        Stand();
        Run(0.2);
    }
    // Makes a new avatar and tells both controllers of it. It is used again in the middle of a
    // test after the old avatar was destroyed.
    void Stand() {
        player = MakePlayer("FE_standard");
        PlayerController::GetInstance()->SetRole(player);
        CameraController::GetInstance()->SetCharactor(&player->ThisNode());
        player->ThisNode().SetPosition({0, 0.02f, 0});
    }
    static void Row(const std::string& id, const char* skeleton, const char* extend) {
        auto row = Create<CFG_Vantor_item>();
        row->id = id;
        row->item_prefab = "firework";
        row->item_skeleton = skeleton;
        row->item_extend = extend;
        CfgManager::Instance().dic_vantor_item[id] = row;
    }
    // Gives null when the item is refused. `bagId` is what the model later knows the item by,
    // separately from its row in the table.
    Ref<FireworkComponent> Take(const char* item = "1", const char* bagId = "5") {
        auto taken = model->FireworkInit(item, bagId, player);
        Run(0.1);
        return taken;
    }
    static Ref<Node> Ball(const Ref<RoleBase>& avatar) {
        return avatar->Get<PlayerSet>()->fireworkBall;
    }
    // What the room was told since the last time.
    std::string Told() {
        // Gives queued messages time to arrive, then empties the list, so each call reports only
        // what is new. States are joined in order, as in "has 1 ", and "" means the room was told
        // nothing.
        Run(0.06);
        std::string told;
        for (const auto& message : std::exchange(server->received, {})) {
            if (message.Opcode != int(Network::Opcode::SetUserRequest))
                continue;
            auto request = Protos::SetUserRequest::Parse(message.Message);
            auto ext = Protos::UserInfoExt::Parse(request->UserInfo->Ext);
            if (const auto* value = ext->Values.Get(Key)) {
                auto firework = Protos::FireworkSync::Parse(*value);
                told += !firework->IsFunOn ? "away "
                        : !firework->IsTurnToShowFire
                            ? "has " + std::string(firework->Itemid) + " "
                            : "throws " + std::string(firework->Speft) + " ";
            }
        }
        return told;
    }
    // Brings in another user whose state was set before the own user saw them. The avatar may take
    // some frames to appear, so it is awaited for up to 50 rounds of 0.1 seconds; the result is
    // null if it never does.
    Ref<Ai> Come(const std::string& id, const Protos::FireworkSync& state) {
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = id;
        Protos::UserInfoExt ext;
        ext.Values[Key] = state.Serialize();
        record->UserInfo->Ext = ext.Serialize();
        AiController::GetInstance()->CreateRoomUser(record, true);
        for (int i = 0; i < 50 && !AiController::GetInstance()->GetAi(id); ++i)
            Run(0.1);
        Run(0.1);
        return AiController::GetInstance()->GetAi(id);
    }
    static Protos::FireworkSync Holds(const char* item, bool isThrown = false) {
        Protos::FireworkSync firework;
        firework.Itemid = item;
        firework.IsFunOn = true;
        firework.IsTurnToShowFire = isThrown;
        firework.Speft = isThrown ? "firework_sun" : "";
        return firework;
    }
    // Finds a show by name anywhere in the world, no matter who threw it.
    static Ref<Node> Show() { return Node::FindInWorld("firework_sun"); }

    Ref<FireworkModel> model = FireworkModel::GetInstance();
    Ref<Player> player;
};

} // namespace

TEST_F(FireworksTest, AThrowStopsTheWalkAndGoesUpWhereItLands) {
    ASSERT_TRUE(Take());
    ASSERT_TRUE(Ball(player));
    EXPECT_EQ(Ball(player)->Parent(), player->Get<PlayerSet>()->HandRightRoot());
    EXPECT_TRUE(model->IsComponentOnUse("5"));
    EXPECT_FALSE(model->IsComponentOnUse("6"));
    EXPECT_EQ(Told(), "has 1 ");

    PlayerController::GetInstance()->SetInput(0, 1);
    Run(0.5);
    Watcher::Dispatch(M::FireworkThrowClick);
    // The input still says forward, so it is the throw that stops the walk.
    EXPECT_FALSE(player->IsMoving());
    EXPECT_EQ(Told(), "throws firework_sun ");
    Run(0.5);
    Vector3 place = player->ThisNode().Position();
    EXPECT_EQ(player->animator->Now().clip->name, "fireworks_nv");
    // Now 1.1 seconds into the throw: the spark is on the avatar. At 1.9 it must be gone and the
    // show must stand where it landed.
    Run(0.6);
    auto spark = player->ThisNode().FindDeep("firework_spark");
    ASSERT_TRUE(spark);
    Run(0.8);
    EXPECT_FALSE(spark);
    ASSERT_TRUE(Show());
    EXPECT_EQ(player->animator->Now().state, "idle");
    auto show = Show();
    // The landing place is given in the avatar's own space, so it holds wherever the walk ended
    // and whichever way the avatar faces.
    EXPECT_LT(
        (show->Position() - player->ThisNode().PointToWorld({-0.2f, 0.277f, 2.785f})).Length(),
        0.05f);
    player->ThisNode().SetPosition(place + Vector3(5, 0, 0));
    Run(4);
    // The landing place is about 2.8 from where the avatar threw, so a show that stays put is
    // within 3 of it.
    EXPECT_LT((show->Position() - place).Length(), 3) << "it follows the avatar";
    Run(2.2);
    EXPECT_FALSE(Show());
    EXPECT_TRUE(Ball(player)) << "there is more where that came from";
}

TEST_F(FireworksTest, WhateverEndsItGivesEverythingBack) {
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"the button", [] { Watcher::Dispatch(M::FireworkOnQuit); }},
        {"the bag", [&] { model->UnUseFirework("5"); }},
        {"a lost link", [] { Watcher::Dispatch("TakeRideReconnect"); }},
        {"the end of the scene", [] { Watcher::Dispatch(M::SceneQuit); }},
        {"the avatar's end",
         [&] {
             // Destroying the avatar takes the item with it. The following rounds need a new one.
             DestroyNow(&player->ThisNode());
             Stand();
         }},
    };
    bool isBusy = false;
    Callback<bool, UseInteractionState> hear = [&](bool busy, UseInteractionState state) {
        isBusy = busy || state != UseInteractionState::None;
    };
    // The callback writes to a local variable, so it is taken off again at the end of the test.
    Watcher::On(M::ComponentInteractionState, hear);
    // Five ends at three stages make fifteen rounds, each starting with a fresh `Take`. All must
    // leave the same state behind, or the next round would start wrong.
    for (const auto& [name, end] : ends)
        for (double after : {0.0, 0.5, 1.2}) { // in the hand, in the throw, in the air
            Take();
            EXPECT_TRUE(isBusy);
            if (after > 0)
                Watcher::Dispatch(M::FireworkThrowClick);
            Run(after);
            // Drops the news of taking and throwing, so that "away " below is all that the end
            // itself caused.
            Told();
            end();
            Run(0.1);
            EXPECT_EQ(Told(), "away ") << name;
            EXPECT_FALSE(isBusy) << name;
            EXPECT_FALSE(Ball(player)) << name;
            EXPECT_FALSE(model->IsComponentOnUse("5")) << name;
            Watcher::Dispatch(M::FireworkThrowClick);
            EXPECT_EQ(Told(), "") << name << ": there is nothing left to throw";
        }
    Watcher::Off(M::ComponentInteractionState, hear);
}

TEST_F(FireworksTest, NothingGoesUpInTheNextRoom) {
    for (double after : {0.5, 1.2, 2.5}) { // in the throw, in the air, above the room
        Take();
        Watcher::Dispatch(M::FireworkThrowClick);
        Run(after);
        EXPECT_EQ(bool(Show()), after > 2);
        Watcher::Dispatch(M::SceneQuit);
        // Even the earliest round gets to 2.5 seconds after its throw, past the moment its show
        // would have begun.
        Run(2);
        EXPECT_FALSE(Show() || Node::FindInWorld("firework_spark")) << after;
    }
}

TEST_F(FireworksTest, OnlyTheLastOneTakenIsThrownAndNoneInTheWater) {
    Take();
    // The second item replaces the first: the ball changes to the left hand and bag entry 5 is no
    // longer in use.
    Take("2", "6");
    EXPECT_EQ(Ball(player)->Parent(), player->Get<PlayerSet>()->HandLeftRoot());
    EXPECT_FALSE(model->IsComponentOnUse("5"));
    Told();
    Watcher::Dispatch(M::FireworkThrowClick);
    EXPECT_EQ(Told(), "throws firework_sun ");
    Run(2);
    EXPECT_TRUE(Show());
    player->isInWater = true;
    // In the water the click is dropped without telling the room, yet the item stays in the hand
    // for the next throw.
    Watcher::Dispatch(M::FireworkThrowClick);
    EXPECT_EQ(Told(), "");
    player->isInWater = false;
    Watcher::Dispatch(M::FireworkThrowClick);
    EXPECT_EQ(Told(), "throws firework_sun ");
    Run(2);
    PlayerController::GetInstance()->IsContorl = false; // on a slide
    Watcher::Dispatch(M::FireworkThrowClick);
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "You can't do that right now");
    // The controller is shared, so control is given back before the test goes on.
    PlayerController::GetInstance()->IsContorl = true;

    // Three unusable items: one without the fields after the hand, one without its two effects,
    // and one with no row at all. Refusing them must leave the item already held in use.
    Row("3", "Hand_R", "6|2.2|firework_spark|firework_sun");
    Row("4", "Hand_R|0,0,0|0,0,0|1,1,1", "6|2.2");
    for (const char* wrong : {"3", "4", "none"})
        EXPECT_FALSE(Take(wrong)) << wrong;
    EXPECT_TRUE(model->IsComponentOnUse("6")) << "for something that is none";
}

TEST_F(FireworksTest, OthersThrowTheirsOnce) {
    Take();
    // Her state already says thrown when she appears. She gets the ball in her hand, but no show
    // may start from it.
    auto mia = Come("7002", Holds("1", true)); // she held it long before the user came
    ASSERT_TRUE(mia);
    EXPECT_TRUE(Ball(mia));
    Run(2);
    EXPECT_FALSE(Show()) << "an old show goes up again";

    auto tell = [this](const Protos::FireworkSync& message) {
        SharedKeys::Tell(Key, message.Serialize(), {"7002", false});
        Run(0.1);
    };
    // The same state, now arriving as news, does start a throw.
    tell(Holds("1", true));
    Run(2);
    EXPECT_TRUE(Show());
    Run(6);
    auto foreign = Holds("1", true);
    // The template must be one that her item names; merely existing isn't enough.
    foreign.Speft = "firework"; // there is such a template, but it is no show
    tell(foreign);
    Run(1.2);
    EXPECT_FALSE(mia->ThisNode().FindDeep("firework_spark"));
    // Nine messages without a frame between them must make one throw. After that show is
    // destroyed, a second one would be found in its place.
    for (int i = 0; i < 9; ++i)
        SharedKeys::Tell(Key, Holds("1", true).Serialize(), {"7002", false});
    Run(2);
    ASSERT_TRUE(Show());
    DestroyNow(Show());
    EXPECT_FALSE(Show()) << "one hand throws several at once";
    tell(Holds("2"));
    EXPECT_EQ(Ball(mia)->Parent(), mia->Get<PlayerSet>()->HandLeftRoot());
    // An unknown item must be survived. The default state that follows has `IsFunOn` unset, which
    // puts her firework away.
    tell(Holds("none", true));
    Protos::FireworkSync away;
    tell(away);
    EXPECT_FALSE(Ball(mia));
    EXPECT_TRUE(Ball(player)) << "one's own went with it";
    EXPECT_TRUE(model->IsComponentOnUse("5"));
    tell(Holds("1", true));
    AiController::GetInstance()->GoOut("7002"); // her link goes in the middle of it
    // Runs past the time of the show, so anything still pending for the avatar that left would
    // have happened.
    Run(3);
    EXPECT_TRUE(Ball(player));
}
