// ActivityButtons: what the right thumb does in the water, with a rod, fireworks or a ball, on a seat or with
// somebody else. What is used there shows and hides the buttons by events of MessageTypes, and hears of taps
// in the same way.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/stack/RoomButtons.h"

class HoldButton;
namespace engine {
class Label;
class TimeRing;
} // namespace engine
namespace ObjComponentConfig {
class BasketBallSaveData;
}

class ActivityButtons final : public Behaviour {
    DESCRIBED(ActivityButtons)

    // -- For the template ------------------------------------------------------------------------------------
    void Throw();
    void Reel();
    void PutRodAway();
    void ThrowFirework();
    void QuitFireworks();
    void SwitchCamera();
    void GetUp();
    void CancelTogether();

protected:
    void Created() override;
    void Destroyed() override;
    void Disabled() override;

private:
    void Listen(bool on);

    void ShowSwimming(bool show);
    void ShowThrowing(bool show) { fishThrowPoleUI->SetActive(show); }
    void ShowReeling(bool show);
    void ShowRodExit(bool show) { fishPickUpExitUI->SetActive(show); }
    void ShowBite(bool bites);
    void ShowFireworks(bool show);
    void CloseFireworks();
    void StartCountDown(int seconds);
    Routine CountDown(int seconds);
    void EndCountDown();
    void LetWalk();
    void ShowBasketball(bool show, const Shared<ObjComponentConfig::BasketBallSaveData>& data);
    void ShowCamera(bool show);
    void ShowSeatExit(bool show);
    void ShowCancel(bool show, int id);
    void ShowShooting(bool show);
    void ShowFootball(const Any& plays);

    Ref<Node> mVehicleOtherPlane;
    Ref<Node> swimBtns, fishThrowPoleUI, fishCollectPoleUI, fishPickUpExitUI;
    Ref<Node> fireworkThrow, fireworkQuit, fireworkCountDown, gameBasketball, gameCamera;
    Ref<Node> actionExitUI, closeUniversal_but, shootUI;
    Ref<Node> reelIn, biteHint;
    Ref<engine::TimeRing> biteLeft;
    Ref<engine::Label> secondsLeft;
    Ref<HoldButton> Up, Down, throwBall, fire;

    RoomButtons swims_, reels_, ball_, sits_;
    engine::Tween tweenFish;
    Routine countDown_;
    bool IsFireworkCountDown = false;
    bool holdsUser_ = false; // who can't walk yet
    bool isClickcamera = false;
    int m_CloseUniversalClickId = -1;
};
