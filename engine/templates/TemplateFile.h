// TemplateFile: a template as it was read from its file. Only for the template sources.
#pragma once

#include "engine/data/Yaml.h"

#include <string>
#include <string_view>

namespace engine {

class TemplateFile {
public:
    // `path` is that of the file in content/, without its ending. Each file is read once.
    static Result<const TemplateFile*> Load(std::string_view path);
    static Result<TemplateFile> Parse(std::string_view path, std::string_view text);
    static bool Exists(std::string_view path);
    // The template of content/templates/components that has this name, if any.
    static Result<const TemplateFile*> LoadComponent(std::string_view name);
    static bool IsComponent(std::string_view name);

    const Yaml& Top() const { return yaml_; }
    const Yaml& Kinds() const { return yaml_["kinds"]; }
    const Yaml& Options() const { return yaml_["options"]; }
    std::string Name() const; // of its top node: the file's

private:
    std::string path_;
    Yaml yaml_;
};

} // namespace engine
