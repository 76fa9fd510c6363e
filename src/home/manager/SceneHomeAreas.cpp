// The part of SceneHomeSpawn for what changes while the home is open: its floors, its walls, and a new area.
#include "home/manager/SceneHomeSpawn.h"

#include "building/BuildObject.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementManager.h"
#include "util/UtilTool.h"

#include <algorithm>

using namespace Mox_SceneHome;

// The four neighbours on the same floor; the place above is handled apart, in GetUnlockArea.
static const Vector3 Sides[] = {Vector3::Forward, Vector3::Back, Vector3::Left, Vector3::Right};

// -- What stands there -----------------------------------------------------------------------------------------------

// How far it is from the room of an area, whose floor may lie a little lower.
static float DistanceTo(const Node& area, Vector3 place) {
    constexpr Vector3 half = SceneHomeSpawn::homesize / 2;
    // The area's position is at the bottom of the room, so the middle of the box is half a room
    // higher, less 0.25 for the lower floor.
    Vector3 way = place - area.Position() - Vector3::Up * (half.y - 0.25f);
    // Zero between the two walls of an axis, so a place inside the room has distance 0. With a
    // half of 5, a place 7 away along x is 2 beyond.
    auto beyond = [](float way, float half) { return std::max(std::abs(way) - half, 0.0f); };
    return Vector3(beyond(way.x, half.x), beyond(way.y, half.y), beyond(way.z, half.z)).Length();
}

// Adds it to the area in which it stands, or the nearest one: on a floor that shows, as it hides with that.
void SceneHomeSpawn::Join(const Ref<BuildObject>& build) {
    HomeArea* nearest = nullptr;
    std::pair<bool, float> least;
    for (auto& [id, area] : areas_) {
        // The area being tried out is passed over: ClearEditorBuild destroys its node, and what
        // had joined it would go too.
        if (area.node == EditedNode())
            continue;
        // Pairs compare their first part first, and false is less than true. An area on a shown
        // floor at distance 4 therefore beats one on a hidden floor at distance 0; distance
        // decides only between equals.
        std::pair distance(!area.node->Parent()->IsSwitchedOn(),
                           DistanceTo(*area.node, build->ThisNode().Position()));
        if (!nearest || distance < least) {
            nearest = &area;
            least = distance;
        }
    }
    if (!nearest)
        return;
    // The entry is made if the area has no such part yet. It then has no node, and the object
    // hangs on the area itself but is still listed here, where HideWall and GetBuild find it.
    Part& inside = nearest->parts["wall_indoor"];
    build->ThisNode().SetParent(inside.node ? inside.node : nearest->node);
    inside.builds.push_back(build);
}

// Gives the first match on that floor, or none. Objects taken away stay in the lists, so they have
// to be passed over here.
Ref<BuildObject> SceneHomeSpawn::GetBuild(int floor, const std::string& elementid) const {
    for (const auto& [id, area] : areas_)
        for (const auto& [name, part] : area.parts)
            for (const auto& build : part.builds)
                if (area.floor == floor && build && !build->isTakenAway &&
                    build->mbuildata->elementData->element_id == elementid)
                    return build;
    return {};
}

// -- Floors ----------------------------------------------------------------------------------------------------------

void SceneHomeSpawn::ChangeSceneFloor(int floor) {
    curfloor = floor;
    RefreshFloorBuilds();
}

void SceneHomeSpawn::RefreshFloorBuilds() {
    // The children of this node are the floors, so all but the current one are switched off, with
    // whatever hangs below them.
    auto shown = FloorNode(curfloor);
    for (engine::Node* floor : ThisNode().Children())
        floor->SetActive(floor == shown.Get());
}

void SceneHomeSpawn::ShowAllBuilds() {
    for (engine::Node* floor : ThisNode().Children())
        floor->SetActive(true);
}

// The same condition under which GetUnlockArea offers a place above: a room on floor 1 whose
// scene_type is "1".
bool SceneHomeSpawn::canShowFloorSwitch() const {
    return std::ranges::any_of(mfamilyscene->area_scene, [&](const auto& scene) {
        auto area = mareaconfig->Find(scene->area_id);
        return area && area->Floor() == 1 && scene->scene_type == "1";
    });
}

// -- Walls between areas ------------------------------------------------------------------------------------------------

const AreaScene* SceneHomeSpawn::SceneOf(int id) const {
    // The area being tried out comes first, so its own scene counts even if the saved home has one
    // under the same id.
    if (editorareadata && editorareadata->Id() == id)
        return editorscenedata.Get();
    return mfamilyscene->Find(id).Get();
}

// Homes are as old as their floats: what is nearly a quarter turn is one.
static std::string WallTowards(Vector3 side, const Node& area) {
    constexpr const char* walls[] = {"wall_right", "wall_front", "wall_left", "wall_behind"};
    int way = side.z > 0.5f ? 0 : side.x > 0.5f ? 1 : side.z < -0.5f ? 2 : 3;
    // The names turn with the room. For a side with z of 1, way is 0: unturned that is wall_right,
    // while at 90 degrees turn is 1, and (0 - 1) % 4 + 4 gives 3, wall_behind. An angle of 89.7
    // still rounds to 1. Adding 4 is needed because % keeps the minus sign.
    int turn = int(std::lround(area.Angles().y / 90));
    return walls[((way - turn) % 4 + 4) % 4];
}

static bool StaysWithoutWall(const BuildObject& build) {
    const auto& entry = *build.mbuildata->elementData;
    return entry.ismusicbox() || entry.isphotowall() || entry.ismesagepan();
}

// What was carried to the other end of the room stays.
static bool StandsAtWall(const BuildObject& build, const Node& area, Vector3 towards) {
    constexpr float near = 1;
    const engine::Box bounds = build.GetCenterBound();
    const Vector3 wall = area.Position() + towards * (SceneHomeSpawn::homesize.x / 2);
    // The gap between the object's near face and the wall. With a room 10 wide, the wall is 5 from
    // the middle: an object 1 deep centred at 4 leaves 5 - 4 - 0.5 = 0.5 and counts, one centred
    // at -4 leaves 8.5 and doesn't. The size needs abs, as towards may point down an axis.
    // homesize.x serves for both axes, so rooms must be square.
    return Vector3::Dot(wall - bounds.Centre(), towards) -
               std::abs(Vector3::Dot(bounds.Size(), towards)) / 2 <
           near;
}

// Callers must know that the area stands and has a scene: areas_[id] would add an empty entry, and
// SceneOf is used unchecked.
void SceneHomeSpawn::HideWall(int id, Vector3 towards, std::vector<Ref<BuildObject>>& hidden) {
    HomeArea& area = areas_[id];
    auto hide = [&](const Ref<BuildObject>& build) {
        // Whatever hide() already reports is passed over, so the list holds just what this call
        // hides. ClearEditorCombin shows that list again and must not bring back walls that were
        // hidden earlier between other areas.
        if (!build || build->hide() || StaysWithoutWall(*build))
            return;
        build->HideModel(true);
        UtilTool::SetColliderEnabled(build, false);
        hidden.push_back(build);
    };
    std::string wall = WallTowards(towards, *area.node);
    for (const auto& build : area.parts[wall].builds)
        hide(build);
    // Furniture of the room can belong to a wall by its key. It goes with the wall only while it
    // also stands there.
    std::string key = SceneOf(id)->wall_belong_key(wall);
    if (!key.empty())
        for (const auto& build : area.parts["wall_indoor"].builds)
            if (build && build->mbuildata->elementbuilddata->w == key &&
                StandsAtWall(*build, *area.node, towards))
                hide(build);
}

void SceneHomeSpawn::Combine(int id, std::vector<Ref<BuildObject>>& hidden) {
    auto place = mareaconfig->Find(id);
    const AreaScene* scene = SceneOf(id);
    if (!place || !scene)
        return;
    for (Vector3 side : Sides) {
        auto next = mareaconfig->FindAt(place->getareapos() + side * homesize);
        // Asking contains first keeps HideWall from adding an area to areas_, which InitCombin is
        // walking through at that time.
        const AreaScene* other =
            next && areas_.contains(next->Id()) ? SceneOf(next->Id()) : nullptr;
        if (!other)
            continue;
        HideWall(id, side, hidden);
        // Seen from the neighbour, the shared wall lies the opposite way, hence -side.
        HideWall(next->Id(), -side, hidden);
    }
}

void SceneHomeSpawn::InitCombin() {
    // The list is dropped, as these walls are not meant to come back. Two neighbours meet here
    // twice, once from each side; the second time their walls are already hidden.
    std::vector<Ref<BuildObject>> gone;
    for (const auto& [id, area] : areas_)
        Combine(id, gone);
}

// -- An area that may be bought -----------------------------------------------------------------------------------------

bool SceneHomeSpawn::IsTaken(const Area& place) const {
    // While the area being tried out is lifted, its own place counts as free, so that it can be
    // set down there again.
    if (isLifted_ && place == editorareadata)
        return false;
    return areas_.contains(place->Id()) || mareaconfig->IsUnlock(place->Id());
}

std::vector<Vector3> SceneHomeSpawn::GetUnlockArea(int floor) const {
    std::vector<Vector3> free;
    auto offer = [&](Vector3 place) {
        auto area = mareaconfig->FindAt(place);
        // Two rooms with one place between them both offer it; the search keeps it from being
        // listed twice.
        if (area && area->Floor() == floor && !IsTaken(area) &&
            std::ranges::find(free, place) == free.end())
            free.push_back(place);
    };
    // Only rooms of the saved home offer places, not the one being tried out. All floors are gone
    // through, since a place on floor 2 may come from a room on floor 1; offer then keeps those on
    // the floor asked for.
    for (const auto& scene : mfamilyscene->area_scene) {
        auto area = mareaconfig->Find(scene->area_id);
        if (!area)
            continue;
        for (Vector3 side : Sides)
            offer(area->getareapos() + side * homesize);
        if (scene->scene_type == "1")
            offer(area->getareapos() + Vector3::Up * homesize);
    }
    return free;
}

// Null both when nothing is tried out and while its area isn't in areas_ yet. Callers take null as
// nothing to move or join.
Ref<Node> SceneHomeSpawn::EditedNode() const {
    const auto* area = editorareadata ? areas_.Get(editorareadata->Id()) : nullptr;
    return area ? area->node : nullptr;
}

void SceneHomeSpawn::CreateSceneByInfor(const Shared<scene_infor_data>& scene, Vector3 place,
                                        const Callback<>& stands) {
    // Has to come before editorareadata changes, as the old id is what finds the old node. With no
    // area at the place, the earlier one is gone all the same and stands isn't called.
    ClearEditorBuild();
    auto area = mareaconfig->FindAt(place);
    if (!area)
        return Log::Warning("homes have no area at " + ToText(place));
    ElementManager::Instance()->SetElementData(scene->element_data);
    editorareadata = area;
    editorscenedata = scene;
    BuildEdited(stands);
}

void SceneHomeSpawn::ClearEditorCombin(bool clearunlock) {
    // Once lifted it stays so, whatever later calls pass, until AreaSet, ClearEditorBuild or
    // RemoveEditorBuild resets it.
    isLifted_ = isLifted_ || clearunlock;
    for (const auto& build : std::exchange(curcombinbuilds, {}))
        if (build && !build->isTakenAway) {
            build->HideModel(false);
            UtilTool::SetColliderEnabled(build, true);
        }
}

void SceneHomeSpawn::AreaWallCombin() {
    if (EditedNode())
        Combine(editorareadata->Id(), curcombinbuilds);
}

void SceneHomeSpawn::AreaSet(const Area& place) {
    if (!EditedNode())
        return;
    // The walls opened at the old place come back first; AreaWallCombin then opens those at the
    // new one, which it finds through editorareadata. The place must be free: an area already
    // under its id would be replaced in areas_.
    ClearEditorCombin(false);
    isLifted_ = false;
    int before = editorareadata->Id();
    // A copy, since the entry is erased on the next line. Erasing before adding also makes it work
    // when the place is the same as before.
    HomeArea area = areas_[before];
    areas_.erase(before);
    area.floor = place->Floor();
    area.node->SetName(Format("area_{0}", place->Id()));
    area.node->SetParent(FloorNode(area.floor));
    area.node->SetPosition(place->getareapos());
    areas_[place->Id()] = area;
    editorareadata = place;
    AreaWallCombin();
}

void SceneHomeSpawn::ClearEditorBuild() {
    if (!editorareadata)
        return;
    ClearEditorCombin(false);
    isLifted_ = false;
    // The node is found through editorareadata, so that is reset only afterwards. While things
    // still load there is no node to destroy.
    if (auto node = EditedNode()) {
        areas_.erase(editorareadata->Id());
        Destroy(node);
    }
    editorareadata = nullptr;
    editorscenedata = nullptr;
}

// Ends the trial but keeps the area, unlike ClearEditorBuild: the node and its entry stay, and the
// id goes to mergeids. The list of hidden walls is emptied without showing them, so the room stays
// joined to its neighbours.
void SceneHomeSpawn::RemoveEditorBuild() {
    if (!editorareadata)
        return;
    mergeids.push_back(editorareadata->Id());
    curcombinbuilds.clear();
    isLifted_ = false;
    editorareadata = nullptr;
    editorscenedata = nullptr;
}
