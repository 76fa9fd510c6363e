/*
 * Opens an activity's page when the placed thing plays: the three saved texts go into a new
 * MainHomeActivitySub, which is handed to ChangeActivityPage.
 */
#include "hub/boxes/EyelessBoxBinderComponent.h"

#include "hub/activities/MainHomeActivityCenterView.h"
#include "hub/activities/MainHomeActivitySub.h"

DESCRIBE(EyelessBoxBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(EyelessBoxSaveData, ComponentData, FIELDS(activity_id, activity_type, activity_sub_type))
}

void EyelessBoxBinderComponent::Play() {
    TypedComponent::Play();
    EnterClickTriggerExit(); // so that the next tap opens it, too
    // Only these three fields are filled; the page gets no prices or prizes from here.
    auto activity = Create<MainHomeActivitySub>();
    activity->activity_id = data->activity_id;
    activity->activity_type = data->activity_type;
    activity->activity_sub_type = data->activity_sub_type;
    MainHomeActivityCenterMono::ChangeActivityPage(activity);
}
