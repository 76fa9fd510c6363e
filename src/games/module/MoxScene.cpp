#include "games/module/MoxScene.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "components/framework/SceneElement.h"
#include "scene/SScenesManager.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/ElementManager.h"
#include "scene/light/SceneVolume.h"

#include <set>

namespace Mox_HL {

DESCRIBE(MoxScene, Object)

// All that is placed stands on one floor, at its height.
static void JoinFloors(SceneData& saved) {
    float height = 0;
    for (std::size_t floor = 1; floor < saved.mbuilds.size(); ++floor) {
        if (floor <= saved.mfloorhights.size())
            height += float(saved.mfloorhights[floor - 1]);
        for (const auto& record : saved.mbuilds[floor]) {
            if (!record)
                continue;
            Vector3 at = Vector3::Parse(record->pos).value_or(Vector3()) + Vector3::Up * height;
            record->pos = Format("{0},{1},{2}", at.x, at.y, at.z);
            saved.mbuilds[0].push_back(record);
        }
    }
    if (saved.mbuilds.size() > 1)
        saved.mbuilds.resize(1);
    saved.mfloorhights = {0};
}

MoxScene::MoxScene(const Shared<CustomScenesData>& scene) : curscenedata(Clone(scene)) {
    if (!curscenedata->scene_data)
        curscenedata->scene_data = Create<SceneData>();
    JoinFloors(*curscenedata->scene_data);
}

void MoxScene::SetCustomElementData(const List<Shared<ElementData>>& elements) {
    customElements.clear();
    std::set<std::string> known;
    for (const auto& element : elements)
        if (element && known.insert(element->element_id).second)
            customElements.push_back(element);
}

// -- Loading -----------------------------------------------------------------------------------------------------------

void MoxScene::LoadScene(const Callback<bool>& done) {
    const std::string bundle = curscenedata->scene_hp;
    if (bundle.empty())
        return LoadBuild(done);
    bool isBaked = LightMapSceneType(curscenedata->scene_hp_type) == LightMapSceneType::bake;
    ABLoaderManager::GetInstance()->LoadRemoteResource(
        curscenedata->scene_id, bundle, bundle, isBaked,
        Callback<bool>(this, [=, this](bool isThere) { isThere ? LoadBuild(done) : done(false); }));
}

void MoxScene::LoadBuild(const Callback<bool>& done) {
    auto catalogue = ElementManager::Instance();
    catalogue->SetElementData(customElements); // the first record of an id counts
    catalogue->SetElementData(curscenedata->element_data);
    std::set<std::string> files, bundles;
    auto add = [&](const Shared<ElementData>& entry) {
        if (!entry->model_prefab.empty())
            (entry->isobjprefab() ? files : bundles).insert(entry->model_prefab);
    };
    for (const auto& floor : curscenedata->scene_data->mbuilds)
        for (const auto& record : floor)
            if (auto entry = record ? catalogue->GetElement(record->id) : nullptr)
                add(entry);
            else if (record)
                Log::Warning("buildelementdata null:getid" + std::string(record->id));
    for (const auto& entry : customElements)
        add(entry);

    bundles_.assign(bundles.begin(), bundles.end());
    hasFailed_ = false;
    files_ = int(files.size()) + 1; // one for all bundles
    auto one = [=, this](bool isThere) {
        hasFailed_ |= !isThere;
        if (--files_ == 0)
            done(!hasFailed_);
    };
    for (const auto& file : files)
        DownLoadController::GetInstance()->DownObjFile(file, Callback<bool>(this, one));
    if (bundles_.empty())
        return one(true);
    ABLoaderManager::GetInstance()->AddABLoadTask("prefabs" + ToText(Clock::SinceStart()), bundles_,
                                                  {this, [=, this] { one(IsThere()); }});
}

bool MoxScene::IsThere() const {
    bool isThere = true;
    for (const auto& bundle : bundles_)
        if (!ResourceManager::GetInstance()->ContainsBundle(bundle)) {
            Log::Warning("the stage lacks the bundle " + bundle);
            isThere = false;
        }
    return isThere;
}

// -- Building ----------------------------------------------------------------------------------------------------------

void MoxScene::Generate(const Ref<Node>& node, const Callback<bool>& complete) {
    const std::string bundle = curscenedata->scene_hp;
    if (bundle.empty())
        return Build(node, complete);
    if (!engine::SceneExists(bundle))
        return complete(false);
    auto opened = [=, self = Ref<MoxScene>(this)] {
        if (!self || self->isCleared_)
            return engine::UnloadScene(bundle);
        for (const auto& top : engine::Scene::Find(bundle)->TopNodes())
            if (top->Tag() == "MainCamera") // the client has a camera of its own
                top->SetActive(false);
        self->Build(node, complete);
    };
    SScenesManager::GetInstance()->LoadScene(
        bundle,
        [=](const Shared<engine::SceneLoad>& load) {
            load->completed.Add(opened);
            load->mayActivate = true;
        },
        engine::LoadMode::Add);
}

void MoxScene::Build(const Ref<Node>& node, const Callback<bool>& complete) {
    auto place = Create<Node>("Scene", node);
    Callback<> stands = {this, [=] { complete(true); }};
    if (curscenedata->scene_hp.empty()) {
        spawn = place->Add<RefreshSceneSpawn>();
        return spawn->Inti(curscenedata, stands);
    }
    auto inBundle = place->Add<LightMapSceneSpawn>();
    spawn = inBundle;
    inBundle->Inti(curscenedata, stands,
                   LightMapSceneType::bake); // nobody walks there before it stands
}

Ref<SceneElement> MoxScene::CreateElement(const Shared<BuildsData>& record) {
    return spawn ? spawn->CreateElement(record, 1) : nullptr;
}

void MoxScene::Clear() {
    isCleared_ = true;
    if (auto built = std::exchange(spawn, nullptr)) {
        built->DesBuild();
        SceneVolume::GetInstance()->HideVolume();
        SceneVolume::GetInstance()->SetDefSkyBox();
    }
    const std::string bundle = curscenedata->scene_hp;
    if (!bundle.empty() && engine::Scene::Find(bundle))
        engine::UnloadScene(bundle);
}

// -- Places --------------------------------------------------------------------------------------------------------------

// The first one of the saved scene: there may be several, and pieces that a game adds bring their own.
Vector3 MoxScene::BornPoint() const {
    for (const auto& floor : curscenedata->scene_data->mbuilds)
        for (const auto& record : floor)
            if (auto entry = record ? ElementManager::Instance()->GetElement(record->id) : nullptr;
                entry && entry->isbronpoint())
                return Vector3::Parse(record->pos).value_or(Vector3());
    return {};
}

static float At(const List<double>& numbers, std::size_t place) {
    return place < numbers.size() ? float(numbers[place]) : 0;
}
Vector3 MoxScene::GetCameraPos() const {
    const auto& saved = curscenedata->scene_data->camerames;
    return {At(saved, 0), At(saved, 1), At(saved, 2)};
}
Quaternion MoxScene::GetCameraRot() const {
    const auto& saved = curscenedata->scene_data->camerames;
    if (saved.size() < 7)
        return {};
    return {At(saved, 3), At(saved, 4), At(saved, 5), At(saved, 6)};
}

int MoxScene::PlaceOf(const SceneElement& element) const {
    const auto& placed = curscenedata->scene_data->mbuilds;
    if (placed.empty())
        return 0;
    return int(std::ranges::find(placed[0], element.buildsData) - placed[0].begin());
}

} // namespace Mox_HL
