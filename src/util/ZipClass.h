// ZipClass: packs texts for servers, and folders into archives.
// Not in use yet: CompressGZip, UnGZip, UnZipString, GZipFile, UnGzipFile, ZipFileDictory.
#pragma once

class ZipClass {
public:
    static std::string ZipByte(std::string_view data); // gzip
    static std::string CompressGZip(std::string_view raw) { return ZipByte(raw); }
    static Result<std::string> UnZipByte(std::string_view bytes);
    static Result<std::string> UnGZip(std::string_view bytes) { return UnZipByte(bytes); }
    static Result<std::string> UnZipString(std::string_view text); // gzip, written as Base64
    // From file to file. False, with a line in the log, when that failed.
    static bool GZipFile(const std::string& source, const std::string& target);
    static bool UnGzipFile(const std::string& source, const std::string& target);
    // The folder itself is in the archive. False when there is none, or when something in it can't be read: then there
    // is no archive. Expanding one is ZipReader's.
    static bool ZipFileDictory(const std::string& folder, const std::string& archive,
                               const std::string& password = {});
};
