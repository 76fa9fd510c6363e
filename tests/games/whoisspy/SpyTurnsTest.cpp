// Turns of "who is the spy?" in its room: who talks, and who only watches.
#include "engine/device/Device.h"
#include "games/whoisspy/WISGame.h"
#include "proto/undercover.pb.h"
#include "tests/games/NextRoom.h"

using WhoIsSpy::WISGame;

namespace {

// Each test starts with the user in the room and the UIWIS page already there, because the
// constructor waits for that node before the test body runs.
class SpyTurnsTest : public NextRoom {
protected:
    SpyTurnsTest() {
        server->Make("games", "rate=4");
        GoTo("spy-library");
        AwaitNode("UIWIS");
    }
    // The game runs although the user took no chair. Mia must be in the room before she asks for
    // one, hence the first wait; the second holds until the game has reached its talking state.
    void PlayWithoutUser() { // Mia sits on the third chair
        mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
        mia->Enter("spy-library");
        Await([&] { return mia->isIn; });
        Protos::UPrepareRequest wish;
        wish.Sit = 3;
        wish.Ready = true;
        mia->Send(Network::Opcode::UPrepareRequest, wish);
        Await([] { return WISGame::Running()->GameInfo()->Status == GameState::GameStatusTalk; });
        server->Make("games", "break=1");
        Run(1);
    }
    // A node that doesn't exist counts as hidden, so a false alone doesn't prove that the part was
    // ever built.
    static bool Shows(const char* part) {
        auto node = Node::FindInWorld(part);
        return node && node->IsActive();
    }

    Ref<Guest> mia;
};

} // namespace

TEST_F(SpyTurnsTest, ARefusedMicrophoneShowsAsClosed) {
    // Refused before the user sits down, so that the answer is in place when the turn opens.
    engine::Device::Pretend().permissions["android.permission.RECORD_AUDIO"] = false;
    EXPECT_TRUE(Shows("yusheBtn"));
    auto wish = Create<WISGameCancelReadyData>();
    wish->Sit = 3;
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Game_Ready, wish);
    AwaitNode("speakCountdown");
    server->Make("games", "break=1");
    Run(1);
    EXPECT_FALSE(Node::FindInWorld("speakCountdown")->FindDeep("VoiceOn")->IsActive());
    EXPECT_FALSE(Shows("yusheBtn")) << "nobody waves standing in a chair";
}

TEST_F(SpyTurnsTest, WhoOnlyWatchesWalksAbout) {
    PlayWithoutUser();
    const Vector3 start = OwnPlayer()->ThisNode().Position();
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Run(1);
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    // Both positions are taken as values, and their distance is compared, so the direction of the
    // walk doesn't matter.
    EXPECT_GT((OwnPlayer()->ThisNode().Position() - start).Length(), 0.5f);
}
