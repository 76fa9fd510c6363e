/*
 * Opens the booth's panel when the user stands at a booth and taps one of its keyboards. OnPlaced
 * puts the component on the booth's trigger node, and the contact handlers keep isEnter. PerFrame
 * then follows one finger from Press, which shows the key down, to Release, which opens the panel.
 */
#include "games/singing/booth/DJMeshUIMono.h"

#include "components/framework/SceneElement.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "games/singing/DJFuncController.h"
#include "games/singing/booth/DJFuncMono.h"
#include "player/CameraInputTouch.h"
#include "player/PlayerController.h"
#include "scene/document/ElementData.h"

DESCRIBE(DJMeshUIMono, Behaviour)

void DJMeshUIMono::OnPlaced(SceneElement& element) {
    constexpr const char* booth = "3_7_2";
    auto place = element.elementData && element.elementData->DecObjectSelect() == booth
                     ? element.ThisNode().Find("trigger")
                     : nullptr;
    if (!place)
        return;
    place->GetOrAdd<DJMeshUIMono>();
    // Asking for the sounds now gives them time to load before anybody opens the pads.
    if (auto controller = DJFuncController::Instance)
        controller->LoadMusicEffectData();
}

static bool IsUser(const Ref<engine::Collider>& other) {
    auto user = OwnPlayer();
    // Others can touch the trigger too; only a collider under the user's own node counts.
    return user && other->ThisNode().IsUnder(user->ThisNode());
}
void DJMeshUIMono::OnTriggerEnter(const Ref<engine::Collider>& other) { isEnter |= IsUser(other); }
void DJMeshUIMono::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (IsUser(other))
        isEnter = false;
}

void DJMeshUIMono::PerFrame() {
    const auto fingers = engine::Pointers::Down(); // a thumb may be on the room's stick
    // Only the finger that pressed can end the press, whichever others are still down. This comes
    // before the test of isEnter, so a press is finished even if the user has left the trigger
    // meanwhile.
    if (pressed_ &&
        std::ranges::none_of(fingers, [&](const auto& one) { return one.pointer == finger_; }))
        return Release();
    if (!isEnter || pressed_ || DJFuncMono::IsOpen())
        return;
    for (const auto& finger : fingers)
        if (finger.began && !pressed_)
            Press(finger);
}

static void ShowPressed(const Ref<Node>& keyboard, bool isPressed) {
    keyboard->Find("buttom1")->SetActive(!isPressed);
    keyboard->Find("buttom2")->SetActive(isPressed);
}

void DJMeshUIMono::Press(const engine::Pointers::Finger& finger) {
    constexpr float far = 100;
    auto camera = engine::Camera::Main();
    if (!camera || !CameraInputTouch::IsWorldAt(finger.position))
        return;
    auto hit = engine::Physics::CastRay(camera->ScreenToRay(finger.position), far,
                                        engine::Layers::Mask({"AIPlayer"}));
    if (!hit || !hit->collider->ThisNode().Name().starts_with("DJkeyboard"))
        return;
    pressed_ = &hit->collider->ThisNode();
    finger_ = finger.pointer;
    ShowPressed(pressed_, true);
}

void DJMeshUIMono::Release() {
    auto keyboard = std::exchange(pressed_, nullptr);
    ShowPressed(keyboard, false);
    // The message goes first because DJFuncMono sets Instance when it is created, which may happen
    // only as its view opens.
    SendMessage(GameCustomEvent::DJFuncView_Open);
    if (auto panel = DJFuncMono::Instance)
        panel->Open(keyboard->Name() == "DJkeyboard2" ? DJFuncMono::Part::Pads
                                                      : DJFuncMono::Part::Effects);
}
