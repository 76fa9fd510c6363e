/*
 * Finds template files through Content, parses them as YAML and keeps the parsed result in memory.
 * Load looks up the file's place, then the cache, and parses only on a miss; components take the
 * same path under a fixed folder.
 */
#include "engine/templates/TemplateFile.h"

#include "engine/files/Content.h"

#include <map>

namespace engine {

bool TemplateFile::Exists(std::string_view path) {
    return !path.empty() && Content::Has(std::string(path) + ".yaml");
}

Result<const TemplateFile*> TemplateFile::Load(std::string_view path) {
    static std::map<std::string, TemplateFile> files;
    auto place = Content::Find(std::string(path) + ".yaml");
    if (!place)
        return Failure(place.error());
    // The key is the Id of the place found, not the path asked for. Entries aren't erased and a
    // std::map doesn't move its nodes, so returned pointers stay valid. Failures aren't kept, so
    // the next call tries again.
    if (auto known = files.find(place->Id()); known != files.end())
        return &known->second;
    auto text = place->Read();
    if (!text)
        return Failure(text.error());
    auto file = Parse(path, *text);
    if (!file)
        return Failure(file.error());
    return &(files[place->Id()] = std::move(*file));
}

Result<TemplateFile> TemplateFile::Parse(std::string_view path, std::string_view text) {
    auto yaml = Yaml::Parse(text, std::string(path) + ".yaml");
    if (!yaml)
        return Failure(yaml.error());
    if (!yaml->IsMap() && !yaml->IsNone())
        return Failure(yaml->Place() + ": expected words with their values");
    TemplateFile file;
    file.path_ = path;
    file.yaml_ = std::move(*yaml);
    return file;
}

static std::string ComponentPath(std::string_view name) {
    return "templates/components/" + std::string(name);
}

Result<const TemplateFile*> TemplateFile::LoadComponent(std::string_view name) {
    return Load(ComponentPath(name));
}

bool TemplateFile::IsComponent(std::string_view name) {
    static std::map<std::string, bool, std::less<>> known;
    static int edition = 0;
    if (std::exchange(edition, Content::Edition()) != edition)
        known.clear();
    auto found = known.find(name);
    // A name with a slash is refused before a file is looked for.
    if (found == known.end())
        found =
            known.emplace(name, name.find('/') == name.npos && Exists(ComponentPath(name))).first;
    return found->second;
}

// Without a slash, npos + 1 wraps to 0 and the whole path is the name.
std::string TemplateFile::Name() const { return path_.substr(path_.rfind('/') + 1); }

} // namespace engine
