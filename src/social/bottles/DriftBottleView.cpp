#include "social/bottles/DriftBottleView.h"

#include "components/icons/ScreenIcon.h"
#include "engine/controls/Button.h"
#include "player/CameraController.h"
#include "social/bottles/DriftBottleController.h"
#include "util/ConstantUtils.h"

DESCRIBE(DriftBottleView, brask::uikit::BaseView)
DESCRIBE(UIDriftBottle, Behaviour, FIELDS(Marker, Letters, Reading, Writing),
         METHODS(WriteBack, HideAll))

static const DriftBottleController::Bottle& BottleAt(std::size_t slot) {
    return DriftBottleController::GetInstance()->Bottles()[slot];
}

void UIDriftBottle::Created() {
    for (std::size_t slot = 0; slot < DriftBottleController::Count; ++slot) {
        auto marker = slot == 0 ? Marker : Marker->Copy(Marker->Parent());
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

// The camera has its place by then.
void UIDriftBottle::LateFrame() {
    constexpr Vector3 Neck{0, 0.4f, 0};
    auto camera = CameraController::GetInstance()->GetCamera();
    for (std::size_t slot = 0; slot < pics.size(); ++slot) {
        const auto& [thing, letter] = BottleAt(slot);
        bool isSeen =
            thing && letter && camera && ConstantUtils::IsInView(thing->Position() + Neck, camera);
        pics[slot]->SetActive(isSeen && !Letters->IsSwitchedOn());
        if (!isSeen)
            continue;
        auto read = pics[slot]->Find("BottleRead"), write = pics[slot]->Find("BottleWrite");
        Vector2 place = ConstantUtils::CalWorldPositionToLocalRect(
            pics[slot]->Parent(), thing->Position() + Neck, camera);
        pics[slot]->SetLocalPosition({place.x, place.y, 0});
        read->SetActive(letter->HasLetter() && ScreenIcon::MayShow(*read));
        write->SetActive(!letter->HasLetter() && ScreenIcon::MayShow(*write));
    }
}

void UIDriftBottle::Read(const Shared<BottleData>& letter) {
    Letters->SetActive(true);
    Writing->ThisNode().SetActive(false);
    Reading->ThisNode().SetActive(true);
    Reading->Show(letter);
}
void UIDriftBottle::Write(const Shared<BottleData>& bottle) {
    Letters->SetActive(true);
    Reading->ThisNode().SetActive(false);
    Writing->ThisNode().SetActive(true);
    Writing->Show(bottle);
}
void UIDriftBottle::HideAll() { Letters->SetActive(false); }
