// RobotSocketService: a player that isn't a person. It has a link of its own to the game server, logs in under an
// invented id, comes into the room where the user is and answers its game by itself. Each game derives its robots:
//
//   auto robot = Create<Node>("robot")->Add<WolfRobot>();
//   robot->ConnectAndLogin();
//   Destroy(&robot->ThisNode()); // it leaves the room
//
// Not in use yet: IsLinked.
#pragma once

#include "proto/records/MSceneType.h"

class Ai;
namespace Network {
class Session;
enum class ErrorCode;
struct MessageInfo;
} // namespace Network

class RobotSocketService : public Behaviour {
    DESCRIBED(RobotSocketService)

    static inline PerWorld<int> unipint;          // how many there were, whatever their games
    static int GetUnip() { return ++(*unipint); } // the next one's number

    void ConnectAndLogin();
    bool IsLinked() const { return bool(Session); }
    // With a delay it is an answer: a later one takes the place of one that still waits.
    void RobotRequest(const Network::MessageInfo& info, float delay = 0);
    void SendMsg(const Network::MessageInfo& info); // nothing without a link
    void LevelRoom();

    void Sit(const Ref<Node>& place, const std::string& clip); // once the avatar is here
    void Stand();
    void PushPosAndPosi(const std::string& clip); // tells the others where the avatar is
    void Share(Vector3 place, float yaw, const std::string& clip); // the same before it is here

    std::string robotid;
    bool isIn = false; // the room, where alone it can sit down

protected:
    // What the others see of it, from its login on. `look` is a record as users have it; a damaged one is left out.
    void Introduce(std::string name, const std::string& picture, const std::string& look,
                   const std::string& gender = "");
    template <class M>
    static M Read(const auto& info) { // a damaged message says nothing
        return M::Parse(info.Message).value_or(M());
    }

    virtual MSceneType RoomType() const = 0; // the kind of room that it plays in
    virtual float Heartbeat() const { return 2; }
    virtual void Login();
    virtual void JoinRoom();
    virtual void ReadSocketMsg(const Network::MessageInfo& info); // overrides call it, too
    virtual void Joined() {}
    virtual void Failed() {} // it can't come, or has lost its link

    Ref<Ai> Avatar() const; // none while the room doesn't show it
    void Created() override;
    void Destroyed() override;

private:
    void OnConnect();
    void OnError(Network::ErrorCode code);
    void Refused(const std::string& what, const std::string& why);
    Routine IEHeart();
    Routine IERequest(Network::MessageInfo info, float delay);
    Routine IESit(Ref<Node> place, std::string clip);

    Ref<Network::Session> Session;
    std::string about_; // see Introduce
    Routine heart_, request_, sit_;
    bool hasToLeave_ = false;
};
