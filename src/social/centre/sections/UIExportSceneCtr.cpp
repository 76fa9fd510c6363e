/*
 * Runs the dialog in which a scene gets its name, description, kind and visibility. The controller
 * opens the view and hands the scene's id to its ExportSceneView, which fills in the texts and the
 * toggles and asks for the kinds. ExportFun gives the result to OwnScenes::Publish, and success
 * closes the dialog through a message to the controller. SetData has to come first, since the
 * answers and the buttons all work on the record that it sets.
 */
#include "social/centre/sections/UIExportSceneCtr.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/centre/sections/UIMyCenterSceneAboutCtr.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ExportSceneView, Behaviour,
         FIELDS(inputed_sceneName, inputed_sceneDesc, dropdown_kind, btn_public, btn_private),
         METHODS(ExportFun, CLoseView))
DESCRIBE(UIExportSceneView, brask::uikit::BaseView)
DESCRIBE(UIExportSceneCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- The dialog ----------------------------------------------------------------------------------------------------

void ExportSceneView::Created() {
    Watcher::On(OwnScenes::changed, {this, &ExportSceneView::OnChanged});
}

void ExportSceneView::SetData(const std::string& id) {
    if (auto sheet = UIMyCenterSceneAboutCtr::GetInstance()->Sheet();
        sheet && sheet->data->scene_id == id) {
        // Shared with the sheet, not copied: what either of them takes into the record, the other
        // sees too.
        scene_ = sheet->data;
    } else {
        scene_ = Create<SceneListData>();
        scene_->scene_id = id;
    }
    OwnScenes::ShowTexts(*scene_, inputed_sceneName, inputed_sceneDesc);
    wasPrivate_ = OwnScenes::StatusOf(*scene_) == OwnScenes::Private;
    (wasPrivate_ ? btn_private : btn_public)->SetOn(true); // who only renames it keeps it private
    // Emptied before asking, because ShowKinds ignores an answer while the list is filled.
    // Otherwise a second opening would keep the kind chosen for the scene before.
    sceneTypesData = {};
    AskForKinds();
}

// The scene may have been opened to everybody, or closed. What was chosen here meanwhile stays.
void ExportSceneView::OnChanged(const Shared<SceneListData>& change) {
    if (!scene_ || !OwnScenes::Take(*scene_, *change))
        return;
    const bool isPrivate = OwnScenes::StatusOf(*scene_) == OwnScenes::Private;
    // The toggle follows only if it still agrees with the old status, that is, if nobody has
    // touched it. Was the scene public and btn_private is off, then false == false, and a change
    // to private switches it on. Had the user chosen private already, false != true, and the
    // choice stays. wasPrivate_ is renewed in both cases.
    if (std::exchange(wasPrivate_, isPrivate) == btn_private->IsOn())
        (isPrivate ? btn_private : btn_public)->SetOn(true);
}

static void GetSceneTypesAndStyples(UntilThere& kinds,
                                    const Callback<List<Shared<SceneTypesData>>>& types) {
    kinds.Ask(PROTOCOLS::sceneTypesAndStyles, {}, SharedCall::Read("types", types));
}
void ExportSceneView::AskForKinds() {
    GetSceneTypesAndStyples(kinds_, {this, &ExportSceneView::ShowKinds});
}

void ExportSceneView::ShowKinds(const List<Shared<SceneTypesData>>& kinds) {
    if (!sceneTypesData.empty()) // they show already, and one may be chosen
        return;
    // Options and kinds keep the same order, one name for each kind, because ExportFun uses the
    // dropdown's value as an index into this list.
    sceneTypesData = kinds;
    List<std::string> names;
    for (const auto& kind : kinds)
        names.push_back(Translated(kind->scene_sub_type_name));
    dropdown_kind->SetOptions(names);
    dropdown_kind->SetValue(OwnScenes::KindOf(*scene_, kinds));
}

void ExportSceneView::ExportFun() {
    const std::string name(engine::Trim(inputed_sceneName->Text())),
        about(engine::Trim(inputed_sceneDesc->Text()));
    // As an unsigned number, a negative value becomes a huge one, so the one comparison with the
    // size below catches it as well.
    const auto chosen = std::size_t(dropdown_kind->Value());
    if (sceneTypesData.empty()) // the kinds didn't come
        AskForKinds();
    // While the list is empty even index 0 fails (0 >= 0), so nothing is published without a kind.
    if (name.empty() || about.empty() || chosen >= sceneTypesData.size())
        return Toast("缺少参数");
    // A refusal leaves the dialog open, with everything that was written.
    auto answered = [this](bool worked) {
        if (worked)
            CLoseView();
    };
    OwnScenes::Publish(scene_, {name, about, sceneTypesData[chosen], btn_public->IsOn()},
                       {this, answered});
}

void ExportSceneView::CLoseView() { SendMessage(GameCustomEvent::CLOSE_UIEXPORTSCENE_VIEW); }

// -- Its view and controller ---------------------------------------------------------------------------------------

void UIExportSceneView::OnCreate() {
    BaseView::OnCreate();
    exportSceneView = mFrameObj->Get<ExportSceneView>();
}

void UIExportSceneCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_UIEXPORTSCENE_VIEW, {this, &UIExportSceneCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_UIEXPORTSCENE_VIEW, {this, &UIExportSceneCtr::OnCloseView});
    // This message can carry an argument, as when PersonalCenterController sends false with it;
    // the lambda drops it.
    BindMsg(GameCustomEvent::CLOSE_MYCENTER_VIEW, {this, [this](const Any&) { OnCloseView(); }});
}

void UIExportSceneCtr::OnOpenView(const Any& sceneId) {
    // Opening comes first: exportSceneView, on which SetData is called, is found in the view's
    // OnCreate.
    UIManager::Open(uIExportSceneView, EnumUIView::UIExportSceneView);
    uIExportSceneView->exportSceneView->SetData(sceneId.As<std::string>());
}

void UIExportSceneCtr::OnCloseView() { UIManager::Close(uIExportSceneView); }
