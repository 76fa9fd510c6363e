/*
 * Loads models by name from a temporary folder that is added as a content source, and checks whose
 * callback comes. The callbacks come later, so the tests run Await until one of them has changed a
 * local variable.
 */
#include "engine/models/LoadModels.h"

#include "engine/files/Content.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "tests/Await.h"
#include "tests/TemporaryFolder.h"
#include "tests/World.h"
#include "tests/models/GltfText.h"

using namespace engine;
using LoadModelsTest = World;

TEST_F(LoadModelsTest, OneThatIsBrokenHoldsUpNoOther) {
    TemporaryFolder folder;
    const std::string whole = GltfText().Binary();
    ASSERT_TRUE(Files::Write(folder / "whole.glb", whole));
    // Half of the bytes keep the start of a real file but end too soon, so reading it has to fail
    // partway.
    ASSERT_TRUE(Files::Write(folder / "broken.glb", whole.substr(0, whole.size() / 2)));
    Content::Add(std::make_shared<FolderSource>(folder.Path()), Content::Place::BeforeInstalled);
    bool isDone = false;
    LoadModelsLater({"whole", "missing", "broken"}, [&] { isDone = true; });
    Await([&] { return isDone; });
    EXPECT_TRUE(LoadedAssetOf(Model::StaticType(), *Content::Find("whole.glb")));
}

TEST_F(LoadModelsTest, WhoLeavesTakesNoModelFromOthersWhoWaitForIt) {
    TemporaryFolder folder;
    ASSERT_TRUE(Files::Write(folder / "whole.glb", GltfText().Binary()));
    Content::Add(std::make_shared<FolderSource>(folder.Path()), Content::Place::BeforeInstalled);
    auto somebody = Create<Node>("somebody");
    int calls = 0;
    LoadModelsLater({"whole"}, {somebody, [&] { calls += 10; }});
    LoadModelsLater({"whole"}, [&] { ++calls; });
    DestroyNow(somebody);
    Await([&] { return calls > 0; });
    // 10 would be the callback of the destroyed node and 11 both of them, so 1 means that just the
    // second caller was told, and once.
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(LoadedAssetOf(Model::StaticType(), *Content::Find("whole.glb")));
}
