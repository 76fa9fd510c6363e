/*
 * Keeps one fixed entry for each role, with its texts, picture and mood. Of picks the entry by
 * identity, and ShowPicture draws it. The entries are static, so a reference from Of stays valid
 * after the call.
 */
#include "games/werewolf/views/LRSRole.h"

#include "engine/ui/Picture.h"
#include "engine/ui/SpriteAtlas.h"
#include "util/ConstantUtils.h"

const LRSRole& LRSRole::Of(eLRSIdentity identity) {
    constexpr const char* AgainstWolves = "目标:消灭所有狼人";
    // The entry nobody keeps the empty default name, and by that IsKnown tells it from the others.
    static const LRSRole nobody,
        wolf{"狼人", "tiplangren", "每晚可以指定击杀一名玩家", "目标:消灭所有神职", "mood_sky"},
        witch{"女巫", "tipnvwu", "拥有一瓶毒药和一瓶解药", AgainstWolves, "mood_rose"},
        seer{"预言家", "tipyuyanjia", "每天晚上验证一名玩家身份", AgainstWolves, "mood_lilac"},
        hunter{"猎人", "tiplieren", "死亡后可以指定带走一名玩家", AgainstWolves, "mood_lemon"},
        fool{"白痴", "tipbaici", "被放逐后放弃投票能力留在场上", AgainstWolves, "mood_mint"},
        villager{"平民", "tippinmin", "无特殊技能", "目标:守护神职,消灭所有狼人", "mood_peach"};
    switch (identity) {
    case eLRSIdentity::Wolf: return wolf;
    case eLRSIdentity::Witch_nvwu: return witch;
    case eLRSIdentity::Prophet_yuyanjia: return seer;
    case eLRSIdentity::Hunter: return hunter;
    case eLRSIdentity::Idiot_baici: return fool;
    case eLRSIdentity::Civilian_pinmin: return villager;
    default: return nobody;
    }
}

void LRSRole::ShowPicture(const Node& place) const {
    // The mood is filled in even if the atlas or the role is lacking; then only the sprite stays
    // empty.
    place.Get<engine::Picture>()->SetFill(mood);
    auto pictures = ConstantUtils::LoadSpriteAtlas("UISpriteAtlas/lrs");
    place.Find("Thing")->Get<engine::Picture>()->SetSprite(
        pictures && IsKnown() ? pictures->GetSprite(picture) : nullptr);
}
