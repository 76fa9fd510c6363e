#include "player/FPS.h"

DESCRIBE(FPS, Singleton<FPS>)

void FPS::SetActive() { NotYetBuilt(); }
