#include "server/calls/UploadCalls.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/web/WebForm.h"
#include "net/http/SharedCall.h"
#include "server/calls/AlbumUpload.h"
#include "server/calls/Replies.h"
#include "util/ConstantUtils.h"

using engine::Texture;
using SharedCall::Read;

constexpr Asking Aside = Asking::Quiet | Asking::MoneyAside;

void UploadCalls::UpLoadPhotoAlbun(const std::string& name, std::string datas, Uploaded action,
                                   const Callback<>& error) {
    engine::WebForm photo;
    photo.Add("type", 1).AddFile("image", std::move(datas), name + ".png", "image/jpg");
    Callback<Json> failed = [error](const Json&) { error(); };
    AlbumUpload::Send(photo, Read("upload_info", action).Or(failed), failed, Aside);
}

void UploadCalls::UpLoadVideoAlbun(const std::string& fname, std::string videodatas,
                                   std::string imagedatas, Uploaded action) {
    engine::WebForm film;
    film.Add("type", 2)
        .AddFile("image", std::move(imagedatas), fname + ".jpg", "image/jpg")
        .AddFile("video", std::move(videodatas), fname + ".mp4", "video/mp4");
    AlbumUpload::Send(film, Read("upload_info", action).Or({}), {}, Aside);
}

void UploadCalls::UploadElemen(const std::string& name, std::string datas, Uploaded action,
                               const Callback<>& error) {
    Callback<Json> failed = [error](const Json&) { error(); };
    WebManager::GetInstance()->UploadFileImage(PROTOCOLS::uploadElement, name, std::move(datas),
                                               Read("upload_info", action).Or(failed), failed,
                                               "mapping");
}

void UploadCalls::UpLoadImage(const Ref<Texture>& defTexture, const Sent& callback,
                              bool isDownLoad) {
    if (!defTexture)
        return;
    auto bytes = engine::ReadImage(*defTexture).ToPng();
    if (!bytes)
        return Log::Error(bytes.error());
    engine::WebForm form;
    form.Add("token", MainAccountData::Instance()->token)
        .AddFile("image", std::move(*bytes), "pic.jpg", "image/jpg");
    WebManager::GetInstance()->HttpPostRequest_SendByte(
        PROTOCOLS::uploadScene, form,
        [=](const Json& reply) {
            std::string url = reply["upload_info"]["image"].AsText();
            if (isDownLoad)
                DownLoadController::GetInstance()->TextureDown(
                    url, [=](bool) { callback(url, defTexture); }, DownType::Texture);
            else
                callback(url, defTexture);
        },
        &SharedCall::Ignore);
}

void UploadCalls::GetImageFromGallery(const Sent& callback) {
    engine::Device::PickPicture(Translated("选择图片"), [callback](const std::string& path) {
        if (!path.empty())
            UpLoadImage(ConstantUtils::FileGetTexure(path), callback, false);
    });
}
