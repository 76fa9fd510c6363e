// MissingClasses: the names of the id enumerations that have no class in the client: some belong to
// the hot-update scripts for good, the others are still to be built.
#pragma once

namespace brask::uikit {

class MissingClasses {
public:
    static bool IsOfScripts(std::string_view name);
    static bool IsToCome(std::string_view name);
};

} // namespace brask::uikit
