#include "assets/filesystem/FileUtils.h"

namespace brask::filesystem {

DESCRIBE(FileUtils, CSingletion<FileUtils>)

void FileUtils::removeFullPathCache() { NotYetBuilt(); }
std::string FileUtils::getEncodeStringFromFile(const std::string&) { return NotYetBuilt(); }
void FileUtils::addSearchPath(const std::string&) { NotYetBuilt(); }
void FileUtils::setSearchPaths(const std::vector<std::string>&) { NotYetBuilt(); }

} // namespace brask::filesystem
