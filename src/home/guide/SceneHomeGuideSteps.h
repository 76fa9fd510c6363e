// What SceneHomeGuideMain does at a content of its tasks.
#pragma once

#include "home/guide/SceneHomeGuideMain.h"

struct SceneHomeGuideMain::Step {
    using Act = void (SceneHomeGuideMain::*)();

    HomeTaskType task;
    int content;
    Act enter = nullptr;
    Act tapped = nullptr;                                   // its message
    void (SceneHomeGuideMain::*done)(const Any&) = nullptr; // what it asks for
    Act again = nullptr;        // when nothing comes of it; none: it is left out
    bool isNeeded = false;      // for what follows
    const char* page = nullptr; // in which the user does it, below that of the home
};
