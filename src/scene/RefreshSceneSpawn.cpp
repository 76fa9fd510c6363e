/*
 * Turns a saved scene into nodes, spread over frames. Build fills the catalogue, makes a node for
 * each floor and sorts the ground floor's things into `first` and `second`. Things whose models
 * have come go into `queue`, which PerFrame empties through CreateElement; once the first ones are
 * made, OnFirstStands tells the caller, and LoadNext begins to feed in the rest. What fails goes
 * to `missing`, and from there back to `second`. Floors count from 1, while the lists behind them
 * count from 0.
 */
#include "scene/RefreshSceneSpawn.h"

#include "assets/download/DownLoadController.h"
#include "assets/download/Downloader.h"
#include "assets/scenebundle/ABLoader.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "building/BuildObjectType.h"
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "components/screens/ScreenReceiveData.h"
#include "core/events/LoadWatcher.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "scene/LoadController.h"
#include "scene/MoxSceneConfig.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneDoor.h"
#include "scene/document/ElementManager.h"
#include "scene/light/LightShowControll.h"
#include "scene/light/SceneVolume.h"
#include "scene/materials/ReadBuildMaterial.h"
#include "scene/materials/SaveMaterialData.h"

#include <algorithm>
#include <chrono>
#include <set>

DESCRIBE(RefreshSceneSpawn, Behaviour)

using MoxSaveMaterial::ReadBuildMaterial, MoxSaveMaterial::SaveMaterialData;

// LoadNext uses the same number as its limit: with five things waiting to be made it begins no
// further load.
constexpr std::size_t AtOnce = 5; // things made in one frame while people walk there
// How long things are made in one frame: behind the loading page, and while people walk there.
constexpr std::chrono::milliseconds TimeInFrame[] = {std::chrono::milliseconds(12),
                                                     std::chrono::milliseconds(2)};
constexpr int Loading = 3; // of the later ones, at a time

// None for an id that the catalogue lacks. Sort and CreateFloor leave such things out, which is
// why the loading steps use the entry without a test.
static Shared<ElementData> EntryOf(const BuildsData& record) {
    return ElementManager::Instance()->GetElement(record.id);
}

void RefreshSceneSpawn::Inti(const Shared<CustomScenesData>& data, const Callback<>& sceneLoadOk,
                             const SceneBuild& how) {
    // The light is set before Build, because Build may then put the scene's own sky in place of
    // the default one.
    auto light = SceneVolume::GetInstance();
    light->HideVolume();
    light->SetDefSkyBox();
    light->CreateVolume(data->scene_light,
                        data->scene_data ? std::string(data->scene_data->lightRenderData) : "");
    Build(data, sceneLoadOk, how);
}

void RefreshSceneSpawn::Build(const Shared<CustomScenesData>& data, const Callback<>& sceneLoadOk,
                              const SceneBuild& how) {
    scene_data = data;
    if (data->scene_data && !how.iseditor)
        LightShowControll::GetInstance()->Enter(data->scene_data->LightShowData);
    if (data->scene_data)
        SceneVolume::GetInstance()->SetSky(data->scene_data->sceneskymaterial);
    loadokCallback = sceneLoadOk;
    editorscene = how.iseditor;
    // Has to come before Sort, which looks up every thing of the ground floor in this catalogue.
    ElementManager::Instance()->SetElementData(data->element_data);
    if (!data->scene_data)
        data->scene_data = Create<SceneData>();
    // From here on scene_data->scene_data is set, if only to an empty one, so CreateFloor can use
    // it untested. The new one is put into the caller's document, which is shared.
    auto saved = data->scene_data;
    if (editorscene)
        for (auto& things : saved->mbuilds)
            SceneData::GiveGuids(things);
    // Made without a parent, unlike the floors, so DesBuild has to destroy it separately.
    liveObjParent = Create<Node>("liveObjParent");
    ThisNode().GetOrAdd<Mox_HL::GameComponentManager>();
    // Surfaces given before Inti are kept. This fills in a default only when SetBuildMaterialData
    // wasn't called.
    if (!sceneMatData)
        SetBuildMaterialData(nullptr);
    // The floor nodes must be there before anything is made, as CreateElement puts each model
    // below one of them.
    MakeFloors(*saved);
    Sort(*saved, how.priority);
    LoadFirst();
    photos_.Ask(PROTOCOLS::scenePhotoList, {{"scene_id", data->scene_id}},
                &Mox_HL::MoxSceneConfig::ScenePhotoInit);
}

void RefreshSceneSpawn::MakeFloors(const SceneData& saved) {
    // Every floor needs a height of its own. With three floors but two heights, just one floor
    // node is made and the upper floors stay out.
    bool isWhole = saved.mbuilds.size() == saved.mfloorhights.size() && !saved.mbuilds.empty();
    float height = 0;
    // A floor stands on the heights of those below it: heights 4, 3 and 5 put the floors at 0, 4
    // and 7.
    for (std::size_t i = 0; i < (isWhole ? saved.mbuilds.size() : 1); ++i) {
        auto floor = Create<Node>(Format("scenepar{0}", i + 1), &ThisNode());
        floor->SetLocalPosition({0, height, 0});
        multiScenes.push_back(floor);
        if (isWhole)
            height += float(saved.mfloorhights[i]);
    }
    // The ground floor counts as shown from the start, since Sort handles its things. Otherwise
    // CreateFloor(1, true) would make them all a second time.
    isShown.resize(multiScenes.size());
    isShown[0] = true;
}

void RefreshSceneSpawn::Sort(const SceneData& saved, bool priority) {
    if (saved.mbuilds.empty())
        return;
    int unknown = 0;
    // Only the ground floor. Things of the upper floors are read in CreateFloor.
    for (const auto& record : saved.mbuilds[0]) {
        auto entry = record ? EntryOf(*record) : nullptr;
        if (!entry)
            ++unknown;
        else if (!priority || entry->isbronpoint() || entry->isfloor() || entry->load_level == "1")
            first.push_back({record, 1}); // people would fall without a floor
        else
            second.push_back({record, 1});
    }
    if (unknown > 0)
        Log::Warning(Format("{0} things of the scene {1} aren't in the catalogue", unknown,
                            std::string(scene_data->scene_id)));
}

// -- What comes first ------------------------------------------------------------------------------------------

// Takes out the things that come from bundles. Models from files of their own aren't waited for.
std::vector<std::string> RefreshSceneSpawn::TakeBundles(std::vector<Waiting>& things) {
    std::vector<std::string> bundles;
    // The predicate runs once for each thing, so each download begins once. What stays in `things`
    // needs a bundle, and a model used by ten things is listed once.
    std::erase_if(things, [&](const Waiting& thing) {
        auto entry = EntryOf(*thing.record);
        std::string model = entry->model_prefab;
        if (entry->isobjprefab())
            LoadFile(thing);
        else if (std::ranges::find(bundles, model) == bundles.end())
            bundles.push_back(model);
        return entry->isobjprefab();
    });
    return bundles;
}

void RefreshSceneSpawn::LoadFile(const Waiting& thing) {
    DownLoadController::GetInstance()->DownObjFile(
        EntryOf(*thing.record)->model_prefab, Callback<bool>(this, [=, this](bool isThere) {
            // Can happen before the bundles are there; PerFrame then makes the thing at once,
            // without waiting for LoadFirst.
            isThere ? queue.push_back(thing) : Miss(thing);
        }));
}

void RefreshSceneSpawn::LoadFirst() {
    std::vector<std::string> bundles = TakeBundles(first);
    PalluSDK::PalluPlatformSDK::GetInstance()->scene_Priorty1Load(true);
    auto loaded = [this] {
        PalluSDK::PalluPlatformSDK::GetInstance()->scene_Priorty1Load(false);
        // Things from bundles go ahead of models from files that are still waiting. The total is
        // taken after that, so it covers both, and PerFrame may finish the loading from here on.
        queue.insert(queue.begin(), first.begin(), first.end());
        first.clear();
        toMake = queue.size();
        isFirstLoaded = true;
    };
    if (bundles.empty())
        loaded();
    else
        ABLoaderManager::GetInstance()->AddABLoadTask(scene_data->scene_id, bundles,
                                                      {this, loaded});
}

void RefreshSceneSpawn::OnFirstStands() {
    isloadok = true;
    if (!GetBornPos())
        Log::Warning("没有出生点位");
    // Emptied before it is called, so that it runs once and what it holds is let go.
    std::exchange(loadokCallback, {})();
    if (!IsEnabled()) // the callback may have left the scene
        return;
    LightShowControll::GetInstance()->StartPlay();
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    // Custom data that came before the scene stood has waited for this.
    LoadCustomElement();
}

// The last part of the bar, after what was loaded.
void RefreshSceneSpawn::ShowProgress() {
    constexpr float Part = 0.1f;
    // With 40 to make and 10 still waiting, `left` is 0.25 and the bar stands at 0.975. A scene
    // with nothing to make counts as done instead of dividing by zero.
    float left = toMake > 0 ? float(queue.size()) / float(toMake) : 0;
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, 1 - Part * left);
}

void RefreshSceneSpawn::PerFrame() {
    using Clock = std::chrono::steady_clock;
    // isloadok is the index: false takes 12 ms, true takes 2 ms. The clock is read before each
    // thing, so a single slow one can run past the end.
    auto end = Clock::now() + TimeInFrame[isloadok];
    const std::size_t most = isloadok ? AtOnce : queue.size();
    for (std::size_t made = 0; made < most && !queue.empty() && Clock::now() < end; ++made) {
        // A copy, as pop_front destroys the entry, and it leaves the queue before CreateElement
        // sends its message to others.
        Waiting next = queue.front();
        queue.pop_front();
        if (!CreateElement(next.record, next.floor))
            Miss(next);
    }
    // An empty queue isn't enough, because the bundles may still be on their way. A thing that
    // failed has left the queue for `missing`, so it doesn't hold up the loading page.
    if (isFirstLoaded && !isloadok) {
        ShowProgress();
        if (queue.empty())
            OnFirstStands();
    }
    // Spends what is left of the frame's time on starting loads, until LoadNext has nothing to
    // begin.
    while (Clock::now() < end && LoadNext()) {
    }
}

// -- What comes later ------------------------------------------------------------------------------------------

bool RefreshSceneSpawn::LoadNext() {
    if (!isloadok || loading >= Loading || queue.size() >= AtOnce || second.empty())
        return false;
    const Waiting thing = second.front();
    second.pop_front();
    // Models from files aren't counted in `loading`, so the limit of three holds for bundles
    // alone.
    if (EntryOf(*thing.record)->isobjprefab()) {
        LoadFile(thing);
        return true;
    }
    ++loading;
    // The result isn't looked at here. If the model didn't come, CreateElement returns none for it
    // and PerFrame passes the thing to Miss.
    auto loaded = [=, this](const std::string&, const Ref<AssetBundle>&) {
        --loading;
        queue.push_back(thing);
    };
    Create<ABLoader>(EntryOf(*thing.record)->model_prefab, true, ABLoader::Loaded(this, loaded))
        ->StartCheckManifest();
    return true;
}

// Asks again after a while: the content server may be away while the link to the room holds.
void RefreshSceneSpawn::Miss(const Waiting& thing) {
    missing.push_back(thing);
    if (missing.size() > 1) // the first one has asked for all
        return;
    // The pause depends on how often this was reached before, beginning with 0. When PauseAfter
    // gives none, no timer is set and the things stay in `missing` until somebody calls AskAgain.
    if (const auto pause = DownloadKind::PauseAfter(timesMissed++))
        engine::CallLater(this, *pause, {this, &RefreshSceneSpawn::AskAgain});
}

void RefreshSceneSpawn::AskAgain() {
    // They join the end, behind what hasn't been tried yet, and keep their floor. LoadNext takes
    // them up once the scene stands, even if they were among the first.
    second.insert(second.end(), missing.begin(), missing.end());
    missing.clear();
}

void RefreshSceneSpawn::SetCustomData(const List<Shared<ElementData>>& customData,
                                      const Callback<>& onCustomLoadOk) {
    ElementManager::Instance()->SetElementData(customData);
    customElementData = customData;
    customLoadOkCallback = onCustomLoadOk;
    // Whichever comes later, this call or OnFirstStands, begins the loading.
    if (isloadok)
        LoadCustomElement();
}

void RefreshSceneSpawn::LoadCustomElement() {
    std::set<std::string> bundles;
    // Taking the list out keeps a second call from loading it again. Models from files are only
    // started here; the callback waits for the bundles alone.
    for (const auto& entry : std::exchange(customElementData, {}))
        if (entry && entry->isobjprefab())
            DownLoadController::GetInstance()->DownObjFile(entry->model_prefab, {});
        else if (entry)
            bundles.insert(entry->model_prefab);
    Callback<> loaded = {this, [this] { std::exchange(customLoadOkCallback, {})(); }};
    if (bundles.empty())
        loaded();
    else
        ABLoaderManager::GetInstance()->AddABLoadTask(std::string(scene_data->scene_id) + "_Custom",
                                                      {bundles.begin(), bundles.end()}, loaded);
}

void RefreshSceneSpawn::CreateFloor(int floor, bool show) {
    // Also rejects a floor that the scene was saved with but got no node, as when the heights
    // didn't match.
    if (floor < 1 || floor > amountfloor())
        return;
    multiScenes[floor - 1]->SetActive(show);
    if (!show || isShown[floor - 1])
        return;
    // Marked before the loading ends, so hiding and showing the floor meanwhile doesn't make its
    // things twice. A floor above the first exists only if MakeFloors found as many lists as
    // heights, so the index into mbuilds is valid.
    isShown[floor - 1] = true;
    std::vector<Waiting> things;
    for (const auto& record : scene_data->scene_data->mbuilds[floor - 1])
        if (record && EntryOf(*record))
            things.push_back({record, floor});
    std::vector<std::string> bundles = TakeBundles(things);
    if (!things.empty())
        ABLoaderManager::GetInstance()->AddABLoadTask(
            Format("{0}, floor {1}", std::string(scene_data->scene_id), floor), bundles,
            {this, [=, this] { queue.insert(queue.end(), things.begin(), things.end()); }});
}

// -- One thing --------------------------------------------------------------------------------------------------

Ref<SceneElement> RefreshSceneSpawn::CreateElement(const Shared<BuildsData>& record, int floor) {
    auto entry = EntryOf(*record);
    auto node = entry ? ElementManager::MakeModel(*entry, multiScenes[floor - 1]) : nullptr;
    if (!node)
        return {};
    auto element = node->GetOrAdd<SceneElement>(); // its template may have one
    element->SetInfo(record, entry, editorscene, false);
    // Such things leave their floor's node, so hiding the floor with CreateFloor doesn't hide
    // them.
    if (element->Has(ComponentClass::TweenBinderSave) ||
        element->Has(ComponentClass::HoldObjectSave))
        node->SetParent(liveObjParent);
    if (editorscene)
        mscenebuilddic[floor].push_back(BuildObjectType::MakeBuild(element, scene_data->scene_id));
    // If there are several such points, the one made last counts. Outside the editor the marker is
    // hidden, but its node stays, because GetBornPos hands it out.
    if (entry->isbronpoint()) {
        auto place = node->Find("rebornpos");
        bornpos = place ? place : node;
        if (!editorscene)
            node->SetActive(false);
    }
    // Sent last, so that listeners get an element with its record, parent and born point already
    // set.
    LoadWatcher::Dispatch(MessageTypes::SceneElementCreateOk, element, scene_data->scene_id);
    return element;
}

void RefreshSceneSpawn::SetBuildMaterialData(const Shared<ReadBuildMaterial>& saved) {
    buildMaterial = saved;
    // Leaves sceneMatData set in either case, even when `saved` is null or has no surfaces for the
    // whole scene.
    sceneMatData = saved && saved->sceneMatData ? saved->sceneMatData : Create<SaveMaterialData>();
}

Ref<Node> RefreshSceneSpawn::GetBornPos() const {
    // A born point of the scene goes before the door. With neither, the empty bornpos is returned.
    return bornpos || !doorEntity ? bornpos : doorEntity->GetBornPos();
}

void RefreshSceneSpawn::CreateDoor(const Ref<Node>& door) {
    // The first door stays; later calls change nothing.
    if (doorEntity)
        return;
    if (door->ChildCount() == 0)
        return Log::Warning("the door " + door->Name() + " has no part to walk into");
    doorEntity = door->Child(0)->Add<RefreshSceneDoor>();
}

void RefreshSceneSpawn::DesBuild() {
    Log::Info("移除场景");
    SetEnabled(false); // now, as it is destroyed only when the frame ends
    SceneElement::ForgetAll();
    ScreenReceiveData::Instance()->Clear();
    LightShowControll::GetInstance()->Exit();
    // Things that CreateElement moved out of their floor would outlive the scene without this.
    if (liveObjParent)
        Destroy(liveObjParent);
    Destroy(&ThisNode());
    if (auto player = OwnPlayer())
        player->ToStandAni();
}
