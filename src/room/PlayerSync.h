// PlayerSync: tells the room, some ten times a second, where the user's own things have moved to, and
// how the user looks. PlayerController brings it along.
#pragma once

#include "config/account/MainAccountData.h"
#include "core/Singleton.h"
#include "room/SyncPositionBase.h"

namespace Protos {
struct State;
}

class PlayerSync final : public brask::MonoSingleton<PlayerSync> {
    DESCRIBED(PlayerSync)

    float syncpushInterval = 0.1f; // seconds

    void StartPush(); // from the next interval on; what was added stays
    void StopPush();  // forgets what was added
    void AddSyncPosition(const Ref<SyncPositionBase>& thing);
    void RemoveSyncPositionBase(const Ref<SyncPositionBase>& thing);
    bool ContainsSyncPositionBase(const Ref<SyncPositionBase>& thing) const;
    void SyncPushOnce(); // everything, whether it moved or not
    Listeners<> OnPush;  // after each interval

    // For the room and for those who come later. Without a look nothing is sent.
    static void ChangeUserMould(const Shared<MainAccountData::_UserMould>& userMould);
    static void ChangeUserBase(const std::string& url, const std::string& name); // neither is read

    void InitOnAwake() override;

protected:
    void AppPaused(bool isPaused) override;

private:
    Routine IETick();
    void LoopSyncPush();
    void AddIfNew(Protos::State& state, const std::string& key, std::string place);

    std::vector<Ref<SyncPositionBase>> syncList;
    Map<std::string, std::string> last_; // what was sent, by its key
    Routine ticking_;
};
