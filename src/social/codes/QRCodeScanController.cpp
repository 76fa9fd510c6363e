/*
 * Turns a code into a person. Text comes from the camera or from a photo of the album, and both
 * ways meet in OnCode, which asks the server whose it is. A known user closes the card pages and
 * this one, then opens that user's page unless it is the user's own. The decoder reports one code
 * and then rests, so each path that stays on the page has to start it again, through Play or
 * Reset. The controller opens and closes the page on messages.
 */
#include "social/codes/QRCodeScanController.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/image/Image.h"
#include "engine/scene/Tween.h"
#include "net/http/SharedCall.h"
#include "proto/records/MasterData.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/codes/QRCodeControl.h"
#include "social/codes/QRScanCamera.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PageAbove.h"

DESCRIBE(QRCodeScanView, brask::uikit::BaseView)
DESCRIBE(QRCodeScanController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// Android's own name for the camera permission; it has to match exactly.
constexpr const char* MayFilm = "android.permission.CAMERA";

void QRCodeScanController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::QRCodeScanView, {this, &QRCodeScanController::Open});
    BindMsg(GameCustomEvent::OPEN_FriendsHomePage_VIEW,
            {this, [this](const Any&) { Close(); }}); // the camera doesn't run below that page
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &QRCodeScanController::Close});
}

void QRCodeScanController::Open() { UIManager::Open(qRCodeScanView, EnumUIView::QRCodeScanView); }

void QRCodeScanController::Close() { UIManager::Close(qRCodeScanView); }

// -- The page ----------------------------------------------------------------------------------------------------

void QRCodeScanView::OnCreate() {
    BaseView::OnCreate();
    auto tap = [this](const char* name, void (QRCodeScanView::*action)()) {
        Frame()->FindDeep(name)->Get<engine::Button>()->clicked.Add({this, action});
    };
    tap("Back", &QRCodeScanView::Leave);
    tap("myalbum", &QRCodeScanView::FromAlbum);
    tap("Allow", &QRCodeScanView::Allow);
    // Bound apart from the others, since `tap` takes only methods of this view. The scanner leaves
    // before the card is asked for.
    Frame()
        ->FindDeep("myQrcode")
        ->Get<engine::Button>()
        ->clicked.Add({this, [this] {
                           Leave();
                           ::SendMessage(GameCustomEvent::Open_QRCodeView);
                       }});
    auto line = Frame()->FindDeep("Line");
    engine::MoveLocalTo(line, line->LocalPosition() - Vector3{0, 680, 0}, 2,
                        engine::Ease::InOutSine)
        .SetLoops(-1, engine::TweenLoop::BackAndForth);
    e_qrController = Frame()->Get<QRDataDecoder>();
    // Set before the camera starts, because the decoder calls it without looking whether it is
    // there.
    e_qrController->onQRScanFinished = {this, &QRCodeScanView::OnSeen};
    PageAbove::Watch(*mFrameObj, {this, &QRCodeScanView::Leave}); // a banner's, say
}

void QRCodeScanView::OnActive() {
    BaseView::OnActive();
    Play();
}
void QRCodeScanView::Leave() { QRCodeScanController::Instance()->Close(); }

// The album works without a camera, too.
void QRCodeScanView::Play(const Callback<>& failed) {
    // StartWork is tried only once the permission is there. The frame and the Allow button are
    // opposites, so the page shows one or the other. OnActive and the album paths pass no
    // `failed`, so for them the button is the only sign that the camera isn't running.
    auto start = [=, this](bool isAllowed) {
        bool films = isAllowed && e_qrController->StartWork();
        Frame()->FindDeep("Frame")->SetActive(films);
        Frame()->FindDeep("Allow")->SetActive(!films);
        if (!films)
            failed();
    };
    if (engine::Device::HasPermission(MayFilm))
        start(true);
    else
        engine::Device::AskPermission(MayFilm, {this, start});
}
// Phones don't ask their user again and again.
void QRCodeScanView::Allow() {
    // If the system refuses without showing a question, the tap would seem to do nothing; the
    // toast tells the user that it was heard.
    Play([] { Toast("相机不可用"); });
}
void QRCodeScanView::Stop() { e_qrController->StopWork(); }

// -- Whose code it is --------------------------------------------------------------------------------------------

// One that was refused stays before the camera for a while.
void QRCodeScanView::OnSeen(const std::string& text) {
    // The refused code is passed over until its pause ends, but the decoder must be reset to go on
    // looking. A different code goes to the server at once.
    if (text == refused_ && Clock::Now() < askAgain_)
        return e_qrController->Reset();
    OnCode(text);
}

// Only the server knows what codes mean.
void QRCodeScanView::OnCode(const std::string& text) {
    auto unknown = [=, this](const Json& reply) {
        // A code refused at time 100 is passed over before 105 and asked about again from 105 on.
        // Only the latest refused code is remembered.
        constexpr double Pause = 5;
        SayFailed(reply, "这张名片找不到人");
        refused_ = text;
        askAgain_ = Clock::Now() + Pause;
        // The decoder stopped at this code, or the album stopped the camera; either way scanning
        // has to start again.
        Play();
    };
    SharedCall::Ask(
        PROTOCOLS::qcodeDiscern, {{"qcode_str", text}},
        SharedCall::Read("user_info", Callback<Shared<MasterData>>(this, &QRCodeScanView::OnUser)),
        {this, unknown});
}

void QRCodeScanView::OnUser(const Shared<MasterData>& user) {
    // A copy of its own, so the id doesn't depend on the record while the pages close.
    const std::string id = user->user_id;
    ClosePagesBefore();
    Leave();
    // For the user's own code the pages close and nothing else opens.
    if (id != OwnId())
        UIMyCenterCtr::GetInstance()->OpenFriend(id);
}

void QRCodeScanView::ClosePagesBefore() {
    ::SendMessage(GameCustomEvent::Close_QRCodeView);
    ::SendMessage(GameCustomEvent::Close_AddFriendView);
}

// -- A photo of one ----------------------------------------------------------------------------------------------

void QRCodeScanView::FromAlbum() {
    // The camera rests while the user picks, and a read still under way is dropped, so it can't
    // open somebody's page meanwhile. No picture, no code in it or an unknown one leads back to
    // Play.
    Stop();
    engine::Device::PickPicture(Translated("选择图片"), {this, &QRCodeScanView::OnPhoto});
}

void QRCodeScanView::OnPhoto(const std::string& path) {
    if (path.empty()) // they chose none
        return Play();
    auto read = [this](const std::string& text) {
        if (!text.empty())
            return OnCode(text);
        Toast("图片里没有名片");
        Play();
    };
    // A picture that can't be read is logged and then handled like one without a code, so the user
    // gets the same message and the camera starts again.
    auto decode = [=, this](const Result<engine::Image>& picture) {
        if (picture)
            return e_qrController->DecodeByStaticPic(*picture, {this, read});
        Log::Warning(picture.error());
        read("");
    };
    engine::Image::ReadLater(path, engine::Image::AsItIs, {this, decode});
}
