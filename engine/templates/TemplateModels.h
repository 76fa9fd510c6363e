// TemplateModels: the models that a template names, to have them loaded before its first instance is built:
//
//   LoadModelsLater(ModelsOfTemplate("Charactor/Man"), {this, &Wardrobe::Show});
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// None when there is no such template.
std::vector<std::string> ModelsOfTemplate(std::string_view path);

} // namespace engine
