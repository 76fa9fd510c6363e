// The catalogue of furniture: what it lists is there, and stands on the ground that it says it takes.
#include "engine/draw/Bounds.h"
#include "engine/files/Files.h"
#include "engine/gfx/Material.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"
#include "scene/document/ElementData.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tour/Guest.h"

namespace {

// Holds a local server's furniture lists against the content folder, with the guest Ann as the one
// who asks. The walk through the catalogue goes from rooms to kinds to pieces, and each piece
// becomes an ElementData for ExpectThere, which looks for its picture, then builds and measures it
// or, for a sky, looks for a material. The other tests ask for coverings and try the filters of
// the list. What is asked goes through ann, so the server has to be up before her.
class FurnitureCatalogueTest : public World {
protected:
    static bool HasPicture(const std::string& name) {
        return engine::Files::IsFile(engine::Files::ContentFolder() + "/pictures/" + name);
    }
    // Gives an empty Ref when neither a model nor a template has the name, so callers have to
    // check it. A model under models/props wins over templates, and among these the first folder
    // in the list wins.
    static Ref<Node> Build(const std::string& name) {
        if (engine::Model::Exists("models/props/" + name))
            return (*engine::FindAsset<engine::Model>("models/props/" + name))->Build();
        for (const char* folder : {"Model/home/", "Model/", "Effects/"})
            if (engine::TemplateExists(folder + name))
                return engine::BuildTemplate(folder + name);
        return {};
    }
    // An ASSERT in here leaves this function alone: a piece that can't be built is reported, and
    // the test goes on to the next one.
    static void ExpectThere(const Shared<ElementData>& piece) {
        const std::string name = piece->model_prefab;
        EXPECT_TRUE(HasPicture(piece->model_icon)) << name;
        // A sky has nothing to build or measure. Its name is that of a material, so it has to
        // return before Build.
        if (piece->isskyobject()) {
            EXPECT_TRUE(engine::FindAsset<engine::Material>("sky/" + name)) << name;
            return;
        }
        auto node = Build(name);
        ASSERT_TRUE(node) << name;
        const bool isFarm = std::string(piece->model_components).contains("CropFarmSave");
        EXPECT_FALSE(isFarm && node->Find("Plantpoint"))
            << name << ": what is sown while building would be hidden on a walk";
        const engine::Box bounds = engine::BoundsOf(*node);
        constexpr float Cell = 0.5f, Over = 0.2f; // leaves and cushions may hang over
        // The mesh counts cells of 0.5. A piece of 2 by 3 cells has a ground of 1 by 1.5 and has
        // to measure less than 1.2 by 1.7. The y of the ground is compared with the z of the
        // bounds, and a piece with no width in cells isn't measured.
        Vector2 ground = piece->getmodelmesh() * Cell;
        if (ground.x > 0) {
            EXPECT_LT(bounds.Size().x, ground.x + Over) << name;
            EXPECT_LT(bounds.Size().z, ground.y + Over) << name;
        }
        // The whole catalogue is built in one test, so each piece goes before the next one comes.
        DestroyNow(node);
    }

    // Has to stand before ann: fields are built in this order, and she takes the server's address.
    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
};

} // namespace

TEST_F(FurnitureCatalogueTest, EveryPieceIsThereAndFitsOnItsGround) {
    const Json rooms = ann->Ask("scene/sceneElementTypes")["element_types"];
    // An empty answer would otherwise pass, since the loops below would have nothing to check.
    EXPECT_GT(rooms.Size(), 0u);
    for (const Json& room : rooms.Items())
        for (const Json& kind : room["childrens"].Items()) {
            // One page of 10000 stands for the whole list; what lies beyond it would go unchecked.
            const Json reply = ann->Ask("scene/sceneElementList",
                                        {{"type_sub_id", room["element_sub_type_id"].AsText()},
                                         {"type_third_id", kind["element_third_type_id"].AsText()},
                                         {"page", "1"},
                                         {"pageSize", "10000"}});
            const Json pieces = reply["element"]["element_list"];
            EXPECT_GT(pieces.Size(), 0u) << kind.Write();
            for (const Json& piece : pieces.Items())
                ExpectThere(engine::FromJson<ElementData>(piece));
        }
}

TEST_F(FurnitureCatalogueTest, FloorsAndWallsHaveSomethingToCoverThem) {
    for (const char* part : {"1", "3"}) {
        const Json groups = ann->Ask("family/familySceneMapping", {{"type", part}})["mapping"];
        ASSERT_GT(groups[0]["mapping_list"].Size(), 0u);
        for (const Json& cover : groups[0]["mapping_list"].Items()) {
            const std::string name = cover["mapping_url"].AsText();
            EXPECT_TRUE(engine::FindAsset<engine::Material>("home/" + name)) << name;
            EXPECT_TRUE(HasPicture(cover["mapping_icon"].AsText())) << name;
        }
    }
}

TEST_F(FurnitureCatalogueTest, IsSiftedAndLeavesOutWhatHomesHave) {
    // first is the element_id that leads the answer. The case that finds nothing expects "", which
    // is what reading index 0 of an empty list has to give.
    struct {
        Map<std::string, std::string> question;
        const char* first;
        int count;
    } cases[] = {
        {{{"tag_ids", "3"}, {"type_sub_id", "1"}}, "record_player", 1},
        {{{"tag_ids", "3,1"}, {"order_type_id", "1"}}, "rose_gate", 20},
        {{{"style_id", "4"}, {"buy_type_id", "2"}}, "", 0},
        {{{"search_content", "BED"}, {"order_type_id", "2"}}, "nightstand", 6},
        {{{"page", "2"}, {"pageSize", "3"}, {"type_sub_id", "1"}}, "booth", 3},
    };
    for (auto& [question, first, count] : cases) {
        // A question that names its own page keeps it. The last case asks for page 2 with 3 to a
        // page and so gets three pieces, however many there are.
        if (!question.contains("page"))
            question["page"] = "1", question["pageSize"] = "10000";
        const Json found = ann->Ask("scene/sceneElementList", question)["element"]["element_list"];
        EXPECT_EQ(int(found.Size()), count) << found.Write();
        EXPECT_EQ(found[0]["element_id"].AsText(), first);
    }
    for (auto [scene, floors] : {std::pair("homescene-" + ann->id, 0), {"draft", 7}}) {
        int offered = 0;
        const Json pieces =
            ann->Ask("scene/sceneElementList", {{"scene_id", scene},
                                                {"type_sub_id", "8"},
                                                {"type_third_id", "1"},
                                                {"page", "1"},
                                                {"pageSize", "100"}})["element"]["element_list"];
        // Adds 1 for each piece whose model_operate isn't "1"; Ann's own home has to offer none of
        // these, the draft 7.
        for (const Json& piece : pieces.Items())
            offered += piece["model_operate"].AsText() != "1";
        EXPECT_EQ(offered, floors) << scene;
    }
}
