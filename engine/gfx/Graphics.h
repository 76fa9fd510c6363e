// Graphics: draws into a window, off screen, or not at all. Until it is started it is Kind::None:
// everything can be called, textures keep their pixels, and draw calls are only counted.
//
//   Graphics::Start({.kind = Graphics::Kind::OffScreen, .width = 1080, .height = 2400});
//   Graphics::BeginFrame();
//   Graphics::Clear(colour);
//   list.Draw(Graphics::PixelSpace());
//   Graphics::Present();
//   SavePng("screen.png", *Graphics::Screen()); // TextureImage.h
#pragma once

#include "engine/base/Errors.h"
#include "engine/gfx/MeshBuffer.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/gfx/ValueTable.h"

namespace engine {

class Backend;
class Material;

class Graphics {
public:
    enum class Kind { None, OffScreen, Window };
    struct Settings {
        Kind kind = Kind::None;
        int width = 1080, height = 2400; // a window is scaled down to fit the desktop
        std::string title{};
        bool isBeside = false; // not in the desktop's middle, where another client's window is
    };

    // Replaces what was started before; textures, shaders and meshes made under it are lost.
    static Result<void> Start(const Settings& settings);
    static void Stop();
    static Kind Running();

    // Of the screen, in pixels. Window::SetSize() changes it, as does the user.
    static int Width();
    static int Height();

    static void BeginFrame();   // targets the screen and starts counting anew
    static void Present();      // shows what was drawn into the screen
    static long PictureCount(); // frames begun so far

    // A picture that stays as it is needn't be drawn again. Textures and the elements of a PaintList
    // tell of their changes by themselves; whoever changes the screen otherwise calls this.
    static void SetChanged();
    static bool TakeChanged(); // whether anything did since the last call

    // What Present shows; its pixels can be read at any time.
    static Ref<RenderTexture> Screen();

    // Where the next calls draw; none is the screen.
    static void SetTarget(const Ref<RenderTexture>& target);
    static Ref<RenderTexture> Target();
    // Of the target, from its lower left corner: what is drawn fills only this, until SetTarget.
    static void SetPart(int x, int y, int width, int height);

    static void Clear(Colour colour); // and the depth
    static void ClearDepth();

    // Places in pixels of the target, from its lower left corner, into view.
    static Matrix4 PixelSpace();

    // Values that every shader may ask for: the camera's matrices, the time, lights.
    static ValueTable& Shared();

    // Triangles of a mesh: all of them or `count` indices from `first`.
    struct DrawCall {
        // Values of this one object, which come before the material's.
        const ValueTable* own = nullptr;
        int first = 0, count = -1;
        int copies = 1;             // drawn at once; the vertex shader tells them apart
        int row = 0;                // where the copies' data start: `uniform int row`
        std::uint64_t keywords = 0; // of the shader, besides the material's
    };
    static void Draw(const MeshBuffer& mesh, const Material& material, const DrawCall& call);
    static void Draw(const MeshBuffer& mesh, const Material& material,
                     const ValueTable* own = nullptr) {
        Draw(mesh, material, DrawCall{.own = own});
    }

    struct Counts {
        int calls = 0;
        int triangles = 0;
    };
    static Counts FrameCounts(); // since BeginFrame

    // For the classes of this folder.
    static Backend& GetBackend();
    static void Resize(int width, int height);
};

} // namespace engine
