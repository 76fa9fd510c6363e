// What SceneHomeGuideMain does at a content of its tasks.
#pragma once

#include "home/guide/SceneHomeGuideMain.h"

struct SceneHomeGuideMain::Step {
    using Act = void (SceneHomeGuideMain::*)();

    HomeTaskType task;
    int content;
    Act enter = nullptr;
    Act tapped = nullptr;                                   // when its message is tapped
    void (SceneHomeGuideMain::*done)(const Any&) = nullptr; // when the user has done it
    Act again = nullptr;        // when nothing comes of it; none: the content is left out
    bool isNeeded = false;      // what follows can't do without it
    const char* page = nullptr; // the page in which it is done, if that isn't the home's
};
