// Things with a list of songs: one that doesn't come silences no other, and a list that is to play to its end does so.
#include "components/CLoadComponent.h"
#include "components/music/AudioBinders.h"
#include "components/music/MusicBinderComponent.h"
#include "components/music/MusicController.h"
#include "components/music/MusicLoopControl.h"
#include "config/account/MainAccountData.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"

namespace {

// These tests place a radio from its saved settings, let it fetch its songs from a local web
// server, and look at the sound source on its node. Radio keeps the node, and Source and Plays
// read from it, so they speak of the radio placed last. Loading takes an unknown time, which is
// why tests wait with AwaitSong for a beginning and use Run to let a known part of a song pass.
// Songs are started by being near, by a tap, by themselves or by a message from the room,
// depending on the settings.
class MusicBinderTest : public UiRoots {
protected:
    MusicBinderTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        // The server is a member and so already exists when this body runs. The address has to be
        // set before a radio is placed, as some start to load at once.
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
    }
    // A radio in a room, with a box to enter and an icon.
    Ref<MusicBinderComponent> Radio(const std::string& settings) {
        // The settings are pasted in after a comma and before the closing brace, so they have to
        // be at least one JSON member, without braces of their own. The volume of 0.4 is what the
        // test of quieter music counts with.
        node = Create<Node>("radio");
        PlaceThing(node, "radio",
                   R"({"componentkey": "MusicBinderSave", "volume": 0.4, )" + settings + "}",
                   R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 4, "y": 4, "z": 4}})");
        return node->Get<MusicBinderComponent>();
    }
    Ref<engine::SoundSource> Source() const { return node->Get<engine::SoundSource>(); }
    // A missing source and a silent one both give an empty text, so tests may ask before anything
    // has loaded.
    std::string Plays() const {
        return Source() && Source()->IsPlaying() ? Source()->Clip()->Name() : "";
    }
    // This returns at once if a song is playing already. It shows a new beginning only where there
    // was silence before.
    void AwaitSong() {
        Await([&] { return !Plays().empty(); });
    }

    LocalServer server;
    Ref<Node> node;
};

} // namespace

TEST_F(MusicBinderTest, ASongThatDoesntComeSilencesNoOther) {
    AllowErrors("lost");
    // Only two of the five entries can be played. The others are a file that isn't there, a null
    // and an entry without a name, and each has to be passed over.
    Radio(R"("TriggerType": 2, "loopType": 2, "BinderMusicData": [{"musicDesc": "lost.mp3"},
        {"musicDesc": "Homeward.mp3"}, null, {}, {"musicDesc": "Lanterns.mp3"}])");
    std::string order;
    for (int i = 0; i < 3; ++i) {
        AwaitSong();
        order += Plays() + " ";
        // What is left of the song, and a tenth of a second more, takes it just past its end. The
        // third song is the first good one again, so the list has also got past the lost one a
        // second time.
        Run(double(Source()->Clip()->Length() - Source()->Time()) + 0.1, 0.1);
    }
    EXPECT_EQ(order, "Homeward.mp3 Lanterns.mp3 Homeward.mp3 ");
}

TEST_F(MusicBinderTest, BeginsLateIfTheLinkWasBadAsTheRoomOpened) {
    const std::string song = "content/music/Homeward.mp3";
    AllowErrors("Homeward");
    // The refusal has to be in place before the radio is, because this one starts by itself.
    server.Make(song, "refuse=404");
    Radio(R"("TriggerType": 2, "loopType": 2,
        "BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    auto player = node->Get<MusicLoopControl>();
    // The first try must have failed and ended before the server is put right, or it might still
    // succeed and the test would show nothing.
    Await([&] { return !player->IsPlaying(); });
    server.Make(song, "");
    // Nobody touches the radio in this time. It has to ask for its song again by itself.
    Run(40, 0.5);
    AwaitSong();
}

TEST_F(MusicBinderTest, PlaysOnToItsEndAndStartsAnewForWhoComesBack) {
    auto radio = Radio(R"("TriggerType": 1, "waitPlayEnd": true,
        "BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    radio->ClickEventHandler(true);
    // The second call must neither switch the radio off nor get in the way of the song that is on
    // its way.
    radio->ClickEventHandler(true); // while it is still loading
    AwaitSong();
    Run(5);
    radio->ClickEventHandler(false);
    EXPECT_GT(Source()->Time(), 4) << "it plays on";
    radio->ClickEventHandler(true);
    AwaitSong();
    // The song was past 4 seconds before, and had it just gone on, AwaitSong would have returned
    // at once with a later time.
    EXPECT_LT(Source()->Time(), 4) << "from its first song again";
    // No loopType is set, so after its whole length the radio has to stay silent.
    Run(double(Source()->Clip()->Length()) + 0.1, 0.1);
    EXPECT_FALSE(Source()->IsPlaying());
}

TEST_F(MusicBinderTest, GoesOnForWhoSitsDown) {
    auto player = StandOnFloor();
    Radio(R"("TriggerType": 1, "loopType": 2, "BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    AwaitSong();
    // Switching the controller off stands for sitting down, and on for getting up. The time is
    // compared because a song that begins anew would still have the right name.
    for (bool stands : {false, true, false}) {
        const float before = Source()->Time();
        player->SetEnableCharacterController(stands);
        Run(0.5);
        EXPECT_GT(Source()->Time(), before) << stands;
    }
    // The last round left the player seated with the controller off. When the radio comes back, no
    // controller enters its box, and it has to find out in some other way that they are there.
    node->SetActive(false);
    Run(0.1);
    node->SetActive(true);
    Run(0.5);
    EXPECT_EQ(Plays(), "Homeward.mp3") << "it was hidden for a moment";
    for (bool isSeen : {false, true}) { // whoever builds gets up first
        player->SetEnableCharacterController(true);
        player->ThisNode().SetActive(isSeen);
        Run(0.5);
        EXPECT_EQ(Plays(), isSeen ? "Homeward.mp3" : "") << "they were away";
    }
    player->SetEnableCharacterController(false);
    Run(0.5);
    // The box is 4 wide and ends at x 2, so 9 is well outside. The controller is off here too, so
    // leaving has to be noticed without it.
    player->ThisNode().SetPosition({9, 0, 0}); // on a chair that moves
    Run(0.5);
    EXPECT_EQ(Plays(), "");
}

// A friend leads them there by the hand, or they sit down there from outside.
TEST_F(MusicBinderTest, WhoIsBroughtThereHearsItToo) {
    CLoadComponent::GetInstance()->Init();
    auto player = StandOnFloor();
    player->ThisNode().SetPosition({9, 0, 0});
    Radio(R"("TriggerType": 1, "loopType": 2, "BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    player->SetEnableCharacterController(false);
    Run(0.5);
    EXPECT_EQ(Plays(), "");
    // Now they are inside, though their controller never came in.
    player->ThisNode().SetPosition({});
    AwaitSong();
    // The controller now appears within the box, which may look like somebody entering. The song
    // mustn't begin again for that.
    player->SetEnableCharacterController(true); // the friend lets them go
    const float before = Source()->Time();
    Run(0.5);
    EXPECT_GT(Source()->Time(), before) << "it plays on";
    player->ThisNode().SetPosition({9, 0, 0});
    Run(0.5);
    EXPECT_EQ(Plays(), "");
}

TEST_F(MusicBinderTest, OneTapStartsAnewWhatHasEnded) {
    auto radio = Radio(R"("TriggerType": 0, "BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    radio->ClickEventHandler(true);
    AwaitSong();
    Run(double(Source()->Clip()->Length()) + 0.1, 0.1);
    EXPECT_EQ(Plays(), "");
    // The icon takes turns between on and off, and doesn't know that the song has ended. An off
    // for a silent radio therefore has to start it.
    radio->ClickEventHandler(false); // what the icon says next
    AwaitSong();
}

TEST_F(MusicBinderTest, IsQuieterWhilePeopleTalk) {
    auto radio = Radio(R"("BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    radio->Play();
    AwaitSong();
    // These calls are static and name no radio, yet reach this one. Its own 0.4 times 0.75 gives
    // 0.3.
    MusicBinderComponent::BackGroundMusciVolume(true, 0.75f);
    EXPECT_FLOAT_EQ(Source()->volume, 0.3f);
    MusicBinderComponent::BackGroundMusci(true);
    EXPECT_TRUE(Source()->isMuted);
    radio->Stop();
    EXPECT_FALSE(Source()->IsPlaying());
    // The own volume has to come back even though the radio was stopped in between. Multiplying
    // once more would leave less than 0.4.
    MusicBinderComponent::BackGroundMusciVolume(false, 0.75f);
    EXPECT_FLOAT_EQ(Source()->volume, 0.4f);
}

TEST_F(MusicBinderTest, WhoSwitchesItSwitchesItForEverybody) {
    Radio(R"("BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    Protos::MusicRoomSync message;
    message.Guid = "radio";
    message.Isexecute = true;
    SharedKeys::Tell("MusicRoomSync_8", message.Serialize(), {"8", false});
    AwaitSong();
    message.Isexecute = false;
    SharedKeys::Tell("MusicRoomSync_8", message.Serialize(), {"8", false});
    // Stopping needs no loading, so it is expected at once, while the start above had to be
    // awaited.
    EXPECT_EQ(Plays(), "");
}

// A radio whose song begins by itself.
TEST_F(MusicBinderTest, TheDevelopersPanelSwitchesMusicOffAndOn) {
    Radio(R"("TriggerType": 2, "BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    AwaitSong();
    SceneElement::ComponentClose(ComponentClass::MusicBinderSave, false);
    EXPECT_EQ(Plays(), "");
    // The song began by itself when the radio was placed, and nobody will tap or come near.
    // Switching on again has to start it.
    SceneElement::ComponentClose(ComponentClass::MusicBinderSave, true);
    AwaitSong();
}

// Who has music around them may also say something, which is over before it.
TEST_F(MusicBinderTest, WhatAPersonSaysDoesntEndTheirMusic) {
    Radio(R"("TriggerType": 2, "BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    AwaitSong();
    auto words = Create<AnimatorEditor::PersonList>();
    words->desc = "Lanterns.mp3";
    // The words are loaded for the same node as the music and ended straight away. Ending them
    // must leave the music's source alone.
    AnimatorEditor::MusicController::LoadAudio("radio", node, {words}, true, 0);
    AnimatorEditor::MusicController::LoadAudio("radio", node, {words}, false, 0);
    EXPECT_EQ(Plays(), "Homeward.mp3");
}

TEST_F(MusicBinderTest, GoesOnForWhoComesBackFromAnotherFloor) {
    Radio(R"("TriggerType": 2, "loopType": 2, "BinderMusicData": [{"musicDesc": "Homeward.mp3"}])");
    AwaitSong();
    node->SetActive(false);
    Run(1);
    EXPECT_EQ(Plays(), "");
    // The radio was silent while hidden, so this really waits for a new start.
    node->SetActive(true);
    AwaitSong();
}

// Things get their place after they are made.
TEST_F(MusicBinderTest, WhatDancesStaysWhereItStands) {
    auto dancer = Create<Node>("dancer");
    auto binder = dancer->Add<TransformAudioBinder>();
    // The binder was added while the dancer was still at the origin. Had it kept that place, the
    // dance would take the dancer more than 7 away, where less than 1 is allowed.
    dancer->SetPosition({7, 0, 3});
    Run(0.1);
    binder->Enter(0.9f, 0.2f);
    Run(0.3);
    EXPECT_LT((dancer->Position() - Vector3(7, 0, 3)).Length(), 1);
    binder->Exit();
    // The place has to be exactly the old one. Small differences would add up if it danced often.
    EXPECT_EQ(dancer->Position(), Vector3(7, 0, 3));
}
