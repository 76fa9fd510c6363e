// The hall of shows as a server has it.
#include "net/http/SharedCall.h"
#include "tests/SignedIn.h"

using HallTest = SignedIn;

TEST_F(HallTest, WithoutAStageOneComesBack) {
    ExpectError("no stage");
    Shared<RoomData> room;
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", "moon-garden"}},
                    SharedCall::Read("room_data", Callback<Shared<RoomData>>(
                                                      [&](const auto& known) { room = known; })),
                    &SharedCall::Ignore);
    Await([&] { return bool(room); });
    room->room_type = int(MSceneType::DDT);
    HomeController::GetInstance()->JumpToRefreshScene(room);
    Await([] { return !Node::FindInWorld("UIHome11"); });
    AwaitNode("UIHome11");
}
