// The game of path robots: where its players begin.
#include "player/PlayerController.h"
#include "tests/components/Thing.h"
#include "tests/net/NetworkTest.h"

using CDRTest = NetworkTest;

TEST_F(CDRTest, PlayersBeginAtAnyOfItsPlaces) {
    AllowErrors("没有animator");
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::CDRGameMainController, "CDRGameMainController");
    auto user = Create<Node>("user");
    engine::SetField(*PlayerController::GetInstance(), "_role", user->Add<Player>());
    auto open = [] {
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_CDRGameMain, 0);
    };
    user->SetPosition({0, 0, 9});
    open();
    EXPECT_EQ(user->Position().z, 9) << "there is none";
    for (float x : {5.f, 7.f}) {
        auto place = Create<Node>();
        PlaceThing(place, "place" + ToText(x), R"({"componentkey": "CDRBornPosSave", "id": 1})");
        place->SetPosition({x, 0, 0});
    }
    std::set<float> seen;
    for (int i = 0; i < 40; ++i) {
        open();
        seen.insert(user->Position().x);
    }
    EXPECT_EQ(seen, (std::set{5.f, 7.f}));
}
