#include "games/module/MoxGameConfig.h"

void MoxGameConfig::Init(const Json&) { NotYetBuilt(); }
