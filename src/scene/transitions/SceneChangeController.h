// SceneChangeController: the way through a door between the outside and the places behind it. A hole closes over the
// picture while the next scene loads, and opens again on that.
#pragma once

#include "core/Singleton.h"
#include "engine/scene/Scene.h"

class SceneChangeController final : public Singleton<SceneChangeController> {
    DESCRIBED(SceneChangeController)

    // Door triggers know their area as a text; "1" is outside. The places are those to come out at and to arrive at.
    void TriggerEnterDoor(const std::string& isindoor, Vector3 outbirthpos, Vector3 inbirthpos);
    void GoToIndoor(const std::string& scenename) { GoTo(scenename); }
    void GotoOutDoor(const std::string& scenename) { GoTo(scenename); }

    Map<int, Vector3> outbirthposDic, inbirthposDic; // by their areas, as the first door told them
    int lastitemid = 1;                              // the area before the last door

private:
    void GoTo(const std::string& scenename);
    void Jump();
    void DoorChangeOk();

    bool uiCanJump = false;                   // the hole has closed
    Shared<engine::SceneLoad> asyncOperation; // the next scene, held back until then
};
