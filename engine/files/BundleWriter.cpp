/*
 * Packs the added files and an info file made from `info_` into one zip archive, in the order of
 * their names, and is left without files afterwards.
 */
#include "engine/files/BundleWriter.h"

#include "engine/data/Json.h"

#include <algorithm>

namespace engine {

static ZipWriter::Packing PackingOf(const std::string& name) {
    // These formats are compressed already, so packing them again would cost time and save little.
    constexpr std::string_view packed[] = {".png", ".jpg", ".webp", ".gif",
                                           ".ogg", ".mp3", ".mp4",  ".ttc"};
    bool isPacked = std::ranges::any_of(packed, [&](auto end) { return name.ends_with(end); });
    return isPacked ? ZipWriter::Packing::Stored : ZipWriter::Packing::Packed;
}

Result<std::string> BundleWriter::Finish() {
    Json needs = Json::Array();
    for (const std::string& name : info_.needs)
        needs.Append(name);
    // JSON text can be read as YAML, so quotes or colons in a name need no care here. This
    // replaces a file added under the same name.
    files_[std::string(Bundle::InfoFile)] = "main: " + Json(info_.main).Write() +
                                            "\npath: " + Json(info_.path).Write() +
                                            "\nneeds: " + needs.Write() + "\n";
    ZipWriter archive;
    for (auto& [name, bytes] : std::exchange(files_, {}))
        archive.AddFile(name, std::move(bytes), PackingOf(name));
    return archive.FinishBytes();
}

} // namespace engine
