#include "net/http/PROTOCOLS.h"

#include "config/AppSettings.h"

std::vector<std::string> PROTOCOLS::MainURLs() { return AppSettings::GetList("gateways"); }
