/*
 * Keeps the running backend, the current target and the values shared between materials, and turns
 * each Draw into calls to the backend. A null backend is there from the beginning; Start replaces
 * it and Stop puts a new one in, so calls find a backend even when nothing is running. For a
 * uniform, FindValue asks the call, the material, the shared values and the shader in turn. Each
 * program remembers the versions of the tables it was last set from, so that a draw sends again
 * just what may have changed.
 */
#include "engine/gfx/Graphics.h"

#include "engine/base/Numbers.h"
#include "engine/base/PerWorld.h"
#include "engine/gfx/GlBackend.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/NullBackend.h"
#include "engine/gfx/WindowContext.h"

#include <algorithm>
#include <limits>

namespace engine {

namespace {

struct State {
    std::unique_ptr<Backend> backend = std::make_unique<NullBackend>();
    Graphics::Kind kind = Graphics::Kind::None;
    int width = 1080, height = 2400;
    Graphics::Counts counts;
    bool hasChanged = true;
};

// Never ends: objects that outlive main() still give their handles back.
State& TheState() {
    static State& state = *new State;
    return state;
}

struct Places {
    Ref<RenderTexture> screen, target;
    ValueTable shared;
};
PerWorld<Places> places;

// A texture that was taken away counts as never set.
bool IsThere(const ShaderValue* value) {
    const auto* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
    return value && (!texture || *texture);
}

struct FoundValue {
    const ShaderValue* value;
    Uniform::Source source;
};

// The source goes along because Draw decides by it whether a uniform may stay as it is. value is
// null if the shader has no default either.
FoundValue FindValue(ValueName name, const ValueTable* own, const Material& material) {
    using enum Uniform::Source;
    if (const ShaderValue* value = own ? own->Find(name) : nullptr; IsThere(value))
        return {value, Own};
    if (const ShaderValue* value = material.Values().Find(name); IsThere(value))
        return {value, OfMaterial};
    if (const ShaderValue* value = places->shared.Find(name); IsThere(value))
        return {value, Shared};
    Ref<Shader> shader = material.GetShader();
    return {shader ? shader->Defaults().Find(name) : nullptr, Default};
}

void ShowTexture(Backend& backend, const Uniform& uniform) {
    uniform.texture->NoteSeen();
    backend.SetTexture(uniform.unit, uniform.texture->Handle());
}

// Without a value a texture is white and the rest are 0. The arrays here have 16 floats because a
// matrix uniform reads that many, whatever was found for it.
void SetUniform(Backend& backend, Uniform& uniform, FoundValue found) {
    static const float zeros[16] = {};
    const ShaderValue* value = found.value;
    uniform.source = found.source;
    if (uniform.type == Uniform::Type::Texture) {
        const auto* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
        uniform.texture = texture && *texture ? *texture : Texture::White();
        ShowTexture(backend, uniform);
    } else if (!value) {
        backend.SetUniform(uniform, zeros, 1);
    } else if (const float* number = std::get_if<float>(value)) {
        // A single number fills a whole vector: 0.5 becomes (0.5, 0.5, 0.5, 0.5).
        const float spread[16] = {*number, *number, *number, *number};
        backend.SetUniform(uniform, spread, 1);
    } else if (const Vector4* vector = std::get_if<Vector4>(value)) {
        const float parts[16] = {vector->x, vector->y, vector->z, vector->w};
        backend.SetUniform(uniform, parts, 1);
    } else if (const Matrix4* matrix = std::get_if<Matrix4>(value)) {
        backend.SetUniform(uniform, matrix->m, 1);
    } else if (const auto* list = std::get_if<std::vector<Vector4>>(value);
               list && !list->empty()) {
        // A matrix takes four vectors.
        int each = uniform.type == Uniform::Type::Matrix ? 4 : 1;
        // 10 vectors make 2 matrices, 10 / 4 rounded down, and a uniform with room for fewer takes
        // as many as fit.
        backend.SetUniform(uniform, &list->front().x,
                           std::min(uniform.count, int(list->size()) / each));
    }
}

// Found the same way as uniforms, so a call can override its material. Where nothing is set, depth
// is tested and written and back faces are dropped.
DrawState StateOf(const ValueTable* own, const Material& material) {
    static const ValueName source("_SrcBlend"), destination("_DstBlend"), writes("_ZWrite"),
        tests("_ZTest"), cull("_Cull");
    auto number = [&](ValueName name, int fallback) {
        const ShaderValue* value = FindValue(name, own, material).value;
        const float* held = value ? std::get_if<float>(value) : nullptr;
        return held ? int(*held) : fallback;
    };
    return {BlendFactor(number(source, 1)), BlendFactor(number(destination, 0)),
            number(writes, 1) != 0, number(tests, 1) != 0, number(cull, 2)};
}

} // namespace

// After a failure the null backend that Stop left is still in place and Running() says None,
// though the new size is kept.
Result<void> Graphics::Start(const Settings& settings) {
    Stop();
    State& state = TheState();
    state.width = settings.width;
    state.height = settings.height;
    if (settings.kind != Kind::None) {
        auto context =
            settings.kind == Kind::Window ? OpenWindow(settings) : GlContext::OffScreen();
        if (!context)
            return Failure(context.error());
        state.backend = std::make_unique<GlBackend>(*std::move(context));
    }
    state.kind = settings.kind;
    return {};
}

void Graphics::Stop() {
    // The screen goes while its backend can still delete what it holds.
    DestroyNow(places->screen);
    State& state = TheState();
    state.backend.reset(); // its context ends before the next one starts
    state = {};
}

Graphics::Kind Graphics::Running() { return TheState().kind; }
int Graphics::Width() { return TheState().width; }
int Graphics::Height() { return TheState().height; }

// Just notes the size; the screen's texture follows when Screen() is next asked for.
void Graphics::Resize(int width, int height) {
    TheState().width = std::clamp(width, 1, Texture::LargestSide);
    TheState().height = std::clamp(height, 1, Texture::LargestSide);
    SetChanged();
}

void Graphics::SetChanged() { TheState().hasChanged = true; }
bool Graphics::TakeChanged() { return std::exchange(TheState().hasChanged, false); }

// Kept apart from State, so Stop doesn't set it back.
static long pictureCount = 0;
long Graphics::PictureCount() { return pictureCount; }

void Graphics::BeginFrame() {
    ++pictureCount;
    TheState().counts = {};
    SetTarget(nullptr);
}

void Graphics::Present() { GetBackend().Present(Screen()->TargetHandle(), Width(), Height()); }

Ref<RenderTexture> Graphics::Screen() {
    if (!places->screen)
        places->screen = Create<RenderTexture>(Width(), Height());
    if (places->screen->Width() != Width() || places->screen->Height() != Height()) {
        places->screen->Resize(Width(), Height());
        // A resized screen may have a new handle and needs a new viewport, so the backend is told
        // again if it is being drawn to.
        if (places->target == places->screen)
            SetTarget(places->screen);
    }
    return places->screen;
}

void Graphics::SetTarget(const Ref<RenderTexture>& target) {
    places->target = target ? target : Screen();
    GetBackend().SetTarget(places->target->TargetHandle(), places->target->Width(),
                           places->target->Height());
}

Ref<RenderTexture> Graphics::Target() {
    if (!places->target)
        SetTarget(nullptr);
    return places->target;
}

void Graphics::SetPart(int x, int y, int width, int height) {
    GetBackend().SetPart(x, y, width, height);
}

void Graphics::Clear(Colour colour) {
    // Called for its effect: it sets the screen as target if there is none yet.
    Target();
    GetBackend().ClearTarget(&colour.r);
}

Matrix4 Graphics::PixelSpace() {
    return Matrix4::Orthographic(0, float(Target()->Width()), 0, float(Target()->Height()), -1000,
                                 1000);
}

ValueTable& Graphics::Shared() { return places->shared; }

void Graphics::ClearDepth() {
    Target();
    GetBackend().ClearTarget(nullptr);
}

void Graphics::Draw(const MeshBuffer& mesh, const Material& material, const DrawCall& call) {
    // A negative count means everything from first on: 30 indices from 6 give 24. Without a
    // program nothing is drawn or counted.
    int count = call.count < 0 ? mesh.IndexCount() - call.first : call.count;
    ShaderProgram* program = material.Program(call.keywords);
    if (!program || count <= 0)
        return;
    Target();
    Backend& backend = GetBackend();
    // Programs keep their numbers; textures are bound for all of them together.
    const unsigned versions[] = {call.own ? call.own->Version() : 0, material.Values().Version(),
                                 places->shared.Version()};
    const bool isSet = std::ranges::equal(versions, program->setFrom);
    const bool isOnlyMaterial =
        versions[0] == program->setFrom[0] && versions[2] == program->setFrom[2];
    std::ranges::copy(versions, program->setFrom);
    // The drawing state comes from the same tables, so it holds as long as their versions do.
    if (!isSet)
        program->state = StateOf(call.own, material);
    backend.UseProgram(program->handle, program->state);
    // When only the material has changed, a uniform keeps its value if neither the old nor the new one sets it.
    auto holds = [&](const Uniform& uniform) {
        // An own value covers the material's, so it stays. A shared or default one stays unless
        // the new material sets that name; one from the old material is looked up again.
        return isSet || (isOnlyMaterial && (uniform.source == Uniform::Source::Own ||
                                            (uniform.source != Uniform::Source::OfMaterial &&
                                             !material.Values().Find(uniform.name))));
    };
    static const ValueName row("row");
    for (Uniform& uniform : program->uniforms)
        if (uniform.name == row) {
            // The row belongs to the call and not to a table, so no version tells of its change
            // and it is sent each time.
            const float number = float(call.row);
            backend.SetUniform(uniform, &number, 1);
        } else if (uniform.type == Uniform::Type::Texture && uniform.texture && holds(uniform)) {
            // The texture is known from an earlier draw, but its unit may hold another program's
            // by now.
            ShowTexture(backend, uniform);
        } else if (uniform.type == Uniform::Type::Texture || !holds(uniform)) {
            SetUniform(backend, uniform, FindValue(uniform.name, call.own, material));
        }
    backend.Draw(mesh.Handle(), call.first, count, call.copies);
    ++TheState().counts.calls;
    // Without a picture no frame begins and sets this back, so it stops at the largest number.
    int& triangles = TheState().counts.triangles;
    // Added up in 64 bits: 30 indices in 4 copies are 10 * 4 = 40 triangles.
    triangles = int(std::min(std::int64_t(triangles) + std::int64_t(count / 3) * call.copies,
                             std::int64_t(std::numeric_limits<int>::max())));
}

Graphics::Counts Graphics::FrameCounts() { return TheState().counts; }

Backend& Graphics::GetBackend() { return *TheState().backend; }

// Numbers of backends go round; 0 would make handles of 0 valid.
Backend::Backend() {
    static unsigned last = 0;
    // Gives 1 to 255: after 255 comes 255 % 255 + 1 = 1.
    last = last % 255 + 1;
    generation_ = last;
}

} // namespace engine
