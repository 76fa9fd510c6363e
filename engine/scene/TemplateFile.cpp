/*
 * Finds, reads and parses YAML templates below the content folder and keeps each parsed file for
 * the rest of the program. Load goes from path to text to Parse, and passes on the first failure
 * as its result. Components are files in one fixed folder, looked up by bare name.
 */
#include "engine/scene/TemplateFile.h"

#include "engine/files/Files.h"

#include <map>

namespace engine {

static Result<std::string> PathOf(std::string_view path) {
    return Files::Below(Files::ContentFolder(), std::string(path) + ".yaml");
}

bool TemplateFile::Exists(std::string_view path) {
    auto file = PathOf(path);
    return !path.empty() && file && Files::IsFile(*file);
}

Result<const TemplateFile*> TemplateFile::Load(std::string_view path) {
    // A map keeps its elements in place, so pointers handed out earlier hold while more files are
    // added.
    static std::map<std::string, TemplateFile, std::less<>> files;
    if (auto known = files.find(path); known != files.end())
        return &known->second;

    auto place = PathOf(path);
    // Failures aren't remembered, so a later call looks for the file again.
    if (!place || !Files::IsFile(*place))
        return Failure("there is no file " + std::string(path) + ".yaml");
    auto text = Files::Read(*place);
    if (!text)
        return Failure(text.error());
    auto file = Parse(path, *text);
    if (!file)
        return Failure(file.error());
    return &(files[std::string(path)] = std::move(*file));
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
    auto found = known.find(name);
    // Both answers are kept, so each name is checked on disk once. A name with a slash is never a
    // component.
    if (found == known.end())
        found =
            known.emplace(name, name.find('/') == name.npos && Exists(ComponentPath(name))).first;
    return found->second;
}

// "templates/components/Button" gives "Button"; a path without a slash stays whole.
std::string TemplateFile::Name() const { return path_.substr(path_.rfind('/') + 1); }

} // namespace engine
