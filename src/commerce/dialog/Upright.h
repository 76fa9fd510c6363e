// Upright: for a page that stands upright over whatever shows: the screen turns for it, and back when it is closed.
//
//   upright_.Begin({this, &CartController::Open}), upright_.End(closed);
#pragma once

#include "core/world/Visit.h"
#include "ui/mvc/LandScapeChange.h"

class Upright {
public:
    void Begin(const Callback<>& open) {
        wasWide_ |= *LandScapeChange::isLandscape;
        LandScapeChange::ScreenOrientation(false, Visit::Then(open));
    }
    void End(const Callback<>& closed = {}) {
        if (std::exchange(wasWide_, false))
            LandScapeChange::ScreenOrientation(true, closed);
        else
            closed();
    }
    void Forget() { wasWide_ = false; } // a room comes, which turns it as it likes

private:
    bool wasWide_ = false;
};
