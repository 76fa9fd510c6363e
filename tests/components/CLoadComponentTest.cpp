// What the things of a room ask the server for together, once they stand.
#include "components/CLoadComponent.h"
#include "proto/records/RoomData.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneController.h"
#include "tests/net/Api.h"

using CLoadComponentTest = Api;

TEST_F(CLoadComponentTest, ScreensAskTogetherAlsoThoseThatComeLater) {
    auto room = Create<RoomData>();
    room->room_id = "cinema";
    LightSceneController::GetInstance()->roomData = room;
    auto loader = CLoadComponent::GetInstance();
    auto asked = [&] {
        Await([&] { return !questions.empty(); });
        std::string body = questions.back().body;
        questions.clear();
        return engine::Split(body.substr(body.find("guid")), "&")[0];
    };
    for (const char* guid : {"a", "b", "a", ""})
        loader->AddVideoelement(guid);
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    EXPECT_EQ(asked(), "guid=a%2Cb");
    loader->AddVideoelement("c"); // people walk there already
    loader->AddVideoelement("d");
    EXPECT_EQ(asked(), "guid=c%2Cd");
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    loader->AddVideoelement("e"); // of the next scene, which isn't there yet
    Run(1);
    EXPECT_TRUE(questions.empty());
}
