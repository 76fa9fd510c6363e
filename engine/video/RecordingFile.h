// Where recordings are written until somebody takes them.
#pragma once

#include "engine/files/Files.h"

namespace engine {

// A path for a new file. What an earlier run left there goes.
std::string NewRecordingFile(std::string_view extension);

} // namespace engine
