/*
 * Places one platform on the track and slides it from side to side by the song's time. Init works
 * out its place and speed from the level's entry and comes first; SetModel and SetStar add what
 * hangs on it. UpFun computes the place anew from the song's time instead of adding up steps, so
 * neither frame rate nor jumps of the song shift it.
 */
#include "games/runner/RunBallGround.h"

#include "engine/animation/Animator.h"
#include "games/runner/GM_EventName.h"
#include "games/runner/RunBallLevel.h"

namespace GMEditor {

DESCRIBE(RunBallGround, Behaviour)

void RunBallGround::Init(const Shared<MusicTLData>& entry, const RunBallLevel& level) {
    board = level.Number("borad_value", 4);
    // With a board of 0 Between would take a remainder by zero, which is no number.
    canMove = entry->canMove && board > 0;
    _moveSpeed = entry->moveSpeed / 10;
    // Lane 2.5 would be the middle one.
    from_ = entry->startRun == -1 ? 0 : board * (float(entry->startRun) - 2.5f) / 4;
    // An entry with startRun -1 lies at the origin whatever its time. Others lie as far along as
    // their moment: at 3 seconds and a thing_dis of 2, way is 6.
    float way = entry->startRun == -1 ? 0 : entry->frontTime * level.Number("thing_dis", 2);
    ThisNode().SetLocalPosition({from_, 0, way});
    ThisNode().SetLocalScale(Vector3(1, 1, 1) * entry->mistakeTime);
}

void RunBallGround::SetModel(const Ref<Node>& model) {
    ani = model ? model->GetBelow<engine::Animator>(Inactive::Include) : nullptr;
}

// Where it would be without the edges, folded back between them.
static float Between(float edge, float place) {
    // With an edge of 4 the way repeats every 16: place 5 gives 9, which is past 8, so the result
    // is 12 - 9 = 3, one unit back from the edge.
    float way = std::fmod(place + edge, 4 * edge);
    if (way < 0)
        way += 4 * edge;
    return way < 2 * edge ? way - edge : 3 * edge - way;
}

void RunBallGround::UpFun(float songTime) {
    if (!canMove)
        return;
    if (!since_)
        since_ = songTime;
    Vector3 place = ThisNode().LocalPosition();
    place.x = Between(board, from_ + _moveSpeed * (songTime - *since_));
    ThisNode().SetLocalPosition(place);
}

void RunBallGround::PlayPrefab() {
    constexpr int Music = 1; // a layer
    if (ani && ani->IsRunning() && ani->LayerCount() > Music)
        ani->Play("prefab", Music);
}
void RunBallGround::EndFun() {
    if (ani)
        ani->Play("hit");
}

void RunBallGround::GetStar() {
    if (!star || !star->IsSwitchedOn())
        return;
    star->SetActive(false);
    Watcher::Dispatch(GM_EventName::EffectShow, Ref<Node>(&ThisNode()), "tqmm_004", true);
}

} // namespace GMEditor
