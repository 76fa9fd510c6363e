#include "npc/ai/NPCRoleAiStateController.h"

DESCRIBE(NPCRoleAiStateController, Behaviour)

void NPCRoleAiStateController::UpdateNPCRoleAiList(std::uint64_t) { NotYetBuilt(); }
