/*
 * Puts a seed in the room by chance and lets the user claim it. InitObject decides whether it is
 * there on this visit; Play sends a signed request, and the server's answer either hides the seed
 * or makes it ready for another tap. isenableClick keeps it to one request at a time.
 */
#include "inventory/garden/SeedBinderComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(SeedBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(SeedSaveData, ComponentData, FIELDS(seedID, prob))
}

bool SeedBinderComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    if (!saved.box || !saved.icon || !settings ||
        !CfgManager::Instance().dic_CFG_Vantor_Seed.contains(settings->seedID))
        return false;
    constexpr int percent = 100;
    // At prob 30 a roll of 29 keeps the seed and 30 hides it. The whole element is switched off,
    // as returning false alone would leave its model lying there.
    if (GameTool::Random(0, percent) >= settings->prob) {
        saved.element->ThisNode().SetActive(false);
        return false;
    }
    return PAEditorComponentExtension::InitObject<SeedBinderComponent>(ComponentClass::SeedSave,
                                                                       saved);
}

void SeedBinderComponent::Play() {
    EnterClickTriggerExit(); // the next tap asks again
    // Opened again only by a refusal; after a find the seed is gone from view.
    if (!std::exchange(isenableClick, false))
        return;
    // Made once, since the text that is signed has to be the same as the one sent.
    const std::string time = ToText((long long)MainAccountData::Instance()->ServerTime());
    WebHttp(time, ConstantUtils::Md5Encrypt(std::string(data->seedID) + "#" + time +
                                            AppSettings::Get("finds_salt")));
}

void SeedBinderComponent::WebHttp(const std::string& time, const std::string& sign) {
    auto found = [this](const Json&) {
        // The table may lack the row by then; the message then goes without a name.
        const auto* row = CfgManager::Instance().dic_CFG_Vantor_Seed.Get(data->seedID);
        Toast(Format("{0} {1} {2}", Translated("获得"),
                     Translated(row ? std::string((*row)->seed_name) : ""), Translated("种子")),
              1.5f);
        ThisNode().SetActive(false);
    };
    auto refused = [this](const Json& refusal) {
        isenableClick = true;
        SharedCall::SayRefused(refusal);
    };
    SharedCall::Ask(PROTOCOLS::findRoomSeed,
                    {{"seed_id", data->seedID}, {"time", time}, {"sign", sign}},
                    Callback<Json>(this, found), {this, refused});
}
