/*
 * Shows one thing of the bag in detail, with only the buttons that fit its state. SetData chooses
 * them by asking BagUse, and Use compares them with the state once more before it acts. For
 * presents BagMulUse takes over: its slider sets a number, the server is asked to use that many,
 * and afterwards the page closes and the bag is asked for anew.
 */
#include "inventory/bag/BagXiangQing.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "inventory/bag/BagUse.h"
#include "inventory/bag/BagView.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

#include <cmath>

DESCRIBE(BagMulUse, Behaviour, FIELDS(scrollbar, txt_nowNum, btn_sure),
         METHODS(OnValueChange, UseFun))
DESCRIBE(BagXiangQing, Behaviour,
         FIELDS(txt_name, txt_xq, txt_bottom_Num, Cell, rawImage_icon, btn_useBtn, btn_recocery,
                btn_place, bagMulUse),
         METHODS(Use, Place, Close))

void BagXiangQing::SetData(const Shared<BagList>& thing) {
    shown_ = thing;
    txt_name->SetText(engine::PeersText(Translated(thing->item_name)));
    txt_xq->SetText(engine::PeersText(Translated(thing->item_desc)));
    txt_bottom_Num->SetText("×" + ToText(thing->item_count));
    Cell->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(thing->item_id)));
    PictureLoader::Show(rawImage_icon, thing->item_icon, DownType::Texture);
    const bool isPresent = BagUse::IsPresent(*thing), isInUse = BagUse::IsInUse(*thing);
    // A present gets the slider and none of the three buttons, a thing in use only the one to put
    // it away. An unused vehicle can be both used and placed; what is for nothing has no button.
    const bool canUse = !isPresent && !isInUse && BagUse::IsForSomething(*thing);
    btn_useBtn->SetActive(canUse);
    btn_recocery->SetActive(!isPresent && isInUse);
    btn_place->SetActive(canUse && thing->bag_type == BagKind::Vehicle);
    bagMulUse->ThisNode().SetActive(isPresent);
    if (isPresent)
        bagMulUse->SetData(thing);
    ThisNode().SetActive(true);
}

void BagXiangQing::Use() {
    // The button tells what the user saw. If that no longer holds, the page is redrawn and the tap
    // does nothing more.
    if (btn_recocery->IsSwitchedOn() != BagUse::IsInUse(*shown_)) // it has ended by itself
        return SetData(shown_);
    Close();
    BagUse::Tap(shown_);
}
void BagXiangQing::Place() {
    auto vehicle = shown_; // a copy: closing ends this page
    UIBagCtr::GetInstance()->Close();
    // BagEnterView::SetData takes over here; it ignores the vehicle while the room hides the bag
    // button.
    Watcher::Dispatch(UIBagEnterCtr::bagEnterSetData, vehicle);
}
void BagXiangQing::Close() { ThisNode().SetActive(false); }

// -- Several at once -------------------------------------------------------------------------------------------------

void BagMulUse::SetData(const Shared<BagList>& thing) {
    bagList = thing;
    // At least 1 at the top, so the slider has some length even for a count of 0.
    scrollbar->SetRange(0, float(std::max(1, thing->item_count)));
    scrollbar->SetValueSilently(1);
    // Called by hand because the value was set silently; with 5 presents the label begins as "1 /
    // 5".
    OnValueChange(1);
}

// The label, the button and UseFun round alike, so the number sent is the one shown: 2.5 gives 3,
// and 0.4 gives 0, which switches the button off.
void BagMulUse::OnValueChange(float number) {
    txt_nowNum->SetText(Format("{0} / {1}", std::lround(number), bagList->item_count));
    btn_sure->SetInteractable(std::lround(number) > 0);
}

void BagMulUse::UseFun() {
    SharedCall::Ask(PROTOCOLS::bagUse,
                    {{"bag_id", bagList->bag_id}, {"use_num", std::lround(scrollbar->Value())}},
                    {this, &BagMulUse::OnUsed}, {this, &BagMulUse::OnRefused});
}

void BagMulUse::OnUsed(const Json&) {
    Toast("使用成功");
    ShowRest();
}
void BagMulUse::OnRefused(const Json& reply) {
    if (reply.IsNull()) // without an answer some may have been used
        return ShowRest();
    Toast("现在不能使用");
    // The detail page stays open here; only the list behind it is renewed.
    UIBagCtr::GetInstance()->Refresh();
}
// The count on the detail page is out of date by now, so the page closes instead of being redrawn.
void BagMulUse::ShowRest() {
    ThisNode().GetAbove<BagXiangQing>()->Close();
    ThisNode().GetAbove<BagView>()->Refresh();
}
