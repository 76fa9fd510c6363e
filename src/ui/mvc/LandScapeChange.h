// LandScapeChange: turns the screen between portrait and landscape. The load mask lies over it until it
// has turned; then everybody hears GameCustomEvent::LandScapeChange with the new shape.
//
//   LandScapeChange::ScreenOrientation(true, {this, &DiceGame::Begin});
#pragma once

#include "core/timers/TimeManager.h"

class LandScapeChange {
public:
    static PerWorld<bool> isLandscape; // what was last asked for

    // `action` is called once the screen has turned, or at once when nothing is to be done. Another
    // turn meanwhile takes the place of this one: its action is called, not this.
    static void ScreenOrientation(bool isHorizontal, const Callback<>& action = {});

    // -- Waiting for the screen ------------------------------------------------------------------------
    static void UpdateLandScapeChange(const Callback<>& action);
    static void StartGameDoajiShi(const Callback<float>& update); // gets the rest of each second
    static void UpdateTime(float t);
    static void CloseReadyTime();

    // -- The host activity's own switch, which nothing here uses -----------------------------------------
    static void setScreenOrientation(bool orientation);
    static bool getScreenOrientation();

private:
    static void Complete();

    static PerWorld<Callback<>> callabck;
    static PerWorld<Shared<brask::InGameTimer>> readygameTimer;
};
