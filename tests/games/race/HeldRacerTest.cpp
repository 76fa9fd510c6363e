// Racers have a body with weight. Whatever holds them holds that, too.
#include "components/framework/SceneElement.h"
#include "components/motion/LadderComponent.h"
#include "games/race/SugerPlayer.h"
#include "player/PlayerGameComponentManager.h"
#include "scene/document/BuildsData.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Puts a racer in the place of the usual avatar and checks that a ladder and a bench hold it
// against its weight and against blows. The constructor destroys the avatar that OwnAvatar made,
// builds the racer, and makes it the controller's role before the component manager is set up with
// it. Then it waits until the racer can be steered. The tests move it through Stick and measure
// where it ends up.
class HeldRacerTest : public OwnAvatar {
protected:
    HeldRacerTest() {
        DestroyNow(&player->ThisNode());
        auto node = Create<Node>("Racer");
        node->SetLayer(engine::Layers::Number("player"));
        Create<Node>("Body", node)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        node->Add<engine::CharacterController>();
        racer = node->Add<SugerPlayer>();
        PlayerController::GetInstance()->SetRole(racer);
        node->Add<PlayerGameComponentManager>()->Init(Ref<Player>(racer));
        Run(1.2); // a racer can't be steered at once
    }
    static void Stick(float x, float y) {
        PlayerController::GetInstance()->SetInput(x, y); // it listens for avatars of its own making
        Watcher::Dispatch(MessageTypes::movehandle, x, y);
    }
    Vector3 Place() const { return racer->ThisNode().Position(); }

    Ref<SugerPlayer> racer;
};

} // namespace

TEST_F(HeldRacerTest, HoldsOnToALadder) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    auto settings = Create<ObjComponentConfig::LadderComponentData>();
    settings->endpos = {0, 6, 0};
    auto ladder = Create<Node>("ladder")->Add<LadderComponent>();
    ladder->Init(settings);
    racer->ThisNode().SetPosition({0, 0, -0.5f});
    ladder->OnClickComponent(true);
    Run(4);
    // Climbs for 1.5 s, which must bring the racer above 1.5 on a ladder that ends at 6.
    Stick(0, 1);
    Run(1.5);
    Stick(0, 0);
    const float height = Place().y;
    EXPECT_GT(height, 1.5f);
    // With the stick at rest the height may change by 0.1 at most; a body that still felt its
    // weight would slide down.
    Run(1.5); // the racer takes a rest
    EXPECT_NEAR(Place().y, height, 0.1f);
}

TEST_F(HeldRacerTest, SitsOnABenchAndRunsOn) {
    auto record = Create<BuildsData>();
    record->guid = "bench";
    record->objcomponents = {
        R"({"componentkey":"BoxExtendSave","LocalScale":{"x":3,"y":4,"z":4}})",
        R"({"componentkey":"IconPositonSave"})",
        R"({"componentkey":"SingPersonActionSave","personLimits":1,"BinderActionLists":[
            {"LocalPosition":{"x":0.4,"y":0.6,"z":0},"endLocalPosition":{"x":0.4,"y":0,"z":0.6},"actionDesc":"sitdown",
             "iconLoaclPosition":{"x":0.8,"y":1,"z":0}}]})"};
    Create<Node>("bench")->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
    // Within reach of the bench, whose box is 4 deep, so that its icon can be tapped.
    racer->ThisNode().SetPosition({0, 0.02f, 1.2f});
    Run(0.5);
    // The name is made of the record's guid and the number of the seat, here the first.
    auto icon = Node::FindInWorld("bench_sing_0");
    ASSERT_TRUE(icon && CanTap(icon));
    Tap(icon);
    Run(1);
    racer->BeBigHit({-3, 1, 0}, Vector3::Right); // something swings through the bench
    Run(1);
    // The seat is the action's LocalPosition, with the bench at the origin. The blow mustn't have
    // knocked the racer off it.
    EXPECT_LT(Vector3::Distance(Place(), {0.4f, 0.6f, 0}), 0.07f);
    Stick(0, 1);
    // Leaves a second for getting up and gathering speed, so that only the full pace of 5 a second
    // is measured.
    Run(1);
    const Vector3 start = Place();
    Run(1);
    EXPECT_NEAR(Vector3::Distance(Place(), start), 5, 0.3f);
}
