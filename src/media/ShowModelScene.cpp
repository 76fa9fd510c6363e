#include "media/ShowModelScene.h"

DESCRIBE(ShowModelScene, Behaviour)

void ShowModelScene::SpaceRote(float, float) { NotYetBuilt(); }
