/*
 * Builds one placed object from its saved record and keeps it findable afterwards. SetInfo drives
 * it: it places the node, starts loading the parts, reads the component records into ComDataTotal,
 * hands each to AddComponent, and sees to materials and colour last. Parts are elements
 * themselves, so PlaceParts calls SetInfo for them in turn, perhaps some frames later. Elements
 * are entered by guid and by kind of component in two tables of the world, which the static
 * functions near the end search. Makers and hearers only affect elements whose SetInfo runs after
 * they were registered.
 */
#include "components/framework/SceneElement.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/ComponentColliderMain.h"
#include "components/framework/ComponentConfig.h"
#include "components/framework/GameObjComponent.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/SpecaMeshData.h"
#include "components/framework/TypedComponent.h"
#include "components/icons/ScreenUIIconSet.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/ModelOutline.h"
#include "engine/gfx/Material.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Tween.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementManager.h"
#include "scene/materials/StylisedMaterials.h"

#include <algorithm>
#include <deque>

DESCRIBE(SceneElement, Behaviour, FIELDS(specaMeshDatas))

using engine::Renderer;
using ObjComponentConfig::BoxExtendSaveData;
using ObjComponentConfig::ComponentConfig;
using ObjComponentConfig::IconPositonSaveData;

// Created on the first call, so Make also works while the statics of other files are still being
// set up. Hearers does the same.
static std::map<ComponentClass, SceneElement::Maker>& Makers() {
    static std::map<ComponentClass, SceneElement::Maker> makers;
    return makers;
}
static std::vector<void (*)(SceneElement&)>& Hearers() {
    static std::vector<void (*)(SceneElement&)> hearers;
    return hearers;
}
static PerWorld<Map<ComponentClass, List<Ref<SceneElement>>>> byKind;
static PerWorld<Map<std::string, Ref<SceneElement>>> byGuid;

// A second maker for the same kind replaces the first.
void SceneElement::Make(ComponentClass kind, Maker maker) { Makers()[kind] = maker; }
void SceneElement::WhenPlaced(void (*hear)(SceneElement&)) {
    if (std::ranges::find(Hearers(), hear) == Hearers().end())
        Hearers().push_back(hear);
}

// -- Placing it ----------------------------------------------------------------------------------------------

// Removes marks that only the makers of models need.
void SceneElement::Created() {
    if (auto marks = ThisNode().Find("extendpoints"))
        Destroy(marks);
}

void SceneElement::SetInfo(const Shared<BuildsData>& record, const Shared<ElementData>& entry,
                           bool isEditor, bool worldSpace) {
    buildsData = record;
    elementData = entry;
    isEditorScene = isEditor;
    guid = record->guid;
    if (!guid.empty())
        byGuid->emplace(guid, this);
    // A part of its parent's own model comes without an entry and gets no detail level of its own.
    if (entry)
        AddDynamicLod();
    Place(worldSpace);
    LoadParts();
    // Must come before the loop: AddComponent looks up the box and icon records in ComDataTotal,
    // so all records have to be there before the first is used.
    ReadComponents();
    for (const auto& component : ComDataTotal)
        AddComponent(component);
    MarkWalls();
    // Hearers run after the components are added, so they can find them on the node.
    if (!isEditorScene)
        for (auto hear : Hearers())
            hear(*this);
    if (entry && !entry->model_shard.empty())
        StylisedMaterials::Show(entry->model_shard,
                                ThisNode().GetAllBelow<Renderer>(Inactive::Include));
    // The colour waits until SetMaterial is done, since new materials would replace those that it
    // was set on. SetMaterial calls back on failure too, so the colour is shown either way.
    if (record->material.empty())
        ShowColour();
    else
        SetMaterial(record->material, {this, &SceneElement::ShowColour});
}

void SceneElement::Place(bool worldSpace) {
    Node& node = ThisNode();
    if (!buildsData->name.empty())
        node.SetName(buildsData->name);
    Vector3 position = Vector3::Parse(buildsData->pos).value_or(Vector3());
    Vector3 angles = Vector3::Parse(buildsData->erot).value_or(Vector3());
    if (worldSpace) {
        node.SetAngles(angles);
        node.SetPosition(position);
    } else {
        node.SetLocalAngles(angles);
        node.SetLocalPosition(position);
    }
    // The scale is local even with worldSpace. A text that can't be parsed gives One, which keeps
    // the model at its own size.
    node.SetLocalScale(Vector3::Parse(buildsData->sca).value_or(Vector3::One));
}

// Small things are only drawn near by.
void SceneElement::AddDynamicLod() {
    // A model that brings detail levels keeps them.
    if (ThisNode().GetBelow<engine::DetailLevels>(Inactive::Include))
        return;
    auto level = Create<engine::DetailLevel>();
    level->renderers = ThisNode().GetAllBelow<Renderer>(Inactive::Include);
    if (level->renderers.empty())
        return;
    engine::Box bounds;
    for (const auto& renderer : level->renderers)
        bounds.Add(renderer->Bounds());
    Vector3 size = bounds.Size();
    // The largest side counts: 3 gives 0.06, and from 10 upwards the value stays at 0.2.
    level->height = std::min(0.2f, 0.02f * std::max({size.x, size.y, size.z}));
    ThisNode().Add<engine::DetailLevels>()->levels = {level};
}

// -- What it is made of ---------------------------------------------------------------------------------------

struct SceneElement::Parts : Record {
    explicit Parts(const SceneElement& element)
        : left(element.buildsData->buildsDatas.begin(), element.buildsData->buildsDatas.end()) {
        for (Node* child : element.ThisNode().Children())
            children.push_back(child);
    }
    // A copy of the list, because PlaceParts erases unknown parts from buildsDatas while it works
    // through this one.
    std::deque<Shared<BuildsData>> left;
    std::vector<Ref<Node>> children; // by their place in the list of parts
    std::size_t place = 0;
};

void SceneElement::LoadParts() {
    std::vector<std::string> models;
    for (const auto& part : buildsData->buildsDatas)
        if (part && !part->id.empty())
            if (auto entry = ElementManager::Instance()->GetElement(part->id))
                models.push_back(entry->model_prefab);
    // Parts is created when this runs, not now, so it lists the children that the node has by
    // then. Without models to load it runs at once; an element with no parts thus calls
    // onAllLoaded inside SetInfo, before its components are read.
    auto placed = [this] { PlaceParts(Create<Parts>(*this)); };
    if (models.empty())
        placed();
    else
        ABLoaderManager::GetInstance()->AddABLoadTask("parts of " + guid, models, {this, placed});
}

// People may put any number of things into one, so these are spread over several frames.
static bool MayPlaceNow() {
    constexpr int most = 100; // in one frame
    static PerWorld<std::pair<long, int>> placed;
    auto& [frame, count] = *placed;
    // Stores the current frame and compares the one stored before; if they differ, a new frame has
    // begun and the count starts again.
    if (std::exchange(frame, Clock::FrameCount()) != Clock::FrameCount())
        count = 0;
    // The count is shared by all elements of the world. The 100th call in a frame still gets true,
    // the 101st false.
    return ++count <= most;
}

// Unknown parts are left out, also when the scene is saved again. Those whose model didn't load are kept: it may come
// the next time.
void SceneElement::PlaceParts(const Shared<Parts>& parts) {
    while (!parts->left.empty()) {
        // Asked before a part is taken off the list, so nothing is lost when the rest is put off.
        // The same Parts object goes along and the work resumes where it stopped.
        if (!MayPlaceNow())
            return void(engine::CallLater(this, 0, {this, [=, this] { PlaceParts(parts); }}));
        auto part = parts->left.front();
        parts->left.pop_front();
        auto entry =
            part && !part->id.empty() ? ElementManager::Instance()->GetElement(part->id) : nullptr;
        Ref<Node> node;
        if (entry)
            node = ElementManager::MakeModel(*entry, &ThisNode());
        else if (part && part->id.empty() && parts->place < parts->children.size())
            node = parts->children[parts->place]; // a part of its own model
        // Added models go behind the model's own children, so that place keeps pointing at the
        // right child.
        if (entry && node)
            parts->children.push_back(node);
        if (!node && !entry) {
            std::erase(buildsData->buildsDatas, part);
            continue;
        }
        // Counts known parts only. With two children and the ids "", "" and one known id, the
        // first two records take children 0 and 1, and the third makes a model that becomes child
        // 2. An unknown record in between doesn't shift the others.
        ++parts->place;
        if (node)
            node->GetOrAdd<SceneElement>()->SetInfo(part, entry, isEditorScene, false);
    }
    // Speaks of this element's own list only; its parts may still be waiting for parts of theirs.
    isAllLoaded = true;
    onAllLoaded();
}

// -- Its components -------------------------------------------------------------------------------------------

void SceneElement::ReadComponents() {
    for (const auto& text : buildsData->objcomponents)
        if (auto component = ComponentConfig::TurnToData(text)) {
            ComDataTotal.push_back(component);
            // The JSON is kept as it was read so that GetSaveComponent can put back members that
            // the record's class doesn't have.
            read_.push_back({component, *Json::Parse(text)});
        } else {
            // Kept word for word and written back on saving, so a component that can't be read
            // isn't lost.
            unknown_.push_back(text);
        }
    // Components common to all copies are saved with each one, too; then the saved ones count.
    auto isSaved = [own = ComDataTotal](const ComponentData& common) {
        // Compares with a copy taken before common components are added, so two common ones with
        // the same key both get in. A saved one only takes the place of a common one if it has the
        // defulat mark.
        return std::ranges::any_of(own, [&](const Shared<ComponentData>& one) {
            return one->defulat && one->componentkey == common.componentkey;
        });
    };
    auto common = elementData && !elementData->model_components.empty()
                      ? Json::Parse(elementData->model_components)
                      : Json();
    if (!common)
        Log::Warning(Format("the components of every {0} are no JSON: {1}",
                            std::string(elementData->element_id), common.error()));
    else
        for (const Json& json : common->Items())
            if (auto component = ComponentConfig::ReadData(json);
                component && !isSaved(*component)) {
                // The mark is saved with the component; on the next load isSaved knows by it that
                // the common one is already there.
                component->defulat = true;
                ComDataTotal.push_back(component);
            }
    // Sorts in two passes that keep the order within each group: priorities 0, 1, 2, 1 become 1,
    // 1, 0, 2.
    auto read = std::exchange(ComDataTotal, {});
    for (bool isEarly : {true, false})
        for (const auto& component : read)
            if ((component->priorityLoad == 1) == isEarly)
                ComDataTotal.push_back(component);
}

// Only that class: others derive from its record.
static Shared<BoxExtendSaveData> BoxOf(const SceneElement& element) {
    for (const auto& component : element.ComDataTotal)
        if (component->componentkey == "BoxExtendSave")
            return component.As<BoxExtendSaveData>();
    return {};
}

void SceneElement::AddComponent(const Shared<ComponentData>& record) {
    // Remembered so that TakeBack can tell what a failed attempt has added.
    auto before = ThisNode().Behaviours();
    try {
        // A record goes one of three ways: a static one is applied to the node without a
        // component, another instance becomes a GameObjComponent, and the rest go to the maker of
        // their kind. The first two also happen in the editor.
        if (record->isInstance && record->hlstatic)
            return record->StaticApply(&ThisNode());
        if (record->isInstance) {
            auto component = GameObjComponent::AddGameComponent(&ThisNode(), record);
            if (!component)
                return;
            // Set before Init, so that the component already knows its element when its settings
            // are applied.
            component->SetGuId(guid);
            component->Init(record);
            // Only reached when Init didn't throw, so Destroyed calls Clear on fully started
            // components only.
            mcomponents.push_back(component);
            return;
        }
        auto kind = engine::ParseEnum<ComponentClass>(record->componentkey);
        bool isShown = kind == ComponentClass::MaterialBinderSave;
        // In the editor all others are only kept for saving.
        if (!kind || (isEditorScene && !isShown))
            return;
        auto maker = Makers().find(*kind);
        // A kind without a maker is entered in the table all the same; one with a maker only if
        // that returns true.
        if (maker == Makers().end() ||
            maker->second({this, BoxOf(*this), Settings<IconPositonSaveData>(), record}))
            AddThisPat(*kind);
    } catch (const std::exception& error) { // the other components go on
        Log::Warning(Format("the {0} of {1} is left out: {2}", std::string(record->componentkey),
                            guid, error.what()));
        TakeBack(before);
    }
}

// Removes what a failed component has added: half made, it would fail in each frame.
void SceneElement::TakeBack(const std::vector<engine::Behaviour*>& before) {
    // Walks through a copy, as DestroyNow changes the node's own list. It covers this node only,
    // not nodes that the component made below it.
    for (Behaviour* made : std::vector(ThisNode().Behaviours()))
        if (std::ranges::find(before, made) == before.end())
            DestroyNow(made);
}

// The camera comes in front of these, but not of a fence that nobody sees.
void SceneElement::MarkWalls() {
    constexpr std::string_view walls[] = {
        "2", "117", "3", "4", "5", "6", "120", "60", // the last are doors
    };
    if (!elementData || std::ranges::none_of(
                            walls, [this](std::string_view kind) { return elementData->Is(kind); }))
        return;
    // Takes in what is below the node now; parts that are placed later are judged by their own
    // SetInfo.
    for (const auto& collider : ThisNode().GetAllBelow<engine::Collider>(Inactive::Include))
        if (!collider->ThisNode().Name().starts_with("collider_fence"))
            collider->ThisNode().SetTag("camera_zoom");
    for (const auto& renderer : ThisNode().GetAllBelow<engine::Renderer>(Inactive::Include))
        renderer->SetGivesWay(false);
}

List<std::string> SceneElement::GetSaveComponent() const {
    List<std::string> texts;
    for (const auto& component : ComDataTotal) {
        Json json = engine::ToJson(component);
        auto before = std::ranges::find(read_, component, &decltype(read_)::value_type::first);
        // Only names that the class didn't write are added, so changed values win. If x and y were
        // read and the class knows only x, x is written as it is now and y as it was read. Common
        // components have no entry here.
        if (before != read_.end())
            for (const auto& [name, value] : before->second.Members())
                if (!json.Has(name))
                    json.Set(name, value);
        texts.push_back(json.Write());
    }
    texts.insert(texts.end(), unknown_.begin(), unknown_.end());
    return texts;
}

void SceneElement::Destroyed() {
    // A component may have been destroyed before its element, hence the check.
    for (const auto& component : mcomponents)
        if (component)
            component->Clear();
    // The counterpart of Show in SetInfo, under the same condition.
    if (elementData && !elementData->model_shard.empty())
        StylisedMaterials::LetGo(elementData->model_shard);
    // Another element may stand under the same guid; its entry has to stay.
    if (const auto* found = byGuid->Get(guid); found && *found == Ref(this))
        byGuid->erase(guid);
}

// -- How it looks ----------------------------------------------------------------------------------------------

void SceneElement::SetMaterial(const std::string& names, const Callback<>& completed) {
    auto wanted = engine::Split(names, ",");
    auto count = ThisNode().GetAllBelow<Renderer>(Inactive::Include).size();
    // The list must have one name for each renderer: three names for two renderers change nothing.
    // Each way out of this method calls completed, because the colour depends on it.
    if (names.empty() || wanted.size() != count)
        return completed();
    auto resources = ResourceManager::GetInstance();
    std::vector<std::string> missing;
    for (const std::string& name : wanted)
        if (!name.empty() && !resources->materialdic().contains(name))
            missing.push_back(name);
    // Holds copies of the names and the callback, since it may run after the download, when this
    // call has long returned.
    auto show = [=, this] {
        ShowMaterials(wanted);
        completed();
    };
    if (missing.empty())
        return show();
    // If the download fails, no material of the list is shown, not even those that are already
    // there.
    DownLoadController::GetInstance()->DownLoadByList(
        missing, {this, [=](bool isThere) { isThere ? show() : completed(); }}, DownType::Material);
}

// One for each renderer; "" leaves it as it is.
void SceneElement::ShowMaterials(const std::vector<std::string>& names) {
    auto renderers = ThisNode().GetAllBelow<Renderer>(Inactive::Include);
    // The renderers are gathered anew and may have changed in number during a download, so the
    // shorter list sets the end.
    for (std::size_t i = 0; i < std::min(renderers.size(), names.size()); ++i)
        if (!names[i].empty())
            if (auto material = ResourceManager::GetInstance()->LoadMaterialByBundle(names[i]))
                renderers[i]->SetAllMaterials(material);
}

std::optional<Colour> SceneElement::ColourOf(const BuildsData& record) {
    auto parts = engine::Split(std::string(record.maincolor), ",");
    // Four numbers are expected but the last is not used: "1,0.5,0,0.3" gives 1, 0.5, 0 with an
    // alpha of 1, while "1,0.5,0" gives no colour.
    if (parts.size() != 4)
        return {};
    auto r = engine::ParseNumber(parts[0]), g = engine::ParseNumber(parts[1]),
         b = engine::ParseNumber(parts[2]);
    return r && g && b ? std::optional(Colour{float(*r), float(*g), float(*b), 1}) : std::nullopt;
}

// Not in editors, which show the colour themselves since it changes there.
void SceneElement::ShowColour() {
    auto colour = isEditorScene ? std::nullopt : ColourOf(*buildsData);
    if (!colour)
        return;
    auto renderers = ThisNode().GetAllBelow<Renderer>(Inactive::Include);
    // The numbers in uncoloured are places in this list, so they depend on the order in which
    // GetAllBelow returns the renderers.
    for (std::size_t i = 0; i < renderers.size(); ++i)
        if (!buildsData->uncoloured.Contains(int(i)))
            for (const auto& material : renderers[i]->OwnMaterials())
                if (material)
                    material->SetColour("_BaseColor", *colour);
}

void SceneElement::SetStroke(bool on) {
    // The outliner itself tells whether the stroke is on, so repeated calls with the same value do
    // nothing.
    if (on == bool(outliner))
        return;
    if (!on) {
        // Emptied together with the destruction, so that the next call with true adds a new
        // outline.
        Destroy(std::exchange(outliner, nullptr));
        return;
    }
    outliner = ThisNode().Add<engine::ModelOutline>();
    outliner->colour = {0, 1, 1, 1};
    outliner->width = 10;
    outliner->parts = engine::OutlineParts::Visible;
}

// -- All elements ----------------------------------------------------------------------------------------------

void SceneElement::AddThisPat(ComponentClass kind) {
    (*byKind)[kind].push_back(this);
    kinds_.push_back(kind);
}
// Single elements aren't taken out of the table, so a kind stays known until ForgetAll.
bool SceneElement::HaveComponent(ComponentClass kind) { return byKind->contains(kind); }

List<Ref<SceneElement>> SceneElement::WithComponent(ComponentClass kind) {
    List<Ref<SceneElement>> elements;
    // Elements that are gone leave an empty Ref in the table, which is skipped here.
    if (const auto* found = byKind->Get(kind))
        for (const auto& element : *found)
            if (element)
                elements.push_back(element);
    return elements;
}

void SceneElement::ComponentClose(ComponentClass kind, bool isdata) {
    // Works on the list that WithComponent has copied, so a component may change the table while
    // it is switched. One node can hold several typed components, hence the comparison of the
    // kind.
    for (const auto& element : WithComponent(kind))
        for (const auto& component : element->ThisNode().GetAll<TypedComponent>())
            if (component->cEnumType == kind)
                component->SwitchKind(isdata);
}

void SceneElement::ForgetAll() {
    // The tables are emptied before SceneQuit goes out, so its hearers no longer find elements by
    // guid or kind.
    byKind->clear();
    byGuid->clear();
    ComponentColliderMain::ForgetGone();
    Watcher::Dispatch(MessageTypes::SceneQuit);
    ScreenUIIconSet::Clear();
    StylisedMaterials::Clear();
}

Ref<SceneElement> SceneElement::Find(const std::string& guid) {
    const auto* found = byGuid->Get(guid);
    // Null for a guid that isn't entered, so callers have to check.
    return found ? *found : nullptr;
}

void SceneElement::PlayAction() {
    auto player = OwnPlayer();
    // Does nothing without an own player, without a PlayerSet on it, or while isClearAction is
    // set.
    auto held = player && !*isClearAction ? player->Get<PlayerSet>() : nullptr;
    if (held)
        held->EndAction();
}
