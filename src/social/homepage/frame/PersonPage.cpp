/*
 * Runs a page that slides up over a standing avatar. When List moves, Place reckons from its
 * offset where the stage, the top bar and the tabs belong, and shifts them against the scrolling.
 * ShowUser keeps the person's record and hands the same object to the head and the sections.
 * ShowOpen decides whether tabs and sections are there, and has Begin start the page over when
 * that changes. A tab reaches Sections through OnTab while the page is open; a tab wished for
 * earlier waits in first_.
 */
#include "social/homepage/frame/PersonPage.h"

#include "avatar/stage/AvatarStage.h"
#include "core/events/Watcher.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/layout/LayoutSize.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "social/feed/CircleData.h"
#include "social/homepage/frame/PersonHead.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ShownCount.h"

DESCRIBE(PersonPage, Behaviour,
         FIELDS(List, Stage, Shape, Over, PageLikes, Page, Sections, Room, TabsPlace, Tabs, Edge,
                Labels, Below, TopBar, BarHead, BarName))

using Lable = HomePageInfoLableType;

static constexpr std::pair<Lable, const char*> tabs[] = {{Lable::About, "About"},
                                                         {Lable::Scenario, "Rooms"},
                                                         {Lable::Dynamic, "Posts"},
                                                         {Lable::Concern, "Following"},
                                                         {Lable::Fans, "Fans"}};

namespace {

// A finger that stops a gliding page taps nothing on it. What stands still meanwhile takes the tap.
class StandsStill final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(StandsStill)
    void OnMayDrag(const engine::PointerEvent&) override {
        ThisNode().GetAbove<engine::ScrollView>()->Stop();
    }
};
DESCRIBE(StandsStill, Behaviour)

} // namespace

void PersonPage::Created() {
    for (Node* node : {&Stage->ThisNode(), &*Tabs, &TopBar->ThisNode()})
        node->Add<StandsStill>();
    for (auto [lable, name] : tabs)
        Labels->Find(name)->Get<engine::Toggle>()->changed.Add(
            {this, [this, lable](bool isOn) { OnTab(lable, isOn); }});
    List->moved.Add({this, &PersonPage::Place});
    // A finger takes over from PullUp, whose tween would otherwise go on setting the offset
    // against the drag.
    List->dragBegan.Add({this, [this](const engine::PointerEvent&) { slide_.Kill(); }});
    Watcher::On(CircleData::AuthorLiked, {this, &PersonPage::OnPostLiked});
}

// -- What stands still while the page slides -----------------------------------------------------------------------

static void PutDown(Node& node, float down) { node.Rectangle().SetAnchoredPosition({0, -down}); }

// Not switched off: who reads on below still listens to their voice card.
void PersonPage::ShowStage(bool isInSight) {
    Stage->SetEnabled(isInSight);
    auto all = Stage->Get<engine::CanvasGroup>();
    all->SetAlpha(isInSight ? 1 : 0);
    all->SetBlocksPointers(isInSight);
}

// On low screens, such as a tablet's, the first buttons still show above the hub's tabs.
void PersonPage::SizeStage() {
    constexpr float Most = 1080, Covered = 80; // by the page's round corners
    constexpr float Below = 808;               // head, numbers, buttons and tabs
    // A list 1600 high leaves 792 for the stage; one of 1920 would leave 1112 and is held at 1080.
    const Vector2 size(-1, std::min(Most, List->ThisNode().Rectangle().Height() - Below));
    auto room = Room->Get<engine::LayoutSize>();
    // Place calls this at every move, so an unchanged size must not set the layout again.
    if (room->Least() == size)
        return;
    room->SetLeast(size);
    room->SetPreferred(size);
    Stage->ThisNode().Rectangle().SetHeight(size.y + Covered);
}

void PersonPage::Place(const Vector2&) {
    SizeStage();
    const float slid = List->Offset().y, stage = Room->Rectangle().Height();
    // The stage grows where the page is pulled down further than it reaches.
    Node& behind = Stage->ThisNode();
    // The stage goes a little later than it is covered: 1080 high under a page 1080 wide, it stays
    // until the offset reaches 1215.
    ShowStage(slid < stage + Page->ThisNode().Rectangle().Width() / 8);
    // Pulled down by 270 on a stage 1080 high, the offset is -270 and the stage grows to 1.25.
    // Over gets the inverse, 0.8, which cancels that growth for what lies on it. Scrolled up, both
    // are 1.
    const float grown = 1 + std::max(0.0f, -slid) / stage;
    behind.SetLocalScale(Vector3::One * grown);
    Over->SetLocalScale(Vector3::One / grown);
    PutDown(behind, slid);

    // The bar is there or not, with nothing in between: what slides under it would shine through.
    const float highest = slid + TopBar->ThisNode().Rectangle().Height();
    // Whether the bar takes pointers doubles as the memory of its state, so the fade starts once
    // at each change and not at every move.
    if (const bool isThere = highest > stage; isThere != TopBar->BlocksPointers()) {
        TopBar->SetBlocksPointers(isThere);
        TopBar->FadeTo(isThere ? 1 : 0, 0.1f);
    }
    PutDown(TopBar->ThisNode(), slid);

    const float place = TabsTop();
    const bool sticks = place < highest;
    Edge->SetActive(sticks);
    // While the tabs still slide along with the page, a tap that stops the glide shouldn't reach
    // them; once they stick, it may.
    Tabs->Get<StandsStill>()->SetEnabled(sticks);
    // The tabs keep their own place until the bar's lower edge passes it. With a place of 1200 and
    // a bar 200 high, they stay at 1200 for an offset of 900, and go to 1300 for one of 1100.
    PutDown(*Tabs, std::max(place, highest));
}

// Measures TabsPlace, which keeps the room for the tabs within the page. Tabs itself is moved by
// Place and would give its shifted position.
float PersonPage::TabsTop() const {
    const Node& content = *List->content;
    return content.Rectangle().Area().Top() - TabsPlace->Rectangle().AreaIn(content).Top();
}

void PersonPage::PullUp() {
    slide_.Kill();
    List->Stop();
    auto slide = [this, from = List->Offset().y](float t) {
        // Reckoned anew at each step, so the slide still ends at the tabs if what lies above them
        // changes its height meanwhile.
        const float to = TabsTop() - TopBar->ThisNode().Rectangle().Height();
        List->SetOffset({0, engine::Mix(from, to, t)});
    };
    slide_ = engine::StartTween(Ref<Node>(&List->ThisNode()), 0.3f, slide);
}

void PersonPage::Begin() {
    Labels->Find("About")->Get<engine::Toggle>()->SetOnSilently(true);
    if (isOpen_)
        Sections->OnShow(Ref(this));
    slide_.Kill();
    List->Stop();
    List->SetOffset({});
    Stage->SeeAll();
    // Takes the wished tab once, so the next Begin stays with the first. None matches no tab and
    // changes nothing. While the page is closed, ChangeLable just puts the wish back into first_.
    ChangeLable(std::exchange(first_, Lable::None));
}

// -- What it shows ---------------------------------------------------------------------------------------------------

void PersonPage::ShowUser(const Shared<JsonUserInfoData>& user) {
    mJsonUserInfoData = user;
    Page->Show(user);
    PictureLoader::ShowHead(BarHead, user->avatar, user->user_id);
    BarName->SetText(engine::PeersText(user->nickname));
    Sections->Renew(user);
}

void PersonPage::ShowPageLikes(bool shows) {
    // Needs the record, so ShowUser has to come first.
    const int likes = mJsonUserInfoData->zan_num_user;
    PageLikes->SetActive(shows && likes > 0);
    PageLikes->GetBelow<engine::Label>(Inactive::Include)->SetText(ShownCount(likes));
}

void PersonPage::OnPostLiked(const std::string& author, const int& change) {
    const auto& user = mJsonUserInfoData;
    if (author != uid || !user || user->zan_num < 0) // below 0: not known yet
        return;
    // Head and sections were given this same record, but they have to be told to draw it again.
    user->zan_num += change;
    Page->Show(user);
    Sections->Renew(user);
}

void PersonPage::ShowOpen(bool isOpen) {
    Page->ShowBlocked(!isOpen);
    for (const auto& node : {TabsPlace, Tabs, Below})
        node->SetActive(isOpen);
    // isOpen_ has its new value before Begin reads it. Calling this again with the same value
    // leaves the reader's tab and place alone.
    if (std::exchange(isOpen_, isOpen) != isOpen)
        Begin();
}

void PersonPage::ChangeLable(HomePageInfoLableType lable) {
    if (!isOpen_) { // the tabs aren't there yet: Begin takes it
        first_ = lable;
        return;
    }
    for (auto [each, name] : tabs)
        if (each == lable)
            Labels->Find(name)->Get<engine::Toggle>()->SetOn(true);
}

// Toggles also report being switched off, which must not load a group.
void PersonPage::OnTab(HomePageInfoLableType lable, bool isOn) {
    if (isOn && isOpen_)
        Sections->LableTypeClickFun(lable);
}
