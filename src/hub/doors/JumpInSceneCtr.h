// JumpInSceneCtr: takes the user through the doors that lead from one room into another: in on this side while
// the screen closes, and out of the door with the same id on the other.
//
//   Watcher::Dispatch(MessageTypes::JumpScene, door, isLeaveTeam);
#pragma once

#include "core/util/Latest.h"
#include "ui/mvc/BaseController.h"

class JumpSceneComponent;
class LoadJumpView;
class RoomData;
namespace ObjComponentConfig {
class JumpSceneSaveData;
}

class JumpInSceneCtr final : public brask::uikit::BaseController {
    DESCRIBED(JumpInSceneCtr)

    static Ref<JumpInSceneCtr> GetInstance() { return instance; }

    void Init() override;
    bool GetIsLeaveTeam(); // whether those who play together part at this door; asked once
    void ResetJump();      // the user goes elsewhere
    bool IsUnderWay() const { return isjump; }

private:
    using Door = ObjComponentConfig::JumpSceneSaveData;

    void OnDoor(const Ref<JumpSceneComponent>& door, const bool& isLeaveTeam);
    void Open(const Ref<JumpSceneComponent>& door, bool isLeaveTeam);
    bool MayPass(const Door& door) const;
    template <class... A>
    Callback<A...> WhileJumping(void (JumpInSceneCtr::*then)(const A&...)); // for this jump only
    void GiveWay();
    void Fail(const Json& reply);

    void OnMayGoHome(const bool& may);
    void GetRoomData2();
    void OnRoom(const Json& reply);
    void GetfamilyData2();
    void OnOwnHome(const Json& reply);
    void AskToLeave();
    void MoveToTarGet();
    void ToJump();
    void GetRoomData();
    void GetfamilyData();
    void JumpToFamily(const Json& reply);
    void TurnBack(const Json& reply);

    void SceneCreateOk();
    void GoToOut(const Ref<JumpSceneComponent>& door);
    void PassOthers();
    void OnOut();

    void OpenView(bool open, const Callback<>& done);
    void CloseView();

    static inline Ref<JumpInSceneCtr> instance;
    Ref<LoadJumpView> jumpView;
    bool mIsLeaveTeam = false;
    bool isjump = false; // other doors stay shut meanwhile
    Latest jump_{this};
    std::function<bool()> isWanted_; // false once something else was chosen
    Ref<JumpSceneComponent> jumpSceneComponent;
    Shared<Door> door_;           // its settings, for when its room is gone
    std::string randomjumproomid; // which of the door's rooms it is
    Shared<RoomData> roomDataInit;
    std::string familyscene_id;
};
