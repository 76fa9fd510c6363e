/*
 * Runs the feed: opens and closes its pages, loads three kinds of lists and keeps the posts in
 * them current. ShowList answers from a kept list or asks the server; CatchUp then applies what
 * happened to the posts meanwhile, and Take stores them and hands them to the open pages. Changes
 * arrive as Watcher events, which KeepUpToDate applies to the kept lists and logs in `changes_`
 * for answers still to come. Seen posts gather in `statisticsDongTai` until the next request for
 * recommendations or the closing of a page.
 */
#include "social/feed/DongTaiNewController.h"

#include "chat/messages/JsonChatDataList.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/device/Device.h"
#include "engine/image/Image.h"
#include "hub/DataReportCtr.h"
#include "media/album/PhotoVideoController.h"
#include "media/photo/PhotoGraphForm.h"
#include "media/publish/Posting.h"
#include "media/publish/RelasePhotoForm.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "social/CloseForRooms.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/feed/DongTainewView.h"
#include "social/homepage/FriendsHomePageController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"

DESCRIBE(DongTaiNewController, brask::uikit::BaseController)

void DongTaiNewController::Init() {
    using enum GameCustomEvent;
    BaseController::Init();
    instance = this;
    BindMsg(OPEN_DONGTAI_VIEW, {this, &DongTaiNewController::OnOpenView});
    BindMsg(CLOSE_DONGTAI_VIEW, {this, &DongTaiNewController::CloseDongTai});
    Watcher::On(MessageTypes::ShowOtherDongtai, {this, &DongTaiNewController::ShowOtherDongTai});
    // Several feeds can be open at once, so this goes on until no view is left.
    CloseInRooms(*this, {this, [this] {
                             while (View())
                                 CloseDongTai();
                         }});
    // A function rather than the lists themselves, since the members are replaced whenever a first
    // page comes.
    KeepUpToDate(this, [this] {
        return std::vector<Shared<CircleList>>{cacheFindList, cacheGuanZhuList, otherList_};
    });
    // The user's own posts are among the followed ones.
    Watcher::On(Posting::Posted, {this, &DongTaiNewController::OutdateFollowed});
    // Whom it concerns and the new value don't matter here: following and unfollowing both make
    // the kept list stale.
    Watcher::On(MessageTypes::friendFollow,
                {this, [this](const std::string&, const int&) { OutdateFollowed(); }});
}

// -- Opening and closing ----------------------------------------------------------------------------------------

void DongTaiNewController::OpenView() {
    if (!IsShown())
        feeds_.Open(EnumUIView::DongTainewView);
}

// A view may exist and still be hidden, or have its frame switched off. Then OpenView opens
// another one, and ShowPicture turns to the separate viewer.
bool DongTaiNewController::IsShown() {
    return View() && View()->IsShow() && View()->Frame()->IsSwitchedOn();
}

void DongTaiNewController::OnOpenView(const Any& dongTaiType) {
    OpenView();
    if (!dongTaiType.HasValue()) {
        if (View())
            View()->SetAsFirstSibling();
        return;
    }
    // Sent after OpenView, so that there is a page to change its tab.
    SendMessage(GameCustomEvent::DongTai_Change_Tab, dongTaiType);
    SendMessage(GameCustomEvent::Home_Show_Last); // the hub's bar lies before it
}

void DongTaiNewController::ShowOtherDongTai(const std::string& userid) {
    // Set before the tab changes, because ShowList reads it when it asks for this user's posts.
    otheruserid = userid;
    Log::Info(" 他人动态" + userid);
    OpenView();
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::other);
}

// People's pages show posts, too: then the post's page lies over them, and closes with what it opened.
void DongTaiNewController::OpenPost(const Shared<CircleData>& post, DongTaiType dongTaiType) {
    // Has to be asked before OpenView, after which the feed counts as shown.
    if (!IsShown())
        *UIMyCenterCtr::IsSetDongTaiHighLayer = true;
    OpenView();
    Watcher::Dispatch(dongtaibgclicktodetail, post, dongTaiType);
}

// Only a picture tapped while the feed is shown stays in the feed. A film, or a picture from
// elsewhere, goes to the viewer; for a film the entry has the film in `album_url` and its still in
// `album_url_show`.
void DongTaiNewController::ShowPicture(const CircleData& post) {
    bool isFilm = post.IsFilm();
    if (!isFilm && IsShown())
        return Watcher::Dispatch(dongtaiclickimg, post.album_url_show);
    auto entry = Create<JsonPhotoVideoDataList>();
    entry->album_url = isFilm ? post.album_url : post.album_url_show;
    entry->album_url_show = post.album_url_show;
    entry->create_time = post.create_time;
    auto viewer = PhotoVideoShowController::GetInstance();
    isFilm ? viewer->Play(entry) : viewer->Show(int(ChatType::photo), entry);
}

void DongTaiNewController::CloseDongTai() {
    // Once this is empty, ToUserInfo opens that user's page again instead of holding it back.
    otheruserid.clear();
    CloseView();
}
void DongTaiNewController::CloseView() {
    if (!View())
        return;
    feeds_.Close();
    Statisticsed();
}

// Feeds may lie over each other: those below get what they asked for, too.
void DongTaiNewController::ForAll(const std::function<void(DongTainewView&)>& show) {
    // Goes through a copy, since `show` may open or close feeds and so change the list under the
    // loop.
    for (const auto& view : std::vector(feeds_.All()))
        if (view)
            show(*view);
}

// -- Its posts --------------------------------------------------------------------------------------------------

// Those of the recommended feed and of who one follows stay here, also while the page is closed.
Shared<CircleList>& DongTaiNewController::Kept(DongTaiType kind) {
    return kind == DongTaiType::Find      ? cacheFindList
           : kind == DongTaiType::GuanZhu ? cacheGuanZhuList
                                          : otherList_;
}

// Somebody was followed or has posted: the list is asked for anew when it is wanted, even if an older answer comes
// first.
void DongTaiNewController::OutdateFollowed() {
    // Dropping the list makes the next ShowList ask the server. The time is for an answer already
    // on its way: ShowList compares it with when that answer was asked for.
    cacheGuanZhuList = nullptr;
    followedChanged_ = Clock::SinceStart();
}

void DongTaiNewController::Remember(const std::function<void(CircleData&)>& change) {
    constexpr double longest = 120; // seconds that a page may be on its way
    const double now = Clock::SinceStart();
    // A change at 300 seconds throws out those from before 180. Later ones stay in the order in
    // which they happened, which CatchUp relies on.
    std::erase_if(changes_, [=](const Change& earlier) { return earlier.at < now - longest; });
    changes_.push_back({now, change});
}

void DongTaiNewController::KeepUpToDate(
    BaseController* keeper, const std::function<std::vector<Shared<CircleList>>()>& lists) {
    auto update = [=](const std::function<void(CircleData&)>& change) {
        // A list is null until it has been loaded or after it was outdated. A post that stands in
        // several lists is changed in each of them.
        for (const auto& kept : lists())
            for (const auto& post : kept ? kept->list : List<Shared<CircleData>>())
                change(*post);
        // Only this controller's own registration logs the change; otherwise each further keeper
        // would add the same one again.
        if (keeper == instance)
            instance->Remember(change);
    };
    auto keep = [=](int CirCleShowBase::* field) {
        return [=](const std::string& id, const int& value) {
            // `id` and `value` must be captured as copies: the change stays in `changes_` long
            // after the event's arguments are gone.
            update([=](CircleData& post) {
                if (post.post_id == id)
                    post.*field = value;
            });
        };
    };
    Watcher::On(dongtaidianzan, {keeper, keep(&CirCleShowBase::stared)});
    Watcher::On(dongtaidianzannum, {keeper, keep(&CirCleShowBase::star_num)});
    Watcher::On(dongtaipinglunnum, {keeper, keep(&CirCleShowBase::comment_num)});
    Watcher::On(PostCollected, {keeper, keep(&CirCleShowBase::collected)});
    // The follow state belongs to the author, so all kept posts by this user change, not just one.
    Watcher::On(MessageTypes::friendFollow,
                {keeper, [=](const std::string& userid, const int& follow) {
                     update([=](CircleData& post) {
                         if (post.master && post.master->user_id == userid)
                             post.master->follow = follow;
                     });
                 }});
    // The event's arguments are passed over: RenewAuthor reads the account as it is now and leaves
    // other people's posts alone.
    Watcher::On(MessageTypes::UpdateUserNickName,
                {keeper, [=](const std::string&, const std::string&) { update(&RenewAuthor); }});
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar,
                {keeper, [=](bool, const Shared<MasterData>&) { update(&RenewAuthor); }});
}

// For a post told at 40, a change made at 42 is applied and one made at 35 isn't, unless a like of
// it is under way; then both are. Changes set values instead of adding to them, so applying one
// twice does no harm, and the last one wins.
void DongTaiNewController::CatchUp(const List<Shared<CircleData>>& posts) {
    // A like that is under way may reach the server after it has answered.
    for (const Change& change : changes_)
        for (const auto& post : posts)
            if (change.at >= post->told || liking_.contains(post->post_id))
                change.make(*post);
    // A loop of its own, after the first: the numbers must be up to date before older lists hear
    // them, and Renew's events add to `changes_`, which the first loop is still going through.
    for (const auto& post : posts)
        if (IsKeptOtherwise(*post))
            Renew(*post);
}

// A kept copy told at 10 with 3 likes differs from this post told at 20 with 4. Copies told at the
// same time or later don't count, so a post is never compared with itself.
bool DongTaiNewController::IsKeptOtherwise(const CircleData& post) const {
    auto numbers = [](const CircleData& of) {
        return std::array{of.stared, of.star_num, of.comment_num};
    };
    auto isOlder = [&](const Shared<CircleData>& known) {
        return known->post_id == post.post_id && known->told < post.told &&
               numbers(*known) != numbers(post);
    };
    return std::ranges::any_of(
        std::array{cacheFindList, cacheGuanZhuList, otherList_},
        [&](const auto& kept) { return kept && std::ranges::any_of(kept->list, isOlder); });
}

// Afterwards the kept copies have the same numbers, so IsKeptOtherwise no longer finds them and
// the news isn't sent again.
void DongTaiNewController::Renew(const CircleData& post) {
    Watcher::Dispatch(dongtaidianzan, post.post_id, post.stared);
    Watcher::Dispatch(dongtaidianzannum, post.post_id, post.star_num);
    Watcher::Dispatch(dongtaipinglunnum, post.post_id, post.comment_num);
}

bool DongTaiNewController::RenewAuthor(CircleData& post) {
    if (!post.master || post.master->user_id != OwnId())
        return false;
    const auto& user = *MainAccountData::Instance()->userBase;
    post.master->nickname = user.nickname;
    post.master->avatar = user.avatar;
    post.master->vip_level = user.vip_level;
    post.master->vip_etime = user.vip_etime;
    return true;
}

void DongTaiNewController::ShowList(DongTaiType kind, bool isfrist, bool isload, bool reload,
                                    int page) {
    using enum DongTaiType;
    if (kind != Find && kind != GuanZhu && kind != other)
        return;
    if (kind != other)
        PalluPlatformSDK::GetInstance()->click_dt_tab(kind == Find ? "发现" : "关注");
    // Another user's list is asked for each time, since the kept one may belong to whoever was
    // looked at before.
    if (kind != other && isfrist && !reload && Kept(kind)) {
        if (View())
            View()->ShowList(kind, Kept(kind));
        return;
    }
    // After a new first page, pages that were asked for before it come too late: other posts stand there, or other
    // people's.
    Latest& list = asked_.try_emplace(kind, this).first->second;
    // Further pages don't call this, so several of them may be under way together.
    if (isfrist)
        list.Next();
    auto came = [=, this, &list](const Shared<CircleList>& posts) {
        // If page 3 was asked for twice, the first answer sets the kept page to 3, and the second
        // finds 3 >= 3 and is dropped.
        const bool isThere = kind == GuanZhu && !isfrist && Kept(kind) && Kept(kind)->page >= page;
        if (isThere) // it was asked for twice
            return;
        CatchUp(posts->list);
        // A further page asked for while this first one was under way would continue the old list.
        // Recommended posts are asked for without a page number, so theirs may still be added.
        if (isfrist && kind != Find) // further pages of the old list come too late now
            list.Next();
        Take(kind, isfrist, posts);
        // Followed at 50, list asked for at 48: the pages still show this answer, but it is
        // dropped after Take, so the next visit asks again.
        if (kind == GuanZhu && followedChanged_ >= WebManager::AskedAt())
            cacheGuanZhuList = nullptr;
    };
    // Wrapped only after Next, so that both callbacks belong to this request; a refusal of an
    // outdated one is passed over, too.
    const Callback<Shared<CircleList>> take = list.IfWanted(came);
    const Callback<> refused =
        list.IfWanted([=, this] { ForAll([=](DongTainewView& view) { view.ShowRefused(kind); }); });
    if (kind == Find)
        Recommend(take, refused, isfrist, isload);
    else if (kind == GuanZhu)
        GetCircleFollow(take, refused, isload, page);
    else
        GetOther(take, refused, otheruserid, isload, page);
}

void DongTaiNewController::Take(DongTaiType kind, bool isfrist, const Shared<CircleList>& posts) {
    if (isfrist) // an empty list isn't kept: the user may soon follow somebody
        Kept(kind) = kind == DongTaiType::GuanZhu && posts->list.empty() ? nullptr : posts;
    else if (Kept(kind))
        Append(*Kept(kind), *posts, kind);
    // Runs after Append, which has removed the known posts from `posts` itself, so the pages add
    // only new ones.
    ForAll([&](DongTainewView& view) {
        if (!isfrist)
            return view.AddList(kind, posts);
        view.ShowList(kind, posts);
        if (kind == DongTaiType::GuanZhu && posts->list.empty())
            view.SuggestPeople();
    });
}

// Leaves in `more` only what is new: posts come again when others moved them to a later page meanwhile.
void DongTaiNewController::Append(CircleList& kept, CircleList& more, DongTaiType kind) {
    std::erase_if(more.list, [&](const auto& post) {
        return std::ranges::any_of(
            kept.list, [&](const auto& known) { return known->post_id == post->post_id; });
    });
    // The page moves on even if all its posts were known, so that the next request doesn't ask for
    // the same one.
    kept.page = more.page;
    kept.pageSize = more.pageSize;
    kept.reset = more.reset;
    if (kind == DongTaiType::Find)
        kept.total = more.total;
    if (kind == DongTaiType::Find &&
        more.list.empty()) // only known posts came: tells the server that all of them were seen
        for (const auto& post : kept.list)
            AddDongTaiStatistics(post->post_id, 0);
    kept.list.insert(kept.list.end(), more.list.begin(), more.list.end());
}

// -- What was seen ----------------------------------------------------------------------------------------------

void DongTaiNewController::AddDongTaiStatistics(const std::string& dongtaiid, int) {
    // A post waits here once: emplace leaves an entry that exists as it is, and what the server
    // has already confirmed isn't collected again.
    if (!exExposure.Contains(dongtaiid))
        statisticsDongTai.emplace(dongtaiid, 0);
}

// Empties the table.
std::string DongTaiNewController::TakeStatistics() {
    Json seen = Json::Object();
    for (const auto& [id, number] : std::exchange(statisticsDongTai, {}))
        seen.Set(id, number);
    return seen.Write();
}

void DongTaiNewController::Recommend(const Callback<Shared<CircleList>>& take,
                                     const Callback<>& refused, bool isfrist, bool isload) {
    constexpr int firstPage = 10, further = 20;
    // Copied before TakeStatistics empties the table below; if the server refuses, the posts are
    // put back beside those seen meanwhile.
    auto seen = statisticsDongTai;
    Callback<> keep{this, [=, this] { // the server hasn't heard of them
                        for (const auto& [id, number] : seen)
                            statisticsDongTai.emplace(id, number);
                        refused();
                    }};
    Callback<Shared<CircleList>> came{this, [=, this](const Shared<CircleList>& posts) {
                                          // Has to happen before `take`: Append may collect seen
                                          // posts again, and they would be skipped because of the
                                          // old `exExposure` or wiped out with the table.
                                          if (posts->reset == 1) {
                                              statisticsDongTai.clear();
                                              exExposure.clear(); // the server begins anew
                                          }
                                          take(posts);
                                      }};
    GetCircleFind(came, keep, TakeStatistics(), isload, isfrist ? firstPage : further);
}

void DongTaiNewController::Statisticsed() {
    if (statisticsDongTai.empty())
        return;
    auto seen = statisticsDongTai;
    auto told = [=, this](const Json&) {
        // Posts count as known only once the server has answered. The check keeps an id single if
        // two reports contained it.
        for (const auto& [id, number] : seen)
            if (!exExposure.Contains(id))
                exExposure.push_back(id);
    };
    DataReportCtr::Instance()->PostExposureReport(TakeStatistics(), Callback<Json>{this, told},
                                                  &SharedCall::Ignore);
}

// -- To other pages and back ------------------------------------------------------------------------------------

void DongTaiNewController::ToUserInfo(const std::string& user_id) {
    // One's own page doesn't open from here, nor that of the user whose posts are being shown.
    if (user_id == OwnId() || user_id == otheruserid)
        return;
    FriendsHomePageController::GetInstance()->OpenPageUI(user_id, {}, false);
}

void DongTaiNewController::ToPhoto() {
    using enum GameCustomEvent;
    PalluPlatformSDK::GetInstance()->pz_dt();
    SendMessage(OPEN_PHOTOGRAPH_VIEW);
    // The feed closes below, so the form is given the callback that opens it again on the right
    // tab.
    if (auto form = PhotoGraphForm::Instance())
        form->SetCloseCallBack({this, &DongTaiNewController::PhotoBackCallback});
    SendMessage(CLOSE_DONGTAI_VIEW);
}

void DongTaiNewController::PhotoBackCallback(const bool& isok) {
    // A posted picture is found among the followed posts, which include the user's own.
    SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW,
                isok ? DongTaiType::GuanZhu : DongTaiType::Find);
}

// -- Posting a picture that one has -----------------------------------------------------------------------------

void DongTaiNewController::GetPhoto() {
    constexpr int longest = 1024;
    auto post = [this](const Result<engine::Image>& picture) {
        if (!View()) // the user left the feed meanwhile
            return;
        if (!picture) {
            Log::Error("Couldn't load texture: " + picture.error());
            return Toast("打不开这张图片");
        }
        // Taken off first, so that choosing a second picture before the form has closed doesn't
        // leave two handlers and load the list twice.
        Watcher::Off(MoxEventType::ReleasPhotoClose,
                     {this, &DongTaiNewController::GetPhotoCallback});
        Watcher::On(MoxEventType::ReleasPhotoClose,
                    {this, &DongTaiNewController::GetPhotoCallback});
        SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
        if (auto form = RelasePhotoForm::Instance())
            form->ShowGJRelase(*picture, "localphoto");
    };
    auto read = [=, this](const std::string& path) {
        // An empty path ends it here, without a message.
        if (!path.empty())
            engine::Image::ReadLater(path, longest, {this, post});
    };
    engine::Device::PickPicture(Translated("选择图片"), {this, read});
}

void DongTaiNewController::GetPhotoCallback(const bool& isok) {
    // Serves one closing only; otherwise later uses of the form that didn't start in GetPhoto
    // would also reload the list and change the tab.
    Watcher::Off(MoxEventType::ReleasPhotoClose, {this, &DongTaiNewController::GetPhotoCallback});
    if (isok) {
        // Reloads even if a list is kept, since the new post isn't in it yet.
        ShowList(DongTaiType::GuanZhu, true, true, true, 1);
        SendMessage(GameCustomEvent::DongTai_Show_Tab, DongTaiType::GuanZhu);
    }
}
