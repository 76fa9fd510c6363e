/*
 * Spreads a list of looks over a ring of boards, turns the ring with a finger and fades it.
 * SetPaiShow deals out the looks; a drag only turns mPaiZiTran, so each look stays on its board
 * meanwhile. PerFrame measures the drag and RotateFun starts the turn, while LateFrame hides the
 * boards that face away. Created has to gather the boards before InitSelect can fill them.
 */
#include "avatar/create/stage/SceneRoleSelect.h"

#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "engine/input/Pointers.h"
#include "engine/ui/CanvasGroup.h"

#include <cmath>

DESCRIBE(SceneRoleSelect, Behaviour, FIELDS(mPaiZiTran, mPaiZiAngle, mPaiZiAngleTime, dist))

void SceneRoleSelect::Created() {
    for (const auto& board : mPaiZiTran->GetAllBelow<SceneRolePaiZi>(Inactive::Include))
        mPaiZi.push_back(board);
}

void SceneRoleSelect::InitSelect(const List<Look>& list, const Callback<Look>& action) {
    mUserMouldDataList = list;
    mCallAction = action;
    mPaiZiIndex = 0;
    SetPaiShow(0);
}

void SceneRoleSelect::SetPaiShow(int index) {
    const int count = int(mUserMouldDataList.size());
    if (count == 0)
        return;
    // In C++ the remainder of a negative number is negative, hence the added count: with 5 looks,
    // one step back from 0 gives (-1 + 5) % 5 = 4.
    mPaiZiIndex = ((mPaiZiIndex + index) % count + count) % count;
    // Board 0 gets the look after mPaiZiIndex. With 5 looks and index 4 that is look 0, and if
    // there are more boards than looks, looks repeat.
    for (int i = 0; i < int(mPaiZi.size()); ++i)
        mPaiZi[i]->InitCont(SceneRoleSelectType::SelectRole,
                            mUserMouldDataList[(mPaiZiIndex + i + 1) % count], mCallAction);
}

// -- Turning ---------------------------------------------------------------------------------------------------

void SceneRoleSelect::PerFrame() {
    auto stage = SceneRoleSceneCont::GetInstance();
    const auto fingers = engine::Pointers::Down();
    if (!stage || stage->MSceneRoleSelectType() != SceneRoleSelectType::SelectRole ||
        fingers.empty())
        return;
    const auto& finger = fingers.front();
    const bool isOther = std::exchange(finger_, finger.pointer) != finger.pointer;
    if (finger.began || isOther) // another finger begins from where it is
        mMouseDown = finger.position;
    const float way = finger.position.x - mMouseDown.x;
    if (std::abs(way) <= dist)
        return;
    // Measuring starts afresh here, so one long drag can ask for several turns, one for each
    // further stretch beyond dist.
    mMouseDown = finger.position;
    RotateFun(way > 0 ? -1 : 1);
}

void SceneRoleSelect::RotateFun(int direction) {
    // A second turn the same way waits for the first to end; one the other way takes over at once.
    if (t1.IsRunning() && direction == mCurRotateIndex)
        return;
    t1.Kill();
    mCurRotateIndex = direction;
    // Counts from the angle aimed at, not the one reached. With steps of 20, a turn to 20 that is
    // reversed midway ends at exactly 0.
    yaw_ += mPaiZiAngle * float(direction);
    t1 = engine::TurnLocalTo(mPaiZiTran, Quaternion::FromAngles({0, yaw_, 0}), mPaiZiAngleTime);
}

// Those behind would be seen through the ones in front.
void SceneRoleSelect::LateFrame() {
    // A dot product above 0.3 means that a board faces within about 72 degrees of this node's
    // forward direction.
    for (const auto& board : mPaiZi)
        board->ThisNode().SetActive(
            Vector3::Dot(board->ThisNode().Forward(), ThisNode().Forward()) > 0.3f);
}

// -- Coming and going --------------------------------------------------------------------------------------------

void SceneRoleSelect::SetColorOne(float a) {
    for (const auto& board : mPaiZi)
        board->ThisNode().GetOrAdd<engine::CanvasGroup>()->SetAlpha(a);
}

void SceneRoleSelect::SetAllColorA(float s, float e, float time) {
    // An old fade must not go on, or its end could turn off a ring that has just been brought
    // back.
    fade_.Kill();
    SetColorOne(s);
    mPaiZiTran->SetActive(true);
    auto end = [=, this] {
        SetColorOne(e);
        // Only a fade that ends at exactly 1 leaves the ring on.
        mPaiZiTran->SetActive(e == 1);
    };
    if (time <= 0)
        return end();
    fade_ = engine::StartTween(Ref(this), time,
                               [=, this](float t) { SetColorOne(engine::Mix(s, e, t)); });
    fade_.SetEase(engine::Ease::Linear).OnComplete({this, end});
}
