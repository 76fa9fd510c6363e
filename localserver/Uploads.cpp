/*
 * Keeps what users upload under a name made from its content, in the world's folder or, while
 * there is none, in memory. `World::Folder()` decides this on each call, so `Save` belongs after
 * the folder is set: from then on `Read` looks only there.
 */
#include "localserver/Uploads.h"

#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "localserver/World.h"

#include <map>

using engine::Files;

static std::map<std::string, std::string> forgotten; // when nothing is kept

static Result<std::string> FileOf(const std::string& name) {
    return Files::Below(World::Folder() + "/uploads", name);
}

std::string Uploads::Keep(const std::string& name, const std::string& bytes) {
    // The same bytes under the same name get the same key, so a repeated upload replaces itself.
    // "a/b.png" becomes twelve hex digits and "-a-b.png".
    std::string stored =
        engine::ToHex(engine::Md5(bytes)).substr(0, 12) + "-" + engine::Replace(name, "/", "-");
    if (World::Folder().empty())
        forgotten[stored] = bytes;
    else if (auto written = Files::Write(FileOf(stored).value(), bytes); !written)
        throw Error(written.error());
    return stored;
}

Result<std::string> Uploads::Read(const std::string& name) {
    if (!World::Folder().empty()) {
        auto file = FileOf(name);
        return file ? Files::Read(*file) : file;
    }
    auto found = forgotten.find(name);
    return found == forgotten.end() ? engine::Failure("no such upload")
                                    : Result<std::string>(found->second);
}

void Uploads::Save() {
    for (const auto& [name, bytes] : forgotten)
        if (auto written = Files::Write(FileOf(name).value(), bytes); !written)
            throw Error(written.error());
}
