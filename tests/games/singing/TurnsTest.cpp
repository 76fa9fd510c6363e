// Singing in turns, whatever comes late or ends early.
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/turns/RobSongClip.h"
#include "games/singing/turns/RobSongController.h"
#include "games/singing/turns/RobSongMono.h"
#include "games/singing/turns/RobSongRanking.h"
#include "games/singing/turns/RobSongView.h"
#include "hub/HomeController.h"
#include "net/ServerDay.h"
#include "net/socket/NetDispatcher.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/games/NextRoom.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/stack/HiddenPages.h"

namespace {

// Plays the server of a singing game: events or a whole room state are handed to the view, and
// then the tests look at the page, its lyrics, the avatars or what another guest has heard. Come
// has to run first in each test of a room, because it waits for the view that the other helpers
// use. Tell passes on one event as if it had just happened, while ComeBack hands over a room whose
// list of events tells a returning user what they missed. Loading and fading take time, so the
// tests Run or Await before they look at the outcome. The ranking test at the end needs no room.
enum Topic {
    GameBegins = 2,
    RoundBegins = 3,
    LeadBegins = 4,
    GrabOpens = 6,
    GrabEnds = 7,
    SingBegins = 8,
    // Counts on from SingBegins, so it is 9.
    RoundEnds
};

class TurnsTest : public NextRoom {
protected:
    // Looked up anew at each call, since there is no view before the room is entered nor after it
    // is left. A test may therefore ask whether it is there at all.
    static Ref<RobSongView> View() { return RobSongController::Instance->robSongView; }
    void Come() {
        Enter("singing-in-turns", "SingingGarden", MSceneType::RobSong);
        // Entering isn't enough: events go straight to the view, so it must exist, and joining the
        // voice chat takes longer still. The config is checked before it is asked, as it may not
        // be there yet.
        Await([] {
            auto voice = PersonalChatVoice::Instance();
            return View() && voice->zeGoSDKConfig && voice->zeGoSDKConfig->IsJoinVoice();
        });
    }
    // Names the own user as the only one and leaves CreateTime unset. Tests about other singers or
    // about old events change those fields afterwards.
    static Protos::GEvent Event(Topic topic, const std::string& song, unsigned round) {
        Protos::GEvent event;
        event.Topic = topic;
        event.Round = round;
        event.Users = {OwnId()};
        event.Song.Make().SongId = song;
        event.Song->EndTime = 9000;
        return event;
    }
    // Calls the view directly, without the network, so the event has been handed over when this
    // returns. What it sets off, such as loading a song, may still take a while.
    static void Tell(Topic topic, const std::string& song, unsigned round = 1) {
        Protos::GEventPush push;
        push.E = Event(topic, song, round);
        View()->SongGEventPush(push);
    }
    // Lists what has happened in the round up to the given topic. GrabOpens in round 2 gives the
    // topics 3 and 6, SingBegins gives 3, 7 and 8.
    static void ComeBack(Topic topic, const std::string& song, unsigned round) {
        auto room = Create<Protos::RoomInfo>();
        room->RoomType = unsigned(MSceneType::RobSong);
        room->GrabSing.Make().Status = 1;
        room->GrabSing->Events = {Event(RoundBegins, song, round)};
        // A song that is being sung was grabbed before, and that event names who grabbed it.
        if (topic == SingBegins)
            room->GrabSing->Events.push_back(Event(GrabEnds, song, round));
        room->GrabSing->Events.push_back(Event(topic, song, round));
        // Goes to each service of the room and not just to the view, as the others take part in a
        // return too.
        RoomService::EachOne([&](RoomService& one) { one.RoomJoinOk(room, true); });
    }
    // Empty until the song of the round has been loaded, so tests wait for it by turning it into a
    // bool.
    static Shared<SongKrcData> Lyrics() { return View()->Page()->clip->Lyrics(); }
};

} // namespace

TEST_F(TurnsTest, ALateSongOfTheLastRoundDoesNotCount) {
    Come();
    Tell(RoundBegins, "Cartwheel");
    // The first song must be there before the delay is set, or its own request would use up the
    // one delayed answer.
    Await([] { return bool(Lyrics()); });
    // Holds back one answer by two seconds. That is the one for Lanterns; Rocket is asked for
    // later and comes at once.
    server->Make("song/songLibrary", "delay=2&times=1");
    Tell(RoundBegins, "Lanterns");
    Run(0.5);
    Tell(RoundBegins, "Rocket", 2);
    Await([] { return bool(Lyrics()); });
    // Half a second has passed since Lanterns was asked for, so three more are enough for its
    // answer to come in after Rocket's.
    Run(3);
    EXPECT_EQ(Lyrics()->ti, "Rocket");
}

// Three seconds to wait, then six to grab it.
TEST_F(TurnsTest, WhoComesBackMayGrabASongAsLongAsTheOthers) {
    Come();
    // The age of the events below is reckoned from the server's time, which isn't known right
    // after entering.
    Await([] { return ServerDay::Time().has_value(); });
    auto button = View()->Page()->ThisNode().FindDeep("QcButtonClick")->Get<engine::Button>();
    // After 1 second the wait of three still runs. After 5 the grab is open, as it lasts from 3 to
    // 9. After 20 it is long over.
    for (auto [since, canGrab] : {std::pair{1, false}, {5, true}, {20, false}}) {
        auto event = Event(GrabOpens, "Rocket", 2);
        event.CreateTime = std::int64_t(*ServerDay::Time()) - since;
        Protos::GEventPush push;
        push.E = event;
        View()->SongGEventPush(push);
        // Short enough to stay within the same phase: 1.3 seconds are still before 3, and 5.3
        // still before 9.
        Run(0.3);
        // A button that is hidden may still be interactable, so both are needed for somebody to be
        // able to tap it.
        EXPECT_EQ(button->IsInteractable() && button->ThisNode().IsActive(), canGrab) << since;
    }
}

TEST_F(TurnsTest, MusicThatComesAfterItsTurnStaysSilent) {
    // ALSA is the sound system of Linux. Playing music on a machine without a sound card logs
    // errors of it, which say nothing about the game.
    AllowErrors("ALSA");
    Come();
    Tell(RoundBegins, "Rocket");
    Await([] { return bool(Lyrics()); });
    Tell(LeadBegins, "Rocket");
    // Follows with no Run in between, so music that the lead has begun to fetch arrives when its
    // turn is over already.
    Tell(GrabEnds, "Rocket");
    Run(1);
    EXPECT_FALSE(View()->Page()->clip->IsPlaying());
}

// The words would come all at once, when others sing already.
TEST_F(TurnsTest, WhoSleptThroughTheirTurnShowsNobodyItsWords) {
    AllowErrors("ALSA");
    auto zola = Create<Guest>(*PROTOCOLS::URL, "Zola");
    zola->Enter("singing-in-turns");
    // She has to be in the room before the own user sings, or she could miss what is shared.
    Await([&] { return zola->isIn; });
    Come();
    Await([] { return ServerDay::Time().has_value(); });
    Tell(RoundBegins, "Rocket");
    Await([] { return bool(Lyrics()); });
    constexpr int Untold = 0; // some servers say only how long one sings
    // An event of 20 seconds ago is over if it lasts 9000 milliseconds, so its words stay hidden.
    // With no length told and a start 1 second ago they are shown. That case has to come last,
    // because what zola has heard is kept from one pass to the next.
    for (auto [topic, lasts, since, shows] : {std::tuple(LeadBegins, 9000, 20, false),
                                              {SingBegins, 9000, 20, false},
                                              {LeadBegins, Untold, 1, true}}) {
        // Makes the own user the singer, without which there would be no words of theirs to share.
        Tell(GrabEnds, "Rocket");
        Protos::GEventPush push;
        push.E = Event(topic, "Rocket", 1);
        push.E->Song->EndTime = lasts;
        push.E->CreateTime = std::int64_t(*ServerDay::Time()) - since;
        View()->SongGEventPush(push);
        // The end comes before any time has passed. For the first two cases it must not share a
        // closed panel either, since the check below looks just for the key and not for what it
        // says.
        Tell(RoundEnds, "Rocket");
        Run(0.5);
        EXPECT_EQ(zola->heard.contains("OpenKRCPlane"), shows) << topic;
    }
}

TEST_F(TurnsTest, WhoComesBackToAnotherRoundSingsItsSong) {
    AllowErrors("ALSA");
    Come();
    Tell(RoundBegins, "Cartwheel");
    Await([] { return bool(Lyrics()); });
    // The room is in round 2 with another song, so the lyrics of Cartwheel must give way although
    // no live event announced the new round.
    ComeBack(GrabOpens, "Rocket", 2);
    Await([] { return bool(Lyrics()); });
    EXPECT_EQ(Lyrics()->ti, "Rocket");
    ComeBack(SingBegins, "Rocket", 2); // the answer to the grab was lost
    Run(1);
    EXPECT_TRUE(View()->Page()->clip->IsPlaying());

    // Taken while they sing, so it is the place on the stage.
    const Vector3 stage = OwnPlayer()->ThisNode().Position();
    // The same state once more, as after another short loss of the link. Whoever sings already
    // must not be moved again.
    ComeBack(SingBegins, "Rocket", 2);
    Run(0.5);
    EXPECT_LT((OwnPlayer()->ThisNode().Position() - stage).Length(), 0.1f) << "off the stage";
}

TEST_F(TurnsTest, ASongThatIsStillOnItsWayIsSungAsSoonAsItIsThere) {
    AllowErrors("ALSA");
    Come();
    // Makes the song come a second after the room says that it is being sung.
    server->Make("song/songLibrary", "delay=1&times=1");
    ComeBack(SingBegins, "Rocket", 2);
    ::Await([] { return View()->Page()->clip->IsPlaying(); });
    // The text that is looked for is logged when the score of a turn is pushed. It must not have
    // appeared by the time the music starts, or the turn was counted while the song was still
    // loading.
    EXPECT_TRUE(std::ranges::none_of(log, [](const auto& line) {
        return line.contains("抢唱结果推送分数");
    })) << "judged before they sang";
}

TEST_F(TurnsTest, WhoComesInTheMiddleOfASongReadsAlong) {
    auto zola = Create<Guest>(*PROTOCOLS::URL, "Zola");
    zola->Enter("singing-in-turns");
    Await([&] { return zola->isIn; });
    Protos::OpenKRCPlane panel;
    panel.IsOpen = true;
    panel.Songer = "Rocket";
    // Shared before the own user is in the room, so they can't hear it live and depend on what the
    // room has kept.
    zola->Share("OpenKRCPlane", panel);
    Protos::KRCSync words;
    words.Mid = "Up it goes";
    zola->Share("KRCSync", words);
    // Gives both messages time to reach the server before the own user enters.
    Run(0.5);
    Come();
    auto reader = View()->Page()->readKRCFile;
    // The panel fades in, so nearly full alpha counts as shown.
    Await([&] { return engine::CanvasGroup::At(reader->ThisNode()).alpha > 0.9f; });
    auto labels = reader->ThisNode().GetAllBelow<engine::Label>();
    EXPECT_TRUE(
        std::ranges::any_of(labels, [](auto label) { return label->Text() == "Up it goes"; }));
}

// Who sleeps in the middle of their turn tells late that their words are over, or not at all.
TEST_F(TurnsTest, WordsAreThoseOfWhoeverSingsNow) {
    Come();
    auto room = Create<Protos::RoomInfo>();
    room->RoomType = unsigned(MSceneType::RobSong);
    Protos::OpenKRCPlane panel;
    panel.IsOpen = true;
    // Both have left an open panel in their state, and nothing in it tells which one is out of
    // date. The events of the round have to decide.
    for (const char* who : {"sings", "slept"}) {
        auto& user = room->Users.emplace_back();
        user.UserInfo.Make().UserId = panel.Songer = who;
        user.UserState.Make().Values["OpenKRCPlane"] = panel.Serialize();
    }
    // Only the grab names the singer, so the view has to remember them from there when the next
    // event has no users.
    auto got = Event(GrabEnds, "Rocket", 2), sings = Event(SingBegins, "Rocket", 2);
    got.Users = {"sings"};
    sings.Users.clear(); // some servers name them only once
    room->GrabSing.Make().Status = 1;
    room->GrabSing->Events = {got, sings};
    View()->RoomJoinOk(room, true);
    Node& words = View()->Page()->readKRCFile->ThisNode();
    auto shows = [&] { return engine::CanvasGroup::At(words).alpha > 0.9f; };
    Await(shows);
    // The panel names its singer, which tells whose of the two was chosen.
    EXPECT_TRUE(std::ranges::any_of(words.GetAllBelow<engine::Label>(), [](const auto& label) {
        return label->Text().starts_with("sings");
    }));
    SharedKeys::Tell("OpenKRCPlane", "", {});
    Run(0.5);
    EXPECT_TRUE(shows());
    // The end of the round hides the words by itself, as the singer may be asleep and never say
    // that they are over.
    Tell(RoundEnds, "Rocket", 2);
    Run(0.5);
    EXPECT_FALSE(shows());
}

// Others don't count the song that is being sung before it has ended.
TEST_F(TurnsTest, WhoComesBackSeesTheSamePlacesAsTheOthers) {
    Come();
    auto singer = [](const char* id, unsigned seat, unsigned grabbed) {
        Protos::GUser user;
        user.UserId = id;
        user.Sit = seat;
        user.GrabNumSuccess = grabbed;
        return user;
    };
    auto room = Create<Protos::RoomInfo>();
    room->RoomType = unsigned(MSceneType::RobSong);
    room->GrabSing.Make().Status = 1;
    // The room counts the grab of the running song already: one for the first seat, none for the
    // second.
    room->GrabSing->Users = {singer("sings", 1, 1), singer("waits", 2, 0)};
    room->GrabSing->Users[1].Score = {50};
    room->GrabSing->Users[0].Score = {50};
    auto ended = Event(RoundEnds, "Cartwheel", 1);
    // As of the last round that ended, neither has a grab. With equal scores of 50 that is a tie,
    // and seat 1 stays first. Going by the room's own counts, fewer grabs would win and seat 2
    // would be first.
    ended.RoundResult.Make().Users = {singer("sings", 1, 0), singer("waits", 2, 0)};
    room->GrabSing->Events = {ended, Event(RoundBegins, "Rocket", 2)};
    RoomService::EachOne([&](RoomService& one) { one.RoomJoinOk(room, true); });
    auto seats = View()->Page()->ThisNode().FindDeep("Seats");
    // Children count from 0 and seats from 1, so child 0 is the seat of "sings".
    auto placeAt = [&](std::size_t seat) {
        return seats->Child(seat)->FindDeep("Place")->Get<engine::Label>()->Text();
    };
    EXPECT_EQ(placeAt(0), "1");
    EXPECT_EQ(placeAt(1), "2");
}

TEST_F(TurnsTest, NobodyIsAskedAboutASeatThatTheyCantGiveUp) {
    Come();
    // The dialog may not have been made yet, or be there but faded out. Neither counts as asking.
    auto isAsked = [] {
        auto dialog = Node::FindInWorld("hintbillboard");
        return dialog && engine::CanvasGroup::At(*dialog).alpha > 0;
    };
    // Puts the own user on seat 1 and taps it, which asks whether they want to give it up.
    auto ask = [&] {
        View()->Page()->AddHead(1, OwnId(), {});
        View()->Page()->seatTapped(1);
        Await(isAsked);
    };
    ask();
    auto room = Create<Protos::RoomInfo>(); // in which they have lost it with their link
    room->RoomType = unsigned(MSceneType::RobSong);
    // A game without users, so the own user has no seat in it any more and the open question has
    // lost its point.
    room->GrabSing.Make();
    RoomService::EachOne([&](RoomService& one) { one.RoomJoinOk(room, true); });
    Run(0.5);
    EXPECT_FALSE(isAsked());

    ask();
    // A seat can't be given up once the game runs, so the question has to close here too.
    Tell(GameBegins, "");
    Run(0.5);
    EXPECT_FALSE(isAsked());
}

TEST_F(TurnsTest, EachGameBeginsAtItsFirstSong) {
    Come();
    auto shown = [] {
        View()->GameStartPush({}); // others play this game
        return Node::FindInWorld("DurationRpund")->Get<engine::Label>()->Text();
    };
    const std::string first = shown();
    // Otherwise two empty texts would pass the comparison at the end.
    EXPECT_NE(first, "");
    // Moves the counter far from its start, so that a new game which keeps it is noticed.
    Tell(RoundBegins, "Rocket", 12);
    View()->SongGameFinishPush({});
    EXPECT_EQ(shown(), first) << "it is still the last song of the game before";
}

TEST_F(TurnsTest, AGrabNamesTheRoundThatBeganLast) {
    Come();
    Tell(RoundBegins, "Rocket", 5);
    // Round 0 means that none was told. It must not replace the 5 that came with the beginning of
    // the round.
    Tell(GrabOpens, "Rocket", 0); // as from servers that tell it only once
    std::string told;
    // The round that the grab names is read from the log. The sink writes to a local string and
    // therefore has to be removed before the test ends.
    int sink = Log::AddSink([&](Log::Level, std::string_view line) { told += line; });
    View()->Page()->grabbed();
    Log::RemoveSink(sink);
    // The text means "round 5".
    EXPECT_TRUE(told.contains("第5轮")) << told;
}

// The users of the last event may be all players, in the order of their seats.
TEST_F(TurnsTest, OnlyWhoGrabbedTheSongSings) {
    Come();
    // The grab went to zola alone. The own user comes first in the next event, yet that list
    // doesn't decide who sings.
    for (auto [topic, users] :
         {std::pair(GrabEnds, std::vector<std::string>{"zola"}), {SingBegins, {OwnId(), "zola"}}}) {
        Protos::GEventPush push;
        push.E = Event(topic, "Rocket", 1);
        push.E->Users = users;
        View()->SongGEventPush(push);
    }
    Run(0.5);
    // Singers lose control of their avatar while they are on stage, so having it shows that the
    // own user was left where they were.
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
}

TEST_F(TurnsTest, WhoLooksAtAnotherPageHasSungInTimeAllTheSame) {
    Come();
    bool hasSung = false;
    View()->Page()->sung.Add(Callback<>([&] { hasSung = true; }));
    // Starts a turn of one second, which has to end while the page can't be seen.
    View()->Page()->QcingStart(1);
    HiddenPages another;
    another.Hide();
    // An inactive page gets no updates of its own in the usual way, so the end of the turn must
    // not hang on them.
    EXPECT_FALSE(View()->Page()->ThisNode().IsActive());
    Run(1.5);
    EXPECT_TRUE(hasSung);
}

TEST_F(TurnsTest, WhoLeavesInTheMiddleOfAGameIsAwayAndNamedInTheResults) {
    auto zola = Create<Guest>(*PROTOCOLS::URL, "Zola");
    zola->Enter("singing-in-turns");
    Await([&] { return zola->isIn; });
    Come();
    View()->GameStartPush({});
    View()->Page()->AddHead(2, zola->id, {.isGameStart = true});
    auto isAway = [] {
        // Child 1 is seat 2, on which zola sits.
        return Node::FindInWorld("Seats")->Child(1)->FindDeep("offLine")->IsActive();
    };
    EXPECT_FALSE(isAway());
    Protos::RoomLeavePush gone; // the server tells nothing else of it
    gone.UserId = zola->id;
    // Sent through the dispatcher like a message from the socket, so it reaches whoever listens
    // for it and not just the view.
    NetDispatcher::Dispatch(SocketEvent::NameOf(Network::Opcode::RoomLeavePush),
                            Any(gone.Serialize()));
    EXPECT_EQ(View()->Page()->UserOn(2), zola->id) << "they may come back";
    EXPECT_TRUE(isAway());

    auto ann = Create<Guest>(*PROTOCOLS::URL, "Ann"); // she was never there together with the user
    Protos::GGameFinishPush push;
    push.Users.emplace_back().UserId = ann->id;
    // The end of the game settles the open question, and the second callback runs although nobody
    // has tapped anything.
    bool goesOn = false; // somebody whom a friend has called away
    LeaveQuestion::AskInGame([] {}, [&] { goesOn = true; });
    View()->SongGameFinishPush(push);
    EXPECT_TRUE(goesOn);
    // Her name isn't known here and has to be fetched, so the row gets its text some time after
    // the push.
    Await([] {
        auto rows = Node::FindInWorld("Rows");
        return rows && rows->ChildCount() > 0 &&
               rows->Child(0)->FindDeep("textName")->Get<engine::Label>()->Text() == "Ann";
    });
}

// Who loses their link is hidden until they are back. Who has no link just then isn't told that they are.
TEST_F(TurnsTest, WhoCameBackMeanwhileIsSeen) {
    auto zola = Create<Guest>(*PROTOCOLS::URL, "Zola");
    zola->Enter("singing-in-turns");
    Come();
    auto avatar = [&] { return AiController::GetInstance()->GetAi(zola->id); };
    Await([&] { return bool(avatar()); });
    auto room = Create<Protos::RoomInfo>();
    room->RoomType = unsigned(MSceneType::RobSong);
    auto& singer = room->GrabSing.Make().Users.emplace_back();
    singer.UserId = zola->id;
    singer.Sit = 2;
    // First lost, then back. The second pass shows that the avatar doesn't stay hidden once the
    // room says that its user has a link again.
    for (unsigned isLost : {1u, 0u}) {
        singer.Offline = isLost;
        View()->RoomJoinOk(room, true);
        EXPECT_EQ(avatar()->gethide(), isLost == 1);
    }
}

TEST_F(TurnsTest, WhoLeavesTheStageInTheMiddleOfASongIsFree) {
    AllowErrors("ALSA");
    Come();
    Tell(RoundBegins, "Rocket");
    Await([] { return bool(Lyrics()); });
    Tell(GrabEnds, "Rocket");
    Tell(SingBegins, "Rocket");
    Run(1);
    // Makes sure that they are held on the stage, or leaving it would prove nothing.
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    // The view goes with the room, so nothing of the song can hold the user afterwards.
    EXPECT_FALSE(View());
    Enter("moon-garden");
    ExpectUsual("home");
}

TEST_F(TurnsTest, ASeatIsAskedForUntilThereIsAnAnswer) {
    Come();
    server->Make("games", "break=1"); // the game doesn't begin without them
    // Loses just the first answer, so that a second request can succeed.
    server->Make("rooms/GPrepareRequest", "lose=1&times=1");
    View()->Page()->seatTapped(2);
    // Still within the time in which the first answer may come. Seat 0 below means that they have
    // none.
    Run(7);
    EXPECT_EQ(View()->Page()->RetrGeadId(OwnId()), 0) << "the first answer may just be slow";
    EXPECT_TRUE(UILoading::Instance()->IsShown()) << "so nothing else is tapped in vain";
    View()->Page()->seatTapped(5); // nothing else meanwhile
    // Seat 2 and not 5: the tap in between was ignored, and the first wish was asked for again.
    Await([] { return View()->Page()->RetrGeadId(OwnId()) == 2; });
    EXPECT_FALSE(UILoading::Instance()->IsShown());
}

TEST_F(TurnsTest, WhoseSeatHasNoAnswerAsTheGameBeginsHasItAllTheSame) {
    Come();
    server->Make("games", "break=1");
    // Without a number of times each answer is lost, so the seat below can't come from one.
    server->Make("rooms/GPrepareRequest", "lose=1");
    View()->Page()->seatTapped(2);
    Run(1);
    // The beginning of the game ends the waiting, since nobody can ask for a seat any more.
    Tell(GameBegins, "");
    EXPECT_FALSE(UILoading::Instance()->IsShown());
    Await([] { return View()->Page()->RetrGeadId(OwnId()) == 2; });
}

TEST_F(TurnsTest, ARefusedSeatSaysMoreThanItsReason) {
    AllowErrors("ALSA");
    Come();
    // The server's own answers are lost, so the toast comes from the refusals made here.
    server->Make("rooms/GPrepareRequest", "lose=1");
    for (auto [reason, told] : {std::pair("", "That didn't work"), {"Later", "No seat: Later"}}) {
        View()->Page()->seatTapped(1);
        Protos::GPrepareResponse refused;
        // Any code but 0 would do as a refusal; the reason goes into Msg.
        refused.Result.Make().Code = 1;
        refused.Result->Msg = reason;
        View()->JoinRespone(refused);
        Run(0.1);
        auto toast = Node::FindInWorld("UGUI/UILayerSys/UniversalHnit");
        EXPECT_EQ(toast->GetBelow<engine::Label>()->Text(), told);
    }
}

// The averages are 81 for best, 80 for once, same and often (90 and 70), and 0 for bad. Among the
// three with 80, often comes last for its two grabs, while once and same keep the order in which
// they were given. Quiet has no score at all and ranks even below a score of 0.
TEST(RobSongRankingTest, SortsByAverageThenByFewerGrabs) {
    auto user = [](const char* id, std::vector<std::uint32_t> scores, std::uint32_t grabs) {
        Protos::GUser one;
        one.UserId = id;
        one.Score = std::move(scores);
        one.GrabNumSuccess = grabs;
        return one;
    };
    std::string order;
    for (const auto& one : RobSongRanking::Sorted(
             {user("quiet", {}, 0), user("bad", {0}, 1), user("often", {90, 70}, 2),
              user("once", {80}, 1), user("same", {80}, 1), user("best", {81}, 3)}))
        order += one.UserId + " ";
    EXPECT_EQ(order, "best once same often bad quiet ");
    // 85 is still an A and half a point more is an S, so the average must not be cut to a whole
    // number before it is graded.
    EXPECT_STREQ(RobSongRanking::Grade(85), "A");
    EXPECT_STREQ(RobSongRanking::Grade(85.5f), "S");
}
