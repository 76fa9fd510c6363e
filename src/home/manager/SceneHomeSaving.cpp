// The part of SceneHomeSpawn that takes the home to the server: for its owner by areas, for visitors in one piece.
#include "building/BuildObject.h"
#include "core/events/Watcher.h"
#include "core/module/EventType.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "home/manager/SceneHomeSpawn.h"
#include "proto/records/savescenedata.h"
#include "scene/SceneSaving.h"

#include <algorithm>

using namespace Mox_SceneHome;

template <class R>
static std::string Written(const List<Shared<R>>& records) {
    // Null never comes out of this: an empty list is still written as a JSON array.
    Json all = Json::Array();
    for (const auto& record : records)
        all.Append(engine::ToJson(record));
    return all.Write();
}

// For a thing whose model didn't come: its record, with its place in the world.
static Shared<BuildsData> InWorld(const Shared<BuildsData>& record, const Node& node) {
    // The clone takes the new numbers, so the record in part.saved keeps its place relative to the
    // node. Changing that one would add the area's offset again at the next save. In an unturned
    // area at (9, 0, 0), pos (1, 0, 0) is written as (10, 0, 0).
    auto placed = Clone(record);
    Vector3 angles = Vector3::Parse(record->erot).value_or(Vector3());
    placed->pos = ToText(node.PointToWorld(Vector3::Parse(record->pos).value_or(Vector3())));
    // The node's rotation stands on the left, since the thing is turned within its area first and
    // with the area afterwards. Upright turns add up: 30 degrees in an area turned by 90 gives
    // 120.
    placed->erot = ToText((node.Rotation() * Quaternion::FromAngles(angles)).Angles());
    return placed;
}

AreaScene::Builds SceneHomeSpawn::Save(const Part& part, bool savehide) const {
    AreaScene::Builds saved = SceneData::Renew(part.saved, part.builds, false, savehide);
    // A record that is still one from part.saved has its place relative to the node, while the
    // home is saved with places in the world. Parts that aren't local have such places already and
    // must not be converted again.
    if (part.isLocal)
        for (auto& record : saved)
            if (part.saved.Contains(record))
                record = InWorld(record, *part.node);
    return saved;
}

// Without the area that isn't bought yet, but with the walls that it hides.
SharedCall::Form SceneHomeSpawn::Document(bool savehide) {
    // Has to come before the loop, so that walls hidden for the area that may be bought are back
    // when the parts are saved. AreaWallCombin below hides them again, so don't return between the
    // two.
    ClearEditorCombin(false);
    // Starts from the saved areas that weren't built, so that they go back to the server
    // unchanged. Starting from an empty list would drop them from the home.
    auto homes = unbuilt_;
    AreaScene::Builds all = AreaScene::Builds::Empty();
    for (const auto& [id, area] : areas_) {
        if (editorareadata && editorareadata->Id() == id)
            continue;
        auto home = Create<area_home_data>();
        home->area_id = id;
        for (const auto& [name, part] : area.parts) {
            // The records go two ways: by area and part into scene_data_home, and in one flat list
            // into scene_data.
            auto& saved = home->PartOf(name) = Save(part, savehide);
            all.insert(all.end(), saved.begin(), saved.end());
        }
        homes.push_back(home);
    }
    AreaWallCombin();
    const auto& scene = mscenedata->scene_data;
    // This comes before the form is made, because both the ids and the scene's JSON are read from
    // the updated scene.
    scene->UpdataSaveData(all, homesize.y);
    return {{"element_ids", scene->ids},
            {"scene_data", engine::ToJson(scene).Write()},
            {"scene_data_home", Written(homes)}};
}

// Which areas are kept with the home from now on.
std::string SceneHomeSpawn::Merged() const {
    std::vector<std::string> ids;
    // Leaves out an id that is there already, and keeps the order in which they came. With
    // mergeids 3 and 5, and unmerged areas 5 and 2 standing, the result is "3,5,2".
    auto add = [&](int id) {
        if (std::ranges::find(ids, ToText(id)) == ids.end())
            ids.push_back(ToText(id));
    };
    std::ranges::for_each(mergeids, add);
    for (const auto& area : mfamilyscene->area_scene)
        if (area->area_merge == 0 && areas_.contains(area->area_id)) // the guide only has one
            add(area->area_id);
    return engine::Join(ids, ",");
}

Callback<Json> SceneHomeSpawn::Told(const Callback<Json>& done) {
    return {this, [=, this](const Json& reply) {
                // A null reply means that the save failed. What was waiting to be saved then stays
                // as it is, so the next save names the same areas again. After a success it is
                // cleared before `done` runs, so `done` may start another save.
                if (!reply.IsNull()) {
                    mergeids.clear();
                    ClearDecorateData();
                }
                done(reply);
            }};
}

// A key that is in both takes the value of `more`, so the order of the calls decides which one is
// sent.
static void AddAll(SharedCall::Form& form, const SharedCall::Form& more) {
    for (const auto& [key, value] : more)
        form[key] = value;
}

SharedCall::Form SceneHomeSpawn::SaveForm(const savescenedata& about) {
    // The empty form is the sign that nothing stands yet. SaveScene then tells `done` false
    // instead of sending an empty home over the saved one.
    if (areas_.empty())
        return {};
    SharedCall::Form form = SceneSaving::About(about);
    AddAll(form, Document(about.family_guide < scene_data::GuideTasks));
    // Without areas to merge the key is left out altogether, rather than sent empty.
    if (std::string merged = Merged(); !merged.empty())
        form["area_merge"] = merged;
    form["family_guide"] = ToText(about.family_guide);
    form["is_open"] = "1";
    return form;
}

Callback<Json> SceneHomeSpawn::Saved(bool completeevent, const Callback<bool>& done) {
    // Told has cleared the waiting changes by the time this runs. Listeners of SaveSceneComplete
    // hear of the save before `done` does.
    return Told([=](const Json& reply) {
        if (!reply.IsNull() && completeevent)
            Watcher::Dispatch(MoxEventType::SaveSceneComplete, reply);
        done(!reply.IsNull());
    });
}

void SceneHomeSpawn::SaveScene(const savescenedata& about, bool completeevent,
                               const Callback<bool>& done) {
    if (auto form = SaveForm(about); !form.empty())
        SceneSaving::Send(form, Saved(completeevent, done));
    else
        done(false);
}

static SharedCall::Form MyHome(const std::string& sceneId) {
    return {{"scene_name", "My Home"}, {"scene_desc", "My Home"}, {"is_sell", "0"},
            {"public", "0"},           {"is_open", "1"},          {"scene_id", sceneId}};
}

SharedCall::Form SceneHomeSpawn::FirstSaveForm() {
    SharedCall::Form form = MyHome(mscenedata->scene_id);
    AddAll(form, Document(true));
    // The same form that SendCombinAddSave takes: area 1, scene 1, turn 0.
    form["area_merge"] = "1#1#0";
    return form;
}

void SceneHomeSpawn::SendAreas(const SharedCall::Form& areas, const Callback<Json>& done) {
    SharedCall::Form form = MyHome(mscenedata->scene_id);
    AddAll(form, Document(false));
    // Added last, so that the caller's area_merge and family_guide win over the same keys from
    // before.
    AddAll(form, areas);
    SceneSaving::Send(form, Told(done));
}

// "area_merge" names a new area, or those that are kept with the home from now on, but never both: they are saved first.
void SceneHomeSpawn::SendCombinAddSave(const std::string& combinmes, int guideTask,
                                       const Callback<bool>& done) {
    using namespace Mox_HL;
    // Remembered to tell, when a reply comes, whether the user is still at the same scene. If not,
    // the save still counts and `done` hears true, but CombinAddSave isn't triggered for the other
    // scene.
    const auto scene = editorscenedata;
    auto added = [=, this](const Json& reply) {
        if (!reply.IsNull()) {
            if (editorscenedata == scene)
                HEventMain::EventTrigger(EventType::CombinAddSave); // it is part of the home now
            HEventMain::EventTrigger(EventType::CombinAddSaveComplete);
        }
        done(!reply.IsNull());
    };
    auto add = [=, this](const Json& others) {
        if (others.IsNull() || editorscenedata != scene)
            return done(false);
        auto area = std::exchange(editorareadata, nullptr); // with it, the area would be left out
        auto walls = std::exchange(curcombinbuilds, {});
        SendAreas({{"area_merge", combinmes}}, {this, added});
        // Both are put back as soon as the form is made, without waiting for the reply: until the
        // server agrees, the area is still one that may be bought.
        editorareadata = area;
        curcombinbuilds = walls;
    };
    const std::string others = Merged();
    // Nothing has to be saved first. The empty object isn't null, so `add` takes it for a success
    // and sends the new area at once.
    if (others.empty())
        return add(Json::Object());
    // Only with the guide's task a list of areas may come.
    SendAreas({{"area_merge", others}, {"family_guide", guideTask}}, {this, add});
}

void SceneHomeSpawn::SendSingleSave(const Callback<>& done) {
    const HomeArea* area = areas_.Get(guide_scene_id);
    if (!area)
        return;
    // guidescene_ is set by LoadGuideArea, so the guide's room must have been loaded that way
    // before.
    SharedCall::Form form{{"scene_id", guidescene_}};
    // A field for each part, named after it, such as "scene_data_wall_indoor".
    for (const auto& [name, part] : area->parts)
        form["scene_data_" + name] = Written(Save(part, true));
    SharedCall::Ask(
        PROTOCOLS::familySceneSave, form, [done](const Json&) { done(); }, &SharedCall::Ignore);
}
