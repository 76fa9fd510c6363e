/*
 * Keeps the points of a run and shows each landing, driven by three events: one resets, one adds a
 * landing, one moves the progress bar. A landing updates the streak and the total first, because
 * the popup reads the streak. The popup hides itself after a second unless another landing renews
 * it.
 */
#include "games/runner/effects/RunBallScore.h"

#include "core/events/Hearing.h"
#include "engine/controls/Progress.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"

DESCRIBE(RunBallScore, Behaviour,
         FIELDS(totalTxt, scoreTxt, hit, prefect, good, miss, prefectDoubleTxt, scoreBar))

constexpr int Streak = 10; // that changes the colours of the world

void RunBallScore::Created() {
    Listen();
    InitScore();
}

void RunBallScore::Listen() {
    Hearing hears(this);
    hears(GM_EventName::InitScore, &RunBallScore::InitScore);
    hears(GM_EventName::SetScore, &RunBallScore::SetScore);
    hears(GM_EventName::SetScoreValue, &RunBallScore::ScoreBarChangeValue);
}

void RunBallScore::InitScore() {
    score = doubleTimes = 0;
    eScoreType = EScoreType::None;
    totalTxt->SetText("0");
    scoreBar->SetValueAtOnce(0);
    StopRoutine(hides_);
    hit->SetActive(false);
}

void RunBallScore::SetScore(const int& points, const EScoreType& grade) {
    // Compares with the grade of the landing before, so it must come before eScoreType is
    // overwritten.
    bool goesOn = grade == EScoreType::Prefect && eScoreType == EScoreType::Prefect;
    doubleTimes = goesOn ? doubleTimes + 1 : 0;
    eScoreType = grade;
    score += points;
    totalTxt->SetText(ToText(score));
    ShowHit(points, grade);
    // The first perfect landing counts 0, so three in a row give 2 and the label says x3. Ten is
    // reached at the eleventh, and each further perfect one sends the event again.
    if (doubleTimes >= Streak)
        Watcher::Dispatch(GM_EventName::ChangeCameraColor);
}

void RunBallScore::ShowHit(int points, EScoreType grade) {
    prefect->SetActive(grade == EScoreType::Prefect);
    good->SetActive(grade == EScoreType::Good);
    miss->SetActive(grade == EScoreType::Miss);
    scoreTxt->SetText("+" + ToText(points));
    prefectDoubleTxt->ThisNode().SetActive(doubleTimes > 0);
    prefectDoubleTxt->SetText("x" + ToText(doubleTimes + 1));
    hit->SetActive(true);
    // The last landing's tween may still be running and would fight with the new start at 0.6.
    engine::KillTweens(hit);
    hit->SetLocalScale(Vector3::One * 0.6f);
    engine::ScaleTo(hit, Vector3::One, 0.24f, engine::Ease::OutBack);
    // Restarts the second: otherwise a landing 0.7 seconds after another would vanish 0.3 seconds
    // later.
    StopRoutine(hides_);
    hides_ = StartRoutine(HideHit());
}
Routine RunBallScore::HideHit() {
    co_await Seconds(1);
    hit->SetActive(false);
}

void RunBallScore::ScoreBarChangeValue(const float& part) {
    scoreBar->SetValueAtOnce(std::min(part, 1.f));
}
