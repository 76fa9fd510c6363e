#include "home/guide/SceneHomeGuideMain.h"

DESCRIBE(SceneHomeGuideMain, Behaviour)

void SceneHomeGuideMain::InitEntity() { NotYetBuilt(); }
void SceneHomeGuideMain::TryGuide() { NotYetBuilt(); }
