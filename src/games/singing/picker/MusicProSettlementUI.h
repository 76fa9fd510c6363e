// MusicProSettlementUI: how well the user sang a song. It closes by itself.
#pragma once

#include "games/framework/StepTimer.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class GradeSystemUi;

class MusicProSettlementUI final : public Behaviour {
    DESCRIBED(MusicProSettlementUI)

    struct Scores {
        int all = 0, average = 0;
    };
    void Enter(const Scores& scores, const GradeSystemUi& grades);
    static const char* AvaScore(int average); // the letter for it

private:
    void ShowLeft(const int& seconds);
    void Exit();

    Ref<engine::Picture> HeadIcon;
    Ref<engine::Label> TxtName, pfIcon, AllSorce;
    Ref<engine::Label> perfectText, greatText, goodText, missText, timeTxt;
    StepTimer timer_;
};
