#include "ugc/UGCGuideVideoConfig.h"

bool UGCGuideVideoConfig::getconfig(const std::string&) { return NotYetBuilt(); }
