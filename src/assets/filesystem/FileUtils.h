// FileUtils: finds files by relative names in a list of folders, such as the downloads before what the
// client brought along. Names may come from anybody: none leads out of those folders.
//
//   std::string path = FileUtils::Instance()->fullPathForFilename("data/start.json");
//
// Not in use yet: GetDefaultResRootPath, SetDefaultResRootPath, getWritablePath, removeSearchPath, removeAllPaths,
// fullPathFromRelativeFile.
#pragma once

#include "core/Singleton.h"

#include <optional>

namespace brask::filesystem {

class FileUtils final : public CSingletion<FileUtils> {
    DESCRIBED(FileUtils)
    FileUtils();

    // Always among the folders, at the end unless somebody places it.
    const std::string& GetDefaultResRootPath() const { return _defaultResRootPath; }
    void SetDefaultResRootPath(const std::string& path) { _defaultResRootPath = path; }
    static std::string getWritablePath();

    // -- The folders, in their order; relative ones lie in the default one -----------------------------
    void setSearchPaths(const std::vector<std::string>& paths);
    void addSearchPath(const std::string& path); // once
    void removeSearchPath(const std::string& path);
    void removeAllPaths() { _searchPathArray.clear(); }
    const std::vector<std::string>& getSearchPaths() const { return _searchPathArray; }

    // -- Files -----------------------------------------------------------------------------------------
    // The name itself when there is no such file. What was found is remembered.
    std::string fullPathForFilename(const std::string& name);
    void removeFullPathCache() { _fullPathCache.clear(); }
    std::string fullPathForAssetBundleFilename(const std::string& name); // "" when there is none
    // "ui/atlas/b.png" for "b.png" beside "ui/atlas/a.json".
    static std::string fullPathFromRelativeFile(const std::string& name,
                                                const std::string& relativeFile);
    static bool isAbsolutePath(const std::string& path) { return path.starts_with('/'); }
    bool isFileExist(const std::string& name);
    bool isAssetbundleFileExist(const std::string& name);

    std::optional<std::string> getFileData(const std::string& name); // logs why there is none
    std::string getEncodeStringFromFile(const std::string& name) {
        return getFileData(name).value_or("");
    }

private:
    std::string Folder(const std::string& path) const;

    std::string _defaultResRootPath;
    std::vector<std::string> _searchPathArray;
    Map<std::string, std::string> _fullPathCache;
};

} // namespace brask::filesystem
