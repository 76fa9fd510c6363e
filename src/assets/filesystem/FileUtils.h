// FileUtils: finds files by relative names in a list of folders.
#pragma once

#include "core/Singleton.h"

namespace brask::filesystem {

class FileUtils final : public CSingletion<FileUtils> {
    DESCRIBED(FileUtils)

    void removeFullPathCache();
    std::string getEncodeStringFromFile(const std::string& name);
    void addSearchPath(const std::string& path);
    const std::vector<std::string>& getSearchPaths() const { return _searchPathArray; }
    void setSearchPaths(const std::vector<std::string>& paths);

private:
    std::vector<std::string> _searchPathArray;
};

} // namespace brask::filesystem
