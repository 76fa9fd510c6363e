// ComponentClass: the kinds of components that placed objects carry. A kind's name is the key under
// which it is saved; see ComponentData.
#pragma once

namespace ObjComponentConfig {

// Gives each kind of component a fixed name that doubles as a lookup key. ComponentConfig::AddData
// turns an entry into its text, stores that as the record's componentkey and builds the class name
// from it: LightBinderSave leads to the class ObjComponentConfig.LightBinderSaveData. The spelling
// of an entry is therefore part of the saved format, odd ones such as IconPositonSave included.
// Renaming one cuts off its record class and the settings already saved under it.
ENUM(ComponentClass, default_zero, SpringComponentData, WindComponentData, BuffTriggerComponentData,
     SlideComponentData, TransportComponentData, TimeCountComponentData, FlyPathComponentData,
     BoxExtendSave, IconPositonSave, TweenBinderSave, HoldObjectSave, SingPersonActionSave,
     DoublePersonActionSave, EffectBinderSave, MusicBinderSave, OBIRopeSave,
     ClickPraiseAndFocusSave, TakeRideSave, SingSave, CookingSave, CameraTranslateTacticsSave,
     FishingSave, JumpSceneSave, WearClothSave, GeneralBuySave, YueQiSave, PictureCollectSave,
     BasketBallSave, NPCIconSave, NpcBinderSave, VideoBinderSave, LightBinderSave,
     EffectModelAttributeSave, ProjectileShootSave, FPSControllerSave, MaterialBinderSave,
     DrawPaintSave, WriteCharSave, PokerSave, UniversityMatchSave, HTMLLinkSave, AnimatorLambdaSave,
     NpcSellSave, TimeLineClickObjSave, CropFarmSave, SeedSave, EyelessBoxSave,
     RoleInObjectSyncComponent, ChipBinderSave, RankFireListSave, EventHandleSave, CameraBinderSave,
     InsectSave, PictureColoringSave, PlotSellSave, PlotSellTriggerSave, NPCRoleAiStateComponent,
     CDRPropSave, CDRBornPosSave)

} // namespace ObjComponentConfig

using ObjComponentConfig::ComponentClass;
