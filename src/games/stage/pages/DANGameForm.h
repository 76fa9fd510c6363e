// DANGameForm: the page over a stage of a match: stick and jump, time, points, and what happens to the user. Its panels:
// DanRaceView (who is across, or still in), DanWatcherView (whom one watches afterwards), DanStageEventView (the word for
// what just happened) and DanStageSettelment (how the stage ended).
#pragma once

#include "core/module/MoxForm.h"
#include "games/module/GameTypes.h"

namespace FPSGame {
class FPSInputView;
}
class DanRaceView;
class DanStageEventView;
class DanStageSettelment;
class DanWatcherView;
class SpriteCountTime;
namespace engine {
class Label;
class SoundSource;
} // namespace engine

class DANGameForm final : public MoxForm {
    DESCRIBED(DANGameForm)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void OnClickBack(); // asks, and leaves the match

protected:
    void Listen(bool on) override;

private:
    void OnMoxGameState(const Mox_HL::GameState& state, const Any&);
    void OnGamePlaying();
    void OnGameCountTime(const int& count);
    void OnPlayingTime(const int& seconds);
    void OnUpdataTeamScore(const int& red, const int& blue);
    void OnStageCross();
    void OnStageOut();
    void OnStageOver();
    void Watch(); // the others
    void MTR_MoveStateFun(const int& lookBack);
    void MTR_PlaySoundFun(const std::string& name);
    void ShowSticks(bool show);

    // From the template.
    Ref<Node> viewinput, jumpBtn, counttimepan, gameprogress, Score, dots, dot, Ours, Theirs,
        MuTouRen;
    Ref<engine::Label> counttext, redscoretex, bluescoretex, stagename;
    Ref<SpriteCountTime> countTimepan;
    Ref<DanRaceView> raceview;
    Ref<DanWatcherView> watcherview;
    Ref<DanStageEventView> stageeventview;
    Ref<DanStageSettelment> stagesettment;
    Ref<engine::SoundSource> mMuTouRenSource;
    Ref<FPSGame::FPSInputView> gun;
};
