/*
 * Finds out which bundles of a package a device lacks, gathers them in a second folder and then
 * moves them over together. Compare holds the server's version text against the installed bundles
 * and both folders, Take stores what it asked for, and Complete adds the lists and ends in
 * PutInPlace. Open calls PutInPlace too before it hands out a PackageSource. The steps share only
 * files: VersionLogs.txt in the incoming folder means complete, in the package's folder it means
 * usable.
 */
#include "assets/update/PackageFolder.h"

#include "assets/update/PackageSource.h"
#include "engine/data/Checksum.h"
#include "engine/files/Files.h"
#include "engine/files/PackageWriter.h"

#include <filesystem>

using engine::Failure;
using engine::Files;
using engine::PackageWriter;

constexpr const char* KeptList = "kept.txt"; // the bundles of a whole update
constexpr const char* BaseFile = "base.txt"; // the version of what they were compared with

// -- The version file --------------------------------------------------------------------------------

static bool IsOwnFile(const std::string& name) {
    return name == PackageFolder::Versions || name == KeptList || name == BaseFile ||
           std::ranges::find(PackageFolder::Lists, name) != std::end(PackageFolder::Lists);
}

// A first line "x|12|origin" gives version 12 of plain files; what stands before the first bar
// isn't looked at. Each further line that isn't blank is name|size|checksum, and one bad line
// refuses the whole text.
Result<PackageVersion> PackageVersion::Parse(const std::string& text) {
    std::vector<std::string> lines = engine::Split(text, "\n");
    auto fields = [&](std::size_t line) { return engine::Split(engine::Trim(lines[line]), "|"); };
    auto refuse = [&](std::size_t line) {
        return Failure(Format("line {0} of the package's version can't be read", line + 1));
    };
    std::vector<std::string> head = fields(0);
    auto number = head.size() >= 2 ? engine::ParseInteger(head[1]) : std::nullopt;
    if (!number)
        return refuse(0);
    PackageVersion version;
    version.version = int(*number);
    version.isOfPlainFiles = head.size() > 2 && head[2] == "origin";
    for (std::size_t line = 1; line < lines.size(); ++line) {
        if (engine::Trim(lines[line]).empty())
            continue;
        std::vector<std::string> parts = fields(line);
        auto size = parts.size() == 3 ? engine::ParseInteger(parts[1]) : std::nullopt;
        auto checksum = size ? engine::ParseInteger(parts[2]) : std::nullopt;
        // Names become paths when bundles are written and moved. One that equals a file the
        // package folder keeps for itself is refused, since a bundle "kept.txt" would be
        // overwritten by the list of that name.
        if (!checksum || *size < 0 || !Files::Below("", parts[0]) || IsOwnFile(parts[0]))
            return refuse(line);
        version.bundles.push_back({parts[0], *size, unsigned(*checksum)});
    }
    return version;
}

// -- What differs ------------------------------------------------------------------------------------

PackageFolder::PackageFolder(const std::string& package)
    : package_(package), folder_(Files::DataFolder() + "/" + package),
      incoming_(folder_ + ".incoming") {
    // The name becomes a folder that Remove deletes with all it holds, so it must be one plain
    // name. With dots allowed, a package "Main.incoming" would share the folder where bundles of
    // "Main" gather.
    if (package.empty() || package.find_first_of("/\\.") != package.npos)
        throw Error("\"" + package + "\" is no package");
}

std::string PackageFolder::PlaceOf(const std::string& folder, const std::string& bundle) const {
    return folder + "/" + engine::Replace(bundle, "\\", "/");
}

bool PackageFolder::Holds(const std::string& folder, const PackageVersion::Bundle& bundle) const {
    std::string path = PlaceOf(folder, bundle.name);
    if (Files::Size(path) != bundle.size)
        return false;
    auto bytes = Files::Read(path);
    return bytes && engine::Checksum(*bytes) == bundle.checksum;
}

static Result<PackageVersion> VersionIn(const std::string& folder) {
    auto text = Files::Read(folder + "/" + PackageFolder::Versions);
    return text ? PackageVersion::Parse(*text) : Failure(text.error());
}

// The version file in the incoming folder goes first: from here on bundles of another version may
// gather there, and PutInPlace would otherwise take the mixture for a complete package.
PackageFolder::Difference PackageFolder::Compare(const std::string& versions, bool checkCRC) const {
    // Of an update that couldn't be put in place.
    (void)Files::RemoveFile(incoming_ + "/" + Versions);
    PackageWriter installed(Files::ContentFolder(), package_);
    auto local = VersionIn(folder_);
    // Takes the word of the folder's own version file, plus the size on the disk, to spare reading
    // the bundle. With checkCRC, or without a readable version file, Holds has to compute the
    // checksum instead.
    auto isTrusted = [&](const PackageVersion::Bundle& bundle) {
        return !checkCRC && local &&
               std::ranges::any_of(local->bundles, [&](const PackageVersion::Bundle& known) {
                   return known.name == bundle.name && known.checksum == bundle.checksum &&
                          Files::Size(PlaceOf(folder_, bundle.name)) == bundle.size;
               });
    };
    Difference difference;
    difference.localVersion = local ? local->version : installed.Version();
    difference.base = ToText(installed.Version());
    // value() needs a text that parses; PackageUpdate::Check has parsed the same text before it
    // calls this.
    for (const PackageVersion::Bundle& bundle : PackageVersion::Parse(versions).value().bundles) {
        auto own = installed.Bundles().find(bundle.name);
        if (own != installed.Bundles().end() && own->second.checksum == bundle.checksum &&
            own->second.size == bundle.size)
            continue;
        difference.kept.push_back(bundle.name);
        bool hasCome = Holds(incoming_, bundle);
        // PutInPlace moves whatever lies in the incoming folder under a kept name, so a stale file
        // would replace a right one that the package folder already holds.
        if (!hasCome) // an earlier update may have left another one there
            (void)Files::RemoveFile(PlaceOf(incoming_, bundle.name));
        if (!hasCome && !isTrusted(bundle) && !Holds(folder_, bundle))
            difference.toDownload.push_back(bundle);
    }
    auto before = engine::Split(Files::Read(folder_ + "/" + KeptList).value_or(""), "\n");
    std::erase(before, "");
    // An empty download list isn't enough: if the server drops c, kept shrinks from b, c to b and
    // nothing has to come, yet the folder must be brought up to date. The version and base texts
    // count only while something was kept, since Open gives nothing for an empty list.
    difference.isNone =
        difference.toDownload.empty() && before == difference.kept &&
        (before.empty() || (Files::Read(folder_ + "/" + Versions) == versions &&
                            Files::Read(folder_ + "/" + BaseFile) == difference.base));
    return difference;
}

// -- The new package ---------------------------------------------------------------------------------

Result<void> PackageFolder::Take(const PackageVersion::Bundle& bundle,
                                 const std::string& bytes) const {
    if ((long long)bytes.size() != bundle.size || engine::Checksum(bytes) != bundle.checksum)
        return Failure("the bundle " + bundle.name + " came damaged");
    return Files::Write(PlaceOf(incoming_, bundle.name), bytes);
}

Result<void> PackageFolder::Complete(const Difference& difference,
                                     const std::map<std::string, std::string>& lists,
                                     const std::string& versions) const {
    // Some networks answer with a page of their own instead of the list.
    auto files = lists.find(Lists[0]);
    if (files != lists.end() && !difference.kept.empty() && !files->second.contains("<Assets/"))
        return Failure("the list of its files is none");
    auto write = [&](const std::string& name, const std::string& text) {
        return Files::Write(incoming_ + "/" + name, text);
    };
    for (const auto& [name, text] : lists)
        if (auto written = write(name, text); !written)
            return written;
    if (auto written = write(KeptList, engine::Join(difference.kept, "\n")); !written)
        return written;
    if (auto written = write(BaseFile, difference.base); !written)
        return written;
    if (auto written = write(Versions, versions); !written) // says that everything is there
        return written;
    return PutInPlace();
}

// It can be cut off anywhere: the next call goes on from there.
Result<void> PackageFolder::PutInPlace() const {
    // Bundles may still be gathering there; they are left alone, and that counts as success.
    if (!Files::IsFile(incoming_ + "/" + Versions))
        return {};
    auto kept = Files::Read(incoming_ + "/" + KeptList);
    if (!kept)
        return Failure(kept.error());
    // Until its own version is there again, the folder is no package.
    if (auto removed = Files::RemoveFile(folder_ + "/" + Versions); !removed)
        return removed;
    std::set<std::string> files(std::begin(Lists), std::end(Lists));
    files.insert({KeptList, BaseFile});
    for (const std::string& bundle : engine::Split(*kept, "\n"))
        files.insert(engine::Replace(bundle, "\\", "/"));
    // Deletes what the new package no longer has. Bundles that stay as they are stand in the set
    // with "/" in their names, as on the disk, and so remain.
    for (const std::string& file : Files::Walk(folder_))
        if (!files.contains(file))
            if (auto removed = Files::RemoveFile(folder_ + "/" + file); !removed)
                return removed;
    // Splitting an empty list can give an empty name, which would stand for the folder itself.
    files.erase("");
    for (const std::string& file : files) {
        if (!Files::IsFile(incoming_ + "/" + file))
            continue; // it was here already
        auto moved = Files::MakeFolder(std::filesystem::path(folder_ + "/" + file).parent_path());
        if (moved)
            moved = Files::Move(incoming_ + "/" + file, folder_ + "/" + file);
        if (!moved)
            return moved;
    }
    // Moved after all the others, since Open takes a folder without this file for no package.
    if (auto moved = Files::Move(incoming_ + "/" + Versions, folder_ + "/" + Versions); !moved)
        return moved;
    return Files::RemoveFolder(incoming_);
}

// -- Use ---------------------------------------------------------------------------------------------

std::shared_ptr<const engine::ContentSource> PackageFolder::Open(bool evenIfOlder) const {
    if (auto placed = PutInPlace(); !placed) {
        Log::Error("the update of " + package_ + " can't be finished: " + placed.error());
        return {};
    }
    auto version = VersionIn(folder_);
    if (!version)
        return {};
    int installed = evenIfOlder ? 0 : PackageWriter(Files::ContentFolder(), package_).Version();
    // A version below the installed one still counts if it was compared with exactly this client.
    // Server version 10 beside installed 12 has the base "12" and is opened; once a client with 13
    // is installed, 10 is lower and the base differs, so there is none.
    if (version->version < installed && Files::Read(folder_ + "/" + BaseFile) != ToText(installed))
        return {};
    auto kept = engine::Split(Files::Read(folder_ + "/" + KeptList).value_or(""), "\n");
    std::erase(kept, "");
    if (kept.empty())
        return {};
    return PackageSource::Open(folder_, {kept.begin(), kept.end()});
}

// The incoming folder goes first: a complete update left there would be put in place by the next
// Open and bring the package back.
Result<void> PackageFolder::Remove() const {
    auto removed = Files::RemoveFolder(incoming_);
    return removed ? Files::RemoveFolder(folder_) : removed;
}
