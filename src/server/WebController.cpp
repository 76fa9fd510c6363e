/*
 * Sends single requests to the web API and turns each reply into what the caller's callback takes:
 * a record, a list, raw JSON or a plain yes or no. Most go through SharedCall's Ask, where Read
 * picks a member of the reply and Ignore stands in for a failure handler, so the caller hears
 * nothing of a refusal. Pictures take another path: GetImageFromGallery loads the chosen file and
 * passes it to UpLoadImage, which posts it as a form with the account's token.
 */
#include "server/WebController.h"

#include "assets/download/DownLoadController.h"
#include "avatar/record/ClothElementData.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/web/WebForm.h"
#include "net/http/SharedCall.h"
#include "social/feed/CommentData.h"
#include "util/ConstantUtils.h"

DESCRIBE(WebController, CSingletion<WebController>)

using SharedCall::Ask, SharedCall::Ignore, SharedCall::Read;

// The post's id travels as "game_id", the field this address is asked with.
void WebController::GetMusicGameReplyList(const std::string& post_id, const std::string& comment_id,
                                          const Callback<Shared<CircleReplyList>>& callback,
                                          int page, int pageSize) {
    Ask(PROTOCOLS::musicGameCommentReply,
        {{"game_id", post_id}, {"comment_id", comment_id}, {"page", page}, {"pageSize", pageSize}},
        Read("comment", callback), &Ignore);
}

// The callback gets the "game_data" part as it came, without conversion to a record.
void WebController::GetGameData(const std::string& game_id, const std::string& room_id,
                                const Callback<Json>& callback) {
    Ask(
        PROTOCOLS::roomGame, {{"game_id", game_id}, {"room_id", room_id}},
        [callback](const Json& reply) { callback(reply["game_data"]); }, &Ignore);
}

// The callback hears of both outcomes, true for a reply and false for a refusal; what either of
// them contains is not passed on.
void WebController::ElementMineTop(const std::string& element_id, const std::string& type,
                                   const Callback<bool>& callback) {
    Ask(
        PROTOCOLS::elementMineTop, {{"element_id", element_id}, {"type", type}},
        [callback](const Json&) { callback(true); }, [callback](const Json&) { callback(false); },
        Asking::Quiet);
}

void WebController::GetClothMine(const std::string&, Clothes callback) {
    Ask(PROTOCOLS::clothMine, {}, Read("cloth_list", callback), &Ignore, Asking::Quiet);
}
void WebController::GetUserMould(const std::string&, Clothes callback) {
    Ask(PROTOCOLS::userModel, {}, Read("model_list", callback), &Ignore, Asking::Quiet);
}

// Without a texture, or when it can't be encoded, nothing is sent and the callback is not called.
// The same holds for a refused upload, so a caller mustn't wait for the callback to end a busy
// state.
void WebController::UpLoadImage(const Ref<engine::Texture>& defTexture, const Sent& callback,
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
            // With isDownLoad the callback waits until the download of the new address has
            // reported, and is then called whatever the result was. Otherwise it is called at
            // once. In both cases it gets the texture that was passed in, which the lambda keeps
            // alive until then.
            std::string url = reply["upload_info"]["image"].AsText();
            if (isDownLoad)
                DownLoadController::GetInstance()->TextureDown(
                    url, [=](bool) { callback(url, defTexture); }, DownType::Texture);
            else
                callback(url, defTexture);
        },
        &Ignore);
}

void WebController::GetImageFromGallery(const Sent& callback) {
    // The callback is copied because the choice comes later. An empty path ends the matter
    // silently, and with false the upload answers without a download first.
    engine::Device::PickPicture(Translated("选择图片"), [callback](const std::string& path) {
        if (!path.empty())
            UpLoadImage(ConstantUtils::FileGetTexure(path), callback, false);
    });
}
