/*
 * Runs a level from the first touch to the reported result by moving between three states: Wait
 * until a finger has moved sideways, Run while the level is played, None after a fall or a win.
 * PerFrame finds the finger that steers and hands it to the state. In Run the song steps first,
 * and platforms, runner, camera, road and background follow in that order. A fall offers another
 * life for a short time, and the loss is reported when that has run out.
 */
#include "games/runner/RunBallMgr.h"

#include "core/events/Hearing.h"
#include "engine/controls/TimeRing.h"
#include "engine/data/Encode.h"
#include "engine/gfx/Graphics.h"
#include "engine/input/Pointers.h"
#include "games/runner/RoadColorChange.h"
#include "games/runner/RunBallColours.h"
#include "games/runner/RunBallGameList.h"
#include "games/runner/RunBallGround.h"
#include "games/runner/RunBallProxy.h"
#include "games/runner/RunPlayer.h"
#include "games/runner/backgrounds/MG_Bg_Mgr.h"
#include "games/runner/effects/RunBallScore.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/BaseView.h"
#include "ui/stack/UIManager.h"

namespace GMEditor {

DESCRIBE(RunBallMgr, Behaviour,
         FIELDS(track, waitView, startView, gameAgainView, gameNextView, failView, relifeImage,
                stars, ballScore),
         METHODS(BackFun, GameReStartFun, GameRelifeFun))

using engine::Graphics, engine::Pointers;
using GM = GM_EventName;

void RunBallMgr::Listen() {
    Hearing hears(this);
    hears(GM::ReadData, &RunBallMgr::LoadByGameId);
    hears(GM::CameraShake, &RunBallMgr::ShakeFun);
    hears(GM::ChangeCameraColor, &RunBallMgr::ChangeColor);
    hears(GM::EffectShow, &RunBallMgr::EffectShow);
}

void RunBallMgr::Created() {
    *_instance = this;
    Listen();
    relifeImage->ended.Add({this, &RunBallMgr::ReLifeOver});
    ShowOnly(waitView);
}

void RunBallMgr::Destroyed() {
    Clear();
    camera_.GiveBack();
}

void RunBallMgr::ShowOnly(const Ref<Node>& cover) {
    for (const auto& one : {waitView, startView, gameAgainView, gameNextView, failView})
        if (one)
            one->SetActive(one == cover);
}

// -- A frame -----------------------------------------------------------------------------------------------------------

void RunBallMgr::PerFrame() {
    // Asked in each state, as a finger can only begin to steer in the frame in which it comes
    // down.
    const Finger finger = HeldFinger();
    if (gM_Type == GM_Type::Wait && loadThingesNum == 0 && runPlayer)
        Wait(finger);
    else if (gM_Type == GM_Type::Run)
        Run(finger);
}

// A question may lie over the track, such as a friend's invitation.
bool RunBallMgr::IsCovered() const {
    // The middle of the screen stands for the whole; finding nothing there counts as covered too.
    auto at = Pointers::At(Vector2(float(Graphics::Width()), float(Graphics::Height())) / 2);
    return !at || !at->IsUnder(ThisNode());
}

RunBallMgr::Finger RunBallMgr::HeldFinger() {
    if (!steering_.empty() && IsCovered())
        steering_.clear(); // the runner waits until a finger comes down anew
    Finger held;
    for (const auto& finger : Pointers::Down()) {
        if (finger.began) {
            auto at = Pointers::At(finger.position);
            // Lifted fingers stay in steering_, so a new touch under the same pointer first loses
            // the old right to steer.
            steering_.erase(finger.pointer);
            if (at && (at == track || at->IsUnder(*startView)))
                steering_.insert(finger.pointer);
        }
        // The first finger that steers wins; another one takes over when it lifts.
        if (!held && steering_.contains(finger.pointer))
            held = finger;
    }
    return held;
}

void RunBallMgr::Wait(const Finger& finger) {
    // Sideways moves add up while the finger is down: 0.4, 0.3 and 0.4 make 1.1 and start the run.
    // Lifting it in between starts again from 0.
    moveX = !finger ? 0 : moveX + Pointers::Axes().x;
    if (std::abs(moveX) >= 1)
        GameStart();
}

void RunBallMgr::GameStart() {
    moveX = 0;
    gM_Type = GM_Type::Run;
    run_.Next();
    // The run doesn't wait for the token, which Report sends along at the end. A restart calls
    // Next again and drops a token still on its way.
    auto keep = [this](const std::string& token) { game_token = token; };
    RunBallProxy::MusicGameStart(now_game_id, run_.IfWanted(keep));
    runPlayer->GameStart();
}

void RunBallMgr::Run(const Finger& finger) {
    // Without a finger the state stays Run while song and runner rest, so the next touch goes on
    // at once, without the sideways move that Wait asks for.
    if (!finger) {
        song_.Pause();
        runPlayer->Rest();
        return ShowOnly(startView);
    }
    ShowOnly({});
    song_.Play();
    song_.Step();
    constexpr std::size_t Ahead = 7; // platforms that one sees
    for (auto i = std::size_t(ahead_); i < std::min(ahead_ + Ahead, grounds_.size()); ++i) {
        grounds_[i]->ThisNode().SetActive(true);
        grounds_[i]->UpFun(SongTime());
    }
    if (colourful_ > 0 && !IsColourful())
        ColorInit();
    runPlayer->UpdateFun(*finger);
    const Vector3 place = runPlayer->ThisNode().Position();
    camera_.Follow(place, IsColourful());
    if (roadColorChange)
        roadColorChange->UpdateFun(place.z, SongTime());
    if (mG_Bg_Mgr)
        mG_Bg_Mgr->UpdateFun(SongTime());
}

void RunBallMgr::Landed(int entry, bool isPerfect) {
    // Platforms up to this one drop out of the loop in Run and no longer slide.
    ahead_ = entry + 1;
    if (isPerfect)
        for (auto i = std::size_t(ahead_); i < grounds_.size(); ++i)
            grounds_[i]->PlayPrefab();
}

void RunBallMgr::GetStar() {
    auto hidden =
        std::ranges::find_if(stars, [](const auto& star) { return !star->IsSwitchedOn(); });
    // Once all stars on the page are lit, another one changes nothing.
    if (hidden != stars.end())
        (*hidden)->SetActive(true);
}

// -- Fallen ------------------------------------------------------------------------------------------------------------

constexpr float Offered = 200 / 60.f; // seconds

void RunBallMgr::GameBadEnd() {
    gM_Type = GM_Type::None;
    song_.Pause();
    camera_.Shake(false);
    ShowOnly(gameAgainView);
    relifeImage->RunOutInGame(Offered);
}

void RunBallMgr::Rest() {
    steering_.clear();
    relifeImage->Stop();
}
void RunBallMgr::GoOn() {
    // The countdown starts anew with its full time, but only if the offer is open.
    if (gameAgainView->IsSwitchedOn())
        relifeImage->RunOutInGame(Offered);
}

void RunBallMgr::ReLifeOver() {
    if (!gameAgainView->IsSwitchedOn())
        return;
    ShowOnly(failView);
    Report(false);
}

bool RunBallMgr::IsOver() const {
    // None also holds while another life is offered, so an open offer is ruled out.
    return gM_Type == GM_Type::None && !gameAgainView->IsSwitchedOn();
}

void RunBallMgr::GameRelifeFun() {
    if (!gameAgainView->IsSwitchedOn())
        return;
    relifeImage->Stop();
    gM_Type = GM_Type::Run;
    // Song and runner go back first, then the camera jumps, as Follow would glide sideways to the
    // new place.
    song_.Jump(runPlayer->GetRelifeTime());
    runPlayer->ReLife();
    camera_.Jump(runPlayer->ThisNode().Position());
    ShowOnly(startView);
}

// -- The end -----------------------------------------------------------------------------------------------------------

void RunBallMgr::GameWinEnd() {
    gM_Type = GM_Type::None;
    song_.Pause();
    camera_.Shake(false);
    ColorInit();
    ShowOnly(gameNextView);
    Report(true);
}

// The page shows the result at once; what the server knows of it comes later, if at all.
void RunBallMgr::Report(bool isWon) {
    LeaveQuestion::GameIsOver();
    auto isShown = [](const auto& star) { return star->IsSwitchedOn(); };
    // Stars count only for a win, the score also for a loss.
    const Json result =
        Json::Object({{"pass", isWon ? 1 : 0},
                      {"pass_star", isWon ? std::ranges::count_if(stars, isShown) : 0},
                      {"pass_score", ballScore->GetScore()}});
    // A restart in the meantime calls Next on run_, and the late answer is dropped.
    auto show = run_.IfWanted([isWon](const Shared<MusicGameWinData>& end) {
        Watcher::Dispatch(isWon ? GM::RunBallWinSetData : GM::RunBallFailSetData, end);
    });
    RunBallProxy::MusicGameEnd(now_game_id, game_token, engine::ToBase64(result.Write()), show,
                               [] { Toast("成绩没有保存"); });
}

void RunBallMgr::GameReStartFun() {
    if (loadThingesNum == 0 && runPlayer)
        EndFun();
}

void RunBallMgr::BackFun() {
    brask::uikit::UIManager::Inst()->CloseView(uIRunBallView);
    SendMessage(GameCustomEvent::Open_RunBallStartWithoutData);
}

// -- Other colours -----------------------------------------------------------------------------------------------------

void RunBallMgr::ChangeColor() {
    constexpr float Seconds = 10;
    // colourful_ is the song's time at which the colours end, or 0 when they are off. At 20
    // seconds it becomes 30; another call at 25 only moves it to 35, as the look is already there.
    if (std::exchange(colourful_, SongTime() + Seconds) > 0)
        return;
    colours_->Show(level_->Word("lvJing", "dark times"));
    TailInit(level_->loadMatericalTwo);
    // Made once, then switched on and off; it hangs on the road and goes along with it.
    if (!fastRuneffectObj && roadColorChange)
        fastRuneffectObj = GetPrefab("tqmm_fengsu", &roadColorChange->ThisNode());
    if (fastRuneffectObj)
        fastRuneffectObj->SetActive(true);
}

void RunBallMgr::ColorInit() {
    // Callers needn't ask whether the colours are on: while they are off, nothing happens here.
    if (std::exchange(colourful_, 0) <= 0)
        return;
    colours_->Hide();
    TailInit(level_->loadMatericalOne);
    if (fastRuneffectObj)
        fastRuneffectObj->SetActive(false);
}

} // namespace GMEditor
