#include "ugc/Classes.h"

#include "ugc/SceneDetailsController.h"
#include "ugc/details/DetailIOnlineItem.h"
#include "ugc/details/DetailImageItem.h"
#include "ugc/details/SceneDetailsView.h"
#include "ugc/details/ShowVideoImagePlane.h"

void RegisterUgcClasses() {
    engine::RegisterTypes<SceneDetailsController, SceneDetailsView, DetailIOnlineItem,
                          DetailImageItem, ShowVideoImagePlane>();
}
