#include "vehicles/transport/TrackManager.h"

namespace Track {

DESCRIBE(TrackManager, Singleton<TrackManager>)

void TrackManager::SetRoomroomSceneDetail(const Json&) { NotYetBuilt(); }

} // namespace Track
