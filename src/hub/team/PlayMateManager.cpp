#include "hub/team/PlayMateManager.h"

DESCRIBE(PlayMateManager, Singleton<PlayMateManager>)

void PlayMateManager::WorldChat(const std::string&) { NotYetBuilt(); }
void PlayMateManager::TeamChat(const std::string&) { NotYetBuilt(); }
