// How the home comes; SceneHomeAreas.cpp has what changes then, and SceneHomeSaving.cpp what is kept.
#include "home/manager/SceneHomeSpawn.h"

#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "building/BuildObject.h"
#include "building/BuildObjectType.h"
#include "components/framework/SceneElement.h"
#include "core/events/LoadWatcher.h"
#include "engine/data/Cipher.h"
#include "home/record/SceneHomeExtendItemData.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementManager.h"
#include "util/UtilTool.h"

DESCRIBE(SceneHomeSpawn, Behaviour)

using namespace Mox_SceneHome;

// Holds what stands in the room, although its name begins like those of the outer walls. Code that
// picks walls by "wall_" has to leave it out, as ReplaceExtendBuild does.
static const std::string Inside = "wall_indoor";

// What BuildArea needs to put up one area. It is made from the records alone, so LoadBuild can
// fetch the models before any node exists. Parts named in `hidden` are built all the same, but
// without a visible model or colliders. isLocal says whether the records' places are relative to
// the area's node or in the world.
struct SceneHomeSpawn::Plan {
    int id = 0;
    float turn = 0;
    Vector3 place = {};
    int floor = 1;
    Map<std::string, AreaScene::Builds> parts = {};
    bool isLocal = true;
    std::set<std::string> hidden = {"upfloor"};
    bool isBare = false; // what is in the room is kept, but isn't there
};

// Two requests, one after the other: first the places, then what was put there. `known` hears true
// after the second, or false as soon as one fails. The plans need both answers, so nothing may be
// built before that. The progress stops at 0.3, where BuildAll goes on.
void SceneHomeSpawn::Init(const Shared<CustomScenesData>& room, const Callback<bool>& known) {
    mscenedata = room;
    // Document writes into scene_data without asking whether it is there, so a room without one
    // gets it here.
    if (!mscenedata->scene_data)
        mscenedata->scene_data = Create<SceneData>();
    ElementManager::Instance()->SetElementData(room->element_data);
    Callback<Json> failed = [known](const Json&) { known(false); };
    auto home = [=, this](const Shared<scene_data>& saved) {
        LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, 0.3f);
        mfamilyscene = saved;
        ElementManager::Instance()->SetElementData(saved->element_data);
        known(true);
    };
    auto places = [=, this](const Shared<family_area>& all) {
        LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, 0.2f);
        mareaconfig = all;
        SharedCall::Ask(PROTOCOLS::familySceneData, {},
                        SharedCall::Read("scene_data", Callback<Shared<scene_data>>(this, home)),
                        failed);
    };
    SharedCall::Ask(PROTOCOLS::familyAreaList, {},
                    SharedCall::Read("family_area", Callback<Shared<family_area>>(this, places)),
                    failed);
}

// -- What is to be built -------------------------------------------------------------------------------------------

SceneHomeSpawn::Plan SceneHomeSpawn::PlanScene(int id, const AreaScene& scene, float turn) const {
    Plan plan{.id = id, .turn = turn};
    // An area that isn't among the places keeps the plan's defaults: the middle of the world, on
    // floor 1.
    if (auto area = mareaconfig->Find(id)) {
        plan.place = area->getareapos();
        plan.floor = area->Floor();
    }
    // Parts without things get an entry too, and so BuildArea makes a node for them. OpenGuideArea
    // counts on this when it looks up its walls.
    for (const char* part : HomeParts)
        plan.parts[part] = scene.GetBuilds(part);
    return plan;
}

// Each area as it was saved with the home, or with the scene that it got since.
std::vector<SceneHomeSpawn::Plan> SceneHomeSpawn::PlanHome() {
    std::vector<Plan> plans;
    for (const auto& area : mfamilyscene->area_scene)
        plans.push_back(
            PlanScene(area->area_id, *area, engine::ToFloat(std::string(area->scene_rotate))));
    for (const auto& saved : mfamilyscene->GetAreaHomeData()) {
        auto scene = mfamilyscene->Find(saved->area_id);
        // This area got a new scene that isn't merged into the home yet, so the plan from that
        // scene stands and the older saved things are passed over.
        if (scene && scene->area_merge == 0)
            continue;
        if (!mareaconfig->Find(saved->area_id)) {
            // Not built, but kept for Document, which sends it back with the next save.
            unbuilt_.push_back(saved);
            continue;
        }
        auto plan = std::ranges::find(plans, saved->area_id, &Plan::id);
        // The saved home has an area without a scene. It gets an unturned plan with empty parts,
        // which are filled below.
        if (plan == plans.end())
            plan = plans.insert(plan, PlanScene(saved->area_id, {}, 0));
        // The saved records have their places in the world, as Save wrote them. Place, floor and
        // turn still come from the plan, for the area's node.
        plan->isLocal = false;
        for (const char* part : HomeParts)
            plan->parts[part] = saved->PartOf(part);
    }
    return plans;
}

void SceneHomeSpawn::CreateCombinFamilyArea(const Callback<>& place, const Callback<>& enter) {
    // InitCombin waits until all planned areas stand, since which walls go depends on the
    // neighbours. The avatar comes after that.
    auto built = [=, this] {
        InitCombin();
        PlayerController::GetInstance()->BringIn(place, enter);
    };
    StartRoutine(BuildAll(PlanHome(), {this, built}));
}

// -- Building ------------------------------------------------------------------------------------------------------

void SceneHomeSpawn::BuildEdited(const Callback<>& stands) {
    busy_.Set(true);
    auto build = [=, self = Ref<SceneHomeSpawn>(this), scene = editorscenedata,
                  id = editorareadata->Id()] {
        // This callback isn't bound to the spawner, which may be gone when the loading ends, so it
        // has to ask before it touches a member.
        if (!self)
            return;
        // Set free before the scene is compared; otherwise an area that was given up would leave
        // busy_ set.
        self->busy_.Set(false);
        if (self->editorscenedata != scene)
            return; // the user has given it up
        self->BuildArea(self->PlanScene(id, *scene, 0));
        stands();
    };
    LoadBuild(PlanScene(editorareadata->Id(), *editorscenedata, 0), Callback<>(build));
}

// Builds one area after another, with a frame between them so that the program can go on drawing.
// The plans are taken by value because the routine runs on after its caller has returned. Without
// plans, `done` is called at once.
Routine SceneHomeSpawn::BuildAll(std::vector<Plan> plans, Callback<> done) {
    for (std::size_t i = 0; i < plans.size(); ++i) {
        // Shared with the callback, which sets it when the models are there, perhaps many frames
        // later. If they are there already, the loop below doesn't wait at all.
        auto isThere = std::make_shared<bool>(false);
        LoadBuild(plans[i], [=] { *isThere = true; });
        while (!*isThere)
            co_await NextFrame();
        BuildArea(plans[i]);
        // Goes from 0.3, where Init stopped, to 1. With four areas, the second one brings it to
        // 0.3 + 0.7 * 2 / 4 = 0.65.
        LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue,
                              0.3f + 0.7f * float(i + 1) / float(plans.size()));
        co_await NextFrame();
    }
    done();
}

// Those that can't be had are left out, and kept when the home is saved.
void SceneHomeSpawn::LoadBuild(const Plan& plan, const Callback<>& then) {
    // Sets, so that a model used by many things is asked for once.
    std::set<std::string> files, bundles;
    for (const auto& [name, builds] : plan.parts)
        for (const auto& record : builds)
            if (auto entry = ElementManager::Instance()->GetElement(record->id))
                (entry->isobjprefab() ? files : bundles).insert(entry->model_prefab);
    // Second step, after the single files. It keeps copies of the bundles and the plan, as the
    // download may end after LoadBuild has returned. With nothing to fetch, `then` runs before
    // LoadBuild returns, so callers must be ready for that.
    Callback<> load = [=] {
        if (bundles.empty())
            return then();
        ABLoaderManager::GetInstance()->AddABLoadTask(Format("area_{0}", plan.id),
                                                      {bundles.begin(), bundles.end()}, then);
    };
    if (files.empty())
        return load();
    // Whether the download worked isn't asked: building goes on, and BuildPart counts what has no
    // model.
    DownLoadController::GetInstance()->DownObjFileByList({files.begin(), files.end()},
                                                         [load](bool) { load(); });
}

Ref<Node> SceneHomeSpawn::FloorNode(int floor) {
    std::string name = Format("floor_{0}", floor);
    // Areas of the same floor share one node, made when the first of them is built.
    auto node = ThisNode().Find(name);
    return node ? node : Create<Node>(name, &ThisNode());
}

void SceneHomeSpawn::BuildArea(const Plan& plan) {
    HomeArea& area = areas_[plan.id];
    area.floor = plan.floor;
    area.node = Create<Node>(Format("area_{0}", plan.id), FloorNode(plan.floor));
    // The area is placed and turned before its things are made. Moving it afterwards would carry
    // along those that were put at places in the world.
    area.node->SetPosition(plan.place);
    area.node->SetAngles({0, plan.turn, 0});
    for (const auto& [name, records] : plan.parts) {
        Part& part = area.parts[name];
        part.node = Create<Node>(name, area.node);
        part.saved = records;
        part.isLocal = plan.isLocal;
        // The part has its node and records by now, but gets no builds.
        if (plan.isBare && name == Inside)
            continue;
        BuildPart(part);
        if (plan.hidden.contains(name))
            for (const auto& build : part.builds) {
                build->HideModel(true);
                UtilTool::SetColliderEnabled(build, false);
            }
    }
}

void SceneHomeSpawn::BuildPart(Part& part) {
    int missing = 0;
    for (const auto& record : part.saved) {
        // The empty guid is caught first, so it never gets into guids_. If two areas both bring
        // "a", the first keeps it and the second gets a new one. The record itself is changed, and
        // so the built thing and part.saved agree; ReplaceExtendBuild finds records by this guid.
        if (record->guid.empty() || !guids_.insert(record->guid).second)
            guids_.insert(record->guid = engine::NewGuid()); // two areas can have the same scene
        auto entry = ElementManager::Instance()->GetElement(record->id);
        auto node = entry ? ElementManager::MakeModel(*entry, part.node) : nullptr;
        if (!node) {
            // The record stays in part.saved without a build, which is how saving can still keep
            // the thing.
            ++missing;
            continue;
        }
        auto element = node->GetOrAdd<SceneElement>();
        // The last argument says that the record's place is in the world, not relative to the
        // part's node.
        element->SetInfo(record, entry, true, !part.isLocal);
        part.builds.push_back(BuildObjectType::MakeBuild(element, mscenedata->scene_id));
    }
    if (missing > 0)
        Log::Warning(Format("{0} things of {1} aren't in the catalogue, or have no model", missing,
                            part.node->Parent()->Name()));
}

// -- The guide's room ----------------------------------------------------------------------------------------------

void SceneHomeSpawn::LoadGuideArea(const Plan& plan, const Callback<>& stands) {
    // A changed copy: the room goes to the middle, unturned, on floor 1, whatever its place in the
    // home is. The two walls join "upfloor" among the hidden parts, so they are still there to be
    // saved.
    Plan room = plan;
    room.place = {};
    room.turn = 0;
    room.floor = 1;
    room.hidden.insert({"wall_behind", "wall_right"});
    // OpenGuideArea, LoadExtendBuild and SendSingleSave find the room by this id.
    guide_scene_id = room.id;
    StartRoutine(BuildAll({room}, stands));
}

// The first room, as it was left if the guide goes on there. The rest of the home stays as it was saved.
void SceneHomeSpawn::LoadGuideArea(int area_id, const Callback<>& stands) {
    constexpr int first = 1; // whichever is shown
    auto scene = mfamilyscene->Find(first);
    if (!scene)
        return stands();
    guidescene_ = scene->scene_id;
    // The scene is that of area 1, but the room is kept under area_id. Those two can differ.
    Plan room = PlanScene(area_id, *scene, 0);
    for (const auto& saved : mfamilyscene->GetAreaHomeData()) {
        if (saved->area_id != first) {
            // Only one room is built here, so the other areas wait in unbuilt_. Document then
            // sends them along instead of losing them.
            unbuilt_.push_back(saved);
        } else if (scene->area_merge != 0) {
            // Area 1 was merged into the home, so its saved things, with places in the world,
            // replace those of the scene.
            room.isLocal = false;
            for (const char* part : HomeParts)
                room.parts[part] = saved->PartOf(part);
        }
    }
    LoadGuideArea(room, stands);
}

void SceneHomeSpawn::OpenGuideArea() {
    RefreshFloorBuilds();
    const HomeArea* area = areas_.Get(guide_scene_id);
    // Comes after RefreshFloorBuilds, so that a change in what the floor shows can't undo the
    // hiding. If the room doesn't stand, the loop runs over an empty list.
    for (const char* wall : {"wall_behind", "wall_right"})
        for (const auto& build : area ? area->parts.Get(wall)->builds : List<Ref<BuildObject>>())
            if (build) {
                build->HideModel(true);
                UtilTool::SetColliderEnabled(build, false);
            }
}

void SceneHomeSpawn::LoadGuideArea(int area_id, const Shared<scene_infor_data>& scene,
                                   const Callback<>& stands) {
    // Has to come before the room is loaded, because LoadBuild and BuildPart look up the things in
    // the ElementManager.
    ElementManager::Instance()->SetElementData(scene->element_data);
    guidescene_ = scene->scene_id;
    LoadGuideArea(PlanScene(area_id, *scene, 0), stands);
}

void SceneHomeSpawn::LoadBareRoom(const Plan& plan, const Callback<>& stands) {
    Plan room = plan;
    // BuildAll still fetches the models of the things in the room; it is BuildArea that leaves
    // them out.
    room.isBare = true;
    StartRoutine(BuildAll({room}, stands));
}

void SceneHomeSpawn::CreateFirstArea(const Callback<>& stands) {
    constexpr int first = 1;
    auto scene = mfamilyscene->Find(first);
    // A room counts as saved when the home has a home_scene and the area is merged. Then, or
    // without a scene, nothing is built and `stands` is called at once.
    if (!scene || (!mfamilyscene->home_scene.empty() && scene->area_merge != 0))
        return stands(); // it was saved: see LoadFirstFamily
    Plan room = PlanScene(first, *scene, 0);
    room.place = {};
    LoadBareRoom(room, stands);
}

void SceneHomeSpawn::LoadFirstFamily(const Shared<area_home_data>& saved,
                                     const Callback<>& stands) {
    // The empty scene gives the plan just its place and floor. All parts come from the saved area.
    Plan room = PlanScene(saved->area_id, {}, 0);
    room.isLocal = false;
    for (const char* part : HomeParts)
        room.parts[part] = saved->PartOf(part);
    LoadBareRoom(room, stands);
}

// -- What the guide adds to it ---------------------------------------------------------------------------------------

void SceneHomeSpawn::LoadExtendBuild(const std::string& guidekey,
                                     const Shared<SceneHomeExtendItemData>& structure,
                                     const std::string& group,
                                     const Callback<Ref<BuildObject>>& stands) {
    ElementManager::Instance()->SetElementData(structure->element_data);
    Plan plan{.id = guide_scene_id};
    bool isWall = group == "wall";
    if (isWall) {
        plan.hidden = {"wall_behind", "wall_right"};
        for (const char* wall : {"wall_front", "wall_behind", "wall_left", "wall_right"})
            plan.parts[wall] = structure->build_elements(wall);
    } else {
        // A group other than "floor" and "upfloor" ends up among the things in the room.
        auto& builds = plan.parts[group == "floor" || group == "upfloor" ? group : Inside];
        builds = structure->build_elements();
        for (const auto& record : builds)
            record->w = structure->wall_belong;
    }
    // Numbers the requests of one key. If a second comes while the first still loads, the count is
    // 2; the first returns with 1 and is dropped, so just the latest is built. busy_ stays set
    // until then.
    int asked = ++curAddBuilds[guidekey].asked;
    busy_.Set(true);
    auto build = [=, this] {
        // Looked up again here, as the entry may have changed while the models were loading.
        Added& added = curAddBuilds[guidekey];
        if (asked != added.asked)
            return; // something else is wanted by now
        busy_.Set(false);
        ReplaceExtendBuild(added, plan);
        stands(isWall || added.builds.empty() ? nullptr : added.builds.front());
    };
    LoadBuild(plan, {this, build});
}

// Other walls take the place of all that was there.
void SceneHomeSpawn::ReplaceExtendBuild(Added& added, const Plan& plan) {
    HomeArea* area = areas_.Get(plan.id);
    if (!area)
        return;
    // Takes a thing out of the builds and its record out of part.saved, matched by guid, before
    // its node is destroyed. A record left behind would be saved again as a thing without a model.
    auto remove = [](Part& part, const Ref<BuildObject>& build) {
        std::erase(part.builds, build);
        std::erase_if(part.saved, [&](const auto& record) {
            return record && record->guid == build->mbuildata->elementbuilddata->guid;
        });
        Destroy(&build->ThisNode());
    };
    // The list is emptied first, so that it holds just the new things afterwards. A thing that was
    // removed in the meantime, or is in no part now, is passed over.
    for (const auto& build : std::exchange(added.builds, {}))
        for (auto& [name, part] : area->parts)
            if (build && part.builds.Contains(build))
                remove(part, build);
    for (const auto& [name, records] : plan.parts) {
        Part& part = area->parts[name];
        if (name.starts_with("wall_") && name != Inside) {
            // Goes over a copy, because `remove` erases from part.builds.
            for (const auto& build : List<Ref<BuildObject>>(part.builds))
                remove(part, build);
            // Also drops the records that never had a model, which the loop above can't reach.
            part.saved = {};
        }
        // A separate part on the same node: BuildPart makes everything in `saved`, so with the
        // real part the things that stand there would be built twice.
        Part more{.node = part.node, .builds = {}, .saved = records, .isLocal = true};
        BuildPart(more);
        part.saved.insert(part.saved.end(), more.saved.begin(), more.saved.end());
        for (const auto& build : more.builds) {
            part.builds.push_back(build);
            added.builds.push_back(build);
            if (plan.hidden.contains(name)) {
                build->HideModel(true);
                UtilTool::SetColliderEnabled(build, false);
            }
        }
    }
}
