// SugarLaserController: the lasers of a course. They stand still until its first stage begins.
#pragma once

#include "core/Singleton.h"

class SugarGameMap;

class SugarLaserController final : public CSingletion<SugarLaserController> {
    DESCRIBED(SugarLaserController)

    void Init(const SugarGameMap& map);
    void StopAllLaser();

    List<Ref<Node>> mLasers;
    bool inActive = false; // the course has some
};
