#include "components/Classes.h"

#include "components/animation/AnimatorLambdaComponent.h"
#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/Pgamecomponent.h"
#include "components/framework/PhysicMaterialComponentData.h"
#include "components/framework/RigidbodyComponentData.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "components/motion/BletPlatformComponent.h"
#include "components/motion/FlyPathComponent.h"
#include "components/motion/HuaTi.h"
#include "components/motion/LadderComponent.h"
#include "components/motion/QuickTweenComponent.h"
#include "components/motion/RopeBinderParentTU.h"
#include "components/motion/RopeCorpComponent.h"
#include "components/motion/SceneRoleGlimra.h"
#include "components/motion/SlideComponent.h"
#include "components/motion/SpringComponent.h"
#include "components/motion/SwPoolManager.h"
#include "components/motion/TransportComponent.h"
#include "components/motion/TweenComponent.h"
#include "components/motion/TweenObj.h"
#include "components/rules/BuffTriggerComponent.h"
#include "components/screens/VideoBinderComponent.h"
#include "components/seats/DoublePersonActionComponent.h"
#include "games/singing/SingPersonActionComponent.h"

// Without their lines here, the records and behaviours of placed objects are left out of the scene.
void RegisterComponentsClasses() {
    using namespace ObjComponentConfig;
    engine::RegisterTypes<BoxExtendSaveData, IconPositonSaveData, PhysicMaterialComponentData,
                          RigidbodyComponentData, VideoBinderSaveData, SingPersonActionSaveData>();

    SceneElement::Make(ComponentClass::VideoBinderSave, &VideoBinderComponent::InitObject);
    VideoBinderComponent::Share();
    SceneElement::Make(ComponentClass::SingPersonActionSave,
                       &SingPersonActionComponent::InitObject);
    SingPersonActionComponent::Share();
    engine::RegisterTypes<DoublePersonActionSaveData>();
    SceneElement::Make(ComponentClass::DoublePersonActionSave,
                       &DoublePersonActionComponent::InitObject);
    DoublePersonActionComponent::Share();
    SceneElement::WhenPlaced(&SwPoolManager::OnPlaced);

    // What moves.
    engine::RegisterTypes<TweenBinderSaveData, FlyPathComponent, FlyPathComponentData,
                          SlideComponent, SlideComponentData, TransportComponent,
                          TransportComponentData, QuickTweenComponent, QuickTweenComponentData,
                          BletPlatformComponent, SceneRoleGlimra, TweenObj>();
    engine::RegisterTypes<BuffTriggerComponent, BuffTriggerComponentData, Pgamecomponent,
                          PgamecomponentItem>();
    SceneElement::Make(ComponentClass::TweenBinderSave, &TweenComponent::InitObject);
    TweenComponent::Share();
    SceneElement::WhenPlaced(&HuaTi::OnPlaced);
    engine::RegisterTypes<LadderComponent, LadderComponentData, SpringComponent,
                          SpringComponentData, WindComponent, WindComponentData, SpringLitComponent,
                          OBIRopeSaveData, ObiRopeSubitemData, RopeBinderParentTU, RopeTqvFixed>();
    SceneElement::Make(ComponentClass::OBIRopeSave, &RopeCorpComponent::InitObject);
    RopeCorpComponent::Share();

    engine::RegisterTypes<HoldObjectSaveData, AnimatorLambdaSaveData>();
    SceneElement::Make(ComponentClass::HoldObjectSave, &HoldObjectComponent::InitObject);
    HoldObjectComponent::Share();
    SceneElement::Make(ComponentClass::AnimatorLambdaSave, &AnimatorLambdaComponent::InitObject);
}
