/*
 * Fills two blocks with VIP powers: one from the table row of the user's current level, one from
 * that row's list of what the next level adds. SetData picks the row, ShowBlock turns a list of
 * ids into rows, and VipCells makes or reuses a cell for each of them. The UpdateVIPItem in a cell
 * draws its power as a picture, text and level hint, and keeps the power so that a later click can
 * explain it.
 */
#include "commerce/vip/UpdataVIPMIDUIOperation.h"

#include "commerce/vip/VIPPopWindowController.h"
#include "commerce/vip/VipCells.h"
#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/base/Numbers.h"
#include "engine/layout/GridLayout.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "social/homepage/RoleAvatar.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>

DESCRIBE(UpdataVIPMIDUIOperation, Behaviour,
         FIELDS(m_myPrerogative_Parent, m_updataPrerogative_Parent, itemPrefab))
DESCRIBE(UpdateVIPItem, Behaviour,
         FIELDS(Cell, m_icon_raw, Bubble, Face, Own, m_descript_text, m_vipGetText_text),
         METHODS(ClickEvent))

using Kind = VIPConfigTableConventionType;

// The row of level 0 has what VIPs get.
void UpdataVIPMIDUIOperation::SetData(const PaymentStruct::PaymentVIP& vip) {
    // Level 0 when the time has ended: a stored level 3 with an end in the past shows the row of
    // level 0 again.
    const int level = VipFuntion::LevelNow(vip.vip_level, vip.vip_etime);
    const auto* row = CfgManager::Instance().dic_CFG_vantor_VIPLevel.Get(ToText(level));
    ShowBlock(m_myPrerogative_Parent, Translated(level > 0 ? "你拥有的" : "你会得到"),
              row ? (*row)->vip_power : "", level > 0);
    // At level 0 the list stays empty, which hides this block; the first one then already shows
    // what is to be had.
    ShowBlock(m_updataPrerogative_Parent, Translated("VIP {0} 还有", {ToText(level + 1)}),
              row && level > 0 ? (*row)->vip_power_next : "", true);
}

void UpdataVIPMIDUIOperation::ShowBlock(const Ref<Node>& block, const std::string& title,
                                        const std::string& powers, bool isvip) {
    // PowersOf leaves out ids that have no row, so a list of nothing but unknown ids hides the
    // block just as an empty one does.
    auto rows = VipUnitConstant::PowersOf(powers);
    block->SetActive(!rows.empty());
    block->Find("Title")->Get<engine::Label>()->SetText(title);
    // Others also read from which level on they would have it.
    block->Find("gird")->Get<engine::GridLayout>()->SetCellSize({0, isvip ? 250.f : 290.f});
    // The lambda may capture by reference, since Show calls it only while it runs and does not
    // keep it.
    VipCells::Show(block->Find("gird"), itemPrefab, rows, [&](Node& cell, const auto& power) {
        cell.Get<UpdateVIPItem>()->SetData(power, isvip);
    });
}

// -- One of them ------------------------------------------------------------------------------------------------------

void UpdateVIPItem::SetData(const VipUnitConstant::Power& power, bool isvip) {
    // Has to be set before ShowThing, which reads the power from this field. Cells are used again
    // for other powers, so each call sets the texts, the fill and the switches anew.
    itemData = power;
    ShowTranslated(m_descript_text, power->power_name);
    m_vipGetText_text->ThisNode().SetActive(!isvip);
    m_vipGetText_text->SetText(Translated("VIP {0} 起", {power->open_level}));
    Cell->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(power->id)));
    ShowThing();
}

// Switches on one of four pictures by the kind of the power, then fills just that one. Bubble
// serves two kinds: as a chat bubble with text, and as a plain area in the colour of a barrage.
void UpdateVIPItem::ShowThing() {
    const auto& user = *MainAccountData::Instance()->userBase;
    const auto kind = VipUnitConstant::KindOf(itemData->power_type);
    // The look is that of the level at which the power opens, or of the user's own if that is
    // higher: a power from level 5 is shown as 5 to a user of level 2, but as 7 to one of level 7.
    const int level = std::max(engine::ToInt(itemData->open_level), user.vip_level);
    Own->SetActive(kind == Kind::ColorfulNickName);
    Bubble->ThisNode().SetActive(kind == Kind::ChatBubble || kind == Kind::ColorfulBarrage);
    Face->ThisNode().SetActive(kind == Kind::ExclusiveFrame);
    // The plain icon is for the kinds that have no picture of their own. This has to follow the
    // three lines above, as it reads the switches they set.
    m_icon_raw->ThisNode().SetActive(!Own->IsSwitchedOn() && !Bubble->ThisNode().IsSwitchedOn() &&
                                     !Face->ThisNode().IsSwitchedOn());
    if (kind == Kind::ColorfulNickName) {
        // The end of -1 keeps the letters moving whatever time the user has left, because this is
        // only a sample.
        VipFuntion::ChangeNewName(Own->GetBelow<engine::Label>(), user.nickname, level, -1);
    } else if (kind == Kind::ChatBubble) {
        VipFuntion::ChangeChat(-1, level, Bubble->ThisNode().GetBelow<engine::Label>(), Bubble);
    } else if (kind == Kind::ColorfulBarrage) {
        // Only the first part of the comma list is read as the colour; if it cannot be parsed, the
        // bubble is white.
        auto colour = Colour::Parse(engine::Split(itemData->power_extend, ",").front());
        Bubble->SetFill(colour.value_or(Colour::White));
    } else if (kind == Kind::ExclusiveFrame) {
        PictureLoader::ShowHead(Face, user.avatar);
        PictureLoader::Show(Face->ThisNode().Find("Frame")->Get<engine::Picture>(),
                            RoleAvatar::GetUrl(level), DownType::Texture);
    } else {
        PictureLoader::Show(m_icon_raw, itemData->power_icon, DownType::Texture);
    }
}

// A cell that was never filled has no power, and a click on it does nothing.
void UpdateVIPItem::ClickEvent() {
    if (itemData)
        VIPPopWindowController::Explain(itemData);
}
