/*
 * Judges VIP time by the server's clock, and dresses names, plates and chat bubbles by level.
 * LevelNow, ChangeNewName and ChangeChat ask IsValid themselves, while ChangeName goes by the
 * level alone, so its caller has to check the time. Own and Learn belong together: take Own before
 * a request, and pass it to Learn with the answer.
 */
#include "commerce/vip/VipFuntion.h"

#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/MovingLetters.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"

bool VipFuntion::IsValid(int endTime) {
    // The last second still counts: an end of 1000 is valid at 1000 and over at 1001. The test for
    // -1 is needed, as that number would otherwise lie far in the past.
    return endTime == -1 || endTime >= MainAccountData::Instance()->ServerTime();
}

int VipFuntion::LevelNow(int level, int endTime) {
    return IsValid(endTime) ? std::max(level, 0) : 0;
}

VipFuntion::Time VipFuntion::Own() {
    const auto& own = *MainAccountData::Instance()->userBase;
    return {own.vip_level, own.vip_etime};
}

void VipFuntion::Learn(const Time& told, int growth, const Time& before) {
    auto& own = *MainAccountData::Instance()->userBase;
    // An answer counts only if it tells of running VIP time, differs from what was known, and
    // nothing has changed since the request. If {1, 1000} was known when asking and a purchase has
    // made it {2, 2000} meanwhile, an answer of {1, 1500} is dropped. Growth never goes down here.
    if (LevelNow(told.level, told.end) > 0 && told != before && before == Own())
        own.UpdataVIPInfo(told.level, told.end, std::max(growth, own.vip_growth));
}

// One for two levels.
void VipFuntion::ChangeName(int level, const Ref<engine::Label>& name,
                            const Ref<engine::Picture>& plate) {
    constexpr std::array plates = {"mood_peach", "mood_mint", "mood_sky", "mood_lilac",
                                   "mood_lemon"};
    // Levels outside 1 to 10 leave the name and the plate as they are.
    if (!name || !plate || level < 1 || level > int(plates.size()) * 2)
        return;
    // Levels 1 and 2 give index 0, 3 and 4 give 1, and 9 and 10 give 4, the last plate.
    plate->SetFill(engine::Fill::Named(plates[std::size_t(level - 1) / 2]));
    name->SetColour(engine::Theme::Current().colours["ink"]);
}

// The colours of levels are for white cards; on dark ground they are lighter.
static engine::MovingLetters::Look LookOf(int level, Colour own, Colour plain) {
    // The ground is judged by the label's plain colour: bright text, by its weighted brightness,
    // must stand on something dark. White gives 1 and counts as on dark, black gives 0.
    bool isOnDark = 0.3f * plain.r + 0.59f * plain.g + 0.11f * plain.b > 0.6f;
    return {.colour = isOnDark ? engine::Mix(own, Colour::White, 0.6f) : own,
            .shine = isOnDark ? Colour::White : engine::Theme::Current().colours["coin"],
            .hop = 0.08f + 0.014f * float(std::min(level, 10))};
}

void VipFuntion::ChangeNewName(const Ref<engine::Label>& text, const std::string& content,
                               int level, int endTime) {
    text->SetText(engine::PeersText(content));
    const auto* row = CfgManager::Instance().dic_CFG_vantor_VIPLevel.Get(ToText(level));
    auto own = row && level > 0 ? Colour::Parse((*row)->vip_color) : std::nullopt;
    // Labels may be used again for somebody else, so letters still moving from before are stopped
    // here.
    if (!own || !IsValid(endTime))
        return engine::MovingLetters::End(text);
    // The added second matches IsValid: with an end of 1000 at 990 the letters move for 11
    // seconds, through the last valid one.
    double left = endTime == -1 ? engine::MovingLetters::Always
                                : endTime - double(MainAccountData::Instance()->ServerTime()) + 1;
    engine::MovingLetters::Begin(text, LookOf(level, *own, text->Colour()), left);
}

void VipFuntion::ChangeChat(int endTime, int level, const Ref<engine::Label>& text,
                            const Ref<engine::Picture>& bubble) {
    if (!IsValid(endTime) || level < 1 || level > 10)
        return;
    // Levels 1 to 4 are sky, 5 to 9 night with light text, and 10 is lemon with ink again.
    bool isDark = level >= 5 && level < 10;
    bubble->SetFill(engine::Fill::Named(level < 5 ? "mood_sky"
                                        : isDark  ? "night gradient"
                                                  : "mood_lemon"));
    text->SetColour(engine::Theme::Current().colours[isDark ? "on_night" : "ink"]);
}
