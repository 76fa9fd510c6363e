#include "scene/RefreshSceneSpawn.h"

#include "scene/CustomScenesData.h"

DESCRIBE(RefreshSceneSpawn, Behaviour)

void RefreshSceneSpawn::Inti(const Shared<CustomScenesData>&, const Callback<>&, bool, bool) {
    NotYetBuilt();
}
Ref<Node> RefreshSceneSpawn::GetBornPos() const { return NotYetBuilt(); }
void RefreshSceneSpawn::SetPlayer(const Ref<Node>&) { NotYetBuilt(); }
void RefreshSceneSpawn::DesBuild() { NotYetBuilt(); }
