// DongTaiView: a page with posts by kinds, or with what one user has posted, and ways to post something.
#pragma once

#include "social/feed/CircleData.h"
#include "ui/mvc/BaseView.h"

class DongTaiUi;
class Dongtaifollowplane;
class SelectPhoto;
class SharePlane;
class UserRecommendList;

class DongTaiView final : public brask::uikit::BaseView {
    DESCRIBED(DongTaiView)
    DongTaiView() : BaseView({.mPrefabPath = "UIDongTai"}) {}

    void ChangeTab(DongTaiType dongTaiType, const std::string& userid = "");
    void Reload(DongTaiType dongTaiType); // if it shows that kind

    void OnCreate() override;
    void OnDestroy() override;

private:
    void PageBtnClick(DongTaiType kind);
    void ClosePhotoBtnClick() { photobg->SetActive(false); }
    void AlbumBtnClick(); // a photo of the phone
    void VideoBtnClick(); // a film of the phone
    void PaizhaoBtnClick();
    void ShowAddFriend(const List<Shared<UserRecommendList>>& people);
    void GetPhotoCallback(const bool& isPosted);

    Ref<DongTaiUi> _dongTaiUi;
    Ref<Dongtaifollowplane> dongtaifollowplane;
    Ref<SelectPhoto> selectPhoto;
    Ref<SharePlane> sharePlane;
    Ref<Node> photobg; // ways to post something
};
