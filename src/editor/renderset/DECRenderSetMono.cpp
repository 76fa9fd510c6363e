/*
 * Builds the rows that change the look of the edited scene: presets, sky, ambient light, fog and
 * bloom. Enabled settles which light record is edited, and CreateAttrs makes the rows from it. A
 * change is written into that record, `list`, and then passes through UpdateEnvironment or
 * UpdateVolume, which show it and let Keep store it with the scene. Where a change affects which
 * rows there are or what they show, CreateAttrs runs again. The presets come from the server and
 * may arrive after the other rows are there.
 */
#include "editor/renderset/DECRenderSetMono.h"

#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "config/tables/CfgManager.h"
#include "config/tables/DataController.h"
#include "core/world/Visit.h"
#include "engine/draw/Environment.h"
#include "engine/input/Pointers.h"
#include "net/http/SharedCall.h"
#include "scene/document/CustomScenesData.h"
#include "scene/light/LightRenderDataList.h"
#include "scene/light/SceneVolume.h"
#include "ui/attributes/DECAttrCreater.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

using namespace AnimatorEditor;

// SavePreset writes these three parts as one text, and SetSceneSetting reads them back.
DESCRIBE(DECRenderSetSaveData, Record, FIELDS(envirDataSave, volumeDataSave, sceneMatData))
DESCRIBE(DECRenderSetMono, Behaviour)

static PerVisit<int> preset; // the chosen one's place among them: none in the next scene

void DECRenderSetMono::Created() {
    attrCreater = Get<DECAttrCreater>();
    const auto& skies = CfgManager::Instance().list_vantor_skybox;
    skyMatOptions.assign(skies.begin(), skies.end());
}

// Begins with how the scene looks now, as far as nothing was set yet.
void DECRenderSetMono::Enabled() {
    list = *LightingRenderSet::lightRenderDataList;
    auto now = SceneVolume::GetInstance()->AsItIs();
    // A stored light that isn't the one on show is passed over, so the rows begin with what the
    // user sees.
    if (!list || !SceneVolume::GetInstance()->Shows(*list))
        list = now;
    if (!list->envirDataSave)
        list->envirDataSave = now->envirDataSave;
    if (!list->volumeData)
        list->volumeData = now->volumeData;
    // SetStrength divides by this value. Left at 0, it would count as 0.01, and a move to 1 would
    // make the colours 100 times as bright.
    if (auto& around = Around(); around.EnvirLightSource != 0 && around.InstensityMultipl <= 0)
        around.InstensityMultipl = 1; // it only counts for the sky's light
    // Has to follow the step that fills in the volume, since it reads through it.
    if (!list->volumeData->bloomDataSave)
        list->volumeData->bloomDataSave = now->volumeData->bloomDataSave;
    CreateAttrs();
    // Stays true after a reply, so the presets are fetched once; only a failed request clears it.
    if (!std::exchange(isAsking, true))
        AskForPresets();
}

EnvirDataSave& DECRenderSetMono::Around() const { return *list->envirDataSave; }

// -- What is changed -------------------------------------------------------------------------------------------------------

void DECRenderSetMono::UpdateEnvironment() {
    SceneVolume::GetInstance()->SetEnvironment(list->envirDataSave);
    Keep();
}
void DECRenderSetMono::UpdateVolume() {
    SceneVolume::GetInstance()->SetVolume(list->volumeData);
    Keep();
}

// Makes it the place's own light, which comes back after others were tried out.
void DECRenderSetMono::Keep() {
    list->isOfPlace = true;
    *LightingRenderSet::lightRenderDataList = list;
    auto editor = BuildingManager::Current();
    // Without an editor the light is still changed, but there is no scene record to write it to.
    if (!editor)
        return;
    editor->buildmanager->openeditor = true; // there is something to save
    // The scene carries its light as JSON text, so the text is written anew after each change to
    // match the record.
    if (const auto& scene = editor->Place()->scene_data)
        scene->lightRenderData = engine::ToJson(list).Write();
}

// The sky lights the scene, too.
void DECRenderSetMono::SetSky(const std::string& name) {
    Around().skyMatUrl = Text(name);
    // Source 0 and strength 1 undo a colour or brightness chosen for the sky before.
    Around().EnvirLightSource = 0;
    Around().InstensityMultipl = 1;
    if (auto editor = BuildingManager::Current())
        editor->ChangeSky(name);
    UpdateEnvironment();
}

void DECRenderSetMono::SetStrength(float strength) {
    auto& around = Around();
    const float least = 0.01f; // scaled down to 0, the colours would be lost
    // From strength 1, a channel of 0.8 goes down to 0.008 and not to 0, so going back to 1
    // multiplies it by 100 and restores it.
    strength = std::max(strength, least);
    // The colours themselves carry the strength, so they are scaled by new over old. From 1 to 0.5
    // the factor is 0.5, and a channel of 0.8 becomes 0.4. Alpha is left alone.
    const float change = strength / std::max(around.InstensityMultipl, least);
    for (Colour* colour :
         {&around.skyColor, &around.equatorColor, &around.groundColor, &around.Ambient})
        *colour = {colour->r * change, colour->g * change, colour->b * change, colour->a};
    around.InstensityMultipl = strength;
    UpdateEnvironment();
}

// Of the sky, and of the light that comes from it.
void DECRenderSetMono::SetColour(Colour colour) {
    auto& around = Around();
    auto darker = [&](float part) {
        return Colour{colour.r * part, colour.g * part, colour.b * part, 1};
    };
    // The record may not name the sky on show. Its name is written down here, so the colour is
    // stored together with the sky it was chosen for.
    if (const auto& sky = engine::Environment::Now().sky; sky && !around.skyMatUrl.IsSet())
        around.skyMatUrl = Text(sky->Name());
    // With source 1, AddSky shows the chosen colour in its row; with another source it shows
    // white.
    around.EnvirLightSource = 1;
    around.skyColor = colour;
    // Equator and ground follow from the one colour: a channel of 1 gives 0.85 and 0.6.
    around.equatorColor = darker(0.85f);
    around.groundColor = darker(0.6f);
    UpdateEnvironment();
}

// -- The rows --------------------------------------------------------------------------------------------------------------

void DECRenderSetMono::CreateAttrs() {
    // A routine that still waits for the fingers would add the preset row a second time.
    StopAllRoutines(); // they are added here
    attrCreater->ClearAllAttr();
    AddPresets();
    AddSky();
    AddFog();
    AddBloom();
}

// The presets come late. Their row waits until no finger is down, so that no other row moves below one.
Routine DECRenderSetMono::AddPresetsLater() {
    co_await Until([] { return engine::Pointers::Down().empty(); });
    AddPresets();
}

void DECRenderSetMono::AddPresets() {
    // Empty until the reply has come; after that it holds at least "None".
    if (presetDict.empty())
        return;
    std::vector<std::string> names;
    for (const auto& [id, name] : presetDict)
        names.push_back(name);
    // The names stand in the order of presetDict, so the index of the row is also the place that
    // `preset` keeps.
    attrCreater
        ->CreateEnumAttr("风格预设", names, *preset, {this, &DECRenderSetMono::SetSceneSetting})
        ->ThisNode()
        .SetFirstSibling();
    // Moved to the top after the preset row was, so the button ends up above it.
    if (DataController::CustomArg->EnableScenesettingBtn)
        attrCreater->CreateButtonAttr({}, "写入数据到后台", {this, &DECRenderSetMono::SavePreset})
            ->ThisNode()
            .SetFirstSibling();
}

void DECRenderSetMono::AddSky() {
    auto& around = Around();
    const auto& sky = engine::Environment::Now().sky;
    // The sky named in the record goes before the one on show. "None" counts as no sky, just like
    // an empty name.
    std::string name = around.skyMatUrl.IsSet() ? std::string(around.skyMatUrl)
                       : sky                    ? sky->Name()
                                                : "";
    if (name == "None")
        name.clear();
    attrCreater->CreateGroupToggleAttr("天空盒", !name.empty(),
                                       {this, [this](bool isOn) {
                                            SetSky(isOn ? skyMatOptions.at(0) : "");
                                            CreateAttrs();
                                        }});
    if (!name.empty()) {
        auto names = skyMatOptions;
        // A sky that isn't in the table is added at the end, so that the row can show it as
        // chosen. After three skies from the table it gets index 3.
        if (std::ranges::find(names, name) == names.end())
            names.push_back(name);
        // The callback keeps its own copy of the names, since the index only fits the list this
        // row was made with, including a sky added to it.
        attrCreater->CreateEnumAttr("天空", names,
                                    int(std::ranges::find(names, name) - names.begin()),
                                    {this, [this, names](int index) {
                                         SetSky(names[std::size_t(index)]);
                                         CreateAttrs(); // its colour and brightness begin anew
                                     }});
        const Colour tint = around.EnvirLightSource == 1 ? around.skyColor : Colour::White;
        attrCreater->CreateColorAttr("颜色", tint, {this, &DECRenderSetMono::SetColour});
    }
    attrCreater->CreateRangeFloatAttr("环境光", 0, 2, around.InstensityMultipl,
                                      {this, &DECRenderSetMono::SetStrength});
}

// Older scenes have no distances for the fog. From 0 to 0 it would be a wall.
static void BeginFog(EnvirDataSave& around) {
    // Only a fog without a mode and without a usable distance gets the defaults. One from 10 to
    // 50, or one with a mode, stays as it is.
    if (around.FogMode != 0 || around.FogEnd > around.FogStart)
        return;
    const engine::Fog usual;
    around.FogMode = 2; // linear
    around.FogStart = usual.start;
    around.FogEnd = usual.end;
    around.FogDensity = usual.density;
    around.FogColor = usual.colour;
}

void DECRenderSetMono::AddFog() {
    auto& around = Around();
    // Each writes into the record that is edited then.
    auto set = [this](auto EnvirDataSave::* field) {
        return [this, field](const auto& value) {
            Around().*field = value;
            UpdateEnvironment();
        };
    };
    attrCreater->CreateGroupToggleAttr("雾效", around.FogToggle, {this, [this](bool isOn) {
                                                                      Around().FogToggle = isOn;
                                                                      if (isOn)
                                                                          BeginFog(Around());
                                                                      UpdateEnvironment();
                                                                      // The rows below exist only while the fog is on, so
                                                                      // switching it adds or removes them.
                                                                      CreateAttrs();
                                                                  }});
    if (!around.FogToggle)
        return;
    // IsFogLinear serves as the index: 0 for exponential, 1 for linear.
    attrCreater->CreateEnumAttr("雾效模式", {"Exponential", "Linear"}, around.IsFogLinear(),
                                {this, [this](int index) {
                                     // Index 0 is stored as 1 and index 1 as 2, because 0 means
                                     // that no mode was set yet.
                                     Around().FogMode = index + 1;
                                     UpdateEnvironment();
                                     // Linear fog has two distances and exponential fog one
                                     // density, so the rows differ.
                                     CreateAttrs();
                                 }});
    if (around.IsFogLinear()) {
        attrCreater->CreateFloatAttr("开始浓度", around.FogStart,
                                     {this, set(&EnvirDataSave::FogStart)});
        attrCreater->CreateFloatAttr("结束浓度", around.FogEnd,
                                     {this, set(&EnvirDataSave::FogEnd)});
    } else {
        attrCreater->CreateRangeFloatAttr("浓度", 0, 1, around.FogDensity,
                                          {this, set(&EnvirDataSave::FogDensity)});
    }
    attrCreater->CreateColorAttr("颜色", around.FogColor, {this, set(&EnvirDataSave::FogColor)});
}

void DECRenderSetMono::AddBloom() {
    // The callbacks below hold on to this bloom record. When a preset brings another one, the rows
    // must be made again, as SetSceneSetting does, or they would change the old one.
    const auto& bloom = list->volumeData->bloomDataSave;
    if (!bloom->Intensity) // what was stored may lack any part
        bloom->Intensity = Create<InputThreshold>();
    if (!bloom->Scatter)
        bloom->Scatter = Create<SliderScatter>();
    attrCreater->CreateGroupToggleAttr("BLOOM", bloom->Active, {this, [this, bloom](bool isOn) {
                                                                    bloom->Active = isOn;
                                                                    UpdateVolume();
                                                                    CreateAttrs();
                                                                }});
    if (!bloom->Active)
        return;
    attrCreater->CreateRangeFloatAttr("强度", 0, 2, bloom->Intensity->InputValue,
                                      {this, [this, bloom](float value) {
                                           bloom->Intensity->InputValue = value;
                                           // Strength 0 switches off just this part; the bloom
                                           // toggle above stays on.
                                           bloom->Intensity->Active = value > 0;
                                           UpdateVolume();
                                       }});
    attrCreater->CreateRangeFloatAttr("发散度", 0, 2, bloom->Scatter->Value,
                                      {this, [this, bloom](float value) {
                                           bloom->Scatter->Value = value;
                                           bloom->Scatter->Active = value > 0;
                                           UpdateVolume();
                                       }});
}

// -- Looks that the server keeps -------------------------------------------------------------------------------------------

void DECRenderSetMono::AskForPresets() {
    auto came = [this](const Json& reply) {
        // "None" takes place 0, so that a `preset` of 0 means no preset was chosen. The presets of
        // the server follow from 1.
        presetDict = {{"0", "None"}};
        for (const Json& one : reply["scene_setting_list"].Items())
            presetDict.emplace_back(one["scene_setting_id"].AsText(),
                                    one["scene_setting_name"].AsText());
        if (ThisNode().IsActive()) // a hidden panel adds them when it opens
            StartRoutine(AddPresetsLater());
    };
    auto lost = [this](const Json&) { isAsking = false; }; // asked again when it opens
    SharedCall::Ask(PROTOCOLS::sceneSettingList, {}, Callback<Json>(this, came),
                    Callback<Json>(this, lost), Asking::Quiet);
}

void DECRenderSetMono::SetSceneSetting(int index) {
    // The choice counts before its reply is there. If preset 2 is chosen and then 3, the reply for
    // 2 finds another index and is dropped.
    const int before = std::exchange(*preset, index);
    const std::string id = presetDict.at(std::size_t(index)).first;
    // Choosing "None" only forgets the preset; the look stays as it is.
    if (id.empty() || id == "0")
        return;
    // The preset from before counts again, or saving would write one that never came.
    auto refused = [=, this](const Json& refusal) {
        if (index != *preset)
            return;
        SharedCall::SayRefused(refusal);
        *preset = before;
        // Makes the preset row show the restored choice again.
        CreateAttrs();
    };
    auto came = [=, this](const Json& reply) {
        // The look is JSON text inside the JSON reply, so it has to be parsed a second time.
        auto json = Json::Parse(reply["scene_setting_data"].AsText());
        auto look = json ? engine::FromJson<DECRenderSetSaveData>(*json) : nullptr;
        // Text that can't be read, or a look without surroundings or volume, is handled like a
        // refusal. Nothing has been replaced up to here, so the present look stays whole.
        if (!look || !look->envirDataSave || !look->volumeDataSave)
            return refused(reply);
        if (index != *preset)
            return;
        list->envirDataSave = look->envirDataSave;
        list->volumeData = look->volumeDataSave;
        // Kept for SavePreset, which writes it back with the look.
        material_ = look->sceneMatData;
        // AddBloom reads through this part without checking for it, so a preset that lacks it gets
        // a new one.
        if (!list->volumeData->bloomDataSave)
            list->volumeData->bloomDataSave = Create<BloomDataSave>();
        // The editor is told of a named sky separately, as in SetSky.
        if (auto editor = BuildingManager::Current(); editor && Around().skyMatUrl.IsSet())
            editor->ChangeSky(Around().skyMatUrl);
        UpdateEnvironment();
        UpdateVolume();
        CreateAttrs();
    };
    SharedCall::Ask(PROTOCOLS::sceneSettingData, {{"scene_setting_id", id}},
                    Callback<Json>(this, came), {this, refused});
}

void DECRenderSetMono::SavePreset() {
    // The button for this is added only once there are presets, so the place can be looked up.
    // With "None" chosen there is nothing to overwrite, and nothing is sent.
    const std::string id = presetDict.at(std::size_t(*preset)).first;
    if (id.empty() || id == "0")
        return;
    auto look = Create<DECRenderSetSaveData>();
    look->envirDataSave = list->envirDataSave;
    look->volumeDataSave = list->volumeData;
    look->sceneMatData = material_;
    SharedCall::Ask(
        PROTOCOLS::sceneSettingSave,
        {{"scene_setting_id", id}, {"scene_setting_data", engine::ToJson(look).Write()}},
        Callback<Json>([](const Json&) { Toast("保存成功"); }), {&SharedCall::Ignore});
}
