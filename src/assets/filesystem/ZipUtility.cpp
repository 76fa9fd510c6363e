/*
 * Walks files and folders into a zip archive, and writes the entries of an archive out below a
 * folder. Zip() hands over to Pack(), where a Packer names and adds the entries and Finish() ends
 * the archive. Both forms of UnzipFile() open a reader and meet in Report(), which runs Unzip()
 * and passes the outcome on. A callback object is asked before an entry and hears OnFinished() at
 * the end, on failure too; without one, a default object agrees to everything.
 */
#include "assets/filesystem/ZipUtility.h"

#include "engine/files/Files.h"

#include <filesystem>
#include <istream>
#include <iterator>

namespace brask::filesystem {

using engine::Files;
using engine::ZipReader;
using engine::ZipWriter;
using Entry = ZipUtility::Entry;

// -- Packing -----------------------------------------------------------------------------------------

namespace {

struct Packer {
    ZipWriter writer;
    ZipUtility::ZipCallback& callback;
    int count = 0;

    // False means just that the file couldn't be read: Add() passes that on and ends the packing,
    // ZipDirectory() ignores it. A file the callback turns down counts as done.
    bool ZipFile(const std::string& path, const std::string& parent) {
        // The name in the archive: "/a/scene/b.txt" with the parent "scene/" gives "scene/b.txt".
        Entry entry{.name = parent + path.substr(path.rfind('/') + 1),
                    .size = Files::Size(path),
                    .time = std::time(nullptr)};
        if (!callback.OnPreZip(entry))
            return true;
        auto bytes = Files::Read(path);
        if (!bytes) {
            Log::Error("[ZipUtility.ZipFile]: " + bytes.error());
            return false;
        }
        writer.AddFile(entry.name, *std::move(bytes));
        ++count;
        callback.OnPostZip(entry);
        return true;
    }

    void ZipDirectory(const std::string& path, const std::string& parent) {
        Entry entry{.name = parent + path.substr(path.rfind('/') + 1) + "/",
                    .time = std::time(nullptr)};
        // Leaving before the folder is listed is what keeps its whole content out.
        if (!callback.OnPreZip(entry))
            return;
        writer.AddFolder(entry.name);
        ++count;
        auto names = Files::List(path);
        for (const std::string& name : names)
            if (!name.ends_with('/'))
                ZipFile(path + "/" + name, entry.name);
        // The slash comes off before the check for a link: on POSIX a path that ends in one means
        // the link's target.
        for (const std::string& name : names)
            if (std::string folder = path + "/" + name.substr(0, name.size() - 1);
                name.ends_with('/') &&
                !std::filesystem::is_symlink(folder)) // it may lead back here
                ZipDirectory(folder, entry.name);
        callback.OnPostZip(entry);
    }

    bool Add(std::string path) {
        // With its slash, "/a/scene/" would have nothing after the last one and so an empty name.
        if (path.ends_with('/'))
            path.pop_back();
        if (!Files::IsFolder(path))
            return ZipFile(path, "");
        ZipDirectory(path, "");
        return true;
    }
};

bool Pack(const std::vector<std::string>& paths, const std::string& output,
          const std::string& password, ZipUtility::ZipCallback& callback) {
    if (output.empty())
        return false;
    Packer packer{ZipWriter(output, password), callback};
    for (const std::string& path : paths)
        if (!packer.Add(path))
            return false;
    auto finished = packer.writer.Finish();
    // Four and 18 bytes make the 22 of a zip end record without entries, so an empty result still
    // is an archive.
    if (finished && packer.count == 0) // the library writes none without entries
        finished = Files::Write(output, std::string("PK\5\6") + std::string(18, '\0'));
    if (!finished)
        Log::Error("[ZipUtility.Zip]: " + finished.error());
    return finished.has_value();
}

} // namespace

bool ZipUtility::Zip(const std::vector<std::string>& filesOrFolders, const std::string& output,
                     const std::string& password, ZipCallback* callback) {
    ZipCallback nobody;
    ZipCallback& asked = callback ? *callback : nobody;
    bool isDone = Pack(filesOrFolders, output, password, asked);
    asked.OnFinished(isDone);
    return isDone;
}

// -- Unpacking ---------------------------------------------------------------------------------------

static Result<void> UnzipEntry(const ZipReader& archive, std::size_t index,
                               const std::string& folder) {
    const Entry& entry = archive.Entries()[index];
    auto path = Files::Below(folder, entry.name);
    // A link could lead a later entry out of the folder, even one whose own name stays inside.
    if (!path || entry.isLink)
        return engine::Failure(path ? "it holds a link: " + entry.name : path.error());
    if (entry.IsFolder())
        return Files::MakeFolder(*path);
    // Folders aren't made on the way: for "a/b.txt", "a/" must come earlier in the archive or be
    // there already.
    if (!Files::IsFolder(path->substr(0, path->rfind('/'))))
        return engine::Failure("there is no folder for " + entry.name);
    auto bytes = archive.Read(index);
    return bytes ? Files::Write(*path, *bytes) : engine::Failure(bytes.error());
}

static Result<void> Unzip(const Result<ZipReader>& archive, const std::string& folder,
                          ZipUtility::UnzipCallback& callback) {
    // The failure to open comes in here as a value, so it is logged and told to OnFinished() like
    // the later ones.
    if (!archive)
        return engine::Failure(archive.error());
    auto done = folder.empty() ? engine::Failure("no folder is named") : Files::MakeFolder(folder);
    for (std::size_t i = 0; done && i < archive->Entries().size(); ++i) {
        const Entry& entry = archive->Entries()[i];
        // Refusing a folder doesn't skip what is in it: its entries are asked about one by one,
        // and UnzipEntry() fails for an accepted file whose folder is missing.
        if (entry.name.empty() || !callback.OnPreUnzip(entry))
            continue;
        done = UnzipEntry(*archive, i, folder);
        if (done && !entry.IsFolder())
            callback.OnPostUnzip(entry);
    }
    return done;
}

static bool Report(const Result<ZipReader>& archive, const std::string& folder,
                   ZipUtility::UnzipCallback* callback) {
    ZipUtility::UnzipCallback nobody;
    ZipUtility::UnzipCallback& asked = callback ? *callback : nobody;
    auto done = Unzip(archive, folder, asked);
    if (!done)
        Log::Error("[ZipUtility.UnzipFile]: " + done.error());
    asked.OnFinished(done.has_value());
    return done.has_value();
}

bool ZipUtility::UnzipFile(const std::string& path, const std::string& folder,
                           const std::string& password, UnzipCallback* callback) {
    return Report(ZipReader::OpenFile(path, password), folder, callback);
}
bool ZipUtility::UnzipFile(std::istream& archive, const std::string& folder,
                           const std::string& password, UnzipCallback* callback) {
    std::string bytes(std::istreambuf_iterator<char>(archive), {});
    return Report(ZipReader::Open(std::move(bytes), password), folder, callback);
}

} // namespace brask::filesystem
