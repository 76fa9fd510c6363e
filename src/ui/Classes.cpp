#include "ui/Classes.h"

#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/NoticePrefab.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/UIPrompt.h"
#include "ui/dialogs/UITipsCtr.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/lists/AutoRotate.h"
#include "ui/lists/AutoScroll.h"
#include "ui/lists/BaseListPanel.h"
#include "ui/lists/ExpressionGridRect.h"
#include "ui/lists/GridLayoutCellResize.h"
#include "ui/lists/ListItem.h"
#include "ui/lists/ListLoopCompent.h"
#include "ui/lists/MyScrollRectBanner_new.h"
#include "ui/lists/ScrollRectMain.h"
#include "ui/lists/UniversityLoopDataGirdScrollView.h"
#include "ui/lists/UniversityLoopDataItem.h"
#include "ui/lists/UniversityLoopDataVerticalScrollView.h"
#include "ui/loading/FallStage.h"
#include "ui/loading/LoadJumpView.h"
#include "ui/loading/LoadMaskUi.h"
#include "ui/loading/LoadMaskView.h"
#include "ui/loading/LoadSceneCont.h"
#include "ui/loading/LoadScenePagController.h"
#include "ui/loading/LoadScenePagView.h"
#include "ui/loading/LoadTextureMain.h"
#include "ui/loading/LoadView.h"
#include "ui/loading/OpenPagController.h"
#include "ui/loading/OpenPagView.h"
#include "ui/mvc/UIAMLayaoutGrid.h"
#include "ui/mvc/UIAdaptive.h"
#include "ui/mvc/UIVerticalAdaption.h"
#include "ui/stack/DisConUILoading.h"
#include "ui/stack/UILoading.h"
#include "ui/stack/pages/BaseView.h"
#include "ui/widgets/Attach.h"
#include "ui/widgets/BjRotate.h"
#include "ui/widgets/EventTriggerListener.h"
#include "ui/widgets/EventTriggerListenerHotFix.h"
#include "ui/widgets/FingleScale.h"
#include "ui/widgets/FoceRotate.h"
#include "ui/widgets/HoldButton.h"
#include "ui/widgets/ModifyTextBlur.h"
#include "ui/widgets/PaintFingerController.h"
#include "ui/widgets/PauseIcon.h"
#include "ui/widgets/PoolManager.h"
#include "ui/widgets/RoleAvatar.h"
#include "ui/widgets/SliderObjRotate.h"
#include "ui/widgets/Spinner.h"
#include "ui/widgets/SwitchBtnManager.h"
#include "ui/widgets/TMPTextInput.h"
#include "ui/widgets/TemplateMarks.h"
#include "ui/widgets/UGUIDargEvent.h"
#include "ui/widgets/UGUIEventListenerContainDrag.h"
#include "ui/widgets/UIColorlessMask.h"
#include "ui/widgets/UIRaycastTargetOptimiseTemp.h"
#include "ui/widgets/UIScrollText.h"
#include "ui/widgets/Uppercase.h"

void RegisterUiClasses() {
    // Dialogs and signs of waiting.
    engine::RegisterTypes<DisConUILoading, HintBillboard, NoticePrefab, PromptController, UILoading,
                          UIPrompt, UITipsCtr, UITipsView, UniversalHnit>();
    engine::RegisterTypes<FallStage, LoadJumpView, LoadMaskUi, LoadMaskView, LoadSceneCont,
                          LoadScenePagController, LoadScenePagView, LoadTextureMain, LoadView,
                          OpenPagController, OpenPagView>();
    // Lists.
    engine::RegisterTypes<AutoRotate, AutoScroll, BaseListPanel, ExpressionGridItem,
                          ExpressionGridRect, ExpressionGridTexts, GridLayoutCellResize, ListItem,
                          ListLoopCompent, MyScrollRectBanner_new, ScrollRectMain,
                          UniversityLoopDataGird, UniversityLoopDataGirdScrollView,
                          UniversityLoopDataItem, UniversityLoopDataVerticalScrollView>();
    engine::RegisterTypes<BaseView>();
    // Widgets.
    engine::RegisterTypes<Attach, EventTriggerListener, EventTriggerListenerHotFix, HoldButton,
                          ModifyTextBlur, PauseIcon, PoolManager, RoleAvatar, Spinner,
                          SwitchBtnManager, SwitchButton, TMPTextInput, UGUIDargEvent, UGUIEvenDrap,
                          UGUIEventListenerContainDrag, UIColorlessMask,
                          UIRaycastTargetOptimiseTemp, UIScrollText, Uppercase>();
    engine::RegisterTypes<BjRotate, FoceRotate, SliderObjRotate, UIRotate, VantaClient::FingleScale,
                          PaintFingerController>();
    engine::RegisterTypes<BtnClickScale, CircleRotate, FontRebuildFix, RotateOperationHandle,
                          UIShortcutsShow>();
    // What follows the shape of the screen.
    engine::RegisterTypes<UIAdaptive, UIVerticalAdaption, VantaClient::UIAMLayaoutGrid>();
}
