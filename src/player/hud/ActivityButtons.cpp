/*
 * Shows the buttons that belong to what the user is doing, such as swimming, fishing or fireworks,
 * and turns presses into messages. What to show comes in through the messages of Listen; most
 * presses only go out again through Watcher, and the activity itself answers them. Some activities
 * also hold buttons of the room, each with a holder of its own. Only the fireworks keep a course
 * of time here: a countdown that outlives putting them away, and that takes the steering from the
 * user for a while.
 */
#include "player/hud/ActivityButtons.h"

#include "chat/heads/VoiceUISet.h"
#include "components/framework/ComponentClass.h"
#include "components/seats/SeatComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/TimeRing.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Label.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/hud/JumpButton.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/HoldButton.h"

DESCRIBE(ActivityButtons, Behaviour,
         FIELDS(mVehicleOtherPlane, swimBtns, fishThrowPoleUI, fishCollectPoleUI, fishPickUpExitUI,
                fireworkThrow, fireworkQuit, fireworkCountDown, gameBasketball, gameCamera,
                actionExitUI, closeUniversal_but, shootUI, secondsLeft, reelIn, biteHint, biteLeft,
                Up, Down, throwBall, fire),
         METHODS(Throw, Reel, PutRodAway, ThrowFirework, QuitFireworks, SwitchCamera, GetUp,
                 CancelTogether))

using M = MessageTypes;

void ActivityButtons::Created() {
    Up->held.Add({[](bool isHeld) { Watcher::Dispatch(M::swimUp, isHeld); }});
    Down->held.Add({[](bool isHeld) { Watcher::Dispatch(M::swimDown, isHeld); }});
    // ToyGunController hears this as FireClick: true while the button is held, false when it is
    // let go.
    fire->held.Add({[](bool isHeld) { Watcher::Dispatch(M::FireDown, isHeld); }});
    throwBall->held.Add({&JumpButton::Hold}); // the game listens to the jump button
    Listen(true);
}
void ActivityButtons::Destroyed() { Listen(false); }
// The page may go while the countdown still holds the user, who could not walk then.
void ActivityButtons::Disabled() { LetWalk(); }

void ActivityButtons::Listen(bool on) {
    // The same list serves for adding and removing, so a message entered here is also given up in
    // Destroyed.
    Hearing change(this, on);
    change(M::showswing, &ActivityButtons::ShowSwimming);
    change(M::fishThrowPoleUI, &ActivityButtons::ShowThrowing);
    change(M::fishCollectPoleUI, &ActivityButtons::ShowReeling);
    change(M::fishPickUpExitUI, &ActivityButtons::ShowRodExit);
    change(M::FishedEffect, &ActivityButtons::ShowBite);
    change(M::FireworkOnSet, &ActivityButtons::ShowFireworks);
    change(M::FireworkOnClickQuit, &ActivityButtons::CloseFireworks);
    change(M::FireworkShowCountDown, &ActivityButtons::StartCountDown);
    change(M::basketballShowUi, &ActivityButtons::ShowBasketball);
    change(M::cameraRefershUiGameShow, &ActivityButtons::ShowCamera);
    change(M::actionExitUIGameShow, &ActivityButtons::ShowSeatExit);
    change(M::closeUniversal_but, &ActivityButtons::ShowCancel);
    change(M::showsShootUI, &ActivityButtons::ShowShooting);
    change(M::PlayerFootballUI, &ActivityButtons::ShowFootball);
}

// -- In the water ------------------------------------------------------------------------------------------------

void ActivityButtons::ShowSwimming(bool show) {
    if (show)
        Watcher::Dispatch(M::OnClickExitProp); // swimming needs both hands
    swimBtns->SetActive(show);
    // swims_ is apart from reels_, ball_ and sits_, though several of them name Jump: the end of
    // swimming gives up only its own hold.
    swims_.HoldIf(show, RoomButtons::Bag | RoomButtons::Moves | RoomButtons::Jump);
}

// -- Fishing -------------------------------------------------------------------------------------------------------

void ActivityButtons::ShowReeling(bool show) {
    fishCollectPoleUI->SetActive(show);
    // Clears a bite left from the last time, at the start as well as at the end, so that reeling
    // begins with no hint and no moving button.
    ShowBite(false);
    // The way out is the opposite of reeling: the rod cannot be put away by this button while the
    // line is being reeled in.
    fishPickUpExitUI->SetActive(!show);
    reels_.HoldIf(show, RoomButtons::Stick | RoomButtons::Jump | RoomButtons::Record |
                            RoomButtons::Moves);
}
void ActivityButtons::ShowBite(bool bites) {
    constexpr float Lasts = 3;
    biteLeft->ThisNode().SetActive(bites);
    biteHint->SetActive(bites);
    if (!bites) {
        tweenFish.Kill();
        // The tween may be killed anywhere between 1 and 1.15, so the size has to be put back by
        // hand.
        reelIn->SetLocalScale({1, 1, 1});
    } else if (!tweenFish.IsRunning()) {
        biteLeft->RunOutInGame(Lasts);
        // With -1 it goes back and forth without end; only ShowBite(false) stops it here, not the
        // end of the ring.
        tweenFish =
            ScaleTo(reelIn, {1.15f, 1.15f, 1}, 0.3f).SetLoops(-1, engine::TweenLoop::BackAndForth);
    }
    VoiceUISet::FishEffect(OwnId(), bites);
}

void ActivityButtons::Throw() { Watcher::Dispatch(M::fishThrowPoleClick); }
void ActivityButtons::Reel() { Watcher::Dispatch(M::fishCollectPoleClick); }
void ActivityButtons::PutRodAway() { Watcher::Dispatch(M::fishPickUpExitController); }

// -- Fireworks -----------------------------------------------------------------------------------------------------

// The countdown goes on while it is put away: otherwise taking another one from the bag would avoid it.
void ActivityButtons::ShowFireworks(bool show) {
    // Each call gives the steering back, so taking or putting away fireworks during the countdown
    // lets the user walk.
    LetWalk();
    // The throw button and the countdown take turns. Put away during a countdown, all three vanish
    // but the flag stays; taken out again, the countdown shows and not the throw button.
    fireworkThrow->SetActive(show && !IsFireworkCountDown);
    fireworkCountDown->SetActive(show && IsFireworkCountDown);
    fireworkQuit->SetActive(show);
}
void ActivityButtons::CloseFireworks() { ShowFireworks(false); }

void ActivityButtons::StartCountDown(int seconds) {
    // Has to come first: it ends an older countdown, so that two routines never write the same
    // label. After the next lines it would clear the new flag and let the user walk.
    EndCountDown();
    // holdsUser_ records that this countdown took the steering, and LetWalk gives back nothing
    // without it.
    IsFireworkCountDown = holdsUser_ = true;
    PlayerController::GetInstance()->IsContorl = false;
    fireworkThrow->SetActive(false);
    fireworkCountDown->SetActive(true);
    countDown_ = StartRoutine(engine::Resting(CountDown(seconds)));
}
Routine ActivityButtons::CountDown(int seconds) {
    constexpr int WalksAgain = 3;
    // With 10 seconds the label goes from 10 to 1. The user walks again when it shows 3, after 7
    // seconds, and the throw button comes back after 10. With 0 the loop is skipped and the
    // countdown ends directly.
    for (int left = seconds; left > 0; --left) {
        secondsLeft->SetText(ToText(left));
        // A countdown of 3 or less has no early release: with 3, left is not below seconds, and
        // with 2 it is never 3. The user is then held until EndCountDown, which reaches LetWalk
        // through ShowFireworks.
        if (left == WalksAgain && left < seconds)
            LetWalk();
        co_await Seconds(1);
    }
    EndCountDown();
}
void ActivityButtons::LetWalk() { // only once, as something else may hold the user by the end
    if (std::exchange(holdsUser_, false))
        PlayerController::GetInstance()->IsContorl = true;
}
void ActivityButtons::EndCountDown() {
    // Does nothing when no countdown runs, so StartCountDown may call it each time. The flag is
    // cleared before ShowFireworks reads it, or the countdown would show again in place of the
    // throw button.
    if (!std::exchange(IsFireworkCountDown, false))
        return;
    StopRoutine(countDown_);
    // The quit button is on just while fireworks are out, so its state tells whether to show the
    // throw button. Those put away in the meantime stay hidden.
    ShowFireworks(fireworkQuit->IsSwitchedOn());
}

void ActivityButtons::ThrowFirework() { Watcher::Dispatch(M::FireworkThrowClick); }
void ActivityButtons::QuitFireworks() { Watcher::Dispatch(M::FireworkOnQuit); }

// -- Games and things of the room ------------------------------------------------------------------------------------

void ActivityButtons::ShowBasketball(bool show,
                                     const Shared<ObjComponentConfig::BasketBallSaveData>&) {
    ball_.HoldIf(show, RoomButtons::Jump);
    gameBasketball->SetActive(show);
}
void ActivityButtons::ShowFootball(const Any& plays) {
    // An empty value is no answer at all and changes nothing; it does not mean false.
    if (!plays)
        return;
    bool isOn = plays.As<bool>();
    mVehicleOtherPlane->SetActive(!isOn);
    SendMessage(isOn ? GameCustomEvent::OPEN_CREATE_BAG_VIEW
                     : GameCustomEvent::ClOSE_CREATE_BAG_VIEW);
}

void ActivityButtons::ShowCamera(bool show) {
    // Set against show so that the first press after showing sends true, the next one false, and
    // so on. Showing the button again starts this afresh.
    isClickcamera = !show;
    gameCamera->SetActive(show);
}
void ActivityButtons::SwitchCamera() {
    isClickcamera = !isClickcamera;
    Watcher::Dispatch(M::cameraRefershUiClick, isClickcamera);
}

void ActivityButtons::ShowSeatExit(bool show) {
    sits_.HoldIf(show, RoomButtons::Jump);
    actionExitUI->SetActive(show);
}
void ActivityButtons::GetUp() {
    auto set = OwnPlayerSet();
    // The seat may be gone by the time of the press; then there is nothing to get up from.
    if (set && set->seat)
        set->seat->ActionEndEvent(set);
}

void ActivityButtons::ShowCancel(bool show, int id) {
    // One button serves several things. The id is kept for the press, when CancelTogether chooses
    // by it: 0 ends a double action, FPSControllerSave gives up the prop, and another id sends
    // nothing.
    m_CloseUniversalClickId = id;
    closeUniversal_but->SetActive(show);
}
void ActivityButtons::CancelTogether() {
    if (m_CloseUniversalClickId == 0)
        Watcher::Dispatch(M::cancelDoubleAction);
    else if (m_CloseUniversalClickId == int(ComponentClass::FPSControllerSave))
        Watcher::Dispatch(M::OnClickExitProp); // a gun of the room
}

void ActivityButtons::ShowShooting(bool show) {
    shootUI->SetActive(show);
    // Looked up by name at each call and may be lacking, in which case only the buttons change.
    if (auto cross = ThisNode().Find("crosshair"))
        cross->SetActive(show);
}
