// ShaderText: reads a shader file into what each half compiles, its keywords and default values.
#pragma once

#include "engine/gfx/ValueTable.h"

#include <functional>
#include <string>

namespace engine {

// A further way in which a shader draws: into shadows, or an outline around what it drew. Its name
// is a keyword that is on meanwhile.
struct ShaderPass {
    std::string name;
    std::string condition; // a keyword that the material must have; may be empty
    ValueTable states;
};

struct ShaderText {
    std::string vertex, fragment;
    std::vector<std::string> keywords;
    std::vector<ShaderPass> passes;
    ValueTable defaults;

    // `include` finds the text of another file by its name.
    using Include = std::function<Result<std::string>(const std::string& name)>;
    static Result<ShaderText> Parse(std::string_view text, const Include& include = {});

    // A half with its keywords switched on, ready to compile.
    static std::string WithKeywords(const std::string& half,
                                    const std::vector<std::string>& keywords, std::uint64_t on);
};

} // namespace engine
