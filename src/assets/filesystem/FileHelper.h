// FileHelper: files by their full paths, for scripts and tools. It logs what fails and goes on.
// Not in use yet: WriteFileInPersistent, ExistsInPersistent, ReadFileInPersistent, CreateFolderForFile, DeleteFile,
// GetFileSize, GetDiskSpace, GetFileMD5.
#pragma once

#include <optional>

namespace brask::filesystem {

struct FileHelper {
    static std::optional<std::string> ReadBytes(const std::string& path);
    static void WriteFile(const std::string& path, const std::string& bytes); // with its folders

    // Below the client's data folder. Names that lead out of it are refused.
    static void WriteFileInPersistent(const std::string& name, const std::string& text);
    static bool ExistsInPersistent(const std::string& name);
    static std::optional<std::string> ReadFileInPersistent(const std::string& name);

    static bool Exists(const std::string& path); // a file or a folder
    static void CreateFolder(const std::string& path);
    static void CreateFolderForFile(const std::string& path);
    static void DeleteFolder(const std::string& path); // with all in it
    // A file, or the folder of that name with all in it.
    static void DeleteFile(const std::string& path);
    static long long GetFileSize(const std::string& path); // throws when there is none
    static long long GetDiskSpace();                       // what is free for the client's data

    static std::string MD5_String(const std::string& text);
    static std::string MD5_File(const std::string& path); // throws when it can't be read
    // Of its first 1024 bytes, in Base64; "" when it can't be read.
    static std::string GetFileMD5(const std::string& path);
};

} // namespace brask::filesystem
