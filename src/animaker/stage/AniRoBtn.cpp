/*
 * Pressing enlarges the button and sets a flag, on which PerFrame repeats the action; letting go
 * or being disabled undoes both.
 */
#include "animaker/stage/AniRoBtn.h"

DESCRIBE(AniRoBtn, AniBtn)

void AniRoBtn::Created() {
    PointerDown = {this, &AniRoBtn::PressDown};
    PointerUp = {this, &AniRoBtn::PressUp};
}

void AniRoBtn::PressDown() {
    ThisNode().SetLocalScale(Vector3::One * 1.5f);
    isPointDown = true;
}

void AniRoBtn::PressUp() {
    ThisNode().SetLocalScale(Vector3::One);
    isPointDown = false;
}

void AniRoBtn::PerFrame() {
    if (isPointDown)
        longPress();
}
