#include "components/Classes.h"
#include "components/screens/PauseIcon.h"

#include "components/framework/SceneElement.h"
#include "components/screens/VideoBinderComponent.h"
#include "components/screens/VideoBinderSaveData.h"

using namespace ObjComponentConfig;

void ComponentClasses::Screens() {
    engine::RegisterTypes<PauseIcon, VideoBinderSaveData>();
    SceneElement::Make(ComponentClass::VideoBinderSave, &VideoBinderComponent::InitObject);
    VideoBinderComponent::Share();
}
