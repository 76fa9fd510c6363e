/*
 * Joins the file and line of the throwing place into one text.
 */
#include "engine/base/Errors.h"

namespace engine {

Error::Error(const std::string& message, std::source_location place)
    : std::runtime_error(message),
      place_(std::string(place.file_name()) + ":" + std::to_string(place.line())) {}

} // namespace engine
