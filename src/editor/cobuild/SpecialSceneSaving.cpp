// From a painted scene to one of the user's own.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "editor/cobuild/CommonBuildSceneController.h"
#include "editor/cobuild/CommonBuildSceneView.h"
#include "editor/cobuild/LabelDataList.h"
#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/OutlineSetData.h"
#include "editor/cobuild/SpecialSceneControl.h"
#include "engine/draw/Renderer.h"
#include "net/http/SharedCall.h"
#include "scene/RoomSceneController.h"
#include "scene/document/CustomScenesData.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"

// isSaving_ stays set through all purchases and the save itself, so a second tap meanwhile neither
// buys nor saves twice. It falls with a refusal, the saved reply or Close.
void SpecialSceneControl::SaveSet(const std::string& pictureurl) {
    if (isspecial && !std::exchange(isSaving_, true))
        BuyNext(pictureurl);
}

// One after the other, so that nothing is saved that wasn't paid.
void SpecialSceneControl::BuyNext(const std::string& picture) {
    // Asked anew in each round: with two unpaid paints the first is bought, AddBought takes it off
    // the list, the next round buys the second, and the third finds none and saves.
    auto unpaid = OutlineSetData::Instance()->ToPay();
    if (unpaid.empty())
        return Save(picture);
    // The scene's pointer stands for the visit. Close empties _sceneData, so a reply that comes
    // after it no longer matches and is dropped.
    auto visit = _sceneData;
    const std::string id = unpaid.front()->mapping_id;
    auto showBill = [] { CommonBuildSceneController::Instance->commonBuildSceneData->SaveCheck(); };
    auto bought = [=, this](const Json&) {
        if (visit != _sceneData)
            return;
        OutlineSetData::Instance()->AddBought(id);
        showBill(); // with one paint less
        BuyNext(picture);
    };
    auto refused = [=, this](const Json&) {
        if (visit != _sceneData)
            return;
        // Ends the attempt without saving. Paints bought before the refusal stay owned, so another
        // SaveSet goes on with what is left.
        isSaving_ = false;
        OutlineSetData::Instance()->AskIfBought(id, {showBill});
    };
    unpaid.front()->Buy({this, bought}, {this, refused});
}

// The scene with its paints, as a usual scene that nobody paints any further.
static Shared<SceneData> Painted(const SceneData& scene,
                                 const Map<std::string, std::size_t>& renderers) {
    // A deep copy by way of JSON, so that the paints written below don't change the document of
    // the running visit.
    auto painted = engine::FromJson<SceneData>(engine::ToJson(scene));
    painted->tqv_Extend = nullptr;
    if (!painted->mbuilds.empty())
        for (const auto& record : painted->mbuilds[0])
            if (const auto* count = record ? renderers.Get(record->id) : nullptr)
                record->material = OutlineSetData::Instance()->MaterialsOf(*record, *count);
    return painted;
}

void SpecialSceneControl::Save(const std::string& picture) {
    Map<std::string, std::size_t> renderers; // how many each thing has, by its id
    ForEachMark({[&](const Ref<LabelDataList>& mark) {
        const SceneElement& thing = *mark->sceneElement;
        // Copies share an id and so one entry. Hidden renderers count too, since MaterialsOf
        // writes one material for each.
        renderers[thing.buildsData->id] =
            thing.ThisNode().GetAllBelow<engine::Renderer>(Inactive::Include).size();
    }});
    std::vector<std::string> elements;
    for (const auto& element : _sceneData->element_data)
        elements.push_back(element->element_id);
    auto visit = _sceneData;
    auto saved = [=, this](const Json& reply) {
        if (visit != _sceneData)
            return;
        // isSaved is left alone here: paint put on while the request was under way has to go on
        // counting as unsaved.
        isSaving_ = false;
        AddScenceID(reply["save_return"]["room_id"].AsText());
        Toast("保存成功，快去你自己的主页房间查看吧");
    };
    auto refused = [=, this](const Json& refusal) {
        if (visit != _sceneData)
            return;
        isSaving_ = false;
        OutlineSetData::Instance()->isSaved = false;
        SayFailed(refusal, "保存失败");
    };
    const std::string painted = engine::ToJson(Painted(*_sceneData->scene_data, renderers)).Write();
    // Set before the request goes out, so that a refusal, however early, has the last word and
    // puts it back to false.
    OutlineSetData::Instance()->isSaved = true; // until somebody paints something else
    SharedCall::Ask(PROTOCOLS::sceneRedecorateSave,
                    {{"scene_id", sceneID},
                     {"scene_icon", picture},
                     {"scene_data", painted},
                     {"element_ids", engine::Join(elements, ",")},
                     {"mapping_ids", ""},
                     {"source", 1}},
                    Callback<Json>(this, saved), Callback<Json>(this, refused));
}

void SpecialSceneControl::AddScenceID(const std::string& roomid) {
    auto found = [=, this, visit = _sceneData](const Json& reply) {
        if (visit != _sceneData)
            return;
        auto answered = [=, this](bool isSure) {
            // Compared once more, because the visit may end while the question is still open.
            if (isSure && visit == _sceneData)
                Enter(reply["room_data"]);
        };
        HintBillboard::Show("场景pk", "是否参加pk", Callback<bool>(this, answered), true, 0.8f,
                            Colour::White, Colour::Clear, "参加");
    };
    // A failure here is passed over: the scene is saved already, and only the offer to go there
    // falls away.
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", roomid}}, Callback<Json>(this, found),
                    &SharedCall::Ignore);
}

// The painted scene stays until the way into the other one is free.
void SpecialSceneControl::Enter(const Json& room) {
    RoomSceneController::GetInstance()->RankToRefreshScene(room);
    EnterSceneCameraSet(); // RankToRefreshScene has turned the camera away
    // Comes after EnterSceneCameraSet, which sets the field of view that LookPast reckons with and
    // would overwrite its turn.
    if (auto page = CommonBuildSceneController::Instance->commonBuildSceneView)
        LookPast(page->Covered());
}
