// Surfaces that users made: from their records to what is drawn and back, and what a scene keeps of them.
#include "building/BuildObject.h"
#include "engine/draw/Camera.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"
#include "scene/materials/RTCAdvanceComponent.h"
#include "scene/materials/ReadBuildMaterial.h"
#include "scene/materials/SaveMaterialData.h"
#include "scene/materials/StylisedMaterials.h"
#include "tests/draw/Shapes.h"
#include "tests/gfx/Drawing.h"

using engine::Material;
using MoxSaveMaterial::BuildMaterialData, MoxSaveMaterial::ReadBuildMaterial,
    MoxSaveMaterial::SaveMaterialData;

namespace {

class SceneMaterialsTest : public World {
protected:
    // Records expects a list, so the single record is wrapped in brackets and the only material
    // taken out again.
    static Ref<Material> Made(const char* record) {
        return RTCAdvanceComponent::DataToMat(StylisedMaterials::Records(Format("[{0}]", record)))
            .at(0);
    }
    // Its first picture stands for the thing.
    static Ref<BuildObject> Thing(std::initializer_list<const char*> pictures) {
        // The first picture also becomes the guid by which a scene finds the thing, so nullptr may
        // only stand after it.
        auto build = Create<Node>()->Add<BuildObject>();
        build->mbuildata = Create<ItemData>();
        build->mbuildata->elementbuilddata = Record(*pictures.begin());
        for (const char* picture : pictures) {
            auto material = Create<SaveMaterialData>();
            // A null picture gives a material without any texture maps, which saving has to cope
            // with.
            if (picture) {
                material->textureMaps = Create<MoxSaveMaterial::TextureMaps>();
                material->textureMaps->_BumpMap = picture;
            }
            build->materialdic.Add(build->materialdic.Count(), material);
        }
        return build;
    }
    static Shared<BuildsData> Record(const char* guid) {
        auto record = Create<BuildsData>();
        record->guid = guid;
        return record;
    }
};

} // namespace

TEST_F(SceneMaterialsTest, ReadBackARecordIsTheSame) {
    auto before = Create<Material>("stylised");
    // A third needs all seven digits in the text, or reading it back would give another number.
    before->SetColour("_BaseColor", {1, 0.5f, 0.3333333f, 1});
    before->SetFloat("_CelPrimaryMode", 2);
    before->SetFloat("_CelNumSteps", 4);
    before->SetFloat("_RimEnabled", 1);
    before->SetFloat("_GradientCenterX", -0.25f);
    before->SetFloat("_Surface", 1);
    before->SetKeyword("_EMISSION", true);
    before->SetKeyword("_ALPHATEST_ON", true);
    before->SetFloat("_AlphaClip", 0.3f);
    auto shown = Create<Node>();
    shown->Add<engine::MeshRenderer>()->SetMaterials({before});
    std::string stored = RTCAdvanceComponent::ShaderInfo(*shown);
    auto record = (*Json::Parse(stored)).Items()[0];
    EXPECT_EQ(record["basecolor"]["_BaseColor"].AsText(), "1,0.5,0.3333333,1");
    EXPECT_EQ(record["rim"]["_RimEnabled"].AsText(), "1");
    EXPECT_TRUE(record["textureMaps"]["_BaseMap"].IsNull());

    auto after = RTCAdvanceComponent::DataToMat(StylisedMaterials::Records(stored));
    // The cel and rim keywords were never set on the first material. They have to follow from the
    // stored values: mode 2 turns on the steps and _RimEnabled 1 the rim.
    for (const char* on : {"_CELPRIMARYMODE_STEPS", "DR_RIM_ON", "_EMISSION", "_ALPHATEST_ON"})
        EXPECT_TRUE(after[0]->HasKeyword(on)) << on;
    // Exactly the four above, so no other feature was switched on by the way.
    EXPECT_EQ(after[0]->Keywords().size(), 4u);
    EXPECT_EQ(after[0]->Queue(), 3000) << "light comes through";
    shown->Get<engine::MeshRenderer>()->SetMaterials(after);
    // Comparing the whole text also covers the values that aren't checked one by one.
    EXPECT_EQ(RTCAdvanceComponent::ShaderInfo(*shown), stored);
}

TEST_F(SceneMaterialsTest, WhatIsNoValueLeavesTheShadersOwn) {
    auto plain = Create<Material>("stylised");
    // Each entry is wrong in its own way: a colour with three parts, a number in place of a group,
    // a word in place of a number, an infinite value, a null and an unknown group. One good value
    // among them has to get through.
    auto odd = Made(
        R"({"basecolor": {"_BaseColor": "1,0,0"}, "rim": 7, "specular": {"_SpecularEnabled": "yes"},
                        "celshading": {"_CelPrimaryMode": "0", "_Flatness": "inf", "_ColorDim": null},
                        "builtinShadows": {"_BuiltinShadowPower": "0.5"}, "later": {"_Glitter": "1"}})");
    EXPECT_EQ(odd->GetColour("_BaseColor"), Colour::White);
    EXPECT_EQ(odd->GetColour("_ColorDim"), Colour::White);
    EXPECT_EQ(odd->GetFloat("_Flatness"), plain->GetFloat("_Flatness"));
    EXPECT_EQ(odd->GetFloat("_BuiltinShadowPower"), 0.5f);
    EXPECT_EQ(odd->GetFloat("_BuiltinShadowSharpness"), 0);
    EXPECT_TRUE(odd->Keywords().empty());
    // With no record at all the shader's own colour stays, whereas the null inside a group above
    // came out as white.
    EXPECT_EQ(Made("{}")->GetColour("_ColorDim"), plain->GetColour("_ColorDim"));
    // The broken one in the middle still counts, as the place in the list says which surface a
    // record belongs to. Text that can't be parsed at all gives an empty list.
    EXPECT_EQ(StylisedMaterials::Records(R"([{}, "broken", {}])").size(), 3u)
        << "each has its place";
    EXPECT_TRUE(StylisedMaterials::Records("[{").empty());
}

TEST_F(SceneMaterialsTest, GlassThatWasMadeSolidLetsNoLightThrough) {
    auto glass = Create<Material>("surface");
    // With these blend factors the glass is see-through although nobody set _Surface, so an empty
    // value must leave it in queue 3000.
    glass->SetInt("_SrcBlend", int(engine::BlendFactor::SourceAlpha));
    glass->SetInt("_DstBlend", int(engine::BlendFactor::OneMinusSourceAlpha));
    auto window = Create<Node>()->Add<engine::MeshRenderer>();
    // "0" makes it solid, which is queue 2000, and "1" see-through, which is 3000.
    for (auto [surface, queue] : {std::pair{"", 3000}, {"0", 2000}, {"1", 3000}}) {
        // Put back every round, so that each value starts from the glass and not from the result
        // of the one before.
        window->SetMaterials({glass});
        StylisedMaterials::Show(
            R"([{"renderingoptions": {"_Surface": ")" + std::string(surface) + R"("}}])", {window});
        EXPECT_EQ(window->GetMaterial()->Queue(), queue) << surface;
    }
    RTCAdvanceComponent::SetValue(*glass, "_OutlineEnabled", "1");
    EXPECT_EQ(glass->Queue(), 3000) << "an outline isn't a surface";
}

TEST_F(SceneMaterialsTest, AGlowOrAnOutlineIsSeenAtOnce) {
    for (auto [part, tint] :
         {std::pair{"_EMISSION", "_EmissionColor"}, {"_OutlineEnabled", "_OutlineColor"}}) {
        // A fresh material, whose tint nobody has chosen yet.
        auto red = Create<Material>("stylised");
        red->SetColour("_BaseColor", {1, 0, 0, 0.5f});
        auto show = [&](const char* on) {
            RTCAdvanceComponent::SetValue(*red, part, on);
            return red->GetColour(tint);
        };
        // The tint is derived from the base colour: (1, 0, 0) at alpha 0.5 gives (0.5, 0, 0),
        // itself fully opaque. Without it the part would be on but show nothing of the surface's
        // colour.
        EXPECT_EQ(show("1"), (Colour{0.5f, 0, 0, 1})) << part;
        red->SetColour(tint, Colour::White);
        // Off and on again must not derive the tint a second time, as that would overwrite the
        // chosen white.
        show("0");
        EXPECT_EQ(show("1"), Colour::White) << "the chosen colour of " << part;
    }
}

TEST_F(SceneMaterialsTest, WhatBecomesSeeThroughIsSeenThroughAtOnce) {
    auto red = Create<Material>("stylised");
    const Colour own{1, 0, 0, 1};
    red->SetColour("_BaseColor", own);
    auto switched = [&](const char* on) {
        RTCAdvanceComponent::SetValue(*red, "_Surface", on);
        return red->GetColour("_BaseColor");
    };
    // An opaque base would look the same after the switch, so its alpha drops from 1 to 0.5. An
    // alpha that is already lower, like the 0.2 below, is left alone.
    EXPECT_EQ(switched("1"), own.WithAlpha(0.5f));
    red->SetColour("_BaseColor", own.WithAlpha(0.2f));
    switched("0");
    EXPECT_EQ(switched("1"), own.WithAlpha(0.2f)) << "the user's choice";
}

TEST_F(SceneMaterialsTest, ASceneKeepsTheSurfacesOfItsThings) {
    auto kept = Create<ReadBuildMaterial>();
    auto rug = Thing({"rug.png"})->GetMaterialData();
    // The state from an earlier save: a rug on the first and fourth floors and two on the fifth,
    // all sharing one surface.
    kept->mbuildmaterials = {{rug}, {}, {}, {rug}, {rug, rug}};
    // Surfaces come in any order, some can't be had this time, and others were taken away.
    const ReadBuildMaterial::Document before{{Record("rug.png")}, {}, {}, {}, {}};
    // The new document sets the order: wood, felt and rug on the first floor, silk on the third.
    ReadBuildMaterial::Document now{
        {Record("wood.png"), Record("felt.png"), Record("rug.png")}, {}, {Record("silk.png")}};
    // Filled up with empty floors to the same five as the document before.
    now.resize(5);
    ReadBuildMaterial::Floors floors;
    // Here the felt comes before the wood, "gone.png" has no record in the new document, and the
    // rug has a record but no object.
    floors[1] = {Thing({"felt.png", "wood.png"}), Thing({"gone.png"}),
                 Thing({"wood.png", nullptr})};
    floors[2] = {};
    floors[3] = {Thing({"silk.png"})};
    kept->UpdataSaveData(floors, before, now);
    // Shows the first picture of each thing and ends each floor with a bar, so empty floors can be
    // seen, too.
    auto seen = [&] {
        std::string all;
        for (const auto& floor : kept->mbuildmaterials) {
            for (const auto& thing : floor)
                all += std::string(thing->materials[0]->textureMaps->_BumpMap) + " ";
            all += "| ";
        }
        return all;
    };
    // The first floor follows the document: wood and felt come from their objects, the rug from
    // the earlier save, and "gone.png" is dropped. The last two floors weren't handed over and
    // keep their rugs, although the document has no records for them.
    EXPECT_EQ(seen(), "wood.png felt.png rug.png | | silk.png | rug.png | rug.png rug.png | ");
    // The felt has two materials, so their places 0 and 1 are kept with it.
    EXPECT_EQ(kept->mbuildmaterials[0][1]->materialindex, (List<int>{0, 1}));
    // Each picture is named once, however many things and floors use it.
    EXPECT_EQ(kept->maps, "wood.png,felt.png,rug.png,silk.png");

    auto next = now;
    next[1] = {Record("cork.png")};
    // Nobody went to the other floors.
    kept->UpdataSaveData({{2, {Thing({"cork.png"})}}}, now, next);
    EXPECT_EQ(seen(),
              "wood.png felt.png rug.png | cork.png | silk.png | rug.png | rug.png rug.png | ");
    // Through JSON and back, to see that the nested lists survive being stored.
    auto again = engine::FromJson<ReadBuildMaterial>(engine::ToJson(kept));
    EXPECT_EQ(again->mbuildmaterials[0][1]->materials[0]->textureMaps->_BumpMap, "felt.png");
}

class SurfacePictureTest : public Drawing {};

// Draws a glowing red wedge with a blue outline and looks at one pixel inside its shape.
TEST_F(SurfacePictureTest, WhatLightComesThroughIsSeenInItsOutline) {
    auto camera = Create<Node>("Camera")->Add<engine::Camera>();
    camera->ThisNode().SetPosition({0, 0, -5});
    camera->clear = engine::CameraClear::Colour;
    auto wedge = Create<engine::Mesh>("wedge");
    wedge->SetPoints({{-1, -1, 0}, {0, 1, 0}, {1, -1, 0}, {0, 0, 1}});
    wedge->SetTriangles(0, {0, 1, 2, 0, 3, 1, 1, 3, 2, 2, 3, 0}); // the first triangle is its front
    wedge->ComputeNormals();
    // Both switches are tried in either order, as the picture must not depend on which came first.
    for (auto order :
         {std::array{"_Surface", "_OutlineEnabled"}, std::array{"_OutlineEnabled", "_Surface"}}) {
        auto red = Create<Material>("stylised");
        red->SetColour("_EmissionColor", {1, 0, 0, 1});
        red->SetColour("_OutlineColor", {0, 0, 1, 1});
        red->SetKeyword("_EMISSION", true);
        // Switching _Surface on can halve the alpha of the base colour, so that colour is set
        // after this loop and not before.
        for (const char* value : order)
            RTCAdvanceComponent::SetValue(*red, value, "1");
        // Otherwise what lies behind would be seen, too.
        red->SetColour("_BaseColor", Colour::White);
        auto thing = Place(wedge, red, {});
        Clear();
        Run(0.02);
        // The first value is red and the third blue. Red has to lead by more than 50, so the
        // surface's glow must not be covered by the outline.
        auto pixel = engine::Graphics::Screen()->Read(50, 40, 1, 1);
        EXPECT_GT(pixel[0], pixel[2] + 50) << order[0];
        // Otherwise the wedge of the first order would still be in the picture of the second.
        DestroyNow(thing);
    }
}
