// What people of a scene do by the trees of content/behaviours, and on their paths.
#include "engine/behaviour/BehaviourTree.h"

#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Assets.h"
#include "npc/ai/NPCController.h"
#include "player/PlayerController.h"
#include "tests/World.h"

using engine::BehaviourTree;
using engine::TreeFile;

namespace {

// A person with an animated body and a user 50 away, out of everybody's sight until a test brings
// them near. Bind gives the person a path from x 0 to 4 and the tree of the given name; after that
// the tree acts by itself while Run lets frames pass.
class PeopleTreesTest : public World {
protected:
    PeopleTreesTest() {
        AllowErrors("没有animator"); // the user has no body
        user->SetPosition({0, 0, -50});
        engine::SetField(*PlayerController::GetInstance(), "_role", user->Add<Player>());
        Create<Node>("body", npc)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
    }
    Ref<NPCController> Bind(const char* name, bool autoMove) {
        auto data = Create<NPCCustomData>();
        data->path = Create<PartolPath>();
        for (float x : {0.f, 4.f}) {
            auto point = Create<WayPointData>();
            point->v3 = {x, 0, 0};
            data->path->path.push_back(point);
        }
        auto controller = npc->Add<NPCController>();
        controller->Init(name, *engine::FindAsset<TreeFile>(name), data, true, autoMove);
        return controller;
    }

    // Both nodes are made before the body of the constructor runs, which already uses them.
    Ref<Node> user = Create<Node>("user"), npc = Create<Node>("npc");
};

} // namespace

TEST_F(PeopleTreesTest, PathsGoRoundOrBack) {
    // The first call gives point 1, not 0, since people begin at their first point. Loop leaps
    // from the last to the first, InvertLoop turns round without visiting the end twice: 1, 2, 1,
    // 0.
    struct Case {
        PartolType type;
        int points;
        std::vector<float> visits;
    } cases[] = {{PartolType::Loop, 3, {1, 2, 0, 1}},
                 {PartolType::InvertLoop, 3, {1, 2, 1, 0, 1}},
                 {PartolType::Loop, 1, {0, 0}},
                 {PartolType::InvertLoop, 1, {0, 0}},
                 {PartolType::Loop, 0, {0}}};
    for (const Case& c : cases) {
        auto path = Create<PartolPath>();
        path->type = c.type;
        for (int i = 0; i < c.points; ++i) {
            path->path.push_back(Create<WayPointData>());
            path->path.back()->v3.x = float(i);
        }
        for (float x : c.visits)
            EXPECT_EQ(path->GetNextPoint().x, x) << c.points << EnumName(c.type);
    }
}

TEST_F(PeopleTreesTest, APasserByGoesToAndFroAndWaves) {
    auto controller = Bind("passer-by", false);
    auto figure = controller->Ani;
    Run(2.5);
    EXPECT_GT(npc->Position().x, 2);
    EXPECT_EQ(figure->Now().state, "walk");
    // The tree asks for the walk again and again; a time above 1 shows that the running state is
    // kept and not restarted.
    EXPECT_GT(figure->Now().time, 1) << "it isn't begun anew in each frame";
    Run(3);
    EXPECT_LT(npc->Position().x, 3) << "on the way back";
    // Two metres off is near enough to be greeted, wherever on the way back the person is now.
    user->SetPosition(npc->Position() + Vector3{0, 0, 2});
    Run(0.5);
    auto wave = figure->Now().clip;
    // The controller's own note of the clip and what the animator really plays are checked
    // separately, since one could change without the other.
    EXPECT_EQ(controller->CurClipName, "wave");
    ASSERT_TRUE(wave);
    EXPECT_EQ(wave->name, "wave");
    Vector3 place = npc->Position();
    Run(0.5);
    EXPECT_EQ(npc->Position(), place);
    user->SetPosition({0, 0, -50});
    // Ten seconds leave time to finish the wave and take up the path again.
    Run(10);
    EXPECT_NE(npc->Position(), place);
    EXPECT_EQ(figure->Now().state, "walk");
}

// A clip is shared by all figures that play it, so PlayReserved must put its own event "ActionCom"
// into a copy. Otherwise the steps of every other figure would lose their "FootLanding".
TEST_F(PeopleTreesTest, ClipsOfAllFiguresStayAsTheyAre) {
    auto controller = npc->Add<NPCController>();
    // Init isn't called in this test, so the animator has to be set by hand.
    controller->Ani = npc->GetBelow<engine::Animator>();
    auto clip = Create<engine::Clip>();
    clip->name = "bow";
    clip->length = 1;
    clip->events.push_back(Create<engine::ClipEvent>());
    clip->events[0]->call = "FootLanding";
    controller->PlayReserved(clip, true);
    ASSERT_EQ(clip->events.size(), 1u);
    EXPECT_EQ(clip->events[0]->call, "FootLanding");
    auto played = controller->Ani->GetClip("reserved");
    ASSERT_EQ(played->events.size(), 1u);
    EXPECT_EQ(played->events[0]->call, "ActionCom");
    // Longer than the clip of one second, so that its event is really called.
    Run(1.5); // somebody hears it
}

TEST_F(PeopleTreesTest, AStrollerTurnsBeforeAWall) {
    auto wall = Create<Node>("wall");
    // With a depth of 0.5 the near face of the wall is at z 3.75, so stopping around 2.6 leaves
    // more than a metre before it.
    wall->SetPosition({0, 1, 4});
    wall->Add<engine::BoxCollider>()->SetSize({6, 2, 0.5f});
    Bind("stroller", true);
    Run(3);
    EXPECT_NEAR(npc->Position().z, 2.6f, 0.3f);
    Run(7); // after a rest of up to five seconds they walk on
    // Movement along x with z still below 3 means that they turned aside and neither stayed nor
    // went through.
    EXPECT_GT(npc->Position().x, 0.5f);
    EXPECT_LT(npc->Position().z, 3);
}

// People are hidden while they are on another floor, for instance, or while a plot shows a copy of them.
TEST_F(PeopleTreesTest, AStrollerWalksOnAfterTheyWereHidden) {
    Bind("stroller", true);
    Run(7); // they rest
    // Hiding falls into the rest, so whatever was waiting for its end is interrupted. Once shown
    // again, they must not wait for an end that doesn't come.
    npc->SetActive(false);
    Run(0.1);
    npc->SetActive(true);
    Vector3 place = npc->Position();
    Run(2);
    EXPECT_GT((npc->Position() - place).Length(), 1);
}

TEST_F(PeopleTreesTest, RobotsOfTheFirstTypeAreLeftOut) {
    for (int type : {0, 1, 2}) {
        auto tree = Create<Node>()->Add<BehaviourTree>();
        // The condition stands first in a sequence, so its failure keeps the second action from
        // running. That action logs the text of `what`, which makes the log show whether it was
        // reached.
        tree->file =
            *TreeFile::Parse("robot", "variables: {type: " + ToText(type) + R"(, what: greets}
tree:
  sequence:
    - RobotTypeConditional: {RobotType: $type}
    - PlayActionClick: {RobotType: $what}
)");
        // The line of the type before would otherwise still be found in the log.
        log.clear();
        tree->Start();
        Run(0.1);
        EXPECT_EQ(std::ranges::any_of(
                      log, [](auto& line) { return line.contains("RobotType   greets"); }),
                  type != 1);
    }
}

// A turn of zero has no way to go, so an action that waits for progress would run on. It has to
// set Done and clear isRotating all the same, as other parts of a tree may wait for them.
TEST_F(PeopleTreesTest, ATurnOfNoDegreesEnds) {
    auto file = TreeFile::Parse("turn", "tree:\n  sequence:\n    - RotateAction: {eular: 0, "
                                        "canRun: $Done, isRotating: $isRotating}\n");
    ASSERT_TRUE(file);
    auto tree = npc->Add<BehaviourTree>();
    tree->file = *file;
    tree->Start();
    Run(1);
    EXPECT_TRUE(tree->Get<bool>("Done"));
    EXPECT_FALSE(tree->Get<bool>("isRotating"));
}
