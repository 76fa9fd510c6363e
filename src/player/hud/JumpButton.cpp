/*
 * Turns a press or release of either button into jump messages, and chooses in each frame which of
 * the two shows, by what else is switched on in the row.
 */
#include "player/hud/JumpButton.h"

#include "core/events/MessageTypes.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/widgets/HoldButton.h"

#include <algorithm>

DESCRIBE(JumpButton, Behaviour, FIELDS(Large, Small))

void JumpButton::Created() {
    for (const auto& button : {Large, Small})
        button->held.Add({&JumpButton::Hold});
}

void JumpButton::Hold(bool isHeld) {
    if (!isHeld)
        return Watcher::Dispatch(MessageTypes::jumphandleExit);
    Watcher::Dispatch(MessageTypes::jumphandle);
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("inscene_click_jump", Json::Object());
    Watcher::Dispatch(MessageTypes::jumphandleEnter);
}

void JumpButton::LateFrame() {
    const auto& row = ThisNode().Parent()->Children();
    // Only what follows this node counts: in a row of A, this, B, the button gets small for B but
    // not for A.
    bool isAlone = std::none_of(std::ranges::find(row, &ThisNode()) + 1, row.end(),
                                [](const Node* other) { return other->IsSwitchedOn(); });
    Large->ThisNode().SetActive(isAlone);
    Small->ThisNode().SetActive(!isAlone);
}
