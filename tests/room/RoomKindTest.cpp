// A game that nobody has heard of: all that the client needs to know of its rooms is their kind.
#include "room/RoomKind.h"
#include "games/module/MoxMessages.h"
#include "games/table/AtTable.h"
#include "net/socket/Networker.h"
#include "proto/result.pb.h"
#include "proto/undercover.pb.h"
#include "room/GameBase.h"
#include "room/GameProcedure.h"
#include "tests/SignedIn.h"

using Network::Opcode;

namespace {

// A made-up table game is registered with RoomKind, and its rooms are then opened, played in and
// left like others. RoomKind makes a CardGame for the room; its Init asks for a seat, and the
// answer comes back through the listeners in Messages and sets isSeated, for which the test waits.
// The second test needs no room: it checks how ranges of type numbers are given to kinds.
constexpr auto Cards = MSceneType(41);

class CardGame final : public GameBase {
public:
    static Ref<CardGame> Instance() {
        // Empty while no CardGame runs, which the test uses both to wait for the game and to see
        // that it has gone.
        return GameProcedure::GetInstance()->RunningGame().As<CardGame>();
    }
    MSceneType GameMode() const override { return Cards; }
    void Init(const Shared<Protos::RoomInfo>& room) override {
        GameBase::Init(room);
        Protos::UPrepareRequest seat; // at that server's table one asks who is the spy
        seat.Sit = 3;
        seat.Ready = true;
        Networker::GetInstance()->Send({Opcode::UPrepareRequest, seat});
    }
    void AddListener() override { Messages().Listen(true); }
    void RemoveListener() override { Messages().Listen(false); }

    bool isSeated = false;

private:
    static const MoxMessages& Messages() {
        // Made once and shared by all games of this class. The handler gets the game as an
        // argument and captures nothing, so the list may outlive a single game, and Listen(false)
        // takes back just what Listen(true) added.
        static const MoxMessages messages = {Hears<CardGame, Protos::UPrepareResponse>(
            Opcode::UPrepareResponse, [](CardGame& game, const Protos::UPrepareResponse& answer) {
                game.isSeated = MoxMessages::IsGranted(answer);
            })};
        return messages;
    }
};

using RoomKindTest = SignedIn;

} // namespace

TEST_F(RoomKindTest, ANewGameAtATableSaysWhatItsRoomsAreLike) {
    // This stands before the loop because a type can be given a kind only once, as the test below
    // shows, and Enter needs to find it.
    RoomKind::Add(Cards,
                  AtTable({.comeIn = &GameProcedure::ComeIn, .game = &GameBase::Make<CardGame>}));
    for (const char* scene : {"SpyLounge", ""}) { // a bundle, and a document
        Enter("spy-library", scene, Cards);
        Await([] { return CardGame::Instance() && CardGame::Instance()->isSeated; });
        AwaitNode("UIRefreshScene");
        // The gift needs time to turn up, or its absence below would say nothing; in the garden at
        // the end it does appear.
        Run(1);
        auto shows = [](const char* button) {
            return Node::FindInWorld("UIRefreshScene")->FindDeep(button)->IsActive();
        };
        EXPECT_TRUE(shows("btn_ActionWheel")) << scene;
        for (const char* button : {"jumpBtn", "backBtn", "Place"})
            EXPECT_FALSE(shows(button)) << button << " of " << scene;
        EXPECT_FALSE(Node::FindInWorld("onlineTime")) << "a gift lies over the seats";
        // Each round has to end at home, so that the second scene starts without a game left from
        // the first.
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
        EXPECT_FALSE(CardGame::Instance()) << scene;
    }
    // An ordinary room after the table: what the table hid must be back.
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    EXPECT_TRUE(RoomButtons::Shows(RoomButtons::Jump)) << "it stays with its own rooms";
    AwaitNode("onlineTime");
}

TEST_F(World, KindsOfRoomsMayHaveManyNumbers) {
    // Both ends belong to a range. The second call claims 1009 and 1010, but 1009 is taken: it
    // reports an error, keeps its first kind, and 1010 still becomes a course. 999 lies just
    // outside.
    const auto first = MSceneType(1000), last = MSceneType(1009), next = MSceneType(1010);
    RoomKind::Add(first, last, {.isAlone = true});
    ExpectError("rooms of the type 1009"); // it has a kind already
    RoomKind::Add(last, next, {.isCourse = true});
    EXPECT_TRUE(RoomKind::Of(first).isAlone && RoomKind::Of(last).isAlone);
    EXPECT_TRUE(RoomKind::Of(next).isCourse);
    EXPECT_FALSE(RoomKind::Of(MSceneType(999)).isAlone || RoomKind::Of(next).isAlone);
}
