#include "social/centre/LocationManager.h"

DESCRIBE(LocationManager, Singleton<LocationManager>)

void LocationManager::UpdateGPSMsg() { NotYetBuilt(); }
