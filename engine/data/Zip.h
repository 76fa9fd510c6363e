// ZipReader and ZipWriter: zip archives.
#pragma once

#include "engine/base/Errors.h"

#include <ctime>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct ZipEntry {
    std::string name; // folders end with "/"; ask Files::Below before using it as a path
    long long size = 0;
    std::time_t time = 0;
    unsigned checksum = 0; // CRC-32 of its bytes
    bool isLink = false;

    bool IsFolder() const { return name.ends_with('/'); }
};

class ZipReader {
public:
    static Result<ZipReader> Open(std::string bytes, const std::string& password = {});
    static Result<ZipReader> OpenFile(const std::string& path, const std::string& password = {});
    ZipReader(ZipReader&&) noexcept;
    ZipReader& operator=(ZipReader&&) noexcept;
    ~ZipReader();

    const std::vector<ZipEntry>& Entries() const;
    Result<std::string> Read(std::size_t entry) const;

    // Everything into a folder, which is made if missing. An archive with a link or with a name
    // that leads out of the folder is refused before anything is written.
    Result<void> ExtractTo(const std::string& folder) const;

private:
    struct State;
    explicit ZipReader(std::unique_ptr<State> state);
    static Result<ZipReader> Check(std::unique_ptr<State> state, const std::string& password);
    std::unique_ptr<State> state_;
};

// Writes an archive in one go when finished; given up before, it leaves no file.
class ZipWriter {
public:
    explicit ZipWriter(std::string path, std::string password = {});
    // In memory, for FinishBytes(). The same files make the same archive, whenever it is written.
    ZipWriter();
    ZipWriter(ZipWriter&&) noexcept;
    ~ZipWriter();

    void AddFolder(const std::string& name); // ends with "/"
    enum class Packing { Packed, Stored };   // Stored: quicker to read, for what is packed already
    void AddFile(const std::string& name, std::string bytes, Packing packing = Packing::Packed);
    Result<void> Finish();
    Result<std::string> FinishBytes();

private:
    struct State;
    std::unique_ptr<State> state_;
};

} // namespace engine
