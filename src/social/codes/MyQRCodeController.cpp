/*
 * Opens and closes a popup on messages and fills it with the signed-in user's name, head and code.
 * The code takes two steps: the server replies with an address, then the picture there is
 * downloaded and put on the page. Saving reads the texture back from the page, so it keeps
 * whatever code is shown at that moment. The controller's Init has to run before the view is
 * created, because the view binds its close button to the controller's instance.
 */
#include "social/codes/MyQRCodeController.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MyQRCodeView, brask::uikit::BaseView)
DESCRIBE(MyQRCodeController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void MyQRCodeController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::MyQRCodeView, {this, &MyQRCodeController::Open});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &MyQRCodeController::Close});
}
void MyQRCodeController::Open() { UIManager::Open(myQRCodeView, EnumUIView::MyQRCodeView); }

void MyQRCodeController::Close() { UIManager::Close(myQRCodeView); }

void MyQRCodeView::OnCreate() {
    BaseView::OnCreate();
    auto tap = [this](const char* name, const Callback<>& action) {
        Frame()->FindDeep(name)->Get<engine::Button>()->clicked.Add(action);
    };
    Callback<> close{MyQRCodeController::Instance(), &MyQRCodeController::Close};
    tap("Back", close);
    tap("RefreshButton", {this, &MyQRCodeView::Refresh});
    tap("save", {this, &MyQRCodeView::Save});
    // The lambda holds its own copy of `close`, as the local one is gone once OnCreate returns.
    // The scanner is asked for first, then this page closes.
    tap("sys", {this, [=] {
                    ::SendMessage(GameCustomEvent::QRCodeScanView);
                    close();
                }});
    Refresh();
}

// Runs once at creation and again on each tap of the button. It reads the account anew and asks
// the server again; no code is kept for reuse.
void MyQRCodeView::Refresh() {
    const auto& user = *MainAccountData::Instance()->userBase;
    Frame()->FindDeep("Name")->Get<engine::Label>()->SetText(engine::PeersText(user.nickname));
    PictureLoader::ShowHead(Frame()->FindDeep("photo")->Get<engine::Picture>(), user.avatar);
    Callback<Ref<engine::Texture>> show{
        this, [this](const Ref<engine::Texture>& code) {
            if (!code)
                return Toast("图片加载失败"); // the old code stays
            Frame()->FindDeep("QRCode")->Get<engine::Picture>()->SetTexture(code);
        }};
    auto load = [=](const Json& reply) {
        DownLoadController::GetInstance()->HeadIconDown(reply["qcode_url"].AsText(), show);
    };
    // When the request fails, `show` isn't called, so the picture stays as it was.
    SharedCall::Ask(PROTOCOLS::qcodeMine, {}, {this, load}, &SharedCall::Ignore);
}

void MyQRCodeView::Save() {
    auto code = Frame()->FindDeep("QRCode")->Get<engine::Picture>()->Texture();
    // A picture without a texture and one that can't be turned into PNG both end up as a failed
    // result, so one check covers the two.
    auto bytes = code ? engine::ReadImage(*code).ToPng() : engine::Failure("");
    if (!bytes) // the code hasn't come
        return Toast("保存失败");
    // The outcome comes through the callback. It captures nothing, so it doesn't need the page to
    // be open still.
    engine::Device::SaveToGallery("Screenshots", "QRCode.png", *bytes,
                                  [](bool isSaved) { Toast(isSaved ? "保存成功" : "保存失败"); });
}
