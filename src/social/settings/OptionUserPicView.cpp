/*
 * Lets users put a picture into the ring, size it and send it as their head picture. Photos from
 * the album, the phone or the camera end in RefreshPhoto; ScreenShot cuts out what the ring shows
 * and sends it, while a tap on a ready picture sends that one at once. Both sends report to the
 * callback from Sent, which decides whether the page closes. The three Latest members drop answers
 * that something newer has overtaken, and isChosen_ guards a picture that isn't saved yet.
 */
#include "social/settings/OptionUserPicView.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "media/album/PhotoVideoController.h"
#include "media/photo/PhotoGraphForm.h"
#include "proto/records/MasterData.h"
#include "social/settings/PhotoFrame.h"
#include "social/settings/SystemProxy.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(OptionUserPicView, Behaviour, FIELDS(frame, Photoscale, shows, sure, obj_pic_item),
         METHODS(ScreenShot, OnAlbum, OnPhoto, OnCamera, Back))

void OptionUserPicView::Created() {
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &OptionUserPicView::OnChanged});
}
// Only textures made for this page are in own_. Those that come from the download or resource
// managers are not destroyed here.
void OptionUserPicView::Destroyed() { Destroy(own_); }

void OptionUserPicView::FirstRun() {
    if (!MainAccountData::Instance()) // a preview of the template has no account
        return;
    // The slider moves the frame and the text, and a zoom made in the frame moves the slider back
    // through ShowZoom.
    Photoscale->changed.Add({frame, &PhotoFrame::SetZoom});
    Photoscale->changed.Add({this, &OptionUserPicView::ShowZoom});
    frame->zoomed.Add({this, &OptionUserPicView::ShowZoom});
    ShowZoom(frame->Zoom());
    CreateHeads();
    Enter();
}

void OptionUserPicView::ShowZoom(const float& zoom) {
    // Silently, or the slider would report to the frame the zoom that has just come from there.
    Photoscale->SetValueSilently(zoom);
    // Zoom 0 reads 100%, and the starting zoom of 0.5 reads 150%.
    shows->SetText(ToText(int(std::lround((1 + zoom) * 100))) + "%");
}

// -- Where it comes from -------------------------------------------------------------------------------------------

void OptionUserPicView::Enter() {
    photo_.Next();
    auto show = [this](const Ref<engine::Texture>& photo) {
        // Without a photo the ring keeps what it shows.
        if (photo)
            frame->Show(photo);
    };
    DownLoadController::GetInstance()->HeadIconDown(MainAccountData::Instance()->userBase->avatar,
                                                    photo_.IfWanted(show));
}

// A picture that was sent before this page opened has been taken.
void OptionUserPicView::OnChanged(const bool&, const Shared<MasterData>&) {
    // A chosen picture that isn't saved must not be replaced by the account's own.
    if (!isChosen_)
        Enter();
}

void OptionUserPicView::RefreshPhoto(const Ref<engine::Texture>& photo) {
    // Drops a head picture or photo still on its way, which would otherwise cover this one when it
    // arrives.
    photo_.Next();
    isChosen_ = true;
    constexpr float start = 0.5f;
    frame->SetZoom(start);
    frame->Centre();
    frame->Show(photo);
    ShowZoom(start);
}

void OptionUserPicView::ShowOwn(const Ref<engine::Texture>& photo) {
    RefreshPhoto(photo);
    // The old texture goes only now, when the frame already shows the new one.
    Destroy(std::exchange(own_, photo));
}

void OptionUserPicView::OnAlbum() {
    // Tells Sent that the user is looking for another picture, so a send that succeeds meanwhile
    // doesn't close the page.
    look_.Next();
    auto album = PhotoVideoController::GetInstance();
    album->mDataModel->SetPhotoVideoType(PhotoVideoType::PhotoAlbum);
    album->SetPhotoVideoCall({this, &OptionUserPicView::OnChosen});
    SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
}

void OptionUserPicView::OnChosen(const int&, const List<Shared<JsonPhotoVideoDataList>>& photos) {
    // Only the first photo counts, and the list must not be empty.
    std::string name = photos.front()->album_url;
    photo_.Next();
    auto show = [=, this](bool isThere) {
        if (isThere)
            RefreshPhoto(ResourceManager::GetInstance()->LoadTexture2D(name));
        else
            Toast("打不开这张图片");
    };
    DownLoadController::GetInstance()->TextureDown(name, photo_.IfWanted(show), DownType::Album);
}

void OptionUserPicView::OnPhoto() {
    look_.Next();
    auto show = [this](const std::string& path) {
        // Nothing was picked. Returning before photo_.Next() lets a picture that is already on its
        // way still arrive.
        if (path.empty())
            return;
        photo_.Next();
        auto read = [this](const Result<engine::Image>& photo) {
            if (photo)
                ShowOwn(engine::MakeTexture(*photo));
            else
                Toast("打不开这张图片");
        };
        engine::Image::ReadLater(path, engine::Image::ForScreens, photo_.IfWanted(read));
    };
    engine::Device::PickPicture(Translated("选择图片"), Callback<std::string>(this, show));
}

void OptionUserPicView::OnCamera() {
    look_.Next();
    auto show = [this](const Ref<engine::Texture>& photo) {
        if (photo)
            ShowOwn(photo);
    };
    SendMessage(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW);
    PhotoGraphForm::Instance()->SetCloseCallBack(Callback<Ref<engine::Texture>>(this, show), false);
}

void OptionUserPicView::CreateHeads() {
    for (const auto& [id, head] : CfgManager::Instance().dic_vantor_avater_sys) {
        auto item = obj_pic_item->Copy(obj_pic_item->Parent());
        item->SetActive(true);
        PictureLoader::Show(item->Get<engine::Picture>(), head->avatar_url, DownType::Texture);
        // The name is copied for the later click, and Sent() is called only then, so that the
        // button gets busy with the tap and not while the list is built.
        item->Get<engine::Button>()->clicked.Add(
            {this,
             [this, name = std::string(head->avatar_url)] { SystemProxy::SetHead(name, Sent()); }});
    }
}

// -- Where it goes -------------------------------------------------------------------------------------------------

// Only pictures that are transparent in places need a PNG, which is larger.
static Result<std::string> FileOf(const engine::Image& image) {
    const auto& pixels = image.Pixels();
    // Pixels take four bytes with the alpha last, so this looks at bytes 3, 7, 11 and so on, and
    // stops at the first that isn't opaque.
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        if (pixels[i] < 255)
            return image.ToPng();
    return image.ToJpeg();
}

void OptionUserPicView::ScreenShot() {
    constexpr int side = 540;
    // Nothing to cut out yet, or a send is still running.
    if (!frame->Photo() || sure->IsBusy())
        return;
    auto file = FileOf(frame->Cut(side));
    // Returns before Sent() is called, which would leave the button busy with no answer to free
    // it.
    if (!file)
        return Log::Error(file.error());
    SystemProxy::UpdataUserHead(*file, Sent());
}

// Tells the result, also when the page is closed by then. The page stays open for who has looked for another picture.
Callback<bool> OptionUserPicView::Sent() {
    sure->SetBusy(true);
    sent_.Next();
    // Both tests are taken at the moment of sending. If the user opens the album before the answer
    // comes, isLast fails and the page stays; if a new photo is also chosen, isShown fails and
    // isChosen_ stays true for it.
    auto end = [this, isShown = photo_.StillWanted(), isLast = look_.StillWanted()](bool worked) {
        sure->SetBusy(false);
        if (worked && isShown())
            isChosen_ = false;
        if (worked && isLast())
            Close();
    };
    // The toast stands outside IfWanted, so every result is told, while end runs only for the
    // newest send and a page that is still there.
    return [end = sent_.IfWanted(end)](bool worked) {
        Toast(worked ? "设置头像成功" : "保存失败，请再试一次");
        end(worked);
    };
}

void OptionUserPicView::Back() {
    // While a send is running there is nothing to ask: it goes on without the page, and its toast
    // still tells the result.
    if (!isChosen_ || sure->IsBusy())
        return Close();
    // The page closes by itself once the server has the picture.
    auto save = [this](const Callback<bool>&) { ScreenShot(); };
    LeaveQuestion::Ask({this, &OptionUserPicView::Close}, {this, save});
}

void OptionUserPicView::Close() {
    Callback<> back = backAct; // a copy, since closing ends this page
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_UserPic_VIEW);
    // Without a callback the user page opens. The empty Any leaves that page's own way back
    // unchanged.
    if (back)
        back();
    else
        SendMessage(GameCustomEvent::OPEN_UIOPTION_User_VIEW, Any());
}
