/*
 * Walks a template's YAML tree, through values but not keys, and gathers the texts that start with
 * "models/".
 */
#include "engine/templates/TemplateModels.h"

#include "engine/templates/TemplateFile.h"

namespace engine {

static void Collect(const Yaml& yaml, std::vector<std::string>& models) {
    if (yaml.AsText().starts_with("models/"))
        models.push_back(yaml.AsText());
    for (const Yaml& item : yaml.Items())
        Collect(item, models);
    for (const Yaml::Member& member : yaml.Members())
        Collect(member.value, models);
}

// Repeated models stay in the list, and other templates named in this one aren't opened.
std::vector<std::string> ModelsOfTemplate(std::string_view path) {
    std::vector<std::string> models;
    if (auto file = TemplateFile::Load("templates/" + std::string(path)))
        Collect((*file)->Top(), models);
    return models;
}

} // namespace engine
