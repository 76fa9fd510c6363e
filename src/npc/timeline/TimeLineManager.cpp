#include "npc/timeline/TimeLineManager.h"

DESCRIBE(TimeLineManager, Singleton<TimeLineManager>)

void TimeLineManager::StartLoad(const std::string&, bool, const Shared<RoomData>&) {
    NotYetBuilt();
}
void TimeLineManager::OnPlay() { NotYetBuilt(); }
void TimeLineManager::OnEnd() { NotYetBuilt(); }
void TimeLineManager::Clear() { NotYetBuilt(); }
