// Nights at the fire that are disturbed: the app ends in the middle of a vote, and the way to the voices is lost.
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSmessages.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/werewolf.pb.h"
#include "tests/games/NextRoom.h"
#include "tests/voice/Tones.h"

using engine::Touch;
using enum eLRSIdentity;

namespace {

// The tests bring a game on the server to a chosen step, hold it there and break something. What
// the user sees, hears or may say afterwards has to fit that step, since the game itself has not
// moved on.
class WolfNightsTest : public NextRoom {
protected:
    static constexpr const char* Camp = "wolf-camp";

    static auto Seats() { return LRSDataCtr::Instance(); }
    static void SitDown(int sit, eLRSIdentity card) {
        Enter(Camp, "WolfCamp", MSceneType::LRS12);
        AwaitNode("UILRS");
        // The wish for a card has to be known before the seat is asked for. The wait after that
        // ends when the server's news puts the user on the chair.
        LRSSync::Want(card);
        LRSChairCtr::Instance()->ClickReadyByUi(sit);
        Await([=] { return Seats()->SeatOf(OwnId()) == sit; });
    }
    static void Sit(Guest& guest, int sit, eLRSIdentity card) {
        Protos::PrepareRequest request;
        request.Sit = unsigned(sit);
        request.Ready = true;
        request.Identity = unsigned(card);
        guest.Send(Network::Opcode::WolfPrepareRequest, request);
    }
    // At which the game waits, however long the rest takes.
    void PlayTo(eLRSEvent step) {
        auto isAt = [](eLRSEvent topic) {
            auto event = LRSEventCtr::Instance()->curLrsEvent;
            return event && event->topic == topic;
        };
        // The server hurries until the game starts and then goes on at its usual pace up to the
        // step, where it is held. If the start is already past, as in a second call, the first
        // wait ends at the step itself and the whole way is hurried.
        server->Make("games", "rate=4");
        Await([=] { return isAt(eLRSEvent::EventStart) || isAt(step); });
        server->Make("games", "");
        Await([=] { return isAt(step); });
        server->Make("games", "break=1");
    }
    static std::string KnownWolves() {
        std::string seats;
        for (const auto& [id, user] : Seats()->userDic)
            if (user->identity == Wolf)
                seats += ToText(user->sit) + " ";
        return seats;
    }
    // Ends the client in such a turn, and starts it again. `panel` asks the user for something then.
    void KillInTurn(eLRSIdentity card, eLRSEvent step, const char* panel) {
        // The panel is looked up anew on each try, because the same wait is used after the
        // restart, when the nodes are other ones.
        auto isAsked = [=] {
            auto node = Node::FindInWorld(panel);
            return node && node->IsActive();
        };
        SitDown(3, card);
        PlayTo(step);
        Await(isAsked);
        // What the user knew is written down before the end. Afterwards it has to be the same: a
        // wolf still knows the pack, and others have learnt nothing.
        const std::string wolves = KnownWolves();

        KillAndStart();
        AwaitNode("UIGameReconnectView");
        Touch::Tap(Node::FindInWorld("UIGameReconnectView")->FindDeep("surelevelBtn"));
        Await(isAsked);
        ASSERT_TRUE(Seats()->selfUser);
        EXPECT_EQ(Seats()->selfUser->sit, 3);
        EXPECT_EQ(Seats()->selfUser->identity, card);
        EXPECT_EQ(KnownWolves(), wolves);
        int left = 0;
        // A label such as "0:14" gives 14, and the largest one counts. The range says that the
        // turn goes on with time left to act and without more than 20 seconds.
        for (const auto& label : Node::FindBehaviours<engine::Label>())
            if (std::string text(label->Text()); text.starts_with("0:"))
                left = std::max(left, engine::ToInt(text.substr(2)));
        EXPECT_TRUE(left > 2 && left <= 20) << left;
    }
    // The same as when the relay has begun anew.
    static void LoseVoices() { ChatVoiceSystem::OnLost(); }
    static void AwaitVoices() {
        Await([] {
            // A name alone isn't enough, since the channel is named and joined separately. Both
            // have to be true before a test asks who hears or talks.
            return !ChatVoiceSystem::access->channelName.empty() &&
                   PersonalChatVoice::Instance()->zeGoSDKConfig->IsJoinVoice();
        });
    }
    static bool Hears() { return PersonalChatVoice::Instance()->zeGoSDKConfig->isSpeakerState(); }
    static bool Talks() { return PersonalChatVoice::Instance()->GetVoiceState(); }
};

} // namespace

TEST_F(WolfNightsTest, AKilledAppComesBackToItsVote) {
    KillInTurn(Wolf, eLRSEvent::EventWolfStart, "wolfkillplane");
}

TEST_F(WolfNightsTest, AKilledAppComesBackToItsPotions) {
    KillInTurn(Witch_nvwu, eLRSEvent::EventGodStart, "nvplane");
    // The restarted client has seen nothing of the night itself. The victim is read from the
    // events it was given on return, and their avatar has to lie down as a result of these.
    const auto& events = LRSEventCtr::Instance()->lRSEvents;
    auto night = std::ranges::find(events, eLRSEvent::EventWolfDone,
                                   [](const auto& event) { return event->topic; });
    ASSERT_NE(night, events.end());
    const std::string prey = (*night)->FirstTarget();
    Await([&] {
        auto avatar = AiController::GetInstance()->GetAi(prey);
        return avatar && avatar->curClipname == "wolf_lie";
    });
}

TEST_F(WolfNightsTest, TheMicrophoneStaysAsTheGameLeftIt) {
    tones::Microphone::Use(440);
    auto comeIn = [] {
        Enter(Camp, "WolfCamp", MSceneType::LRS12);
        AwaitNode("UILRS");
        AwaitVoices();
    };
    comeIn();
    // Both states are tried, as a way back that simply opened or closed the microphone would pass
    // one of them.
    for (bool isOpen : {true, false}) {
        LRSVoiceCtr::Instance()->OpenVoice(isOpen);
        Await([&] { return Talks() == isOpen; });
        LoseVoices();
        AwaitVoices();
        Run(1);
        EXPECT_EQ(Talks(), isOpen);
    }
    // The microphone is left open on purpose when going home. The state is kept over a lost
    // channel, but not into the next game.
    LRSVoiceCtr::Instance()->OpenVoice(true);
    Await([] { return Talks(); });
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIHome11");
    comeIn();
    Run(1);
    EXPECT_FALSE(Talks()) << "in the next game";
}

TEST_F(WolfNightsTest, SleepersHearNobodyWhateverBreaks) {
    tones::Microphone::Use(440);
    SitDown(3, Civilian_pinmin);
    AwaitVoices();
    PlayTo(eLRSEvent::EventWolfStart);
    Run(0.2);
    EXPECT_FALSE(Hears());
    LoseVoices();
    AwaitVoices();
    EXPECT_FALSE(Hears());
    CutLink();
    // The voices are lost while the link is down as well, so coming back has to wait until it is
    // mended. The loss before that happened with the link whole.
    LoseVoices();
    MendLink();
    AwaitVoices();
    Run(1);
    EXPECT_FALSE(Hears());
    EXPECT_FALSE(ChatVoiceSystem::access->ispush);
    // The night must not have moved on, or the silence would say nothing about the wolves' turn.
    EXPECT_EQ(LRSEventCtr::Instance()->curLrsEvent->topic, eLRSEvent::EventWolfStart);
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIHome11");
    Enter("moon-garden");
    AwaitVoices();
    Run(1);
    // The silence belongs to the game and has to end with it, although the user left in the middle
    // of the night.
    EXPECT_TRUE(Hears()) << "in the next room";
    ExpectUsual("by night");
}

TEST_F(WolfNightsTest, WolvesTalkWhateverBreaks) {
    tones::Microphone::Use(440);
    SitDown(3, Wolf);
    AwaitVoices();
    PlayTo(eLRSEvent::EventWolfStart);
    Run(0.2);
    EXPECT_TRUE(Talks());
    float loud = 0;
    // An open microphone could still send nothing, so the user's own volume is listened to as
    // well.
    Watcher::On(LRSmessages::LRSyunyinvolume,
                Callback<std::string, float>([&](const std::string& id, float volume) {
                    if (id == OwnId())
                        loud = volume;
                }));
    Run(1);
    EXPECT_GT(loud, 0);
    LoseVoices();
    AwaitVoices();
    EXPECT_TRUE(Talks());
    CutLink();
    LoseVoices();
    MendLink();
    AwaitVoices();
    Run(1);
    EXPECT_TRUE(Talks());
    // The old value is wiped first, so that what was heard before the break can't pass for sound
    // after it.
    loud = 0;
    Run(1);
    EXPECT_GT(loud, 0);
    // The game is let go again until the wolves are done, and then the microphone has to close by
    // itself.
    PlayTo(eLRSEvent::EventWolfDone);
    Run(0.2);
    EXPECT_FALSE(Talks());
}

TEST_F(WolfNightsTest, OnlyOneGetsAChair) {
    Enter(Camp, "WolfCamp", MSceneType::LRS12);
    AwaitNode("UILRS");
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter(Camp);
    Sit(*mia, 5, Observer);
    Await([&] { return Seats()->SeatOf(mia->id) == 5; });
    auto ask = [](int sit) { // as a tap that came before the news
        // The request goes out without the chair's own check, so the server is the one to refuse
        // it. The answer has come when the loading sign is gone.
        LRSSync::Instance()->PrepareRequest(sit, true);
        Await([] { return !LRSSync::Instance()->ishowloading(); });
    };
    ask(5);
    EXPECT_FALSE(Seats()->selfUser);
    // A refusal has to give the user their movement back, and the next request shows that it
    // leaves nothing in the way of another seat.
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
    EXPECT_EQ(Seats()->SeatOf(mia->id), 5);
    ask(6);
    EXPECT_EQ(Seats()->SeatOf(OwnId()), 6);

    LRSChairCtr::Instance()->ClickLeave(true);
    Await([] { return !Seats()->selfUser; });
    LRSSync::Instance()->PrepareRequest(7, true); // and out, before the answer
    HomeController::GetInstance()->BackHome();
    // The answer about seat 7 may arrive when the room is already left. It has to end the loading
    // sign but must not seat anybody, and the next room has to work as usual.
    Await([] { return !LRSSync::Instance()->ishowloading(); });
    AwaitNode("UIHome11");
    Run(1);
    EXPECT_FALSE(Seats()->selfUser);
    Enter("moon-garden");
    ExpectUsual("after a late answer");
}
