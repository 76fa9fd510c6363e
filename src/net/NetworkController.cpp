/*
 * Describes NetworkController to the engine as a singleton and defines its Init.
 */
#include "net/NetworkController.h"

DESCRIBE(NetworkController, Singleton<NetworkController>)

void NetworkController::Init() { NotYetBuilt(); }
