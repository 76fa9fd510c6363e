// Hide-and-seek in its house, with the server's own people. Whoever leaves it, whenever and however, is as usual in the next room.
#include "account/link/ReconnectController.h"
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "components/seats/SingPersonActionComponent.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/input/Touch.h"
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "games/hiding/DMMPlayer.h"
#include "games/module/MoxGameStateManager.h"
#include "inventory/pets/SimplePetMgr.h"
#include "inventory/pets/SimplePetSpMine.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "tests/SignedIn.h"

using engine::Touch, Mox_HL::GameState;

namespace {

// The tests walk into a real room and steer by what the game itself shows. Is and HasBat make
// conditions to wait for, AwaitGame waits for them at the servers' quickened pace, and ExpectUsual
// tries out the avatar in an ordinary room, so that whatever the game has left on it comes to
// light.
class HidingHouseTest : public SignedIn {
protected:
    // The rate is the same 8 that AwaitGame hands to Await. Tests that hold the game with break=1
    // set it again to let the game go on.
    HidingHouseTest() { server->Make("games", "rate=8"); }

    // Gives a condition to ask again and again, not an answer; Is(state)() asks at once. Without a
    // game it is false, so one can wait with it while the room still loads.
    static auto Is(GameState state) {
        return [=] {
            auto game = DMMGameMain::Instance();
            return game && game->GetStateManager()->StateAskedFor() == state;
        };
    }
    // As fast as the server's games.
    static void AwaitGame(const std::function<bool()>& done, Where where = Where::current()) {
        ::Await(done, 8, where);
    }
    static void BackButton() { HomeController::GetInstance()->BackHome(); }
    // The first wait is needed: right after the break the client hasn't noticed it yet, and the
    // second condition alone would hold at once.
    void LoseLink() {
        server->Make("rooms/" + OwnId(), "break=1&times=1");
        Await([] { return ReconnectController::GetInstance()->InReconnect(); });
        Await([] { return !ReconnectController::GetInstance()->InReconnect(); });
    }
    // Goes from the house straight to another room. The jump stands in BackHome1's callback, so it
    // comes after the way home and not along with it.
    static void Journey() {
        HomeController::GetInstance()->BackHome1(
            [] { HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden")); });
    }
    // Needs an avatar, as OwnPlayer() isn't checked here. Callers in the tests ask for
    // GameState::Playing first, and && spares them the search until then.
    static bool HasBat() {
        return bool(OwnPlayer()->ThisNode().FindDeep("hand_toy_baseballbat-3_12_2"));
    }
    // Can be used in an ordinary room only. The ASSERT ends just this method, so the calling test
    // goes on after a missing avatar.
    static void ExpectUsual() {
        AwaitNode("UIRefreshScene");
        Run(2);
        auto avatar = OwnPlayer();
        ASSERT_TRUE(avatar);
        EXPECT_FALSE(DMMGameMain::Instance());
        EXPECT_FALSE(HasBat());
        EXPECT_FALSE(avatar->gethide() || avatar->CurShapeShift());
        EXPECT_FALSE(Node::FindInWorld("DMMGameView"));
        // That a button exists is not enough: a page of the game that still lies over it would
        // take the touch.
        for (const char* button : {"backBtn", "jumpBtn", "btn_ActionWheel"})
            EXPECT_TRUE(Touch::CanReach(Node::FindInWorld(button))) << button;
        Vector3 start = avatar->ThisNode().Position();
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        Run(0.7);
        // Asked while the stick is still pushed, since letting go would end the clip. The position
        // in the message helps to tell an avatar that is stuck from one that falls.
        EXPECT_EQ(avatar->curClipname, "run") << start.x << " " << start.y << " " << start.z << " "
                                              << avatar->ThisNode().Position().y;
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        EXPECT_GT((avatar->ThisNode().Position() - start).Length(), 0.5f);
    }
};

} // namespace

// Each row pairs a moment of the game with a way out. The rounds run in one session, so what one
// of them leaves behind would also trouble the next.
TEST_F(HidingHouseTest, OneCanLeaveAtAnyTime) {
    const struct {
        const char* name;
        std::function<bool()> hasCome;
        void (*leave)();
    } moments[] = {
        {"while it begins", [] { return bool(DMMGameMain::Instance()); }, &BackButton},
        {"ready", Is(GameState::Ready), &Journey},
        {"counted in", Is(GameState::Start), &BackButton},
        {"with the card", [] { return bool(Node::FindInWorld("identityCard")); }, &BackButton},
        {"with the bat", [] { return Is(GameState::Playing)() && HasBat(); }, &BackButton},
    };
    // The same check before there was a game. If it fails here, the room is at fault and not the
    // leaving.
    Enter("moon-garden");
    ExpectUsual();
    BackButton();
    AwaitNode("UIMain");
    for (const auto& moment : moments) {
        SCOPED_TRACE(moment.name);
        Enter("hiding-house", "", MSceneType::DMM);
        AwaitGame(moment.hasCome);
        moment.leave();
        // Journey is already on its way to the garden, so there is no main page to wait for and no
        // second Enter. The comparison works because leave is a plain function pointer; a
        // std::function couldn't be compared like this.
        if (moment.leave != &Journey) {
            AwaitNode("UIMain");
            Enter("moon-garden");
        }
        AwaitRoom("moon-garden");
        ExpectUsual();
        BackButton();
        AwaitNode("UIMain");
    }
}

TEST_F(HidingHouseTest, WhoIsntLetInCanTryAgain) {
    HomeController::GetInstance()->JumpToRefreshScene(Room("hiding-house", "", MSceneType::DMM));
    // Refused comes as soon as the game object exists, before anything has confirmed the entry.
    Await([] { return bool(DMMGameMain::Instance()); });
    RoomSync::GetInstance()->Refused("A game is running here");
    AwaitNode("UIMain");
    EXPECT_FALSE(DMMGameMain::Instance());
    // The second try has to get as far as Ready, which it wouldn't if the refused one had left its
    // game behind.
    Enter("hiding-house", "", MSceneType::DMM);
    AwaitGame(Is(GameState::Ready));
}

TEST_F(HidingHouseTest, ALostLinkEndsNoGame) {
    Enter("hiding-house", "", MSceneType::DMM);
    AwaitGame(Is(GameState::Ready));
    // The game is held while the link is away, so that it can't move on by itself between the loss
    // and the check.
    server->Make("games", "break=1");
    LoseLink();
    server->Make("games", "rate=8");
    AwaitGame([] { return Is(GameState::Playing)() && HasBat(); });
    server->Make("games", "break=1");
    LoseLink();
    // Asked at once, without waiting: the state and the bat must have outlasted the new link, not
    // come back some time after it.
    EXPECT_TRUE(Is(GameState::Playing)() && HasBat());
    server->Make("games", "rate=1000"); // the game ends without them
    LoseLink();
    AwaitNode("UIHome11");
}

// The server may not know yet that the link is lost as the game begins, and not every server tells again who seeks.
TEST_F(HidingHouseTest, WhoMissedTheCardIsNotLeftWaiting) {
    Enter("hiding-house", "", MSceneType::DMM);
    AwaitGame(Is(GameState::Ready));
    server->Make("games", "break=1");
    // What the server would say after a new link: the user has a seat, but no identity is given.
    // The same table is harmless in Ready and means a missed card once the game has begun.
    auto table = Create<Protos::RoomInfo>();
    auto& own = table->DMM.Make().Users.emplace_back();
    own.UserId = OwnId();
    auto game = DMMGameMain::Instance();
    game->RoomJoinOk(table, false);
    EXPECT_TRUE(Is(GameState::Ready)());
    // Called by hand, because the held server won't announce the beginning.
    game->BeginGame();
    game->RoomJoinOk(table, false);
    EXPECT_TRUE(Is(GameState::Start)());
    AwaitNode("UIHome11");
}

TEST_F(HidingHouseTest, WhoWaitsInAChairGetsUpForTheGame) {
    Enter("hiding-house", "", MSceneType::DMM);
    AwaitGame(Is(GameState::Ready));
    server->Make("games", "break=1"); // it doesn't begin before they sit
    auto chair = SceneElement::WithComponent(ComponentClass::SingPersonActionSave)[0];
    auto icon = [&] { return Node::FindInWorld(std::string(chair->guid) + "_sing_0"); };
    // A spot 0.9 in front of the chair in the chair's own directions, turned into world
    // coordinates, so it fits however the chair stands in the room.
    PlayerController::GetInstance()->SetRolePosition(
        chair->ThisNode().PointToWorld({0, 0.05f, 0.9f}));
    AwaitGame([&] { return icon() && Touch::CanReach(icon()); });
    Touch::Tap(icon());
    AwaitGame([] { return bool(OwnPlayerSet()->seat); });
    server->Make("games", "rate=8");
    AwaitGame(Is(GameState::Playing));
    // A seat that is given up in the data alone would pass this line. That is why the stick has to
    // move the avatar as well.
    EXPECT_FALSE(OwnPlayerSet()->seat);
    Vector3 start = OwnPlayer()->ThisNode().Position();
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Run(0.7);
    EXPECT_GT((OwnPlayer()->ThisNode().Position() - start).Length(), 0.5f);
}

// People who have become chairs offer no seat, and a pet would sit beside the lamp that its owner is.
TEST_F(HidingHouseTest, NothingTellsWhoHides) {
    // Set before the house is entered, so the pet is there from the start. Which one it is doesn't
    // matter.
    MainAccountData::Instance()->userBase->pets_id =
        CfgManager::Instance().dic_vantor_pets.begin()->first;
    Enter("hiding-house", "", MSceneType::DMM);
    AwaitGame(Is(GameState::Playing));
    int chairs = 0;
    for (const auto& thing : Mox_HL::GameComponentManager::Instance()->GetDMMShapeComponents()) {
        if (!thing->Get<SingPersonActionComponent>())
            continue;
        ++chairs;
        // The same spot from which the icon can be tapped in the chair test, so its absence here
        // means something.
        PlayerController::GetInstance()->SetRolePosition(
            thing->ThisNode().PointToWorld({0, 0.05f, 0.9f}));
        Run(0.3);
        auto icon = Node::FindInWorld(std::string(thing->guid) + "_sing_0");
        EXPECT_FALSE(icon && Touch::CanReach(icon)) << thing->ThisNode().Name();
    }
    // Without this the test would pass in a house where the loop has found no chair to try.
    EXPECT_GT(chairs, 0);
    auto pet = SimplePetMgr::GetInstance()->GetMine();
    EXPECT_TRUE(pet && !pet->ThisNode().IsActive());
    EXPECT_FALSE(SimplePetMgr::GetInstance()->OwnPose()) << "the others are told where it is";
    BackButton();
    AwaitNode("UIMain");
    Enter("moon-garden");
    Await([] {
        auto pet = SimplePetMgr::GetInstance()->GetMine();
        return pet && pet->ThisNode().IsActive();
    });
}

// Goes from one hider to the next and strikes them as the button would, by the event. The server
// decides who is found and who wins.
TEST_F(HidingHouseTest, WhoFindsAllWins) {
    Enter("hiding-house", "", MSceneType::DMM);
    AwaitGame(Is(GameState::Playing));
    auto game = DMMGameMain::Instance();
    for (const auto& id : game->gamemodel->useriddic.m_base_key()) {
        auto ai = AiController::GetInstance()->GetAi(id);
        if (!ai)
            continue;
        PlayerController::GetInstance()->SetRolePosition(ai->ThisNode().Position() +
                                                         Vector3{0, 0.05f, 0.4f});
        Run(0.1); // furniture may be in the way
        // Measured after the short run, because both may have been pushed aside. The height is
        // dropped so that the avatar turns but doesn't tilt.
        Vector3 way =
            ai->ThisNode().Position() - PlayerController::GetInstance()->GetRolePosition();
        OwnPlayer()->ThisNode().SetRotation(Quaternion::LookAlong({way.x, 0, way.z}));
        Mox_HL::HEventMain::EventTrigger(Mox_HL::EventType::DMMAttack);
        auto user = game->gamemodel->useriddic[id];
        AwaitGame([&] { return user->KilledBy.IsSet(); });
        // A tap during a strike starts no second one, so the next hider has to wait until this
        // strike is over.
        AwaitGame([&] {
            auto states = game->mplayer()->statemanager; // the player is gone with the last state
            return !states || states->mstate()->getstate() != Mox_HL::State::Attack;
        });
    }
    AwaitGame(Is(GameState::Over));
    EXPECT_EQ(game->finish.Winner, unsigned(DMMGame::Seeker));
}
