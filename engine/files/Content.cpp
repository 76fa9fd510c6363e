/*
 * Keeps sources of files in an order and asks them in turn for a name: the first that has it gives
 * the file. Add, Remove and Prefer change the parts that the order is made from, and Arrange must
 * follow each such change, since Find and Names see only `inOrder`. Arrange also gives out a new
 * edition, by which others can tell that what they remember may be out of date.
 */
#include "engine/files/Content.h"

#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/files/Files.h"

#include <set>

namespace engine {

// -- A folder ----------------------------------------------------------------------------------------

bool FolderSource::Has(const std::string& name) const {
    std::string path = Identity() + "/" + name;
    return name.ends_with('/') ? Files::IsFolder(path) : Files::IsFile(path);
}

Result<std::string> FolderSource::Read(const std::string& name) const {
    return Files::Read(Identity() + "/" + name);
}

std::vector<std::string> FolderSource::Names(const std::string& folder) const {
    std::vector<std::string> names = Files::Walk(Identity() + "/" + folder);
    for (std::string& name : names)
        name.insert(0, folder);
    return names;
}

// -- All sources -------------------------------------------------------------------------------------

namespace {

int edition = 0, newest = 0; // not per world: what was remembered by them isn't, either

struct Sources {
    Sources() { Arrange(); }

    std::vector<Content::Source> before, after;
    Content::Source installed = std::make_shared<FolderSource>(Files::ContentFolder());
    Content::Source preferred;
    std::vector<Content::Source> inOrder;

    void Arrange() {
        inOrder = before;
        inOrder.push_back(installed);
        inOrder.insert(inOrder.end(), after.begin(), after.end());
        if (preferred)
            inOrder.insert(inOrder.begin(), preferred);
        // `newest` only grows, while `edition` may go back after a Prefer, so a later order
        // doesn't get a number that was used before.
        edition = ++newest;
    }
};

PerWorld<Sources> sources;

} // namespace

Result<ContentFile> Content::Find(std::string_view name) {
    // Checked before a source is asked, as FolderSource puts the name behind a path.
    if (auto safe = Files::Below("", name); !safe)
        return Failure(safe.error());
    std::string wanted(name);
    for (const Source& source : sources->inOrder)
        if (source->Has(wanted))
            return ContentFile{source, std::move(wanted)};
    return Failure("there is no file " + wanted);
}

Result<ContentFile> Content::Find(std::string_view name,
                                  const std::vector<std::string_view>& endings) {
    // The ending counts before the source: with .png and .jpg, a .png in the last source wins over
    // a .jpg in the first.
    for (std::string_view ending : endings)
        if (auto found = Find(std::string(name) + std::string(ending)))
            return found;
    return Failure("there is no file " + std::string(name));
}

Result<std::string> Content::Read(std::string_view name) {
    auto file = Find(name);
    return file ? file->Read() : Failure(file.error());
}

void Content::ReadLater(std::string name, const Callback<Result<std::string>>& done) {
    MainThread::Post([name = std::move(name), done] { done(Read(name)); });
}

std::vector<std::string> Content::Names(const std::string& folder) {
    // The set keeps one of each name that several sources have, and sorts them.
    std::set<std::string> names;
    for (const Source& source : sources->inOrder)
        for (std::string& name : source->Names(folder))
            names.insert(std::move(name));
    return {names.begin(), names.end()};
}

void Content::Add(const Source& source, Place place) {
    auto& list = place == Place::BeforeInstalled ? sources->before : sources->after;
    list.push_back(source);
    sources->Arrange();
}

void Content::Remove(const Source& source) {
    // Sources are compared by pointer, not by Identity().
    if (std::erase(sources->before, source) + std::erase(sources->after, source) > 0)
        sources->Arrange();
}

Content::Prefer::Prefer(Source source)
    : before_(std::exchange(sources->preferred, std::move(source))), editionBefore_(edition) {
    sources->Arrange();
    edition_ = edition;
}

Content::Prefer::~Prefer() {
    // If the edition was 5, the constructor made 6 and Arrange now makes 7; with 6 still in force
    // until here, nothing else changed and 5 is true again. Had an Add come between, the new
    // number would stay.
    const bool isAsBefore = edition == edition_; // no other source came or went meanwhile
    sources->preferred = std::move(before_);
    sources->Arrange();
    if (isAsBefore)
        edition = editionBefore_;
}

int Content::Edition() {
    *sources; // in a new world this makes the sources, which changes the edition
    return edition;
}

} // namespace engine
