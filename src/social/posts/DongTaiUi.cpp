/*
 * Keeps the posts of one kind page by page and draws them in rows. PageClick sets the kind and
 * starts over; the list then calls Ask, whose answer Take adds to pages_ before done lets the list
 * go on. Events about follows, likes, comments and names change the posts in pages_, so rows that
 * are drawn later are right as well.
 */
#include "social/posts/DongTaiUi.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "social/feed/DongTaiNewController.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/posts/DongTaiController.h"
#include "social/posts/DongTaiItem.h"

DESCRIBE(DongTaiUi, GrowingList)

using Feed = DongTaiNewController;

void DongTaiUi::Created() {
    GrowingList::Created();
    Watcher::On(MessageTypes::friendFollow, {this, &DongTaiUi::RefreshDongItemGuanZhu});
    Watcher::On(Feed::dongtaidianzan, {this, &DongTaiUi::RefresDataForDianZan});
    Watcher::On(Feed::dongtaidianzannum, {this, &DongTaiUi::RefreshDongItemDianZan});
    Watcher::On(Feed::dongtaipinglunnum, {this, &DongTaiUi::RefreshDongItemPinLun});
    Watcher::On(MessageTypes::UpdateUserNickName, {this, &DongTaiUi::OnRenamed});
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &DongTaiUi::OnNewHead});
}

// -- Its posts -----------------------------------------------------------------------------------------------------

void DongTaiUi::PageClick(DongTaiType kind, const std::string& userid) {
    // Kind, user and pages have to be set before Restart, because Ask reads them.
    curDongtaiType = kind;
    userid_ = userid;
    pages_ = {};
    Restart();
}

void DongTaiUi::Ask(const Callback<bool>& done) {
    auto pages = DongTaiController::GetInstance();
    Callback<Shared<CircleList>> take{
        this, [=, this](const Shared<CircleList>& posts) {
            // Read before done, as drawing the first rows makes ShowRow overwrite it.
            const int last = pages->lastIndex;
            Take(posts);
            done(true);
            // Returns to the old place once the first page is in. With 20 posts a place of 25
            // becomes 19; with none the inner max keeps the upper bound at 0, as clamp needs it
            // not to be below the lower one.
            if (pages_.page == 1 && curDongtaiType == DongTaiType::Find)
                list->MoveTo(std::clamp(last, 0, std::max(0, Count() - 1)));
        }};
    pages->ShowList(curDongtaiType, userid_, pages_.page + 1, IfWanted(take),
                    [done] { done(false); });
}

void DongTaiUi::Take(const Shared<CircleList>& posts) {
    // There is always more to find, until nothing new comes.
    int total =
        curDongtaiType == DongTaiType::Find && posts->total > 0 ? pages_.Unknown : posts->total;
    pages_.Add(posts->list, total, &CircleData::post_id);
    // Looked at after Add, so it's the whole list that is empty and not just this page.
    if (curDongtaiType == DongTaiType::GuanZhu && pages_.rows.empty())
        nobodyFollowed();
}

void DongTaiUi::ShowRow(const Ref<engine::ListRow>& row, int index) {
    // Remembers the row before the one being drawn: 12 gives 11, and 0 stays 0.
    if (curDongtaiType == DongTaiType::Find)
        DongTaiController::GetInstance()->lastIndex = std::max(0, index - 1);
    row->Get<DongTaiItem>()->InitData(pages_.rows[std::size_t(index)], curDongtaiType, index);
}

// -- What becomes of them ------------------------------------------------------------------------------------------

template <class F>
void DongTaiUi::UpdatePosts(F update) {
    for (const auto& post : pages_.rows)
        update(*post);
    Refresh();
}

void DongTaiUi::RefreshDongItemGuanZhu(const std::string& userid, const int& follow) {
    UpdatePosts([&](CircleData& post) {
        // One author may have several posts here, so the loop goes on after a match.
        if (post.master->user_id == userid)
            post.master->follow = follow;
    });
    // Only losing somebody asks again; a new follow just changes the mark on the posts that are
    // here.
    if (curDongtaiType == DongTaiType::GuanZhu && !MakingFriendProxy::IsFollowed(follow)) {
        pages_.Shrink(); // the server has only posts of whom one follows
        AskAnew();
    }
}
void DongTaiUi::RefresDataForDianZan(const std::string& post_id, const int& stared) {
    // Doesn't draw anything: the event with the number does so through UpdatePosts and shows both
    // at once.
    for (const auto& post : pages_.rows)
        if (post->post_id == post_id)
            post->stared = stared; // an event of its own brings the number
}
void DongTaiUi::RefreshDongItemDianZan(const std::string& post_id, const int& likes) {
    UpdatePosts([&](CircleData& post) {
        if (post.post_id == post_id)
            post.star_num = likes;
    });
}
void DongTaiUi::RefreshDongItemPinLun(const std::string& post_id, const int& comments) {
    UpdatePosts([&](CircleData& post) {
        if (post.post_id == post_id)
            post.comment_num = comments;
    });
}
void DongTaiUi::OnRenamed(const std::string&, const std::string&) {
    // What the event carries isn't needed, since RenewAuthor gets just the post.
    UpdatePosts(&DongTaiNewController::RenewAuthor);
}
void DongTaiUi::OnNewHead(const bool&, const Shared<MasterData>&) {
    UpdatePosts(&DongTaiNewController::RenewAuthor);
}
