#include "vehicles/TrafficSystemManager.h"

DESCRIBE(TrafficSystemManager, Singleton<TrafficSystemManager>)

bool TrafficSystemManager::SyncAiEnterTrafficSystem(const Ref<Node>&, const std::string&) {
    return NotYetBuilt();
}
void TrafficSystemManager::SyncAiExitTrafficSystem(const Ref<Node>&) { NotYetBuilt(); }
