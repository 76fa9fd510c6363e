/*
 * Hands out numbered paths in one folder for recordings.
 */
#include "engine/video/RecordingFile.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

namespace engine {

std::string NewRecordingFile(std::string_view extension) {
    static int number = 0;
    std::string folder = Files::DataFolder() + "/recordings";
    // Later calls must not do this: it would delete files already handed out.
    if (number == 0)
        Files::RemoveFolder(folder);
    if (auto made = Files::MakeFolder(folder); !made)
        Log::Error(made.error());
    return Format("{0}/{1}{2}", folder, ++number, extension);
}

} // namespace engine
