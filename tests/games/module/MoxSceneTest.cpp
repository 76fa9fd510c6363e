// A stage of a game is loaded, and later built, from what was saved of it.
#include "games/module/MoxScene.h"
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "engine/scene/Scene.h"
#include "scene/document/CustomScenesData.h"
#include "tests/Await.h"
#include "tests/ui/UiRoots.h"

#include <optional>

using Mox_HL::MoxScene;

namespace {

// Builds small stages in memory and takes them through MoxScene: LoadScene fetches, Generate
// builds under a given node, Clear removes. Stage makes the saved data, and Ends turns the calls
// that answer through a callback into a plain bool.
class MoxSceneTest : public UiRoots {
protected:
    MoxSceneTest() { AllowErrors(""); } // there is no web server

    // Two storeys of 3 m: people come in below, a cloud hangs above.
    static Shared<CustomScenesData> Stage(const char* above) {
        auto scene = Create<CustomScenesData>();
        scene->scene_id = "stage";
        auto saved = scene->scene_data = Create<SceneData>();
        saved->mfloorhights = {3, 3};
        // The first three numbers come back as GetCameraPos().
        saved->camerames = {1, 2, 3, 0, 1, 0, 0};
        // Adds an element and its place, tied together by the model's name as id. Every call opens
        // a new storey, so the first one is below and the second above.
        auto place = [&](const char* model, const char* category, const char* at) {
            auto entry = Create<ElementData>();
            entry->element_id = entry->model_prefab = model;
            entry->element_category = category;
            scene->element_data.push_back(entry);
            auto record = Create<BuildsData>();
            record->id = model;
            record->pos = at;
            saved->mbuilds.push_back({record});
        };
        place("born_point", "1", "4,0,5");
        place(above, "9", "0,1,0");
        return scene;
    }
    // Starts the work and waits for its callback. If none has come when the waiting is over, that
    // counts as failure too.
    static bool Ends(const std::function<void(const Callback<bool>&)>& begin) {
        std::optional<bool> ended;
        begin([&](bool isWell) { ended = isWell; });
        Await([&] { return ended.has_value(); });
        return ended.value_or(false);
    }
};

} // namespace

TEST_F(MoxSceneTest, StandsOnceItIsBuilt) {
    auto saved = Stage("cloud");
    // A copy, so that moving it leaves the first way in where it is. It goes to the upper storey,
    // and BornPoint() must still give the lower one.
    auto otherWayIn = Clone(saved->scene_data->mbuilds[0][0]);
    otherWayIn->pos = "9,0,9";
    saved->scene_data->mbuilds[1].push_back(otherWayIn);
    auto scene = Create<MoxScene>(saved);
    ASSERT_TRUE(Ends([&](const auto& done) { scene->LoadScene(done); }));
    // Loading alone must not build anything into the world.
    EXPECT_FALSE(Node::FindInWorld("game"));
    auto game = Create<Node>("game");
    ASSERT_TRUE(Ends([&](const auto& done) { scene->Generate(game, done); }));
    EXPECT_EQ(scene->BornPoint(), Vector3(4, 0, 5));
    EXPECT_EQ(scene->GetCameraPos(), Vector3(1, 2, 3));
    auto things = Mox_HL::GameComponentManager::Instance()->m_elements();
    ASSERT_EQ(things.size(), 3u);
    // The saved height counts from the storey's own floor: 3 for the storey below plus 1 gives 4.
    EXPECT_EQ(things[1]->ThisNode().Position(), Vector3(0, 4, 0));
    EXPECT_EQ(scene->PlaceOf(*things[1]), 1);
    scene->Clear();
    Run(0.1);
    EXPECT_EQ(game->ChildCount(), 0);
}

TEST_F(MoxSceneTest, SaysWhenAModelCantBeHad) {
    // The way in can be had as before; one model that can't is enough to make the whole loading
    // fail.
    auto scene = Create<MoxScene>(Stage("nowhere_to_be_found"));
    EXPECT_FALSE(Ends([&](const auto& done) { scene->LoadScene(done); }));
}

TEST_F(MoxSceneTest, WhoLeavesWhileItsSceneOpensTakesItAlong) {
    auto saved = Create<CustomScenesData>();
    saved->scene_hp = "hall";
    engine::AddScene(saved->scene_hp, [] { Create<Node>("wall"); });
    // Leaves after 0, 1, 2 and 3 frames, to catch the opening of the scene at different stages,
    // including before it has had a frame.
    for (int frames = 0; frames < 4; ++frames) {
        SCOPED_TRACE(frames);
        auto scene = Create<MoxScene>(saved);
        scene->Generate(Create<Node>("game"), {});
        for (int frame = 0; frame < frames; ++frame)
            Run(0.02);
        scene->Clear();
        Destroy(scene);
        // Time for an opening still under way to finish. Its wall would then stand in the world
        // with nobody left to remove it.
        Run(0.2);
        EXPECT_FALSE(Node::FindInWorld("wall"));
    }
}
