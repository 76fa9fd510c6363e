/*
 * Makes the component editor's classes known to the engine, so that templates and other code can
 * get them by name. One function registers them in three batches: the editor itself, its libraries
 * to pick from, and its panels. The headers are all needed because registering takes the complete
 * types.
 */
#include "editor/components/Classes.h"

#include "editor/components/AddComponentScrollView.h"
#include "editor/components/AttrGroup.h"
#include "editor/components/DECAddComponentController.h"
#include "editor/components/DECAddComponentView.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/ObjAttrView.h"
#include "editor/components/OperationHandleUI.h"
#include "editor/components/RTCGizmoController.h"
#include "editor/components/libraries/ActionListUI.h"
#include "editor/components/libraries/ColorListUI.h"
#include "editor/components/libraries/DecUniversalScrollView.h"
#include "editor/components/libraries/FXListUI.h"
#include "editor/components/libraries/GoodsListUI.h"
#include "editor/components/libraries/NPCListUI.h"
#include "editor/components/libraries/ScreenListUI.h"
#include "editor/components/libraries/SongListUI.h"
#include "editor/components/libraries/UniversalSingleListUI.h"
#include "editor/components/panels/BinderFXUI.h"
#include "editor/components/panels/BinderMusicUI.h"
#include "editor/components/panels/BinderSinglePersonActionUI.h"
#include "editor/components/panels/DECMaterialBinderUI.h"
#include "editor/components/panels/EffectModelAttributeUI.h"
#include "editor/components/panels/IconPositionComponent.h"
#include "editor/components/panels/LightComponentUI.h"
#include "editor/components/panels/NpcBinderUI.h"
#include "editor/components/panels/PosedFigure.h"
#include "editor/components/panels/ScreenComponentUI.h"
#include "editor/components/panels/TriggerEventComponentView.h"

void RegisterComponentEditorClasses() {
    // The frame of the editor. AttrGroup, for one, is fetched from a loaded template. ButtonFetter
    // and ChosenButton aren't listed: they are plain classes without a description, held or used
    // directly as ordinary C++ objects.
    engine::RegisterTypes<AddComponentItem, AddComponentScrollView, AttrGroup,
                          DECAddComponentController, DECAddComponentView, DecComponentTotal,
                          ObjAttrView, OperationHandleUI, AxisInput, ComponentView,
                          RTCGizmoController>();
    // The lists to pick from. DecUniversalItem has no header of its own name above, so look for it
    // in one of the others.
    engine::RegisterTypes<ActionListUI, ColorListUI, DecUniversalItem, DecUniversalScrollView,
                          FXListUI, GoodsListUI, NPCListUI, ScreenListUI, SongListUI,
                          UniversalSingleListUI>();
    // The panels for single components. A new described class in this folder that is to be made by
    // its name has to join one of these batches.
    engine::RegisterTypes<BinderFXUI, BinderMusicUI, BinderSinglePersonActionUI,
                          DECMaterialBinderUI, EffectModelAttributeUI, IconPositionComponent,
                          LightComponentUI, NpcBinderUI, PosedFigure, ScreenComponentUI,
                          TriggerEventComponentView>();
}
