// DongTainewDetailPlane: the page of one post, over the feed's: the post, and below it what people say about it.
#pragma once

#include "core/events/Watcher.h"
#include "social/feed/CircleData.h"
#include "social/feed/CommentData.h"
#include "ui/stack/HiddenPages.h"

class DongTainewDetailhuifuPlane;
class DongTainewDetailitem;
class DongTainewDetailpinlunPlane;
namespace engine {
class Label;
class ScrollView;
} // namespace engine

class DongTainewDetailPlane final : public Behaviour {
    DESCRIBED(DongTainewDetailPlane)

    // The comments have changed: they come into sight.
    static constexpr Event<> updatedongtainewdetailplanesize{"updatedongtainewdetailplanesize"};

    void Init(const Ref<DongTainewDetailhuifuPlane>& replies);
    void SetPost(const Shared<CircleData>& circleData, DongTaiType dongTaiType);
    // What a notice leads to; it needs neither comment nor reply.
    void SetPost(const Shared<CircleData>& circleData, const Shared<CommentData>& commentData,
                 const Shared<ReplyData>& replyData);
    void SetActive(bool isshow) { ThisNode().SetActive(isshow); }
    void DetailbackClick();
    void DetailjubaoClick();

protected:
    void Enabled() override { tabs_.HideTabs(); }
    void Disabled() override { tabs_.Show(); }
    void LateFrame() override;

private:
    void Open(const Shared<CircleData>& post, DongTaiType kind);
    void UpdateFollow(const std::string& userid, const int& follow);
    void UpdateStared(const std::string& post_id, const int& stared);
    void UpdateDianZan(const std::string& post_id, const int& count);
    void UpdatePinglun(const std::string& post_id, const int& count);
    void UpdateListSize();
    float PlaceOfComments() const; // at the top, or as near as the page gets
    void ShowAgain();

    Ref<engine::Label> detailtitle;
    Ref<DongTainewDetailitem> dongTainewDetailitem;
    Ref<DongTainewDetailpinlunPlane> dongTainewDetailpinlunPlane;
    Ref<engine::ScrollView> scrollRect;
    Ref<Node> report; // of others' posts
    Shared<CircleData> circleData;
    HiddenPages tabs_; // the hub's tabs, hidden while this page is open
    DongTaiType shownAs_ = DongTaiType::def;
    int toComments_ = 0; // frames until the layout knows where the comments are
};
