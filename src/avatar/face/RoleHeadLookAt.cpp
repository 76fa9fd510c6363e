#include "avatar/face/RoleHeadLookAt.h"

DESCRIBE(RoleHeadLookAt, Behaviour)

void RoleHeadLookAt::SetTarget(const Ref<Node>&) { NotYetBuilt(); }
void RoleHeadLookAt::SetOffset(Vector3) { NotYetBuilt(); }
