/*
 * Fills a compact page about one person from the record that the controller fetches. OnShow
 * empties the page and asks; OnUser then fills the stage, the top row, the numbers and the
 * sections in one go, or Failed appears instead. From then on the toggles switch the group in
 * Sections, and the buttons tell the controller whom the page shows.
 */
#include "social/homepage/compact/UIFriendsHomePage.h"

#include "avatar/stage/AvatarStage.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/friends/PersonRow.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "util/DotBetween.h"

DESCRIBE(UIFriendsHomePage, Behaviour,
         FIELDS(Stage, Top, Likes, Fans, Follows, Tabs, Known, Failed, Sections),
         METHODS(OnShow, Btn_BackBtn, Btn_fensi, Btn_guanzhu))

using Label = HomePageInfoLableType;

static constexpr std::pair<const char*, Label> tabs[] = {
    {"About", Label::About},     {"Rooms", Label::Scenario},  {"Shows", Label::Shows},
    {"Clothes", Label::Clothes}, {"Actions", Label::Actions}, {"Posts", Label::Dynamic}};

static Ref<FriendsHomePageController> Pages() { return FriendsHomePageController::GetInstance(); }

// An age of 0 or less counts as not told and gives an empty text, not "0".
static std::string AgeAndCity(const JsonUserInfoData& user) {
    return DotBetween(user.age > 0 ? Translated("{0}岁", {ToText(user.age)}) : "", user.city);
}

void UIFriendsHomePage::Created() {
    for (auto [name, label] : tabs) {
        auto choose = [this, label](bool isOn) {
            // The toggle being left reports too, with false; only the one switched on may choose
            // the group.
            if (isOn)
                Sections->LableTypeClickFun(label);
        };
        Tabs->Find(name)->Get<engine::Toggle>()->changed.Add({this, choose});
    }
}

void UIFriendsHomePage::OnShow() {
    isShown_ = true;
    Failed->SetActive(false);
    Known->SetActive(false); // hides who was here before
    Stage->Clear();
    Pages()->SetUserInfo({this, &UIFriendsHomePage::OnUser},
                         {this, [this] { Failed->SetActive(true); }});
}
void UIFriendsHomePage::OnHide() {
    isShown_ = false;
    Stage->Clear();
}

void UIFriendsHomePage::OnUser(const Shared<JsonUserInfoData>& user) {
    // The answer may come after OnHide, and would put an avatar back on the stage that was just
    // cleared.
    if (!isShown_)
        return;
    uid_ = user->user_id;
    Known->SetActive(true);
    if (user->mould && !user->mould->mould_wear.empty())
        Stage->Show(uid_, user->mould->mould_gender, user->mould->mould_wear);
    Top->Show({.id = uid_,
               .name = user->nickname,
               .avatar = user->avatar,
               .more = AgeAndCity(*user),
               .gender = user->gender,
               .isOnline = user->online == 1,
               .follow = user->follow,
               .canChat = true});
    Likes->SetText(ToText(user->zan_num));
    Fans->SetText(ToText(user->fans_num));
    Follows->SetText(ToText(user->follow_num));
    // Marks the first tab without running its listener, which would ask Sections for a group
    // before ShowFor has told it about this person.
    Tabs->Find("About")->Get<engine::Toggle>()->SetOnSilently(true);
    Sections->ShowFor(uid_, user);
}

void UIFriendsHomePage::Btn_BackBtn() { Pages()->ClosePageUI(); }
void UIFriendsHomePage::Btn_fensi() { Pages()->OpenFanAndFollow(true, uid_); }
void UIFriendsHomePage::Btn_guanzhu() { Pages()->OpenFanAndFollow(false, uid_); }
