/*
 * Shows a sheet about one scene and lets its buttons act on it. The controller puts a new sheet in
 * place of the last and gives it the scene's record; ButtonShow draws the labels and buttons from
 * that record, and again after each change that concerns it. The buttons leave the work to
 * OwnScenes, to the publishing dialog or to the comments. That dialog in turn gets the record
 * through Sheet().
 */
#include "social/centre/sections/UIMyCenterSceneAboutCtr.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/WebManager.h"
#include "social/centre/sections/OwnScenes.h"
#include "ugc/details/DetailPinLunPlane.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MyCenterSceneEnter, Behaviour,
         FIELDS(rawImage_icon, SceneName, Sign, Status, ExportText, PublicText, PublicIcon, PinText,
                tran_export, tran_status, btn_delect, Said, Menu, Comments),
         METHODS(Enter, Export, ShowStatusChange, ZhiDing, Delect, ShowComments, CloseView))
DESCRIBE(UIMyCenterSceneAboutView, brask::uikit::BaseView)
DESCRIBE(UIMyCenterSceneAboutCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- The sheet -----------------------------------------------------------------------------------------------------

void MyCenterSceneEnter::Created() {
    Watcher::On(OwnScenes::changed, {this, &MyCenterSceneEnter::OnChanged});
}

void MyCenterSceneEnter::SetData(const Shared<SceneListData>& scene) {
    data = scene;
    // The fill is derived from the scene's id alone, so it doesn't have to wait for the picture.
    rawImage_icon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(scene->scene_id)));
    PictureLoader::Show(rawImage_icon, scene->scene_icon, DownType::Texture);
    ButtonShow();
}

// Draws everything from the record and keeps no state of its own, so it can run as often as needed
// once `data` is set.
void MyCenterSceneEnter::ButtonShow() {
    const auto status = OwnScenes::StatusOf(*data);
    const bool isHome = OwnScenes::IsHome(*data);
    const bool isPublished = OwnScenes::IsPublished(*data);
    ShowTranslated(SceneName, engine::PeersText(data->scene_name));
    const OwnScenes::Look& look = OwnScenes::LookOf(status);
    // An unknown status has no sign: the node around it is hidden, and the icon is left as it was.
    Sign->ThisNode().Parent()->SetActive(status != OwnScenes::Unknown);
    if (status != OwnScenes::Unknown)
        Sign->SetIcon(look.icon);
    ShowTranslated(Status, look.text);
    // The home can't be published from here, and a scene that is being checked has to wait. A
    // draft that isn't the home gets \"发布房间\", but neither the switch for who may see it nor the
    // comments; a public one gets \"名字和分类\" and both of these.
    tran_export->SetActive(!isHome && status != OwnScenes::Checked);
    ShowTranslated(ExportText, isPublished ? "名字和分类" : "发布房间");
    tran_status->SetActive(isPublished);
    Said->SetActive(isPublished);
    // Text and icon tell what a press will do, not how things stand: a public scene shows the
    // lock, a private one the world.
    ShowTranslated(PublicText, status == OwnScenes::Public ? "只给自己看" : "公开给大家");
    PublicIcon->SetIcon(status == OwnScenes::Public ? "lock" : "world");
    ShowTranslated(PinText, OwnScenes::IsPinned(*data) ? "取消置顶" : "置顶");
    btn_delect->SetActive(!isHome);
}

void MyCenterSceneEnter::OnChanged(const Shared<SceneListData>& change) {
    // The sheet listens from Created on, so a change may be heard before SetData has given it a
    // scene. Take refuses changes to other scenes, which then cause no redrawing.
    if (data && OwnScenes::Take(*data, *change))
        ButtonShow();
}

void MyCenterSceneEnter::Enter() {
    CloseView();
    OwnScenes::Enter(data);
}

void MyCenterSceneEnter::Export() {
    // The sheet stays open beneath the dialog, which takes the record from it. Closed first, it
    // would leave the dialog with nothing but the id.
    SendMessage(GameCustomEvent::OPEN_UIEXPORTSCENE_VIEW, std::string(data->scene_id));
}

void MyCenterSceneEnter::ShowStatusChange() {
    const bool isPublic = OwnScenes::StatusOf(*data) == OwnScenes::Public;
    // Holds the scene and its state as they were when the question was put, and not the sheet. So
    // a yes does what the question said, even if the sheet has closed or the status has changed
    // meanwhile.
    auto answer = [isPublic, scene = data](bool isSure) {
        if (isSure)
            OwnScenes::SetPublic(scene, !isPublic);
    };
    HintBillboard::Show("提示", isPublic ? "取消公开" : "是否公开", Callback<bool>(answer));
}

void MyCenterSceneEnter::ZhiDing() {
    CloseView();
    OwnScenes::Pin(data);
}
void MyCenterSceneEnter::Delect() {
    CloseView();
    OwnScenes::Delete(data);
}

void MyCenterSceneEnter::ShowComments() {
    Menu->SetActive(false);
    // Switched on before its DetailPinLunPlane is called, since behaviours begin when they are
    // first switched on.
    Comments->SetActive(true);
    Comments->GetBelow<DetailPinLunPlane>()->Show(data->scene_id);
}

void MyCenterSceneEnter::CloseView() {
    SendMessage(GameCustomEvent::CLOSE_UIMYCENTERSCENEABOUT_VIEW);
}

// -- Its view and controller ---------------------------------------------------------------------------------------

void UIMyCenterSceneAboutView::OnCreate() {
    BaseView::OnCreate();
    myCenterSceneEnter = mFrameObj->Get<MyCenterSceneEnter>();
}

void UIMyCenterSceneAboutCtr::Init() {
    BaseController::Init();
    // The publishing dialog reaches the sheet through GetInstance, so this has to run before that
    // dialog is first opened.
    instance = this;
    BindMsg(GameCustomEvent::OPEN_UIMYCENTERSCENEABOUT_VIEW,
            {this, &UIMyCenterSceneAboutCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_UIMYCENTERSCENEABOUT_VIEW,
            {this, &UIMyCenterSceneAboutCtr::OnCloseView});
    // Closes with the page below it, which a banner may lead away from.
    BindMsg(GameCustomEvent::CLOSE_MYCENTER_VIEW, {this, [this](const Any&) { OnCloseView(); }});
}

Ref<MyCenterSceneEnter> UIMyCenterSceneAboutCtr::Sheet() const {
    return view_ ? view_->myCenterSceneEnter : Ref<MyCenterSceneEnter>();
}

void UIMyCenterSceneAboutCtr::OnOpenView(const Any& scene) {
    // view_ holds a single sheet. Were the earlier one not closed first, nothing here could close
    // it once view_ is overwritten. At the first opening this runs with view_ still null.
    OnCloseView();
    view_ = UIManager::Inst()
                ->PushView(EnumUIView::UIMyCenterSceneAboutView)
                .As<UIMyCenterSceneAboutView>();
    view_->myCenterSceneEnter->SetData(scene.As<Shared<SceneListData>>());
}

void UIMyCenterSceneAboutCtr::OnCloseView() { UIManager::Close(view_); }
