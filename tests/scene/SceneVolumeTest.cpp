// The light that scenes bring along.
#include "scene/light/SceneVolume.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "tests/World.h"

using engine::Environment;

namespace {

class SceneVolumeTest : public World {
protected:
    static void Show(const char* saved) { SceneVolume::GetInstance()->CreateVolume(saved); }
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
    EXPECT_EQ(Sun()->layers, ~engine::Layers::Mask({"player"}));

    const auto& around = Environment::Now();
    EXPECT_FALSE(around.sky);
    EXPECT_EQ(around.flat, Colour(0.2f, 0.3f, 0.4f, 1));
    EXPECT_EQ(around.fog.mode, engine::FogMode::Exponential);
    EXPECT_FLOAT_EQ(around.fog.density, 0.05f);
    EXPECT_EQ(around.reflectionSize, 2048);

    const auto& effects = Effects();
    EXPECT_FLOAT_EQ(effects.bloom->intensity.value, 0.9f);
    EXPECT_EQ(effects.bloom->skippedSteps.value, 2);
    EXPECT_FALSE(effects.bloom->threshold.overrides) << "nobody set it";
    EXPECT_TRUE(effects.channelMixer->greenFromRed.overrides);
    EXPECT_FALSE(effects.channelMixer->blueFromRed.overrides) << "one colour at a time";
    EXPECT_EQ(effects.tonemapping->mode.value, engine::ToneCurve::Neutral) << "there is no ninth";
    EXPECT_FALSE(effects.motionBlur);

    // What the editor saves has no lights: they stay. What can't be read changes nothing.
    Show(
        R"({"lightDirect": null, "envirDataSave": {"ResolutionDrop": 8}, "lightPersonDataSet": null})");
    Show("{broken");
    EXPECT_EQ(Sun()->ThisNode().Angles(), Vector3(40, 20, 0));
    EXPECT_EQ(around.reflectionSize, 16);
    EXPECT_FALSE(around.fog.on);
}

TEST_F(SceneVolumeTest, LeavesNothingBehind) {
    auto& around = Environment::Now();
    auto before = around.sky = Create<engine::Material>("sky");
    Show(R"({"envirDataSave": {"skyMatUrl": "", "FogToggle": true, "ReflectIntensityMul": 0.1}})");
    EXPECT_FALSE(around.sky);
    SceneVolume::GetInstance()->HideVolume();
    SceneVolume::GetInstance()->SetDefSkyBox();
    EXPECT_EQ(around.sky, before);
    EXPECT_FALSE(around.fog.on);
    EXPECT_EQ(around.reflectionIntensity, 1);
    EXPECT_FALSE(Node::FindInWorld("SceneVolume/sceneLight")) << "its lamps are off";
}
