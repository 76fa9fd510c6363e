// HometaskContent: one step of a task of the guide that shows how to furnish a home.
#pragma once

#include "engine/math/Vector.h"

namespace Mox_SceneHome {

struct HometaskContent {
    explicit HometaskContent(int index) : contentindex(index) {}

    int contentindex;
    std::string message;           // "": none
    bool messageclickclose = true; // a tap closes it
    engine::Vector2 messageoffest;
    bool showmask = true;
    bool maskclick = false;    // a tap on the mask counts
    bool selecttarget = false; // it waits until the user chooses the thing
};

} // namespace Mox_SceneHome
