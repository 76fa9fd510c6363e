// A scene as the editor saves it.
#include "building/BuildObject.h"
#include "engine/data/Cipher.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "scene/document/SceneData.h"
#include "tests/World.h"

namespace {

class SceneDataTest : public World {
protected:
    // Makes an object with the data that saving reads: an id, a category, a fresh guid, and a
    // "toppos" child 3 above its foot.
    static Ref<BuildObject> Thing(const char* id, Vector3 at, const char* category = "10") {
        auto node = Create<Node>(id);
        node->SetPosition(at);
        Create<Node>("toppos", node)->SetLocalPosition({0, 3, 0});
        auto thing = node->Add<BuildObject>();
        thing->mbuildata = Create<ItemData>();
        thing->mbuildata->elementData = Create<ElementData>();
        thing->mbuildata->elementData->element_id = id;
        thing->mbuildata->elementData->element_category = category;
        thing->mbuildata->elementbuilddata = Create<BuildsData>();
        thing->mbuildata->elementbuilddata->guid = engine::NewGuid();
        return thing;
    }
    // Each id is followed by a space, so an emptied floor reads "" and one with a single thing
    // "sky ".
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
    // Halves go to the even neighbour: 0.125 becomes 0.12, but 0.135 becomes 0.14. Zeros at the
    // end are dropped, and -0.001 is written without its sign.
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
    auto first = wall(0), second = wall(0), cup = Thing("cup", {}), bed = Thing("bed", {0, 3, 0});
    scene->UpdataSaveData(
        {{1, {first, second, cup, hidden}}, {2, {bed}}, {3, {Thing("sky", {0, 6, 0})}}}, true,
        false);
    // Each id is named once, so two walls give one "wall", in the order of the floors. The hidden
    // lamp is left out.
    EXPECT_EQ(std::string(scene->ids), "wall,cup,bed,sky");
    EXPECT_EQ(scene->mfloorhights[0], 3);

    // The second floor is emptied, the third was never opened.
    cup->isTakenAway = bed->isTakenAway = true;
    // A floor handed over with nothing left on it is emptied, while one missing from the map keeps
    // what was saved.
    scene->UpdataSaveData({{1, {first, second, cup}}, {2, {bed}}}, true, false);
    // Floors count from 1 in the map but from 0 here. The emptied one keeps its slot, or the sky
    // would move down to the second floor.
    ASSERT_EQ(scene->mbuilds.size(), 3u);
    EXPECT_EQ(Ids(scene->mbuilds[1]), "");
    EXPECT_EQ(Ids(scene->mbuilds[2]), "sky ");
    EXPECT_EQ(std::string(scene->ids), "wall,sky");
}

TEST_F(SceneDataTest, WhatIsStillOnItsWayIsSavedAsItWas) {
    auto bed = Thing("bed", {1, 0, 0}), cup = Thing("cup", {}), lamp = Thing("lamp", {});
    bed->mbuildata->elementbuilddata->name = "mine";
    scene->UpdataSaveData({{1, {bed, cup}}}, true, false);
    // A record in the saved scene for which no object is handed over, as when its model hasn't
    // arrived yet.
    auto late = Create<BuildsData>();
    late->id = "late";
    late->material = "silk";
    scene->mbuilds[0].insert(scene->mbuilds[0].begin(), late);
    SceneData::GiveGuids(scene->mbuilds[0]);
    EXPECT_FALSE(late->guid.empty());
    bed->ThisNode().SetPosition({2, 0, 0});
    // The cup has an object that says it was taken away, so its record goes. The late one has no
    // object at all, so its record stays.
    cup->isTakenAway = true;
    scene->UpdataSaveData({{1, {bed, cup, lamp}}}, true, false);
    EXPECT_EQ(Ids(scene->mbuilds[0]), "late bed lamp ");
    EXPECT_EQ(std::string(scene->mbuilds[0][0]->material), "silk");
    // What the object doesn't show, such as the name, is carried over from the record, while the
    // place is taken anew.
    EXPECT_EQ(std::string(scene->mbuilds[0][1]->name + scene->mbuilds[0][1]->pos), "mine2,0,0");
}
