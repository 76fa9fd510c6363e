/*
 * Makes the types for moving things known to the engine, then hooks some of them into the placing
 * and making of scene elements. The hooks are static functions, so they need no component to exist
 * beforehand.
 */
#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/motion/BletPlatformComponent.h"
#include "components/motion/FlyPathComponent.h"
#include "components/motion/HuaTi.h"
#include "components/motion/LadderComponent.h"
#include "components/motion/QuickTweenComponent.h"
#include "components/motion/RopeBinderParentTU.h"
#include "components/motion/RopeCorpComponent.h"
#include "components/motion/RopeSolvers.h"
#include "components/motion/SceneRoleGlimra.h"
#include "components/motion/SlideComponent.h"
#include "components/motion/SpringComponent.h"
#include "components/motion/SwPoolManager.h"
#include "components/motion/TransportComponent.h"
#include "components/motion/TweenBinderSaveData.h"
#include "components/motion/TweenComponent.h"
#include "components/motion/TweenObj.h"

using namespace ObjComponentConfig;

void ComponentClasses::Motion() {
    // The settings types are named without their namespace, thanks to the using line above;
    // FlyPathComponentData, for one, lives in ObjComponentConfig.
    engine::RegisterTypes<
        BletPlatformComponent, FlyPathComponent, FlyPathComponentData, LadderComponent,
        LadderComponentData, OBIRopeSaveData, ObiRopeSubitemData, PhysicsLab::RopeBone,
        PhysicsLab::RopePBDSolver, PhysicsLab::RopeSphereCollider, PhysicsLab::RopeSpringSolver,
        QuickTweenComponent, QuickTweenComponentData, RopeBinderParentTU, RopeTqvFixed,
        SceneRoleGlimra, SlideComponent, SlideComponentData, SpringComponent, SpringComponentData,
        SpringLitComponent, TransportComponent, TransportComponentData, TweenBinderSaveData,
        TweenObj, WindComponent, WindComponentData>();
    SceneElement::WhenPlaced(&SwPoolManager::OnPlaced);
    SceneElement::Make(ComponentClass::TweenBinderSave, &TweenComponent::InitObject);
    TweenComponent::Share();
    // HuaTi and HuaTiPathPoint are not in the list above: HuaTi::OnPlaced adds the slides to
    // fitting parts of an element, and each slide adds the markers to its own children when it is
    // created.
    SceneElement::WhenPlaced(&HuaTi::OnPlaced);
    SceneElement::Make(ComponentClass::OBIRopeSave, &RopeCorpComponent::InitObject);
    RopeCorpComponent::Share();
}
