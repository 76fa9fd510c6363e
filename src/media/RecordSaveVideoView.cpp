#include "media/RecordSaveVideoView.h"

#include "config/account/MainAccountData.h"
#include "core/util/DateTime.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "platform/PalluPlatformSDK.h"
#include "server/WebController.h"
#include "server/calls/Replies.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(RecordSaveVideoView, MoxForm, FIELDS(micon, ShareIt),
         METHODS(SaveBtye, Share, OnClickClose))

void RecordSaveVideoView::OnAwake() {
    MoxForm::OnAwake();
    *instance_ = this;
}

void RecordSaveVideoView::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    SetScreenLand();
    mcloseback = {};
}

// As large as there is room for it.
void RecordSaveVideoView::ShowRelase(const std::string& datas, float, float) {
    curphototdata = datas;
    auto image = engine::Image::Decode(datas);
    if (!image)
        return Log::Error(image.error());
    auto before = std::exchange(texture_, engine::MakeTexture(*image, {.mipMaps = true}));
    micon->SetTexture(texture_);
    Destroy(before);
}

void RecordSaveVideoView::Destroyed() { Destroy(texture_); }

void RecordSaveVideoView::SaveBtye() {
    engine::Device::SaveToGallery("GalleryPhoto", FormatDate(LocalNow(), "yyyyMdHms") + ".jpg",
                                  curphototdata,
                                  [](bool isSaved) { Toast(isSaved ? "保存成功" : "保存失败"); });
}

void RecordSaveVideoView::Share() {
    if (ShareIt->IsBusy())
        return;
    ShareIt->SetBusy(true);
    auto uploaded = [this](const Shared<UpLoad_Info>& info) {
        ShareIt->SetBusy(false);
        PalluPlatformSDK::GetInstance()->sharedLink(
            "SceneTakePhoto", "Quib scene display",
            MainAccountData::Instance()->cdn_url + "/album/" + info->image, {}, {}, {});
    };
    auto failed = [this] {
        ShareIt->SetBusy(false);
        Toast("上传失败");
    };
    WebController::Instance()->UpLoadPhotoAlbun("pic.jpg", curphototdata, {this, uploaded},
                                                {this, failed});
}

void RecordSaveVideoView::OnClickClose() {
    auto closed = std::exchange(mcloseback, {});
    SendMessage(GameCustomEvent::CLOSE_SAVESCENEPHOTO_VIEW);
    closed();
}
