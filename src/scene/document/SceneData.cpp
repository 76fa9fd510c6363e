/*
 * Turns what stands in the editor into the saved form of a scene. UpdataSaveData first settles the
 * things and the floor heights, by floor through SaveBuilds or as one list for a home, and then
 * SaveTheRest derives the ids from them and adds camera and light. Renew matches old records with
 * standing objects by guid, so guids have to be there and differ before a save; GiveGuids sees to
 * that.
 */
#include "scene/document/SceneData.h"

#include "building/BuildObject.h"
#include "engine/data/Cipher.h"
#include "engine/draw/Camera.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "scene/light/LightRenderDataList.h"

#include <algorithm>
#include <map>
#include <set>

DESCRIBE(SpecialSceneExtend::TranslateSpecialScene, Record, FIELDS(position, rotate))
DESCRIBE(SpecialSceneExtend, Record, FIELDS(pictrue, fov, width, height, translate))
DESCRIBE(SceneData, Record,
         FIELDS(mbuilds, mfloorhights, camerames, tqv_Extend, lightRenderData, LightShowData,
                sceneskymaterial, ids, md5))

Vector3 SceneData::CameraAt(std::size_t first) const {
    // Needs three numbers from `first` on: with six saved, 0 gives the position and 3 the angles.
    // A shorter list gives zero.
    if (camerames.size() < first + 3)
        return {};
    return {float(camerames[first]), float(camerames[first + 1]), float(camerames[first + 2])};
}

// -- Saving ------------------------------------------------------------------------------------------------------

void SceneData::UpdataSaveData(const Floors& builddic, bool savelocalpos, bool savehide) {
    SaveBuilds(builddic, savelocalpos, savehide);
    SaveTheRest();
}

void SceneData::UpdataSaveData(const Builds& things, float height) {
    // All floors saved before give way to this single one.
    mbuilds = {things};
    mfloorhights = {height};
    SaveTheRest();
}

// Of the last thing only the top counts: all scenes are saved like that.
static float GetCurFloorHeight(const List<Ref<BuildObject>>& builds) {
    float lowest = 1e7f, highest = -1e7f;
    for (std::size_t i = builds.size(); i-- > 0;) {
        const auto& build = builds[i];
        const auto& entry = build && !build->isTakenAway ? build->mbuildata->elementData : nullptr;
        if (!entry || !(entry->isfloor() || entry->iswall() || entry->isdoor()))
            continue;
        const Node& node = build->ThisNode();
        float bottom = node.Position().y;
        highest = std::max(highest, bottom + build->getbuildheight() * node.LocalScale().y);
        // The first one looked at, the last of the list, finds lowest above highest and so puts in
        // its top. A wall from 0 to 3 alone gives 3 - 3 = 0; with a floor at 0 before it in the
        // list, lowest becomes 0 and the height 3.
        if (bottom < lowest)
            lowest = lowest > highest ? highest : bottom;
    }
    // What lies below zero adds no height. With nothing found the difference is negative, and the
    // result is 0.
    return std::max(highest - std::max(lowest, 0.f), 0.f);
}

std::string SceneData::GuidOf(const BuildObject& build) {
    const auto& record = build.mbuildata ? build.mbuildata->elementbuilddata : nullptr;
    return record ? std::string(record->guid) : "";
}

// The old order stays, and new things follow at the end. A record whose object was taken away, or
// is hidden without `savehide`, is dropped, because the object is found but not saved. A record
// without a guid is never found: it is kept, and its object would be saved a second time by the
// last loop.
SceneData::Builds SceneData::Renew(const Builds& before, const List<Ref<BuildObject>>& standing,
                                   bool savelocalpos, bool savehide) {
    std::map<std::string, Ref<BuildObject>> known;
    for (const auto& build : standing)
        if (build && !GuidOf(*build).empty())
            known[GuidOf(*build)] = build;
    Builds saved = Builds::Empty();
    // By object, not by guid: it keeps the last loop from saving again what the first has already
    // handled.
    std::set<const BuildObject*> done;
    auto save = [&](const Ref<BuildObject>& build) {
        if (done.insert(build.Get()).second && !build->isTakenAway && (savehide || !build->hide()))
            saved.push_back(build->GetSaveData(savelocalpos));
    };
    for (const auto& record : before) {
        auto found = record ? known.find(record->guid) : known.end();
        if (found != known.end())
            save(found->second);
        else if (record)
            saved.push_back(record);
    }
    for (const auto& build : standing)
        if (build)
            save(build);
    return saved;
}

// The first to have a guid keeps it: a, a and an empty one become a and two new ones. The records
// are changed in place, so all who share them see the new guids.
void SceneData::GiveGuids(Builds& things) {
    std::set<std::string> taken;
    for (const auto& thing : things)
        if (thing && (thing->guid.empty() || !taken.insert(thing->guid).second))
            taken.insert(thing->guid = engine::NewGuid());
}

static std::size_t CountStanding(const List<Ref<BuildObject>>& builds) {
    return std::size_t(std::ranges::count_if(
        builds, [](const Ref<BuildObject>& build) { return build && !build->isTakenAway; }));
}

void SceneData::SaveBuilds(const Floors& builddic, bool savelocalpos, bool savehide) {
    for (const auto& [floor, builds] : builddic) {
        if (floor < 1)
            continue;
        // Floors count from 1, the lists from 0. Floor 3 of an empty scene makes three entries,
        // the first two of them empty.
        std::size_t at = std::size_t(floor) - 1;
        while (mbuilds.size() <= at)
            mbuilds.push_back({});
        while (mfloorhights.size() <= at)
            mfloorhights.push_back(0);
        mbuilds[at] = Renew(mbuilds[at], builds, savelocalpos, savehide);
        // The height stays if the floor was emptied, or if some of its things are still loading: those above would
        // sink.
        double height = std::floor(GetCurFloorHeight(builds) * 100) / 100;
        // Renew has run by now, so records without an object make the list longer than what
        // stands. With a saved height of 3 and a new one of 2.5, 10 records and 8 objects leave 3,
        // while 10 objects make it 2.5. A greater height is taken at once.
        bool isWhole = mbuilds[at].size() <= CountStanding(builds);
        if (height > mfloorhights[at] || (isWhole && height > 0))
            mfloorhights[at] = height;
    }
}

void SceneData::SaveTheRest() {
    // Each id once, in the order of the floors: 7, 7, 9 gives "7,9". The id is inserted before the
    // comma is chosen, so the first gets none.
    std::set<std::string> seen;
    std::string all;
    for (const auto& floor : mbuilds)
        for (const auto& thing : floor)
            if (thing && seen.insert(thing->id).second)
                all += (seen.size() > 1 ? "," : "") + std::string(thing->id);
    ids = all;
    SaveCameraData();
    SaveLightRenderData();
}

void SceneData::SaveCameraData() {
    // Always six numbers, or none when there is no main camera; CameraAt counts on this order.
    camerames.clear();
    if (auto camera = engine::Camera::Main())
        for (Vector3 part : {camera->ThisNode().Position(), camera->ThisNode().Angles()})
            for (float number : {part.x, part.y, part.z})
                camerames.push_back(number);
}

void SceneData::SaveLightRenderData() {
    const auto& light = *AnimatorEditor::LightingRenderSet::lightRenderDataList;
    lightRenderData = light ? Text(engine::ToJson(light).Write()) : Text();
}
