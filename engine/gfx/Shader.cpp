/*
 * Loads shaders by name, has ShaderText take their text apart, and compiles a program for each set
 * of keywords when it is first asked for. A set is a mask of bits, numbered by the order of
 * `keywords_`; KeywordBit gives the bit, Program takes the mask.
 */
#include "engine/gfx/Shader.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/files/Content.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/ShaderText.h"

#include <algorithm>
#include <map>

namespace engine {

DESCRIBE(Shader, Object)

static Result<std::string> ReadShader(const std::string& name) {
    // Serves Find and, through the parser, "#include light", which thus reads shaders/light.glsl.
    return Content::Read("shaders/" + name + ".glsl");
}

Shader::Shader(std::string name, std::string_view text) : name_(std::move(name)) {
    if (text.empty())
        return;
    auto parsed = ShaderText::Parse(text, &ReadShader);
    if (!parsed)
        throw Error(Format("shader {0}: {1}", name_, parsed.error()));
    vertex_ = std::move(parsed->vertex);
    fragment_ = std::move(parsed->fragment);
    keywords_ = std::move(parsed->keywords);
    passes_ = std::move(parsed->passes);
    defaults_ = std::move(parsed->defaults);
}

Shader::~Shader() {
    for (auto& [keywords, program] : programs_)
        Graphics::GetBackend().DeleteProgram(program->handle);
}

Ref<Shader> Shader::Find(std::string_view name) {
    static PerWorld<std::map<std::string, Ref<Shader>, std::less<>>> shaders;
    // An entry whose shader is gone counts as unknown and is loaded anew.
    if (auto known = shaders->find(name); known != shaders->end() && known->second)
        return known->second;
    auto text = ReadShader(std::string(name));
    if (!text) {
        Log::Error(Format("no shader {0}: {1}", name, text.error()));
        return {};
    }
    // Only found files are noted, so a missing one is looked for, and logged, at each call.
    return (*shaders)[std::string(name)] = Create<Shader>(std::string(name), *text);
}

std::uint64_t Shader::KeywordBit(std::string_view keyword) const {
    auto place = std::find(keywords_.begin(), keywords_.end(), keyword);
    // The third keyword has the bit 1 << 2 = 4. An unknown one gives 0 and changes nothing when
    // added to a mask with "or".
    return place == keywords_.end() ? 0 : std::uint64_t(1) << (place - keywords_.begin());
}

ShaderProgram* Shader::Program(std::uint64_t keywords) {
    for (auto& [known, program] : programs_)
        if (known == keywords)
            return program->handle ? program.get() : nullptr;
    auto made = Graphics::GetBackend().MakeProgram(
        ShaderText::WithKeywords(vertex_, keywords_, keywords),
        ShaderText::WithKeywords(fragment_, keywords_, keywords));
    if (!made)
        Log::Error(Format("shader {0} doesn't compile: {1}", name_, made.error()));
    // A failure is kept too, as an empty program, so that the search above answers null next time
    // without compiling or logging again. Pointers handed out stay good while the list grows,
    // since each program has its own allocation.
    auto& added = programs_.emplace_back(
        keywords, std::make_unique<ShaderProgram>(made.value_or(ShaderProgram())));
    return made ? added.second.get() : nullptr;
}

} // namespace engine
