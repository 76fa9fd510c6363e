/*
 * Reads, writes, lists, moves and removes files and folders on the disk. What reads or changes
 * them tells of a failure in its Result, while the plain questions and lists answer with false,
 * -1, 0 or what was found so far. Write fills a file beside the wanted one and renames it, and
 * RemoveHalfWritten clears away those that were left behind. ReadLater and WriteLater share one
 * worker with FinishWriting, which waits there until a job of its own has run.
 */
#include "engine/files/Files.h"

#include "engine/base/Worker.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <future>

namespace engine {

namespace fs = std::filesystem;

namespace {

// Owns an open file and closes it at the end of the scope; a negative number, as a failed open
// gives, means none. Copies are forbidden because two owners would close the same number twice,
// and it may belong to another file by then.
class Descriptor {
public:
    explicit Descriptor(int number) : number_(number) {}
    ~Descriptor() { Close(); }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    explicit operator bool() const { return number_ >= 0; }
    operator int() const { return number_; }
    // The number is forgotten before the result is known, so the destructor doesn't close it
    // again. Write calls this itself because closing can still report an error, which the
    // destructor would lose.
    bool Close() { return number_ < 0 || ::close(std::exchange(number_, -1)) == 0; }

private:
    int number_;
};

std::unexpected<std::string> SystemFailure(const char* what, const std::string& path) {
    // Taken first, as building the text may change errno.
    int code = errno;
    return Failure(std::string("cannot ") + what + " " + path + ": " + std::strerror(code));
}

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        auto written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR)
            return false;
        // A write may take only a part: 4 of 10 bytes leave 6 for the next round. After EINTR
        // `written` is -1, so nothing is removed and the same bytes are tried again.
        bytes.remove_prefix(std::max<ssize_t>(written, 0));
    }
    return true;
}

std::string FolderOf(const std::string& path) {
    auto slash = path.rfind('/');
    return slash == std::string::npos ? "." : slash == 0 ? "/" : path.substr(0, slash);
}

std::string FromEnvironment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::string FindDataFolder() {
    std::string own = FromEnvironment("XDG_DATA_HOME");
    // An unset variable comes as "" and a relative path has no "/" in front, so both lead to the
    // default below the home folder.
    if (!own.starts_with('/'))
        own = FromEnvironment("HOME") + "/.local/share";
    return own + "/world";
}

// Beside the program once installed; above it in a checkout.
std::string FindContentFolder() {
    if (auto given = FromEnvironment("CONTENT_DIR"); !given.empty())
        return given;
    std::error_code error;
    fs::path program = fs::read_symlink("/proc/self/exe", error);
    // For /opt/a/bin/client this looks in /opt/a/bin, /opt/a and /opt, but not in the root. If the
    // link can't be read, the path is empty, the loop doesn't run and the error below is thrown.
    for (auto folder = program.parent_path(); folder != folder.root_path();
         folder = folder.parent_path())
        if (fs::is_directory(folder / "content", error))
            return folder / "content";
    throw Error("the folder \"content\" is missing; CONTENT_DIR can name it");
}

std::string& DataFolderPlace() {
    static std::string folder = FindDataFolder();
    return folder;
}

constexpr std::string_view HalfWritten = ".~"; // and six letters, after the name of a file to come

Worker& FileWorker() {
    static Worker worker; // one, so that a read after a write finds what was written
    return worker;
}

} // namespace

const std::string& Files::DataFolder() { return DataFolderPlace(); }
void Files::SetDataFolder(std::string folder) { DataFolderPlace() = std::move(folder); }

const std::string& Files::ContentFolder() {
    static const std::string folder = FindContentFolder();
    return folder;
}

Result<std::string> Files::Below(std::string_view folder, std::string_view name) {
    auto refuse = [&] {
        return Failure("the name \"" + std::string(name) + "\" leads out of its folder");
    };
    // Names made on other systems part their folders with "\".
    if (name.empty() || name.find_first_of("/\\") == 0 || name.contains('\0'))
        return refuse();
    // Only a whole part ".." is refused: "a/..b" passes, "a\..\b" doesn't. This works on the text
    // alone, so nothing has to exist yet.
    for (std::size_t start = 0; start < name.size();) {
        std::size_t end = std::min(name.find_first_of("/\\", start), name.size());
        if (name.substr(start, end - start) == "..")
            return refuse();
        start = end + 1;
    }
    return std::string(folder) + "/" + std::string(name);
}

Result<std::string> Files::Read(const std::string& path) {
    Descriptor file(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (!file)
        return SystemFailure("open", path);
    struct stat about{};
    if (::fstat(file, &about) != 0)
        return SystemFailure("read", path);
    // A file of 10 bytes gets room for 11: the first read can take all 10, and the next finds the
    // end without growing the buffer.
    std::string bytes(about.st_size + 1, '\0'); // with room to see the end
    std::size_t length = 0;
    while (true) {
        // A read into no room gives 0, which would pass for the end of the file.
        if (length == bytes.size())
            bytes.resize(length * 2); // it grows, or has no size, as in /proc
        auto got = ::read(file, bytes.data() + length, bytes.size() - length);
        if (got < 0 && errno == EINTR)
            continue;
        if (got < 0)
            return SystemFailure("read", path);
        if (got == 0)
            break;
        length += got;
    }
    bytes.resize(length);
    return bytes;
}

Result<void> Files::Write(const std::string& path, std::string_view bytes) {
    std::string folder = FolderOf(path);
    if (auto made = MakeFolder(folder); !made)
        return made;
    // In the same folder, because a rename can't cross file systems. Whoever opens `path`
    // meanwhile finds the old file or the whole new one; mkostemp puts the real letters into
    // `beside`.
    std::string beside = path + std::string(HalfWritten) + "XXXXXX";
    Descriptor file(::mkostemp(beside.data(), O_CLOEXEC));
    if (!file)
        return SystemFailure("write", path);
    // The bytes must be on the disk before the rename, or a crash could leave the new name with a
    // file that is empty or cut short.
    if (!WriteAll(file, bytes) || ::fsync(file) != 0 || !file.Close() ||
        ::rename(beside.c_str(), path.c_str()) != 0) {
        // Made before the unlink, which may change errno.
        auto failure = SystemFailure("write", path);
        ::unlink(beside.c_str());
        return failure;
    }
    // The new name lasts only once the folder is on the disk too.
    Descriptor parent(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    // On a failure here the new file already stands under its name.
    if (!parent || ::fsync(parent) != 0)
        return SystemFailure("write", folder);
    return {};
}

void Files::ReadLater(std::string path, const Callback<Result<std::string>>& done) {
    FileWorker().Run([path = std::move(path)] { return Read(path); }, done);
}

void Files::WriteLater(std::string path, std::string bytes, const Callback<Result<void>>& done) {
    FileWorker().Run(
        [path = std::move(path), bytes = std::move(bytes)] { return Write(path, bytes); }, done);
}

void Files::FinishWriting() {
    std::promise<void> done;
    FileWorker().Run([&] {
        done.set_value();
        return true;
    });
    // The job holds `done` by reference, so this wait also keeps it alive until its value is set.
    done.get_future().wait();
}

bool Files::IsFile(const std::string& path) {
    std::error_code error;
    return fs::is_regular_file(path, error);
}

bool Files::Exists(const std::string& path) {
    struct stat about{};
    // lstat doesn't follow links, so a link to nothing exists too. Errors other than a missing
    // path, such as a forbidden folder, count as existing, since nobody can tell.
    return ::lstat(path.c_str(), &about) == 0 || (errno != ENOENT && errno != ENOTDIR);
}

bool Files::IsFolder(const std::string& path) {
    std::error_code error;
    return fs::is_directory(path, error);
}

long long Files::Size(const std::string& path) {
    std::error_code error;
    auto size = fs::file_size(path, error);
    return error ? -1 : static_cast<long long>(size);
}

Result<void> Files::MakeFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    if (error)
        return Failure("cannot make the folder " + path + ": " + error.message());
    return {};
}

Result<void> Files::RemoveFile(const std::string& path) {
    // A file that is already gone is a success. An empty path gives ENOENT as well, so it is told
    // apart and fails.
    if (::unlink(path.c_str()) != 0 && (errno != ENOENT || path.empty()))
        return SystemFailure("remove the file", path);
    return {};
}

Result<void> Files::RemoveFolder(const std::string& folder) {
    // A "/" at the end of a link would lead into the folder that it stands for.
    std::string path = folder.substr(0, folder.find_last_not_of('/') + 1);
    std::error_code error;
    // "" and "/" both end up empty here and are refused, as are files and links, even links to
    // folders. A missing folder passes, and removing it succeeds.
    if (path.empty() || (Exists(path) && !fs::is_directory(fs::symlink_status(path, error))))
        return Failure("cannot remove the folder " + path + ": it is none");
    fs::remove_all(path, error);
    if (error)
        return Failure("cannot remove the folder " + path + ": " + error.message());
    return {};
}

void Files::RemoveHalfWritten(const std::string& folder) {
    // Another client may be writing beside this one.
    auto old = fs::file_time_type::clock::now() - std::chrono::minutes(1);
    std::error_code error;
    // The ending has 8 characters, ".~" and six letters, as in "a.txt.~Ab12Cd"; a name must have
    // something before it.
    for (const std::string& name : Walk(folder))
        if (name.size() > 8 && name.substr(name.size() - 8).starts_with(HalfWritten) &&
            fs::last_write_time(folder + "/" + name, error) < old && !error)
            ::unlink((folder + "/" + name).c_str());
}

Result<void> Files::Move(const std::string& from, const std::string& to) {
    std::error_code error;
    fs::rename(from, to, error);
    if (error)
        return Failure("cannot move " + from + " to " + to + ": " + error.message());
    return {};
}

long long Files::FreeSpace(const std::string& path) {
    std::error_code error;
    fs::path there = path;
    // Climbs to the nearest folder that exists: for /data/new/x with only /data there, the space
    // of /data is told.
    while (!fs::exists(there, error) && there.has_relative_path()) // it is yet to be made
        there = there.parent_path();
    auto space = fs::space(there, error);
    return error ? 0 : static_cast<long long>(space.available);
}

std::vector<std::string> Files::List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    // increment takes the error where ++ would throw. A missing folder gives an empty list, and an
    // error midway ends the list early.
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error))
        names.push_back(entry->path().filename().string() +
                        (entry->is_directory(error) ? "/" : ""));
    std::ranges::sort(names);
    return names;
}

std::vector<std::string> Files::Walk(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    // Links to folders aren't entered, so a link in a circle can't keep this going; links to files
    // are listed.
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error))
        if (entry->is_regular_file(error))
            names.push_back(entry->path().lexically_relative(folder).string());
    std::ranges::sort(names);
    return names;
}

} // namespace engine
