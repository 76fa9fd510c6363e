// DongTainewView: the feed's page, a tab of the hub: what is recommended, and what those post whom one follows; or all
// that somebody else has posted. The pages of a post and of the notices lie over it.
#pragma once

#include "social/feed/CircleData.h"
#include "social/feed/CommentData.h"
#include "ui/mvc/BaseView.h"

class DongTainewDetailPlane;
class DongTainewList;
class Dongtaifollowplane;
class Dongtainewmessageplane;
class RequestListItem;
class UserRecommendList;
namespace engine {
class Label;
class Picture;
class Toggle;
} // namespace engine

class DongTainewView final : public brask::uikit::BaseView {
    DESCRIBED(DongTainewView)

    // What has come; posts for another tab than the open one are not shown.
    void ShowList(DongTaiType dongTaiType, const Shared<CircleList>& circleList); // from the start
    void AddList(DongTaiType dongTaiType, const Shared<CircleList>& circleList);
    void ShowRefused(DongTaiType dongTaiType);
    void SuggestPeople(); // where nobody is followed
    void SetAsFirstSibling() { ParentHolder()->SetFirstSibling(); }

    void OnCreate() override;
    void OnActive() override;
    void OnDeactive() override;

protected:
    void ParseViewCfgData() override;

private:
    void Listen(bool on);
    void ChangeTab(const Any& dongTaiType);
    void ShowTab(const Any& dongTaiType);
    void PageBtnClick(DongTaiType kind);
    void PageClick(DongTaiType kind);
    void ShowPageBtn(DongTaiType kind);

    void ShowAddFriend(const List<Shared<UserRecommendList>>& people);

    void TopRefreshClick();
    void EndRefresh();
    void ShowToprefreshorMessage(const bool& totop);
    void MessageClick();
    void ShowMessageCount(const int& unread);
    void AskMessageCount(const int& messages, const int& notifications);
    void DaohangClick();
    void ShowWays(bool unfolds); // to post something
    void FoldWays();
    void BackBtnClick();

    void ShowDongtaiTexture(const std::string& texname);
    void ForgetPicture();
    void VideoTextureClick();
    void DongTaiClickToDetail(const Shared<CircleData>& post, const DongTaiType& kind);
    void OnPost(const bool& isOpen);
    void DongTaiMessageClickToDetail(const Shared<CircleData>& post,
                                     const Shared<CommentData>& comment,
                                     const Shared<ReplyData>& reply);

    Ref<engine::Toggle> findBtn, guanzhuBtn;
    Ref<Node> backBtn, topRefreshBtn, messageBtn, daohangBtn, bottomNode, videotextureBtn, nothing_;
    Ref<engine::Label> name_; // whose posts these are, if all are one person's
    Ref<engine::Picture> videoTexture;
    Ref<DongTainewList> dongTainewList;
    Ref<RequestListItem> totoprequestitem; // while it loads anew
    Ref<DongTainewDetailPlane> dongTainewDetailPlane;
    Ref<Dongtainewmessageplane> dongtainewmessageplane;
    Ref<Dongtaifollowplane> dongtaifollowplane;
    DongTaiType curdongTaiType = DongTaiType::def;
    HiddenPages tabs_; // below the picture that is shown large
};
