// Parkour with the whole client: levels, runs without an end, and what is refused on the way.
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatMono.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "games/parkour/ParkourEndlessGame.h"
#include "games/parkour/ParkourGameEvent.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/parkour/ParkourTrack.h"
#include "games/parkour/ParkourUserStagesData.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "room/GameProcedure.h"
#include "room/RoomService.h"
#include "tests/SignedIn.h"
#include "ui/dialogs/LeaveQuestion.h"

namespace {

// Plays parkour in the signed-in client against the test server, with levels as well as runs
// without an end. Play enters a room and waits until the user can move; GoOnto and Fall then put
// the player somewhere and let the game notice it by itself. What the game announces through Pass
// and End gathers in one static text, which Told hands out and empties. LetGo and isHeld stand for
// something that holds the player, so that a test can see whether the game frees them.
class ParkourTest : public SignedIn {
protected:
    ParkourTest() {
        Watcher::On(ParkourGameEvent::Pass, {&OnPass});
        Watcher::On(ParkourGameEvent::End, {&OnEnd});
    }
    static void OnPass(const std::string& level, const int&, const int& stars) {
        told += "level " + level + ": " + ToText(stars) + " stars ";
    }
    static void OnEnd(const int& level) {
        // An end at level 0 leaves no trace in the text.
        told += level > 0 ? "reached " + ToText(level) + " " : "";
    }
    // Empties the text as it reads it, so each check sees only what came since the last one. The
    // text is static and outlives a fixture.
    static std::string Told() { return std::exchange(told, ""); }

    static bool IsPlaying() { return PlayerController::GetInstance()->IsContorl && OwnPlayer(); }
    static void Play(MSceneType type) {
        const char* room = type == MSceneType::LevelParkour ? "parkour" : "endless-evening";
        Enter(room, "", type);
        // Both are needed: the game may already count as playing while the own player is missing
        // or can't be controlled yet.
        Await([=] { return GameProcedure::GetInstance()->IsPlaying(type) && IsPlaying(); });
    }
    static Vector3 Place() { return PlayerController::GetInstance()->GetRolePosition(); }
    // Sorted along z, so index 0 is the piece nearest the start. Pieces that are switched off
    // don't count as part of the course.
    static std::vector<Ref<ParkourTrack>> Tracks() { // that show, in their order
        auto tracks = Node::FindBehaviours<ParkourTrack>();
        std::erase_if(tracks, [](const auto& track) { return !track->ThisNode().IsActive(); });
        std::ranges::sort(tracks, {}, [](const auto& track) { return track->StartPos().z; });
        return tracks;
    }
    static void GoOnto(const Ref<ParkourTrack>& track) {
        track->SetPlayerToBornPos();
        World::Run(0.2);
    }
    // Drops the player 30 below where they are, and leaves it to the game to find that they fell.
    static void Fall() {
        PlayerController::GetInstance()->SetRolePosition(Place() + Vector3{0, -30, 0});
        World::Run(0.2);
    }
    static bool IsShown(const char* node) {
        auto found = Node::FindInWorld(node);
        return found && found->IsActive();
    }
    static bool OffersToInvite() { // on the room's card, or in the list of people
        auto card = Node::FindBehaviour<CommonChatMono>();
        card->OpenRoomInfo(true);
        auto people = Node::FindBehaviour<ChatPeople>();
        people->ShowPeople(true);
        const bool offers = IsShown("InviteFriends") || IsShown("InviteHere");
        people->ShowPeople(false);
        card->OpenRoomInfo(false);
        return offers;
    }
    static void LetGo() { isHeld = false; }
    static inline bool isHeld = false;
    static inline std::string told;
};

} // namespace

TEST_F(ParkourTest, ALevelIsPassedWithAFallAndTheNextOneOpens) {
    AllowErrors("request"); // the server refuses to keep it
    Play(MSceneType::LevelParkour);
    auto game = ParkourLevelGame::Running();
    EXPECT_EQ(game->curStage, 1);
    // Nothing is passed yet, so only level 1 has a record.
    EXPECT_EQ(game->stagesData->stage_list.size(), 1u);
    EXPECT_FALSE(OffersToInvite()) << "one runs it alone";
    auto tracks = Tracks();
    ASSERT_EQ(tracks.size(), 3u);
    // Each piece has to start where the one before it ends, or there would be a gap or a step.
    for (std::size_t i = 1; i < tracks.size(); ++i)
        EXPECT_LT((tracks[i]->StartPos() - tracks[i - 1]->EndPos()).Length(), 0.01f);

    auto clock = Node::FindInWorld("UIParkourGame")->FindDeep("TimeRect")->Find("Time");
    auto stands = [&] { return clock->Get<engine::Label>()->Text() == "00:00:00"; };
    EXPECT_TRUE(stands());
    GoOnto(tracks[1]);
    // The clock stands on the first piece and starts once the player is past it.
    EXPECT_FALSE(stands());
    Fall();
    // A fall leads back to the first piece but ends nothing, so Told stays empty.
    EXPECT_LT(Place().z, tracks[0]->EndPos().z);
    EXPECT_EQ(Told(), "");
    // Refuses the next record only. The level must count as passed all the same, and level 2 must
    // open.
    server->Make("room/roomPaokuStageRecord", "refuse=7&times=1");
    GoOnto(tracks[2]);
    // One fall costs one star: two here, three in the run without a fall below.
    EXPECT_EQ(Told(), "level 1: 2 stars ");
    EXPECT_FALSE(IsPlaying());
    EXPECT_FALSE(RoomService::IsAnyUnderWay()) << "who leaves the result is asked about the game";
    Await([] { return IsShown("PassResult"); });
    EXPECT_EQ(std::string(game->stagesData->stage_id), "2");

    // Take is given what to call when the player is let go. Restart has to call it before the new
    // run, which the cleared flag shows.
    isHeld = true; // by somebody's hand, beside which they would stand
    PlayerController::GetInstance()->Take({&LetGo});
    game->Restart(); // and this time without a fall
    Run(0.2);
    EXPECT_TRUE(stands());
    EXPECT_FALSE(isHeld);
    EXPECT_TRUE(IsPlaying());
    EXPECT_TRUE(RoomService::IsAnyUnderWay());
    GoOnto(tracks[1]);
    GoOnto(tracks[2]);
    EXPECT_EQ(Told(), "level 1: 3 stars ");
    Await([] { return IsShown("PassResult"); });
    game->NextStage();
    Await([] {
        // Running may still give the old game, or a new one that isn't set up, so the wait asks
        // for the level and IsInit as well.
        auto next = ParkourLevelGame::Running();
        return next && next->curStage == 2 && next->IsInit && IsPlaying();
    });
    // Index 0 is level 1. Its three stars come from the second run, as the record of the first one
    // was refused.
    EXPECT_EQ(ParkourLevelGame::Running()->stagesData->stage_list.at(0)->star,
              3); // as the server says
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    EXPECT_FALSE(GameProcedure::GetInstance()->RunningGame());
    EXPECT_FALSE(IsShown("UIParkourGame"));
    // Play names no level, so the game itself has to go on with the one that was reached.
    Play(MSceneType::LevelParkour);
    EXPECT_EQ(ParkourLevelGame::Running()->curStage, 2);
}

TEST_F(ParkourTest, PeopleSeeEachOtherAlsoAfterALostLink) {
    auto ann = Create<Guest>(*PROTOCOLS::URL, "Ann");
    ann->Enter("parkour");
    Await([&] { return ann->isIn; });
    Play(MSceneType::LevelParkour);
    auto game = ParkourLevelGame::Running();
    auto isSeenOn = [&](const Ref<ParkourTrack>& track) {
        // There is no position until Ann's client has received one, so the pointer is checked
        // first.
        const auto* place = ann->positions.Get(OwnId());
        return place && place->z > track->StartPos().z;
    };
    GoOnto(Tracks()[1]);
    Await([&] { return isSeenOn(Tracks()[1]) && AiController::GetInstance()->GetAi(ann->id); });
    RoomSync::GetInstance()->Reconnection(); // as each new login does
    AwaitRoom("parkour");
    // It has to be the same object: a new game would have thrown the player back to the start.
    EXPECT_EQ(ParkourLevelGame::Running(), game);
    GoOnto(Tracks()[2]);
    // Three stars mean that the lost link wasn't counted as a fall.
    EXPECT_EQ(Told(), "level 1: 3 stars ");
    Await([&] { return isSeenOn(Tracks()[2]); });
}

TEST_F(ParkourTest, WhoCantBuildACourseReadsItAndIsHome) {
    AllowErrors("request"); // the server refuses
    // Each refusal holds for one request, so the next case starts with a willing server. The last
    // case has no path and fails by its level alone.
    const struct {
        const char *name, *path, *trouble, *stage;
    } cases[] = {{"the record is refused", "room/getRoomPaokuStage", "refuse=7&times=1", ""},
                 {"the room is refused", "room/roomScene", "refuse=404&times=1", ""},
                 {"there is no such level", "", "", "99"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        if (*one.path)
            server->Make(one.path, one.trouble);
        auto room = Room("parkour", "", MSceneType::LevelParkour);
        room->stageId = one.stage;
        HomeController::GetInstance()->JumpToRefreshScene(room);
        Await([] { return !GameProcedure::GetInstance()->RunningGame(); });
        EXPECT_TRUE(IsShown("UniversalHnit"));
        AwaitNode("UIMain");
        // A notice left over from this case would satisfy the next one's check.
        Run(4);
    }
    Play(MSceneType::LevelParkour);
}

TEST_F(ParkourTest, WhoTurnsBackWhileItLoadsWalksElsewhereAsUsual) {
    // Each moment is tried with both kinds of parkour, from before anything has loaded until the
    // pieces stand.
    const struct {
        const char* name;
        bool (*hasCome)();
    } moments[] = {{"at once", [] { return true; }},
                   {"the course comes", [] { return bool(Node::FindInWorld("ParkourRoot")); }},
                   {"it stands", [] { return !Tracks().empty(); }}};
    AllowErrors("房间已经不存在了"); // the server has let them in
    for (auto type : {MSceneType::LevelParkour, MSceneType::EndlessParkour})
        for (const auto& moment : moments) {
            SCOPED_TRACE(moment.name);
            HomeController::GetInstance()->JumpToRefreshScene(Room("parkour", "", type));
            Await(moment.hasCome);
            HomeController::GetInstance()->BackHomeFromLoading();
            AwaitNode("UIMain");
            EXPECT_FALSE(GameProcedure::GetInstance()->RunningGame());
            // A root that stayed behind would also end the next round's wait for the course too
            // early.
            EXPECT_FALSE(Node::FindInWorld("ParkourRoot"));
        }
    Enter("moon-garden");
    Await(&IsPlaying);
    const Vector3 start = Place();
    // Pushes the stick forward in an ordinary room. The player must get on, which a control still
    // locked by the parkour would prevent.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Run(0.7);
    EXPECT_GT((Place() - start).Length(), 0.5f);
}

TEST_F(ParkourTest, ARunWithoutAnEndGoesOnOrBeginsAnew) {
    AllowErrors("piece"); // one of them can't be had
    // The run has to go on with the other pieces when this one can't be loaded.
    server->Make("content/prefab/android/piece_steps", "refuse=404");
    Play(MSceneType::EndlessParkour);
    auto game = ParkourEndlessGame::Running();
    Run(0.2);
    EXPECT_TRUE(OffersToInvite());
    EXPECT_EQ(game->CurLevel(), 1);
    for (int level = 2; level <= 12; ++level) {
        auto tracks = Tracks();
        // Eleven pieces are entered, but no more than five may show at once, so those behind have
        // to go.
        EXPECT_LE(tracks.size(), 5u);
        // The pieces are sorted, so this finds the nearest one that starts ahead of the player.
        // Entering it raises the level by exactly one.
        auto next = std::ranges::find_if(
            tracks, [](const auto& track) { return track->StartPos().z > Place().z; });
        ASSERT_TRUE(next != tracks.end());
        GoOnto(*next);
        EXPECT_EQ(game->CurLevel(), level);
    }
    const float reached = Place().z;
    ExpectError("request");
    server->Make("room/getRoomPaokuRank", "refuse=7&times=1");
    bool isElsewhere = false; // a friend calls, and the user falls before they answer
    // Nobody answers the question; the end of the run has to settle it by calling this.
    LeaveQuestion::AskInGame({}, [&] { isElsewhere = true; });
    Fall();
    EXPECT_TRUE(isElsewhere);
    EXPECT_EQ(Told(), "reached 12 ");
    EXPECT_FALSE(IsPlaying());
    // The player stays about where they fell instead of going back to the start, so that the run
    // can go on from there.
    EXPECT_NEAR(Place().z, reached, 5);
    Await([] { return IsShown("RankingList"); });
    Await([] { // asked again
        auto rows = Node::FindInWorld("RankingList")->FindDeep("mContent");
        return !rows->Find("Wait") && rows->ChildCount() > 0;
    });

    // Start goes on with the same run: the fall after it still reports level 12. Restart, further
    // down, begins again at level 1 with the player near the start and four pieces.
    game->Start();
    EXPECT_TRUE(IsPlaying());
    isHeld = true; // the user carries a friend, and would walk on behind the result
    PlayerController::GetInstance()->Take({&LetGo});
    // The game has to free the player as it ends the run, before the result shows.
    Fall();
    EXPECT_FALSE(isHeld);
    EXPECT_EQ(Told(), "reached 12 ");
    isHeld = true; // by somebody's hand, beside which they would stand
    PlayerController::GetInstance()->Take({&LetGo});
    game->Restart();
    Run(0.2);
    EXPECT_FALSE(isHeld);
    EXPECT_EQ(game->CurLevel(), 1);
    EXPECT_LT(Place().z, 6);
    EXPECT_EQ(Tracks().size(), 4u);
}
