#include "avatar/CustomManager.h"

DESCRIBE(CustomManager, CSingletion<CustomManager>)

void CustomManager::SwitchForwardRenderOutline(bool) { NotYetBuilt(); }
void CustomManager::RotateModel(float, float) { NotYetBuilt(); }
