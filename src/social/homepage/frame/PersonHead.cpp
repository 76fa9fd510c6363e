/*
 * Draws who somebody is from one record, which Show keeps in user_. The tags sheet, the numbers
 * and ShowBlocked read that record later, so Show has to come before them. ShowPlace stands apart
 * and takes its text from the caller. Between two calls of Show, PerFrame changes nothing but the
 * VIP pill, once the VIP time is over.
 */
#include "social/homepage/frame/PersonHead.h"

#include "commerce/vip/VipCells.h"
#include "commerce/vip/VipFuntion.h"
#include "commerce/vip/VipUnitConstant.h"
#include "config/account/Gender.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/homepage/VipFrame.h"
#include "social/homepage/frame/ProfileTags.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/GenderSign.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(PersonHead, Behaviour,
         FIELDS(Head, Frame, NickName, PlaceText, First, Second, Third, Line1, Line2, Kind,
                PlaceIcon, Known, LevelPill, VipPill, Tags, MoreTags, TagSheet, countsLikes),
         METHODS(ShowVip, ShowTags))

static void ShowPill(const Ref<Node>& pill, bool shows, const std::string& text) {
    pill->SetActive(shows);
    pill->Find("Label")->Get<engine::Label>()->SetText(text);
}

void PersonHead::Show(const Shared<JsonUserInfoData>& user) {
    user_ = user;
    PictureLoader::ShowHead(Head, user->avatar, user->user_id);
    // The record keeps its level after the time is over, so the level alone doesn't tell whether
    // somebody is a VIP now.
    bool isVip = VipFuntion::LevelNow(user->vip_level, user->vip_etime) > 0;
    Frame->ThisNode().SetActive(isVip);
    Frame->ThisNode().SetFirstSibling(); // below the sign of who is online
    // Level 0 takes the frame away for those whose time has already ended.
    VipFrame::Show(Frame, isVip ? user->vip_level : 0, user->vip_etime);
    VipFuntion::ChangeNewName(NickName, user->nickname, user->vip_level, user->vip_etime);
    GenderSign::Show(Kind, user->gender);

    LevelPill->SetActive(user->user_level > 0);
    ShowTranslated(LevelPill->Find("Label")->Get<engine::Label>(), "等级{0}",
                   {ToText(user->user_level)});
    auto icons = LevelPill->Find("Icons");
    VipCells::Show(icons, icons->Child(0), VipUnitConstant::GetLevelIcons(user->user_level),
                   [](Node& cell, const std::string& icon) {
                       PictureLoader::Show(cell.Get<engine::Picture>(), icon, DownType::Texture);
                   });
    ShowPill(VipPill, isVip, "VIP " + ToText(user->vip_level));
    PictureLoader::Show(VipPill->Find("Badge")->Get<engine::Picture>(),
                        VipUnitConstant::BadgeOf(ToText(user->vip_level)), DownType::Texture);
    ShowFirstTags();
    ShowCounts();
}

// Their VIP time may end while one looks. Frame and name hear of that by themselves.
void PersonHead::PerFrame() {
    // The check of the pill comes before that of the time, so after hiding it once there is
    // nothing left to reckon until Show brings it back.
    if (user_ && VipPill->IsSwitchedOn() &&
        VipFuntion::LevelNow(user_->vip_level, user_->vip_etime) == 0)
        VipPill->SetActive(false);
}

// Nobody else has to read that somebody has none. One's own lead to where that can be changed.
void PersonHead::ShowCounts() {
    const bool isOwn = user_->user_id == OwnId();
    bool isFirst = true;
    for (auto [line, node, count] :
         {std::tuple{Ref<Node>(), First, countsLikes ? user_->zan_num : user_->circle_num},
          {Line1, Second, user_->follow_num},
          {Line2, Third, user_->fans_num}}) {
        // A negative count is not 0, so it shows to everybody, as a dash.
        const bool shows = count != 0 || isOwn;
        const bool areLikes = countsLikes && node == First; // shortened, as further down
        node->Find("Count")->Get<engine::Label>()->SetText(
            count < 0  ? "–"
            : areLikes ? ConstantUtils::SetLargeNumber(count)
                       : ToText(count));
        node->SetActive(shows);
        // A line parts a number from a shown one before it. With counts 0, 5 and 7 on somebody
        // else's page, First and Line1 are hidden, Second leads, and Line2 stands before Third.
        if (line)
            line->SetActive(shows && !isFirst);
        isFirst = isFirst && !shows;
    }
    // isFirst is still true here if no number showed; then the whole row goes.
    First->Parent()->SetActive(!isFirst);
}

void PersonHead::ShowFirstTags() {
    auto names = ProfileTags::NamesOf(user_->tags);
    const auto& pills = Tags->Children();
    for (std::size_t i = 0; i < pills.size(); ++i)
        ShowPill(Ref(pills[i]), i < names.size(), i < names.size() ? Translated(names[i]) : "");
    // Seven tags and four pills give "+3". With three tags this is -1: the fourth pill and
    // MoreTags are both hidden. Both sizes become int first, as an unsigned difference would wrap
    // round to a huge number.
    int more = int(names.size()) - int(pills.size());
    ShowPill(MoreTags, more > 0, "+" + ToText(more));
}

void PersonHead::ShowPlace(const std::string& text, Way way) {
    PlaceIcon->SetActive(way == Way::ToRoom);
    PlaceText->SetText(text);
    PlaceText->SetColour(
        engine::Theme::Current().colours[way == Way::ToRoom ? "second_text" : "ink_soft"]);
}

void PersonHead::ShowVip() { SendMessage(GameCustomEvent::PayMoneyViewPage, 3); }
void PersonHead::ShowTags() {
    // Own page first, whatever the gender; for others, each gender but Man gets the female title.
    TagSheet->Show(user_->user_id == OwnId()      ? "我的标签"
                   : user_->gender == Gender::Man ? "他的标签"
                                                  : "她的标签",
                   user_->tags);
}

void PersonHead::ShowBlocked(bool isBlocked) {
    Known->SetActive(!isBlocked);
    // The sign sits at the head, which stays when Known goes, so it has to be hidden by itself.
    // Unblocking brings it back only if the record says they are online.
    Head->ThisNode().Find("Online")->SetActive(!isBlocked && user_->online == 1);
}
