// Files: reading and writing whole files, and the folders of the client. Paths are full paths;
// a name from outside becomes one through Below().
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Errors.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files {
public:
    // Where the client keeps what it stores: a folder of the user's own. Without "/" at its end.
    static const std::string& DataFolder();
    static void SetDataFolder(std::string folder); // for tests and for several clients side by side
    // What the client brings along: read only.
    static const std::string& ContentFolder();

    // The path of `name` inside `folder`; an error when the name leads out of it.
    static Result<std::string> Below(std::string_view folder, std::string_view name);

    static Result<std::string> Read(const std::string& path);
    // Makes missing folders. A crash at any moment leaves the old file or the new one.
    static Result<void> Write(const std::string& path, std::string_view bytes);

    // The same beside the running frames, one after the other; `done` is called in a later frame.
    static void ReadLater(std::string path, const Callback<Result<std::string>>& done);
    static void WriteLater(std::string path, std::string bytes,
                           const Callback<Result<void>>& done = {});
    static void FinishWriting(); // waits until all of that is done

    static bool IsFile(const std::string& path);
    // Something is there, even if it can't be read now. Only what isn't may be made anew.
    static bool Exists(const std::string& path);
    static bool IsFolder(const std::string& path);
    static long long Size(const std::string& path); // -1 when there is no such file
    static Result<void> MakeFolder(const std::string& path);
    // One file or link; fine when there is none. A folder is refused.
    static Result<void> RemoveFile(const std::string& path);
    // With all in it; fine when there is none.
    static Result<void> RemoveFolder(const std::string& path);
    // What Write() left half done when a run was cut off.
    static void RemoveHalfWritten(const std::string& folder);
    static Result<void> Move(const std::string& from, const std::string& to); // replaces a file
    static long long FreeSpace(const std::string& path);

    // Names in their order, those of folders with "/" at their end.
    static std::vector<std::string> List(const std::string& folder);
    // The files of a folder and of those in it, as names below it. Links are not followed.
    static std::vector<std::string> Walk(const std::string& folder);
};

} // namespace engine
