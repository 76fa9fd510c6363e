// DongTaiUi: a list of posts of one kind, as they stand on people's pages.
//
//   list->PageClick(DongTaiType::other, userId);
#pragma once

#include "social/feed/CircleData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class DongTaiUi : public GrowingList {
public:
    DESCRIBED(DongTaiUi)

    // From the first one; `userid` is whose the posts of `other` are.
    void PageClick(DongTaiType dongTaiType, const std::string& userid = "");
    DongTaiType Kind() const { return curDongtaiType; }
    Callback<> nobodyFollowed; // runs when the list is empty because the user follows nobody

protected:
    void Created() override;
    int Count() const override { return int(pages_.rows.size()); }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void Take(const Shared<CircleList>& posts);
    template <class F>
    void UpdatePosts(F update);
    void RefreshDongItemGuanZhu(const std::string& userid, const int& follow);
    void RefresDataForDianZan(const std::string& post_id, const int& stared);
    void RefreshDongItemDianZan(const std::string& post_id, const int& likes);
    void RefreshDongItemPinLun(const std::string& post_id, const int& comments);
    void OnRenamed(const std::string& userId, const std::string& name);
    void OnNewHead(const bool&, const Shared<MasterData>&);

    DongTaiType curDongtaiType = DongTaiType::def;
    std::string userid_;
    ListPages<CircleData> pages_;
};
