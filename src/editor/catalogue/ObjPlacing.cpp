/*
 * Puts a catalogue thing into the edited place by one of two routes. GetCreateObject picks a spot
 * before the camera at once and builds there when the thing has loaded, while GetDropItem starts a
 * carry that PerFrame moves along with the finger until it is lifted or ClearDrag ends it. Both
 * build with Make and enter the result into the site and the undo steps with Join; a sky is only
 * announced by an event. A null dropitem means that nothing is carried.
 */
#include "editor/catalogue/ObjPlacing.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/OperatingStepManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/catalogue/ThingLoading.h"
#include "editor/tools/ToolMain.h"
#include "editor/tools/ToolObject.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "proto/records/ItemData.h"
#include "scene/BuildingSite.h"
#include "scene/document/ElementData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>

DESCRIBE(ObjPlacing, Behaviour, FIELDS(Bar, Carried))

using engine::Camera, engine::Pointers;

// -- Making it ---------------------------------------------------------------------------------------------------------

static bool IsFull() {
    bool isFull = BuildingManager::Current()->editorfh;
    if (isFull)
        Toast("场景容量超负荷");
    return isFull;
}

// `then` runs once it is on the device. The user reads when it can't be had.
void ObjPlacing::WhenThere(const Shared<ItemData>& thing, const Callback<>& then) {
    // A thing at hand runs `then` before this returns and leaves the busy count alone.
    if (ThingLoading::IsAtHand(*thing->elementData))
        return then();
    // Counted, not flagged: with two loads under way awaited_ goes 2, 1, 0, and busy_ is let go
    // only at 0.
    busy_.Set(++awaited_ > 0);
    auto came = [then, self = Ref<ObjPlacing>(this),
                 editor = BuildingManager::Current()](bool isThere) {
        if (!self)
            return;
        // Counted down before the editors are compared, so that a load which ends in another
        // editor still lets go of busy_.
        self->busy_.Set(--self->awaited_ > 0);
        // What was asked for in one editor must not land in the next, and its failure isn't told
        // there either.
        if (!editor || BuildingManager::Current() != editor)
            return;
        if (isThere)
            then();
        else
            Toast("加载失败");
    };
    ThingLoading::Load(*thing->elementData, Callback<bool>(came));
}

// The thing must be on the device by now, which callers see to through WhenThere or isThere_. The
// build isn't in the site until Join. On null the user has been told already, so callers just
// stop.
static Ref<BuildObject> Make(const Shared<ItemData>& thing, Vector3 place) {
    auto build =
        BuildingManager::Current()->GetGetEntityBuild(thing, !thing->elementData->isobjprefab());
    if (build)
        build->ThisNode().SetPosition(place);
    else
        Toast("加载失败");
    return build;
}

// No build stands for a sky, so Join is left out and listeners of placed get an empty Ref.
void ObjPlacing::ChangeSky(const Shared<ItemData>& sky) {
    Watcher::Dispatch(MoxEventType::ChangeSky, sky->prefab);
    placed(sky, {});
}

// Adds it to the place. Undo takes it away again, like a copy.
static void Join(const Ref<BuildObject>& build) {
    using namespace DecorateStep;
    BuildingManager::Current()->Site()->AddFloorBuild(&build->ThisNode(), build->mbuildata);
    OperatingStepManager::AddSteps(Create<OperatingStepsData>(build, StepType::copy));
}

// -- Ahead of the camera -----------------------------------------------------------------------------------------------

// Six units away at the usual angle, and as large on the screen at others.
static Vector3 Ahead(Vector2 pixel) {
    // A field of view of 40 gives 6 units, 80 gives 3 and 20 gives 12.
    constexpr float usual = 40, away = 6;
    auto camera = Camera::Main();
    auto ray = camera->ScreenToRay(pixel);
    return ray.origin + ray.direction * (usual / camera->fieldOfView * away);
}

// On what is seen there, or on the ground below it. Further away it would be too small, and nearer it may lie behind the
// catalogue.
static Vector3 InSight(Vector2 pixel) {
    using engine::Physics;
    // The level distance, the length of the ray, and the space kept from a wall.
    constexpr float farthest = 8, deepest = 100, room = 0.5f;
    auto cast = [](const engine::Ray& ray, float reach) {
        const int layers = Physics::RayLayers & ~engine::Layers::Mask({"player"});
        return Physics::CastRay(ray, reach, layers, engine::Triggers::Skip);
    };
    const auto view = Camera::Main()->ScreenToRay(pixel);
    // The level share of the direction, so that farthest limits distance over the ground and not
    // along the ray. At 0.8 the ray reaches 8 / 0.8 = 10 units; at 0.05 it would be 160 and is cut
    // to 100, as it is when looking straight down.
    const float across = Vector2(view.direction.x, view.direction.z).Length();
    // Only the level part of the normal pushes the point: a wall's (1, 0, 0) moves it half a unit
    // into the room, a floor's (0, 1, 0) leaves it where it is.
    if (auto hit = cast(view, std::min(farthest / across, deepest)))
        return hit->point + Vector3(hit->normal.x, 0, hit->normal.z) * room;
    // Nothing was hit, so the ground is sought up to 8 units below the end of the ray. Without
    // any, the thing hangs in the air there.
    const Vector3 there = view.At(farthest);
    auto ground = cast({there, Vector3::Down}, farthest);
    return ground ? ground->point : there;
}

// In the middle, or beside the avatar that would stand in front of it.
static Vector3 BeforeTheUser() {
    constexpr float side = 0.6f;
    const Vector2 middle = engine::Device::ScreenSize() / 2;
    const Vector3 place = InSight(middle);
    auto avatar = OwnPlayer();
    if (!avatar || !avatar->ThisNode().IsActive())
        return place;
    auto camera = Camera::Main();
    const Vector3 body = avatar->ThisNode().Position(), way = camera->ThisNode().Right() * side;
    const Vector3 left = camera->WorldToScreen(body - way),
                  right = camera->WorldToScreen(body + way);
    // The avatar hides the place if the middle lies between its sides and it is nearer than the
    // place, but not behind the near plane. On a screen 1000 wide, sides at 420 and 610 enclose
    // 500, and the second try goes through 610. Height isn't looked at.
    const bool hides = left.x < middle.x && middle.x < right.x && right.z > camera->nearest &&
                       right.z < camera->WorldToScreen(place).z;
    const float edge = middle.x * 1.5f; // the camera is very near when a wall is behind it
    return hides ? InSight({std::min(right.x, edge), middle.y}) : place;
}

void ObjPlacing::GetCreateObject(const Shared<ItemData>& thing) {
    if (IsFull())
        return;
    // Sent for each accepted choice, before it is known whether the thing loads.
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
        "click_ugc_model", Json::Object({{"ugc_model_name", thing->elementData->element_name}}));
    // Chosen now: the camera may look from high above once the thing is there.
    Vector3 place = BeforeTheUser();
    WhenThere(thing, {this, [=, this] {
                          if (thing->elementData->isskyobject())
                              return ChangeSky(thing);
                          auto build = Make(thing, place);
                          if (!build)
                              return;
                          // Listeners of placed come last, so that they get a build that is in the
                          // site and has its position.
                          Join(build);
                          build->InitPlace(place, Vector3::Zero, Vector3::One);
                          build->StandAside();
                          placed(thing, build);
                      }});
}

// -- Under a finger ----------------------------------------------------------------------------------------------------

void ObjPlacing::GetDropItem(const Shared<ItemData>& thing, int finger) {
    // dropitem is tested first, so a second finger doesn't get the toast either.
    if (dropitem || IsFull()) // another finger carries one already
        return;
    dropitem = thing;
    finger_ = finger;
    PictureLoader::Show(Carried, thing->icon, DownType::Texture);
    isThere_ = ThingLoading::IsAtHand(*thing->elementData);
    if (!isThere_)
        ThingLoading::Load(*thing->elementData, {this, [=, this](bool isThere) {
                                                     // The answer may come after this carry has ended or
                                                     // another has begun. If the load fails, the picture
                                                     // is carried on, and WhenThere tries again when the
                                                     // finger is lifted.
                                                     if (dropitem == thing)
                                                         isThere_ = isThere;
                                                 }});
}

void ObjPlacing::PerFrame() {
    if (!dropitem)
        return;
    if (BuildingManager::Current()->IsPhotographed())
        return ClearDrag(); // a thing dropped during a save would count as saved
    auto isIt = [this](const Pointers::Finger& finger) { return finger.pointer == finger_; };
    auto down = Pointers::Down();
    if (auto finger = std::ranges::find_if(down, isIt); finger != down.end())
        return Carry(finger->position);
    const auto& lifted = Pointers::Lifted();
    // A drop takes the build out of dragbuild, so the ClearDrag below doesn't remove what was just
    // placed.
    if (auto finger = std::ranges::find_if(lifted, isIt); finger != lifted.end())
        OnPointerUp(finger->position);
    ClearDrag(); // also when the system took the finger away
}

static bool IsOver(const Node& node, Vector2 pixel) {
    return node.Rectangle().Area().Contains(engine::Canvas::ToLocal(node, pixel));
}

void ObjPlacing::Carry(Vector2 pixel) {
    if (IsOver(*Bar, pixel)) {
        ClearBuild();
    } else if (!dragbuild && !dropitem->elementData->isskyobject() && isThere_) {
        // A failed Make ends the carry, as otherwise it would be tried again, with its toast, in
        // every frame.
        dragbuild = Make(dropitem, Ahead(pixel));
        if (!dragbuild)
            return ClearDrag();
    }
    if (dragbuild && !tool_) // another finger that chooses something takes the tool away
        tool_ = ToolMain::Instance()->GetTool(dragbuild);
    if (tool_)
        tool_->finger = pixel;
    Node& picture = Carried->ThisNode();
    // Picture and build take turns: over the catalogue, for a sky and during a load there is no
    // build, so the picture shows.
    picture.SetActive(!dragbuild);
    picture.SetLocalPosition(Vector3(engine::Canvas::ToLocal(*picture.Parent(), pixel)));
}

void ObjPlacing::OnPointerUp(Vector2 pixel) {
    if (IsOver(*Bar, pixel))
        return;
    // Kept for the callback below, since ClearDrag empties dropitem before a load has ended.
    auto thing = dropitem;
    if (auto build = std::exchange(dragbuild, nullptr)) {
        ToolMain::Instance()->ClearTool();
        return Drop(thing, build);
    }
    // A sky, or a thing that had no build yet. The pixel is that of the lifting, but Ahead reads
    // the camera as it stands when the thing arrives.
    WhenThere(thing, {this, [=, this] {
                          if (thing->elementData->isskyobject())
                              return ChangeSky(thing);
                          if (auto build = Make(thing, Ahead(pixel))) {
                              build->PlaceCheck(pixel);
                              Drop(thing, build);
                          }
                      }});
}

void ObjPlacing::Drop(const Shared<ItemData>& thing, const Ref<BuildObject>& build) {
    // Joined before the events go out, so that their listeners find the build in the site.
    Join(build);
    build->SetPosAbs();
    Ref<Node> node = &build->ThisNode();
    Watcher::Dispatch(MoxEventType::AddFloorBuild, node, thing->elementData, node->Position());
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(build));
    Watcher::Dispatch(MoxEventType::Element_Data_To_Build, build);
    placed(thing, build);
}

void ObjPlacing::ClearBuild() {
    // Emptied before the calls, so that running this again does nothing.
    if (auto build = std::exchange(dragbuild, nullptr)) {
        ToolMain::Instance()->ToolClear();
        build->Clear();
    }
}

// Runs from Disabled too, so it has to work with nothing carried. finger_ and isThere_ keep their
// values, as GetDropItem sets both anew.
void ObjPlacing::ClearDrag() {
    ClearBuild();
    dropitem = nullptr;
    if (Carried)
        Carried->ThisNode().SetActive(false);
}
