// The short words of templates for what stands in nearly every view: `text`, `icon`, `fill`, `row`.
// Each is a field of a behaviour, which the node gets if it has none yet. docs/templates.md lists
// them.
#pragma once

#include "engine/data/Yaml.h"
#include "engine/math/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Json;
class Type;

struct TemplateWord {
    std::string_view word;
    // The first of them that the node has gets the value; without any, the first is added.
    std::vector<const Type*> classes;
    std::string_view field;                 // none: the word only adds the class
    Json (*convert)(const Yaml&) = nullptr; // where the value is written another way
    bool adds = true;                       // false: one of the classes has to be there
};

// In the order in which their behaviours are added, so that texts lie above fills.
const std::vector<TemplateWord>& TemplateWords();
const TemplateWord* FindTemplateWord(std::string_view word);

// -- Values as templates write them --------------------------------------------------------------
float TemplateNumber(const Yaml& value); // a number, or a length of the theme
// One for all sides, [across, down], or [left, top, right, bottom]; in this order.
Vector4 TemplateSides(const Yaml& value);
std::string TemplateEnumName(std::string_view name); // "top-left" is TopLeft

} // namespace engine
