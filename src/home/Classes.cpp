/*
 * Registers the home's classes with the engine, group by group, and then ties the home to news
 * from elsewhere: the end of a visit closes the photo panel, and two events of SceneHomeManager
 * drive the guide. The lambdas look up their controller or guide only when the news comes, so
 * neither has to exist yet when RegisterHomeClasses runs.
 */
#include "home/Classes.h"

#include "core/world/Visit.h"
#include "home/HomeLandController.h"
#include "home/PhotoFilterMainUI.h"
#include "home/guide/MaskGuideForm.h"
#include "home/guide/SceneHomeExtendGuideItem.h"
#include "home/guide/SceneHomeGuideForm.h"
#include "home/guide/SceneHomeGuideMain.h"
#include "home/guide/scenehomeguideobjlistview.h"
#include "home/guide/scenehomeguidequitview.h"
#include "home/guide/scenehomeguideroomlistview.h"
#include "home/manager/SceneHomeManager.h"
#include "home/musicbox/MusicBoxBar.h"
#include "home/musicbox/MusicBoxBar3D.h"
#include "home/musicbox/MusicBoxController.h"
#include "home/musicbox/MusicBoxObject.h"
#include "home/musicbox/MusicBoxView.h"
#include "home/page/AreaStarBar.h"
#include "home/page/AreaUnlockView.h"
#include "home/page/HomeSceneDecorateView.h"
#include "home/page/SceneHomeForm.h"
#include "home/page/SceneHomeTaskView.h"
#include "home/page/SceneHomeView.h"
#include "home/placed/LightObject.h"
#include "home/views/ScenePreController.h"
#include "home/views/ScenePreForm.h"
#include "home/views/SceneRoleScheduleController.h"
#include "home/views/UIPTGEnterCtr.h"
#include "home/views/UIUGCTipView.h"

void RegisterHomeClasses() {
    engine::RegisterTypes<SceneHomeExtendGuideItem, SceneHomeTaskView>();
    // The mask guide's controller and view are declared in its form's header, so they need no
    // include of their own. The three lower-case views here have none either: their declarations
    // come in through the other headers, which matters when an include above is taken out.
    engine::RegisterTypes<MaskGuideController, MaskGuideForm, MaskGuideView,
                          SceneHomeGuideController, SceneHomeGuideForm, SceneHomeGuideView,
                          scenehomeguidecompletestepview, scenehomeguidepriceview,
                          scenehomeguidescoreview>();
    engine::RegisterTypes<AreaSceneItem, AreaStarBar, AreaUnlockView, SceneHomeController,
                          SceneHomeForm, SceneHomeView, EffectObject, HomeSceneDecorateView,
                          LightObject, Mox_HL::MusicBoxBar, Mox_HL::MusicBoxBar3D,
                          Mox_HL::MusicBoxObject, Mox_HL::PointBtnBar, MusicBoxController,
                          MusicBoxForm, MusicBoxSong, MusicBoxView>();
    engine::RegisterTypes<PhotoFilters::PhotoFilterMainUI>();
    engine::RegisterTypes<ScenePreController, ScenePreForm, ScenePreView,
                          SceneRoleScheduleController, SceneRoleScheduleView, UIPTGEnterCtr,
                          UIUGCTipView>();
    engine::RegisterTypes<GuideAreaListItem, HomeVisitorItem, SceneHomeCombinItem,
                          scenehomeguideobjlistview, scenehomeguidequitview,
                          scenehomeguideroomlistview>();
    // CloseFilter returns at once when no panel is open, so this may run for a visit in which no
    // photo was taken.
    Visit::Ends(Visit::Doing, [] { HomeLandController::GetInstance()->CloseFilter(); });
    Watcher::On(SceneHomeManager::NewHomeOpens, {&SceneHomeGuideMain::InitEntity});
    // The guide may not exist when a home stands, so the instance is tested at each event.
    Watcher::On(SceneHomeManager::HomeStands, {[] {
                    if (auto guide = SceneHomeGuideMain::Instance())
                        guide->TryGuide();
                }});
}
