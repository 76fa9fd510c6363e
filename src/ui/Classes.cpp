/*
 * Makes the UI's behaviour types known to the engine through a few type lists, grouped by use. The
 * types are template arguments, so the header that declares a type has to be included above before
 * its name can stand in a list. One header can bring several: DECAttrCreater.h brings the rows for
 * settings along with their maker. Nothing is stored here, and the older UI adds its own types
 * through a call at the end.
 */
#include "ui/Classes.h"

#include "ui/attributes/DECAttrCreater.h"
#include "ui/dialogs/CommonMarkedWords.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/MessagePlate.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/PromptForm.h"
#include "ui/dialogs/PromptView.h"
#include "ui/dialogs/RoomBlackList.h"
#include "ui/dialogs/UIOptionController.h"
#include "ui/dialogs/UITipsCtr.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/emoji/DTEmojiSelectList.h"
#include "ui/emoji/EmojiField.h"
#include "ui/emoji/InputFieldClickEvent.h"
#include "ui/lists/RowsHeight.h"
#include "ui/older/Classes.h"
#include "ui/stack/DisConUILoading.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/Attach.h"
#include "ui/widgets/BackKey.h"
#include "ui/widgets/ButtonOverWrite.h"
#include "ui/widgets/ButtonSwitchTool.h"
#include "ui/widgets/ColorPickClick.h"
#include "ui/widgets/ColourPicker.h"
#include "ui/widgets/HoldButton.h"
#include "ui/widgets/LowerForKeyboard.h"
#include "ui/widgets/Meadow.h"
#include "ui/widgets/ModifyTextBlur.h"
#include "ui/widgets/PaintFingerController.h"
#include "ui/widgets/PressElsewhere.h"
#include "ui/widgets/ScreenPart.h"
#include "ui/widgets/Spinner.h"
#include "ui/widgets/UGUIDargEvent.h"
#include "ui/widgets/UIColorlessMask.h"

// Within a list the names are in alphabetical order, and a namespace counts as part of the name,
// so VantaClient::ColorPickClick ends the widgets. AttrRow, the base that the rows share, isn't
// listed, only the finished rows are.
void RegisterUiClasses() {
    // Dialogs and signs of waiting.
    engine::RegisterTypes<AboveMessages, CommonMarkedWords, DisConUILoading, HintBillboard,
                          MessagePlate, PromptController, PromptForm, PromptView, RoomBlackList,
                          UILoading, UITipsCtr, UITipsView, UniversalHnit>();
    engine::RegisterTypes<UIOptionController, UIOptionView>();
    // Widgets.
    engine::RegisterTypes<Attach, BackKey, ButtonSwitchSingle, ButtonSwitchTool,
                          ButtonTool::ButtonOverWrite, ColourPicker, HoldButton, LowerForKeyboard,
                          Meadow, ModifyTextBlur, PaintFingerController, PressElsewhere, RowsHeight,
                          ScreenPart, Spinner, UGUIDargEvent, UGUIEvenDrap, UIColorlessMask,
                          VantaClient::ColorPickClick>();
    // Rows for settings.
    engine::RegisterTypes<ButtonAttr, ColorAttr, DECAttrCreater, EnumAttr, FloatAttr,
                          RangeFloatAttr, TitleAttr, ToggleAttr>();
    // Emoji, and fields that take them.
    engine::RegisterTypes<DTEmojiSelectItem, DTEmojiSelectItems, DTEmojiSelectList, EmojiField,
                          InputFieldClickEvent>();
    // The older types have a list of their own, which this call joins to the rest.
    RegisterOlderUiClasses();
}
