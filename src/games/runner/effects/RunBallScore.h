// RunBallScore: the points of a run, what the last landing was worth, and how far the way is done.
#pragma once

#include "games/runner/GM_EventName.h"

namespace engine {
class Label;
class Progress;
} // namespace engine

class RunBallScore final : public Behaviour {
    DESCRIBED(RunBallScore)

    int GetScore() const { return score; }

protected:
    void Created() override;

private:
    void Listen();
    void InitScore();
    void SetScore(const int& points, const EScoreType& grade);
    void ScoreBarChangeValue(const float& part);
    void ShowHit(int points, EScoreType grade);
    Routine HideHit();

    int score = 0;
    int doubleTimes = 0; // perfect landings in a row, after the first
    EScoreType eScoreType = EScoreType::None;
    Routine hides_;

    // From the template.
    Ref<engine::Label> totalTxt, scoreTxt;
    Ref<Node> hit; // what comes up at a landing: `scoreTxt` and one of these
    Ref<Node> prefect, good, miss;
    Ref<engine::Label> prefectDoubleTxt; // "x3"
    Ref<engine::Progress> scoreBar;
};
