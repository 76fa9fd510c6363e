/*
 * Looks up what VIP levels give and which icons belong to levels, all from the config tables.
 * PowersOf and KindOf turn the tables' texts into rows and kinds that the VIP page and its dialogs
 * work with. GetLevelIcons takes the tiers from LevelFunc and finds a picture for each. Nothing is
 * kept here between calls.
 */
#include "commerce/vip/VipUnitConstant.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/tables/CfgManager.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/MovingPicture.h"
#include "engine/ui/Picture.h"

#include <algorithm>

// Keeps the order of the list and any repeated id: "3,1,3" gives three entries if both rows exist.
List<VipUnitConstant::Power> VipUnitConstant::PowersOf(const std::string& ids) {
    List<Power> powers;
    for (const std::string& id : engine::Split(ids, ","))
        if (const auto* row = CfgManager::Instance().dic_CFG_vantor_VIP_Prerogative.Get(id))
            powers.push_back(*row);
    return powers;
}

VIPConfigTableConventionType VipUnitConstant::KindOf(const std::string& type) {
    using Kind = VIPConfigTableConventionType;
    // Compares texts, not numbers: "11" is ColorfulNickName, but "011" or an empty type is
    // Default. The loop ends at ColorfulBarrage, so a kind added behind it is found only if this
    // bound moves too.
    for (int kind = 0; kind <= int(Kind::ColorfulBarrage); ++kind)
        if (ToText(kind) == type)
            return Kind(kind);
    return Kind::Default;
}

std::vector<int> VipUnitConstant::LevelFunc(int grade) {
    std::vector<int> tiers;
    // Reads the grade in base 4, lowest digit first, and puts each tier in front of the earlier
    // ones. For 7 the rest is 3, giving {1, 1, 1}; then 7 / 4 is 1, giving {2, 1, 1, 1}. A grade
    // of 0 or less gives no icons.
    for (int tier = 1; grade > 0; ++tier, grade /= 4)
        tiers.insert(tiers.begin(), std::size_t(grade % 4), tier);
    return tiers;
}

std::vector<std::string> VipUnitConstant::GetLevelIcons(int grade) {
    std::vector<std::string> icons;
    // A tier without a row is skipped, so there can be fewer icons than tiers.
    for (int tier : LevelFunc(grade))
        if (const auto* row = CfgManager::Instance().dic_CFG_Vantor_User_Level.Get(ToText(tier)))
            icons.push_back((*row)->level_icon);
    return icons;
}

std::string VipUnitConstant::BadgeOf(const std::string& vipLevel) {
    // Searches by the vip_level column and not by the key of the row, hence the loop.
    for (const auto& [id, row] : CfgManager::Instance().dic_CFG_vantor_VIPLevel)
        if (row->vip_level == vipLevel)
            return row->vip_icon;
    return "";
}

void VipUnitConstant::GetVIPBubble(int index, const Callback<Ref<engine::Texture>>& done) {
    Power highest;
    for (const auto& [id, row] : CfgManager::Instance().dic_CFG_vantor_VIP_Prerogative)
        if (KindOf(row->power_type) == VIPConfigTableConventionType::ChatBubble &&
            (!highest || std::string(row->open_level) >= std::string(highest->open_level)))
            highest = row;
    auto names = highest ? engine::Split(highest->power_extend, ",") : std::vector<std::string>();
    if (names.size() != 2 || index < 0 || index > 1 || names[std::size_t(index)].empty())
        return;
    const std::string name = names[std::size_t(index)];
    // The lambda copies the name and the callback, as the download may end after this function has
    // returned. The callback is called only when the picture is there.
    DownLoadController::GetInstance()->TextureDown(
        name, Callback<bool>([=](bool isThere) {
            if (isThere)
                done(ResourceManager::GetInstance()->LoadTexture2D(name));
        }),
        DownType::Texture);
}

void VipUnitConstant::VIPHEADICONAddShader(const Ref<engine::Picture>& frame) {
    // GetOrAdd keeps a second call for the same frame from adding a second MovingPicture.
    if (frame)
        frame->ThisNode().GetOrAdd<engine::MovingPicture>();
}
