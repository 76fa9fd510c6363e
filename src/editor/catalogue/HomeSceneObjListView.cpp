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

void HomeSceneObjListView::OnThings() { StartRoutine(TellShown()); }

Routine HomeSceneObjListView::TellShown() {
    co_await Seconds(0.25f); // the guide points at them, where they stay
    HomeTasks::StepDone();
}

void HomeSceneObjListView::OnPlaced(const Shared<ItemData>& thing, const Ref<BuildObject>& build) {
    const ElementData& entry = *thing->elementData;
    const std::string kind =
        engine::Join({std::string(entry.element_type_id), std::string(entry.element_sub_type_id),
                      std::string(entry.element_third_type_id)},
                     ",");
    HomeTasks::Tell(HomeTaskType::BuyElement, kind);
    if (!build)
        return HomeTasks::Tell(HomeTaskType::UseSky);
    HomeTasks::Tell(HomeTaskType::PlaceElement, kind);
    if (BuildingManager::Current()->buildmanager->getcurbuild() != build)
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(build));
    HomeTasks::StepDone(build);
}
