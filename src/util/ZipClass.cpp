/*
 * Packs and unpacks gzip data in memory or from file to file, and puts whole folders into a zip
 * archive. Failures travel as Result values through the helpers, and the file methods turn them
 * into one log line and false at the end. Files are read and written whole, so their contents have
 * to fit in memory.
 */
#include "util/ZipClass.h"

#include "engine/data/Encode.h"
#include "engine/data/Gzip.h"
#include "engine/data/Zip.h"
#include "engine/files/Files.h"

using engine::Files;

std::string ZipClass::ZipByte(std::string_view data) { return engine::Gzip(data); }

Result<std::string> ZipClass::UnZipByte(std::string_view bytes) {
    // The second argument is 256 * 1048576 = 268435456.
    return engine::Gunzip(bytes, 256u << 20);
}

Result<std::string> ZipClass::UnZipString(std::string_view text) {
    auto bytes = engine::FromBase64(text);
    // Text that can't be read as Base64 gives back that error, and nothing is unpacked.
    return bytes ? UnZipByte(*bytes) : bytes;
}

// Takes a Result rather than plain bytes, so that a failed read or unpacking arrives here too:
// then the target isn't written and the reason is logged.
static bool Write(const std::string& target, const Result<std::string>& bytes) {
    auto written = bytes ? Files::Write(target, *bytes) : engine::Failure(bytes.error());
    if (!written)
        Log::Warning(written.error());
    return bool(written);
}

bool ZipClass::GZipFile(const std::string& source, const std::string& target) {
    auto bytes = Files::Read(source);
    return Write(target, bytes ? ZipByte(*bytes) : bytes);
}

bool ZipClass::UnGzipFile(const std::string& source, const std::string& target) {
    auto bytes = Files::Read(source);
    return Write(target, bytes ? UnZipByte(*bytes) : bytes);
}

// `name` is the folder's in the archive. Its files come before the folders in it.
static Result<void> Add(engine::ZipWriter& archive, const std::string& folder,
                        const std::string& name) {
    // The folder gets an entry of its own, so an empty one is in the archive as well.
    archive.AddFolder(name + "/");
    auto entries = Files::List(folder);
    for (const std::string& entry : entries)
        if (!entry.ends_with('/')) {
            auto bytes = Files::Read(folder + "/" + entry);
            // One unreadable file stops the whole walk: the failure passes up through the levels
            // of folders, and Finish isn't called.
            if (!bytes)
                return engine::Failure(bytes.error());
            archive.AddFile(name + "/" + entry, std::move(*bytes));
        }
    for (std::string entry : entries)
        if (entry.ends_with('/')) {
            // The final slash that marks a folder goes, as the joined paths and AddFolder bring
            // their own.
            entry.pop_back();
            if (auto added = Add(archive, folder + "/" + entry, name + "/" + entry); !added)
                return added;
        }
    return {};
}

bool ZipClass::ZipFileDictory(const std::string& folder, const std::string& archive,
                              const std::string& password) {
    std::string path = folder.ends_with('/') ? folder.substr(0, folder.size() - 1) : folder;
    if (!Files::IsFolder(path))
        return false;
    engine::ZipWriter writer(archive, password);
    // "data/maps/" has become "data/maps" and gives "maps". Without a slash rfind returns npos,
    // and npos + 1 is 0, so a bare "maps" stays whole.
    auto done = Add(writer, path, path.substr(path.rfind('/') + 1));
    if (done)
        done = writer.Finish();
    if (!done)
        Log::Warning(done.error());
    return bool(done);
}
