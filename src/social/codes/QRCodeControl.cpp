/*
 * Runs the user's card: messages open and close it, and each successful opening fills in name, id
 * and head, then starts on the code and the avatar. The code is fetched once and shared by later
 * openings through a static texture, while a failure leaves it empty so that a button can try
 * again. The avatar gets a random background at once and a random pose as soon as it is there. The
 * list of poses is fetched when first needed and kept by the view. A save takes a picture of the
 * whole page.
 */
#include "social/codes/QRCodeControl.h"

#include "assets/download/DownLoadController.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/stage/AvatarStage.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "media/photo/PagePhoto.h"
#include "net/http/SharedCall.h"
#include "player/actions/AniController.h"
#include "proto/records/m_action_list.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(QRCodeView, brask::uikit::BaseView)
DESCRIBE(QRCodeControl, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- Opening and closing -----------------------------------------------------------------------------------------

void QRCodeControl::Init() {
    BaseController::Init();
    _inst = this;
    BindMsg(GameCustomEvent::Open_QRCodeView, {this, &QRCodeControl::openQRCodeView});
    BindMsg(GameCustomEvent::Close_QRCodeView, {this, &QRCodeControl::hideQRCodeView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &QRCodeControl::hideQRCodeView});
}

// MyDataInit runs after every opening that succeeds, not just the first, so a changed name or head
// shows the next time. It uses the stage that OnCreate finds, so the view must have been created
// by then.
void QRCodeControl::openQRCodeView() {
    if (UIManager::Open(qrCodeView, EnumUIView::QRCodeView))
        qrCodeView->MyDataInit();
}

void QRCodeControl::hideQRCodeView() { UIManager::Close(qrCodeView); }

// -- The card ----------------------------------------------------------------------------------------------------

void QRCodeView::OnCreate() {
    BaseView::OnCreate();
    auto tap = [this](const char* name, const Callback<>& action) {
        Frame()->FindDeep(name)->Get<engine::Button>()->clicked.Add(action);
    };
    tap("Back", {this, [this] { SendMessage(GameCustomEvent::Close_QRCodeView); }});
    tap("ChangeBtn", {this, [this] {
                          changeAniFun();
                          changeBgFun();
                      }});
    tap("CopyBtn", {this, &QRCodeView::copyFun});
    tap("SaveBtn", {this, &QRCodeView::Save});
    tap("ScanningBtn", {this, [this] { SendMessage(GameCustomEvent::QRCodeScanView); }});
    tap("AgainBtn", {this, &QRCodeView::showQR});
    stage = Frame()->FindDeep("ModelImg")->Get<AvatarStage>();
}

// Needs OnCreate to have run, since CreatPre uses the stage. The code and the avatar load
// independently: neither waits for the other or fails with it.
void QRCodeView::MyDataInit() {
    const auto& user = *MainAccountData::Instance()->userBase;
    Frame()->FindDeep("NameText")->Get<engine::Label>()->SetText(engine::PeersText(user.nickname));
    Frame()->FindDeep("IDText")->Get<engine::Label>()->SetText("ID " + user.user_id);
    PictureLoader::ShowHead(Frame()->FindDeep("TouxiangImg")->Get<engine::Picture>(), user.avatar);
    showQR();
    CreatPre();
}

// The clipboard gets the bare id; only the message puts brackets round it.
void QRCodeView::copyFun() {
    engine::Device::SetClipboard(OwnId());
    UniversalHnit::Show(1.5f, Translated("已复制QUIB ID") + "  [" + OwnId() + "]");
}

// -- The code ----------------------------------------------------------------------------------------------------

void QRCodeView::showQR() {
    // Back to the waiting state: no retry, nothing to save. ShowCode ends this state on every
    // path, be it a stored code, a downloaded one or a failure.
    Frame()->FindDeep("AgainBtn")->SetActive(false);
    Frame()->FindDeep("Waiting")->SetActive(true);
    Frame()->FindDeep("SaveBtn")->Get<engine::Button>()->SetInteractable(false);
    // A code loaded earlier, even by a view that is gone, is shown without asking the server.
    if (*qrTex)
        return ShowCode(*qrTex);
    Callback<Ref<engine::Texture>> show{this, &QRCodeView::ShowCode};
    auto load = [=](const Json& reply) {
        DownLoadController::GetInstance()->HeadIconDown(reply["qcode_url"].AsText(), show);
    };
    // A failed request goes to ShowCode with no texture, just as a download that brings none does,
    // so the page doesn't wait for ever.
    SharedCall::Ask(PROTOCOLS::qcodeMine, {}, {this, load}, {this, [=](const Json&) { show({}); }},
                    Asking::Quiet);
}

// Stores the code and shows the result. An empty one clears the picture, brings up the retry
// button and keeps saving off; as the stored texture is then empty too, the next showQR asks the
// server again.
void QRCodeView::ShowCode(const Ref<engine::Texture>& code) {
    *qrTex = code;
    Frame()->FindDeep("Waiting")->SetActive(false);
    Frame()->FindDeep("AgainBtn")->SetActive(!code);
    Frame()->FindDeep("SaveBtn")->Get<engine::Button>()->SetInteractable(bool(code));
    Frame()->FindDeep("QRCodeImg")->Get<engine::Picture>()->SetTexture(code);
}

// -- The avatar --------------------------------------------------------------------------------------------------

void QRCodeView::CreatPre() {
    changeBgFun();
    // A pose needs an avatar to play it, so the first one waits until the stage says that it is
    // there. The background doesn't wait.
    stage->ShowOwn({this, [this](bool isThere) {
                        if (isThere)
                            changeAniFun();
                    }});
}

void QRCodeView::changeBgFun() {
    stage->ShowColour(engine::Theme::Current().MoodOf(GameTool::Random(0, 1000)));
}

void QRCodeView::changeAniFun() {
    // The first call only asks for the list. OnActions stores the reply and calls this again,
    // which then gets past this check and picks a pose.
    if (!aniDates) {
        constexpr int OfCards = 12;
        return SharedCall::Ask(
            PROTOCOLS::actionlist, {{"action_type_id", OfCards}},
            SharedCall::Read("", Callback<Actions>(this, &QRCodeView::OnActions)),
            &SharedCall::Ignore, Asking::Quiet);
    }
    // With no actions there is no valid index to draw below.
    if (aniDates->action_list.empty())
        return;
    // The index is in range as long as Random leaves out its upper bound: with three actions it
    // may be 0, 1 or 2, while 3 would lie past the end.
    const auto& action =
        *aniDates->action_list[std::size_t(GameTool::Random(0, int(aniDates->action_list.size())))];
    Pose(action.action_file, action.action_camera);
}

// Stores first, then calls: the other way round, changeAniFun would find no list and ask again.
void QRCodeView::OnActions(const Actions& actions) {
    aniDates = actions;
    changeAniFun();
}

// `place`: where it stands, as "x,y,z,angle,scale".
void QRCodeView::Pose(const std::string& action, const std::string& place) {
    // Makes clips still loading for earlier poses unwanted. If A is asked for, then B, and A
    // arrives last, A is dropped and B stays.
    pose_.Next();
    auto show = [=, this](const Shared<engine::Clip>& clip) {
        // Looked up when the clip arrives, not when it is asked for, because the avatar may have
        // gone or changed meanwhile.
        auto animator = stage->Avatar() ? stage->Avatar()->Get<engine::Animator>() : nullptr;
        if (!clip || !animator)
            return;
        ConstantUtils::AnimatorOvrrideClip(animator, clip);
        stage->Place(place);
    };
    AniController::GetInstance()->GetAinRes(action, pose_.IfWanted(show));
}

// -- Keeping it --------------------------------------------------------------------------------------------------

void QRCodeView::Save() {
    // Sets the flag and tests its old value in one go: the first tap sees false and goes on, a
    // second one sees true and returns until `saved` has cleared it.
    if (std::exchange(isSaving_, true))
        return;
    Callback<bool> saved{this, [this](bool isSaved) {
                             isSaving_ = false;
                             Toast(isSaved ? "保存成功" : "保存失败", 1.5f);
                         }};
    // The page alone: a toast or somebody's call may lie over it.
    auto photo = PagePhoto::Take(*Frame()).ToPng();
    // Either way `saved` has to be called, by the device or right here, or the button would do
    // nothing from then on.
    if (photo)
        engine::Device::SaveToGallery("Screenshots", "Screenshot.png", *photo, saved);
    else
        saved(false);
}
