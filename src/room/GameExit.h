// GameExit: tells a game that the user leaves its room, however that comes: by the back button, on a journey with their
// team, sent away, or with a lost link. Then it makes avatar, camera and stick what they are in any other room.
//
//   GameExit::GetInstance()->WhenLeft({this, &DANGameMain::Clear}); // as the game begins; it is called once
#pragma once

#include "core/Singleton.h"
#include "room/RoomService.h"

class GameExit final : public Singleton<GameExit>, public RoomService {
    DESCRIBED(GameExit)

    static void Register(); // hears what happens in rooms

    void WhenLeft(const Callback<>& end);
    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    void RoomLevel() override;

    // A round begins for people who walk about: they are busy for everybody else, things offer nothing, pets rest, and
    // their vehicle goes. Again after a lost link, it changes nothing. Who sits in a GameChair is busy by that.
    void Begin();
    void End(); // called on every way out

    // It is over for everybody, who may look at the result as long as they like, whatever becomes of the link.
    void OnResult() { showsResult_ = true; }
    bool ShowsResult() const { return showsResult_; }

private:
    static void FreeAvatar();
    static void FreeCamera();

    List<Callback<>> ends_;
    bool isOn_ = false; // a round
    bool showsResult_ = false;
};
