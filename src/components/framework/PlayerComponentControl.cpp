/*
 * Remembers the last joystick offsets and hands them to one component in each Loop while active is
 * set. Offsets are also stored while it is inactive, so the first active Loop uses the latest
 * ones.
 */
#include "components/framework/PlayerComponentControl.h"

#include "components/framework/GameObjComponent.h"
#include "core/events/MessageTypes.h"

DESCRIBE(PlayerComponentControl, Object)

PlayerComponentControl::PlayerComponentControl(const Ref<GameObjComponent>& component)
    : mcomponent(component) {
    Watcher::On(MessageTypes::movehandle, {this, &PlayerComponentControl::OnPlayerMove});
}

void PlayerComponentControl::OnPlayerMove(float offestx, float offesty) {
    curoffestx = offestx;
    curoffesty = offesty;
}

void PlayerComponentControl::Loop() {
    if (active && mcomponent)
        mcomponent->ControlPlayerMove(curoffestx, curoffesty);
}

void PlayerComponentControl::Clear() {
    // Takes off the same object and method that the constructor put on.
    Watcher::Off(MessageTypes::movehandle, {this, &PlayerComponentControl::OnPlayerMove});
}
