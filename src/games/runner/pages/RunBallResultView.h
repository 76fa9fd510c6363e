// RunBallResultView: how a run ended, over its track: RunBallWinView at the end of the song, RunBallFailView after a
// fall. It shows this run's points at once, and the rest when the server has answered.
#pragma once

#include "core/events/Watcher.h"

namespace engine {
class Icon;
class Label;
class Picture;
} // namespace engine
class MusicGameWinData;
class RunBallScore;

class RunBallResultView : public Behaviour {
public:
    DESCRIBED(RunBallResultView)

    // -- Its buttons -----------------------------------------------------------------------------------------------------
    void DianZan(); // likes the song, or no longer
    void PinLunOpen();

protected:
    void Enabled() override; // another run has ended
    void Disabled() override;
    virtual const Event<Shared<MusicGameWinData>>& Comes() const = 0;
    virtual void SetData(const Shared<MusicGameWinData>& record);

private:
    void ShowScore(int score, bool isBest);
    void PinLunNumShow(const int& comments);
    void ShowLikes(bool likes);

    bool isLiked_ = false;

    // From the template.
    Ref<RunBallScore> ballScore;
    Ref<engine::Label> scoretxt, pinLunText;
    Ref<Node> tran_newProgress; // the best so far
    Ref<engine::Icon> likeIcon;
    Ref<Node> facts; // likes and comments, which the server knows
    Ref<Node> hud;   // of the run
};

class RunBallWinView final : public RunBallResultView {
    DESCRIBED(RunBallWinView)

    void PlayNewFun(); // the song that is suggested

protected:
    void Enabled() override;
    const Event<Shared<MusicGameWinData>>& Comes() const override;
    void SetData(const Shared<MusicGameWinData>& record) override;

private:
    void SetStar(int count);
    Routine AwaitNext();

    Text next_; // the song's id

    // From the template.
    List<Ref<Node>> Image_stars, stars; // here, and those that the run has earned
    Ref<engine::Picture> songIcon;
    Ref<engine::Label> nextName;
    Ref<Node> playNewBtn, chooseBtn; // one of them
};

class RunBallFailView final : public RunBallResultView {
    DESCRIBED(RunBallFailView)

protected:
    const Event<Shared<MusicGameWinData>>& Comes() const override;
};
