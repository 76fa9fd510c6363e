// Scenes without a room around them: one at a time, and away again.
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/draw/Environment.h"
#include "net/http/PROTOCOLS.h"
#include "proto/records/RoomData.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/RoomSceneController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Each test asks RoomSceneController for scenes from a local server and then looks at the world to
// see how many stand there.
class RoomSceneControllerTest : public World {
protected:
    // The members below are built before this body runs, so the server's addresses and Ann's token
    // and id can already be copied into the global account here.
    RoomSceneControllerTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web();
        MainAccountData::Instance()->token = ann->token;
        MainAccountData::Instance()->userBase->user_id = ann->id;
        *PROTOCOLS::URL = server.Api();
        CfgManager::Instance().dicLightSetting["1"] = Create<CFG_Vantor_Lighting_Setting>();
        scenes->Init();
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                                   "AniController");
    }

    // The light data is JSON held in a string. Its fog is on, so a test can tell from the
    // environment whether this scene's light has been applied or taken back.
    static Shared<CustomScenesData> Scene(const char* id) {
        auto scene = Create<CustomScenesData>();
        scene->scene_id = id;
        scene->scene_data = Create<SceneData>();
        scene->scene_data->lightRenderData = R"({"envirDataSave": {"FogToggle": true}})";
        return scene;
    }
    static std::size_t Standing() { return Node::FindBehaviours<RefreshSceneSpawn>().size(); }

    // Has to stay above ann, whose initialiser calls server.Api(): members are built in the order
    // in which they are declared.
    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
    Ref<RoomSceneController> scenes = Create<RoomSceneController>();
};

} // namespace

TEST_F(RoomSceneControllerTest, TheLastOneChosenIsShown) {
    std::vector<std::string> built;
    auto note = [&](const Ref<RefreshSceneSpawn>& spawn) {
        built.push_back(spawn->sceneData()->scene_id);
    };
    // No frame runs between the two requests, so the second overtakes the first, whose callback
    // must then stay silent.
    for (const char* id : {"first", "second"})
        scenes->CreateScene(Scene(id), {note}, false);
    Await([&] { return !built.empty(); });
    // The wait above ends with the first entry. These extra 0.2 s give a late "first" time to turn
    // up and spoil the list.
    Run(0.2);
    EXPECT_EQ(built, std::vector<std::string>{"second"});
    EXPECT_EQ(Standing(), 1u);
    EXPECT_TRUE(engine::Environment::Now().fog.on);

    int back = 0;
    for (int i = 0; i < 2; ++i) // also when there is none any more
        scenes->_BackOnlyScene({[&] { ++back; }}, false);
    Run(0.1);
    // The second call finds no scene to leave and still has to run its callback, hence 2.
    EXPECT_EQ(back, 2);
    EXPECT_EQ(Standing(), 0u);
    EXPECT_FALSE(engine::Environment::Now().fog.on);
}

TEST_F(RoomSceneControllerTest, ARoomIsABackgroundUntilItIsLeft) {
    auto room = Create<RoomData>();
    room->room_id = room->scene_id = "70004";
    // isGone belongs to the first request and stands to the repeated one, so the two flags tell
    // which of them was carried through.
    bool stands = false, isGone = false;
    scenes->_CreateOnlyScene(room, {[&] { isGone = true; }}, false, false);
    scenes->_BackOnlyScene({}, false); // before the server has answered
    scenes->_CreateOnlyScene(room, {[&] { stands = true; }}, false, false);
    // The room is known as soon as the call returns, before the wait below lets the scene arrive.
    EXPECT_EQ(scenes->GetRoomData(), room);
    Await([&] { return stands; });
    EXPECT_FALSE(isGone);
    EXPECT_EQ(Standing(), 1u);
    scenes->CloseScene(Node::FindBehaviour<RefreshSceneSpawn>());
    Run(0.1);
    EXPECT_EQ(Standing(), 0u);
}
