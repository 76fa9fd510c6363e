// FileUtils: finds files by relative names in a list of folders.
#pragma once

#include "core/Singleton.h"

namespace brask::filesystem {

class FileUtils final : public CSingletion<FileUtils> {
    DESCRIBED(FileUtils)

    void removeFullPathCache();
    std::string getEncodeStringFromFile(const std::string& name);
    void addSearchPath(const std::string& path);
};

} // namespace brask::filesystem
