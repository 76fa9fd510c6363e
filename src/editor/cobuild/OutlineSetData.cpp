/*
 * Keeps which part is chosen, what was painted on the scene and which paints are bought. AddValue
 * chooses a part and fetches its paints into decors; SelectIndexMat notes a paint under key_, and
 * Dress puts it on the marks with that key. AddBought makes a paint the user's wherever it is
 * held. ToPay and MaterialsOf read ApplyMats for the bill and for saving. Painting needs a chosen
 * part, since key_ and decors belong to the current choice, while ApplyMats lasts until Clear is
 * told to drop all.
 */
#include "editor/cobuild/OutlineSetData.h"

#include "components/framework/SceneElement.h"
#include "components/framework/SpecaMeshData.h"
#include "editor/cobuild/CommonBuildSceneController.h"
#include "editor/cobuild/CommonBuildSceneView.h"
#include "editor/cobuild/DecorTypeMatsScrollList.h"
#include "editor/cobuild/LabelDataList.h"
#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/SpecialSceneControl.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ModelOutline.h"
#include "net/http/SharedCall.h"
#include "scene/document/BuildsData.h"

DESCRIBE(OutlineSetData, Object)

std::string OutlineSetData::KeyOf(const LabelDataList& mark) {
    // Marks count parts from 0, keys from 1: the first part of thing 57 is "57_1". AskIfBought and
    // MaterialsOf rely on this form.
    return Format("{0}_{1}", std::string(mark.sceneElement->buildsData->id), mark.index + 1);
}

// -- Choosing a part ---------------------------------------------------------------------------------------------

void OutlineSetData::AddValue(const Ref<LabelDataList>& mark, bool isMat) {
    if (!mark || !mark->sceneElement)
        return;
    key_ = KeyOf(*mark);
    if (mark->specaMeshData->isLine && mark->MeshRender) {
        auto line = mark->MeshRender->ThisNode().GetOrAdd<engine::ModelOutline>();
        line->colour = {0, 1, 1, 1};
        line->SetEnabled(true);
        ListData.push_back(line);
    }
    if (isMat)
        AskFor(*mark);
}

void OutlineSetData::AskFor(const LabelDataList& mark) {
    int index = mark.index + 1;
    // Drops the answers to earlier choices. Without it, a slow one for the part before could fill
    // decors with paints that do not fit this part.
    choice_.Next();
    Callback<Json> answered = choice_.IfWanted([=, this](const Json& reply) {
        OnGetRefreshData(reply, index);
        RefreshCommit();
    });
    // A refusal goes through `answered` too, so the page is still refreshed, and the paint area
    // goes if there are no paints.
    auto refused = [=](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        answered(refusal);
    };
    SharedCall::Ask(PROTOCOLS::sceneElementMappingNew,
                    {{"element_id", mark.sceneElement->buildsData->id}, {"index", index}}, answered,
                    Callback<Json>(this, refused), Asking::Quiet);
}

void OutlineSetData::OnGetRefreshData(const Json& data, int index) {
    for (const Json& type : data["mapping"].Items()) {
        auto& paints = decors[type["mapping_type_name"].AsText()];
        paints = SharedCall::Rows<MatInfo>(type["mapping_list"]);
        for (const auto& paint : paints) {
            paint->index = index;
            // A purchase noted here goes before the reply, which may have been drawn up earlier.
            paint->haved = bought_.Or(paint->mapping_id, paint->haved);
        }
    }
}

void OutlineSetData::RefreshCommit() {
    auto view = CommonBuildSceneController::Instance->commonBuildSceneView;
    if (!view)
        return;
    DecorTypeMatsScrollList::Instance()->AddMatList(decors);
    view->SetCanvasDown(!decors.empty());
}

void OutlineSetData::ShowLines(bool show) {
    // A line may have gone with its model since it was listed, hence the test.
    for (const auto& line : ListData)
        if (line)
            line->SetEnabled(show);
}

void OutlineSetData::Clear(bool ClearAll) {
    ShowLines(false);
    ListData.clear();
    // An answer still on its way must not fill decors again after this.
    choice_.Next();
    decors.clear();
    key_ = "";
    // Without ClearAll only the choice is dropped; what was tried on and painted stays, for all
    // parts.
    if (!ClearAll)
        return;
    PreviewMat.clear();
    ApplyMats.clear();
    isSaved = true;
}

// -- Painting it -------------------------------------------------------------------------------------------------

bool OutlineSetData::IsOffered(const Shared<MatInfo>& info) const {
    // Looks for this very object, not its id, so paints from an earlier answer no longer count as
    // offered.
    return std::ranges::any_of(decors,
                               [&](const auto& kind) { return kind.second.Contains(info); });
}

static LabelDataList::State StateOf(const MatInfo& worn) {
    return worn.haved ? LabelDataList::Owned : LabelDataList::ToBuy;
}

void OutlineSetData::SelectIndexMat(const Shared<MatInfo>& info,
                                    const Ref<engine::Material>& material) {
    // The material may arrive after another part was chosen; key_ would then put it on the wrong
    // part.
    if (!IsOffered(info))
        return;
    ApplyMats[key_] = {info, material};
    isSaved = false;
    // Goes through all marks, as more than one may have this key; Dress passes over those without
    // a paint.
    SpecialSceneControl::Instance()->ForEachMark({this, &OutlineSetData::Dress});
    auto controller = CommonBuildSceneController::Instance;
    if (controller->commonBuildSceneView && controller->commonBuildSceneView->ShowsBill())
        controller->commonBuildSceneData->SaveCheck(); // the open bill lacks this late paint
}

void OutlineSetData::Dress(const Ref<LabelDataList>& mark) {
    const Worn* worn = ApplyMats.Get(KeyOf(*mark));
    if (!worn)
        return;
    if (mark->MeshRender)
        mark->MeshRender->SetAllMaterials(worn->material);
    mark->SetIsLabel(StateOf(*worn->info));
}

void OutlineSetData::AddPreview(const Shared<MatInfo>& info) {
    if (IsOffered(info))
        PreviewMat[key_] = info;
}

bool OutlineSetData::PreViewShop(const Shared<MatInfo>& info) const {
    // Compared by id, as the same paint is a new object each time its part is chosen again.
    const auto* seen = PreviewMat.Get(key_);
    return seen && (*seen)->mapping_id == info->mapping_id;
}

// -- Paying for it -----------------------------------------------------------------------------------------------

void OutlineSetData::AddBought(const std::string& mappingId) {
    // Clear leaves bought_ alone, so paints fetched later are set right as well.
    bought_.Note(mappingId, 1);
    auto own = [&](const Shared<MatInfo>& info) {
        if (info->mapping_id == mappingId)
            info->haved = 1;
    };
    for (const auto& [kind, paints] : decors)
        std::ranges::for_each(paints, own);
    // These may belong to parts chosen earlier, or be older objects of the same paint, so going
    // through decors is not enough.
    for (const auto& [part, worn] : ApplyMats)
        own(worn.info);
    SpecialSceneControl::Instance()->ForEachMark({this, &OutlineSetData::Dress});
    if (CommonBuildSceneController::Instance->commonBuildSceneView)
        DecorTypeMatsScrollList::Instance()->Renew();
}

void OutlineSetData::AskIfBought(const std::string& mappingId, const Callback<>& isBought) {
    auto isIt = [&](const auto& worn) { return worn.second.info->mapping_id == mappingId; };
    // Only a paint that some part wears can be asked about, because the request needs that thing
    // and part. Otherwise isBought is not called.
    auto found = std::ranges::find_if(ApplyMats, isIt);
    if (found == ApplyMats.end())
        return;
    const auto& [part, worn] = *found;
    // Copies what it needs, since the parameters are references and the answer comes after this
    // call has ended.
    auto answered = [=, this](const Json& reply) {
        for (const Json& type : reply["mapping"].Items())
            for (const auto& paint : SharedCall::Rows<MatInfo>(type["mapping_list"]))
                if (paint->mapping_id == mappingId && paint->haved) {
                    AddBought(mappingId);
                    isBought();
                }
    };
    // Cut at the last underscore, so an id with one of its own stays whole: "a_b_2" gives "a_b".
    SharedCall::Ask(PROTOCOLS::sceneElementMappingNew,
                    {{"element_id", part.substr(0, part.rfind('_'))}, {"index", worn.info->index}},
                    Callback<Json>(this, answered), &SharedCall::Ignore, Asking::Quiet);
}

List<Shared<MatInfo>> OutlineSetData::ToPay() const {
    List<Shared<MatInfo>> unpaid;
    for (const auto& [part, worn] : ApplyMats) {
        // A paint is paid once however many parts wear it: paint 7 on two parts and paint 9 on a
        // third make two entries.
        auto isSame = [&](const auto& other) { return other->mapping_id == worn.info->mapping_id; };
        if (!worn.info->haved && std::ranges::none_of(unpaid, isSame))
            unpaid.push_back(worn.info);
    }
    return unpaid;
}

// -- Saving it ---------------------------------------------------------------------------------------------------

std::string OutlineSetData::MaterialsOf(const BuildsData& record, std::size_t renderers) const {
    auto names = engine::Split(record.material, ",");
    // Names belong to renderers by position, so two names for three renderers cannot be matched
    // up.
    if (names.size() != renderers)
        names.assign(renderers, ""); // nothing was saved for them: as in the model
    bool isPainted = false;
    // Keys count from 1: with "a,,c" saved and a paint on "57_2", i = 1 finds it and the result is
    // "a,url,c", where url is the paint's mapping_url.
    for (std::size_t i = 0; i < renderers; ++i)
        if (const Worn* worn = ApplyMats.Get(Format("{0}_{1}", std::string(record.id), i + 1))) {
            names[i] = worn->info->mapping_url;
            isPainted = true;
        }
    // A thing without new paint gets its saved text back as it was, even if the names were blanked
    // above.
    return isPainted ? engine::Join(names, ",") : std::string(record.material);
}
