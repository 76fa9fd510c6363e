// What goes wrong between a match's stages, with the whole client and the server's own people.
#include "engine/ui/Label.h"
#include "games/stage/DANGameMain.h"
#include "tests/SignedIn.h"

using DANGame::DANGameMain;

namespace {

class MatchTroubleTest : public SignedIn {
protected:
    MatchTroubleTest() { server->Make("games", "rate=3"); }
    static void Play(const char* room) { Enter(room, "", MSceneType::DAN); }
    static bool Reads(std::string_view text) {
        auto toast = Node::FindInWorld("UniversalHnit");
        auto labels =
            toast ? toast->GetAllBelow<engine::Label>() : std::vector<Ref<engine::Label>>();
        return std::ranges::any_of(labels,
                                   [&](const auto& label) { return label->Text().contains(text); });
    }
};

} // namespace

TEST_F(MatchTroubleTest, WhoCantLoadAStageReadsWhyAndIsHome) {
    AllowErrors("request");
    server->Make("room/roomScene", "refuse=404");
    Play("party-paint");
    Await([] { return Reads("didn't load"); });
    AwaitNode("UIMain");
    EXPECT_FALSE(DANGameMain::Instance());
    EXPECT_FALSE(RoomSync::GetInstance()->IsInRoom());
}

// The others don't wait for ever.
TEST_F(MatchTroubleTest, WhoLoadsForTooLongReadsItAndIsHome) {
    server->Make("room/roomScene", "delay=20");
    server->Make("games/loading", "delay=4");
    Play("party-paint");
    Await([] { return Reads("took too long"); });
    AwaitNode("UIMain");
    EXPECT_FALSE(DANGameMain::Instance());
}

TEST_F(MatchTroubleTest, WhoGetsNoSeatReadsWhyAndIsHome) {
    server->Make("rooms/EPrepareRequest", "refuse=7&message=Crowded");
    HomeController::GetInstance()->JumpToRefreshScene(Room("party-paint", "", MSceneType::DAN));
    Await([] { return Reads("Crowded"); });
    AwaitNode("UIMain");
    EXPECT_FALSE(DANGameMain::Instance());
}
