// VideoDyView: films from top to bottom. A swipe up brings the next one, which plays as soon as it stands still; those
// beside it load meanwhile.
#pragma once

#include "core/util/Latest.h"
#include "social/clips/VideoDyController.h"
#include "ui/lists/ListPages.h"
#include "ui/mvc/BaseView.h"

// Keeps a tab, the posts listed under it and the index of one item, and shows the posts as rows
// that the list view asks for by index. The drag handlers and OnMove deal with swipes, while the
// Refresh methods take in changed follows, likes and comment counts by the id they belong to.
class VideoDyPinLunPlane;
namespace engine {
class ListRow;
class ListView;
struct PointerEvent;
} // namespace engine

class VideoDyView final : public brask::uikit::BaseView {
    DESCRIBED(VideoDyView)
    VideoDyView() : BaseView({.mPrefabPath = "UIVideoDy"}) {}

    void OnCreate() override;
    void OpenPinLun(const Shared<CircleData>& post);

private:
    void ShowTab(VideoDyController::Tab tab);
    void LoadMore();
    void AddList(const Shared<CircleList>& posts);
    void ShowState();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void OnBeginDrag(const engine::PointerEvent& event);
    void OnListDragEnd(const engine::PointerEvent& event);
    void OnMove(int step);
    void TellPages();

    void Listen();
    // Goes by user, not by post: one author may have several posts in the list, so a single call
    // can concern more than one of them. The three below name a single post.
    void RefreshGuanZhu(const std::string& userid, const int& follow);
    void RefreshDianZan(const std::string& post_id, const int& stared);
    void RefreshDianZanNum(const std::string& post_id, const int& likes);
    void RefreshPingLunNum(const std::string& post_id, const int& comments);
    // Declared without a body, so it can be used only where its definition can be seen as well.
    template <class F>
    void UpdatePosts(F change);

    VideoDyController::Tab curbtnIndex = VideoDyController::Recommended;
    ListPages<CircleData> posts_;
    int curitemindex = 0;
    Latest list_{this};
    bool isrequest = false, hasFailed_ = false;
    float startdownpos = 0;

    Ref<engine::ListView> loopListView2;
    Ref<VideoDyPinLunPlane> videoDyPinLunPlane;
    Ref<Node> waiting_, failed_, nothing_;
};
