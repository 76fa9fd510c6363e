// LRSStartDaojishiplane: three, two, one: all seats are taken, and the game begins.
#pragma once

#include "games/framework/StepTimer.h"

class LRSStartDaojishiplane final : public Behaviour {
    DESCRIBED(LRSStartDaojishiplane)

    void StartGameDoajiShi();
    void CloseReadyTime();

protected:
    void Created() override;
    void Destroyed() override;

private:
    void Show(int index);

    Ref<Node> plane; // from the template
    List<Ref<Node>> daojishis;
    int Index = 0;
    StepTimer readygameTimer;
};
