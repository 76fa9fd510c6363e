/*
 * Plays the road timelines while loading goes on, then the ending, and finally runs the callback.
 * IERun waits for the flag that SetLoadOk sets; the main camera is off from Created until
 * Destroyed.
 */
#include "scene/loading/LoadSceneCont.h"

#include "engine/animation/Timeline.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"

DESCRIBE(LoadSceneCont, Behaviour, FIELDS(mLoadCamera, mloadroad, mloadloop, mloadend))

void LoadSceneCont::Created() {
    _instance = this;
    // First, as it would otherwise take mLoadCamera for the main one.
    CameraController::GetInstance()->Init();
    CameraController::GetInstance()->GetCamera()->SetEnabled(false);
    StartRoutine(IERun());
}

void LoadSceneCont::Destroyed() {
    if (auto camera = CameraController::GetInstance()->GetCamera())
        camera->SetEnabled(true);
}

void LoadSceneCont::SetLoadOk(const Callback<>& action) {
    // Stored before the flag, so the routine finds it once it goes on.
    actionCall = action;
    mLoadOk = true;
}

Routine LoadSceneCont::IERun() {
    mloadend->ThisNode().SetActive(false);
    for (const auto& timeline : {mloadroad, mloadloop}) {
        timeline->ThisNode().SetActive(true);
        timeline->Play();
    }
    // The flag is looked at only after each full length: with 2 seconds, a call at 2.5 takes
    // effect at 4.
    do
        co_await Seconds(mloadroad->Length());
    while (!mLoadOk);

    float length = mloadloop->Length();
    // A length of 0 would make fmod return NaN.
    float at = length > 0 ? std::fmod(float(mloadloop->Time()), length) : 0;
    mloadroad->ThisNode().SetActive(false);
    mloadloop->ThisNode().SetActive(false);
    mloadend->ThisNode().SetActive(true);
    // With a length of 4, a loop time of 9 gives 1 and the ending starts there; 11 gives 3, nearer
    // the end, so it starts at 0.
    mloadend->SetTime(at <= length - at ? at : 0); // from where the loop is near its start
    mloadend->Play();
    co_await Seconds(mloadend->Length());
    actionCall();
}
