#include "social/homepage/sections/PostsSection.h"

#include "engine/controls/ListRow.h"
#include "net/http/SharedCall.h"
#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTaiNewController.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"

DESCRIBE(PostsSection, GrowingList)

using Feed = DongTaiNewController;

void PostsSection::Created() {
    GrowingList::Created();
    Watcher::On(Feed::dongtaidianzan, {this, &PostsSection::OnLiked});
    Watcher::On(Feed::dongtaidianzannum, {this, &PostsSection::OnLikes});
    Watcher::On(Feed::dongtaipinglunnum, {this, &PostsSection::OnComments});
}
void PostsSection::Destroyed() {
    Watcher::Off(Feed::dongtaidianzan, {this, &PostsSection::OnLiked});
    Watcher::Off(Feed::dongtaidianzannum, {this, &PostsSection::OnLikes});
    Watcher::Off(Feed::dongtaipinglunnum, {this, &PostsSection::OnComments});
}

void PostsSection::Ask(const Callback<bool>& done) {
    constexpr int pageLength = 10;
    const std::string& userId = ThisNode().GetAbove<UIFriendsHomePage_ShowList>()->UserId();
    auto take = [=, this](const Json& reply) {
        const Json& posts = reply["post_list"];
        auto rows = SharedCall::Rows<CircleData>(posts["list"]);
        std::erase_if(rows, [](const auto& post) { return !post->master; }); // nobody's
        pages_.Add(rows, posts["total"].AsInt(), &CircleData::post_id);
        done(true);
    };
    SharedCall::Ask(
        PROTOCOLS::user_userCircle,
        {{"uid", userId}, {"page", pages_.page + 1}, {"pageSize", pageLength}}, {this, take},
        [=](const Json&) { done(false); }, Asking::Quiet);
}

void PostsSection::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<DongTaiInewListtem>()->InitData(pages_.rows[std::size_t(index)], DongTaiType::other,
                                             index);
}

void PostsSection::OnLiked(const std::string& postId, const int& isLiked) {
    for (const auto& post : pages_.rows)
        if (post->post_id == postId)
            post->stared = isLiked; // their number comes next
}
void PostsSection::OnLikes(const std::string& postId, const int& likes) {
    for (const auto& post : pages_.rows)
        if (post->post_id == postId)
            post->star_num = likes;
    Refresh();
}
void PostsSection::OnComments(const std::string& postId, const int& comments) {
    for (const auto& post : pages_.rows)
        if (post->post_id == postId)
            post->comment_num = comments;
    Refresh();
}
