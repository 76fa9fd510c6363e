/*
 * Wraps Files for callers who want plain values instead of Results. Most failures are logged here
 * or turned into an empty value, while GetFileSize and MD5_File throw. The InPersistent functions
 * first turn a name into a full path below the data folder and then use the same calls as the
 * others.
 */
#include "assets/filesystem/FileHelper.h"

#include "engine/data/Encode.h"
#include "engine/files/Files.h"

namespace brask::filesystem {

using engine::Files;

static void LogFailure(const Result<void>& result) {
    if (!result)
        Log::Error(result.error());
}

// "" for a name that leads out of the data folder.
static std::string InPersistent(const std::string& name) {
    auto path = Files::Below(Files::DataFolder(), name);
    if (!path)
        Log::Error(path.error());
    return path.value_or("");
}

std::optional<std::string> FileHelper::ReadBytes(const std::string& path) {
    if (!Files::IsFile(path)) {
        Log::Warning("path not exit: " + path);
        return {};
    }
    auto bytes = Files::Read(path);
    // An empty file gives an empty string and a failed read gives nullopt, so test the optional
    // and not its length.
    return bytes ? std::optional(*std::move(bytes)) : std::nullopt;
}

void FileHelper::WriteFile(const std::string& path, const std::string& bytes) {
    if (auto written = Files::Write(path, bytes); !written)
        Log::Error("Save" + path + " error : " + written.error());
}

void FileHelper::WriteFileInPersistent(const std::string& name, const std::string& text) {
    // An empty path means that the name was refused and logged, so nothing is written.
    if (std::string path = InPersistent(name); !path.empty())
        WriteFile(path, text);
}
bool FileHelper::ExistsInPersistent(const std::string& name) {
    return Files::IsFile(InPersistent(name));
}
std::optional<std::string> FileHelper::ReadFileInPersistent(const std::string& name) {
    return ReadBytes(InPersistent(name));
}

bool FileHelper::Exists(const std::string& path) { return Files::Exists(path); }
void FileHelper::CreateFolder(const std::string& path) {
    LogFailure(Files::MakeFolder(engine::Replace(path, "\\", "/")));
}
void FileHelper::CreateFolderForFile(const std::string& path) {
    std::string file = engine::Replace(path, "\\", "/");
    // "a\\b\\c.txt" becomes "a/b/c.txt" and makes "a/b". A bare name, or one whose only slash is
    // in front, has no folder to make.
    if (auto slash = file.rfind('/'); slash != file.npos && slash > 0)
        CreateFolder(file.substr(0, slash));
}
void FileHelper::DeleteFolder(const std::string& path) {
    // A folder that isn't there counts as deleted and logs nothing.
    if (Files::IsFolder(path))
        LogFailure(Files::RemoveFolder(path));
}
void FileHelper::DeleteFile(const std::string& path) {
    // Folders must be tested first, since Exists is true for them as well.
    if (Files::IsFolder(path))
        DeleteFolder(path);
    else if (Files::Exists(path))
        LogFailure(Files::RemoveFile(path));
}

long long FileHelper::GetFileSize(const std::string& path) {
    long long size = Files::Size(path);
    // A negative size stands for a missing file; 0 is a valid size of an empty one.
    if (size < 0)
        throw Error("there is no file " + path);
    return size;
}
long long FileHelper::GetDiskSpace() { return Files::FreeSpace(Files::DataFolder()); }

std::string FileHelper::MD5_String(const std::string& text) {
    return engine::ToHex(engine::Md5(text));
}
std::string FileHelper::MD5_File(const std::string& path) {
    // The whole file is held in memory while its sum is made.
    auto bytes = Files::Read(path);
    if (!bytes)
        throw Error("md5file() fail, error:" + bytes.error());
    return MD5_String(*bytes);
}
std::string FileHelper::GetFileMD5(const std::string& path) {
    auto bytes = Files::Read(path);
    if (!bytes) {
        Log::Error("[GetMD5]: calc file md5 error! " + bytes.error());
        return "";
    }
    // Of 5000 bytes, the first 1024 count, so files that differ further on get the same sum; a
    // shorter file counts whole. It can't be compared with MD5_File, which gives hex of all bytes.
    return engine::ToBase64(engine::Md5(std::string_view(*bytes).substr(0, 1024)));
}

} // namespace brask::filesystem
