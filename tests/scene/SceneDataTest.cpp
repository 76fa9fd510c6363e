// A scene as the editor saves it.
#include "home/manager/BuildObject.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "scene/document/SceneData.h"
#include "tests/World.h"

namespace {

class SceneDataTest : public World {
protected:
    static Ref<BuildObject> Thing(const char* id, Vector3 at, const char* category = "10") {
        auto node = Create<Node>(id);
        node->SetPosition(at);
        Create<Node>("toppos", node)->SetLocalPosition({0, 3, 0});
        auto thing = node->Add<BuildObject>();
        thing->mbuildata = Create<ItemData>();
        thing->mbuildata->elementData = Create<ElementData>();
        thing->mbuildata->elementData->element_id = id;
        thing->mbuildata->elementData->element_category = category;
        return thing;
    }
    static std::string Ids(const List<Shared<BuildsData>>& floor) {
        std::string ids;
        for (const auto& thing : floor)
            ids += std::string(thing->id) + " ";
        return ids;
    }
    Shared<SceneData> scene = Create<SceneData>();
};

} // namespace

TEST_F(SceneDataTest, PlacesAreSavedInHundredths) {
    struct {
        float at;
        const char* text;
    } cases[] = {{0.125f, "0.12"}, {0.135f, "0.14"}, {0.025f, "0.02"}, {1.005f, "1"},
                 {-3, "-3"},       {1.5f, "1.5"},    {-0.001f, "0"}};
    for (const auto& c : cases)
        EXPECT_EQ(std::string(Thing("a", {c.at, 0, 0})->GetSaveData(true)->pos),
                  Format("{0},0,0", c.text));
}

TEST_F(SceneDataTest, FloorsKeepTheirPlaces) {
    auto hidden = Thing("lamp", {});
    hidden->HideModel(true);
    auto wall = [](float y) { return Thing("wall", {0, y, 0}, "117"); };
    scene->UpdataSaveData({{1, {wall(0), wall(0), Thing("cup", {}), hidden}},
                           {2, {Thing("cup", {0, 3, 0}), Thing("bed", {0, 3, 0})}},
                           {3, {Thing("sky", {0, 6, 0})}}},
                          true, false);
    EXPECT_EQ(std::string(scene->ids), "wall,cup,bed,sky");
    EXPECT_EQ(scene->mfloorhights[0], 3);

    // The second is emptied, the third was never opened.
    scene->UpdataSaveData({{1, {wall(0), wall(0)}}, {2, {}}}, true, false);
    ASSERT_EQ(scene->mbuilds.size(), 3u);
    EXPECT_EQ(Ids(scene->mbuilds[1]), "");
    EXPECT_EQ(Ids(scene->mbuilds[2]), "sky ");
    EXPECT_EQ(std::string(scene->ids), "wall,sky");
}
