/*
 * Loads, adds, unloads and steps through scenes in a running world and checks which nodes and
 * which current scene result. The fixture registers two scenes whose loaders make a node of the
 * scene's name with one child, so the names of the top nodes tell what is there. Loading and
 * unloading are only requests: each test runs a frame before it looks at the outcome.
 */
#include "engine/scene/Scene.h"
#include "engine/base/Type.h"
#include "engine/scene/Behaviour.h"
#include "tests/World.h"

using namespace engine;

namespace {

// Makes something anew when it goes, as services do.
class Service : public Behaviour {
    DESCRIBED(Service)
    void Destroyed() override { Create<Node>("service"); }
};
DESCRIBE(Service, Behaviour)

class SceneTest : public World {
protected:
    SceneTest() {
        for (const char* name : {"start", "garden"})
            AddScene(name, [name] { Create<Node>("child", Create<Node>(name)); });
    }
    static std::string Tops() {
        std::string names;
        // The order is fixed, whichever scene came first, and a scene that isn't loaded adds
        // nothing.
        for (Scene* scene : {Scene::Find("start"), Scene::Find("garden")})
            for (const auto& node : scene ? scene->TopNodes() : std::vector<Ref<Node>>())
                names += node->Name() + " ";
        return names;
    }
};

TEST_F(SceneTest, ReplacesAllButWhatPersists) {
    LoadScene("start");
    EXPECT_EQ(Scene::Find("start"), nullptr) << "at the frame's end";
    RunFrame(0.02);
    auto old = Node::FindInWorld("start");
    auto kept = Create<Node>("kept", old);
    kept->Persist();
    auto below = Create<Node>("below", kept);
    below->Persist();
    EXPECT_EQ(below->Parent(), kept) << "it persists with what is above";
    // Its Destroyed makes a node while "start" is taken down. That node must land in "garden".
    Create<Node>("gone")->Add<Service>();

    LoadScene("garden");
    RunFrame(0.02);
    EXPECT_FALSE(old);
    EXPECT_TRUE(below);
    EXPECT_EQ(kept->InScene(), nullptr);
    EXPECT_EQ(Tops(), "service garden ") << "made while the old scene went";
    EXPECT_EQ(Scene::Current().Name(), "garden");
    EXPECT_EQ(Scene::Find("start"), nullptr);
}

TEST_F(SceneTest, AddsAndRemoves) {
    LoadScene("start");
    LoadScene("garden", LoadMode::Add);
    RunFrame(0.02);
    EXPECT_EQ(Tops(), "start garden ");
    EXPECT_EQ(Scene::Current().Name(), "start");
    Scene::SetCurrent(*Scene::Find("garden"));
    Create<Node>("tree");
    EXPECT_EQ(Tops(), "start garden tree ");
    // "tree" was made while "garden" was current, so it goes with it, and "start" becomes current
    // again.
    UnloadScene("garden");
    RunFrame(0.02);
    EXPECT_EQ(Tops(), "start ");
    EXPECT_EQ(Scene::Current().Name(), "start");
}

TEST_F(SceneTest, LoadsInStepsAndWaits) {
    int completed = 0;
    auto load = LoadSceneInSteps("garden");
    load->mayActivate = false;
    load->completed.Add([&] { ++completed; });
    EXPECT_EQ(load->Progress(), 0);
    Run(0.1);
    // Without leave to activate, progress stops here and no node exists yet.
    EXPECT_EQ(load->Progress(), 0.9f);
    EXPECT_EQ(Tops(), "");
    load->mayActivate = true;
    RunFrame(0.02);
    EXPECT_TRUE(load->IsDone());
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(Tops(), "garden ");

    ExpectError("there is no scene \"moon\"");
    EXPECT_FALSE(LoadSceneInSteps("moon"));
}

} // namespace
