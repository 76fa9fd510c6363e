// ParkourGame: what both kinds of parkour share. The room's scene is only a sky; the game lays the pieces of a course into
// it, brings the user to its start, and hears how far they are and when they fall.
#pragma once

#include "room/GameBase.h"

class CustomSceneInfo;
class CustomScenesData;
class ParkourDeadLine;
class ParkourGameMap;
class ParkourTrack;
namespace Mox_HL {
class MoxScene;
}

class ParkourGame : public GameBase {
    DESCRIBED(ParkourGame)

    void Enter(const Shared<RoomData>& room, bool isReconnect) override;
    void Init(const Shared<Protos::RoomInfo>& roomInfo) override;
    void Shutdown() override;
    bool CheckCanLeave() override { return !isStart; }

    bool isStart = false; // the user runs

protected:
    virtual void Prepare() { LoadScene(); } // the loading page shows
    // Which pieces to load. Those that can't be had aren't in the map then.
    virtual std::vector<std::string> Pieces() const = 0;
    virtual void Build() = 0; // the scene stands; lays the course, then calls Join()
    virtual void Begin() = 0; // the user stands there, with others
    virtual void UpdateCheckPoint(const Ref<ParkourTrack>& track) = 0;
    virtual void Death() = 0;

    void LoadScene();
    void Join(const Ref<ParkourTrack>& start);
    void Fail(const std::string& why);                         // says so, and leads home
    Ref<ParkourTrack> CreateTrack(const std::string& pieceId); // throws without its model
    void PutOnto(const Ref<ParkourTrack>& track);              // the user
    void PutAlone(const Ref<ParkourTrack>& track);             // whoever leads them lets go
    void SetPlayerControl(bool canMove);

    Shared<RoomData> roomData;
    Shared<ParkourGameMap> map;
    Ref<Node> parkourRootObj; // carries all of it

private:
    void Listen(bool on) override;
    void UpdateCurTrack(const Ref<ParkourTrack>& track);
    void OnScene(const Shared<CustomScenesData>& scene, const Shared<CustomSceneInfo>& info);
    void OnPieces(const Shared<ParkourGameMap>& pieces);
    void OnLoaded(bool isThere);

    Shared<CustomScenesData> document_;
    Shared<CustomSceneInfo> mCustomSceneInfo;
    Ref<Mox_HL::MoxScene> mScene;
    Ref<ParkourDeadLine> deadLine;
};
