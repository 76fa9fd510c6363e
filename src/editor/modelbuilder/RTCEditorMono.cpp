/*
 * Runs one session of the builder, from opening a work to clearing up after it. RtcElement and
 * element_id are shared by all and say what to open: FirstRun reads them, a save changes the id,
 * and Destroyed empties both. Work kept from an earlier session is offered before Begin opens the
 * element, either from its draft text at once or through a download that ends in OnModel. Changed
 * work is kept when the app is paused, and forgotten after a save or when the builder closes.
 */
#include "editor/modelbuilder/RTCEditorMono.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "editor/modelbuilder/ModelDratfDataS.h"
#include "editor/modelbuilder/RTCBuildProController.h"
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"
#include "editor/modelbuilder/RTCFooterToolUI.h"
#include "editor/modelbuilder/RTCModelMeshIntersect.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/modelling/EditableMesh.h"
#include "scene/materials/RTCAdvanceComponent.h"
#include "scene/materials/SaveMaterialData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(RTCEditorMono, Behaviour, FIELDS(UI, m_IsTest))

using brask::uikit::UIManager;

// Only the pages of the hub are out of the way: questions and toasts concern whoever builds, too.
static void ShowHub(bool isShown) {
    if (auto roots = UIManager::Inst())
        roots->SetUIRootActive(isShown, true, true, true);
}

void RTCEditorMono::Created() {
    *IRTCStartMono::Inst = this;
    isTest_ = m_IsTest;
    // A test leaves the hub and its camera alone. Destroyed makes the same test, so that it
    // restores only what was changed here.
    if (isTest_)
        return;
    RTCBuildProView::SetCamera(false);
    ShowHub(false);
}

// However the builder ends, also when the user goes to a room.
void RTCEditorMono::Destroyed() {
    // The kept copy is for sessions that never get this far. The open question goes too, since its
    // answer would call back into this object.
    unsaved_.Forget();
    if (offering_)
        Destroy(offering_);
    *RtcElement = nullptr;
    *element_id = "";
    if (isTest_)
        return;
    RTCBuildProView::SetCamera(true);
    ShowHub(true);
}

void RTCEditorMono::FirstRun() {
    // Without an element the work is new and has an empty id. For an official element the id stays
    // as it was set before.
    const auto element = *RtcElement;
    if (!element)
        *element_id = "";
    else if (!element->isofficial)
        *element_id = element->element_id;
    // The id is part of the name, so each work finds its own kept copy; new works share the name
    // with an empty id.
    unsaved_ = UnsavedWork("model " + *element_id);
    const Json last = unsaved_.Last();
    if (last.IsNull())
        return Begin();
    auto answer = [=, this](bool isWanted) {
        // Done for either answer, so the question isn't asked again. The text was already read
        // into last.
        unsaved_.ForgetLast();
        isWanted ? Restore(last.AsText()) : Begin();
    };
    // The extra warning is given only for a work with an id, as a new one has nothing newer to
    // replace.
    offering_ =
        UnsavedWork::Offer({this, answer}, element_id->empty() ? "" : UnsavedWork::ReplacesNewer);
}

void RTCEditorMono::Begin() {
    if (*RtcElement && !OpenElement())
        return;
    // Read after OpenElement, because a damaged draft empties the id there.
    const std::string name = *element_id;
    ConstantUtils::ZsPalluPlatformSDKEvent("start_build_model",
                                           Json::Object({{"model_name", name}}));
}

// The damaged draft stays on the server: the next save makes a new one.
static void SayDamaged(const std::string& why) {
    Log::Warning("a model can't be opened: " + why);
    *RTCEditorMono::element_id = "";
    *RTCEditorMono::RtcElement = nullptr;
    Toast("模型打不开");
}

// -- What isn't saved --------------------------------------------------------------------------------------------------

void RTCEditorMono::AppPaused(bool isPaused) {
    if (!isPaused || !HasChanged())
        return;
    // The copy under the old id has to go before the name changes, or it would be offered later.
    // If no model is left, nothing new is kept.
    unsaved_.Forget(); // it may be another draft by now
    unsaved_ = UnsavedWork("model " + *element_id);
    if (!Models()->GetBelow<engine::MeshRenderer>())
        return;
    const std::string models =
        ModelDratfDataS::Pack((*RTCBuilderModelCreaat::Instance)->SaveModelData(Models()));
    // Open steps don't prove a difference: a shape added after a save and then undone can still be
    // redone, yet the text equals the saved one.
    if (models != saved_)
        unsaved_.Keep(models);
}

void RTCEditorMono::OnSaved(const std::string& id, const std::string& models) {
    *element_id = id;
    // From now on AppPaused compares with this text, so changes made while the save was under way
    // still count as unsaved.
    saved_ = models;
    isRestored_ = false;
    unsaved_.Forget();
}

// Brings the kept work back, which is no step: undone, it would be lost with the next shape.
void RTCEditorMono::Restore(const std::string& text) {
    auto draft = ModelDratfDataS::Unpack(text);
    if (!draft)
        return SayDamaged(draft.error());
    (*RTCBuilderModelCreaat::Instance)->ResolveModelDratfData(Models(), *draft);
    // Clearing the steps leaves nothing to undo or redo, so without this flag HasChanged would
    // take the restored work for unchanged.
    isRestored_ = true;
    engine::Editor::Inst()->steps.Clear(); // this also lets the button save it
}

// Redo counts too: if the only step was saved and then undone, the work differs from the saved one
// although nothing is left to undo.
bool RTCEditorMono::HasChanged() const {
    auto editor = engine::Editor::Inst();
    return isRestored_ || (editor && (editor->steps.CanUndo() || editor->steps.CanRedo()));
}

// -- What is opened ----------------------------------------------------------------------------------------------------

bool RTCEditorMono::OpenElement() {
    // False means that the element names nothing to open. A damaged draft still gives true, as the
    // user has been told and goes on with an empty builder.
    const auto element = *RtcElement;
    const auto& from = element->IsDraft() ? element->model_prefab_json : element->model_prefab;
    if (from.empty())
        return false;
    if (element->IsDraft()) {
        auto models = ModelDratfDataS::Unpack(from);
        if (models)
            (*RTCBuilderModelCreaat::Instance)->ResolveModelDratfData(Models(), *models);
        else
            SayDamaged(models.error());
        return true;
    }
    UILoading::Instance()->Show();
    // Holds the element itself, since RtcElement may be emptied before the download ends. The
    // builder may be gone by then, hence the test of self.
    auto came = [element, self = Ref<RTCEditorMono>(this)](bool isThere) {
        UILoading::Instance()->Hide();
        if (!self)
            return;
        auto model = isThere ? ResourceManager::GetInstance()->GetPrefabByKey(element->model_prefab)
                             : Ref<Node>();
        if (model)
            self->OnModel(model, element->model_shard);
        else
            SayDamaged(element->model_prefab);
    };
    DownLoadController::GetInstance()->DownObjFile(from, Callback<bool>(came));
    return true;
}

// A file has a part for each surface; together they are the model.
void RTCEditorMono::OnModel(const Ref<Node>& model, const std::string& surfaces) {
    // Text that is no JSON array gives no records, and the parts then keep the surfaces they came
    // with.
    List<Shared<MoxSaveMaterial::SaveMaterialData>> records;
    if (auto json = Json::Parse(surfaces); json && json->IsArray())
        for (const Json& item : json->Items())
            records.push_back(engine::FromJson<MoxSaveMaterial::SaveMaterialData>(item));
    const auto materials = RTCAdvanceComponent::DataToMat(records);
    std::vector<Ref<Node>> parts;
    // Goes through a copy of the list, because SetParent takes each part away from the model's
    // children during the loop.
    for (Node* part : std::vector(model->Children())) {
        part->SetParent(Models());
        auto renderer = part->GetOrAdd<engine::MeshRenderer>();
        // The count of parts so far is this part's index, as it is added at the end of the loop.
        // With 3 parts and 2 records the third keeps its own surface.
        if (parts.size() < materials.size())
            RTCBuilderModelCreaat::Dress(*renderer, {materials[parts.size()]});
        parts.emplace_back(part);
    }
    Destroy(model);
    // If the parts have more materials than Combine accepts, they stay as separate models.
    RTCFooterToolUI::Combine(parts, {}, false);
    // Combine records a step. Opening a work is no change, so the step is dropped, and undoing
    // can't take the model apart.
    if (auto editor = engine::Editor::Inst())
        editor->steps.Clear();
}

// Looked up by name at each call; SaveDraft searches for the same name, so the two must stay
// equal.
Ref<Node> RTCEditorMono::Models() { return Node::FindInWorld("Model_Parent"); }
