/*
 * Describes FileUtils as a singleton of its own type and sends its three calls to NotYetBuilt().
 */
#include "assets/FileUtils.h"

namespace brask::filesystem {

DESCRIBE(FileUtils, CSingletion<FileUtils>)

void FileUtils::removeFullPathCache() { NotYetBuilt(); }
std::string FileUtils::getEncodeStringFromFile(const std::string&) { return NotYetBuilt(); }
void FileUtils::addSearchPath(const std::string&) { NotYetBuilt(); }

} // namespace brask::filesystem
