// Songs that people pick in a room, with the whole client.
#include "games/singing/SongQueue.h"
#include "chat/voice/PersonalChatVoice.h"
#include "components/framework/SceneElement.h"
#include "components/seats/SingPersonActionComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Slider.h"
#include "engine/input/Touch.h"
#include "engine/physics/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/voice/MusicPlayer.h"
#include "games/singing/DJFuncController.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/SingBinderComponent.h"
#include "games/singing/booth/DJDisk.h"
#include "games/singing/booth/DJFuncMono.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/AIUserInfo.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "tests/SignedIn.h"
#include "tests/voice/Tones.h"
#include "ui/mvc/LandScapeChange.h"

namespace {

// Runs the signed-in client in real rooms and checks how songs start, end and give way to each
// other. A test's songs come from Pick, as the user's own, or from a room state under "SingList",
// as if the room had sent it. The queues of the different pages share one media player and that
// one room value, so a song on one page can touch another. Tests enter a room first and wait for
// voice, a panel or the stage before they use them, since these appear some time after entering.
class SongQueueTest : public SignedIn {
protected:
    // Needs the voice config, so it may be called only once that exists, as it does after
    // EnterWithABooth.
    static auto& Player() {
        return PersonalChatVoice::Instance()->zeGoSDKConfig->zegoMediaPlayer();
    }
    static void EnterWithABooth() {
        Enter("70001");
        Await([] {
            auto voice = PersonalChatVoice::Instance();
            return voice->zeGoSDKConfig && voice->zeGoSDKConfig->IsJoinVoice();
        });
    }
    // Goes round the picker and hands the song straight to the queue of the page. The last
    // argument joins two names with a comma: "Rocket" gives "Rocket,Rocket-accompaniment".
    static void Pick(ChatMusicPage page, const std::string& name) {
        auto song = Create<SongDetailsStruct>();
        song->song_id = song->song_name = name;
        auto info = Create<PointSingInfo>();
        info->duration = 60000;
        SongQueue::Of(page)->UpdataSingleData(song, info, name + "," + name + "-accompaniment");
    }
    // "": nobody sings any more.
    static void TellWhoSings(const std::string& userId) {
        // An empty userId still sends a list for MusicA, but one without entries. That is how the
        // client learns that the singing is over.
        Protos::SingSongStage list;
        list.ChatMusicPage = int(ChatMusicPage::MusicA);
        if (!userId.empty()) {
            list.Singdata.emplace_back().UserId = userId;
            list.Singdata[0].SongID = "Rocket";
        }
        Protos::SyncPush push;
        push.RoomState.Make().Values["SingList"] = list.Serialize();
        RoomService::EachOne([&](RoomService& one) { one.SyncPush(push); });
    }
    static bool Plays(ChatMusicPage page) { return bool(SongQueue::Of(page)->Playing()); }
    // Reads the middle line of the board. There must be a current stage, and the board must lie
    // below the same parent as it.
    static std::string OnStage() {
        const auto& stage = *MusicSingMeshSet::currentMusicMeshSet;
        return stage->ThisNode().Parent()->FindDeep("middle")->Get<engine::Label>()->Text();
    }
};

} // namespace

TEST_F(SongQueueTest, WhoSingsEndsTheirSongAtTheBooth) {
    AllowErrors("ALSA");
    EnterWithABooth();
    Pick(ChatMusicPage::DJB, "Rocket");
    Await([] { return Plays(ChatMusicPage::DJB); });
    Pick(ChatMusicPage::Component, "Raincoat");
    Await([] { return Plays(ChatMusicPage::Component); });
    // Both pages use the same player, so the song at the microphone must end the one at the booth.
    // The player has to go on all the same, now with the new song.
    EXPECT_TRUE(SongQueue::Of(ChatMusicPage::DJB)->Songs().empty()) << "nobody would hear it";
    EXPECT_TRUE(Player().IsPlaying());

    Protos::SingSongStage booth; // a song that waited there has its turn
    booth.ChatMusicPage = int(ChatMusicPage::DJB);
    auto zola = Create<Guest>(*PROTOCOLS::URL, "Zola");
    zola->Enter("70001");
    // The client must know the guest before a list names her as the singer.
    Await([&] { return bool(AiController::GetInstance()->GetAIUserInfo(zola->id)); });
    // The booth's turn falls first to a guest, while the user picks a song there too, and then to
    // the user. Neither may interrupt the song at the microphone, and no song may be left waiting
    // at the booth.
    for (const std::string& user : {zola->id, OwnId()}) {
        // Starts each round with a list of exactly one blank entry, so nothing remains of the
        // round before.
        booth.Singdata = {{}};
        booth.Singdata[0].UserId = user;
        booth.Singdata[0].SongID = "Lanterns";
        Protos::SyncPush push;
        push.RoomState.Make().Values["SingList"] = booth.Serialize();
        RoomService::EachOne([&](RoomService& one) { one.SyncPush(push); });
        if (user == zola->id)
            Pick(ChatMusicPage::DJB, "Lanterns");
    }
    EXPECT_TRUE(Plays(ChatMusicPage::Component)) << "nobody is cut off";
    EXPECT_TRUE(SongQueue::Of(ChatMusicPage::DJB)->Songs().empty());
}

// The room keeps one list of songs: the one that was written last.
TEST_F(SongQueueTest, SongsGoOnAlsoWhenTheRoomKeepsTheListOfTheBooth) {
    AllowErrors("ALSA");
    EnterWithABooth();
    Pick(ChatMusicPage::Component, "Raincoat");
    Await([] { return Plays(ChatMusicPage::Component); });
    Run(3);
    Protos::SingSongStage booth;
    booth.ChatMusicPage = int(ChatMusicPage::DJB);
    booth.Singdata.emplace_back().UserId = "zola";
    const std::string bytes = booth.Serialize();
    // The room's only list now names the booth and another singer, and no longer mentions the song
    // that the user is singing.
    Protos::SyncPush push;
    push.RoomState.Make().Values["SingList"] = bytes;
    RoomService::EachOne([&](RoomService& one) { one.SyncPush(push); });

    // Counts the pushes a guest received that carry a Component list with exactly one song. A push
    // without room state is read as an empty list, which fails the size check and does not count.
    auto heardOf = [&](const Ref<Guest>& guest) {
        return std::ranges::count_if(guest->played, [](const auto& info) {
            auto told = Protos::SyncPush::Parse(info.Message);
            auto list = told && told->RoomState
                            ? Protos::SingSongStage::Parse(told->RoomState->Values["SingList"])
                            : Protos::SingSongStage();
            return list && list->ChatMusicPage == int(ChatMusicPage::Component) &&
                   list->Singdata.size() == 1;
        });
    };
    // Mia enters after the list was overwritten, so she can learn of the user's song only if the
    // client tells it again.
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter("70001");
    Await([&] { return heardOf(mia) == 1; });

    auto room = Create<Protos::RoomInfo>(); // after a lost link
    room->State.Make().Values["SingList"] = bytes;
    // Joining again brings the booth's list once more. The song must survive that, and the client
    // must repeat its own list, which takes Mia's count from 1 to 2.
    RoomService::EachOne([&](RoomService& one) { one.RoomJoinOk(room, false); });
    EXPECT_TRUE(Plays(ChatMusicPage::Component));
    Await([&] { return heardOf(mia) == 2; });
}

TEST_F(SongQueueTest, TwoQuickTapsOnTheMicrophoneEndOneSong) {
    AllowErrors("ALSA");
    Enter("finns-attic");
    auto microphone = SceneElement::WithComponent(ComponentClass::SingSave).front();
    auto queue = SongQueue::Of(ChatMusicPage::Component);
    Pick(ChatMusicPage::Component, "Rocket");
    Pick(ChatMusicPage::Component, "Raincoat");
    Await([] { return Plays(ChatMusicPage::Component); });
    // Both taps come without a pause. The first ends "Rocket"; the second must not end "Raincoat",
    // which has just moved up.
    for (int tap = 0; tap < 2; ++tap)
        microphone->Get<SingBinderComponent>()->Play();
    ASSERT_EQ(queue->Songs().size(), 1u);
    EXPECT_EQ(queue->Songs().front().SongID, "Raincoat");

    // After this pause a tap counts as a new one. The first of the next two ends "Raincoat", and
    // the second finds the queue empty and must not open the songs.
    Run(1.1);
    for (int tap = 0; tap < 2; ++tap)
        microphone->Get<SingBinderComponent>()->Play();
    EXPECT_TRUE(queue->Songs().empty());
    EXPECT_FALSE(Node::FindInWorld("AllCanvas")) << "the songs lie over the result";
}

TEST_F(SongQueueTest, TwoQuickTapsAtTheBoothOpenItAndEndOneSong) {
    AllowErrors("ALSA");
    EnterWithABooth();
    SendMessage(GameCustomEvent::DJFuncView_Open);
    // The message only asks for the panel; its instance appears later and must not be used before
    // that.
    Await([] { return bool(DJFuncMono::Instance); });
    DJFuncMono::Instance->Open(DJFuncMono::Part::Effects);
    Run(0.1);
    // Comes 0.1 seconds after opening, like the second of two quick taps. It must not close the
    // panel, which the check a second later shows.
    DJFuncMono::Instance->OnBlockClick(); // the keyboard was open a moment ago
    Run(1);
    ASSERT_TRUE(DJFuncMono::IsOpen());

    for (int song = 0; song < 3; ++song)
        Pick(ChatMusicPage::DJB, "Rocket"); // this song is there at once
    Await([] { return Plays(ChatMusicPage::DJB); });
    // After the first tap the next song starts at once, so the second tap meets a song that is
    // already playing. Of the three songs two must remain, not one.
    for (int tap = 0; tap < 2; ++tap) {
        EXPECT_TRUE(engine::Touch::Tap(Node::FindInWorld("BgParent_rect")->FindDeep("Next")));
        Await([] { return Plays(ChatMusicPage::DJB); });
    }
    EXPECT_EQ(SongQueue::Of(ChatMusicPage::DJB)->Songs().size(), 2u);
}

TEST_F(SongQueueTest, WhoSingsNextStandsBesideWhoSangBefore) {
    AllowErrors("ALSA");
    Enter("finns-attic");
    auto microphone = SceneElement::WithComponent(ComponentClass::SingSave).front();
    // Puts the user at the microphone and returns where they stand, so each call shows which place
    // was chosen.
    auto sing = [&] {
        microphone->Get<SingBinderComponent>()->MovePerson();
        return OwnPlayer()->ThisNode().Position();
    };
    const Vector3 place = sing();
    auto zola = Create<Guest>(*PROTOCOLS::URL, "Zola");
    zola->Enter("finns-attic");
    zola->Walk(place);
    // Walking takes time, and until the guest has arrived the place still counts as free.
    Await([&] {
        auto ai = AiController::GetInstance()->GetAi(zola->id);
        return ai && Vector3::Distance(ai->ThisNode().Position(), place) < 0.1f;
    });
    // With the guest on the first place, the user must be put more than 0.5 away from it.
    const Vector3 beside = sing();
    EXPECT_GT(Vector3::Distance(beside, place), 0.5f);
    // The wall stands 60 percent of the way to the second place: if that were 1 away, the wall
    // would be at 0.6. This bars that side, so the third call must choose a place more than 0.5
    // from the second.
    auto wall = Create<Node>("wall");
    wall->SetPosition(Vector3::Lerp(place, beside, 0.6f));
    wall->Add<engine::BoxCollider>()->SetSize({0.05f, 3, 0.05f});
    EXPECT_GT(Vector3::Distance(sing(), beside), 0.5f);
}

TEST_F(SongQueueTest, TheBoothIsAsLoudAsItSaysAndFitsTheScreen) {
    AllowErrors("ALSA");
    EnterWithABooth();
    SendMessage(GameCustomEvent::DJFuncView_Open);
    Await([] { return bool(DJFuncMono::Instance); });
    using enum DJFuncMono::Part;
    for (bool isWide : {true, false}) {
        SCOPED_TRACE(isWide);
        LandScapeChange::ScreenOrientation(isWide);
        // The first pair fixes the type, so the second can be written in braces. Each part of the
        // panel brings its own control to check along with the two that are common to both.
        for (auto [part, last] : {std::pair(Pads, "H"), {Effects, "seekSlider"}}) {
            DJFuncMono::Instance->Open(part);
            // The controls can be checked only after the panel has come to rest.
            Run(1);
            for (const char* name : {"selectSong", "Next", last}) {
                auto reached =
                    engine::Touch::CanReach(Node::FindInWorld("BgParent_rect")->FindDeep(name));
                // The message is built only when the check fails, so error() is not asked for
                // after a success.
                EXPECT_TRUE(reached) << name << ": " << reached.error();
            }
        }
    }
    auto slider = Node::FindInWorld("volumeSlider")->Get<engine::Slider>();
    // The player counts volume from 0 to 1 and the slider in hundredths: a volume of 0.5 fits a
    // slider between 49 and 51.
    EXPECT_NEAR(Player().Source()->volume * 100, slider->Value(), 1);
}

TEST_F(SongQueueTest, TheFirstFingerLeadsTheRecord) {
    AllowErrors("ALSA");
    EnterWithABooth();
    SendMessage(GameCustomEvent::DJFuncView_Open);
    Await([] { return bool(DJFuncMono::Instance); });
    Pick(ChatMusicPage::DJB, "Rocket");
    Await([] { return Plays(ChatMusicPage::DJB); });
    Run(1); // the panel slides in
    auto record = Node::FindInWorld("BgParent_rect")->GetBelow<DJDisk>();
    // A point off the centre of the record, turned into pixels because touches are given in
    // pixels.
    const Vector2 from = engine::Canvas::ToPixel(record->ThisNode(), {0, 100});
    // Both fingers go down at the same point, and finger 1 is first, so the record belongs to it.
    for (int finger : {1, 2}) {
        engine::Touch::Down(from, finger);
        engine::Touch::Move(from + Vector2{60, 0}, finger);
        Run(0.1);
    }
    // Lifting finger 2 must leave the record held, since finger 1 still leads it. Lifting finger 1
    // must then let it go.
    for (int finger : {2, 1}) {
        engine::Touch::Up(finger);
        Run(0.5);
        EXPECT_EQ(record->IsHeld(), finger == 2);
    }
}

// A song that waited while the client was started anew plays before the list of songs was opened.
TEST_F(SongQueueTest, TheRecordTurnsOnWhenTheSongsOpen) {
    AllowErrors("ALSA");
    EnterWithABooth();
    // The song starts before the panel has ever been opened, so the panel cannot rely on having
    // seen the start.
    Pick(ChatMusicPage::DJB, "Rocket");
    Await([] { return Plays(ChatMusicPage::DJB); });
    SendMessage(GameCustomEvent::DJFuncView_Open);
    Await([] { return bool(DJFuncMono::Instance); });
    Run(1); // the panel slides in
    auto panel = Node::FindInWorld("BgParent_rect");
    ASSERT_TRUE(engine::Touch::Tap(panel->FindDeep("selectSong")));
    auto time = panel->FindDeep("singTime_Txt")->Get<engine::Label>();
    // The time is read after the songs were opened. If it is still the same two seconds later, the
    // panel does not follow the song.
    const std::string before = time->Text();
    Run(2);
    EXPECT_NE(time->Text(), before);
}

TEST_F(SongQueueTest, WhoSingsAfterADJSingsAtTheUsualSpeed) {
    AllowErrors("ALSA");
    EnterWithABooth();
    // Noted before the booth's sliders change it, for comparison at the end.
    const float usual = Player().Source()->volume;
    SendMessage(GameCustomEvent::DJFuncView_Open);
    Await([] { return bool(DJFuncMono::Instance); });
    Pick(ChatMusicPage::DJB, "Rocket");
    Await([] { return Plays(ChatMusicPage::DJB); });
    auto slider = [](const char* name) {
        return Node::FindInWorld("BgParent_rect")->FindDeep(name)->Get<engine::Slider>();
    };
    // The sliders go to their ends, so that whatever carries over into the next song shows
    // clearly.
    slider("seekSlider")->SetValue(slider("seekSlider")->Most());
    slider("volumeSlider")->SetValue(slider("volumeSlider")->Least());
    EXPECT_GT(Player().Source()->pitch, 1.2f);

    Pick(ChatMusicPage::Component, "Raincoat"); // a song for the room's microphone
    Await([] { return Plays(ChatMusicPage::Component); });
    // The next song uses the same player, so the speed must be back at exactly 1 and the volume at
    // what it was before the booth opened.
    EXPECT_EQ(Player().Source()->pitch, 1);
    EXPECT_EQ(Player().Source()->volume, usual);
}

// In a party all microphones are open.
TEST_F(SongQueueTest, WhoTalkedBeforeTheSongIsHeardAfterIt) {
    // The tone has to be chosen before entering, so that voice starts with it.
    tones::Microphone::Use(440);
    EnterWithABooth();
    auto voice = PersonalChatVoice::Instance();
    // A song opens the microphone whether or not it was open before. Giving up the song must bring
    // back the earlier state at once, so the first round ends closed and the second open.
    for (bool talks : {false, true}) {
        voice->ChangeMuteStaus(talks, {});
        Pick(ChatMusicPage::DJB, "Rocket");
        Await([] { return Plays(ChatMusicPage::DJB); });
        EXPECT_TRUE(voice->GetVoiceState());
        SongQueue::Of(ChatMusicPage::DJB)->GiveUpAll();
        EXPECT_EQ(voice->GetVoiceState(), talks);
    }
}

TEST_F(SongQueueTest, WhoHearsThemselvesDoesSoUntilTheSongEnds) {
    AllowErrors("ALSA");
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    Await([] {
        auto voice = PersonalChatVoice::Instance();
        return SingDataMono::Instance && voice->zeGoSDKConfig &&
               voice->zeGoSDKConfig->IsJoinVoice();
    });
    // A pick on this page does not start by itself: the song plays only after sureBt is tapped.
    Pick(ChatMusicPage::MusicA, "Rocket");
    AwaitNode("sureBt");
    auto walk = [](float ahead) { Watcher::Dispatch(MessageTypes::movehandle, 0.f, ahead); };
    walk(1); // the other thumb
    engine::Touch::Tap(Node::FindInWorld("sureBt"));
    Await([] { return Plays(ChatMusicPage::MusicA); });
    // The stick is still pushed when the song has started, but the singer must stay where they
    // are.
    walk(1);
    EXPECT_FALSE(OwnPlayer()->IsMoving()) << "they would slide off the stage";
    walk(0);
    const Node& panel = SingDataMono::Instance->ThisNode();
    engine::Touch::Tap(panel.FindDeep("Tools")->Find("VoiceButton"));
    Run(0.5);
    engine::Touch::Tap(panel.FindDeep("HeadMic")->FindDeep("Switch"));
    auto hearsThemselves = [] { return bool(Node::FindInWorld("Own voice")); };
    Await(hearsThemselves);
    auto queue = SongQueue::Of(ChatMusicPage::MusicA);
    // Passes a copy, because the entry in the queue may be gone before the call is over.
    queue->SkipSong(SongQueue::Song(queue->Songs().front()));
    Run(0.2);
    EXPECT_FALSE(hearsThemselves());
}

TEST_F(SongQueueTest, WhatOneOpensAfterASongLiesOverItsResult) {
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    Await([] { return bool(SingDataMono::Instance); });
    // Shows the result directly, with no song sung before.
    SingDataMono::Instance->SongEnds(SingDataMono::Shows::Everything);
    EXPECT_TRUE(engine::Touch::CanReach(Node::FindInWorld("Surebutton")));
    engine::Touch::Tap(Node::FindInWorld("AlotButton")); // the room's settings
    Run(0.5);
    // Both checks ask whether a finger would get through: first to the result, then to the
    // settings that were opened after it and must lie on top.
    EXPECT_TRUE(engine::Touch::CanReach(Node::FindInWorld("volumeButton")));
}

TEST_F(SongQueueTest, WhoWalksAwayDuringTheirSongIsOnTheStageForTheNextOne) {
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    Await([] { return bool(*MusicSingMeshSet::currentMusicMeshSet); });
    auto place = [] { return OwnPlayer()->ThisNode().Position(); };
    const Vector3 before = place();
    MusicSingMeshSet::MovePerson(true);
    const Vector3 onStage = place();
    // Leaves the stage for a spot one step to the right of the starting place. That differs from
    // both places checked below.
    PlayerController::GetInstance()->SetRolePosition(before + Vector3::Right);
    // The second call must bring the singer back on stage without noting a new way back. Otherwise
    // the last call would lead to the spot one step to the right and not to the starting place.
    MusicSingMeshSet::MovePerson(true);
    EXPECT_NEAR(Vector3::Distance(place(), onStage), 0, 0.01f);
    MusicSingMeshSet::MovePerson(false);
    EXPECT_NEAR(Vector3::Distance(place(), before), 0, 0.01f);
}

TEST_F(SongQueueTest, WhoSitsDownDuringTheirSongStaysThere) {
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    Await([] { return bool(*MusicSingMeshSet::currentMusicMeshSet); });
    MusicSingMeshSet::MovePerson(true);
    // The seat appears some time after entering, so it is waited for before it is used.
    Await([] { return bool(Node::FindBehaviour<SingPersonActionComponent>()); });
    EXPECT_TRUE(Node::FindBehaviour<SingPersonActionComponent>()->Use(true));
    // The end of the song would take the user back to where they came from, but whoever sits must
    // keep their seat.
    MusicSingMeshSet::MovePerson(false);
    EXPECT_TRUE(OwnPlayerSet()->seat);
}

// Whoever led them there by the hand may still be where they were.
TEST_F(SongQueueTest, NobodyIsPutIntoSomebodyElseOnTheStageOrAfterTheSong) {
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    Await([] { return bool(*MusicSingMeshSet::currentMusicMeshSet); });
    auto stage = (*MusicSingMeshSet::currentMusicMeshSet)->ThisNode().Parent();
    auto zola = Create<Guest>(*PROTOCOLS::URL, "Zola");
    zola->Enter("midnight-karaoke");
    auto place = [] { return OwnPlayer()->ThisNode().Position(); };
    const Vector3 before = place();
    MusicSingMeshSet::MovePerson(true);
    // In the first round the guest stands where the user has to return after the song, in the
    // second on the stage itself. The order matters, because the user is on stage when the loop
    // begins.
    for (auto [taken, sings] :
         {std::pair(before, false), {stage->Find("singpos")->Position(), true}}) {
        zola->Walk(taken);
        Await([&] {
            auto ai = AiController::GetInstance()->GetAi(zola->id);
            return ai && Vector3::Distance(ai->ThisNode().Position(), taken) < 0.1f;
        });
        MusicSingMeshSet::MovePerson(sings);
        // The user must stand about 0.7 from the guest, anything from 0.6 to 0.8: near the place,
        // but not inside her.
        EXPECT_NEAR(Vector3::Distance(place(), taken), 0.7f, 0.1f) << sings;
    }
}

TEST_F(SongQueueTest, WhoComesInTheMiddleOfASongReadsAlongOnTheStage) {
    auto zola = Create<Guest>(*PROTOCOLS::URL, "Zola");
    zola->Enter("midnight-karaoke");
    Await([&] { return zola->isIn; });
    Protos::SingSongStage list;
    list.ChatMusicPage = int(ChatMusicPage::MusicA);
    list.Singdata.emplace_back().UserId = zola->id;
    list.Singdata[0].SongID = "Rocket";
    Protos::KRCSync words;
    words.Mid = "Clouds are only kettles";
    // The words are shared once, before the user enters, so the stage can show them only from what
    // the room has kept.
    zola->Share("KRCSync", words); // the singer rests
    Protos::SyncRequest picked;
    picked.RoomState.Make().Values["SingList"] = list.Serialize();
    zola->Send(Network::Opcode::SyncRequest, picked);
    // The server needs to have the list and the words before the user comes in.
    Run(0.5);
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    Await([] { return bool(*MusicSingMeshSet::currentMusicMeshSet); });
    EXPECT_EQ(OnStage(), words.Mid);
}

// The singer's phone is out of power, and nobody else clears the stage.
TEST_F(SongQueueTest, WordsGoWithWhoSangThem) {
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    Await([] { return bool(*MusicSingMeshSet::currentMusicMeshSet); });
    Protos::SingSongStage list;
    list.ChatMusicPage = int(ChatMusicPage::MusicA);
    list.Singdata.emplace_back().UserId = "zola";
    list.Singdata[0].SongID = "Rocket";
    Protos::SyncPush push;
    push.RoomState.Make().Values["SingList"] = list.Serialize();
    RoomService::EachOne([&](RoomService& one) { one.SyncPush(push); });
    NetworkController::GetInstance()->UpdataSingList(list.Singdata, true, ChatMusicPage::MusicA);
    Protos::KRCSync words;
    words.Mid = "Clouds are only kettles";
    // Delivers the words as if the singer had sent them, so the stage links them with her.
    SharedKeys::Tell("KRCSync", words.Serialize(), {"zola"});
    EXPECT_EQ(OnStage(), words.Mid);
    // The singer leaves without ending the song. The client must empty the queue itself and wipe
    // her words from the stage.
    RoomService::EachOne([&](RoomService& one) { one.UserLevel("zola"); });
    Await([] { return SongQueue::Of(ChatMusicPage::MusicA)->Songs().empty(); });
    EXPECT_EQ(OnStage(), "");

    // Entering anew loads the list from the room, so this shows that the song was removed there
    // and not just in this client.
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    Enter("midnight-karaoke", "Karaoke", MSceneType::songKtv);
    EXPECT_TRUE(SongQueue::Of(ChatMusicPage::MusicA)->Songs().empty()) << "also for who comes next";
}

TEST_F(SongQueueTest, AStageThatComesLaterShowsTheWordsOfTheSongThatIsSung) {
    Protos::KRCSync words;
    words.Mid = "Clouds are only kettles";
    for (bool isOver : {false, true}) {
        Enter("70001");
        // This room has no stage of its own. The words arrive while there is no board and must be
        // kept until one comes.
        ASSERT_FALSE(*MusicSingMeshSet::currentMusicMeshSet);
        TellWhoSings("zola");
        SharedKeys::Tell("KRCSync", words.Serialize(), {"zola"});
        if (isOver)
            TellWhoSings("");
        // Builds a stage by hand with the node names that OnStage looks up: "middle" lies in the
        // board, and board and stage share a parent.
        auto thing = Create<Node>("stage");
        auto board = Create<Node>("word", thing);
        for (const char* line : {"top", "middle", "below"})
            Create<Node>(line, board)->Add<engine::Label>();
        auto stage = Create<Node>("singbox", thing)->Add<MusicSingMeshSet>();
        stage->Enter(Create<Node>("singpos", thing), board);
        // Entering must show the kept words at once, unless the song ended in the meantime; then
        // the board stays blank.
        EXPECT_EQ(OnStage(), isOver ? "" : words.Mid);
        // The stage must be gone before the next round, which again begins by checking that there
        // is none.
        DestroyNow(thing);
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
}
