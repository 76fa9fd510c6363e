// Compiling and linking for GlBackend.
#include "engine/base/Numbers.h"
#include "engine/gfx/GlBackend.h"

#include <GLES3/gl3.h>

#include <array>
#include <optional>

namespace engine {

namespace {

// GL types without a match here, such as integer vectors, give nothing, and MakeProgram leaves
// their uniforms out.
std::optional<Uniform::Type> TypeOf(GLenum type) {
    switch (type) {
    case GL_FLOAT: return Uniform::Type::Float;
    case GL_INT:
    case GL_BOOL: return Uniform::Type::Int;
    case GL_FLOAT_VEC2: return Uniform::Type::Vector2;
    case GL_FLOAT_VEC3: return Uniform::Type::Vector3;
    case GL_FLOAT_VEC4: return Uniform::Type::Vector4;
    case GL_FLOAT_MAT4: return Uniform::Type::Matrix;
    case GL_SAMPLER_2D:
    case GL_SAMPLER_2D_SHADOW: return Uniform::Type::Texture;
    default: return std::nullopt;
    }
}

// The caller owns the shader it gets. On failure the log is read before the shader is deleted,
// since it goes with it; the array cuts a longer one to fit 4096 bytes.
Result<GLuint> Compile(GLenum kind, const std::string& text) {
    GLuint shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good)
        return shader;
    std::array<char, 4096> message{};
    glGetShaderInfoLog(shader, message.size(), nullptr, message.data());
    glDeleteShader(shader);
    return Failure(
        Format("{0} part: {1}", kind == GL_VERTEX_SHADER ? "vertex" : "fragment", message.data()));
}

} // namespace

// Compiles both parts, links them and lists the uniforms that GL still finds in use. Each failing
// path deletes what was made so far, so a failure leaves no shader or program behind.
Result<ShaderProgram> GlBackend::MakeProgram(const std::string& vertex,
                                             const std::string& fragment) {
    auto first = Compile(GL_VERTEX_SHADER, vertex);
    if (!first)
        return Failure(first.error());
    auto second = Compile(GL_FRAGMENT_SHADER, fragment);
    if (!second) {
        glDeleteShader(*first);
        return Failure(second.error());
    }
    GLuint program = glCreateProgram();
    for (GLuint shader : {*first, *second}) {
        glAttachShader(program, shader);
        glDeleteShader(shader); // once the program goes
    }
    glLinkProgram(program);
    GLint good = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &good);
    if (!good) {
        std::array<char, 4096> message{};
        glGetProgramInfoLog(program, message.size(), nullptr, message.data());
        glDeleteProgram(program);
        return Failure(message.data());
    }

    ShaderProgram made{.handle = Tag(program), .uniforms = {}};
    GLint uniforms = 0, units = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &uniforms);
    // glUniform1i below needs the program in use. program_ has to say so, or the next UseProgram
    // could leave this one in use in place of another.
    glUseProgram(program);
    program_ = Tag(program);
    for (GLint i = 0; i < uniforms; ++i) {
        std::array<char, 256> name{};
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program, i, name.size(), nullptr, &size, &type, name.data());
        auto known = TypeOf(type);
        GLint location = glGetUniformLocation(program, name.data());
        // Uniforms inside blocks have no location of their own, and GL answers -1 for them.
        if (!known || location < 0)
            continue;
        std::string_view plain = name.data();
        // GL names an array by its first element, as in pictures[0]; values are looked up by the
        // part before the bracket.
        plain = plain.substr(0, plain.find('['));
        // Each texture of an array is a value of its own: pictures0, pictures1 ...
        for (GLint part = 0; part < (*known == Uniform::Type::Texture ? size : 1); ++part) {
            // An array of 3 textures becomes three uniforms with a unit each, while an array of
            // numbers stays one uniform with its count.
            Uniform uniform{.name = size > 1 && *known == Uniform::Type::Texture
                                        ? std::string(plain) + ToText(part)
                                        : std::string(plain),
                            .type = *known,
                            .location = location + part,
                            .count = size};
            if (*known == Uniform::Type::Texture) {
                uniform.unit = units++;
                glUniform1i(uniform.location, uniform.unit);
            }
            made.uniforms.push_back(uniform);
        }
    }
    return made;
}

void GlBackend::DeleteProgram(unsigned program) {
    glDeleteProgram(Name(program));
    // GL may give the number to a new program, which UseProgram could otherwise take for the one
    // in use.
    if (program_ == program)
        program_ = 0;
}

} // namespace engine
