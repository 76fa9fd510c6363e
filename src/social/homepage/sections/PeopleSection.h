// PeopleSection: whom somebody follows, or with `fans` who follows them.
#pragma once

#include "social/friends/UserInfoData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class PeopleSection final : public GrowingList {
    DESCRIBED(PeopleSection)

protected:
    void Created() override;
    void Destroyed() override;
    int Count() const override { return int(pages_.rows.size()); }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void OnFollowed(const std::string& whom, const int& follow);

    bool fans = false;
    ListPages<FollowData> pages_;
};
