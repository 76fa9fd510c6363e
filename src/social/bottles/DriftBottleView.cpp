/*
 * Puts buttons over the bottles on the shore and opens the page for reading or writing a letter.
 * Created makes one marker for each slot of the controller, and LateFrame matches them to the
 * slots every frame. It keeps no bottles of its own, so a new visit needs no message to the
 * markers.
 */
#include "social/bottles/DriftBottleView.h"

#include "components/icons/ScreenIcon.h"
#include "engine/controls/Button.h"
#include "social/bottles/DriftBottleController.h"
#include "ui/widgets/ScreenPart.h"

#include <algorithm>

DESCRIBE(DriftBottleView, brask::uikit::BaseView)
DESCRIBE(UIDriftBottle, Behaviour, FIELDS(Marker, Letters, Bottle, Reading, Writing),
         METHODS(WriteBack, HideAll))

constexpr Vector3 Neck{0, 0.4f, 0}; // of a bottle

static const DriftBottleController::Bottle& BottleAt(std::size_t slot) {
    return DriftBottleController::GetInstance()->Bottles()[slot];
}

void UIDriftBottle::Created() {
    for (std::size_t slot = 0; slot < DriftBottleController::Count; ++slot) {
        auto marker = slot == 0 ? Marker : Marker->Copy(Marker->Parent());
        // The handler keeps the slot and not the letter, which changes with each visit.
        marker->Find("BottleRead")
            ->Get<engine::Button>()
            ->clicked.Add({this, [=, this] { Read(BottleAt(slot).letter); }});
        marker->Find("BottleWrite")
            ->Get<engine::Button>()
            ->clicked.Add({this, [=, this] { Write(BottleAt(slot).letter); }});
        pics.push_back(marker);
    }
    HideAll();
}

void UIDriftBottle::LateFrame() {
    for (std::size_t slot = 0; slot < pics.size(); ++slot) {
        const auto& [thing, letter] = BottleAt(slot);
        // Both the model and the letter must have come, and no letter may be open.
        const bool isOffered =
            thing && letter && !Letters->IsSwitchedOn() && ScreenIcon::IsLayerShown();
        pics[slot]->SetActive(isOffered);
        if (!isOffered)
            continue;
        for (Node* button : pics[slot]->Children()) {
            // With a letter "BottleRead" shows, and without one the other button does, as false ==
            // false.
            button->SetActive(letter->HasLetter() == (button->Name() == "BottleRead"));
            button->Get<ScreenPart>()->Over(thing->Position() + Neck);
        }
    }
}

void UIDriftBottle::Read(const Shared<BottleData>& letter) {
    Letters->SetActive(true);
    Writing->ThisNode().SetActive(false);
    Reading->ThisNode().SetActive(true);
    Reading->Show(letter);
    // Asked after Show, which is what switches the photo beside on or off.
    Bottle->SetActive(!Reading->HasPhotoBeside()); // the photo beside the letter would half hide it
}
void UIDriftBottle::Write(const Shared<BottleData>& bottle) {
    Letters->SetActive(true);
    Reading->ThisNode().SetActive(false);
    Writing->ThisNode().SetActive(true);
    // Read may have hidden it for the previous letter.
    Bottle->SetActive(true);
    Writing->Show(bottle);
}
// The draft stays in the model, so closing loses no words.
void UIDriftBottle::HideAll() { Letters->SetActive(false); }
