// SKAICtr: the players that the server asks this client for when people are missing. To everybody, they are people: each has
// a link of its own (SKAISocketService) and walks through the ship (SKAi). They stay until the user leaves the room.
#pragma once

#include "core/Singleton.h"

class SKAi;
namespace Protos {
struct PlayerPathRecord;
struct SRobotCreatePush;
} // namespace Protos

class SKAICtr final : public CSingletion<SKAICtr> {
    DESCRIBED(SKAICtr)
    SKAICtr();
    using Path = Callback<Shared<Protos::PlayerPathRecord>>; // gets none when that failed

    static bool IsBot(const std::string& userid); // a bot of another client counts, too
    void CreateAiConnect(const Protos::SRobotCreatePush& push);
    void DuanXian(const std::string& userid); // it goes
    const Map<std::string, Ref<SKAi>>& All() const { return skaiDic; }

    // A walk that none of them took yet; after the last one, any again.
    void GetData(const Path& cont);
    void GetData(const std::string& name, const Path& cont);

    void Reset(bool isdestory);

private:
    Map<std::string, Ref<SKAi>> skaiDic;
    List<std::string> randomPath; // names of walks, not yet drawn
};
