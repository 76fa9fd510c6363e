#include "room/PlayerSync.h"

DESCRIBE(PlayerSync, MonoSingleton<PlayerSync>)

void PlayerSync::StartPush() { NotYetBuilt(); }
void PlayerSync::StopPush() { NotYetBuilt(); }
void PlayerSync::AddSyncPosition(const Ref<SyncPositionBase>&) { NotYetBuilt(); }
void PlayerSync::RemoveSyncPositionBase(const Ref<SyncPositionBase>&) { NotYetBuilt(); }
bool PlayerSync::ContainsSyncPositionBase(const Ref<SyncPositionBase>&) const {
    return NotYetBuilt();
}
void PlayerSync::SyncPushOnce() { NotYetBuilt(); }
void PlayerSync::ChangeUserMould(const Shared<MainAccountData::_UserMould>&) { NotYetBuilt(); }
void PlayerSync::ChangeUserBase(const std::string&, const std::string&) { NotYetBuilt(); }
