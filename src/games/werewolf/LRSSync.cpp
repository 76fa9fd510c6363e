#include "games/werewolf/LRSSync.h"

#include "ui/dialogs/FeatureDoor.h"

void LRSSync::Want(eLRSIdentity) { FeatureDoor::NotYetBuilt(); }
