#include "components/sport/SkierController.h"

DESCRIBE(SkierController, Behaviour)

void SkierController::EnableControl(bool, bool, const Ref<RoleBase>&) { NotYetBuilt(); }
