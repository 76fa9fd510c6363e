// Who is knocked away in the obstacle race falls limp, comes to rest on the ground, and gets up from there.
#include "games/race/SugarRBModule.h"

#include "avatar/body/CustomRoleController.h"
#include "components/rules/TriggerEventComponent.h"
#include "engine/physics/RigidBody.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/SugerPlayer.h"
#include "tests/OwnData.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Knocks racers about on a flat floor and follows the bones of their figure step by step. Racer
// builds an avatar and adds either the user's player, which is hit through BeBigHit and moves by
// itself, or the limp-body module alone, whose node the test moves. The height of the head tells
// standing from lying, and the distance from the hips to the farthest bone tells whether the body
// holds together.
class SugarRBModuleTest : protected OwnData, public World {
protected:
    SugarRBModuleTest() {
        auto floor = Create<Node>("Floor");
        // The box is 1 high, so its middle at -0.5 puts the ground at y = 0, which the height
        // checks rely on.
        floor->SetPosition({0, -0.5f, 0});
        floor->Add<engine::BoxCollider>()->SetSize({80, 1, 80});
    }
    // Somebody with a body, the user or somebody else.
    template <class T>
    Ref<Node> Racer() {
        auto node = Create<Node>("racer");
        node->SetLayer(engine::Layers::Number("player"));
        auto body = engine::BuildTemplate("Charactor/Man", node);
        body->Get<VantaClient::CustomRoleController>()->SetEnabled(false);
        body->Get<engine::Animator>()->SetGraph(
            *engine::FindAsset<engine::AnimatorGraph>("sugarAni"));
        body->Get<engine::Animator>()->SetBool("onGround", true);
        node->Add<engine::CharacterController>();
        node->Add<T>();
        // Tests measure the height of the head right after this, so the avatar needs time to take
        // its standing pose.
        Run(0.5);
        return node;
    }
    static std::vector<Ref<Node>> Bones(const Node& racer) {
        return racer.GetBelow<engine::Animator>(Inactive::Include)->GetFigure().All();
    }
    static float Reach(const Node& racer) { // from the hips to the farthest bone
        float most = 0;
        for (const auto& bone : Bones(racer))
            most = std::max(most, Vector3::Distance(bone->Position(), Hips(racer)));
        return most;
    }
    static Vector3 Hips(const Node& racer) { return racer.FindDeep("Pelvis")->Position(); }
    static float HeadHeight(const Node& racer) { return racer.FindDeep("Head")->Position().y; }
};

} // namespace

TEST_F(SugarRBModuleTest, TheUserFliesLiesAndGetsUp) {
    auto node = Racer<SugerPlayer>();
    auto racer = node->Get<SugerPlayer>();
    PlayerController::GetInstance()->SetRole(racer);
    // Taken once, before the first hit: each round has to end at these values again, from wherever
    // the last one left the racer.
    const float stood = HeadHeight(*node), reach = Reach(*node);
    for (Vector3 way : {Vector3::Forward, Vector3::Back, Vector3::Right}) {
        const Vector3 start = node->Position();
        racer->BeBigHit(start, way);
        float top = 0;
        // 80 steps of 0.02 are 1.6 seconds, in which the racer has to fly, land and come to rest.
        for (int i = 0; i < 80; ++i) {
            Run(0.02);
            top = std::max(top, Hips(*node).y);
            EXPECT_LT(Reach(*node), reach * 1.3f) << "it stays in one piece";
            Vector3 aside = Hips(*node) - node->Position();
            EXPECT_LT(Vector3(aside.x, 0, aside.z).Length(), 0.3f) << "the avatar comes along";
        }
        EXPECT_GT(top, 1);
        EXPECT_GT(Vector3::Dot(node->Position() - start, way), 2.5f);
        for (const auto& bone : Bones(*node))
            EXPECT_GT(bone->Position().y, -0.02f) << bone->Name();
        EXPECT_LT(HeadHeight(*node), stood / 2) << "it lies";
        EXPECT_NEAR(node->Position().y, 0, 0.01f) << "on the ground";
        Vector3 lies = Hips(*node);
        Run(0.1);
        EXPECT_LT(Vector3::Distance(Hips(*node), lies), 0.05f) << "still";

        Run(2.5);
        EXPECT_NEAR(HeadHeight(*node), stood, 0.05f);
        EXPECT_NEAR(Reach(*node), reach, 0.05f);
        EXPECT_NEAR(node->Position().y, 0, 0.01f);
        EXPECT_EQ(node->GetAllBelow<engine::RigidBody>().size(), 1u) << "nothing is left of it";
    }
}

// The racer falls off the course, and goes on from an earlier place of it.
TEST_F(SugarRBModuleTest, WhoFallsOffLimpLooksAheadAgain) {
    auto node = Racer<SugerPlayer>();
    auto racer = node->Get<SugerPlayer>();
    PlayerController::GetInstance()->SetRole(racer);
    for (Vector3 way : {Vector3::Forward, Vector3::Back, Vector3::Right}) {
        node->SetAngles({0, 10, 0});
        racer->BeBigHit(node->Position(), way);
        // After 1 second the racer is still limp, as the test above finds it lying at 1.6, so
        // Death has to end that state too.
        Run(1);
        racer->Death();
        Run(0.5);
        // 0.95 allows about 18 degrees off straight ahead, so the 10 set above still pass, but a
        // racer turned sideways or back doesn't.
        EXPECT_GT(Vector3::Dot(node->Forward(), Vector3::Forward), 0.95f);
        EXPECT_EQ(node->GetAllBelow<engine::RigidBody>().size(), 1u) << "it isn't limp any more";
    }
}

// Other racers' places come from their clients, where they fell in another way.
TEST_F(SugarRBModuleTest, OthersLieWhereTheyAre) {
    auto node = Racer<SugarRBModule>();
    const float stood = HeadHeight(*node);
    auto module = node->Get<SugarRBModule>();
    module->ActiveRagdoll();
    for (int i = 0; i < 50; ++i) {
        float time = float(i + 1) * 0.02f;
        // A throw that lasts one second: at 0.5 the node is at x 2.5 and y 1.225, at 1 on the
        // ground at x 5.
        node->SetPosition({5 * time, 4.9f * time * (1 - time), 0});
        Run(0.02);
        EXPECT_LT(Vector3::Distance(Hips(*node), node->Position()), 1);
    }
    Run(1);
    EXPECT_LT(Vector3::Distance(Hips(*node), {5, 0.1f, 0}), 0.6f);
    EXPECT_LT(HeadHeight(*node), stood * 0.7f);
    module->CloseRagdoll();
    Run(2);
    EXPECT_NEAR(HeadHeight(*node), stood, 0.05f);
    // The hips' own height is put in, so only the level distance from x 5 counts.
    EXPECT_LT(Vector3::Distance(Hips(*node), {5, Hips(*node).y, 0}), 0.1f);
}

// For instance the finish, which also ends the slide. Limbs that fly in don't count.
TEST_F(SugarRBModuleTest, TheRacerFeelsAThingOnce) {
    auto place = [](const Ref<Node>& thing, const char* event, const char* box, int enabled) {
        auto settings = Create<ObjComponentConfig::TriggerEventComponentData>();
        settings->eventkey = event;
        settings->colliderboxpos = box;
        settings->colliderboxscale = "4,4,4";
        settings->enabled = enabled;
        thing->Add<TriggerEventComponent>()->Init(settings);
    };
    auto finish = Create<Node>("finish"), closed = Create<Node>("closed");
    finish->SetPosition({0, 0, 4});
    // This box hangs 50 up, out of the racer's way. The next one reaches from z 2 to 6, where the
    // hit throws the racer.
    place(finish, "Huatiend", "0,50,0", 1);
    place(finish, "Zhongdian", "0,0,0", 1);
    place(closed, "Zhongdian", "0,0,0", 0);
    auto node = Racer<SugerPlayer>();
    PlayerController::GetInstance()->SetRole(node->Get<SugerPlayer>());
    int times = 0;
    Watcher::On(SugarGameEvent::PlayerEnd, {node, [&] { ++times; }});
    Run(0.2);
    // The racer has stood inside the closed box since the start, and that must not count, as it
    // was set up with `enabled` 0.
    EXPECT_EQ(times, 0);
    node->Get<SugerPlayer>()->BeBigHit({}, Vector3::Forward);
    Run(4);
    EXPECT_EQ(times, 1);
}
