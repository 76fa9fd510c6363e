// What is edited about it, and what is kept; BuildObjectMoves.cpp has where it goes.
#include "building/BuildObject.h"

#include "assets/cache/ResourceManager.h"
#include "building/EditorBuildManager.h"
#include "components/framework/SceneElement.h"
#include "editor/tools/RigColliderCheck.h"
#include "engine/draw/Light.h"
#include "home/manager/SceneHomeManager.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "scene/materials/SaveMaterialData.h"
#include "scene/materials/StylisedMaterials.h"
#include "util/UtilTool.h"

DESCRIBE(BuildObject, EntityObject)

using engine::Renderer;

static bool IsOwnScene() {
    // A home that knows its place decides alone; the spawn is asked only when there is none.
    if (auto home = SceneHomeManager::Instance(); home && home->Place())
        return home->Place()->my_scene == 1;
    auto spawn = Node::FindBehaviour<RefreshSceneSpawn>();
    return spawn && spawn->sceneData() && spawn->sceneData()->my_scene == 1;
}

// Nothing for nothing, where Split gives one empty name.
static std::vector<std::string> MaterialNames(const std::string& names) {
    return names.empty() ? std::vector<std::string>() : engine::Split(names, ",");
}

void BuildObject::OnInit() {
    EntityObject::OnInit();
    showeditor = IsOwnScene();
    // They stay off here; GetModel switches them on.
    UtilTool::SetColliderEnabled(this, false);
    // InitBuildMaterial and ReadLooks read mbuildata, so it has to be set before them.
    mbuildata = mitemdata();
    InitBuildMaterial();
    InitMaterial();
    ReadLooks();
    ShowLooks();
    // The saved materials may still be loading. What the user chooses meanwhile stays.
    auto came = [this, saved = materials_] {
        // saved holds the names that were asked for at the start. They go on before InitMaterial,
        // and ShowLooks then lays materials_ over them, which may hold a newer choice by now.
        ClearMaterial();
        Cover(saved);
        InitMaterial();
        ShowLooks();
    };
    if (auto element = Get<SceneElement>(); element && !materials_.empty())
        element->SetMaterial(materialdata(), {this, came});
}

void BuildObject::OnClear() {
    EntityObject::OnClear();
    if (sbnode)
        Destroy(sbnode);
}

// Only a thing that was taken away is dark. A hidden one, such as a wall before the camera, still gives its light.
void BuildObject::OnHide(bool hide) {
    EntityObject::OnHide(hide);
    // The lights put out last time go on again first, so that a second call finds them lit and can
    // note them anew. One that was off already isn't noted, and so isn't switched on here later.
    for (const auto& light : std::exchange(dark_, {}))
        if (light)
            light->SetEnabled(true);
    if (!isTakenAway)
        return;
    for (const auto& light : ThisNode().GetAllBelow<engine::Light>(Inactive::Include))
        if (light->IsEnabled()) {
            light->SetEnabled(false);
            dark_.push_back(light);
        }
}

// -- Its looks -----------------------------------------------------------------------------------------------------

void BuildObject::InitBuildMaterial() {
    // The keys count up from 0 in the order of the records; GetMaterialData hands them out beside
    // the materials.
    materialdic.Clear();
    if (auto entry = mbuildata ? mbuildata->elementData : nullptr)
        for (const auto& material : StylisedMaterials::Records(entry->model_shard))
            materialdic.Add(materialdic.Count(), material);
}

void BuildObject::ReadLooks() {
    // Without saved data all three end up empty: no materials, no colour and no exceptions from
    // it.
    auto saved = mbuildata ? mbuildata->elementbuilddata : nullptr;
    materials_ = MaterialNames(saved ? std::string(saved->material) : "");
    maincolor = saved ? SceneElement::ColourOf(*saved) : std::nullopt;
    uncoloured_ = saved ? saved->uncoloured : List<int>();
}

std::vector<Ref<Renderer>> BuildObject::Surfaces() const {
    auto all = ThisNode().GetAllBelow<Renderer>(Inactive::Include);
    // The grid's cells have renderers too. Left in, they could shift the indices by which
    // materials_ and uncoloured_ mean a surface.
    if (sbnode)
        std::erase_if(all, [this](const auto& some) { return some->ThisNode().IsUnder(*sbnode); });
    return all;
}

static Ref<engine::Material> Loaded(const std::string& name) {
    // What isn't kept yet is loaded. The answer may be empty, so the callers check it.
    auto resources = ResourceManager::GetInstance();
    const auto* material = resources->materialdic().Get(name);
    return material ? *material : resources->LoadMaterialByBundle(name);
}

// One for each surface; what has none, or none yet, stays as it is.
void BuildObject::Cover(const std::vector<std::string>& names) {
    auto renderers = Surfaces();
    for (std::size_t i = 0; i < std::min(renderers.size(), names.size()); ++i)
        if (auto material = Loaded(names[i]))
            Paint({renderers[i]}, material);
}

void BuildObject::ShowColour() {
    auto renderers = Surfaces();
    // Without a maincolor the loop ends at once, and the materials keep the colour they have.
    for (std::size_t i = 0; maincolor && i < renderers.size(); ++i)
        if (!uncoloured_.Contains(int(i)))
            for (const auto& material : renderers[i]->OwnMaterials())
                if (material)
                    material->SetColour("_BaseColor", *maincolor);
    StartSaveMaterial();
}

void BuildObject::ShowLooks() {
    // The colour comes second, since it is set on the materials that Cover has just put on.
    Cover(materials_);
    ShowColour();
}

void BuildObject::SaveMaterial(Colour tint) {
    maincolor = tint;
    // A tint for the whole thing takes back the exceptions made for single surfaces.
    uncoloured_ = {};
    ShowColour();
}

void BuildObject::SaveMaterial(int renderer, const texturedata& choice) {
    auto renderers = Surfaces();
    auto material = Loaded(choice.mapping_url);
    if (!material || renderer < 0 || renderer >= int(renderers.size()))
        return;
    Paint({renderers[renderer]}, material);
    // One name for each surface, empty where none was chosen. With three surfaces and a choice x
    // for the last, materialdata gives ",,x", which MaterialNames splits into the same three
    // places again.
    materials_.resize(renderers.size());
    materials_[std::size_t(renderer)] = choice.mapping_url;
    // Exempt from maincolor, or the next ShowColour would dye the material just chosen.
    if (!uncoloured_.Contains(renderer))
        uncoloured_.push_back(renderer);
    StartSaveMaterial();
}

void BuildObject::TakeOffMaterials() {
    ClearMaterial();
    ReadLooks();
    ShowLooks();
}

void BuildObject::SetLook(const Look& look) {
    ClearMaterial();
    materials_ = look.materials;
    maincolor = look.colour;
    uncoloured_ = look.uncoloured;
    ShowLooks();
}

void BuildObject::SetMaterial(const std::string& names, const Callback<>& completed) {
    // Only notes the names and has the element fetch them; nothing is painted here. Without an
    // element, completed runs at once.
    materials_ = MaterialNames(names);
    if (auto element = Get<SceneElement>())
        element->SetMaterial(names, completed);
    else
        completed();
}

// Of materials that haven't come too.
std::string BuildObject::materialdata() const { return engine::Join(materials_, ","); }

Shared<MoxSaveMaterial::BuildMaterialData> BuildObject::GetMaterialData() const {
    auto data = Create<MoxSaveMaterial::BuildMaterialData>();
    data->materials = materialdic.m_base_TValue();
    data->materialindex = materialdic.m_base_key();
    return data;
}

// -- Being edited --------------------------------------------------------------------------------------------------

void BuildObject::GetEditor() {
    // Done once until PlaceBuild ends it, or a second check would be added.
    if (std::exchange(iseditor, true))
        return;
    UtilTool::SetColliderEnabled(this, false);
    auto entry = mbuildata ? mbuildata->elementData : nullptr;
    // Effects and things less than one cell wide or deep get neither grid nor overlap check,
    // though they count as being edited.
    Vector2 cells = entry && !entry->iseffect() ? entry->getmodelmesh() : Vector2();
    if (cells.x < 1 || cells.y < 1)
        return;
    CreateBoxSB(int(cells.x), int(cells.y));
    auto check = ThisNode().Add<RigColliderCheck>();
    check->TriggerCb = {this, [this](bool overlaps) { overlaps ? RedModel() : BlueModel(); }};
}

void BuildObject::PlaceBuild() {
    if (!std::exchange(iseditor, false))
        return;
    // The check goes at once, before GetModel switches the colliders on again.
    if (auto check = Get<RigColliderCheck>())
        DestroyNow(check);
    if (auto grid = std::exchange(sbnode, nullptr))
        Destroy(grid);
    greenmodel = redmodel = false;
    GetModel();
}

void BuildObject::GetModel() {
    // A hidden thing keeps its colliders as they are, also when it is placed.
    if (!hide())
        UtilTool::SetColliderEnabled(this, true);
}

void BuildObject::CreateBoxSB(int across, int deep) {
    constexpr int most = 100;
    // Each cell is a node of its own, so there are at most 100 by 100.
    across = std::min(across, most);
    deep = std::min(deep, most);
    if (sbnode)
        Destroy(sbnode);
    sbnode = Create<Node>(Format("planemesh_{0},{1}", across, deep), &ThisNode());
    sbnode->SetPosition(modelpos() + CentreOffset()); // also of what is still in the air
    for (int i = 0; i < across; ++i)
        for (int j = 0; j < deep; ++j) {
            auto cell = EditorBuildManager::MakeBox(Format("{0},{1}", i, j), sbnode);
            // Cells lie half a unit apart around the middle: four across are at -0.75, -0.25, 0.25
            // and 0.75, and a single one at 0.
            cell->SetLocalPosition({0.5f * float(i) - (0.25f * float(across) - 0.25f), 0,
                                    0.5f * float(j) - (0.25f * float(deep) - 0.25f)});
            cell->SetLocalScale({0.55f, 0.1f, 0.55f});
        }
}

void BuildObject::BlueModel() {
    if (BeginTint(false) && sbnode)
        Paint(sbnode->GetAllBelow<Renderer>(), Tint("buildmesh"));
}
void BuildObject::RedModel() {
    if (BeginTint(true) && sbnode)
        Paint(sbnode->GetAllBelow<Renderer>(), Tint("builderror"));
}
void BuildObject::GreenModel() {
    // Unlike the other two, this colours the thing itself, and a grid below it as well.
    if (BeginTint(false))
        Paint(ThisNode().GetAllBelow<Renderer>(), Tint("buildmesh"));
}

// -- What is kept ----------------------------------------------------------------------------------------------------

// In hundredths, halves to the even one.
static std::string Written(Vector3 value) {
    // 0.125 makes 12.5, rounds to 12 and is written as 0.12, while 0.375 makes 37.5 and becomes
    // 0.38. -0.004 rounds to -0, which the added 0 turns into 0.
    auto round = [](float number) {
        return ToText(std::nearbyint(number * 100) / 100 + 0.f);
    }; // never -0
    return Format("{0},{1},{2}", round(value.x), round(value.y), round(value.z));
}

// Fields that this client doesn't know stay as they were.
Shared<BuildsData> BuildObject::GetSaveData(bool savelocalpos) const {
    const Node& node = ThisNode();
    const auto& before = mbuildata->elementbuilddata;
    // Works on a clone, so that mbuildata stays as it was. Both mbuildata and its elementData have
    // to be there.
    auto saved = before ? Clone(before) : Create<BuildsData>();
    saved->id = mbuildata->elementData->element_id;
    saved->bag_id = mbuildata->elementData->bag_id;
    // Place and angles are either both local or both the world's; the scale is local in either
    // case.
    saved->pos = Written(savelocalpos ? node.LocalPosition() : node.Position());
    saved->erot = Written(savelocalpos ? node.LocalAngles() : node.Angles());
    saved->sca = Written(node.LocalScale());
    saved->material = materialdata();
    saved->maincolor = maincolor ? Text(Format("{0},{1},{2},{3}", maincolor->r, maincolor->g,
                                               maincolor->b, maincolor->a))
                                 : Text();
    // Exceptions count only against a colour, so without one none are kept.
    saved->uncoloured = maincolor ? uncoloured_ : List<int>();
    if (auto element = Get<SceneElement>()) {
        // Built anew, since the clone brought the old entries along; without a SceneElement those
        // stay.
        saved->objcomponents = List<Text>();
        for (const std::string& component : element->GetSaveComponent())
            saved->objcomponents.push_back(component);
    }
    return saved;
}

float BuildObject::getbuildheight() const {
    // Measured within the thing, before its own scale; 0 when there is no such node.
    auto top = ThisNode().Find("toppos");
    return top ? top->LocalPosition().y : 0;
}
