/*
 * Publishes a scene or a home: it gathers the texts, pictures and choices, uploads the pictures
 * one after another and then saves through the scene's or the home's spawn. The page must be open
 * before SetReleaseData fills it. The film and the choices are kept per scene id in `written`, so
 * they outlast the page. While `saveing` is active, closing by the button is refused and leaving
 * waits for OnSaved. CloseForm finally tells the opener whether it should lead out.
 */
#include "editor/publish/ReleaseSceneForm.h"

#include "building/BuildingManager.h"
#include "components/album/PhotosUnderWay.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/publish/CaptureView.h"
#include "editor/publish/EditorIconController.h"
#include "editor/publish/RawIconBtn.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Resting.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/gooddata.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/SceneSaving.h"
#include "social/centre/sections/OwnScenes.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(ReleaseSceneForm, MoxForm,
         FIELDS(viewpan, kinds, saveing, capture_icon, captureView, nameinput, descinput,
                youtobeurl, typeswitch, styleswitch, publicswitch, privateswitch, reletoggle),
         METHODS(OnClickNext, OnClickClose, OnClickLocalRawIcon))

// -- Its life --------------------------------------------------------------------------------------------------------

void ReleaseSceneForm::ShowForm(const Any& args) {
    if (Visible()) // what was written so far stays
        return;
    MoxForm::ShowForm(args);
    *instance = this;
    selectrelease = false;
    // Init empties each button, so the first cover has to be taken after this loop.
    for (const auto& icon : Pictures())
        icon->Init({this, &ReleaseSceneForm::OnClickRawIcon});
    CaptureView::StartCaptureByRect({}, CaptureView::Size, {capture_icon, &RawIconBtn::GetData});
}

std::vector<Ref<RawIconBtn>> ReleaseSceneForm::Pictures() const {
    return viewpan->GetAllBelow<RawIconBtn>(Inactive::Include);
}

void ReleaseSceneForm::CloseForm() {
    // A second call must not write the entry or call `closecb` again.
    if (!Visible())
        return;
    if (captureView->Visible()) // the editor's page is hidden meanwhile
        captureView->CloseForm();
    SendMessage(GameCustomEvent::CLOSE_EDITORICON_VIEW);
    Entries& kept = Written(sceneid);
    kept.film = youtobeurl->Text();
    // Emptied first, because AddChosen sets only what differs and would leave an older choice
    // standing.
    kept.chosen = {};
    AddChosen(kept.chosen);
    MoxForm::CloseForm();
    *instance = nullptr;
    // Comes last, when the form is closed and the instance empty, since the callback may close the
    // whole editor.
    std::exchange(closecb, {})(selectrelease);
}

void ReleaseSceneForm::OnClickClose() {
    if (!saveing->IsActive())
        SendMessage(GameCustomEvent::CLOSE_RELEASESCENE_VIEW);
}

ReleaseSceneForm::Entries& ReleaseSceneForm::Written(const std::string& sceneid) {
    // Makes the entry on first use, with nothing but its id; an empty scene name therefore marks a
    // scene whose details aren't known yet.
    Entries& entries = (*written)[sceneid];
    entries.scene.scene_id = sceneid;
    return entries;
}

// It may have been published before the client was started.
void ReleaseSceneForm::Begin(const SceneListData& scene) {
    // Details that are known already aren't overwritten.
    if (Written(scene.scene_id).scene.scene_name.empty())
        Keep(scene);
}

void ReleaseSceneForm::Keep(const SceneListData& change) {
    Entries* kept = written->Get(change.scene_id);
    if (!kept) // the form reads the whole scene when it first opens
        return;
    OwnScenes::Take(kept->scene, change);
    // A change that isn't published leaves `isPublic` as it was.
    if (OwnScenes::IsPublished(change))
        kept->isPublic = OwnScenes::StatusOf(change) == OwnScenes::Public;
}

void ReleaseSceneForm::SetReleaseData(const std::string& id, const Ref<RefreshSceneSpawn>& scene,
                                      const Ref<SceneHomeSpawn>& scenehome, bool fromHub,
                                      double since) {
    sceneid = id;
    mscene = scene;
    mscenehome = scenehome;
    ugcopen = fromHub;
    entertime = since;
    const Entries& kept = Written(sceneid);
    youtobeurl->SetText(kept.film);
    // A choice not yet sent wins over the known state: with `isPublic` true and "0" chosen, the
    // private switch goes on. Empty means that nothing was chosen.
    const bool isPublic =
        kept.chosen.ispublic.empty() ? kept.isPublic : kept.chosen.ispublic == "1";
    (isPublic ? publicswitch : privateswitch)->SetOn(true);
    kinds->SetActive(!mscenehome); // homes are among themselves, and always open
    if (mscenehome)
        return;
    if (!kept.scene.scene_name.empty())
        return AskForTypes();
    // Some ways into the editor don't tell what the scene is, so it is asked for.
    auto show = [this, id](const Shared<SceneListData>& known) {
        // The answer may come after the page was closed or given another scene.
        if (id != sceneid || !Visible())
            return;
        if (known) {
            Keep(*known);
            if (!Written(id).isPublic)
                privateswitch->SetOn(true);
        }
        // Asked even if the scene wasn't found, or the lists would stay empty.
        AskForTypes();
    };
    OwnScenes::Find(id, {this, show});
}

void ReleaseSceneForm::AskForTypes() {
    types_.Ask(PROTOCOLS::sceneMineData, {{"scene_id", sceneid}},
               {this, &ReleaseSceneForm::ShowTypes});
}

void ReleaseSceneForm::ShowTypes(const Json& reply) {
    scenedatatypes = SharedCall::Rows<SceneTypesData>(reply["types"]);
    scenedatastyles = SharedCall::Rows<SceneStypleIDData>(reply["style"]);
    const Entries& kept = Written(sceneid);
    // Stands in row 0 without an id, so the first style of the reply is row 1.
    auto same = Create<SceneStypleIDData>(); // no reply says which it has
    same->scene_style_name = "风格不变";
    scenedatastyles.insert(scenedatastyles.begin(), same);
    List<std::string> types, styles;
    // The options keep the order of the rows, so that AddChosen can use a drop-down's value as an
    // index.
    for (const auto& type : scenedatatypes)
        types.push_back(Translated(type->scene_sub_type_name));
    for (const auto& style : scenedatastyles)
        styles.push_back(Translated(style->scene_style_name));
    typeswitch->SetOptions(types);
    styleswitch->SetOptions(styles);
    // A copy, since `kept.scene` must stay what the server has: AddChosen compares with it.
    SceneListData shown = kept.scene;
    if (!kept.chosen.type_id.empty()) {
        shown.scene_type_id = kept.chosen.type_id;
        shown.scene_sub_type_id = kept.chosen.type_sub_id;
    }
    typeswitch->SetValue(OwnScenes::KindOf(shown, scenedatatypes));
    const auto style = std::ranges::find_if(scenedatastyles, [&](const auto& each) {
        return each->scene_style_id == kept.chosen.style_id;
    });
    // A style that is no longer offered falls back to row 0, which means unchanged.
    styleswitch->SetValue(style == scenedatastyles.end() ? 0
                                                         : int(style - scenedatastyles.begin()));
}

// -- Pictures --------------------------------------------------------------------------------------------------------

void ReleaseSceneForm::OnClickRawIcon(const Ref<RawIconBtn>& button) {
    viewpan->SetActive(false);
    captureView->ShowForm(button);
    // The panel stays hidden until the capture page closes, whether or not a picture was taken.
    captureView->SetComplete({this, [this] { viewpan->SetActive(true); }});
}

void ReleaseSceneForm::OnClickLocalRawIcon() {
    engine::Device::PickPicture(Translated("选择图片"), {this, &ReleaseSceneForm::OnPicked});
}

void ReleaseSceneForm::OnPicked(const std::string& path) {
    // Empty when no picture was picked.
    if (path.empty())
        return;
    auto cut = [this](const Result<engine::Image>& photo) {
        if (!Visible()) // closed meanwhile
            return;
        if (!photo)
            return Toast("打不开这张图片");
        // EditorIconForm has no instance until its page is open. It then owns the texture made
        // here and destroys it.
        SendMessage(GameCustomEvent::OPEN_EDITORICON_VIEW);
        EditorIconForm::Instance()->ShowTexture(engine::MakeTexture(*photo),
                                                {capture_icon, &RawIconBtn::GetData});
    };
    engine::Image::ReadLater(path, engine::Image::ForScreens, {this, cut});
}

// -- Publishing ------------------------------------------------------------------------------------------------------

void ReleaseSceneForm::OnClickNext() {
    // A second click during the upload would empty `datakeys` under it.
    if (saveing->IsActive())
        return;
    if (engine::Trim(nameinput->Text()).empty())
        return PromptController::Instance()->OpenPhotoGraph("名字不能为空");
    if (capture_icon->Bytes().empty())
        return PromptController::Instance()->OpenPhotoGraph("先截取场景图标");
    // The cover goes first, because About takes the first address as the icon and the others as
    // the banner.
    uploaddatas = {capture_icon->Bytes()};
    datakeys.clear();
    for (const auto& icon : Pictures())
        if (icon != capture_icon && !icon->Bytes().empty())
            uploaddatas.push_back(icon->Bytes());
    saveing->SetActive(true);
    saving_.Set(true);
    UploadNext();
}

void ReleaseSceneForm::UploadNext() {
    // The number of addresses is also the index of the next picture: with three, sizes 0, 1 and 2
    // each send one, and 3 starts the saving.
    if (datakeys.size() == uploaddatas.size()) {
        StartRoutine(engine::Resting(Save()));
        return;
    }
    auto sent = [this](const std::string& address) {
        // One failed upload ends the whole attempt before anything is saved; the next click starts
        // again from the first picture.
        if (address.empty()) {
            Toast("上传失败");
            return OnSaved(false);
        }
        datakeys.push_back(address);
        UploadNext();
    };
    SceneSaving::SendCover(uploaddatas[datakeys.size()], {this, sent});
}

savescenedata ReleaseSceneForm::About() const {
    savescenedata about;
    about.scene_id = sceneid;
    about.scene_name = engine::Trim(nameinput->Text());
    about.scene_desc = descinput->Text();
    about.scene_show = youtobeurl->Text();
    // Needs the uploads to be done, as front() must not be called on an empty list. Addresses a,
    // b, c give the icon a and the banner "b,c"; a alone gives an empty banner.
    about.scene_icon = datakeys.front();
    about.scene_banner = engine::Join({datakeys.begin() + 1, datakeys.end()}, ",");
    about.auto_open = reletoggle->IsOn() ? "1" : "0";
    about.is_sell = "0";
    about.is_open = "1";
    // A home has neither kind nor style here, nor a choice of who sees it.
    if (mscenehome) {
        about.family_guide = SceneHomeManager::Instance()->curguideindex;
        return about;
    }
    AddChosen(about);
    return about;
}

// What the user left alone isn't sent: the server keeps what it has.
void ReleaseSceneForm::AddChosen(savescenedata& about) const {
    const Entries& kept = Written(sceneid);
    // If it is known as public, switching to private gives "0"; leaving it public leaves the field
    // empty.
    if (publicswitch->IsOn() != kept.isPublic)
        about.ispublic = publicswitch->IsOn() ? "1" : "0";
    const int type = typeswitch->Value(), style = styleswitch->Value();
    // Until the lists have come they are empty, and the size check keeps the index from running
    // past them.
    if (type < int(scenedatatypes.size()) &&
        type != OwnScenes::KindOf(kept.scene, scenedatatypes)) {
        about.type_id = scenedatatypes[type]->scene_type_id;
        about.type_sub_id = scenedatatypes[type]->scene_sub_type_id;
    }
    if (style < int(scenedatastyles.size()))
        about.style_id = scenedatastyles[style]->scene_style_id;
}

// With the photos that the user has chosen for things.
Routine ReleaseSceneForm::Save() {
    // Checked again each frame, so that the scene isn't saved while a photo is still on its way.
    while (PhotosUnderWay::IsAny())
        co_await NextFrame();
    if (mscenehome)
        mscenehome->SaveScene(About(), false, {this, &ReleaseSceneForm::OnSaved});
    else
        mscene->SaveScene(About(), {this, &ReleaseSceneForm::OnSaved});
}

// Of a failure the user has been told.
void ReleaseSceneForm::OnSaved(bool worked) {
    // Ended first, as OnClickClose and Ask hold back while it is active.
    saveing->SetActive(false);
    saving_.Set(false);
    // Taken out, so that a waiting departure can't run again after a later attempt.
    const auto leave = std::exchange(leave_, {});
    auto editor = BuildingManager::Current();
    if (!worked) {
        if (editor && !editor->IsSaved()) // the editor asks about unsaved work itself
            return leave();
        // If nobody waits to leave, the page just stays open for another try.
        return leave ? LeaveQuestion::Ask(leave) : void();
    }
    // With a departure waiting, the opener hears false and doesn't lead out too; `leave` does that
    // below.
    selectrelease = !leave; // true: the editor leads out by itself
    if (editor)
        editor->ClearDecorateData();
    TellAnalytics();
    const std::string id = sceneid; // for later: this form is gone after the message
    SendMessage(GameCustomEvent::CLOSE_RELEASESCENE_VIEW);
    // Read only after the message, since CloseForm writes the choices into this entry while
    // closing. Emptied before, they would be back and count as unsent.
    Entries& kept = (*written)[id];
    const savescenedata chosen = std::exchange(kept.chosen, {}); // the server has that now
    // Takes the choice over as the known state, which the next opening compares with: "0" makes
    // `isPublic` false.
    if (!chosen.ispublic.empty())
        kept.isPublic = chosen.ispublic == "1";
    if (!chosen.type_id.empty()) {
        kept.scene.scene_type_id = chosen.type_id;
        kept.scene.scene_sub_type_id = chosen.type_sub_id;
    }
    PromptController::Instance()->OpenPhotoGraph("提交成功，待审核");
    leave();
}

void ReleaseSceneForm::Ask(const Callback<>& agreed) {
    // Without a save under way the answer comes at once. Otherwise OnSaved decides, and a later
    // request replaces an earlier one.
    if (!saveing->IsActive())
        return agreed();
    leave_ = agreed;
}
void ReleaseSceneForm::Leave(const Callback<>& left) {
    SendMessage(GameCustomEvent::CLOSE_RELEASESCENE_VIEW);
    left();
}

void ReleaseSceneForm::TellAnalytics() const {
    // Only scenes opened from the hub are reported.
    if (!ugcopen)
        return;
    auto analytics = PalluSDK::PalluPlatformSDK::GetInstance();
    if (curgooddata)
        analytics->TaEvent("release_ugc", Json::Object({{"ugc_name", curgooddata->goods_name}}));
    // The fraction is cut off: 225.9 since the start, less 100 on entering, gives 125.
    int duration = int(Clock::SinceStart() - entertime);
    analytics->TaEvent("release_scene_model",
                       Json::Object({{"duration", ToText(duration)}, {"model_name", sceneid}}));
}
