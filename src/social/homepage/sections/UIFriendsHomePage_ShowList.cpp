/*
 * Builds the sections of the chosen tab from templates and shows them from the top down.
 * LableTypeClickFun destroys the old group and calls CreateItem for each name; a section with a
 * UIHomePageItemBase starts hidden and answers through a callback, one without counts as showing
 * at once. An answer changes a State in sections_ and runs ShowReady, which uncovers sections only
 * as far as the first that still waits. ShowFor must set the user before a tab is built, since
 * sections look up UserId here.
 */
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"

#include "commerce/shop/GoodBase.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/LayoutSize.h"
#include "engine/layout/RowLayout.h"
#include "engine/templates/Template.h"
#include "engine/ui/Rectangle.h"
#include "social/homepage/frame/PersonPage.h"
#include "social/homepage/sections/UIHomePageItemBase.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UIFriendsHomePage_ShowList, Behaviour, FIELDS(headHeight, Waiting))
DESCRIBE(UIHomePageItemBase, Behaviour)

using Label = HomePageInfoLableType;

// From the top.
static const std::vector<std::string>& SectionsOf(Label type) {
    // Each string becomes a template path through TemplateOf: About gives UI/FriendsHomePage/About
    // unless a subclass overrides it.
    static const std::map<Label, std::vector<std::string>> sections{
        {Label::About, {"About", "CreatorShop", "Recommend"}},
        {Label::Concern, {"Concerm"}},
        {Label::Fans, {"Fan"}},
        {Label::Dynamic, {"Dynamic"}},
        {Label::Scenario, {"Scenario"}},
        {Label::Shows, {"Shows"}},
        {Label::Clothes, {"Clothes"}},
        {Label::Actions, {"Actions"}}};
    static const std::vector<std::string> none;
    auto found = sections.find(type);
    return found == sections.end() ? none : found->second;
}

void UIFriendsHomePage_ShowList::OnShow(const Ref<PersonPage>& page) {
    ShowFor(page->uid, page->mJsonUserInfoData);
}

void UIFriendsHomePage_ShowList::ShowFor(const std::string& userId,
                                         const Shared<JsonUserInfoData>& person) {
    userId_ = userId;
    person_ = person;
    LableTypeClickFun(Label::About);
}

void UIFriendsHomePage_ShowList::Renew(const Shared<JsonUserInfoData>& person) {
    person_ = person;
    for (const Section& section : sections_)
        if (auto item = section.node->Get<UIHomePageItemBase>())
            item->ShowPerson(*person);
}

// The sections are made anew each time, so that nothing old shows and no late answer finds them.
void UIFriendsHomePage_ShowList::LableTypeClickFun(Label type) {
    const auto& names = SectionsOf(type);
    if (names.empty())
        return;
    // Comes first, while the old sections still give the column its height: clearing them before
    // would change the very positions it measures.
    KeepTabsInPlace();
    ClearOtherItem();
    for (const std::string& name : names)
        CreateItem(name);
    Waiting->SetLastSibling();
    // Needed although each answer calls it too: a tab whose sections have no UIHomePageItemBase
    // gets no answer, and Waiting would stay as it was.
    ShowReady();
}

std::string UIFriendsHomePage_ShowList::TemplateOf(const std::string& section) const {
    return "UI/FriendsHomePage/" + section;
}

void UIFriendsHomePage_ShowList::ClearOtherItem() {
    for (const Section& section : std::exchange(sections_, {})) {
        section.node->SetActive(false);
        Destroy(section.node);
    }
}

void UIFriendsHomePage_ShowList::CreateItem(const std::string& name) {
    auto node = engine::BuildTemplate(TemplateOf(name), Ref<Node>(&ThisNode()));
    node->GetOrAdd<engine::LayoutSize>()->SetFlexible({1, 0});
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(node);
    auto section = node->Get<UIHomePageItemBase>();
    // The entry must exist before OnShow runs: the base class answers inside that call, and ready
    // looks its section up by node.
    sections_.push_back({node, section ? State::Waiting : State::Shows});
    if (!section)
        return;
    node->SetActive(false);
    auto ready = [this, node](bool shows) {
        for (Section& one : sections_)
            if (one.node == node)
                one.state = shows ? State::Shows : State::HasNothing;
        ShowReady();
    };
    section->OnShow(Ref(this), {this, ready});
}

// Whatever order they answer in, none pushes another one down that shows already.
void UIFriendsHomePage_ShowList::ShowReady() {
    // If About waits while CreatorShop is ready, next is About and neither shows. Once About
    // answers that it has nothing, CreatorShop appears, and the sign stays on until Recommend has
    // answered.
    const auto next = std::ranges::find(sections_, State::Waiting, &Section::state);
    for (auto section = sections_.begin(); section != next; ++section)
        section->node->SetActive(section->state == State::Shows);
    Waiting->SetActive(next != sections_.end());
}

// While the page is pulled up its tabs stay where they are, however short the next group is, which begins below them.
void UIFriendsHomePage_ShowList::KeepTabsInPlace() {
    auto scroll = ThisNode().GetAbove<engine::ScrollView>();
    if (!scroll || !scroll->viewport)
        return;
    const Rect view = scroll->viewport->Rectangle().Area();
    auto column = ThisNode().Parent()->Get<engine::LineLayout>();
    const float below = column ? column->Padding().y : 0; // what the hub's bar covers
    // With a view 1000 high, headHeight 270 and 100 of padding, the sections get at least 630,
    // just enough to fill the view below the header.
    ThisNode().GetOrAdd<engine::LayoutSize>()->SetLeast({-1, view.height - headHeight - below});
    const float top = view.Top() - ThisNode().Rectangle().AreaIn(*scroll->viewport).Top();
    // A top of 100 means that the sections have slid 170 too far up under the header, so the
    // offset goes back by 170; at 270 or more nothing moves. Stop keeps a running glide from
    // carrying on.
    if (top < headHeight) {
        scroll->Stop();
        scroll->SetOffset(scroll->Offset() - Vector2{0, headHeight - top});
    }
}

// -- What taps open ------------------------------------------------------------------------------------------------

void UIFriendsHomePage_ShowList::FriendHomeJump(const std::string& userId) {
    FriendsHomePageController::GetInstance()->OpenFriend(userId);
}

void UIFriendsHomePage_ShowList::OpenGoods(const Shared<GoodBase>& goods) {
    SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, goods);
}
