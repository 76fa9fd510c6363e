/*
 * Turns relative names into full paths by trying a list of folders in order, and reads files
 * through them. fullPathForFilename() does the search; the checks for existence and getFileData()
 * build on it and take a result that isn't absolute to mean that nothing was found. Hits go into a
 * cache that is asked before the folders, so their order matters just for names not yet found.
 */
#include "assets/filesystem/FileUtils.h"

#include "core/util/PlatformDefine.h"
#include "engine/files/Files.h"

namespace brask::filesystem {

using engine::Files;

DESCRIBE(FileUtils, CSingletion<FileUtils>)

FileUtils::FileUtils() : _defaultResRootPath(PlatformDefine::defaultInnerResPath()) {
    _searchPathArray.push_back(_defaultResRootPath);
}

std::string FileUtils::getWritablePath() { return Files::DataFolder() + "/"; }

// -- The folders -------------------------------------------------------------------------------------

std::string FileUtils::Folder(const std::string& path) const {
    // With "/res/" as the default, "dl" becomes "/res/dl/" and "/tmp/dl" becomes "/tmp/dl/"; the
    // one spelling lets the list be searched by plain comparison.
    std::string folder = isAbsolutePath(path) ? path : _defaultResRootPath + path;
    return folder.ends_with('/') ? folder : folder + "/";
}

void FileUtils::setSearchPaths(const std::vector<std::string>& paths) {
    // A remembered path may lie in a folder that leaves the list or moves down in it.
    _fullPathCache.clear();
    _searchPathArray.clear();
    for (const std::string& path : paths)
        _searchPathArray.push_back(Folder(path));
    addSearchPath(_defaultResRootPath);
}

void FileUtils::addSearchPath(const std::string& path) {
    if (std::ranges::find(_searchPathArray, Folder(path)) == _searchPathArray.end())
        _searchPathArray.push_back(Folder(path));
}

void FileUtils::removeSearchPath(const std::string& path) {
    std::erase(_searchPathArray, Folder(path));
}

// -- Files -------------------------------------------------------------------------------------------

std::string FileUtils::fullPathForFilename(const std::string& name) {
    if (isAbsolutePath(name))
        return name;
    if (const std::string* known = _fullPathCache.Get(name))
        return *known;
    // Below() gets the folder without its last slash. Misses aren't remembered, so a file that
    // turns up later is found.
    for (const std::string& folder : _searchPathArray)
        if (auto path = Files::Below(folder.substr(0, folder.size() - 1), name);
            path && Files::IsFile(*path))
            return _fullPathCache[name] = *path;
    return name;
}

std::string FileUtils::fullPathForAssetBundleFilename(const std::string& name) {
    std::string path = isAbsolutePath(name) ? "" : fullPathForFilename(name);
    return isAbsolutePath(path) ? path : "";
}

std::string FileUtils::fullPathFromRelativeFile(const std::string& name,
                                                const std::string& relativeFile) {
    // Without a slash rfind() gives npos, and npos + 1 is 0: the folder part is empty and the name
    // comes back alone.
    return relativeFile.substr(0, relativeFile.rfind('/') + 1) + name;
}

bool FileUtils::isFileExist(const std::string& name) {
    std::string path = fullPathForFilename(name);
    // The file is looked at again, as a cached one may be gone by now.
    return isAbsolutePath(path) && Files::IsFile(path);
}

bool FileUtils::isAssetbundleFileExist(const std::string& name) {
    return Files::IsFile(fullPathForAssetBundleFilename(name));
}

std::optional<std::string> FileUtils::getFileData(const std::string& name) {
    std::string path = fullPathForFilename(name);
    auto bytes = isAbsolutePath(path) ? Files::Read(path) : engine::Failure("there is no " + name);
    if (bytes)
        return *std::move(bytes);
    Log::Error("Error!!! FileUtils get file data error: " + bytes.error());
    return {};
}

} // namespace brask::filesystem
