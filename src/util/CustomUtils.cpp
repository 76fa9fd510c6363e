#include "util/CustomUtils.h"

void CustomUtils::BobAlter(const std::string&) { NotYetBuilt(); }
