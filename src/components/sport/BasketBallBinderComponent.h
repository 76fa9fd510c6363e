// BasketBallBinderComponent: a hoop to play at. The user gets a ball, dribbles with the joystick, holds the button to
// aim and lets go to throw: a bar that swings up and down says how well. The others see all of it. With a time limit,
// the points go into the ranking of the place.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "components/sport/BallRig.h"
#include "core/util/Latest.h"

class Player;
class RoleBase;
struct SharedBy;
namespace engine {
class Slider;
}
namespace Protos {
struct BasketBallInput;
struct BasketballTarget;
} // namespace Protos

ENUM(BallEventSet, none, idle, walk, sure, error, xuli) // what the avatar does with the ball

namespace ObjComponentConfig {

class BasketBallSaveData final : public ComponentData {
    DESCRIBED(BasketBallSaveData)

    // Where a ball goes, from the hoop, and what shows when it gets there.
    Vector3 targetPoint3fen, targetPoint2fen;
    Text effectName3f, effectDesc3f, effectName2f, effectDesc2f;
    Vector3 uiSliderPos, uiSliderRot, uiSliderSca = Vector3::One; // the bar
    bool istimeLimit = false;
    int timeLimit = 1; // seconds
};

} // namespace ObjComponentConfig

class BasketBallBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::BasketBallSaveData> {
    DESCRIBED(BasketBallBinderComponent)

    static void Share(); // hears what the others do

    void InitComplete() override;
    void Play() override;
    void Stop() override;
    void EnterClickTriggerExit() override;

    // -- The user ------------------------------------------------------------------------------------------------
    void SetInput(float x, float y);
    void JumpEnter(); // aims
    void JumpExit();  // throws
    void SceneQuit() { Stop(); }
    void BallCGFunction(); // events of the clips: the ball leaves the hands
    void BallCWFunction();
    void BallCGEndFunction(); // the hands get the next ball
    void BallCWEndFunction() { BallCGEndFunction(); }

    // When a ball gets there; with points if it was the user's.
    void PlayEffect(std::optional<int> points, const std::string& effect, Vector3 targePoint);

    int throwBasketBallCount = 0;   // points so far in this round
    Callback<> throwBasketcallback; // when there are more

protected:
    void Created() override;
    void PerFrame() override;
    void Disabled() override { EndRound(); }

private:
    void ListenToClips(bool on);
    void StartClock();
    void OnTimeOver();
    void EndRound();
    void ShowBar();
    void LookAtBar() const;
    void FindFloor(const RoleBase& avatar);
    void StopDisplay(bool iscontinue);
    bool Dribbles() const;
    void Dribble(); // as the stick says
    void ChangeClip(BallEventSet state);
    void Tell(); // what the user does with the ball
    void Walk();
    void ShowBalls() const;
    bool IsThrowing() const; // until the ball leaves the hands
    void SwingBar();
    float BarValue() const;
    void Throw(const BallRig& rig, float value, Vector3 target, std::optional<int> points,
               const std::string& effect);

    static void OnInput(const Protos::BasketBallInput& message, const SharedBy& by);
    static void OnTarget(const Protos::BasketballTarget& message, const SharedBy& by);
    static Ref<BasketBallBinderComponent> Find(const std::string& guid);

    Latest round_{this};
    BallRig rig_;
    float heightY = 0;                                 // of the ground
    BallEventSet CurrentBallEnum = BallEventSet::none; // of the user, during a round
    Vector2 stick_;

    Ref<engine::Slider> refreshSliderBall;
    Vector3 bar_;     // where it is
    float swung_ = 0; // for so many seconds in this round
};
