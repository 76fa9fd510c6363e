/*
 * Moves and zooms the plaza's camera by touch, sorts taps into single and double ones, and gives
 * models to the people who come near. Each frame reads the fingers first, then counts down the
 * wait for a second tap, then loads at most one model. Where a tap leads depends on the person's
 * Click flag: without it the card opens, with it the tap is counted and ends in onClick or
 * onLengthClick.
 */
#include "social/plaza/CameraPersonUI.h"

#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "util/ConstantUtils.h"

DESCRIBE(CameraPersonUI, Behaviour)

using engine::Pointers;

Ref<CameraPersonUI> CameraPersonUI::Instance() {
    auto root = Node::FindInWorld("UGUI");
    auto camera = root ? root->Find("QbCamera") : nullptr;
    return camera ? camera->Get<CameraPersonUI>() : nullptr;
}

void CameraPersonUI::PerFrame() {
    Pan();
    Zoom();
    TakeTap();
    CountTaps(Clock::FrameTime());
    if (mayLackModels_)
        LoadNext();
}

void CameraPersonUI::Pan() {
    constexpr float Pace = 0.0025f; // metres a pixel
    auto down = Pointers::Down();
    bool isAlone = down.size() == 1 && !ConstantUtils::IsPitchOnUI();
    // The position is noted even while the camera may not move, and forgotten once there isn't
    // exactly one finger. So the view doesn't jump when moving is allowed again or when one of two
    // fingers goes.
    auto before = std::exchange(finger_, isAlone ? std::optional(down[0].position) : std::nullopt);
    if (!isAlone || !before || !*isCameraMove || down[0].began)
        return;
    Vector2 way = down[0].position - *before;
    if (way == Vector2())
        return;
    // Only the turn around the vertical axis is used. With the camera's tilt of 30 degrees in it,
    // a drag would change its height as well.
    Vector3 ahead = Quaternion::FromAngles({0, CameraRotate.y, 0}) * Vector3::Forward;
    // The ground follows the finger: 100 pixels upwards move the camera back by 0.25 metres.
    ThisNode().SetPosition(ThisNode().Position() - ahead * (way.y * Pace) +
                           Vector3::Right * (way.x * Pace));
    MovePosition();
}

void CameraPersonUI::Zoom() {
    auto down = Pointers::Down();
    bool areTwo = down.size() == 2 && *isCameraMove && !ConstantUtils::IsPitchOnUI();
    // 0 stands for no pair of fingers. The first frame of a pinch therefore has nothing to compare
    // with and only notes the distance.
    float apart = areTwo ? (down[0].position - down[1].position).Length() : 0;
    float before = std::exchange(apart_, apart);
    if (apart > 0 && before > 0) {
        auto camera = Get<engine::Camera>();
        // Fingers going from 200 to 300 pixels apart turn a size of 4.2 into 2.8, which shows less
        // of the plaza and so brings it closer.
        camera->size = std::clamp(camera->size * before / apart, 2.0f, 7.0f);
    }
}

void CameraPersonUI::MovePosition() { mayLackModels_ = true; }

// One in each frame, since whoever has many friends would wait for all of them at once.
void CameraPersonUI::LoadNext() {
    Vector3 centre = ThisNode().Position() + CameraPositonOffoset;
    // A true from LoadModel ends the search for this frame, and the next frame starts it again.
    // Once nobody gives true the flag goes off, and the search rests until MovePosition.
    for (const auto& person : Node::FindBehaviours<PersonUserInfoItem>())
        if (PersonUserInfoItem::LoadModel(
                (person->ThisNode().Position() - centre).Length() < distanceLoadAi, person))
            return;
    mayLackModels_ = false;
}

// -- Taps ------------------------------------------------------------------------------------------------------------

// By one finger that came alone, in whichever frame it went again.
void CameraPersonUI::TakeTap() {
    constexpr float Still = 5; // pixels
    // Lifted fingers are counted with those still down, so a touch that begins and ends within one
    // frame is still seen.
    const auto& lifted = Pointers::Lifted();
    auto fingers = Pointers::Down();
    fingers.insert(fingers.end(), lifted.begin(), lifted.end());
    // A second finger spoils the tap for good: the start is gone, and only a new touch sets it
    // again.
    if (fingers.size() > 1)
        mousStart.reset();
    else if (!fingers.empty() && fingers[0].began)
        mousStart =
            ConstantUtils::IsPitchOnUI() ? std::nullopt : std::optional(fingers[0].position);
    if (lifted.empty())
        return;
    auto start = std::exchange(mousStart, std::nullopt);
    // A finger that went more than 5 pixels was moving the camera, and one that ends over the UI
    // wasn't meant for the plaza.
    if (start && (lifted[0].position - *start).Length() <= Still && !ConstantUtils::IsPitchOnUI())
        Tap(lifted[0].position);
}

void CameraPersonUI::Tap(Vector2 pixel) {
    auto camera = Get<engine::Camera>();
    auto hit = camera ? engine::Physics::CastRay(camera->ScreenToRay(pixel)) : std::nullopt;
    auto person = hit ? hit->collider->ThisNode().GetAbove<PersonUserInfoItem>() : nullptr;
    if (!person)
        return;
    // With no card open for this person there is no double tap to wait for, so the card opens at
    // once and taps still waiting are dropped.
    if (!person->Click) {
        clickGames.clear();
        clicktimer.reset();
        return person->ClickImageCard();
    }
    constexpr float Window = 0.5f;
    // The time runs from the first tap; a second one doesn't extend it.
    if (!clicktimer)
        clicktimer = Window;
    clickGames.push_back(person);
}

void CameraPersonUI::CountTaps(float time) {
    if (!clicktimer)
        return;
    *clicktimer -= time;
    // Two taps end the wait at once, while a single one is acted on only after the half second has
    // run out.
    if (*clicktimer >= 0 && clickGames.size() < 2)
        return;
    clicktimer.reset();
    auto tapped = std::exchange(clickGames, {});
    if (tapped.empty() || !tapped[0] || !tapped[0]->Click) // the card may be closed by now
        return;
    // Two taps count as a double tap only on the same person; on two different people they do
    // nothing.
    if (tapped.size() == 1)
        tapped[0]->onClick();
    else if (tapped[0] == tapped[1])
        tapped[0]->onLengthClick();
}
