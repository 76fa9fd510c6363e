/*
 * Moves the runner along the track from the song's time alone: forward place and height are worked
 * out anew each frame, and only the place to the side builds up, from the finger. Init has to come
 * first, then GameStart for the first hop, then UpdateFun once a frame. That steers, places the
 * node and lets DisFun judge every entry whose time has come; a landing leads to the next hop, to
 * Win or to a fall that ends in Die. RunBallMgr gives time, level and platforms and hears of
 * landings and the end, while points and effects go out through Watcher.
 */
#include "games/runner/RunPlayer.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"
#include "games/runner/RunBallGround.h"
#include "games/runner/RunBallMgr.h"

using engine::Pointers, GMEditor::RunBallGround, GMEditor::RunBallMgr;

DESCRIBE(RunPlayer, Behaviour)

void RunPlayer::SetAvatar(const Ref<Node>& avatar) {
    ani = avatar->GetBelow<engine::Animator>(Inactive::Include);
    // Without a graph of that name the animator keeps its own. Nothing is played here: Init starts
    // the idle clip, and only if the animator is there by then.
    if (auto graph = engine::FindAsset<engine::AnimatorGraph>("runball"); ani && graph)
        ani->SetGraph(*graph);
}

void RunPlayer::Init(const Ref<RunBallMgr>& mgr) {
    runBallMgr = mgr;
    const auto& level = *mgr->Level();
    board = level.Number("borad_value", 3);
    disZ = level.Number("thing_dis", 2);
    upHeight = level.Number("height_value", 1);
    shortTime = level.Number("shortTime", 1);
    prefectValue = level.Number("prefect_value", 0.1f);
    greatValue = level.Number("good_value", 0.6f);
    missValue = level.Number("miss_value", 1);
    hangmoveSpeed = level.Number("move_speed", 30);
    mMoveSpXMax = level.Number("moveMaxX_value", 0.8f);
    m_HuadongDist = level.Number("huadongDist_value", 400);
    m_Huadonglerp = level.Number("huadongLerp_value", 0.15f);

    // Entry 0 is only where one stands at the start; the first landing is on entry 1. So a level
    // needs at least two entries, or Hop would read past the end.
    indexData = 1;
    becomeDie = false;
    x_ = offestx = 0;
    finger_.reset();
    ThisNode().SetLocalPosition({});
    ThisNode().SetLocalAngles({});
    if (ani) {
        ani->speed = 1;
        ani->Play("idle");
        const int move = engine::ToInt(level.musicTLDatas[0]->actionName, 1);
        ani->SetFloat("runballstatusjump", float(std::max(move, 1))); // not the last run's
    }
}

void RunPlayer::GameStart() { Hop(); }

// -- A frame -----------------------------------------------------------------------------------------------------------

void RunPlayer::UpdateFun(const Finger& finger) {
    const float now = runBallMgr->SongTime();
    const float side = Steer(finger);
    x_ = std::clamp(x_ + side, -board, board);
    // The step is brought back to a sixtieth of a second, so the body turns alike at any frame
    // rate. The full 9 degrees are reached at 0.1 units a sixtieth. A frame without time would
    // divide by zero.
    const float turn = Clock::FrameTime() > 0 ? side / (Clock::FrameTime() * 60) : 0;
    ThisNode().SetLocalAngles({0, std::clamp(90 * turn, -9.f, 9.f), 0});
    ThisNode().SetLocalPosition({x_, Height(now), now * disZ});
    if (ani)
        ani->speed = 1 / length_; // a hop's clip takes a second

    const float end = runBallMgr->Level()->musicTLDatas.back()->frontTime;
    Watcher::Dispatch(GM_EventName::SetScoreValue, end > 0 ? now / end : 1);
    // Taken before DisFun moves indexData on, so it is the platform one is still heading for. Its
    // GetStar can be called in many frames while near and once more on landing, so it has to bear
    // repeats.
    auto ground = runBallMgr->Ground(int(indexData));
    constexpr float Reach = 1;
    if ((ground->ThisNode().Position() - ThisNode().Position()).Length() <= Reach)
        ground->GetStar();
    // Comes after the node was placed, because Win puts it down on the track and turns it round,
    // which must not be overwritten.
    DisFun();
    // The fall shows for a while before the run ends. With a height_ of 1 the curve passes -0.2
    // about 14% of a hop's length after the missed landing.
    if (becomeDie && Height(now) < -0.2f)
        Die();
}

void RunPlayer::Rest() {
    if (ani)
        ani->speed = 0;
}

// What a finger does in a sixtieth of a second counts the same on faster screens.
float RunPlayer::Steer(const Finger& finger) {
    const float steps = Clock::FrameTime() * 60;
    if (steps <= 0)
        return 0;
    const float place = Pointers::ToAxes(finger.position).x * 10;
    // A finger's first place is only remembered. Measured against the last finger's place it would
    // throw the runner to the side.
    if (finger.began || finger.pointer != std::exchange(finger_, finger.pointer)) {
        curMousePos = place;
        return 0;
    }
    const float slid = (place - std::exchange(curMousePos, place)) / steps;
    // Smoothing that doesn't depend on the frame rate: with 0.15, one step takes over 0.15 of the
    // difference, and a frame of two steps 1 - 0.85 * 0.85 = 0.2775, as two single frames would.
    const float share = 1 - std::pow(1 - std::clamp(m_Huadonglerp, 0.f, 1.f), steps);
    offestx += (std::clamp(slid, -m_HuadongDist, m_HuadongDist) - offestx) * share;
    return std::clamp(hangmoveSpeed * offestx / 60, -mMoveSpXMax, mMoveSpXMax) * steps;
}

// -- Hops --------------------------------------------------------------------------------------------------------------

// One hop leads to all that come at the same moment: who misses one of them falls out of it.
void RunPlayer::Hop() {
    const auto& entries = runBallMgr->Level()->musicTLDatas;
    const float from = indexData == 1 ? 0 : entries[indexData - 1]->frontTime;
    const float length = entries[indexData]->frontTime - from;
    // Entries at the same moment keep the running curve. It also keeps length_ above zero, by
    // which Height and UpdateFun divide.
    if (length <= 0)
        return;
    since_ = from;
    length_ = length;
    // Short hops are lower: with a shortTime of 1 and an upHeight of 1, a hop of 0.5 seconds gets
    // a height_ of 0.5.
    height_ = shortTime > 0 ? upHeight * std::min(length_ / shortTime, 1.f) : upHeight;
    if (ani)
        ani->Play("musicgame_runball");
}

// Up in a quarter of the time, to half of `height_`, and down in the rest; on and on for who misses.
float RunPlayer::Height(float songTime) const {
    // Zero at the peak, -0.25 at take-off and 0.75 at landing. Both ends give 0: 8 * 0.0625 = 0.5,
    // and 8 * 0.5625 / 9 = 0.5. Later values are negative, which is the fall.
    const float t = (songTime - since_) / length_ - 0.25f;
    return height_ * (0.5f - 8 * t * t / (t < 0 ? 1 : 9));
}

void RunPlayer::DisFun() {
    const auto& entries = runBallMgr->Level()->musicTLDatas;
    // A loop, since a long frame can pass several entries, and some share a moment. After a miss
    // indexData stays on the missed entry, where ReLife picks it up.
    while (!becomeDie && runBallMgr->SongTime() >= entries[indexData]->frontTime) {
        const bool isLast = indexData + 1 == entries.size();
        if (!OnGround(entries[indexData], isLast ? Entry() : entries[indexData + 1])) {
            becomeDie = true;
            return;
        }
        if (isLast)
            return Win();
        ++indexData;
        Hop();
    }
}

// -- Landing -----------------------------------------------------------------------------------------------------------

bool RunPlayer::OnGround(const Entry& entry, const Entry& next) {
    auto ground = runBallMgr->Ground(int(indexData));
    // mistakeTime serves as the platform's width here. With a width of 2 and the default shares,
    // 0.25 off the middle is Good and brings int(100 * 1 / 1.25) = 80 points.
    const float half = entry->mistakeTime / 2;
    const float off = std::abs(x_ - ground->ThisNode().LocalPosition().x);
    if (off > half * missValue)
        return false;

    const bool isPerfect = off <= half * prefectValue;
    const EScoreType grade = isPerfect                  ? EScoreType::Prefect
                             : off <= half * greatValue ? EScoreType::Good
                                                        : EScoreType::Miss;
    const int points = isPerfect ? 100 : int(100 * half / (half + off));
    if (off <= half * half * missValue)
        ShowLanding(ground, entry, !next);
    Watcher::Dispatch(GM_EventName::SetScore, points, grade);
    Watcher::Dispatch(GM_EventName::CameraShake, true);
    ground->GetStar();
    if (isPerfect && ground->HasStar())
        runBallMgr->GetStar();
    ground->EndFun();
    runBallMgr->Landed(int(indexData), isPerfect);

    // Chooses the clip for the hop that starts here, so it must be set before DisFun calls Hop. 0
    // counts as 1, and a short hop adds 2: action 2 becomes 4. An empty name leaves the last
    // choice.
    const int move = engine::ToInt(entry->actionName, 1);
    const bool isShort = next && next->frontTime - entry->frontTime < shortTime;
    if (ani && !entry->actionName.empty())
        ani->SetFloat("runballstatusjump", float((move == 0 ? 1 : move) + (isShort ? 2 : 0)));
    return true;
}

void RunPlayer::ShowLanding(const Ref<RunBallGround>& ground, const Entry& entry,
                            bool isLast) const {
    using GM = GM_EventName;
    Ref<Node> at(&ground->ThisNode());
    if (runBallMgr->IsColourful()) {
        Watcher::Dispatch(GM::EffectShow, at, runBallMgr->Level()->floorEffectTwo, true);
        Watcher::Dispatch(GM::EffectShow, at, runBallMgr->Level()->floorEffectThree, true);
        at->SetActive(isLast); // on that one they stay
    } else {
        Watcher::Dispatch(GM::EffectShow, at, std::string(entry->effectName), false);
    }
    Watcher::Dispatch(GM::RoadAniChange, true);
}

// -- The end -----------------------------------------------------------------------------------------------------------

void RunPlayer::Die() {
    Rest();
    runBallMgr->GameBadEnd();
}

void RunPlayer::Win() {
    const Vector3 place = ThisNode().LocalPosition();
    // The frame comes a little after the landing time, when Height is already below zero.
    ThisNode().SetLocalPosition({place.x, 0, place.z});
    ThisNode().SetLocalAngles({0, 180, 0}); // one sees who has done it
    if (ani) {
        ani->speed = 1;
        ani->CrossFadeFor(0.15f, "win");
    }
    runBallMgr->GameWinEnd();
}

void RunPlayer::ReLife() {
    auto ground = runBallMgr->Ground(int(indexData));
    ground->UpFun(GetRelifeTime()); // to where the platform has slid by then
    ground->GetStar();
    becomeDie = false;
    const Vector3 place = ground->ThisNode().LocalPosition();
    // indexData still names this entry, so DisFun judges it again; from the platform's middle that
    // landing succeeds. Emptying finger_ makes the next Steer return 0, so no old slide leads away
    // from it.
    x_ = place.x;
    offestx = 0;
    finger_.reset();
    ThisNode().SetLocalPosition(place);
    ThisNode().SetLocalAngles({});
}

float RunPlayer::GetRelifeTime() const {
    return runBallMgr->Level()->musicTLDatas[indexData]->frontTime;
}
