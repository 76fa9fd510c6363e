/*
 * Slides a sheet in for one suit and passes the user's choice to UICharacterController. Show keeps
 * the suit and its toggle; a choice takes the suit out, acts on it and hides the sheet, and Hide
 * puts the toggle off.
 */
#include "avatar/editor/DingzhiActionPanel.h"

#include "avatar/editor/ElementListData.h"
#include "avatar/editor/UICharacterController.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(DingzhiActionPanel, Behaviour, FIELDS(Bg), METHODS(ChangeCloth, DeleteCloth, Hide))

void DingzhiActionPanel::Slide(float from, float to) {
    // A slide that still runs would set the same position as the new one.
    slide_.Kill();
    slide_ = engine::StartTween(this, 0.2f, [=, this](float part) {
        Bg->Rectangle().SetAnchoredPosition({0, engine::Mix(from, to, part)});
    });
}

void DingzhiActionPanel::Show(const Shared<ElementListData>& suit,
                              const Ref<engine::Toggle>& toggle) {
    elementdata = suit;
    selectToggle = toggle;
    ThisNode().SetActive(true);
    Slide(-Bg->Rectangle().Height(), 0);
}

void DingzhiActionPanel::Hide() {
    Slide(0, -Bg->Rectangle().Height());
    // The node stays active until the sheet is down, or the slide wouldn't be seen.
    slide_.OnComplete({this, [this] { ThisNode().SetActive(false); }});
    if (auto toggle = std::exchange(selectToggle, nullptr))
        toggle->SetOn(false);
}

// Once, however fast somebody taps.
void DingzhiActionPanel::ChangeCloth() {
    // The suit is taken out first, so a second tap while the sheet slides away finds none.
    if (auto suit = std::exchange(elementdata, nullptr))
        UICharacterController::GetInstance()->ChangeDingzhiCloth(suit), Hide();
}
void DingzhiActionPanel::DeleteCloth() {
    if (auto suit = std::exchange(elementdata, nullptr))
        UICharacterController::GetInstance()->DeleteDingzhiCloth(suit), Hide();
}
