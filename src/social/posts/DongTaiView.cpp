/*
 * Joins the tabs of the page to one list of posts and offers the ways to post something. A tap on
 * a tab and a call of ChangeTab both end in the list's PageClick, which loads from the start. If
 * the list of followed people's posts comes back empty, people to follow are asked for and shown
 * on a plane. Pictures and videos are picked on the device and handed to their forms, and
 * ReleasPhotoClose reports back whether something was posted.
 */
#include "social/posts/DongTaiView.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "hub/HomePageData.h"
#include "media/publish/RelasePhotoForm.h"
#include "media/publish/SelectPhoto.h"
#include "social/SharePlane.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/Dongtaifollowplane.h"
#include "social/posts/DongTaiController.h"
#include "social/posts/DongTaiUi.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"

DESCRIBE(DongTaiView, brask::uikit::BaseView)

static constexpr std::pair<DongTaiType, const char*> tabs[] = {{DongTaiType::Find, "findBtn"},
                                                               {DongTaiType::GuanZhu, "guanzhuBtn"},
                                                               {DongTaiType::Fujin, "fujinBtn"},
                                                               {DongTaiType::My, "myBtn"}};

void DongTaiView::OnCreate() {
    BaseView::OnCreate();
    auto node = [this](const char* name) { return mFrameObj->FindDeep(name); };
    auto tap = [&](const char* name, const Callback<>& then) {
        node(name)->Get<engine::Button>()->clicked.Add(then);
    };
    auto pages = DongTaiController::GetInstance();
    _dongTaiUi = node("Posts")->Get<DongTaiUi>();
    // Set here, before a first PageClick can bring an empty list.
    _dongTaiUi->nobodyFollowed = {
        this, [=, this] { pages->AddFollowFriend({this, &DongTaiView::ShowAddFriend}); }};
    for (auto [kind, name] : tabs)
        node(name)->Get<engine::Toggle>()->changed.Add({this, [this, kind](bool isOn) {
                                                            // The toggle that goes off reports a change too;
                                                            // without this check its kind would be loaded as
                                                            // well.
                                                            if (isOn)
                                                                PageBtnClick(kind);
                                                        }});
    dongtaifollowplane = node("followplayerPlane")->Get<Dongtaifollowplane>();
    selectPhoto = node("selectphoto")->Get<SelectPhoto>();
    sharePlane = node("sharePlane")->Get<SharePlane>();
    photobg = node("photobg");

    tap("Back", {pages, &DongTaiController::CloseDongTai});
    tap("shareBtn", {this, [this] { sharePlane->SetShow(true); }});
    tap("photoBtn", {this, [this] { photobg->SetActive(true); }});
    tap("closePhotoBtn", {this, &DongTaiView::ClosePhotoBtnClick});
    auto way = [&](const char* name, const Callback<>& then) {
        // The button gets two listeners, so that choosing a way also closes the panel that offered
        // it.
        tap(name, {this, &DongTaiView::ClosePhotoBtnClick});
        tap(name, then);
    };
    way("albumBtn", {this, &DongTaiView::AlbumBtnClick});
    way("videoBtn", {this, &DongTaiView::VideoBtnClick});
    way("paizhaoBtn", {this, &DongTaiView::PaizhaoBtnClick});
    Watcher::On(MoxEventType::ReleasPhotoClose, {this, &DongTaiView::GetPhotoCallback});
}

void DongTaiView::OnDestroy() {
    // Without OnCreate there is no plane yet. It's hidden while the page still stands, before the
    // base takes it down.
    if (dongtaifollowplane)
        dongtaifollowplane->SetActive(false); // which gives the hub's tabs back
    BaseView::OnDestroy();
}

// -- Its posts -----------------------------------------------------------------------------------------------------

void DongTaiView::ChangeTab(DongTaiType kind, const std::string& userid) {
    // These belong to the user's own page and are hidden over somebody else's posts. They come
    // back with the next other kind.
    for (const char* own : {"Tabs", "shareBtn", "photoBtn"})
        mFrameObj->FindDeep(own)->SetActive(kind != DongTaiType::other);
    for (auto [each, name] : tabs)
        if (each == kind)
            mFrameObj->FindDeep(name)->Get<engine::Toggle>()->SetOnSilently(true);
    _dongTaiUi->PageClick(kind, userid);
}

void DongTaiView::PageBtnClick(DongTaiType kind) { _dongTaiUi->PageClick(kind); }

void DongTaiView::Reload(DongTaiType kind) {
    // A kind that isn't shown needs nothing, since its tab loads from the start when tapped. No
    // user is passed on, so this suits the kinds that have a tab.
    if (_dongTaiUi->Kind() == kind)
        _dongTaiUi->PageClick(kind);
}

void DongTaiView::ShowAddFriend(const List<Shared<UserRecommendList>>& people) {
    // The user may have changed the tab before the answer came; then the plane would cover the
    // wrong posts.
    if (_dongTaiUi->Kind() == DongTaiType::GuanZhu && !people.empty())
        dongtaifollowplane->SetDate(people);
}

// -- Posting something ---------------------------------------------------------------------------------------------

void DongTaiView::AlbumBtnClick() {
    auto take = [this](const std::string& path) {
        // An empty path means that nothing was picked, which is no failure and gets no message.
        if (path.empty())
            return;
        // Reading ends later, so the form opens from here. The log gets the path and the reason,
        // the user just a short message.
        auto open = [=, this](const Result<engine::Image>& image) {
            if (image)
                return selectPhoto->OpenView(engine::MakeTexture(*image));
            Log::Error(path + ": " + image.error());
            Toast("操作失败");
        };
        engine::Image::ReadLater(path, engine::Image::ForScreens, {this, open});
    };
    engine::Device::PickPicture(Translated("选择图片"), Callback<std::string>{this, take});
}

void DongTaiView::VideoBtnClick() {
    auto take = [this](const std::string& path) {
        if (path.empty())
            return;
        // The whole film is read before the form opens, so a file that can't be read leaves the
        // user on this page.
        auto film = ConstantUtils::FileGetBytes(path);
        if (!film) {
            Log::Error(path + ": " + film.error());
            return Toast("操作失败");
        }
        constexpr float side = 512;
        // The form is asked for only after the message that opens it; if there is none even then,
        // nothing more happens.
        SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
        if (auto form = RelasePhotoForm::Instance())
            form->ShowVideoRelase("", *film, path, side, side);
    };
    engine::Device::PickFile(
        {engine::Device::FileDialog::Use::Open, Translated("选择视频"), "*.mp4", ""},
        Callback<std::string>{this, take});
}

// The feed shows what comes of it.
void DongTaiView::PaizhaoBtnClick() {
    DongTaiNewController::GetInstance()->ToPhoto();
    // Comes last because it closes this very page.
    DongTaiController::GetInstance()->CloseDongTai();
}

void DongTaiView::GetPhotoCallback(const bool& isPosted) {
    // A new post is shown among those of followed people. If nothing was posted, the tab stays as
    // it was.
    if (isPosted)
        ChangeTab(DongTaiType::GuanZhu);
}
