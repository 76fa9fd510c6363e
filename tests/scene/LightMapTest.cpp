// Things that are placed in a scene with light maps get their places in those by their order.
#include "engine/data/Yaml.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/files/Files.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"
#include "scene/bundles/LightMapDeserial.h"
#include "tests/World.h"

class LightMapTest : public World {};

TEST_F(LightMapTest, PlacesGoToRenderersOrToGroupsOfThem) {
    // With fewer places than renderers the first ones get theirs and the rest stay at -1. With
    // more places than renderers, as in the case of 6, nobody gets one. A group takes a single
    // place for all its members, hence "0 0".
    struct {
        int places, groups;
        const char* maps; // the place that each of five renderers gets
    } cases[] = {{5, 0, "0 1 2 3 4 "},
                 {2, 0, "0 1 -1 -1 -1 "},
                 {1, 1, "0 0 -1 -1 -1 "},
                 {6, 0, "-1 -1 -1 -1 -1 "},
                 {0, 0, "-1 -1 -1 -1 -1 "}};
    for (const auto& c : cases) {
        auto scene = Create<Node>("scenenode"), things = Create<Node>("things");
        auto data = scene->Add<SceneLightingMapData>();
        data->bakeLightmapingObjData = Create<BakeLightmapingObjData>();
        for (int i = 0; i < c.places; ++i) {
            auto place = Create<LightmapingObjData>();
            // Equal to its position in the list, so the text below shows directly which place a
            // renderer got.
            place->lightmapindex = i;
            data->bakeLightmapingObjData->objlightmapindex.push_back(place);
        }
        std::vector<Ref<engine::Renderer>> renderers;
        // The order in which they are added below things is the order in which places are handed
        // out.
        for (int i = 0; i < 5; ++i)
            renderers.emplace_back(Create<Node>("thing", things)->Add<engine::MeshRenderer>());
        if (c.groups) {
            auto level = Create<engine::DetailLevel>();
            // Two renderers with an empty entry between them, which has to be passed over without
            // taking a place.
            level->renderers = {renderers[0], nullptr, renderers[1]};
            things->Child(0)->Add<engine::DetailLevels>()->levels = {level};
        }
        scene->Add<LightMapDeserial>()->SetObjLightmapIndex(things);
        std::string maps;
        for (const auto& renderer : renderers)
            maps += ToText(renderer->LightMapIndex()) + " ";
        EXPECT_EQ(maps, c.maps);
    }
}

// Whoever changes the room or makes its models again has to bake it again: models/scripts/things/bake.py.
TEST_F(LightMapTest, TheBakedRoomFitsItsMap) {
    std::string path = engine::Files::ContentFolder() + "/../localserver/things/pit-stop.yaml";
    auto room = engine::Yaml::Parse(*engine::Files::Read(path), path);
    auto things = Create<Node>("things");
    for (const engine::Yaml& thing : (*room)["things"].Items()) {
        // A thing's model may be a prop or a place; the second folder is tried when the first has
        // none of that name.
        auto prop = engine::FindAsset<engine::Model>("models/props/" + thing["model"].AsText());
        auto model =
            prop ? prop
                 : engine::FindAsset<engine::Model>("models/places/" + thing["model"].AsText());
        ASSERT_TRUE(model) << model.error();
        (*model)->Build(things);
    }
    auto renderers = things->GetAllBelow<engine::MeshRenderer>();
    for (const auto& renderer : renderers) {
        const auto& places = renderer->GetMesh()->Uvs(engine::Mesh::LightMap);
        // A mesh without light map coordinates, or with nothing but zeros, fails here: it would
        // take its light from a single point of the map.
        EXPECT_TRUE(std::ranges::any_of(places, [](Vector2 place) { return place != Vector2(); }))
            << renderer->ThisNode().Name() << " has no coordinates for it";
    }
    auto scene = engine::BuildTemplate("scene/ParlourLight")->Get<SceneLightingMapData>();
    // The numbers have to be equal: as the test above shows, one place too many leaves all
    // renderers without light maps, and one too few leaves out the last.
    EXPECT_EQ(scene->bakeLightmapingObjData->objlightmapindex.size(), renderers.size());
}
