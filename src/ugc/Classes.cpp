#include "ugc/Classes.h"

#include "ugc/SceneDetailsController.h"
#include "ugc/create/UgcCreateProxy.h"
#include "ugc/details/DetailIOnlineItem.h"
#include "ugc/details/DetailImageItem.h"
#include "ugc/details/DetailPinLunItem.h"
#include "ugc/details/DetailPinLunPlane.h"
#include "ugc/details/SceneDetailsView.h"
#include "ugc/details/ShowVideoImagePlane.h"

void RegisterUgcClasses() {
    engine::RegisterTypes<SceneDetailsController, SceneDetailsView, DetailIOnlineItem,
                          DetailImageItem, DetailPinLunItem, DetailPinLunPlane, ShowVideoImagePlane,
                          UgcCreateProxy>();
}
