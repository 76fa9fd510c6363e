// Camera: sees the world from its node, along the node's forward direction, and draws it onto the
// screen or into a texture in every frame in which it runs. Overlay cameras draw only in the stack
// of another one, over what that one saw.
//
//   auto camera = node->Add<Camera>();
//   camera->layers = ~Layers::Mask({"UI"});
//   Vector3 pixel = camera->WorldToScreen(head->Position());
#pragma once

#include "engine/base/Enum.h"
#include "engine/draw/DrawPasses.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/math/Colour.h"
#include "engine/math/Ray.h"
#include "engine/scene/Behaviour.h"

#include <memory>
#include <optional>

namespace engine {

class Environment;
struct DrawView;

ENUM(CameraKind, Base, Overlay)
// What it does away with first: all, and shows the sky or its colour instead; what stood in front;
// or nothing.
ENUM(CameraClear, Sky, Colour, Depth, Nothing)
// Pixels: that of canvases on the screen, where places are pixels from the lower left corner. Where
// its node stands doesn't matter then.
ENUM(Projection, Perspective, Orthographic, Pixels)

class Camera final : public Behaviour {
    DESCRIBED(Camera)

    // The running one whose node has the tag MainCamera.
    static Ref<Camera> Main();
    // Those that draw the world onto the screen, with their stacks; what the first one sees lies in
    // front.
    static std::vector<Ref<Camera>> OnScreen();

    Projection projection = Projection::Perspective;
    float fieldOfView = 60; // degrees from the lower to the upper edge
    float size = 5;         // half the height of what an orthographic one sees
    float nearest = 0.1f, farthest = 1000;
    // Replaces the matrix of the fields above, on the way from one projection to the other.
    std::optional<Matrix4> blend;

    CameraKind kind = CameraKind::Base;
    std::vector<Ref<Camera>> stack; // overlay cameras, drawn over this one in their order
    float depth = 0;                // those with more are drawn later, over the others
    int layers = -1;                // what it sees; see Layers::Mask
    CameraClear clear = CameraClear::Sky;
    Colour colour{0.19f, 0.3f, 0.47f, 0};
    // Somebody's middle. What hides them, and what is smaller than a house and too near to the camera,
    // dissolves in its picture.
    std::optional<Vector3> watched;
    // What surrounds the things that it sees, if that isn't what surrounds the world. Only lights on `layers` that stand
    // below the same top node shine there.
    std::shared_ptr<Environment> surroundings;
    bool hasShadows = true;
    bool hasEffects = true; // those of Volume
    Ref<DrawPasses> passes;

    Ref<RenderTexture> target; // none: the screen

    // Draws one picture now, whether it runs or not, with its stack. The UI is part of it if a
    // camera of Pixels is.
    void Render();
    void RenderInto(const Ref<RenderTexture>& texture);

    // -- Between the world and the picture -------------------------------------------------------
    // Pixels of the screen or texture from its lower left corner; z is the distance from the camera
    // along its view.
    Vector3 WorldToScreen(Vector3 world) const;
    Vector3 ScreenToWorld(Vector3 pixel) const;
    Ray ScreenToRay(Vector2 pixel) const;
    // The same in parts of the picture: (0, 0) is its lower left corner, (1, 1) the upper right
    // one.
    Vector3 WorldToViewport(Vector3 world) const;
    Vector3 ViewportToWorld(Vector3 place) const;
    Ray ViewportToRay(Vector2 place) const;

    Vector2 PixelSize() const;       // of the screen or texture
    float Aspect() const;            // its width for a height of 1
    Matrix4 WorldToCamera() const;   // x right, y up, z away from the camera
    Matrix4 CameraToPicture() const; // see Matrix4::Project
    DrawView View() const;

protected:
    void Enabled() override;
    void Disabled() override;
};

} // namespace engine
