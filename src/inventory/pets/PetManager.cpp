#include "inventory/pets/PetManager.h"

DESCRIBE(PetManager, Singleton<PetManager>)

void PetManager::ClearPet() { NotYetBuilt(); }
