// LRSResultplane: a game of wolves is over, and all cards are open. Without a tap the next game begins by itself.
#pragma once

#include "games/framework/StepTimer.h"

namespace engine {
class Label;
}
class LRSResultUserItem;

class LRSResultplane final : public Behaviour {
    DESCRIBED(LRSResultplane)

    void SetAcitve(bool isshow, int state); // an LRSResultCtr::Outcome
    void BackClick();
    void NextClick();

protected:
    void Created() override;

private:
    void AddEverybody();
    void ShowTime(int left);
    void Hide();

    // From the template.
    Ref<Node> resultnode, hrtitle, lrtitle, nobody, hrgrid, lrgrid, won, lost;
    Ref<LRSResultUserItem> cellTemplate;
    Ref<engine::Label> daojishi, why;

    StepTimer readygameTimer;
};
