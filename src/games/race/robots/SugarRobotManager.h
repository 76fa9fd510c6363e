// SugarRobotManager: the robots that this client brings into the obstacle race. The server asks for them:
//
//   SugarRobotManager::Instance()->CreatePlayRobot(push);
#pragma once

#include "core/Singleton.h"

#include <set>

class SugarRobotSocketService;
namespace Protos {
struct MRobotCreatePush;
}

class SugarRobotManager final : public CSingletion<SugarRobotManager> {
    DESCRIBED(SugarRobotManager)

    static constexpr int MaxCount = 7;

    void CreatePlayRobot(const Protos::MRobotCreatePush& robotData);
    void CreateRobot(); // for tests, without the server's word
    void RemoveRobot(const std::string& robotid);
    void RemoveOneRobot();
    void RemoveAllRobot(); // the race is over
    Ref<SugarRobotSocketService> GetRobot(const std::string& userId) const;

    // -- Of all robots in the room, whoever brought them ----------------------------------------------------------------------
    using Lines = Map<std::string, std::string>; // by scene, a PlayerPathRecord in Base64
    void AddRobotPath(const std::string& robotid, const Lines& robotPath) {
        robotPathDic[robotid] = robotPath;
    }
    const Map<std::string, Lines>& RobotPathDic() const { return robotPathDic; }
    std::set<std::string> taotai; // who has failed a stage

private:
    Ref<SugarRobotSocketService> Host();

    List<Ref<SugarRobotSocketService>> mRobotList;
    int createIndex = 0; // of the next one
    Map<std::string, Lines> robotPathDic;
};
