// The surfaces of models with several parts: what is changed of all leaves each its own, and pictures become colours.
#include "editor/modelbuilder/ModelScrollView.h"
#include "editor/modelbuilder/RTCBuildProProxy.h"
#include "editor/modelbuilder/RTCBuilderModelUI.h"
#include "editor/modelbuilder/RTCFooterToolUI.h"
#include "editor/modelbuilder/SplitByColour.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Scene.h"
#include "tests/ui/UiRoots.h"
#include "ui/attributes/Rows.h"
#include "util/GameTool.h"

using engine::Editor, engine::Material, engine::MeshRenderer;

namespace {

// Follows surfaces from the panel to the materials of a mesh, where each part of the mesh has its
// own material. Some tests load the scene and move the controls of ApplyPlaneView, which act on
// the active model; others call SplitByColour directly on a mesh made by hand. After a control
// changes, a short Run lets the panel renew its rows before they are looked up again.
class ModelSurfacesTest : public UiRoots {
protected:
    void Open() {
        engine::Window::SetSize(2400, 1080);
        AllowErrors("element/elementModel"); // there is no server
        GameTool::SetInt("Carousel", 1);
        engine::LoadScene("RTCEditor");
        Run(0.1);
    }
    // The new shape is the active model, which is also the one that the surface panel works on.
    static Ref<Node> Build(int kind) {
        (*IRTCStartMono::Inst)->rTCBuilderModel()->CreateShapeModel(kind);
        return Editor::Inst()->Active();
    }
};

} // namespace

TEST_F(ModelSurfacesTest, SeeingThroughAModelKeepsTheColoursOfItsParts) {
    Open();
    auto cube = Build(0), stair = Build(1);
    Ref<Node> joined;
    // The joined model arrives through the callback, and must be selected before the panel is
    // shown.
    RTCFooterToolUI::Combine(
        {cube, stair}, [&](bool, const Ref<Node>& model) { joined = model; }, false);
    Editor::Inst()->Select(joined);
    auto materials = [&] { return joined->Get<MeshRenderer>()->Materials(); };
    auto colours = [&] {
        std::vector<std::string> all;
        // Takes the first six digits, red, green and blue. Transparency is left out, as it is the
        // one thing meant to change.
        for (const auto& material : materials())
            all.push_back(material->GetColour("_BaseColor").ToHex().substr(0, 6));
        return all;
    };
    const auto before = colours();
    // With equal colours the test would pass even if one colour were spread over both parts.
    ASSERT_NE(before[0], before[1]);
    (*IRTCApplyPlaneView::Inst)->Show();
    const std::string panel = "RTCEditor/UI/Panels/ApplyPlaneView/";
    At(panel + "Tabs/m_advanceToogle")->Get<engine::Toggle>()->SetOn(true);
    Run(0.1);
    auto rows = At(panel + "Surface");
    // The last switch among the rows turns seeing through on. The row that sets how much is looked
    // up after the pause, as the last one with a range.
    rows->GetAllBelow<ToggleAttr>().back()->ThisNode().GetBelow<engine::Toggle>()->SetOn(true);
    Run(0.1);
    rows->GetAllBelow<RangeFloatAttr>().back()->ThisNode().GetBelow<engine::Slider>()->SetValue(
        0.5f);
    Run(0.1);
    EXPECT_EQ(colours(), before);
    // The value must reach the material of every part, not just the first.
    for (const auto& material : materials())
        EXPECT_LT(material->GetColour("_BaseColor").a, 0.9f);
}

// Drafts keep whole steps only.
TEST_F(ModelSurfacesTest, ShadeHasWholeSteps) {
    Open();
    auto ball = Build(0)->Get<MeshRenderer>();
    (*IRTCApplyPlaneView::Inst)->Show();
    const std::string panel = "RTCEditor/UI/Panels/ApplyPlaneView/";
    At(panel + "Tabs/m_advanceToogle")->Get<engine::Toggle>()->SetOn(true);
    Run(0.1);
    // The position of the entry in the drop-down, not the number of steps.
    constexpr int Steps = 2;
    At(panel + "Surface")->GetBelow<engine::DropDown>()->SetValue(Steps);
    Run(0.1);
    // Lies between two whole numbers, and has to be stored as the nearer one, 6.
    At(panel + "Surface")->GetBelow<engine::Slider>()->SetValue(5.7f);
    EXPECT_EQ(ball->GetMaterial()->GetFloat("_CelNumSteps"), 6);
}

// Two triangles of a square each, beside each other, with a picture whose left half is red.
TEST_F(ModelSurfacesTest, APictureBecomesTheColoursThatAreStored) {
    engine::Image picture(8, 4);
    for (int y = 0; y < 4; ++y)
        for (int x = 0; x < 8; ++x) {
            // Red is 200 everywhere, and green joins it from x = 4 on. In hex 200 is C8, hence the
            // two colours expected at the end.
            const std::uint8_t pixel[] = {200, std::uint8_t(x < 4 ? 0 : 200), 0, 255};
            std::copy_n(pixel, 4, picture.At(x, y));
        }
    auto mesh = Create<engine::Mesh>();
    mesh->SetPoints({{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}, {2, 1, 0}, {2, 0, 0}});
    // The points at x = 1 lie at 0.5, the border between the colours. The first square thus covers
    // the left half of the picture and the second the right.
    mesh->SetUvs({{0, 0}, {0, 1}, {0.5f, 1}, {0.5f, 0}, {1, 1}, {1, 0}});
    // Twelve corners make four triangles, the first six for the left square. All begin in one
    // part, and the split has to move two of them to another.
    mesh->SetTriangles(0, {0, 1, 2, 0, 2, 3, 3, 2, 4, 3, 4, 5});
    auto pictured = Create<Material>("surface");
    pictured->SetTexture("_BaseMap", engine::MakeTexture(picture));
    std::vector<Ref<Material>> materials{pictured};
    // Changes both arguments in place: the mesh gets a part for each colour, and the list a plain
    // material to go with it.
    SplitByColour(*mesh, materials);
    ASSERT_EQ(materials.size(), 2u);
    EXPECT_EQ(mesh->Triangles(0).size(), 6u);
    EXPECT_EQ(mesh->Triangles(1).size(), 6u);
    EXPECT_EQ(materials[0]->GetColour("_BaseColor").ToHex(), "C80000FF");
    EXPECT_EQ(materials[1]->GetColour("_BaseColor").ToHex(), "C8C800FF");
    EXPECT_FALSE(materials[0]->GetTexture("_BaseMap")) << "it would tint them twice";
}

// A model with many colours can still be joined with others, and published with them.
TEST_F(ModelSurfacesTest, AColourfulPictureLeavesRoomForOtherModels) {
    // 36 pixels with one triangle each. Red and green rise by 50 with x and y, so no two pixels
    // have the same colour.
    constexpr int side = 6;
    engine::Image picture(side, side);
    auto mesh = Create<engine::Mesh>();
    std::vector<Vector3> points;
    std::vector<Vector2> uvs;
    std::vector<std::uint32_t> triangles;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const std::uint8_t pixel[] = {std::uint8_t(x * 50), std::uint8_t(y * 50),
                                          std::uint8_t((x + y) % 2 * 250), 255};
            std::copy_n(pixel, 4, picture.At(x, y));
            // The corners keep 0.1 away from the pixel's border, so a triangle lies within one
            // pixel. For x = 2 they run from 2.1 / 6 to 2.9 / 6.
            for (Vector2 corner : {Vector2(0.1f, 0.1f), {0.1f, 0.9f}, {0.9f, 0.1f}}) {
                // Has to come before the point is added, when the size is still the index that the
                // point will get.
                triangles.push_back(std::uint32_t(points.size()));
                points.push_back({float(x) + corner.x, float(y) + corner.y, 0});
                uvs.push_back({(float(x) + corner.x) / side, (float(y) + corner.y) / side});
            }
        }
    mesh->SetPoints(points);
    mesh->SetUvs(uvs);
    mesh->SetTriangles(0, triangles);
    auto pictured = Create<Material>("surface");
    pictured->SetTexture("_BaseMap", engine::MakeTexture(picture));
    std::vector<Ref<Material>> materials{pictured};
    SplitByColour(*mesh, materials);
    // The 36 colours must be brought down to at most 8, but not so far that the picture is lost.
    EXPECT_GT(materials.size(), 4u);
    EXPECT_LE(materials.size(), 8u);
}

// On a slow link the ready models are asked for again each time the list shows without them.
TEST_F(ModelSurfacesTest, ReadyModelsThatComeTwiceBehindTheShapesStandThereOnce) {
    Open();
    // Inactive ones are included, as the list needn't be showing when a reply comes.
    auto list = Node::FindBehaviour<ModelScrollView>(engine::Inactive::Include);
    // Delivers the same reply twice, with one empty model in it.
    for (int times = 0; times < 2; ++times)
        list->OnClick({Create<BaseModelMessage>()});
    Run(0.1);
    // Items that are switched off are found too, so the count goes by those switched on: one, not
    // two.
    auto items = Node::FindBehaviours<ModelItem>(engine::Inactive::Include);
    EXPECT_EQ(std::ranges::count(items, true,
                                 [](const auto& item) { return item->ThisNode().IsSwitchedOn(); }),
              1);
}
