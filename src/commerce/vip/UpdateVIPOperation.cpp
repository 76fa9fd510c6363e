/*
 * Turns one PaymentVIP into the title, the line about its end, the emblem, the growth points and
 * the progress bar. SetData works out the level from the stored level and the end time, and the
 * rest follows from it, so time that has ended looks the same as none. ShowWay is called only for
 * a level above 0 that has a table row, because it reads that row for the start of the bar.
 */
#include "commerce/vip/UpdateVIPOperation.h"

#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/base/Numbers.h"
#include "engine/controls/Progress.h"
#include "engine/controls/ScrollView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ShownDate.h"

#include <algorithm>

DESCRIBE(UpdateVIPOperation, Behaviour,
         FIELDS(m_vipIcon_raw, m_level_text, m_ExpirationTime_text, m_nextGradePt_text,
                m_currentExp_text, m_way, m_prograss_image))

using engine::Label;

void UpdateVIPOperation::SetData(const PaymentStruct::PaymentVIP& vip) {
    const int level = VipFuntion::LevelNow(vip.vip_level, vip.vip_etime);
    const auto* row = CfgManager::Instance().dic_CFG_vantor_VIPLevel.Get(ToText(level));
    const std::string title = level > 0 ? "VIP " + ToText(level) : "VIP";
    // The level is asked first, so an end of -1 says "permanent" only to somebody who has a level;
    // with level 0 the text is that the user is no VIP yet.
    const std::string until = level == 0 ? Translated("你还不是 VIP")
                              : vip.vip_etime == -1
                                  ? Translated("永久有效")
                                  : Translated("有效期至 {0}", {ShownDate(vip.vip_etime)});
    // Scrolls up when something has changed, so that the user sees it.
    if (title != m_level_text->Text() || until != m_ExpirationTime_text->Text())
        ThisNode().GetBelow<engine::ScrollView>()->SetOffset({});
    // The labels get their new texts only after the comparison above, which needs the old ones.
    m_level_text->SetText(title);
    // Without a row, or with a colour that cannot be parsed, the title takes the theme's ink.
    auto colour = row ? Colour::Parse((*row)->vip_color) : std::nullopt;
    m_level_text->SetColour(colour.value_or(engine::Theme::Current().colours["ink"]));
    m_ExpirationTime_text->SetText(until);
    const std::string emblem = row ? std::string((*row)->vip_bg) : "";
    m_vipIcon_raw->ThisNode().SetActive(!emblem.empty());
    PictureLoader::Show(m_vipIcon_raw, emblem, DownType::Texture);
    m_currentExp_text->SetActive(level > 0);
    m_currentExp_text->Find("Label")->Get<Label>()->SetText(
        MainAccountData::MoneyNumShow(vip.vip_growth));
    m_way->SetActive(level > 0 && row);
    // ShowWay reads the row of this level without a check of its own, so this condition must stay.
    if (level > 0 && row)
        ShowWay(level, vip.vip_growth);
}

// The table has a row for each level, from 0 up. At the top the bar is full and has no words.
void UpdateVIPOperation::ShowWay(int level, int growth) {
    const auto& rows = CfgManager::Instance().dic_CFG_vantor_VIPLevel;
    // No row for the next level means that this is the highest one.
    const auto* next = rows.Get(ToText(level + 1));
    m_nextGradePt_text->ThisNode().SetActive(bool(next));
    if (!next)
        return m_prograss_image->SetValue(1);
    const int from = engine::ToInt((*rows.Get(ToText(level)))->vip_growth);
    const int to = engine::ToInt((*next)->vip_growth);
    // The share of the span between two levels: from 100 to 300 with a growth of 150 is 50 / 200,
    // or 0.25. The casts keep the division from being one of whole numbers. If the next level does
    // not ask for more than this one, the bar is full, which also avoids a division by zero.
    m_prograss_image->SetValue(
        to > from ? std::clamp(float(growth - from) / float(to - from), 0.f, 1.f) : 1);
    // In the same example 300 - 150 leaves 150 points to go. Growth beyond the next level's mark
    // shows 0 and not a negative number.
    m_nextGradePt_text->SetText(
        Translated("再有 {0} 点就是 VIP {1}",
                   {MainAccountData::MoneyNumShow(std::max(to - growth, 0)), ToText(level + 1)}));
}
