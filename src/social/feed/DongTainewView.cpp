/*
 * Links the feed's page to its controller: tabs and buttons ask the controller for posts, and
 * ShowList, AddList and ShowRefused take what came or didn't. They share curdongTaiType, which is
 * set before posts are asked for, so that an answer for another kind can be told apart and
 * dropped. The switch of the refresh row is also the mark that a refresh is running. OnCreate
 * finds the nodes that the rest relies on; events are bound in OnActive and let go in OnDeactive.
 * A tapped picture opens only once it has loaded, and can be forgotten until then.
 */
#include "social/feed/DongTainewView.h"

#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Badge.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/gfx/Texture.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomePageData.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/DongTainewDetailPlane.h"
#include "social/feed/DongTainewDetailhuifuPlane.h"
#include "social/feed/DongTainewList.h"
#include "social/feed/Dongtaifollowplane.h"
#include "social/feed/Dongtainewmessageplane.h"
#include "social/feed/InputAndEmojiNode.h"
#include "social/feed/RequestListItem.h"
#include "social/inbox/Unread.h"
#include "social/posts/DongTaiController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

using Feed = DongTaiNewController;

DESCRIBE(DongTainewView, brask::uikit::BaseView)

void DongTainewView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "UIDongTainew";
    // Reading the flag uses it up: exchange puts it back to false, so that one opening gets the
    // popup layer and the next one doesn't, unless the flag is set again.
    if (std::exchange(*UIMyCenterCtr::IsSetDongTaiHighLayer, false))
        mViewCfgData.mRootNodeLayer = UILayer::Popup;
}

void DongTainewView::OnCreate() {
    BaseView::OnCreate();
    auto node = [this](const char* name) { return mFrameObj->FindDeep(name); };
    auto button = [&](const char* name, void (DongTainewView::*click)()) {
        node(name)->Get<engine::Button>()->clicked.Add({this, click});
        return node(name);
    };
    // A toggle reports going off as well as going on. Only the one going on asks for posts, so
    // changing from Find to GuanZhu loads once and not twice.
    auto tab = [&](const char* name, DongTaiType kind) {
        auto toggle = node(name)->Get<engine::Toggle>();
        toggle->changed.Add({this, [=, this](const bool& on) {
                                 if (on)
                                     PageBtnClick(kind);
                             }});
        return toggle;
    };
    findBtn = tab("findBtn", DongTaiType::Find);
    guanzhuBtn = tab("guanzhuBtn", DongTaiType::GuanZhu);
    backBtn = button("backBtn", &DongTainewView::BackBtnClick);
    topRefreshBtn = button("topRefreshBtn", &DongTainewView::TopRefreshClick);
    messageBtn = button("messageBtn", &DongTainewView::MessageClick);
    daohangBtn = button("daohangBtn", &DongTainewView::DaohangClick);
    videotextureBtn = button("videotextureBtn", &DongTainewView::VideoTextureClick);
    for (auto [name, post] :
         {std::pair{"photoBtn", &Feed::ToPhoto}, {"albumBtn", &Feed::GetPhoto}}) {
        // These buttons get two handlers each: the view folds the menu away, and the controller
        // goes on to the photo or the album.
        button(name, &DongTainewView::FoldWays);
        node(name)->Get<engine::Button>()->clicked.Add({Feed::GetInstance(), post});
    }
    bottomNode = button("bottomNode", &DongTainewView::FoldWays);
    videoTexture = node("videoTexture")->Get<engine::Picture>();
    name_ = node("Name")->Get<engine::Label>();
    nothing_ = node("Nothing");
    node("filmsBtn")->Get<engine::Button>()->clicked.Add([] {
        ::SendMessage(GameCustomEvent::OpenVideoDyView);
    });
    node("findPeople")->Get<engine::Button>()->clicked.Add([] {
        ::SendMessage(GameCustomEvent::Open_AddFriendView, OwnId());
    });

    dongTainewList = node("dongtainewlist")->Get<DongTainewList>();
    totoprequestitem = node("totoprequestitem")->Get<RequestListItem>();
    dongTainewDetailPlane = node("dongtaidetailNode")->Get<DongTainewDetailPlane>();
    dongTainewDetailPlane->Init(node("dongtaihuifuNode")->Get<DongTainewDetailhuifuPlane>());
    dongtainewmessageplane = node("Dongtainewmessageplane")->Get<Dongtainewmessageplane>();
    dongtainewmessageplane->Init();
    dongtaifollowplane = node("dongtaifollowplane")->Get<Dongtaifollowplane>();
    auto input = node("InputNode")->Get<InputAndEmojiNode>();
    input->Init({node("dongtaidetailNode")->Find("Page"), node("dongtaihuifuNode")});
    input->ThisNode().SetActive(false);
}

// Events are heard only while no other feed lies over this one.
void DongTainewView::OnActive() {
    BaseView::OnActive();
    Listen(true);
    // Asked after Listen(true), so that ShowMessageCount is already bound when dongtaimessagecount
    // announces the number. While the view was inactive it heard no counts, and the badge may be
    // out of date.
    Feed::GetInstance()->GetMessageCount();
}
void DongTainewView::OnDeactive() {
    ForgetPicture();
    Listen(false);
    BaseView::OnDeactive();
}

// One list serves for binding and for letting go, so an event added here is also dropped in
// OnDeactive.
void DongTainewView::Listen(bool on) {
    Hearing change(this, on);
    change(Feed::dongtaiclickimg, &DongTainewView::ShowDongtaiTexture);
    change(Feed::doangtaishowtoprefreshormessage, &DongTainewView::ShowToprefreshorMessage);
    change(Feed::doangtaitotopfreshpost, &DongTainewView::TopRefreshClick);
    change(Feed::dongtaibgclicktodetail, &DongTainewView::DongTaiClickToDetail);
    change(Feed::dongtaimessageclicktodetail, &DongTainewView::DongTaiMessageClickToDetail);
    change(Feed::showinputandemoji, &DongTainewView::OnPost);
    change(Feed::dongtaimessagecount, &DongTainewView::ShowMessageCount);
    change(MessageTypes::MessageNoreadUpdate, &DongTainewView::AskMessageCount);
    change(GameCustomEvent::DongTai_Change_Tab, &DongTainewView::ChangeTab);
    change(GameCustomEvent::DongTai_Show_Tab, &DongTainewView::ShowTab);
}

// -- Tabs -----------------------------------------------------------------------------------------------------------

void DongTainewView::ChangeTab(const Any& dongTaiType) {
    auto kind = dongTaiType.As<DongTaiType>();
    // Whatever is neither other nor GuanZhu opens Find, def included.
    if (kind != DongTaiType::other)
        return PageBtnClick(kind == DongTaiType::GuanZhu ? DongTaiType::GuanZhu
                                                         : DongTaiType::Find);
    // One person's posts need neither tabs nor the ways to post; a back button and a name take
    // their place. Nothing in this class switches the tabs on again.
    for (const char* name : {"Tabs", "Ways"})
        mFrameObj->FindDeep(name)->SetActive(false);
    mFrameObj->FindDeep("Buttons")->SetActive(false);
    backBtn->SetActive(true);
    name_->ThisNode().SetActive(true);
    // Set here and not through PageBtnClick, which returns early for the kind that is already
    // open: asking for other a second time has to load again.
    curdongTaiType = DongTaiType::other;
    PageClick(DongTaiType::other);
}

// Marks a tab without asking for its posts. As curdongTaiType changes too, a list of that kind is
// accepted when it comes.
void DongTainewView::ShowTab(const Any& dongTaiType) {
    auto kind = dongTaiType.As<DongTaiType>();
    if (kind == curdongTaiType)
        return;
    curdongTaiType = kind;
    ShowPageBtn(kind);
}

void DongTainewView::PageBtnClick(DongTaiType kind) {
    if (kind == curdongTaiType)
        return;
    ForgetPicture();
    // Must come before PageClick: ShowList and ShowRefused drop what isn't of this kind, even an
    // answer that comes at once.
    curdongTaiType = kind;
    ShowPageBtn(kind);
    PageClick(kind);
}

void DongTainewView::PageClick(DongTaiType kind) {
    // Left on, the row would keep TopRefreshClick from working in the new tab, and ShowRefused
    // would take a failed first load for a failed refresh.
    EndRefresh(); // the other tab's refresh
    Feed::GetInstance()->ShowList(kind, true, true, false, 1);
}

void DongTainewView::ShowPageBtn(DongTaiType kind) {
    // Needed when the change didn't come from a tap on the toggle, as in ChangeTab. It is silent
    // so that marking a tab doesn't count as choosing it. The kinds other and def have no toggle.
    if (kind == DongTaiType::Find || kind == DongTaiType::GuanZhu)
        (kind == DongTaiType::Find ? findBtn : guanzhuBtn)->SetOnSilently(true);
}

// -- Posts ----------------------------------------------------------------------------------------------------------

void DongTainewView::ShowList(DongTaiType kind, const Shared<CircleList>& circleList) {
    // Answers can come late: if Find is tapped and then GuanZhu, the posts of Find may arrive when
    // GuanZhu is open. They are dropped before they can end its refresh or replace its posts.
    if (kind != curdongTaiType)
        return;
    EndRefresh();
    dongTainewList->ShowList(kind, circleList);
    // Set with each accepted list, so the hint goes away again once a list has posts. An empty
    // Find shows no hint.
    nothing_->SetActive(kind == DongTaiType::GuanZhu && circleList->list.empty());
    // The posts of other are all by one person, so the first one gives the name. With no posts the
    // label keeps its text.
    if (kind == DongTaiType::other && !circleList->list.empty())
        name_->SetText(engine::PeersText(circleList->list.front()->master->nickname));
}

void DongTainewView::AddList(DongTaiType kind, const Shared<CircleList>& circleList) {
    // A further page leaves the refresh row alone, as only ShowList or ShowRefused answers a
    // refresh.
    if (kind == curdongTaiType)
        dongTainewList->AddList(circleList);
}

// The posts that are there stay, unless they are those of another tab.
void DongTainewView::ShowRefused(DongTaiType kind) {
    if (kind != curdongTaiType)
        return;
    // With the refresh row on, the refusal is taken as the refresh's: the row goes, a toast tells
    // of it, and the old posts stay. Otherwise the list's own loading row shows the refusal.
    if (totoprequestitem->ThisNode().IsSwitchedOn()) {
        EndRefresh();
        Toast("加载失败");
        if (dongTainewList->IsLoading()) // the refresh made its answer too late
            dongTainewList->ShowRefused();
        return;
    }
    nothing_->SetActive(false);
    // The list may still hold the posts of the tab that was left. An empty list of this kind
    // replaces them, so that the refusal doesn't stand below somebody else's posts.
    if (dongTainewList->Kind() != kind)
        dongTainewList->ShowList(kind, Create<CircleList>());
    dongTainewList->ShowRefused();
}

void DongTainewView::SuggestPeople() {
    if (curdongTaiType == DongTaiType::GuanZhu)
        DongTaiController::GetInstance()->AddFollowFriend({this, &DongTainewView::ShowAddFriend});
}
void DongTainewView::ShowAddFriend(const List<Shared<UserRecommendList>>& people) {
    // Posts may have come while the people were being fetched; ShowList has then switched the hint
    // off, and the suggestions are dropped, as is an empty answer.
    if (nothing_->IsActive() && !people.empty())
        dongtaifollowplane->SetDate(people);
}

void DongTainewView::TopRefreshClick() {
    // The row's own switch serves as the lock: a second tap during a refresh does nothing.
    if (curdongTaiType == DongTaiType::other || totoprequestitem->ThisNode().IsSwitchedOn())
        return;
    // Switched on before the request, because the answer switches it off: an answer that came at
    // once would otherwise leave the row on.
    totoprequestitem->SetActive(true);
    totoprequestitem->SetLoaingState(LoadingRowState::Loading);
    Feed::GetInstance()->ShowList(curdongTaiType, true, false, true, 1);
}
void DongTainewView::EndRefresh() { totoprequestitem->SetActive(false); }

// -- Buttons --------------------------------------------------------------------------------------------------------

void DongTainewView::ShowToprefreshorMessage(const bool& totop) {
    topRefreshBtn->SetActive(totop);
    messageBtn->SetActive(!totop);
}

void DongTainewView::MessageClick() {
    ForgetPicture();
    dongtainewmessageplane->InitData();
    // Clears the badge at once, without waiting for the server; the next count that is announced
    // replaces the zero.
    ShowMessageCount(0);
}
void DongTainewView::ShowMessageCount(const int& unread) {
    Unread::Show(messageBtn->Find("Badge")->Get<engine::Badge>(), unread);
}
// The numbers that come with the event are not used; it only prompts a new request for the count.
void DongTainewView::AskMessageCount(const int&, const int&) {
    Feed::GetInstance()->GetMessageCount();
}

// While the bar is folding it is still switched on, so a tap in that time folds it again and
// doesn't reopen it.
void DongTainewView::DaohangClick() { ShowWays(!bottomNode->IsSwitchedOn()); }
void DongTainewView::FoldWays() { ShowWays(false); }

void DongTainewView::ShowWays(bool unfolds) {
    constexpr float unfolding = 0.24f;
    daohangBtn->GetBelow<engine::Icon>()->SetIcon(unfolds ? "close" : "camera");
    // An earlier tween would pull at the same scale, and the end of an earlier folding would
    // switch off a bar that has just been opened.
    engine::KillTweens(bottomNode);
    if (unfolds) {
        bottomNode->SetActive(true);
        // Starts at no width, so that the bar grows sideways from 0 to 1; the height stays at 1.
        bottomNode->SetLocalScale({0, 1, 1});
    }
    auto tween = engine::ScaleTo(bottomNode, {unfolds ? 1.0f : 0.0f, 1, 1}, unfolding,
                                 engine::Ease::OutCubic);
    // Switched off only at the end, or the folding wouldn't be seen.
    if (!unfolds)
        tween.OnComplete({bottomNode, [bar = bottomNode] { bar->SetActive(false); }});
}

void DongTainewView::BackBtnClick() { SendMessage(GameCustomEvent::CLOSE_DONGTAI_VIEW); }

// -- A picture over the whole screen -----------------------------------------------------------------------------------

static void Grow(const Ref<engine::Picture>& picture, Vector2 from, Vector2 to,
                 const Callback<>& then) {
    constexpr float seconds = 0.42f;
    // Opening and closing both move this size, so the one still running has to stop first.
    engine::KillTweens(picture);
    engine::StartTween(
        picture, seconds,
        [=](float t) { picture->ThisNode().Rectangle().SetSize(engine::Mix(from, to, t)); })
        .SetEase(engine::Ease::OutCubic)
        .OnComplete(then);
}

void DongTainewView::ShowDongtaiTexture(const std::string& texname) {
    constexpr double patience = 5; // seconds after the tap; later it would surprise the user
    // The time is taken at the tap, but the function runs when the loader is done. Tapped at 100
    // s, a picture that comes at 104 s opens and one that comes at 106 s doesn't.
    auto open = [this, tapped = engine::Clock::SinceStart()] {
        auto picture = videoTexture->Texture();
        // Without a texture there is no size to divide by below.
        if (!picture || engine::Clock::SinceStart() - tapped > patience)
            return;
        engine::Pointers::Forget(*videotextureBtn->Parent()); // the next tap closes it
        // Goes with tabs_.Show at the end of VideoTextureClick.
        tabs_.HideTabs();
        videotextureBtn->SetActive(true);
        Vector2 screen = brask::uikit::UIManager::Inst()->GetCanvasTransSize(),
                size = picture->Size();
        // The smaller ratio makes the whole picture fit: on a screen of 1000 x 2000 one of 500 x
        // 500 has the ratios 2 and 4, and grows to 1000 x 1000.
        Grow(videoTexture, {}, size * std::min(screen.x / size.x, screen.y / size.y), {});
    };
    PictureLoader::Show(videoTexture, texname, DownType::Album, {this, open});
}

// Drops a tapped picture that is still on its way: it would open over what the user sees by then.
void DongTainewView::ForgetPicture() {
    // A picture that is open, or still shrinking, is left as it is. Otherwise this new request for
    // the same videoTexture takes the place of the pending one.
    if (!videotextureBtn->IsSwitchedOn())
        PictureLoader::Show(videoTexture, "", DownType::Album);
}

void DongTainewView::VideoTextureClick() {
    // Begins at the size reached so far, so a tap during the opening shrinks it from there without
    // a jump. The button and the tabs change only when the shrinking is over.
    Grow(videoTexture, videoTexture->ThisNode().Rectangle().Size(), {},
         {this, [this] {
              videotextureBtn->SetActive(false);
              tabs_.Show();
          }});
}

// -- A post ---------------------------------------------------------------------------------------------------------

void DongTainewView::DongTaiClickToDetail(const Shared<CircleData>& post, const DongTaiType& kind) {
    dongtainewmessageplane->SetActive(false);
    dongTainewDetailPlane->SetPost(post, kind);
}

// Where only a post was wanted, there is no feed behind it.
void DongTainewView::OnPost(const bool& isOpen) {
    ForgetPicture();
    // The kind is def until a tab or a person's posts have been chosen, so def means that no feed
    // was opened here.
    if (!isOpen && curdongTaiType == DongTaiType::def)
        SendMessage(GameCustomEvent::CLOSE_DONGTAI_VIEW);
}

void DongTainewView::DongTaiMessageClickToDetail(const Shared<CircleData>& post,
                                                 const Shared<CommentData>& comment,
                                                 const Shared<ReplyData>& reply) {
    dongtainewmessageplane->SetActive(false);
    dongTainewDetailPlane->SetPost(post, comment, reply);
}
