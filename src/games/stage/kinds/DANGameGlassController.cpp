/*
 * Makes a pane give way, once. The user's step comes in through the two trigger methods and
 * somebody else's through SetGlassDestory(false); both start the same Drop, but only the user's is
 * told to the others. Drop then runs by itself through the times that InitCont has read.
 */
#include "games/stage/kinds/DANGameGlassController.h"

#include "components/framework/ShowParts.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Tween.h"
#include "games/stage/DANGameStage.h"
#include "games/stage/kinds/DANGameGlassManager.h"
#include "player/FreeView.h"

#include <algorithm>

DESCRIBE(DANGameGlassController, GameObjComponent)

void DANGameGlassController::InitCont(const std::string& keyvalue, const std::string& args) {
    mKeyValue = keyvalue;
    const auto numbers = engine::Split(args, "|");
    float* const values[] = {&mResetTime, &mDownDist, &mDownTime, &mStayTime, &mUpTime};
    // Values are read in order, and those left out keep their defaults: "3|0.4" sets only
    // mResetTime and mDownDist.
    for (std::size_t i = 0; i < std::size(values) && i < numbers.size(); ++i)
        *values[i] = engine::ToFloat(numbers[i], *values[i]);
    Init();
}

void DANGameGlassController::SetGlassDestory(bool ismain) {
    if (mIsDestory || (ismain && !Mox_HL::DANGameStage::IsAlive()))
        return;
    // Set before the routine starts, so that further steps neither start a second one nor send a
    // second message.
    mIsDestory = true;
    StartRoutine(Drop());
    if (ismain)
        DANGameGlassManager::EStageCellDropNotify(mKeyValue);
}

// Their middle may be over the gap that another pane has left, where nothing feels this one.
void DANGameGlassController::LoopTriggerGObj(const Ref<Node>& user, const Ref<Collider>&, Vector3) {
    constexpr float Knees = 0.5f, Below = 0.1f;
    // With a mDownDist of 0.2 the ray is 0.8 long and ends 0.3 below the user's position. A hit
    // means that something else still carries them; only a miss breaks this pane.
    const float reach = Knees + Below + std::max(mDownDist, 0.f); // one that sinks is still there
    auto body = mIsDestory ? nullptr : user->Get<engine::CharacterController>();
    if (body && body->IsGrounded() &&
        !engine::Physics::CastRay(user->Position() + Vector3::Up * Knees, Vector3::Down, reach,
                                  Surroundings(), engine::Triggers::Skip))
        SetGlassDestory(true);
}

Routine DANGameGlassController::Drop() {
    // Both ends are fixed before anything moves, so the pane rises to exactly where it was. With
    // the defaults it is down at 0.3 seconds, white until 1.0, and then gone.
    const Vector3 up = ThisNode().LocalPosition(), down = up - Vector3{0, mDownDist, 0};
    engine::MoveLocalTo(&ThisNode(), down, mDownTime);
    co_await Seconds(mDownTime);
    SetMaterial(true);
    co_await Seconds(mStayTime);
    engine::MoveLocalTo(&ThisNode(), up, mUpTime);
    co_await Seconds(mUpTime);
    ShowParts(ThisNode(), false); // whoever stands on it falls
    // Only after hiding, so that nobody sees the old look come back.
    SetMaterial(false);
    if (mResetTime <= 0)
        co_return;
    co_await Seconds(mResetTime);
    ShowParts(ThisNode(), true);
}

void DANGameGlassController::SetMaterial(bool isWhite) {
    if (!isWhite)
        return std::exchange(own_, {}).PutBack();
    // Notes what the renderers wear before they turn white; PutBack needs it.
    own_ = engine::WornMaterials(ThisNode().GetAllBelow<engine::Renderer>(Inactive::Include));
    static PerWorld<Ref<engine::Material>> white; // for all panes
    if (!*white) {
        *white = Create<engine::Material>("unlit");
        (*white)->SetColour("_BaseColor", Colour::White);
    }
    for (const auto& part : own_.Renderers())
        part->SetAllMaterials(*white);
}
