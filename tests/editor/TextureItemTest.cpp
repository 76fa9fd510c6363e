// A cell with another surface for a part of a placed thing.
#include "editor/textures/textureitem.h"
#include "assets/cache/ResourceManager.h"
#include "building/BuildObject.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/AssetUse.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Material.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/document/ElementData.h"
#include "tests/OwnData.h"
#include "tests/World.h"

namespace {

// Tries a texture cell built from its UI template: a test hands it a surface with SetData and
// looks at what the cell shows, or taps it and looks at what the thing wears. The constructor
// registers one material as "oak", so a surface whose mapping_url is "oak" must end up as that
// very object, and the tests can compare references. The last test leaves the cell out and calls
// the BuildObject itself.
class TextureItemTest : protected OwnData, public World {
protected:
    TextureItemTest() {
        ResourceManager::GetInstance()->AddMaterial("oak", oak);
        cell = engine::BuildTemplate("UI/Editor/TextureItem");
    }
    static Ref<BuildObject> Thing(const char* category) {
        auto node = Create<Node>("thing");
        node->Add<engine::MeshRenderer>()->SetMaterials({Create<engine::Material>("surface")});
        auto build = node->Add<BuildObject>();
        build->mbuildata = Create<ItemData>();
        build->mbuildata->elementData = Create<ElementData>();
        build->mbuildata->elementData->element_category = category;
        return build;
    }
    static Shared<texturedata> Surface(const char* json) {
        return engine::FromJson<texturedata>(*Json::Parse(json));
    }
    Ref<engine::Material> oak = Create<engine::Material>("surface");
    Ref<Node> cell;
};

} // namespace

TEST_F(TextureItemTest, ShowsWhatItCosts) {
    // The third surface has "haved": 1, so it isn't for sale, yet its price of 480 still switches
    // the coins on. A price of "0" switches its own sign off and leaves the other alone.
    struct {
        const char* surface;
        bool isForSale, hasCoins, hasDiamonds;
    } cases[] = {{R"({"mapping_jb": "480", "mapping_zs": "12"})", true, true, true},
                 {R"({"mapping_jb": "0", "mapping_zs": "12"})", true, false, true},
                 {R"({"mapping_jb": "480", "mapping_zs": "0", "haved": 1})", false, true, false}};
    for (const auto& c : cases) {
        // There is no thing here: the price must show without one.
        cell->Get<textureitem>()->SetData(nullptr, 0, Surface(c.surface));
        EXPECT_EQ(cell->Find("state/ForSale")->IsActive(), c.isForSale) << c.surface;
        EXPECT_EQ(cell->FindDeep("Coins")->IsSwitchedOn(), c.hasCoins) << c.surface;
        EXPECT_EQ(cell->FindDeep("Diamonds")->IsSwitchedOn(), c.hasDiamonds) << c.surface;
    }
}

TEST_F(TextureItemTest, ATapPutsItOn) {
    int asked = 0;
    Watcher::On(MoxEventType::ApplyBuildTextureBar,
                [&](const Ref<BuildObject>&, int, const Shared<texturedata>&) { ++asked; });
    // Only the category differs. "10" is painted by the tap itself; with "2" the material stays,
    // and the single event counted below is the request to paint it.
    auto sofa = Thing("10"), floor = Thing("2");
    for (const auto& build : {sofa, floor}) {
        cell->Get<textureitem>()->SetData(build, 0, Surface(R"({"mapping_url": "oak"})"));
        cell->Get<textureitem>()->ClickItem();
    }
    EXPECT_EQ(sofa->Get<engine::MeshRenderer>()->GetMaterial(), oak);
    EXPECT_NE(floor->Get<engine::MeshRenderer>()->GetMaterial(), oak) << "its editor does that";
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(sofa->materialdata(), "oak");
    // The floor was tapped last, but the step that is taken back must be the sofa's, as only the
    // sofa was painted.
    OperatingStepManager::Revoke();
    EXPECT_EQ(sofa->materialdata(), "");
}

// Meanwhile nobody else may use the surface.
TEST_F(TextureItemTest, WhatAWallHadBeforeComesBack) {
    auto wall = engine::BuildTemplate("Model/home/mint_wall");
    auto cover = wall->Find("wall_plain/cover")->Get<engine::MeshRenderer>();
    auto build = wall->Add<BuildObject>();
    auto data = Create<ItemData>();
    data->elementData = Create<ElementData>();
    build->Init(data);
    // The name is kept as text on purpose. A reference to the material would keep it in use, and
    // the release below would prove nothing.
    const std::string before = cover->GetMaterial()->Name();
    const auto surfaces = build->Surfaces();
    // SaveMaterial wants the position of the renderer within Surfaces(), so it is looked up
    // instead of written down as a number.
    const auto place = std::ranges::find(surfaces, Ref<engine::Renderer>(cover)) - surfaces.begin();
    build->SaveMaterial(int(place), *Surface(R"({"mapping_url": "oak"})"));
    EXPECT_EQ(cover->GetMaterial(), oak);
    Run(0.1);
    // At this moment the cover wears oak, so the build object alone can keep the old material from
    // being let go.
    engine::LetGoOfUnusedAssets();
    Run(0.1);
    build->TakeOffMaterials();
    ASSERT_TRUE(cover->GetMaterial());
    EXPECT_EQ(cover->GetMaterial()->Name(), before);
}
