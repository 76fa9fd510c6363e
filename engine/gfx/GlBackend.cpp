/*
 * Carries out drawing calls in OpenGL ES 3 and records what GL has set, so that repeated settings
 * can be skipped. Handles come out through Tag and go back in through Name. Drawing goes to
 * target_, into a framebuffer with several samples if the target has one, and TakeSamples brings
 * those into the texture before it is read. A draw needs SetTarget, UseProgram, then SetUniform
 * and SetTexture, then Draw. Methods that bind another framebuffer for their own work put the one
 * of target_ back.
 */
#include "engine/gfx/GlBackend.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

#include <GLES3/gl3.h>

#include <array>
#include <cstring>

namespace engine {

namespace {

struct PixelFormat {
    GLenum stored, order, type;
};

// Half without canBeBright leaves the switch and gets RGBA8, so its values then end at 1.
PixelFormat FormatOf(TextureInfo::Format format, bool canBeBright) {
    switch (format) {
    case TextureInfo::Format::R8: return {GL_R8, GL_RED, GL_UNSIGNED_BYTE};
    case TextureInfo::Format::Half:
        if (canBeBright)
            return {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT};
        break;
    case TextureInfo::Format::Float: return {GL_RGBA32F, GL_RGBA, GL_FLOAT};
    case TextureInfo::Format::Depth:
        return {GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT};
    case TextureInfo::Format::RGBA8: break;
    }
    return {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE};
}

// Factors can be numbers cast from material values, so one outside the enumeration is possible; it
// counts as One.
GLenum FactorOf(BlendFactor factor) {
    switch (factor) {
    case BlendFactor::Zero: return GL_ZERO;
    case BlendFactor::One: return GL_ONE;
    case BlendFactor::DestinationColour: return GL_DST_COLOR;
    case BlendFactor::SourceColour: return GL_SRC_COLOR;
    case BlendFactor::OneMinusDestinationColour: return GL_ONE_MINUS_DST_COLOR;
    case BlendFactor::SourceAlpha: return GL_SRC_ALPHA;
    case BlendFactor::OneMinusSourceColour: return GL_ONE_MINUS_SRC_COLOR;
    case BlendFactor::DestinationAlpha: return GL_DST_ALPHA;
    case BlendFactor::OneMinusDestinationAlpha: return GL_ONE_MINUS_DST_ALPHA;
    case BlendFactor::OneMinusSourceAlpha: return GL_ONE_MINUS_SRC_ALPHA;
    }
    return GL_ONE;
}

// The bool is GL's normalise flag: 255 reaches the shader as 1.0 from a Fraction, as 255.0 from a
// Byte. GL takes the packed Direction only with a field count of 4.
std::pair<GLenum, bool> TypeOf(VertexField::Type type) {
    switch (type) {
    case VertexField::Type::Float: return {GL_FLOAT, false};
    case VertexField::Type::Short: return {GL_UNSIGNED_SHORT, false};
    case VertexField::Type::Byte: return {GL_UNSIGNED_BYTE, false};
    case VertexField::Type::Fraction: return {GL_UNSIGNED_BYTE, true};
    case VertexField::Type::ShortFraction: return {GL_UNSIGNED_SHORT, true};
    case VertexField::Type::Direction: return {GL_INT_2_10_10_10_REV, true};
    }
    return {GL_FLOAT, false};
}

void Switch(GLenum what, bool on) {
    if (on)
        glEnable(what);
    else
        glDisable(what);
}

} // namespace

GlBackend::GlBackend(std::unique_ptr<GlContext> context) : context_(std::move(context)) {
    // GL's default of 4 expects rows to start at multiples of four bytes: an R8 row of 5 pixels
    // would be taken for 8 bytes, and the picture would shear.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glGenFramebuffers(1, &reader_);
    std::string_view extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    // Plain ES 3.0 can't draw into half floats, and MakeTexture clears a texture through a
    // framebuffer, so Half needs one of these extensions.
    canBeBright_ = extensions.contains("GL_EXT_color_buffer_half_float") ||
                   extensions.contains("GL_EXT_color_buffer_float");
}

// The context takes everything made in it along.
GlBackend::~GlBackend() = default;

unsigned GlBackend::MakeTexture(const TextureInfo& info) {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    Bind(texture);
    int levels = 1;
    // Halves the longer side until nothing is left: 256 >> 8 is 1 and 256 >> 9 is 0, so 256 pixels
    // get 9 levels.
    if (info.mipMaps)
        while (std::max(info.width, info.height) >> levels)
            ++levels;
    glTexStorage2D(GL_TEXTURE_2D, levels, FormatOf(info.format, canBeBright_).stored, info.width,
                   info.height);
    // The one channel is read as opacity over white: a byte of 255 samples as (1, 1, 1, 1), a 0 as
    // (1, 1, 1, 0).
    if (info.format == TextureInfo::Format::R8) {
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
    }
    SetSampling(Tag(texture), info);
    if (info.format == TextureInfo::Format::Depth || info.format == TextureInfo::Format::Float)
        return Tag(texture); // whoever makes one fills it

    // New memory holds anything.
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, reader_);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, 0, 0);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, DrawnBuffer(target_));
    // Just level 0 was cleared; SetTexture fills the smaller ones from it on first use.
    if (info.mipMaps)
        staleMipMaps_.insert(texture);
    return Tag(texture);
}

void GlBackend::SetSampling(unsigned texture, const TextureInfo& info) {
    if (!Name(texture))
        return;
    // ES 3.0 filters 32-bit floats only with an extension; without it a smooth one would sample as
    // black.
    bool smooth =
        info.filter == TextureInfo::Filter::Smooth && info.format != TextureInfo::Format::Float;
    GLint wrap = info.wrap == TextureInfo::Wrap::Clamp    ? GL_CLAMP_TO_EDGE
                 : info.wrap == TextureInfo::Wrap::Repeat ? GL_REPEAT
                                                          : GL_MIRRORED_REPEAT;
    Bind(Name(texture));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    !smooth        ? GL_NEAREST
                    : info.mipMaps ? GL_LINEAR_MIPMAP_LINEAR
                                   : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    // For shadow samplers GL compares each texel with the reference and blends the results, not
    // the depths. Without the comparison ES 3.0 can't filter depth, so that goes with nearest.
    if (info.format == TextureInfo::Format::Depth)
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE,
                        smooth ? GL_COMPARE_REF_TO_TEXTURE : GL_NONE);
}

// Writes level 0 alone, so several writes between two draws cost one making of mip maps, in
// SetTexture.
void GlBackend::WriteTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                             int height, const std::uint8_t* pixels) {
    if (!Name(texture))
        return;
    Bind(Name(texture));
    PixelFormat format = FormatOf(info.format, canBeBright_);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, format.order, format.type, pixels);
    if (info.mipMaps)
        staleMipMaps_.insert(Name(texture));
}

void GlBackend::ReadTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                            int height, std::uint8_t* pixels) {
    std::size_t count = std::size_t(width) * height;
    std::size_t size = info.BytesPerPixel();
    if (!Name(texture) || size > 4) { // textures of more than 4 bytes a pixel are never read
        std::memset(pixels, 0, count * size);
        return;
    }
    // The texture may be the one drawn to now, whose newest contents still lie in its samples.
    TakeSamples(target_);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, reader_);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Name(texture),
                           0);
    if (size == 4) {
        glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    } else { // only four channels are sure to be readable
        // Three pixels come as 12 bytes, of which 0, 4 and 8 are the red ones. The swizzle from
        // MakeTexture doesn't affect reading through a framebuffer.
        std::vector<std::uint8_t> all(count * 4);
        glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, all.data());
        for (std::size_t i = 0; i < count; ++i)
            pixels[i] = all[i * 4];
    }
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, 0, 0);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, DrawnBuffer(target_));
}

// Starts a copy into a buffer of GL's and returns without waiting for it; FinishReading collects
// it. It takes four bytes a pixel, so 10 by 10 pixels need 400.
unsigned GlBackend::BeginReading(unsigned texture, int width, int height) {
    GLuint buffer = 0;
    glGenBuffers(1, &buffer);
    glBindBuffer(GL_PIXEL_PACK_BUFFER, buffer);
    glBufferData(GL_PIXEL_PACK_BUFFER, GLsizeiptr(width) * height * 4, nullptr, GL_STREAM_READ);
    TakeSamples(target_);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, reader_);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Name(texture),
                           0);
    // With a pack buffer bound, the pointer is an offset into it. Left bound, it would make
    // ReadTexture's pointer an offset too.
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, 0, 0);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, DrawnBuffer(target_));
    glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
    readings_[buffer] = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    return Tag(buffer);
}

// Asks without waiting; false means to call again later. True ends the reading and deletes its
// buffer and fence. pixels may be no larger than the width * height * 4 bytes that BeginReading
// reserved.
bool GlBackend::FinishReading(unsigned reading, std::span<std::uint8_t> pixels) {
    GLuint buffer = Name(reading);
    auto found = readings_.find(buffer);
    if (found == readings_.end()) { // begun under another backend
        std::ranges::fill(pixels, 0);
        return true;
    }
    auto filled = static_cast<GLsync>(found->second);
    // The flush bit sends the fence on to the GPU; without it, asking again and again might never
    // see it signalled.
    if (glClientWaitSync(filled, GL_SYNC_FLUSH_COMMANDS_BIT, 0) == GL_TIMEOUT_EXPIRED)
        return false;
    glBindBuffer(GL_PIXEL_PACK_BUFFER, buffer);
    if (const void* from =
            glMapBufferRange(GL_PIXEL_PACK_BUFFER, 0, GLsizeiptr(pixels.size()), GL_MAP_READ_BIT))
        std::memcpy(pixels.data(), from, pixels.size());
    glUnmapBuffer(GL_PIXEL_PACK_BUFFER);
    glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
    glDeleteSync(filled);
    glDeleteBuffers(1, &buffer);
    readings_.erase(found);
    return true;
}

void GlBackend::DeleteTexture(unsigned texture) {
    GLuint name = Name(texture);
    staleMipMaps_.erase(name);
    // Were the entry left, SetTexture would take a new texture of this name for one already bound
    // and skip it.
    std::replace(bound_.begin(), bound_.end(), name, 0u); // the name may be given out again
    if (name)
        glDeleteTextures(1, &name);
}

// -- Targets ----------------------------------------------------------------------------------------

static GLuint MakeBuffer(GLenum attachment, GLenum format, const TargetInfo& info, int samples) {
    GLuint buffer = 0;
    glGenRenderbuffers(1, &buffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    if (samples > 1)
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, info.width, info.height);
    else
        glRenderbufferStorage(GL_RENDERBUFFER, format, info.width, info.height);
    // Attaches to the framebuffer bound at the moment, so the caller binds the right one first.
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    return buffer;
}

// A target with several samples has two framebuffers: the one behind the handle holds the texture,
// and made.samples holds the renderbuffers drawn into. Targets of depth alone stay at one sample
// whatever info asks for.
unsigned GlBackend::MakeTarget(const TargetInfo& info) {
    GLuint target = 0;
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    Target made{.width = info.width, .height = info.height};
    made.hasColour = info.format != TextureInfo::Format::Depth;
    made.hasDepthTexture = info.depthTexture != 0;
    glFramebufferTexture2D(GL_FRAMEBUFFER,
                           made.hasColour ? GL_COLOR_ATTACHMENT0 : GL_DEPTH_ATTACHMENT,
                           GL_TEXTURE_2D, Name(info.texture), 0);
    // A depth texture goes before a private buffer. With several samples the private depth belongs
    // to the framebuffer of samples, so none is made here.
    if (info.depthTexture)
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D,
                               Name(info.depthTexture), 0);
    else if (info.hasDepth && made.hasColour && info.samples <= 1)
        made.depthBuffer = MakeBuffer(GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, info, 1);
    if (info.samples > 1 && made.hasColour) {
        GLint most = 1;
        glGetIntegerv(GL_MAX_SAMPLES, &most);
        // GL refuses more samples than it supports: asking for 8 where 4 is the most gives 4.
        int samples = std::min(info.samples, most);
        glGenFramebuffers(1, &made.samples);
        glBindFramebuffer(GL_FRAMEBUFFER, made.samples);
        made.colourSamples = MakeBuffer(GL_COLOR_ATTACHMENT0,
                                        FormatOf(info.format, canBeBright_).stored, info, samples);
        if (info.hasDepth)
            made.depthSamples =
                MakeBuffer(GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, info, samples);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, DrawnBuffer(target_));
    targets_[target] = made;
    return Tag(target);
}

void GlBackend::DeleteTarget(unsigned target) {
    GLuint name = Name(target);
    if (!name)
        return;
    // Leaving the target first keeps target_ from naming a deleted framebuffer, and takes its
    // samples while its record still exists.
    if (name == target_)
        SetTarget(0, 1, 1);
    Target old = targets_.extract(name).mapped();
    for (GLuint buffer : {old.depthBuffer, old.colourSamples, old.depthSamples})
        glDeleteRenderbuffers(1, &buffer);
    for (GLuint buffer : {name, old.samples})
        glDeleteFramebuffers(1, &buffer);
}

// Where drawing into a target really goes: its framebuffer of samples, or itself if it has none.
// 0, the window's framebuffer, isn't in targets_ and comes back unchanged.
unsigned GlBackend::DrawnBuffer(unsigned target) const {
    auto found = targets_.find(target);
    return found != targets_.end() && found->second.samples ? found->second.samples : target;
}

// Resolves the samples into the target's textures. isStale stays set, since the current target may
// be drawn to again after a read; SetTarget clears it on leaving.
void GlBackend::TakeSamples(unsigned name) {
    auto found = targets_.find(name);
    if (found == targets_.end() || !found->second.isStale)
        return;
    const Target& target = found->second;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target.samples);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, name);
    glBlitFramebuffer(0, 0, target.width, target.height, 0, 0, target.width, target.height,
                      GL_COLOR_BUFFER_BIT | (target.hasDepthTexture ? GL_DEPTH_BUFFER_BIT : 0),
                      GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, DrawnBuffer(target_));
}

// The old target's samples are taken while target_ still names it. The new one counts as stale at
// once if it has samples, since drawing lands there from now on. The viewport covers the whole
// target again, undoing SetPart.
void GlBackend::SetTarget(unsigned target, int width, int height) {
    TakeSamples(target_);
    if (auto last = targets_.find(target_); last != targets_.end())
        last->second.isStale = false;
    target_ = Name(target);
    glBindFramebuffer(GL_FRAMEBUFFER, DrawnBuffer(target_));
    glViewport(0, 0, width, height);
    if (auto found = targets_.find(target_); found != targets_.end())
        found->second.isStale = found->second.samples != 0;
}

void GlBackend::SetPart(int x, int y, int width, int height) { glViewport(x, y, width, height); }

// Null clears depth alone. glClear obeys the depth mask, which UseProgram may have turned off.
// Changing it here makes state_ untrue, so that is emptied and the next UseProgram sets
// everything.
void GlBackend::ClearTarget(const float* colour) {
    glDepthMask(GL_TRUE);
    state_.reset();
    if (colour)
        glClearColor(colour[0], colour[1], colour[2], colour[3]);
    glClear((colour ? GL_COLOR_BUFFER_BIT : 0) | GL_DEPTH_BUFFER_BIT);
}

// Scales colour alone, as GL allows no linear filter for depth. It reads the framebuffer with one
// sample, so the samples have to be taken first.
void GlBackend::CopyTarget(unsigned from, int width, int height, unsigned to, int toWidth,
                           int toHeight) {
    if (!Name(from) || !Name(to))
        return;
    TakeSamples(Name(from));
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Name(from));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, Name(to));
    glBlitFramebuffer(0, 0, width, height, 0, 0, toWidth, toHeight, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, DrawnBuffer(target_));
}

// Without a window there is no corner and nothing is copied. With one the picture keeps its size:
// corner x 100 and width 1080 fill columns 100 to 1179.
void GlBackend::Present(unsigned target, int width, int height) {
    if (!Name(target))
        return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Name(target));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    if (auto corner = context_->ScreenCorner()) {
        glClearColor(0.11f, 0.11f, 0.13f, 1); // what a phone's screen leaves free
        glClear(GL_COLOR_BUFFER_BIT);
        glBlitFramebuffer(0, 0, width, height, corner->x, corner->y, corner->x + width,
                          corner->y + height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    context_->Present();
    glBindFramebuffer(GL_FRAMEBUFFER, DrawnBuffer(target_));
}

// The vertex array remembers the index buffer, and for each field the vertex buffer bound at
// glVertexAttribPointer. So both are bound before the loop, and Draw needs the array alone.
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
        auto [type, isFraction] = TypeOf(field.type);
        glEnableVertexAttribArray(field.location);
        glVertexAttribPointer(field.location, field.count, type, isFraction, bytesPerVertex,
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

// offset is in bytes, and the range has to lie within what SetVertices last allocated: GL writes
// nothing if it goes past the end.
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

// Sends the state only if it differs from the last one. An empty state_, as ClearTarget leaves it,
// equals none, so then everything is set.
void GlBackend::UseProgram(unsigned program, const DrawState& state) {
    if (program != program_)
        glUseProgram(Name(program_ = program));
    if (state == state_)
        return;
    state_ = state;
    // Opacity adds up whatever the colour's factors are, so that targets with a clear background
    // end up with the right one.
    Switch(GL_BLEND, state.source != BlendFactor::One || state.destination != BlendFactor::Zero);
    // Opacity 0.5 over 0.5 gives 0.5 + 0.5 * (1 - 0.5) = 0.75; with a destination of One the two
    // add up to 1.
    glBlendFuncSeparate(FactorOf(state.source), FactorOf(state.destination), GL_ONE,
                        state.destination == BlendFactor::One ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    // Without the test no depth would be written either.
    Switch(GL_DEPTH_TEST, state.testsDepth || state.writesDepth);
    // Writing without testing needs the test on but letting everything pass. LEQUAL lets a surface
    // be drawn again at the same depth.
    glDepthFunc(state.testsDepth ? GL_LEQUAL : GL_ALWAYS);
    glDepthMask(state.writesDepth);
    Switch(GL_CULL_FACE, state.cull != 0);
    glCullFace(state.cull == 1 ? GL_FRONT : GL_BACK);
    // The world is left-handed: seen from the front, triangles run clockwise.
    glFrontFace(GL_CW);
}

// GL sets uniforms of the program in use, so UseProgram comes first. values must hold count
// elements, 16 floats for each matrix; Int reads one and turns 2.9 into 2.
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

// Always of the first unit, where textures are made and written.
void GlBackend::Bind(unsigned name) {
    // SetTexture leaves the first unit active, so this binds there. Noting it in bound_ lets the
    // next SetTexture see that a draw's own texture was pushed out.
    glBindTexture(GL_TEXTURE_2D, name);
    bound_[0] = name;
}

void GlBackend::SetTexture(int unit, unsigned texture) {
    GLuint name = Name(texture);
    if (std::size_t(unit) >= bound_.size())
        bound_.resize(unit + 1);
    // Erased before the comparison below, so a texture that is already bound still gets new mip
    // maps after a write, and gets them once.
    bool isStale = !staleMipMaps_.empty() && staleMipMaps_.erase(name);
    if (bound_[unit] == name && !isStale)
        return;
    bound_[unit] = name;
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, name);
    if (isStale)
        glGenerateMipmap(GL_TEXTURE_2D);
    glActiveTexture(GL_TEXTURE0);
}

void GlBackend::Draw(unsigned mesh, int first, int count, int copies) {
    if (!Name(mesh))
        return;
    glBindVertexArray(Name(mesh));
    // GL wants the start in bytes: a first index of 6 is byte 24.
    auto start = reinterpret_cast<const void*>(std::uintptr_t(first) * sizeof(std::uint32_t));
    if (copies == 1)
        glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, start);
    else
        glDrawElementsInstanced(GL_TRIANGLES, count, GL_UNSIGNED_INT, start, copies);
    glBindVertexArray(0);
}

} // namespace engine
