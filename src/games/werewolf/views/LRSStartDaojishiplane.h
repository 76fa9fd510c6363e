// LRSStartDaojishiplane: three, two, one: all seats are taken, and the game begins.
#pragma once

#include "games/framework/StepTimer.h"
#include "net/Begun.h"

class LRSStartDaojishiplane final : public Behaviour {
    DESCRIBED(LRSStartDaojishiplane)

    void StartGameDoajiShi(const Begun& since = Begun::JustNow());
    void CloseReadyTime();

protected:
    void Created() override;

private:
    void Show(int left);

    Ref<Node> plane; // from the template
    List<Ref<Node>> daojishis;
    StepTimer readygameTimer;
};
