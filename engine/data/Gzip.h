// Gzip: packs bytes and unpacks them again.
#pragma once

#include "engine/base/Errors.h"

#include <string>
#include <string_view>

namespace engine {

std::string Gzip(std::string_view bytes);

// An error when the bytes are damaged, no gzip, or give more than `limit` bytes.
Result<std::string> Gunzip(std::string_view bytes, std::size_t limit = 32u << 20);

} // namespace engine
