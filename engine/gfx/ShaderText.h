// ShaderText: reads a shader file into what each half compiles, its keywords and default values.
#pragma once

#include "engine/gfx/ValueTable.h"

#include <functional>
#include <string>

namespace engine {

struct ShaderText {
    std::string vertex, fragment;
    std::vector<std::string> keywords;
    ValueTable defaults;

    // `include` gives the text of a file named by "#include".
    using Include = std::function<Result<std::string>(const std::string& name)>;
    static Result<ShaderText> Parse(std::string_view text, const Include& include);

    // A half with its keywords switched on, ready to compile.
    static std::string WithKeywords(const std::string& half,
                                    const std::vector<std::string>& keywords, std::uint64_t on);
};

} // namespace engine
