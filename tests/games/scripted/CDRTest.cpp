// The game of path robots: where its players begin.
#include "player/PlayerController.h"
#include "tests/components/Thing.h"
#include "tests/net/NetworkTest.h"

using CDRTest = NetworkTest;

// Opens the game first without any place to begin, where the user stays at z = 9, and then forty
// times with places at x = -10 and x = 10. Each opening has to end within 2 of one of them. The
// sets keep distinct values, so more than one on either side shows both that the place varies and
// that the spot around it does.
TEST_F(CDRTest, PlayersBeginApartAtAnyOfItsPlaces) {
    AllowErrors("没有animator"); // the user has no body
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::CDRGameMainController, "CDRGameMainController");
    auto user = Create<Node>("user");
    // The field is set directly, so the controller knows this user without the rest of a role's
    // setup.
    engine::SetField(*PlayerController::GetInstance(), "_role", user->Add<Player>());
    auto open = [] {
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_CDRGameMain, 0);
    };
    user->SetPosition({0, 0, 9});
    open();
    EXPECT_EQ(user->Position().z, 9) << "there is none";
    for (float x : {-10.f, 10.f}) {
        auto place = Create<Node>();
        PlaceThing(place, "place" + ToText(x), R"({"componentkey": "CDRBornPosSave", "id": 1})");
        place->SetPosition({x, 0, 0});
    }
    std::set<float> left, right;
    for (int i = 0; i < 40; ++i) {
        open();
        float x = user->Position().x;
        EXPECT_NEAR(std::abs(x), 10, 2);
        (x < 0 ? left : right).insert(x);
    }
    EXPECT_GT(left.size(), 1u) << "nobody stands in somebody else";
    EXPECT_GT(right.size(), 1u);
}
