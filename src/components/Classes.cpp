#include "components/Classes.h"

#include "components/album/UniversityMapMaterialList.h"
#include "components/animation/AnimatorLambdaComponent.h"
#include "components/boards/RoomBoards.h"
#include "components/boards/colouring/PictureArea.h"
#include "components/boards/colouring/PictureColoringComponent.h"
#include "components/boards/colouring/PictureColoringComponet.h"
#include "components/boards/drawing/DrawColorUIMono.h"
#include "components/boards/drawing/DrawPaintController.h"
#include "components/boards/drawing/DrawPaintMono.h"
#include "components/boards/drawing/DrawPaintView.h"
#include "components/boards/drawing/DrawPointComponent.h"
#include "components/boards/drawing/DrawingSurface.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "components/boards/guestbook/MessageController.h"
#include "components/boards/guestbook/MessageForm.h"
#include "components/boards/guestbook/MessagePanObject.h"
#include "components/boards/pictures/PhotoWallController.h"
#include "components/boards/pictures/PhotoWallForm.h"
#include "components/boards/pictures/PhotoWallObject.h"
#include "components/boards/pictures/PictureWallBinderComponent.h"
#include "components/boards/writing/WriteCharComponent.h"
#include "components/boards/writing/WriteCharController.h"
#include "components/boards/writing/WriteCharMono.h"
#include "components/boards/writing/WriteCharView.h"
#include "components/cameras/CameraFovBinderComponent.h"
#include "components/cameras/CameraTranslateTacticsComponent.h"
#include "components/courses/LaunchComponent.h"
#include "components/courses/ObstructObjComponent.h"
#include "components/courses/ProjectileShootComponent.h"
#include "components/courses/RevivePointComponent.h"
#include "components/courses/TrapComponent.h"
#include "components/effects/ClickPraiseAndFocusComponent.h"
#include "components/effects/EffectBinderComponent.h"
#include "components/effects/EffectModelAttributComponent.h"
#include "components/fireworks/FireworkController.h"
#include "components/fireworks/FireworkModel.h"
#include "components/fishing/FishingBinderComponent.h"
#include "components/fishing/FishingLine.h"
#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/Pgamecomponent.h"
#include "components/framework/PhysicMaterialComponentData.h"
#include "components/framework/RigidbodyComponentData.h"
#include "components/framework/SceneElement.h"
#include "components/furniture/CommonInter.h"
#include "components/furniture/MealActions.h"
#include "components/furniture/WatchTvInterAction.h"
#include "components/held/HoldObjectComponent.h"
#include "components/lighting/LightBinderComponent.h"
#include "components/lighting/MaterialBinderComponent.h"
#include "components/lines/DrawLineComponent.h"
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
#include "components/motion/TweenComponent.h"
#include "components/motion/TweenObj.h"
#include "components/music/AudioBinders.h"
#include "components/music/MusicBinderComponent.h"
#include "components/music/UnshObjectBehaviour.h"
#include "components/plots/PlotSellBoardComponent.h"
#include "components/rides/RoleInObjectSyncManager.h"
#include "components/rides/TakeRideComponent.h"
#include "components/rules/BombComponent.h"
#include "components/rules/BuffTriggerComponent.h"
#include "components/rules/CheckDoor.h"
#include "components/rules/EventHandleComponent.h"
#include "components/rules/TagComponent.h"
#include "components/rules/TimeCountComponent.h"
#include "components/rules/TriggerEventComponent.h"
#include "components/screens/VideoBinderComponent.h"
#include "components/seats/DoublePersonActionComponent.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "components/shopping/SceneShopBuyClothController.h"
#include "components/shopping/ScreenMenuView.h"
#include "components/shopping/ShopBuyItem.h"
#include "components/shopping/ShopBuyUI.h"
#include "components/shopping/WearClothComponent.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "components/sport/BasketBallController.h"
#include "components/sport/BasketBallReplace.h"
#include "components/sport/RankFireListComponent.h"
#include "components/sport/SkierComponent.h"
#include "components/sport/SkierController.h"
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
    engine::RegisterTypes<CommonInter, DrinkAction, EatAction, FootInterAction,
                          WatchTvInterAction>();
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

    engine::RegisterTypes<FishingSaveData, FishingLine>();
    SceneElement::Make(ComponentClass::FishingSave, &FishingBinderComponent::InitObject);
    FishingBinderComponent::Share();

    engine::RegisterTypes<FireworkController, FireworkModel>();
    FireworkModel::Share();

    // Land for sale.
    engine::RegisterTypes<PlotSellSaveData, PlotSellTriggerSaveData>();
    SceneElement::Make(ComponentClass::PlotSellSave, &PlotSellBoardComponent::InitObject);
    SceneElement::Make(ComponentClass::PlotSellTriggerSave, &PlotSellTriggerComponent::InitObject);

    // The rules of games that people build.
    engine::RegisterTypes<BombComponent, BombComponentData, CheckDoor, StartEndComponent,
                          StartEndComponentData, TagComponent, TagComponentData, TimeCountComponent,
                          TimeCountComponentData, TriggerEventComponent, TriggerEventComponentData,
                          EventHandleSaveData>();
    SceneElement::Make(ComponentClass::EventHandleSave, &EventHandleComponent::InitObject);

    engine::RegisterTypes<LightAudioBinder, LightBinderSaveData, MaterialBinderSaveData,
                          AudioReactor, ParticleBehaviour, ShaderAudioBinder, TransformAudioBinder,
                          UnshObjectBehaviour>();
    SceneElement::Make(ComponentClass::LightBinderSave, &LightBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::MaterialBinderSave, &MaterialBinderComponent::InitObject);
    engine::RegisterTypes<MaterialAlbumITem, UniversityMapMaterialList>();

    engine::RegisterTypes<PhysicsLab::RopeBone, PhysicsLab::RopePBDSolver,
                          PhysicsLab::RopeSphereCollider, PhysicsLab::RopeSpringSolver>();

    // Courses to get over.
    engine::RegisterTypes<LaunchBulletComponent, LaunchBulletComponentData, LaunchComponent,
                          LaunchComponentData, ObstructObjComponent, ObstructObjComponentData,
                          ProjectileShootSaveData, RevivePointComponent, RevivePointComponentData,
                          TrapComponent, TrapComponentData>();
    SceneElement::Make(ComponentClass::ProjectileShootSave, &ProjectileShootComponent::InitObject);

    // What one sees and hears there.
    engine::RegisterTypes<CameraBinderSaveData, CameraTranslateTacticsSaveData,
                          ClickPraiseAndFocusSaveData, EffectBinderSaveData,
                          EffectModelAttributeSaveData>();
    SceneElement::Make(ComponentClass::CameraBinderSave, &CameraFovBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::CameraTranslateTacticsSave,
                       &CameraTranslateTacticsComponent::InitObject);
    SceneElement::Make(ComponentClass::ClickPraiseAndFocusSave,
                       &ClickPraiseAndFocusComponent::InitObject);
    SceneElement::Make(ComponentClass::EffectBinderSave, &EffectBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::EffectModelAttributeSave,
                       &EffectModelAttributComponent::InitObject);
    EffectBinderComponent::Share();
    engine::RegisterTypes<MusicBinderSaveData>();
    SceneElement::Make(ComponentClass::MusicBinderSave, &MusicBinderComponent::InitObject);
    MusicBinderComponent::Share();

    // What carries people.
    engine::RegisterTypes<TakeRideSaveData, TakeRideAnimatorSegment, SwerveNodeSegment>();
    SceneElement::Make(ComponentClass::TakeRideSave, &TakeRideComponent::InitObject);
    TakeRideComponent::Share();
    engine::RegisterTypes<RoleInObjectSyncComponentData>();
    SceneElement::Make(ComponentClass::RoleInObjectSyncComponent,
                       &RoleInObjectSyncManager::InitObject);
    RoomService::Register(
        []() -> Ref<RoomService> { return RoleInObjectSyncManager::GetInstance(); });

    // Shops.
    engine::RegisterTypes<WearClothSaveData, ShopBuyItem, ShopBuyUI, SceneShopBuyClothController,
                          SceneShopBuyClothView, GeneralBuySaveData, ScreenMenuView>();
    SceneElement::Make(ComponentClass::GeneralBuySave, &GeneralBuyComponent::InitObject);
    SceneElement::Make(ComponentClass::WearClothSave, &WearClothComponent::InitObject);

    // Sport.
    engine::RegisterTypes<BasketBallSaveData, BasketBallController, BasketBallReplace,
                          RankFireListSaveData, SkierController>();
    SceneElement::Make(ComponentClass::BasketBallSave, &BasketBallBinderComponent::InitObject);
    SceneElement::Make(ComponentClass::RankFireListSave, &RankFireListComponent::InitObject);
    BasketBallBinderComponent::Share();
    SceneElement::WhenPlaced(&SkierComponent::OnPlaced);
    SkierComponent::Share();

    // Boards to draw on.
    engine::RegisterTypes<DrawColorUIMono, DrawLineComponent, DrawPaintController, DrawPaintMono,
                          DrawPaintSaveData, DrawPaintView, DrawingSurface, MoxColorPick>();
    SceneElement::Make(ComponentClass::DrawPaintSave, &DrawPointComponent::InitObject);
    DrawPointComponent::Share();

    // Boards to write on, pictures to colour, and walls for pictures.
    engine::RegisterTypes<PictureArea, PictureColoringComponet, PictureColoringSaveData,
                          PictureCollectSaveData, WriteCharController, WriteCharMono,
                          WriteCharSaveData, WriteCharView>();
    SceneElement::Make(ComponentClass::WriteCharSave, &WriteCharComponent::InitObject);
    SceneElement::Make(ComponentClass::PictureColoringSave, &PictureColoringComponent::InitObject);
    SceneElement::Make(ComponentClass::PictureCollectSave, &PictureWallBinderComponent::InitObject);
    WriteCharComponent::Share();
    engine::RegisterTypes<MessageController, MessageForm, MessagePanObject, MessageView,
                          Mox_HL::PhotoWallObject, Mox_HL::RoomMessageListItem, PhotoWallController,
                          PhotoWallForm, PhotoWallView>();
    SceneElement::WhenPlaced(&RoomBoards::OnPlaced);
    RoomService::Register([]() -> Ref<RoomService> { return RoomBoards::GetInstance(); });
}
