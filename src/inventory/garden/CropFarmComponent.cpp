#include "inventory/garden/CropFarmComponent.h"

DESCRIBE(CropFarmComponent, Behaviour)

void CropFarmComponent::RevertInfo(bool) { NotYetBuilt(); }
