// SceneHomeNewGuideConfig: what the guide to furnishing one's home says and shows, task by task. SceneHomeGuideMain leads
// through it.
#pragma once

#include "home/guide/HometaskContent.h"

namespace Mox_SceneHome {

ENUM(HomeTaskType, delte, wall, floor, placefuration, movefuration, applyscene, talk,
     checkcomponent)

struct HomeTask {
    HomeTaskType tasktype;
    std::vector<HometaskContent> contents;
};

class SceneHomeNewGuideConfig {
public:
    static const std::vector<HomeTask>& tasks();
};

} // namespace Mox_SceneHome
