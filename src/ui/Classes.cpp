#include "ui/Classes.h"

#include "ui/dialogs/FeatureMark.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/PromptForm.h"
#include "ui/dialogs/PromptView.h"
#include "ui/dialogs/RoomBlackList.h"
#include "ui/dialogs/UIOptionController.h"
#include "ui/dialogs/UITipsCtr.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/older/Classes.h"
#include "ui/stack/DisConUILoading.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/Attach.h"
#include "ui/widgets/BackKey.h"
#include "ui/widgets/HoldButton.h"
#include "ui/widgets/ModifyTextBlur.h"
#include "ui/widgets/PaintFingerController.h"
#include "ui/widgets/Spinner.h"
#include "ui/widgets/UGUIDargEvent.h"
#include "ui/widgets/UIColorlessMask.h"

void RegisterUiClasses() {
    // Dialogs and signs of waiting.
    engine::RegisterTypes<DisConUILoading, FeatureMark, HintBillboard, PromptController, PromptForm,
                          PromptView, RoomBlackList, UILoading, UITipsCtr, UITipsView,
                          UniversalHnit>();
    engine::RegisterTypes<UIOptionController, UIOptionView>();
    // Widgets.
    engine::RegisterTypes<Attach, BackKey, HoldButton, ModifyTextBlur, PaintFingerController,
                          Spinner, UGUIDargEvent, UGUIEvenDrap, UIColorlessMask>();
    RegisterOlderUiClasses();
}
