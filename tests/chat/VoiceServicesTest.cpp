// The two services for voices at a relay of the test: into channels, between them, and what the room hears of it.
#include "chat/presets/VoicePresetEffect.h"
#include "chat/voice/PersonalChatVoice.h"
#include "components/music/MusicBinderComponent.h"
#include "components/music/MusicLoopControl.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Slider.h"
#include "engine/device/Device.h"
#include "engine/scene/Frame.h"
#include "engine/sound/SoundSource.h"
#include "engine/templates/Template.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/VoiceEngine.h"
#include "engine/voice/VoiceRelay.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "tests/net/NetworkTest.h"
#include "tests/voice/Tones.h"
#include "tests/web/TestServer.h"

using engine::UdpAddress;
using engine::UdpSocket;

namespace {

// Puts the user's voices between a relay on this machine and an API of the test. The relay runs
// with the frames, so voices move only during Run. A way in is written as address, slash, ticket:
// Join writes one into ChatVoiceSystem::access itself, while ChangeSDKFun gets one from the API.
// Outcomes gather in news and tickets, and what the room is told is in server->received; News and
// Told empty what they read, so each check sees only what came since the last.
class VoiceServicesTest : public NetworkTest {
protected:
    VoiceServicesTest() {
        StartRelay();
        // Looks the relay up anew in each frame, so StartRelay may replace it. It gets the test's
        // clock in milliseconds.
        engine::OnStage(engine::Stage::Input, {[this] {
                            relay->Update(std::uint32_t(std::lround(Clock::SinceStart() * 1000)));
                        }});
        // A steady tone of 440 Hz takes the place of the user's voice; the check of the changed
        // voice counts on this pitch.
        tones::Microphone::Use(440);
        *PROTOCOLS::URL = api_.Address("/api/");
        Connect();
    }
    // Starts a relay that knows nobody, in the place of the one before.
    void StartRelay() {
        // The old relay has to let go of its port first, as the new one opens the same address. At
        // the first start that address has port 0, so the system picks a free one, and it is kept
        // for later starts.
        relay = nullptr;
        relay = std::make_unique<engine::VoiceRelay>(std::move(*UdpSocket::Open(address)));
        address = relay->Address();
        // The ticket serves as the name of the channel too, so whoever comes with "garden" is
        // guest 7001 in "garden". Each ticket is noted, also the one that is turned away.
        relay->admit = [this](const std::string& ticket) {
            tickets += ticket + ",";
            return ticket == wrong ? std::nullopt
                                   : std::optional(engine::VoiceRelay::Guest{"7001", ticket});
        };
        // Reads the flag at each question, so setting isUnwanted sends away guests who are already
        // in.
        relay->mayStay = [this](const auto&) { return !isUnwanted; };
    }
    // Enters without asking the API: the way is put where ActiveVoice finds it, then 0.3 seconds
    // pass for the relay to answer. The outcome is added to news as "in " or "out ".
    void Join(ChatSdkPlatForm service, const std::string& channel,
              ZegoChatType type = ZegoChatType::defaultAudio,
              MicrophoneIs microphone = MicrophoneIs::Closed) {
        auto& access = *ChatVoiceSystem::access;
        access.channelName = channel;
        access.Token = address.ToText() + "/" + channel;
        voice->ActiveVoice(service, 0, true,
                           Callback<bool>([this](bool isIn) { news += isIn ? "in " : "out "; }),
                           type, microphone);
        Run(0.3);
    }
    // To the same room, after a lost link.
    void ComeBack(ChatSdkPlatForm service, const std::string& channel) {
        // AsBefore keeps an open microphone open, where a plain Join closes it.
        Join(service, channel, ZegoChatType::defaultAudio, MicrophoneIs::AsBefore);
    }
    // Notes the state that came of it and not the one asked for: a refused microphone gives
    // "closed " even when opens is true.
    void Switch(bool opens) {
        voice->ChangeMuteStaus(
            opens, Callback<bool>([this](bool isOpen) { news += isOpen ? "open " : "closed "; }));
        Run(0.1);
    }
    // Somebody talks in the garden.
    Ref<engine::VoiceEngine> Mia() {
        // From here on the relay puts everybody into "garden", whatever their ticket says, so Mia
        // can be met under any channel name. Tickets are no longer noted, and none is turned away.
        // StartRelay would undo this.
        relay->admit = [](const std::string& ticket) {
            return engine::VoiceRelay::Guest{ticket == "Mia" ? "Mia" : "7001", "garden"};
        };
        auto mia = Create<engine::VoiceEngine>();
        mia->Publish(true);
        mia->Join(address.ToText() + "/Mia", {});
        return mia;
    }
    // Reads the mute of the source that plays Mia, so it needs her voice to have reached the user;
    // call it after some Run.
    static bool IsHeard() { return !At("Voice of Mia")->Get<engine::SoundSource>()->isMuted; }
    std::string News() { return std::exchange(news, {}); }
    // What the room hears of the microphone.
    std::string Told() {
        // Gives one word for each user update that carries voice data, in the order of arrival,
        // and drops all other messages. A closed microphone counts before its volume, so "loud "
        // means open and above zero.
        std::string told;
        for (const auto& message : std::exchange(server->received, {})) {
            if (message.Opcode != int(Network::Opcode::SetUserRequest))
                continue;
            auto request = *Protos::SetUserRequest::Parse(message.Message);
            auto ext = *Protos::UserInfoExt::Parse(request.UserInfo->Ext);
            if (auto* state = ext.Values.Get("VoiceData")) {
                auto data = *Protos::VoiceData::Parse(*state);
                told += !data.MicStatus ? "closed " : data.MicVolume > 0 ? "loud " : "open ";
            }
        }
        return told;
    }

    // In real time, as the API answers in it.
    bool Waits(double seconds, const std::function<bool()>& done) {
        // Counts in steps of 0.02 seconds of play, each with a pause of 2 real milliseconds for
        // the API's answer. Waits(40, ...) thus takes up to 2000 steps, and at least 4 real
        // seconds if nothing happens.
        for (long left = std::lround(seconds / 0.02); left > 0 && !done(); --left) {
            Run(0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return done();
    }

    // Port 0 lets the system choose; StartRelay then writes the real port here.
    UdpAddress address = *UdpAddress::Parse("127.0.0.1:0");
    std::unique_ptr<engine::VoiceRelay> relay;
    Ref<PersonalChatVoice> voice = PersonalChatVoice::Instance();
    // wrong is the one ticket the relay turns away; a test may set it to a ticket in use to make
    // that worthless.
    std::string tickets, news, wrong = "wrong";
    bool isUnwanted = false;
    // How many of the next questions for a way to the voices are refused.
    std::atomic<int> refusals = 0;

private:
    std::atomic<int> ways_ = 0;
    // Stands after all that its handler uses, so it is made last and destroyed first, and no
    // question can meet a member that is gone.
    TestServer api_{[this](const TestServer::Question& question) {
        if (!question.path.ends_with("roomagora"))
            return TestServer::Ok(R"({"code": "0"})");
        // The first comparison keeps the count from going below zero once no refusals are left.
        if (refusals > 0 && refusals-- > 0)
            return TestServer::Ok(R"({"code": "500"})");
        // Each answer has a ticket of its own, way1, way2 and so on, so a new way can be told from
        // the old one.
        return TestServer::Ok(
            R"({"code": "0", "room_im": 2, "zego_conf": {"zego_appid": "1", "zego_appSign": "a",)"
            R"("zego_token": ")" +
            address.ToText() + "/way" + ToText(++ways_) + R"("}})");
    }};
};

} // namespace

TEST_F(VoiceServicesTest, BothTellTheRoomHowLoudTheUserTalks) {
    for (auto service : {ChatSdkPlatForm::Agora, ChatSdkPlatForm::ZEGO}) {
        Join(service, "garden");
        EXPECT_EQ(News(), "in ");
        // Throws away what the joining told the room, so that the next reading is about the
        // talking alone.
        Told();
        Switch(true);
        EXPECT_EQ(News(), "open ");
        EXPECT_TRUE(voice->GetVoiceState());
        Run(1.5); // while a word lasts
        EXPECT_TRUE(Told().contains("loud ")) << EnumName(service);
        Switch(false);
        EXPECT_EQ(News(), "closed ");
        Run(1);
        // Equal and not merely containing: closing is told once, and no volume follows it.
        EXPECT_EQ(Told(), "closed ") << EnumName(service);
        voice->LeaveChannel();
    }
    // A refused ticket has to give an answer as well, with no "in " before it.
    Join(ChatSdkPlatForm::ZEGO, "wrong");
    EXPECT_EQ(News(), "out ");
}

TEST_F(VoiceServicesTest, TheMusicOfTheRoomStepsBackWhileOthersAreHeard) {
    auto radio = Create<Node>("radio");
    radio->Add<MusicBinderComponent>();
    radio->Add<MusicLoopControl>();
    for (auto service : {ChatSdkPlatForm::Agora, ChatSdkPlatForm::ZEGO}) {
        Join(service, "garden");
        // Hearing others comes last, so the music is still at 0.75 when the channel is left and
        // there is something to bring back to 1.
        for (bool hearsNobody : {true, false}) {
            voice->MuteAllOtherUserStream(hearsNobody);
            EXPECT_FLOAT_EQ(radio->Get<engine::SoundSource>()->volume, hearsNobody ? 1 : 0.75f)
                << EnumName(service);
        }
        voice->LeaveChannel();
        EXPECT_FLOAT_EQ(radio->Get<engine::SoundSource>()->volume, 1) << EnumName(service);
    }
}

TEST_F(VoiceServicesTest, OneChannelAtATime) {
    // Drops whatever tickets were used before, as the whole list is compared below.
    tickets.clear();
    Join(ChatSdkPlatForm::ZEGO, "garden");
    Switch(true);
    Join(ChatSdkPlatForm::ZEGO, "attic"); // a new channel begins with a closed microphone
    EXPECT_FALSE(voice->GetVoiceState());
    Switch(true);
    ComeBack(ChatSdkPlatForm::ZEGO, "garden");
    EXPECT_TRUE(voice->GetVoiceState());
    Join(ChatSdkPlatForm::ZEGO, "lake", ZegoChatType::rangeAudio);
    Switch(true);
    // Changing the service has to leave the channel of the other one, or the user would be in two
    // at once.
    Join(ChatSdkPlatForm::Agora, "pier");
    EXPECT_FALSE(voice->zeGoSDKConfig->IsJoinVoice()) << "those at the lake still hear the user";
    EXPECT_FALSE(voice->GetVoiceState());
    Join(ChatSdkPlatForm::Agora, "pier"); // is in already
    // Five tickets for six joinings: the second "pier" finds the user in already and asks the
    // relay for nothing. Its callback is still called, which is the last "in " of the news below.
    EXPECT_EQ(tickets, "garden,attic,garden,lake,pier,");
    EXPECT_EQ(News(), "in open in open in in open in in ");
}

TEST_F(VoiceServicesTest, BlockedPeopleStaySilentInEveryRoom) {
    MainAccountData::blockUser->push_back("Mia");
    Mia();
    using enum ZegoChatType;
    // Nobody leaves between the rounds, so the block must also hold when only the type or the
    // service changes.
    for (auto [service, type] : {std::pair(ChatSdkPlatForm::ZEGO, defaultAudio),
                                 {ChatSdkPlatForm::ZEGO, rangeAudio},
                                 {ChatSdkPlatForm::Agora, defaultAudio}}) {
        Join(service, "garden", type);
        Run(0.5);
        EXPECT_FALSE(IsHeard()) << EnumName(service);
    }
}

// In a cinema each row has a channel of its own, so one changes channels without leaving.
TEST_F(VoiceServicesTest, WhoHearsNobodyDoesSoUntilTheyLeaveTheRoom) {
    Mia();
    voice->MuteAllOtherUserStream(true); // the first voices are still on their way
    Join(ChatSdkPlatForm::ZEGO, "garden");
    Run(0.5);
    EXPECT_FALSE(IsHeard());
    // Leaving ends the wish to hear nobody, so the loop starts afresh.
    voice->LeaveChannel();
    for (auto service : {ChatSdkPlatForm::ZEGO, ChatSdkPlatForm::Agora}) {
        for (const char* channel : {"garden", "row"}) {
            Join(service, channel);
            voice->MuteAllOtherUserStream(true);
            Run(0.5);
            EXPECT_FALSE(IsHeard()) << EnumName(service);
        }
        // Joins without asking for silence again: the wish made in "row" has to last through the
        // change of channel.
        Join(service, "garden");
        Run(0.5);
        EXPECT_FALSE(IsHeard()) << EnumName(service);
        EXPECT_FALSE(voice->HearsOthers());
        voice->LeaveChannel();
        // Mia is here too, as her relay puts every ticket into "garden". Being heard now shows
        // that leaving took the silence away.
        Join(service, "attic");
        Run(0.5);
        EXPECT_TRUE(IsHeard()) << EnumName(service);
        EXPECT_TRUE(voice->HearsOthers());
        voice->LeaveChannel();
    }
}

// Carried by a boat, a lift or a friend, the user moves no stick.
TEST_F(VoiceServicesTest, AVoiceGoesAlongWithWhoIsCarried) {
    AllowErrors("animator"); // it has no body
    auto avatar = Create<Node>("Player");
    PlayerController::GetInstance()->SetRole(avatar->Add<Player>());
    std::string places;
    auto mia = Mia();
    mia->said.Add(
        {avatar, [&](const std::string&, const std::string& place) { places += place + " "; }});
    Join(ChatSdkPlatForm::ZEGO, "garden", ZegoChatType::rangeAudio);
    Run(3);
    // The place is told at the start, before any movement; the exchange empties the list for the
    // ride.
    EXPECT_TRUE(std::exchange(places, {}).starts_with("0,0,0 "));
    // Moves the node itself, one unit every 0.1 seconds up to 40, with no input that a player's
    // controls would notice.
    for (int i = 1; i <= 40; ++i) {
        avatar->SetPosition({float(i), 0, 0});
        Run(0.1);
    }
    // The last place may be told a little later than it is reached. Only the end of the list is
    // checked, so steps in between may be left out.
    Run(2);
    EXPECT_TRUE(places.ends_with("40,0,0 ")) << places;
}

// An infinite place of one voice would spoil all that is heard.
TEST_F(VoiceServicesTest, NonsenseAboutAPlaceMovesNoVoice) {
    auto mia = Mia();
    Join(ChatSdkPlatForm::ZEGO, "garden", ZegoChatType::rangeAudio);
    // The first place is good and must remain. 1e39 is beyond the largest float, about 3.4e38; the
    // next lacks a coordinate, and the last has a word for one.
    for (const char* place : {"1.5,0,-2", "1e39,0,0", "3,4", "5,up,6"}) {
        // Saying succeeds even for nonsense, so it is the listener who has to drop it.
        EXPECT_TRUE(mia->Say(place));
        Run(0.2);
    }
    EXPECT_EQ(ToText(At("Voice of Mia")->Position()), "1.5,0,-2");
}

// This happens after a long time without a link. The way into the room that follows asks for a new ticket.
TEST_F(VoiceServicesTest, WhoeverWasSentAwayCanComeAgain) {
    for (auto service : {ChatSdkPlatForm::ZEGO, ChatSdkPlatForm::Agora}) {
        Join(service, "garden");
        isUnwanted = true;
        // Long enough for the relay to ask mayStay and for the user to notice.
        Run(1.2);
        EXPECT_EQ(ChatVoiceSystem::access->channelName, "");
        isUnwanted = false;
        Join(service, "garden");
        // Being sent away calls no callback: the news has the two joinings and no "out " between
        // them.
        EXPECT_EQ(News(), "in in ") << EnumName(service);
    }
}

TEST_F(VoiceServicesTest, ARelayThatBeginsAnewIsJoinedAgain) {
    AllowErrors("error code:500");
    RoomSync::GetInstance()->curroomid = "garden";
    Join(ChatSdkPlatForm::ZEGO, "garden");
    Switch(true);
    for (int refused : {0, 0, 2}) {
        // A reference, so isBack sees the token change when a new way arrives.
        const std::string& token = ChatVoiceSystem::access->Token;
        wrong = token.substr(token.find('/') + 1);
        refusals = refused;
        StartRelay();
        // Both halves are needed: just after the restart the user may still count as joined, with
        // the old token.
        auto isBack = [&] {
            return !token.ends_with(wrong) && voice->zeGoSDKConfig->IsJoinVoice();
        };
        EXPECT_TRUE(Waits(40, isBack)) << refused;
        EXPECT_TRUE(voice->GetVoiceState());
    }
}

// After an outage the relay answers before the link to the room is back, and lets in only who is in the room.
TEST_F(VoiceServicesTest, WhoIsBackInARoomIsSoonBackInItsVoices) {
    auto room = RoomSync::GetInstance();
    // Plays the room server's part: lets the request go out, answers that the user is in the
    // garden, and gives the answer time to work.
    auto letIn = [&] {
        Run(0.1);
        Protos::RoomJoinResponse response;
        response.RoomInfo.Make().RoomId = "garden";
        server->SendAll({Network::Opcode::RoomJoinResponse, response});
        Run(0.1);
    };
    // There may be no zeGoSDKConfig before the first joining, hence the check for null.
    auto isIn = [&] { return voice->zeGoSDKConfig && voice->zeGoSDKConfig->IsJoinVoice(); };
    auto garden = Create<RoomData>();
    garden->room_id = "garden";
    room->RoomJoin(garden, "scene", MSceneType::NOR, true);
    letIn();
    EXPECT_TRUE(Waits(5, isIn));
    StartRelay();
    // Keeps the old rule for later and refuses everybody meanwhile, as a relay would while the
    // user isn't in the room.
    auto admit = std::exchange(relay->admit, [this](const std::string&) {
        news += "refused ";
        return std::nullopt;
    });
    EXPECT_TRUE(Waits(20, [this] { return news == "refused refused "; }));
    relay->admit = admit;
    room->Reconnection();
    letIn();
    // A short limit beside the 20 seconds above: the return to the room itself should bring the
    // voices back.
    EXPECT_TRUE(Waits(3, isIn));
}

TEST_F(VoiceServicesTest, AWayThatFailsIsAskedForAgain) {
    AllowErrors("error code:500");
    RoomSync::GetInstance()->curroomid = "garden";
    refusals = 2;
    ChatVoiceSystem::ChangeSDKFun(
        "garden", 2, true, Callback<bool>([this](bool isIn) { news += isIn ? "in " : "out "; }));
    // Ends at the first news of any kind, so an "out " for one of the two refused ways would show
    // up below.
    EXPECT_TRUE(Waits(30, [this] { return !news.empty(); }));
    EXPECT_EQ(News(), "in ");
}

TEST_F(VoiceServicesTest, WhoLeavesIsOutAndSilent) {
    Join(ChatSdkPlatForm::ZEGO, "garden");
    Switch(true);
    voice->LeaveChannel();
    EXPECT_FALSE(engine::Microphone::IsOn());

    // The second time the API has answered, and the relay hasn't yet.
    for (bool isAnswered : {false, true}) {
        tickets.clear();
        News();
        ChatVoiceSystem::ChangeSDKFun("garden", 2, true, Callback<bool>([this](bool isIn) {
                                          news += isIn ? "in " : "out ";
                                      }));
        // Waits for the way to be there but not for the joining, so leaving falls between the two.
        // In the first round it comes before any answer.
        if (isAnswered)
            EXPECT_TRUE(Waits(5, [] { return !ChatVoiceSystem::access->channelName.empty(); }));
        voice->LeaveChannel();
        // A whole second for a late answer to bring the user back in, which must not happen. Nor
        // is the callback called for a joining given up.
        EXPECT_FALSE(Waits(1, [this] { return voice->zeGoSDKConfig->IsJoinVoice(); }));
        EXPECT_EQ(News(), "");
    }

    // A reference into the device's permissions, so setting it changes the owner's answer.
    bool& isAllowed = engine::Device::Pretend().permissions["android.permission.RECORD_AUDIO"];
    isAllowed = false;
    Join(ChatSdkPlatForm::ZEGO, "garden");
    // The try is over before the permission comes, so the late yes must not open the microphone.
    voice->TestStartRecord(3);
    voice->TestStopRecord();
    isAllowed = true; // the owner's late yes
    Run(0.2);
    EXPECT_FALSE(engine::Microphone::IsOn());
}

TEST_F(VoiceServicesTest, WithoutAWayThereIsAnAnswer) {
    auto told = Callback<bool>([this](bool isIn) { news += isIn ? "in " : "out "; });
    for (auto service : {ChatSdkPlatForm::Agora, ChatSdkPlatForm::ZEGO}) {
        // Calls ActiveVoice directly, as Join would fill in a way. The answer has to come within
        // the call, since no Run follows before it is read.
        voice->ActiveVoice(service, 0, true, told, ZegoChatType::defaultAudio);
        EXPECT_EQ(News(), "out ") << EnumName(service);
        Switch(true);
        EXPECT_EQ(News(), "closed ") << EnumName(service);
    }
}

TEST_F(VoiceServicesTest, ARefusedMicrophoneLeavesTheRestAlone) {
    auto& isAllowed = engine::Device::Pretend().permissions["android.permission.RECORD_AUDIO"];
    isAllowed = false;
    for (auto service : {ChatSdkPlatForm::Agora, ChatSdkPlatForm::ZEGO}) {
        // Needed in the second round, as the first ends with the permission given.
        isAllowed = false;
        Join(service, "garden");
        Switch(true);
        EXPECT_EQ(News(), "in closed ");
        EXPECT_FALSE(engine::Microphone::IsOn());
        voice->TestStartRecord(3);
        Run(0.2);
        EXPECT_FALSE(engine::Microphone::IsOn());
        voice->TestStopRecord();
        // A refused microphone must not keep the user from silencing others.
        voice->MuteAllOtherUserStream(true);
        EXPECT_FALSE(voice->HearsOthers());
        isAllowed = true;
        Run(0.3);
        // Drops whatever the late permission may have told, so that only the next Switch counts.
        News();
        Switch(true);
        EXPECT_EQ(News(), "open ");
        EXPECT_TRUE(engine::Microphone::IsOn());
        voice->LeaveChannel();
        EXPECT_FALSE(engine::Microphone::IsOn());
    }
    // The permission is given by now; here it is the device that fails, and the outcome has to be
    // the same "closed ".
    engine::Microphone::Use([](int) { return engine::Failure("there is no microphone"); });
    Join(ChatSdkPlatForm::ZEGO, "garden");
    Switch(true);
    EXPECT_EQ(News(), "in closed ");
}

TEST_F(VoiceServicesTest, WhoTalksIsHeardAfterATryUnlessSilencedMeanwhile) {
    for (auto service : {ChatSdkPlatForm::Agora, ChatSdkPlatForm::ZEGO})
        for (bool isSilenced : {false, true}) {
            Join(service, "garden");
            Switch(true);
            voice->TestStartRecord(3);
            Run(0.2);
            // Silenced during the try, the user has to stay so after it: what counts at the end is
            // the last wish, not the state at the start.
            if (isSilenced)
                Switch(false);
            voice->TestStopRecord();
            EXPECT_EQ(voice->GetVoiceState(), !isSilenced) << EnumName(service);
            EXPECT_EQ(engine::Microphone::IsOn(), !isSilenced) << EnumName(service);
            voice->LeaveChannel();
        }
}

TEST_F(VoiceServicesTest, ALinkThatComesBackLetsNobodyHearATry) {
    bool isHeard = false;
    auto mia = Mia();
    mia->publishes.Add({[&](const std::string&, bool publishes) { isHeard = publishes; }});
    for (auto service : {ChatSdkPlatForm::Agora, ChatSdkPlatForm::ZEGO}) {
        Join(service, "garden");
        // The user's stream is there from the joining on, even with a closed microphone; it is the
        // try that takes it away.
        EXPECT_TRUE(isHeard) << EnumName(service);
        voice->TestStartRecord(3);
        // Sends away the user alone, so Mia stays to tell what she hears of them.
        relay->mayStay = [](const auto& guest) { return guest.user == "Mia"; };
        Run(1.2);
        relay->mayStay = [](const auto&) { return true; };
        ComeBack(service, "garden");
        // The try goes on through the lost link, so joining again must not start the stream; that
        // waits for TestStopRecord.
        EXPECT_FALSE(isHeard) << EnumName(service);
        voice->TestStopRecord();
        Run(0.3);
        EXPECT_TRUE(isHeard) << EnumName(service);
        voice->LeaveChannel();
    }
}

TEST_F(VoiceServicesTest, ATryIsRecordedAndPlayed) {
    Join(ChatSdkPlatForm::ZEGO, "garden");
    voice->TestStartRecord(1);
    Run(1);
    voice->TestStopRecord();
    EXPECT_FALSE(voice->GetVoiceState());
    std::string outcome;
    voice->LoadLocalResource(
        Callback<bool>([&](bool isThere) { outcome = isThere ? "there" : "none"; }));
    // Up to 10 seconds of play, with real pauses for work that doesn't follow the frames.
    for (int i = 0; i < 500 && outcome.empty(); ++i) {
        Run(0.02);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_EQ(outcome, "there");
    int songs = 0, tries = 0;
    // The end of a try and the end of a song are told apart, so whoever waits for a song isn't
    // misled by a try.
    voice->MusicPlayOver.Add({[&](MusicPlayState) { ++songs; }});
    voice->TestRecordMusicOver.Add({[&](MusicPlayState) { ++tries; }});
    voice->MusicStart({}, " ", true);
    Run(1.5);
    EXPECT_EQ(songs, 0);
    EXPECT_EQ(tries, 1);
}

// While somebody sings there is no try, which would tell the service.
TEST_F(VoiceServicesTest, AVoiceIsHeardAsItIsChanged) {
    Join(ChatSdkPlatForm::ZEGO, "garden");
    Switch(true);
    auto page = engine::BuildTemplate("UI/CommonChat/VoicePresets", At("UGUI/UGUIRoot"));
    auto editor = page->FindDeep("ParamCanvas_2");
    editor->SetActive(true);
    editor->Get<VoicePresetEffect>()->EnterCheckVolume();
    // Twelve semitones are an octave, so the tone of 440 Hz should come out at 880.
    editor->FindDeep("音调")->GetBelow<engine::Slider>()->SetValue(12);
    std::vector<float> heard;
    voice->zeGoSDKConfig->onMixedAudioData.Add({[&](const std::string& bytes) {
        // Two bytes make a sample; an odd byte at the end is left out. The copy is needed because
        // bytes in a string needn't be aligned for a 16-bit number. Dividing by 32767 brings
        // samples to about -1 to 1.
        for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
            std::int16_t sample;
            std::memcpy(&sample, &bytes[i], sizeof(sample));
            heard.push_back(float(sample) / 32767);
        }
    }});
    voice->zeGoSDKConfig->StartAudioDataObserver(1);
    Run(2);
    voice->zeGoSDKConfig->StopAudioDataObserver();
    EXPECT_GT(tones::Share(heard, 880), 0.7) << "an octave above the microphone's tone";
}

TEST_F(VoiceServicesTest, ATryEndsWithItsPage) {
    Join(ChatSdkPlatForm::ZEGO, "garden");
    auto page = engine::BuildTemplate("UI/CommonChat/VoicePresets", At("UGUI/UGUIRoot"));
    auto editor = page->FindDeep("ParamCanvas_2");
    editor->SetActive(true);
    auto isRecorded = [] { return engine::Microphone::IsOn(); };
    auto isPlayed = [this] { return voice->zeGoSDKConfig->zegoMediaPlayer().IsPlaying(); };
    // First the page closes during the recording, then during the playing that follows it; the
    // long wait below leaves time for both.
    for (const std::function<bool()>& isBusy : {std::function<bool()>(isRecorded), {isPlayed}}) {
        editor->Get<VoicePresetEffect>()->Try();
        EXPECT_TRUE(Waits(60, isBusy));
        page->SetActive(false);
        // Checked with no Run in between: closing the page has to stop both at once. The wait
        // after it makes sure that nothing begins later.
        EXPECT_FALSE(isRecorded() || isPlayed());
        EXPECT_FALSE(Waits(10, [&] { return isRecorded() || isPlayed(); }));
        page->SetActive(true);
    }
    editor->Get<VoicePresetEffect>()->Try();
    EXPECT_TRUE(Waits(10, isRecorded));
    engine::TellPause(true);
    EXPECT_FALSE(isRecorded()) << "the phone was put away";
}
