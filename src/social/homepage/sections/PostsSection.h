// PostsSection: what somebody has posted, as in the feed.
#pragma once

#include "social/feed/CircleData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class PostsSection final : public GrowingList {
    DESCRIBED(PostsSection)

protected:
    void Created() override;
    void Destroyed() override;
    int Count() const override { return int(pages_.rows.size()); }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void OnLiked(const std::string& postId, const int& isLiked);
    void OnLikes(const std::string& postId, const int& likes);
    void OnComments(const std::string& postId, const int& comments);

    ListPages<CircleData> pages_;
};
