/*
 * Opens a zip archive as a source of files that go by name. Both ways to open it lead to Make,
 * which refuses links and bad names, draws the identity from the list of entries and reads the
 * info file before anyone gets the bundle. Later calls look names up in a sorted map and read from
 * the archive by index.
 */
#include "engine/files/Bundle.h"

#include "engine/base/Numbers.h"
#include "engine/data/Yaml.h"
#include "engine/files/Files.h"

namespace engine {

Result<std::shared_ptr<const Bundle>> Bundle::Open(std::string bytes) {
    return Make(ZipReader::Open(std::move(bytes)));
}

Result<std::shared_ptr<const Bundle>> Bundle::OpenFile(const std::string& path) {
    return Make(ZipReader::OpenFile(path));
}

Result<std::shared_ptr<const Bundle>> Bundle::Make(Result<ZipReader> archive) {
    if (!archive)
        return Failure(archive.error());
    std::size_t mix = 0; // of names, sizes and checksums
    for (const ZipEntry& entry : archive->Entries()) {
        if (entry.isLink || !Files::Below("", entry.name))
            return Failure("the bundle holds a bad name: " + entry.name);
        // Each round takes in the hash of the one before, so the order of the entries counts too.
        // std::hash promises equal results only within one run, so the identity isn't one to
        // store.
        mix = std::hash<std::string>()(
            Format("{0}|{1}|{2}|{3}", mix, entry.name, entry.size, entry.checksum));
    }
    std::shared_ptr<Bundle> bundle(new Bundle(*std::move(archive), "bundle " + ToText(mix)));
    std::string info(InfoFile);
    auto text = bundle->Has(info) ? bundle->Read(info) : Failure("it has no " + info);
    auto yaml = text ? Yaml::Parse(*text, info) : Failure(text.error());
    if (!yaml)
        return Failure("the bundle can't be opened: " + yaml.error());
    bundle->info_.main = (*yaml)["main"].AsText();
    bundle->info_.path = (*yaml)["path"].AsText();
    for (const Yaml& name : (*yaml)["needs"].Items())
        bundle->info_.needs.push_back(name.AsText());
    return bundle;
}

Bundle::Bundle(ZipReader archive, std::string identity)
    : ContentSource(std::move(identity)), archive_(std::move(archive)) {
    for (std::size_t i = 0; i < archive_.Entries().size(); ++i)
        entries_.emplace(archive_.Entries()[i].name, i);
}

bool Bundle::Has(const std::string& name) const {
    // The first name not before "models/" is in that folder if any is, so a folder needs no entry
    // of its own.
    auto found = entries_.lower_bound(name);
    return found != entries_.end() &&
           (name.ends_with('/') ? found->first.starts_with(name) : found->first == name);
}

Result<std::string> Bundle::Read(const std::string& name) const {
    auto found = entries_.find(name);
    return found != entries_.end() ? archive_.Read(found->second)
                                   : Failure("the bundle has no file " + name);
}

std::vector<std::string> Bundle::Names(const std::string& folder) const {
    std::vector<std::string> names;
    // Names with the same beginning stand together in the map, so the first that differs ends the
    // folder; "" fits all.
    for (auto entry = entries_.lower_bound(folder);
         entry != entries_.end() && entry->first.starts_with(folder); ++entry)
        if (entry->first != InfoFile && !entry->first.ends_with('/'))
            names.push_back(entry->first);
    return names;
}

} // namespace engine
