// The panel for the sky and the light of a scene.
#include "config/tables/CfgManager.h"
#include "config/tables/DataController.h"
#include "core/world/Visit.h"
#include "editor/renderset/DECRenderSetMono.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Environment.h"
#include "engine/gfx/Material.h"
#include "engine/input/Touch.h"
#include "scene/light/LightRenderDataList.h"
#include "scene/light/SceneVolume.h"
#include "tests/net/Api.h"
#include "ui/attributes/Rows.h"

namespace {
// The panel for sky and light is built over a scene whose saved light is given as JSON, and its
// rows are then worked like a user would. Prepared answers replace the server: answers holds what
// it says, questions what it was asked, and holds keeps the answers back until a test lets them
// go. A test sets the answers and the scene first and builds the page after that, because the
// panel reads the light and asks for the styles when it appears. Results are read from the
// environment, the saved light data or the rows themselves.
class RenderSetTest : public Api {};
} // namespace

TEST_F(RenderSetTest, FogOfOlderScenesCanBeSet) {
    answers = {R"({"code": "0", "scene_setting_list": []})"};
    SceneVolume::GetInstance()->CreateVolume( // an older scene says nothing else
        R"({"envirDataSave": {"skyMatUrl": "None", "EnvirLightSource": 2, "FogToggle": true}})");
    auto page = engine::BuildTemplate("UI/DECRenderSetView/DECRenderSetView", At("UGUI/UGUIRoot"));
    // Before the first question IsBusy may be false as well, so the test also waits for a question
    // to have been asked.
    Await([this] { return !questions.empty() && !IsBusy(); });
    Run(0.2);
    // Fog was on already, so it is switched off and on again to make it count as set by the user.
    // The row is looked up anew in each round, because switching fog replaces the rows.
    for (bool isOn : {false, true}) {
        auto fog = page->GetAllBelow<ToggleAttr>()[1];
        fog->ThisNode().GetBelow<engine::Toggle>()->SetOn(isOn);
        Run(0.2);
    }
    const auto& shown = engine::Environment::Now().fog;
    EXPECT_TRUE(shown.on);
    // The saved scene names neither start nor end. Fog that ends where it starts would hide
    // everything behind one line, so a distance of more than 10 is demanded.
    EXPECT_GT(shown.end, shown.start + 10) << "it is a wall";
    EXPECT_EQ(shown.mode, engine::FogMode::Linear);
    EXPECT_EQ(page->GetAllBelow<FloatAttr>().size(), 2u) << "where it begins and ends";
}

TEST_F(RenderSetTest, WhoSetsOneThingOverABundleKeepsNoLightOfAnotherPlace) {
    answers = {R"({"code": "0", "scene_setting_list": []})"};
    auto volume = SceneVolume::GetInstance();
    volume->CreateOverBundle(R"({"envirDataSave": {"EnvirLightSource": 2, "FogToggle": true}})");
    auto page = engine::BuildTemplate("UI/DECRenderSetView/DECRenderSetView", At("UGUI/UGUIRoot"));
    Await([this] { return !questions.empty() && !IsBusy(); });
    // The last switch is the one for glow. Touching this one setting makes the data the place's
    // own.
    auto glow = page->GetAllBelow<ToggleAttr>().back();
    glow->ThisNode().GetBelow<engine::Toggle>()->SetOn(true);
    const auto& set = *AnimatorEditor::LightingRenderSet::lightRenderDataList;
    EXPECT_TRUE(set->isOfPlace);
    // The bundle's light had fog on. It must not slip into the place's data along with the glow.
    EXPECT_FALSE(set->envirDataSave->FogToggle);
}

TEST_F(RenderSetTest, AStyleIsForThePlaceWhereItWasChosenAndKeepsWhatIsntShown) {
    answers = {
        R"({"code": "0", "scene_setting_list": [{"scene_setting_id": "3", "scene_setting_name": "Misty"}]})",
        R"({"code": "0", "scene_setting_data": "{\"envirDataSave\": {\"FogToggle\": true, \"EnvirLightSource\": 2},)"
        R"(\"volumeDataSave\": {\"weight\": 1}, \"sceneMatData\": {\"basecolor\": {}}}"})"};
    // Set before the page is built, so that the panel makes the button that is clicked at the end.
    DataController::CustomArg->EnableScenesettingBtn = true;
    SceneVolume::GetInstance()->CreateVolume(
        R"({"envirDataSave": {"skyMatUrl": "None", "EnvirLightSource": 2}})");
    auto page = engine::BuildTemplate("UI/DECRenderSetView/DECRenderSetView", At("UGUI/UGUIRoot"));
    Await([this] { return !questions.empty(); });
    AwaitAnswers();
    // In the first round the user leaves before the style has come, so fog must stay off. In the
    // second the same choice is made and the user stays, so the late answer switches fog on.
    for (bool leaves : {true, false}) {
        Run(0.2);
        holds = true;
        auto styles = page->GetBelow<EnumAttr>()->ThisNode().GetBelow<engine::DropDown>();
        // The box may already stand at 1 from the round before, and choosing 0 first makes 1 a
        // change again.
        styles->SetValue(0);
        styles->SetValue(1);
        if (leaves)
            Visit::End();
        holds = false;
        AwaitAnswers();
        EXPECT_EQ(engine::Environment::Now().fog.on, !leaves);
    }
    page->GetBelow<ButtonAttr>()->ThisNode().GetBelow<engine::Button>()->clicked();
    AwaitAnswers();
    // The style brought basecolor in sceneMatData. It must still be in what the panel sends,
    // though no row shows it.
    EXPECT_TRUE(questions.back().body.contains("basecolor"));
}

TEST_F(RenderSetTest, StylesThatComeLateTakeNothingOutOfOnesHand) {
    answers = {
        R"({"code": "0", "scene_setting_list": [{"scene_setting_id": "3", "scene_setting_name": "Misty"}]})"};
    // Round one holds the slider for light, whose row outlives the touch. Round two holds the fog
    // switch, and letting go of it flips it and has the rows made anew.
    for (bool makesRowsAnew : {false, true}) {
        holds = true;
        auto page =
            engine::BuildTemplate("UI/DECRenderSetView/DECRenderSetView", At("UGUI/UGUIRoot"));
        Run(0.2);
        const Ref<Node> light = &page->GetBelow<RangeFloatAttr>()->ThisNode();
        const Ref<Node> fog = &page->GetAllBelow<ToggleAttr>().at(1)->ThisNode();
        const Ref<Node> held = makesRowsAnew ? &fog->GetBelow<engine::Toggle>()->ThisNode() : light;
        const Ref<Node> rows = light->Parent();
        auto isStyles = [&](int row) { return bool(rows->Child(row)->Get<EnumAttr>()); };
        // The finger goes down before the answer is let through, so the styles arrive in the
        // middle of a touch. Their row belongs at the top and would push the others down under the
        // finger.
        engine::Touch::Down(engine::Canvas::ToPixel(*held, {}));
        holds = false;
        AwaitAnswers();
        Run(0.2);
        ASSERT_TRUE(held);
        EXPECT_FALSE(isStyles(0)) << "it isn't below the finger any more";
        engine::Touch::Up();
        Run(0.2);
        // The reference turns empty once its node is destroyed, which must happen only in the
        // round where the switch was flipped.
        EXPECT_EQ(!held, makesRowsAnew);
        EXPECT_TRUE(isStyles(0));
        // The styles can be added by their late arrival and by the making of new rows; both
        // together must still give one row.
        EXPECT_FALSE(isStyles(1)) << "they stand there twice";
        DestroyNow(page);
    }
}

TEST_F(RenderSetTest, GlowOfWhichPartsAreMissingCanBeSet) {
    answers = {R"({"code": "0", "scene_setting_list": []})"};
    // The parts are there but null, which differs from being left out. Reading them must not lose
    // that glow is active.
    SceneVolume::GetInstance()->CreateVolume(
        R"({"volumeData": {"bloomDataSave": {"Active": true, "Intensity": null, "Scatter": null}}})");
    auto page = engine::BuildTemplate("UI/DECRenderSetView/DECRenderSetView", At("UGUI/UGUIRoot"));
    Await([this] { return !questions.empty() && !IsBusy(); });
    EXPECT_TRUE(
        page->GetAllBelow<ToggleAttr>().back()->ThisNode().GetBelow<engine::Toggle>()->IsOn());
}

TEST_F(RenderSetTest, AnotherSkyShowsThatItsColourBeginsAnew) {
    AllowErrors("dusk"); // there is no server with its picture
    answers = {R"({"code": "0", "scene_setting_list": []})"};
    // The current sky is named night, the entry at 1, so choosing 0 below really changes the sky.
    CfgManager::Instance().list_vantor_skybox = {"dusk", "night"};
    *AnimatorEditor::LightingRenderSet::lightRenderDataList = nullptr;
    auto sky = Create<engine::Material>("sky");
    sky->SetName("night");
    engine::Environment::Now().sky = sky;
    auto page = engine::BuildTemplate("UI/DECRenderSetView/DECRenderSetView", At("UGUI/UGUIRoot"));
    Await([this] { return !questions.empty() && !IsBusy(); });
    // A colour other than white is set first, as otherwise the end couldn't tell a reset from a
    // colour that was never touched.
    page->GetBelow<ColorAttr>()->SetValue(Colour::Black);
    Run(0.2);
    page->GetAllBelow<EnumAttr>().back()->SetValue(0);
    Run(0.2);
    EXPECT_EQ(page->GetBelow<ColorAttr>()->Value(), Colour::White);
}
