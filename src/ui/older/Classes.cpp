/*
 * Hands the older pages, lists and widgets to the engine's type registry through one function. The
 * classes are template arguments, so their declarations have to be included above. Some share a
 * header with another class: UIRotate, for one, comes with FoceRotate.h.
 */
#include "ui/older/Classes.h"

#include "ui/older/AutoRotate.h"
#include "ui/older/AutoScroll.h"
#include "ui/older/BaseListPanel.h"
#include "ui/older/BaseView.h"
#include "ui/older/BjRotate.h"
#include "ui/older/EventTriggerListener.h"
#include "ui/older/EventTriggerListenerHotFix.h"
#include "ui/older/FoceRotate.h"
#include "ui/older/GridLayoutCellResize.h"
#include "ui/older/ListItem.h"
#include "ui/older/ListLoopCompent.h"
#include "ui/older/LoadMaskUi.h"
#include "ui/older/MyScrollRectBanner_new.h"
#include "ui/older/NoticePrefab.h"
#include "ui/older/PoolManager.h"
#include "ui/older/ScrollRectMain.h"
#include "ui/older/SwitchBtnManager.h"
#include "ui/older/TMPTextInput.h"
#include "ui/older/TemplateMarks.h"
#include "ui/older/UGUIEventListenerContainDrag.h"
#include "ui/older/UIAMLayaoutGrid.h"
#include "ui/older/UIAdaptive.h"
#include "ui/older/UIPrompt.h"
#include "ui/older/UIRaycastTargetOptimiseTemp.h"
#include "ui/older/UIScrollText.h"
#include "ui/older/UIVerticalAdaption.h"
#include "ui/older/UniversityLoopDataGirdScrollView.h"
#include "ui/older/UniversityLoopDataItem.h"
#include "ui/older/UniversityLoopDataVerticalScrollView.h"
#include "ui/older/Uppercase.h"

// A class added to this directory needs its include above and a place in one of these calls.
// BaseView is here the global class of the older view stack, not brask::uikit::BaseView, because
// the function stands in the global namespace.
void RegisterOlderUiClasses() {
    // Pages and dialogs.
    engine::RegisterTypes<BaseView, LoadMaskUi, NoticePrefab, UIPrompt>();
    // Lists.
    engine::RegisterTypes<AutoRotate, AutoScroll, BaseListPanel, GridLayoutCellResize, ListItem,
                          ListLoopCompent, MyScrollRectBanner_new, ScrollRectMain,
                          UniversityLoopDataGird, UniversityLoopDataGirdScrollView,
                          UniversityLoopDataItem, UniversityLoopDataVerticalScrollView>();
    // Widgets.
    engine::RegisterTypes<BjRotate, EventTriggerListener, EventTriggerListenerHotFix, FoceRotate,
                          PoolManager, SwitchBtnManager, SwitchButton, TMPTextInput,
                          UGUIEventListenerContainDrag, UIRaycastTargetOptimiseTemp, UIRotate,
                          UIScrollText, Uppercase>();
    // None of these five has an include of its own name above; their declarations come in with
    // other headers.
    engine::RegisterTypes<BtnClickScale, CircleRotate, FontRebuildFix, RotateOperationHandle,
                          UIShortcutsShow>();
    // What follows the shape of the screen.
    engine::RegisterTypes<UIAdaptive, UIVerticalAdaption, VantaClient::UIAMLayaoutGrid>();
}
