/*
 * Adds the home's tasks and guide to the catalogue through the hooks of ObjListView: OnKinds
 * follows a way left in HomeTasks, OnThings reports that things show, and OnPlaced reports what
 * was placed and selects it.
 */
#include "editor/catalogue/HomeSceneObjListView.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "building/HomeTasks.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"

DESCRIBE(HomeSceneObjListView, ObjListView)

void HomeSceneObjListView::Guild() {
    Refresh(1);
    Choose(1);
    SetInput(false);
}

void HomeSceneObjListView::OnKinds() {
    // Emptied as it is read, so a way is followed once and the next opening starts as usual.
    const auto way = engine::Split(std::exchange(*HomeTasks::way, ""), ",");
    if (way.size() != 3 || !guidekey.empty())
        return;
    // Begin has already chosen the first kind, so the row holds its parts and must show kinds
    // again. Of "1,4,9", 4 then chooses the kind and 9 the part.
    ShowKinds();
    Choose(way[1]);
    Choose(way[2]);
}

void HomeSceneObjListView::OnThings() {
    if (ThisNode().IsActive()) // after a save they come again, maybe when it is closed
        StartRoutine(TellShown());
}

Routine HomeSceneObjListView::TellShown() {
    co_await Seconds(0.25f); // the guide points at them, where they stay
    HomeTasks::StepDone();
}

void HomeSceneObjListView::TellPlaced(const ElementData& thing, bool isSky) {
    const std::string kind =
        engine::Join({std::string(thing.element_type_id), std::string(thing.element_sub_type_id),
                      std::string(thing.element_third_type_id)},
                     ",");
    HomeTasks::Tell(HomeTaskType::BuyElement, kind);
    if (isSky)
        HomeTasks::Tell(HomeTaskType::UseSky);
    else
        HomeTasks::Tell(HomeTaskType::PlaceElement, kind);
}

void HomeSceneObjListView::OnPlaced(const Shared<ItemData>& thing, const Ref<BuildObject>& build) {
    TellPlaced(*thing->elementData, !build);
    if (!build)
        return;
    // A thing that is already the current one needs no second click.
    if (BuildingManager::Current()->buildmanager->getcurbuild() != build)
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(build));
    HomeTasks::StepDone(build);
}
