/*
 * Sends pictures and films to the server and hands the caller what the reply says of them. Album
 * pictures and element textures share one helper, which reads "upload_info" from the reply; films
 * go by a call of their own. A texture is first encoded as PNG and posted in a form with the
 * user's token, and a picture from the gallery takes that same path.
 */
#include "server/calls/UploadCalls.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/web/WebForm.h"
#include "net/http/SharedCall.h"
#include "server/calls/Replies.h"
#include "util/ConstantUtils.h"

using engine::Texture;
using SharedCall::Read;

static void UploadPicture(const char* path, const char* part, const std::string& name,
                          std::string bytes, const Callback<Shared<UpLoad_Info>>& action,
                          const Callback<>& error) {
    // `error` takes no argument, so this wrapper drops the Json. It is handed over twice, as the
    // fallback of the read and as the failure callback of the upload itself.
    Callback<Json> failed = [error](const Json&) { error(); };
    WebManager::GetInstance()->UploadFileImage(
        path, name, std::move(bytes), Read("upload_info", action).Or(failed), failed, part);
}

void UploadCalls::UpLoadPhotoAlbun(const std::string& name, std::string datas, Uploaded action,
                                   const Callback<>& error) {
    UploadPicture(PROTOCOLS::uploaduploadAlbum, "image", name, std::move(datas), action, error);
}

void UploadCalls::UploadElemen(const std::string& name, std::string datas, Uploaded action,
                               const Callback<>& error) {
    UploadPicture(PROTOCOLS::uploadElement, "mapping", name, std::move(datas), action, error);
}

void UploadCalls::UpLoadVideoAlbun(const std::string& fname, std::string videodatas,
                                   std::string imagedatas, Uploaded action) {
    WebManager::GetInstance()->UploadFileVideo(PROTOCOLS::uploaduploadAlbum, fname,
                                               std::move(videodatas), std::move(imagedatas),
                                               Read("upload_info", action).Or({}), {});
}

void UploadCalls::UpLoadImage(const Ref<Texture>& defTexture, const Sent& callback,
                              bool isDownLoad) {
    // Without a texture nothing is sent and `callback` doesn't run. The same holds when the
    // encoding fails, but that is logged.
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
            // With isDownLoad the caller hears only once the download has ended, whether it worked
            // or not, as the bool is dropped.
            if (isDownLoad)
                DownLoadController::GetInstance()->TextureDown(
                    url, [=](bool) { callback(url, defTexture); }, DownType::Texture);
            else
                callback(url, defTexture);
        },
        &SharedCall::Ignore);
}

void UploadCalls::GetImageFromGallery(const Sent& callback) {
    // An empty path means there is no picture: nothing is uploaded and `callback` stays silent.
    engine::Device::PickPicture(Translated("选择图片"), [callback](const std::string& path) {
        if (!path.empty())
            UpLoadImage(ConstantUtils::FileGetTexure(path), callback, false);
    });
}
