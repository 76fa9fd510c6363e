/*
 * Sorts the files below a folder into one bundle for each folder that holds some, and gives out a
 * bundle's bytes or text lists of them all. The constructor does the looking: it walks the folder,
 * keeps the files of the package and measures each bundle, with size and checksum from a cache on
 * disk where the files are unchanged. The lists tell what was found then, while Pack() reads the
 * files anew at each call.
 */
#include "engine/files/PackageWriter.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/data/Checksum.h"
#include "engine/files/BundleWriter.h"
#include "engine/files/Files.h"

#include <sys/stat.h>

#include <ctime>

namespace engine {

namespace {

constexpr std::string_view AddOns = "/AddOns/";

// The slash put in front lets a folder AddOns at the very top match, too. For "Main" a file must
// lie in some folder, so those at the top are left out.
bool IsInPackage(const std::string& file, const std::string& package) {
    std::string path = "/" + file;
    if (package != "Main")
        return path.contains(std::string(AddOns) + package + "/");
    return file.contains('/') && !path.contains(AddOns) && !file.contains("/scripts/") &&
           !file.ends_with(".md");
}

// "pictures/icons/a.png" goes into "pictures\icons.ab": a folder within a folder becomes a bundle
// of its own.
std::string BundleOf(const std::string& file) {
    return Replace(file.substr(0, file.rfind('/')), "/", "\\") + ".ab";
}

// Sizes and checksums of bundles that were packed before, by what they were packed from. Packing
// everything takes a second.
class Memory {
public:
    Memory() {
        const char* home = std::getenv("HOME");
        const char* cache = std::getenv("XDG_CACHE_HOME");
        path_ = (cache ? std::string(cache) : std::string(home ? home : "/tmp") + "/.cache") +
                "/world/packed.txt";
        // A missing cache reads as empty text, and lines without exactly three parts are skipped.
        // Their bundles are just packed again.
        for (const std::string& line : Split(Files::Read(path_).value_or(""), "\n"))
            if (auto parts = Split(line, "|"); parts.size() == 3)
                known_[parts[0]] = {ToLong(parts[1]), unsigned(ToLong(parts[2]))};
    }
    ~Memory() {
        if (!isNew_)
            return;
        std::string text;
        for (const auto& [stamp, packed] : known_)
            text += Format("{0}|{1}|{2}\n", stamp, packed.first, packed.second);
        (void)Files::Write(path_, text); // it can be made again
    }

    const std::pair<long long, unsigned>* Find(const std::string& stamp) const {
        auto found = known_.find(stamp);
        return found == known_.end() ? nullptr : &found->second;
    }
    void Keep(const std::string& stamp, long long size, unsigned checksum) {
        known_[stamp] = {size, checksum};
        isNew_ = true;
    }

private:
    std::string path_;
    std::map<std::string, std::pair<long long, unsigned>> known_;
    bool isNew_ = false;
};

} // namespace

PackageWriter::PackageWriter(std::string folder, std::string package) : folder_(std::move(folder)) {
    for (std::string& file : Files::Walk(folder_))
        if (IsInPackage(file, package))
            bundles_[BundleOf(file)].files.push_back(std::move(file));
    Measure();
}

void PackageWriter::Measure() {
    // Lives for this call only: its destructor writes the cache, if a bundle had to be packed.
    Memory memory;
    for (auto& [name, bundle] : bundles_) {
        std::size_t mix = 0;
        for (const std::string& file : bundle.files) {
            struct stat about{};
            ::stat((folder_ + "/" + file).c_str(), &about);
            // The newest time of change among the files of all bundles, in seconds.
            version_ = std::max(version_, int(about.st_mtim.tv_sec));
            // Each round hashes the result of the one before, so the stamp depends on the name,
            // size and time of every file and on their order.
            mix = std::hash<std::string>()(Format("{0}|{1}|{2}|{3}|{4}", mix, file, about.st_size,
                                                  about.st_mtim.tv_sec, about.st_mtim.tv_nsec));
        }
        std::string stamp = ToText(mix);
        if (auto* known = memory.Find(stamp)) {
            std::tie(bundle.size, bundle.checksum) = *known;
        } else if (auto bytes = Pack(name)) {
            // If packing fails, size and checksum stay 0 and nothing is kept, so the next
            // PackageWriter tries again.
            bundle.size = (long long)bytes->size();
            bundle.checksum = Checksum(*bytes);
            memory.Keep(stamp, bundle.size, bundle.checksum);
        }
    }
}

Result<std::string> PackageWriter::Pack(const std::string& bundle) const {
    auto found = bundles_.find(bundle);
    if (found == bundles_.end())
        return Failure("there is no bundle " + bundle);
    BundleWriter writer;
    for (const std::string& file : found->second.files) {
        auto bytes = Files::Read(folder_ + "/" + file);
        if (!bytes)
            return bytes;
        writer.Add(file, *std::move(bytes));
    }
    return writer.Finish();
}

std::string PackageWriter::VersionLogs() const {
    std::time_t time = version_;
    char when[32];
    // In UTC, so the text doesn't depend on the time zone of the machine.
    std::strftime(when, sizeof when, "%Y-%m-%d %H:%M:%S", std::gmtime(&time));
    std::string text = Format("{0}|{1}|false\n", when, version_);
    for (const auto& [name, bundle] : bundles_)
        text += Format("{0}|{1}|{2}\n", name, bundle.size, bundle.checksum);
    return text;
}

std::string PackageWriter::FileLogs() const {
    std::string text;
    for (const auto& [name, bundle] : bundles_)
        for (const std::string& file : bundle.files)
            text += Format("<Assets/HotUpdateResources/{0}|{1}>\n", file, name);
    return text;
}

} // namespace engine
