/*
 * Carries the user's stored graphics settings to the engine and keeps a list of presets for
 * measuring. Init reads the presets, then ties each setting in its table to a method that applies
 * it; on a start with stored settings it also calls these methods once. Without stored ones
 * CheckPhone picks first values by the device's memory. Presets go their own way through
 * SetQuality, which doesn't write the user's settings.
 */
#include "scene/quality/QualityManager.h"

#include "core/events/MessageTypes.h"
#include "engine/animation/SpringBones.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Quality.h"
#include "engine/files/Content.h"
#include "engine/files/Preferences.h"
#include "media/CustomResolutionAdapter.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "scene/light/SceneVolume.h"
#include "util/CustomUtils.h"

DESCRIBE(PostEffectQualityConfigData, Record, FIELDS(all, Bloom, HBao))
DESCRIBE(QualityConfigData, Record,
         FIELDS(id, name, peopleShadow, sceneShadow, furnitureob, effecton, terrain,
                secondaryMotion, clothSimulation, post_effect))
DESCRIBE(QualityManager, CSingletion<QualityManager>)

using brask::opt::CustomResolutionAdapter;
using enum ESystemSetting;

// -- The user's settings -----------------------------------------------------------------------------------------

void QualityManager::Init() {
    // A filled list shows that Init has run. A second run would append the presets again and
    // register each listener twice.
    if (!mConfigList.empty()) // it lives on when the client starts anew
        return;
    auto text = engine::Content::Read("DataTable/quality.json");
    // A failed read becomes a failed parse, so one branch reports both. Init then goes on without
    // presets, and the settings still work.
    auto rows = text ? Json::Parse(*text) : engine::Failure(text.error());
    if (!rows)
        Log::Error("the graphics presets can't be read: " + rows.error());
    else
        for (const Json& row : rows->Items())
            mConfigList.push_back(engine::FromJson<QualityConfigData>(row));

    // Asked before CheckPhone, which stores settings itself.
    bool isKnown = CustomUtils::HasSetting();
    // Effects and shadows share a method, as ChangeCamera ignores the value it gets and reads both
    // settings anew.
    const std::pair<ESystemSetting, void (QualityManager::*)(int)> changes[] = {
        {Quality, &QualityManager::ChangeQuality},
        {Qesolution, &QualityManager::ChangeResolution},
        {Reprocess, &QualityManager::ChangeCamera},
        {Shadow, &QualityManager::ChangeCamera},
        {ZhenLink, &QualityManager::ChangeFrameLimit},
        {ViewLink, &QualityManager::ChangeViewDis}};
    for (const auto& [setting, change] : changes) {
        Watcher::On<int>(CustomUtils::ESettingName(setting), {this, change});
        if (isKnown)
            (this->*change)(CustomUtils::GetESetting(setting));
    }
    if (!isKnown)
        CheckPhone();
}

// The first start. Shadows and effects are on at their level 1 alone.
void QualityManager::CheckPhone() {
    int memory = engine::Device::Memory(); // less than what is written on the phone's box
    // For example, 3800 gives level 0, 4096 and 6999 give 1, and 7000 gives 2.
    int level = memory < 4096 ? 0 : memory < 7000 ? 1 : 2;
    CustomUtils::SetInitSetting(level);
    CustomUtils::SetESetting(ViewLink, level); // the chosen preset on the graphics page
    // At level 0 effects would cost time for hardly anything.
    CustomUtils::SetESetting(Reprocess, 1);
    if (level == 0)
        return;
    // Levels 1 and 2 get the same here: shadows on, and the frame limit's level 1, which is 60.
    CustomUtils::SetESetting(Shadow, 1);
    CustomUtils::SetESetting(ZhenLink, 1);
}

void QualityManager::Choose(int level) {
    for (ESystemSetting setting : {Quality, Texture, Material, Qesolution, ViewLink, ZhenLink})
        CustomUtils::SetESetting(setting, level);
    // Shadows are only on or off, and Apply takes nothing but 1 as on, so level 2 is stored as 1.
    CustomUtils::SetESetting(Shadow, std::min(level, 1));
}

void QualityManager::ChangeQuality(int level) {
    // The level is set before the message goes out, so that listeners already read the new one.
    engine::Quality::Now().SetLevel(level);
    Watcher::Dispatch(MessageTypes::SetQualityLevel);
}

void QualityManager::ChangeResolution(int level) { CustomResolutionAdapter::SetResolution(level); }

void QualityManager::ChangeCamera(int) {
    // Before there is a player's camera nothing happens; one made later gets its values through
    // Apply.
    if (const auto& rig = CameraController::GetInstance()->GetPlayerCamera())
        Apply(*rig->GetCamera());
}

void QualityManager::Apply(engine::Camera& camera) const {
    // A setting that was never stored counts as on; a stored one is on only at 1.
    auto isOn = [](ESystemSetting setting) {
        return !engine::Preferences::Default().Has(CustomUtils::ESettingName(setting)) ||
               CustomUtils::GetESetting(setting) == 1;
    };
    camera.hasEffects = isOn(Reprocess);
    camera.hasShadows = isOn(Shadow);
}

void QualityManager::ChangeFrameLimit(int level) {
    // Levels 0, 1 and 2 give 30, 60 and -1. Other values leave the rate as it is.
    if (level >= 0 && level <= 2)
        engine::Clock::SetTargetRate(level == 0 ? 30 : level == 1 ? 60 : -1);
}

void QualityManager::ChangeViewDis(int level) {
    // Levels 0, 1 and 2 give 0.7, 0.85 and 1.
    engine::Quality::Now().detail = float(level) * 0.15f + 0.7f;
}

// -- For those who measure -----------------------------------------------------------------------------------------

void QualityManager::SetQuality(int id) {
    // Before the first choice there is no current preset, hence the check for null.
    if (mCurConfig && mCurConfig->id == id)
        return Log::Info("正是当前配置");
    auto found = std::ranges::find_if(mConfigList, [=](const auto& row) { return row->id == id; });
    // An unknown id leaves the current preset in force, as nothing has been changed yet.
    if (found == mConfigList.end())
        return Log::Info("未找到对应配置");
    mCurConfig = *found;
    Log::Info("修改配置为 : " + ToText(id));
    engine::Quality::Now().SetLevel(id);
    SceneVolume::GetInstance()->CloseVolume(mCurConfig->post_effect->all == 1);
    // A preset above 2 keeps the resolution it finds: 4 chosen after 1 runs at the resolution of
    // 1. Measurements of such presets thus depend on the one before.
    if (id <= 2)
        ChangeResolution(id);
}

List<Ref<RoleBase>> QualityManager::GetRoles() const {
    List<Ref<RoleBase>> roles;
    if (const auto& own = OwnPlayer())
        roles.push_back(own);
    // Empty entries are left out, so callers may use each result unchecked, as SetSecondaryMotion
    // does.
    for (const auto& [id, avatar] : AiController::GetInstance()->All())
        if (avatar)
            roles.push_back(avatar);
    return roles;
}

void QualityManager::SetSecondaryMotion(bool on) {
    // Reaches the avatars that are there now; one that comes later isn't changed by this call.
    for (const auto& role : GetRoles())
        for (const auto& bones : role->ThisNode().GetAllBelow<engine::SpringBones>())
            bones->SetEnabled(on);
}
