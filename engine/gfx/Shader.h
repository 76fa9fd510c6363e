// Shader: a program for the graphics processor, from a text file in content/shaders. One file holds
// both halves and the defaults of its values:
//
//   #keywords TINTED GLOWING        // each may be on or off; "#ifdef TINTED" asks
//   #state _SrcBlend 1              // how it is drawn, unless the material says otherwise
//   #pass Outline if LINED _Cull 1  // drawn again with the keyword Outline on, see ShaderPass
//   #include light                  // the text of light.glsl, which may hold any of these lines
//   uniform vec4 _BaseColor = vec4(1, 1, 1, 1);
//   uniform sampler2D _BaseMap = white; // or clear
//   #vertex
//   layout(location = 0) in vec3 place; ...
//   #fragment
//   ...
//
// States: _SrcBlend and _DstBlend (BlendFactor), _ZWrite, _ZTest, _Cull (0 none, 1 front, 2 back)
// and _Queue, the order in which cameras draw: 2000 solid things, 3000 those that let light
// through.
#pragma once

#include "engine/gfx/ShaderText.h"

#include <memory>

namespace engine {

enum class BlendFactor {
    Zero,
    One,
    DestinationColour,
    SourceColour,
    OneMinusDestinationColour,
    SourceAlpha,
    OneMinusSourceColour,
    DestinationAlpha,
    OneMinusDestinationAlpha,
    OneMinusSourceAlpha = 10
};

struct ShaderProgram;

class Shader final : public Object {
    DESCRIBED(Shader)

    explicit Shader(std::string name = {}, std::string_view text = {});
    ~Shader() override;

    // The one of content/shaders/NAME.glsl, loaded once. None, and an error in the log, when there
    // is no such file.
    static Ref<Shader> Find(std::string_view name);

    const std::string& Name() const { return name_; }
    const ValueTable& Defaults() const { return defaults_; }
    const std::vector<std::string>& Keywords() const { return keywords_; }
    const std::vector<ShaderPass>& Passes() const { return passes_; }

    // The program with the keywords whose bits are set, in the order of Keywords(); compiled at its
    // first use. Null, and once an error in the log, when it doesn't compile.
    ShaderProgram* Program(std::uint64_t keywords = 0);
    std::uint64_t KeywordBit(std::string_view keyword) const; // 0 when the shader lacks it

private:
    std::string name_, vertex_, fragment_;
    std::vector<std::string> keywords_;
    std::vector<ShaderPass> passes_;
    ValueTable defaults_;
    std::vector<std::pair<std::uint64_t, std::unique_ptr<ShaderProgram>>> programs_;
};

} // namespace engine
