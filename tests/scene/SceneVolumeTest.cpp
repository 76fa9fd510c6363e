// The light that scenes bring along.
#include "scene/light/SceneVolume.h"
#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/Watcher.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "engine/files/BundleWriter.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/CustomScenesData.h"
#include "scene/light/LightRenderDataList.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

using engine::Environment;

namespace {

// Shows light through the one SceneVolume and reads the result back from the nodes it keeps in the
// world and from Environment::Now(). Sun and Effects look their nodes up anew at each call and use
// them unchecked, so some light must be showing when they are called.
class SceneVolumeTest : public World {
protected:
    static void Show(const char* saved) { SceneVolume::GetInstance()->CreateVolume(saved); }
    // The key "1" is the row that CreateVolume(1) takes. Calling this again replaces the row, and
    // changes to the returned one count because the table holds the same object.
    static Shared<CFG_Vantor_Lighting_Setting> AddRow() {
        auto row = Create<CFG_Vantor_Lighting_Setting>();
        row->light_use = "1";
        return CfgManager::Instance().dicLightSetting["1"] = row;
    }
    static Ref<engine::Light> Sun() {
        return Node::FindInWorld("SceneVolume/sceneLight")->Get<engine::Light>();
    }
    static engine::Effects& Effects() {
        return Node::FindInWorld("SceneVolume")->GetBelow<engine::Volume>()->effects;
    }
};

} // namespace

TEST_F(SceneVolumeTest, ShowsWhatWasSavedWithTheScene) {
    Show(R"({
        "lightDirect": {"LightActive": true, "rotation": {"x": 40, "y": 20, "z": 0}, "Intensity": 0.7,
                        "color": {"r": 1, "g": 0.5, "b": 0.25, "a": 1}, "ShadowType": 2, "Strength": 0.4},
        "envirDataSave": {"skyMatUrl": "None", "EnvirLightSource": 2, "Ambient": {"r": 0.2, "g": 0.3, "b": 0.4, "a": 1},
                          "FogToggle": true, "FogMode": 1, "FogDensity": 0.05, "ResolutionDrop": 7},
        "volumeData": {"weight": 1, "priority": 3,
                       "bloomDataSave": {"Active": true, "Intensity": {"Active": true, "InputValue": 0.9},
                                         "SkipIterations": {"Active": true, "Value": 2.9}},
                       "ChannelMixerSave": {"Active": true, "Green": {"Active": true, "red": {"Active": true, "Value": 50}},
                                            "Blue": {"Active": true, "red": {"Active": true, "Value": 50}}},
                       "tonemappingDataSave": {"Active": true, "Mode": {"Active": true, "Inttger": 9}},
                       "motionBlurSaveData": null},
        "lightPersonDataSet": {"presonData": [null, {"LightActive": true, "Intensity": 0.3}]}})");
    EXPECT_EQ(Sun()->ThisNode().Angles(), Vector3(40, 20, 0));
    EXPECT_EQ(Sun()->colour, Colour(1, 0.5f, 0.25f, 1));
    EXPECT_FLOAT_EQ(Sun()->shadowStrength, 0.4f);
    // The saved light names no layers, so the sun falls on all but the player's.
    EXPECT_EQ(Sun()->layers, ~engine::Layers::Mask({"player"}));

    const auto& around = Environment::Now();
    EXPECT_FALSE(around.sky);
    EXPECT_EQ(around.flat, Colour(0.2f, 0.3f, 0.4f, 1));
    EXPECT_EQ(around.fog.mode, engine::FogMode::Exponential);
    EXPECT_FLOAT_EQ(around.fog.density, 0.05f);
    // ResolutionDrop is a choice and not a size: 7 gives 2048, which is 16 doubled seven times.
    // The 8 further down gives 16 and not 4096, as it lies past the last choice.
    EXPECT_EQ(around.reflectionSize, 2048);

    const auto& effects = Effects();
    EXPECT_FLOAT_EQ(effects.bloom->intensity.value, 0.9f);
    // The saved 2.9 is cut to a whole number, not rounded to 3.
    EXPECT_EQ(effects.bloom->skippedSteps.value, 2);
    EXPECT_FALSE(effects.bloom->threshold.overrides) << "nobody set it";
    EXPECT_TRUE(effects.channelMixer->greenFromRed.overrides);
    // The text switches on red for both green and blue. Only green, the first of them, is taken
    // over.
    EXPECT_FALSE(effects.channelMixer->blueFromRed.overrides) << "one colour at a time";
    EXPECT_EQ(effects.tonemapping->mode.value, engine::ToneCurve::Neutral) << "there is no ninth";
    EXPECT_FALSE(effects.motionBlur);

    // What the editor saves has no lights: they stay. What can't be read changes nothing.
    Show(
        R"({"lightDirect": null, "envirDataSave": {"ResolutionDrop": 8}, "lightPersonDataSet": null})");
    Show("{broken");
    EXPECT_EQ(Sun()->ThisNode().Angles(), Vector3(40, 20, 0));
    // This comes from the text before the broken one, which therefore neither changed nor reset
    // anything.
    EXPECT_EQ(around.reflectionSize, 16);
    // An environment replaces the one before as a whole. The second text doesn't mention fog, so
    // the fog of the first is gone.
    EXPECT_FALSE(around.fog.on);
    Show(R"({"lightDirect": {"cullMask": "0,x,1.5,5"}})");
    // The mask lists layer numbers. "x" and "1.5" are no whole numbers and are passed over, so 0
    // and 5 remain: 1 + 32 = 33.
    EXPECT_EQ(Sun()->layers, 1 << 0 | 1 << 5);
}

TEST_F(SceneVolumeTest, ARowOfTheTableChangesWhatItSwitchesOn) {
    auto row = AddRow();
    row->color_adjustments_use = row->ca_contrast_use = row->ca_color_filter_use = "1";
    row->ca_contrast = "12.5";
    row->ca_color_filter = "1,0.5,0.25";
    row->ca_hue_shift = "30";
    // Only the mode is switched on here, not tonemapping as such. The mode is therefore filled in
    // below while the effect itself stays inactive.
    row->tonemapping_mode_use = "1";
    row->tonemapping_mode = "3";
    row->v_rounded_use_use = row->v_rounded_use = "1";
    row->lift_use = "1";
    row->lift = "1,1,0.5,0.2";
    SceneVolume::GetInstance()->CreateVolume(1);

    const auto& effects = Effects();
    EXPECT_TRUE(effects.colourAdjustments->active);
    EXPECT_FALSE(effects.tonemapping->active);
    EXPECT_EQ(effects.colourAdjustments->contrast.value, 12.5f);
    // The row gives three numbers, and the missing alpha becomes 1.
    EXPECT_EQ(effects.colourAdjustments->filter.value, Colour(1, 0.5f, 0.25f, 1));
    EXPECT_FALSE(effects.colourAdjustments->hueShift.overrides) << "its switch is off";
    // The 30 from the row must not even be stored, since its switch was never set.
    EXPECT_EQ(effects.colourAdjustments->hueShift.value, 0);
    EXPECT_EQ(effects.tonemapping->mode.value, engine::ToneCurve::Film);
    EXPECT_TRUE(effects.vignette->rounded.value);
    EXPECT_EQ(effects.liftGammaGain->lift.value, Vector4(1, 1, 0.5f, 0.2f));
}

TEST_F(SceneVolumeTest, ANightSkyBringsTheNightUnlessTheSceneHasLightOfItsOwn) {
    auto night = AddRow();
    night->intensity = "0.35";
    night->environment_lighting_resource_type = "2";
    night->source_sky_color = "0.1,0.1,0.3,1";
    night->skybox_material_model = "night";
    // This lamp stands for the light that a scene brings itself. The volume has to switch it off
    // while its own sun shines and on again afterwards, or two suns would light the place.
    auto lamp = Create<Node>("Sun")->Add<engine::Light>();
    lamp->kind = engine::LightKind::Directional;
    auto volume = SceneVolume::GetInstance();
    volume->CreateOverBundle("");
    // A copy, because Environment::Now() changes with the next call.
    const Colour day = Environment::Now().above;
    volume->SetSky("night");
    EXPECT_TRUE(!lamp->IsEnabled() && Sun()->IsEnabled());
    EXPECT_NE(Environment::Now().above, day);
    // Taking the night sky away has to bring back both the scene's lamp and the colours from
    // before the night, so the volume must remember them when the sky is set.
    volume->SetSky("None"); // undone
    EXPECT_TRUE(lamp->IsEnabled() && !Sun()->IsEnabled());
    EXPECT_EQ(Environment::Now().above, day);
    volume->HideVolume();
    volume->CreateVolume(R"({"lightDirect": {"LightActive": true, "Intensity": 0.7}})");
    volume->SetSky("night");
    // The saved text has a sun of its own with 0.7. The row of the night sky would make it 0.35,
    // but a sky doesn't override saved lamps.
    EXPECT_FLOAT_EQ(Sun()->intensity, 0.7f);
}

// Somebody sets fog by hand, and then looks for a sky.
TEST_F(SceneVolumeTest, EachSkyBringsItsLampsBelowWhatWasSetByHand) {
    // Row "1" is the noon and gives no intensity, row "2" is the night with 0.35. The intensity of
    // the sun alone thus tells which row the lamps came from.
    AddRow()->skybox_material_model = "noon";
    auto night = CfgManager::Instance().dicLightSetting["2"] =
        Create<CFG_Vantor_Lighting_Setting>();
    night->light_use = "1";
    night->intensity = "0.35";
    night->skybox_material_model = "night";
    auto volume = SceneVolume::GetInstance();
    auto isNight = [] { return Sun()->intensity == 0.35f; };
    // Leaves the last place and opens one that has row 1 and a saved text. The text sets only fog
    // and sky and no lamps, so these are free to follow the sky.
    auto open = [=](const std::string& sky) {
        volume->HideVolume();
        volume->SetDefSkyBox();
        volume->CreateVolume(
            1,
            R"({"envirDataSave": {"FogToggle": true, "FogEnd": 40, "skyMatUrl": ")" + sky + "\"}}");
        volume->SetSky(sky);
    };
    open("noon");
    // Changes in both directions, and to the night twice, so that lamps which stick after the
    // first change are noticed.
    for (const char* sky : {"night", "noon", "night"}) {
        volume->SetSky(sky);
        EXPECT_EQ(isNight(), sky == std::string("night"));
        const auto& own = *AnimatorEditor::LightingRenderSet::lightRenderDataList;
        EXPECT_EQ(std::string(own->envirDataSave->skyMatUrl), sky) << "the panel names another";
        // The fog set by hand lies above what the row of the sky brings and must outlast each
        // change.
        EXPECT_EQ(Environment::Now().fog.end, 40);
    }
    // Row 1 is passed here as well, yet the saved sky is that of row 2: the lamps must follow the
    // sky when a place opens, not only when somebody changes it.
    open("night");
    EXPECT_TRUE(isNight());
}

// Somebody adds fog to a scene that was lit by a row of the table.
TEST_F(SceneVolumeTest, VisitorsSeeTheLightInWhichItWasBuilt) {
    auto row = AddRow();
    row->color = "1,0.5,0.25,1";
    row->environment_lighting_resource_type = "2";
    row->source_sky_color = "0.25,0.5,0.75,1";
    row->reflections_intensity_multiplier = "0.5";
    auto volume = SceneVolume::GetInstance();
    volume->CreateVolume(1);
    auto& around = Environment::Now();
    // Set past the volume, so that the data from AsItIs don't name it as a choice. SetEnvironment
    // must then leave it alone.
    auto sky = around.sky = Create<engine::Material>("sky");
    // The light as it shows now, in the form in which it is saved. Only the fog is changed in it,
    // so the colours of the row have to come through unharmed.
    auto list = volume->AsItIs();
    list->envirDataSave->FogToggle = true;
    list->envirDataSave->FogEnd = 40;
    volume->SetEnvironment(list->envirDataSave);
    EXPECT_EQ(around.sky, sky) << "nobody chose another one";
    // A copy to compare with. The reference "around" will show the light of the rebuilt place.
    const Environment built = around;

    volume->HideVolume();
    volume->SetDefSkyBox();
    // Built from the same row and the written text, as a visitor would get it. The sun's colour
    // must still be that of the row, and the fog that of the text.
    volume->CreateVolume(1, engine::ToJson(list).Write());
    EXPECT_EQ(Sun()->colour, Colour(1, 0.5f, 0.25f, 1));
    EXPECT_EQ(around.above, built.above);
    EXPECT_EQ(around.ambient, built.ambient);
    EXPECT_EQ(around.reflectionIntensity, 0.5f);
    EXPECT_EQ(around.reflectionSize, built.reflectionSize);
    EXPECT_TRUE(around.fog.on);
    EXPECT_EQ(around.fog.end, 40);

    // With lamps in the text the row is no longer mixed in, although its number is still passed. A
    // vignette would show that it was.
    list->lightDirect = Create<AnimatorEditor::LightDirect>();
    volume->HideVolume();
    volume->SetDefSkyBox();
    volume->CreateVolume(1, engine::ToJson(list).Write());
    EXPECT_FALSE(Effects().vignette) << "a light with lamps of its own is whole";
}

TEST_F(SceneVolumeTest, LeavesNothingBehind) {
    auto& around = Environment::Now();
    // The sky has to be there before anything is shown, because that is the one to be put back.
    auto before = around.sky = Create<engine::Material>("sky");
    Show(R"({"envirDataSave": {"skyMatUrl": "", "FogToggle": true, "ReflectIntensityMul": 0.1}})");
    EXPECT_FALSE(around.sky);
    SceneVolume::GetInstance()->HideVolume();
    // Leaving a place takes both calls: HideVolume for the lamps, and SetDefSkyBox for the
    // surroundings.
    SceneVolume::GetInstance()->SetDefSkyBox();
    EXPECT_EQ(around.sky, before);
    EXPECT_FALSE(around.fog.on);
    EXPECT_EQ(around.reflectionIntensity, 1);
    // Sun() can't be used here, as it would ask a node that isn't found for its light.
    EXPECT_FALSE(Node::FindInWorld("SceneVolume/sceneLight")) << "its lamps are off";
}

// Shows a sunset with conspicuous values, leaves it, and opens the next place once from a row and
// once from a saved text. Neither sets bloom, lamps or fog, so whatever of the sunset is still to
// be seen has leaked.
TEST_F(SceneVolumeTest, TheNextPlaceHasNothingOfTheLast) {
    AddRow();
    const char* sunset = R"({
        "lightDirect": {"LightActive": true, "Intensity": 9, "ShadowType": 0},
        "envirDataSave": {"EnvirLightSource": 2, "FogToggle": true},
        "volumeData": {"weight": 0.5, "bloomDataSave": {"Active": true, "Intensity": {"Active": true, "InputValue": 3}}},
        "lightPersonDataSet": {"presonData": [{"LightActive": true, "Intensity": 9}]}})";
    auto volume = SceneVolume::GetInstance();
    auto lamp = [] { return Node::FindInWorld("SceneVolume/playerLight")->Get<engine::Light>(); };
    enum class Next { Row, Saved };
    for (auto next : {Next::Row, Next::Saved}) {
        Show(sunset);
        volume->HideVolume();
        volume->SetDefSkyBox();
        EXPECT_EQ(Environment::Now().ambient, engine::AmbientSource::Colours);
        if (next == Next::Row)
            volume->CreateVolume(1);
        else
            Show(R"({"envirDataSave": {}})");
        Run(0.04);
        EXPECT_FALSE(Effects().bloom);
        // The player's lamp had 9 in the sunset. What it has otherwise doesn't matter here.
        EXPECT_LT(lamp()->intensity, 9);
        // ShadowType 0 took the sun's shadows away. The next place doesn't mention them and must
        // have them again.
        EXPECT_NE(Sun()->shadows, engine::LightShadows::None);
        EXPECT_FALSE(Environment::Now().fog.on);
        // A saved text leaves its data in the list, a row alone leaves the list empty. Otherwise
        // the sunset would be written into a scene that never had it.
        EXPECT_EQ(bool(*AnimatorEditor::LightingRenderSet::lightRenderDataList),
                  next == Next::Saved)
            << "it would be saved with this one";
    }
}

// When somebody tries out a row of the table in the editor, what is saved of the scene stays.
TEST_F(SceneVolumeTest, ShownAgainItIsAsItWas) {
    AddRow();
    Show(R"({"volumeData": {"weight": 1, "bloomDataSave": {"Active": true}}})");
    // Hidden and shown again without SetDefSkyBox in between: the place is not left. That is why
    // its saved data must survive here, while they must be gone in the test before.
    SceneVolume::GetInstance()->HideVolume();
    SceneVolume::GetInstance()->ShowVolume();
    SceneVolume::GetInstance()->CreateVolume(1);
    // The bloom is from the saved text, as the row switches none on.
    EXPECT_TRUE(Effects().bloom);
    EXPECT_TRUE(*AnimatorEditor::LightingRenderSet::lightRenderDataList);
}

TEST_F(SceneVolumeTest, WhatWasSavedOfASceneInABundleIsShownAndSavedAgain) {
    AllowErrors("resolve host");                  // the scene asks for its pictures
    Show(R"({"envirDataSave": {"FogEnd": 99}})"); // the light of the place before
    auto scene = Create<CustomScenesData>();
    scene->scene_data = Create<SceneData>();
    // Builds the scene from its data and then writes the data anew, as saving does. The result is
    // the light that would be saved, and it replaces what was in lightRenderData.
    auto build = [&] {
        Create<Node>("RefreshSceneNode")
            ->Add<LightMapSceneSpawn>()
            ->Inti(scene, {}, LightMapSceneType::nobake, true);
        scene->scene_data->UpdataSaveData(SceneData::Builds(), 0);
        return std::string(scene->scene_data->lightRenderData);
    };
    Environment::Now().ambientIntensity = 0.3f; // the bundle brings its own light
    // No light was saved with this scene. The 99 of the place before must not slip into it.
    EXPECT_EQ(build(), "");
    EXPECT_EQ(Environment::Now().ambientIntensity, 0.3f);
    scene->scene_data->lightRenderData = R"({"envirDataSave": {"FogToggle": true, "FogEnd": 40}})";
    // Without isOfPlace the text is kept for the next saving but not shown, as the check after
    // this one proves.
    EXPECT_TRUE(build().contains(R"("FogEnd":40)"));
    EXPECT_NE(Environment::Now().fog.end, 40) << "it may be that of another place";
    // The mark isOfPlace makes the difference: now the fog and the bloom of the text are shown.
    // Its sun stays off all the same.
    scene->scene_data->lightRenderData =
        R"({"isOfPlace": true, "envirDataSave": {"FogToggle": true, "FogEnd": 30},
        "lightDirect": {"LightActive": true}, "volumeData": {"bloomDataSave": {"Active": true}}})";
    EXPECT_TRUE(build().contains(R"("FogEnd":30)"));
    EXPECT_EQ(Environment::Now().fog.end, 30);
    Run(0.04);
    EXPECT_TRUE(Effects().bloom);
    EXPECT_FALSE(Sun()->IsEnabled()); // the bundle has lamps of its own
}

TEST_F(SceneVolumeTest, OnlyOneSunShinesWhileOtherLightIsTriedInABundle) {
    AddRow();
    auto own = Create<Node>("Sun")->Add<engine::Light>();
    own->kind = engine::LightKind::Directional;
    auto volume = SceneVolume::GetInstance();
    // The second round starts from the row's light, so CreateOverBundle has to undo the change of
    // lamps that CreateVolume made.
    for (int times = 0; times < 2; ++times) {
        volume->CreateOverBundle("");
        EXPECT_TRUE(own->IsEnabled() && !Sun()->IsEnabled());
        volume->CreateVolume(1);
        EXPECT_TRUE(!own->IsEnabled() && Sun()->IsEnabled());
    }
    volume->HideVolume();
    // Hiding returns the lamp of the scene, although the row's light was the last to be shown.
    EXPECT_TRUE(own->IsEnabled());
}

// OwnData comes first among the bases, so it is set up before the world and goes after it.
class SkyDownloadTest : OwnData, public SceneVolumeTest {};

TEST_F(SkyDownloadTest, ASkyThatDidNotComeCanBeChosenAgain) {
    engine::BundleWriter bundle({.main = "materials/aurora.yaml"});
    bundle.Add("materials/aurora.yaml", "shader: sky\n");
    // Declared before the server, whose answers use it, so that it outlives the server. It is
    // atomic because the questions may come on another thread.
    std::atomic<int> asked = 0;
    TestServer content([&, aurora = *bundle.Finish()](const TestServer::Question&) {
        // The count is 0 at the first question, which gets the 404. All later ones get the bundle.
        return asked++ ? TestServer::Ok(aurora)
                       : "HTTP/1.1 404 Not Found\r\ncontent-length: 0\r\n\r\n";
    });
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->cdn_url = content.Address("");
    bool isLost = false;
    auto hear = [&](const std::string&, const std::string&) { isLost = true; };
    ExpectError("aurora");
    const char* aurora = R"({"envirDataSave": {"skyMatUrl": "aurora"}})";
    Show(aurora);
    Watcher::On(DownLoadController::ResLoadNotExit, hear);
    Await([&] { return isLost; });
    Run(31, 0.5); // after that long it counts as missing
    // The same name again. If the failure were remembered for good, no second question would reach
    // the server and the wait below would not end.
    Show(aurora);
    Await([] { return bool(Environment::Now().sky); });
    // Writes still under way have to end before the test and its data are taken down.
    AwaitWrites();
}
