#include "social/bottles/DriftBottleView.h"

#include "components/icons/BesideFace.h"
#include "components/icons/ScreenIcon.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "social/bottles/DriftBottleController.h"
#include "util/ConstantUtils.h"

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

// The camera has its place by then. Of buttons that would lie over each other only the nearest shows.
void UIDriftBottle::LateFrame() {
    auto camera = CameraController::GetInstance()->GetCamera();
    std::vector<std::pair<float, std::size_t>> seen;
    for (std::size_t slot = 0; slot < pics.size(); ++slot) {
        const auto& [thing, letter] = BottleAt(slot);
        const bool isSeen = thing && letter && camera && !Letters->IsSwitchedOn() &&
                            ConstantUtils::IsInView(thing->Position() + Neck, camera);
        pics[slot]->SetActive(isSeen);
        if (isSeen)
            seen.push_back({(thing->Position() - camera->ThisNode().Position()).Length(), slot});
    }
    std::ranges::sort(seen);
    std::vector<engine::Rect> taken;
    for (const auto& [distance, slot] : seen)
        ShowMarker(slot, taken);
}

void UIDriftBottle::ShowMarker(std::size_t slot, std::vector<engine::Rect>& taken) {
    const auto& [thing, letter] = BottleAt(slot);
    auto& marker = *pics[slot];
    auto read = marker.Find("BottleRead"), write = marker.Find("BottleWrite");
    (letter->HasLetter() ? write : read)->SetActive(false);
    auto button = letter->HasLetter() ? read : write;
    const Vector2 size = button->Rectangle().Size();
    const Vector2 over = ConstantUtils::CalWorldPositionToLocalRect(
        marker.Parent(), thing->Position() + Neck, CameraController::GetInstance()->GetCamera());
    const bool isHeld = button->Get<engine::Button>()->IsHeld(); // it stays under the finger
    const Vector2 place = isHeld ? Vector2(marker.LocalPosition())
                                 : BesideFace(marker, size.x, BesideButtons(marker, size, 0, over));
    marker.SetLocalPosition({place.x, place.y, 0});
    const engine::Rect area{place.x - size.x / 2, place.y, size.x, size.y};
    const bool isFree = isHeld || std::ranges::none_of(taken, [&](const engine::Rect& nearer) {
                            return nearer.Overlaps(area);
                        });
    button->SetActive(isFree && ScreenIcon::MayShow(*button));
    constexpr float Apart = 48; // else they are a wall of words
    if (isFree)
        taken.push_back(area.Grown(Apart));
}

void UIDriftBottle::Read(const Shared<BottleData>& letter) {
    Letters->SetActive(true);
    Writing->ThisNode().SetActive(false);
    Reading->ThisNode().SetActive(true);
    Reading->Show(letter);
    Bottle->SetActive(!Reading->HasPhotoBeside()); // which would half hide it
}
void UIDriftBottle::Write(const Shared<BottleData>& bottle) {
    Letters->SetActive(true);
    Reading->ThisNode().SetActive(false);
    Writing->ThisNode().SetActive(true);
    Bottle->SetActive(true);
    Writing->Show(bottle);
}
void UIDriftBottle::HideAll() { Letters->SetActive(false); }
