#include "engine/gfx/GlBackend.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

#include <GLES3/gl3.h>

#include <array>
#include <cstring>

namespace engine {

namespace {

GLenum PixelFormat(const TextureInfo& info) {
    return info.format == TextureInfo::Format::R8 ? GL_RED : GL_RGBA;
}

GLenum FactorOf(BlendFactor factor) {
    switch (factor) {
    case BlendFactor::Zero: return GL_ZERO;
    case BlendFactor::One: return GL_ONE;
    case BlendFactor::SourceAlpha: return GL_SRC_ALPHA;
    case BlendFactor::OneMinusSourceAlpha: return GL_ONE_MINUS_SRC_ALPHA;
    }
    return GL_ONE;
}

void Switch(GLenum what, bool on) {
    if (on)
        glEnable(what);
    else
        glDisable(what);
}

} // namespace

GlBackend::GlBackend(std::unique_ptr<GlContext> context) : context_(std::move(context)) {
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glGenFramebuffers(1, &reader_);
}

// The context takes everything made in it along.
GlBackend::~GlBackend() = default;

unsigned GlBackend::MakeTexture(const TextureInfo& info) {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    int levels = 1;
    if (info.mipMaps)
        while (std::max(info.width, info.height) >> levels)
            ++levels;
    bool coverage = info.format == TextureInfo::Format::R8;
    glTexStorage2D(GL_TEXTURE_2D, levels, coverage ? GL_R8 : GL_RGBA8, info.width, info.height);
    if (coverage) {
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
    }
    SetSampling(Tag(texture), info);
    return Tag(texture);
}

void GlBackend::SetSampling(unsigned texture, const TextureInfo& info) {
    if (!Name(texture))
        return;
    bool smooth = info.filter == TextureInfo::Filter::Smooth;
    GLint wrap = info.wrap == TextureInfo::Wrap::Clamp    ? GL_CLAMP_TO_EDGE
                 : info.wrap == TextureInfo::Wrap::Repeat ? GL_REPEAT
                                                          : GL_MIRRORED_REPEAT;
    glBindTexture(GL_TEXTURE_2D, Name(texture));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    !smooth        ? GL_NEAREST
                    : info.mipMaps ? GL_LINEAR_MIPMAP_LINEAR
                                   : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

void GlBackend::WriteTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                             int height, const std::uint8_t* pixels) {
    if (!Name(texture))
        return;
    glBindTexture(GL_TEXTURE_2D, Name(texture));
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, PixelFormat(info), GL_UNSIGNED_BYTE,
                    pixels);
    if (info.mipMaps)
        staleMipMaps_.insert(Name(texture));
}

void GlBackend::ReadTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                            int height, std::uint8_t* pixels) {
    std::size_t count = std::size_t(width) * height;
    std::size_t size = info.format == TextureInfo::Format::R8 ? 1 : 4;
    if (!Name(texture)) {
        std::memset(pixels, 0, count * size);
        return;
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, reader_);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Name(texture),
                           0);
    if (size == 4) {
        glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    } else { // only four channels are sure to be readable
        std::vector<std::uint8_t> all(count * 4);
        glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, all.data());
        for (std::size_t i = 0; i < count; ++i)
            pixels[i] = all[i * 4];
    }
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, 0, 0);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target_);
}

void GlBackend::DeleteTexture(unsigned texture) {
    GLuint name = Name(texture);
    staleMipMaps_.erase(name);
    if (name)
        glDeleteTextures(1, &name);
}

unsigned GlBackend::MakeTarget(unsigned texture, int width, int height, bool depth) {
    GLuint target = 0;
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Name(texture), 0);
    if (depth) {
        GLuint buffer = 0;
        glGenRenderbuffers(1, &buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, buffer);
        depthBuffers_[target] = buffer;
    }
    glBindFramebuffer(GL_FRAMEBUFFER, target_);
    return Tag(target);
}

void GlBackend::DeleteTarget(unsigned target) {
    GLuint name = Name(target);
    if (!name)
        return;
    if (name == target_)
        SetTarget(0, 1, 1);
    if (auto depth = depthBuffers_.extract(name))
        glDeleteRenderbuffers(1, &depth.mapped());
    glDeleteFramebuffers(1, &name);
}

void GlBackend::SetTarget(unsigned target, int width, int height) {
    target_ = Name(target);
    glBindFramebuffer(GL_FRAMEBUFFER, target_);
    glViewport(0, 0, width, height);
}

void GlBackend::ClearTarget(const float* colour, bool depth) {
    glDepthMask(GL_TRUE);
    if (colour)
        glClearColor(colour[0], colour[1], colour[2], colour[3]);
    glClear((colour ? GL_COLOR_BUFFER_BIT : 0) | (depth ? GL_DEPTH_BUFFER_BIT : 0));
}

void GlBackend::CopyTarget(unsigned from, int width, int height, unsigned to, int toWidth,
                           int toHeight) {
    if (!Name(from) || !Name(to))
        return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Name(from));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, Name(to));
    glBlitFramebuffer(0, 0, width, height, 0, 0, toWidth, toHeight, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, target_);
}

void GlBackend::Present(unsigned target, int width, int height) {
    if (!Name(target))
        return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Name(target));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    if (context_->HasScreen())
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    context_->Present();
    glBindFramebuffer(GL_FRAMEBUFFER, target_);
}

unsigned GlBackend::MakeMesh(const std::vector<VertexField>& fields, int bytesPerVertex) {
    GLuint array = 0;
    Mesh mesh;
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &mesh.vertices);
    glGenBuffers(1, &mesh.indices);
    glBindVertexArray(array);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.indices);
    glBindBuffer(GL_ARRAY_BUFFER, mesh.vertices);
    for (const VertexField& field : fields) {
        GLenum type = field.type == VertexField::Type::Float   ? GL_FLOAT
                      : field.type == VertexField::Type::Short ? GL_UNSIGNED_SHORT
                                                               : GL_UNSIGNED_BYTE;
        glEnableVertexAttribArray(field.location);
        glVertexAttribPointer(field.location, field.count, type,
                              field.type == VertexField::Type::Fraction, bytesPerVertex,
                              reinterpret_cast<const void*>(std::uintptr_t(field.offset)));
    }
    glBindVertexArray(0);
    meshes_[array] = mesh;
    return Tag(array);
}

void GlBackend::SetVertices(unsigned mesh, std::span<const std::byte> bytes, bool streaming) {
    auto found = meshes_.find(Name(mesh));
    if (found == meshes_.end())
        return;
    glBindBuffer(GL_ARRAY_BUFFER, found->second.vertices);
    glBufferData(GL_ARRAY_BUFFER, bytes.size(), bytes.data(),
                 streaming ? GL_STREAM_DRAW : GL_STATIC_DRAW);
}

void GlBackend::UpdateVertices(unsigned mesh, std::size_t offset,
                               std::span<const std::byte> bytes) {
    auto found = meshes_.find(Name(mesh));
    if (found == meshes_.end())
        return;
    glBindBuffer(GL_ARRAY_BUFFER, found->second.vertices);
    glBufferSubData(GL_ARRAY_BUFFER, offset, bytes.size(), bytes.data());
}

void GlBackend::SetIndices(unsigned mesh, std::span<const std::uint32_t> indices) {
    auto found = meshes_.find(Name(mesh));
    if (found == meshes_.end())
        return;
    glBindVertexArray(found->first); // holds the binding of indices
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size_bytes(), indices.data(), GL_STATIC_DRAW);
    glBindVertexArray(0);
}

void GlBackend::DeleteMesh(unsigned mesh) {
    auto found = meshes_.extract(Name(mesh));
    if (!found)
        return;
    GLuint array = found.key();
    glDeleteVertexArrays(1, &array);
    glDeleteBuffers(1, &found.mapped().vertices);
    glDeleteBuffers(1, &found.mapped().indices);
}

void GlBackend::UseProgram(unsigned program, const DrawState& state) {
    glUseProgram(Name(program));
    // Opacity adds up whatever the colour's factors are, so that targets with a clear background
    // end up with the right one.
    Switch(GL_BLEND, state.source != BlendFactor::One || state.destination != BlendFactor::Zero);
    glBlendFuncSeparate(FactorOf(state.source), FactorOf(state.destination), GL_ONE,
                        state.destination == BlendFactor::One ? GL_ONE
                                                              : GL_ONE_MINUS_SRC_ALPHA);
    // Without the test no depth would be written either.
    Switch(GL_DEPTH_TEST, state.testsDepth || state.writesDepth);
    glDepthFunc(state.testsDepth ? GL_LEQUAL : GL_ALWAYS);
    glDepthMask(state.writesDepth);
    Switch(GL_CULL_FACE, state.cull != 0);
    glCullFace(state.cull == 1 ? GL_FRONT : GL_BACK);
    // The world is left-handed: seen from the front, triangles run clockwise.
    glFrontFace(GL_CW);
}

void GlBackend::SetUniform(const Uniform& uniform, const float* values, int count) {
    switch (uniform.type) {
    case Uniform::Type::Float: glUniform1fv(uniform.location, count, values); break;
    case Uniform::Type::Vector2: glUniform2fv(uniform.location, count, values); break;
    case Uniform::Type::Vector3: glUniform3fv(uniform.location, count, values); break;
    case Uniform::Type::Vector4: glUniform4fv(uniform.location, count, values); break;
    case Uniform::Type::Matrix:
        glUniformMatrix4fv(uniform.location, count, GL_FALSE, values);
        break;
    case Uniform::Type::Int: glUniform1i(uniform.location, int(values[0])); break;
    case Uniform::Type::Texture: break; // its unit was set when the program was made
    }
}

void GlBackend::SetTexture(int unit, unsigned texture) {
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, Name(texture));
    if (!staleMipMaps_.empty() && staleMipMaps_.erase(Name(texture)))
        glGenerateMipmap(GL_TEXTURE_2D);
    glActiveTexture(GL_TEXTURE0);
}

void GlBackend::Draw(unsigned mesh, int first, int count) {
    if (!Name(mesh))
        return;
    glBindVertexArray(Name(mesh));
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::uintptr_t(first) * sizeof(std::uint32_t)));
    glBindVertexArray(0);
}

} // namespace engine
