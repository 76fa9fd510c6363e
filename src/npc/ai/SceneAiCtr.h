// SceneAiCtr: ghosts that walk through a room the way somebody once did; see PlayerPathStatisticsCtr. No room has them
// by itself:
//
//   auto ghosts = SceneAiCtr::Instance();
//   ghosts->iscome = true;
//   ghosts->GetAiData(roomId, {ghosts, &SceneAiCtr::CreateAiModel});
//
// Not in use yet: GetAiData, CreateAiModel.
#pragma once

#include "config/account/MainAccountData.h"
#include "core/Singleton.h"
#include "room/RoomService.h"

class SceneAi;

class RoomAiData final : public Record {
    DESCRIBED(RoomAiData)

    Text user_id, nickname, avatar;
    Text user_lines; // their way: a PlayerPathRecord in Base64
    Shared<MainAccountData::_UserMould> user_mould;
};

class SceneAiCtr final : public CSingletion<SceneAiCtr>, public RoomService {
    DESCRIBED(SceneAiCtr)

    void StartGame(const std::string&) {} // no ghosts by themselves
    void GetAiData(const std::string& roomId, const Callback<List<Shared<RoomAiData>>>& action);
    void CreateAiModel(const List<Shared<RoomAiData>>& ghosts);
    void LevelGame();
    void RoomLevel() override { LevelGame(); }

    List<Ref<SceneAi>> sceneAis;
    bool iscome = false; // the figures may come

private:
    void OnFigure(const Shared<RoomAiData>& ghost, const std::string& id, const Ref<Node>& figure);

    List<std::string> loadingids; // figures that are still made
    int index = 0;
};
