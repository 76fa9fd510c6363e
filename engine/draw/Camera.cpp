/*
 * Keeps the running cameras listed in DrawWorld and turns places between the world, the picture
 * and its pixels. Enabled and Disabled enter and remove a camera, and Main searches that list.
 * WorldToCamera and CameraToPicture together make up View, which the drawing takes, and
 * WorldToViewport. The way back starts from ViewportToRay, and the Screen methods only scale by
 * PixelSize.
 */
#include "engine/draw/Camera.h"

#include "engine/base/Type.h"
#include "engine/draw/CameraPicture.h"
#include "engine/draw/DrawWorld.h"
#include "engine/gfx/Graphics.h"

namespace engine {

DESCRIBE(Camera, Behaviour,
         FIELDS(projection, fieldOfView, size, nearest, farthest, kind, stack, depth, layers, clear,
                colour, hasShadows, hasEffects, passes, target))
DESCRIBE(DrawPasses, Object)

Ref<Camera> Camera::Main() {
    for (Camera* camera : DrawWorld::Now().cameras)
        if (camera->ThisNode().Tag() == "MainCamera")
            return Ref<Camera>(camera);
    return {};
}

std::vector<Ref<Camera>> Camera::OnScreen() {
    std::vector<Ref<Camera>> cameras;
    for (const Ref<Camera>& camera : DrawWorld::InOrder()) {
        if (camera->target)
            continue;
        cameras.push_back(camera);
        for (const Ref<Camera>& overlay : camera->stack)
            if (overlay && overlay->IsRunning() && overlay->kind == CameraKind::Overlay &&
                overlay->projection != Projection::Pixels)
                cameras.push_back(overlay);
    }
    // InOrder gives the order of drawing, so the last drawn has to come first here: A with overlay
    // B, then C, turns from A, B, C into C, B, A.
    std::ranges::reverse(cameras);
    return cameras;
}

void Camera::Enabled() { DrawWorld::Now().cameras.push_back(this); }
void Camera::Disabled() {
    std::erase(DrawWorld::Now().cameras, this);
    Graphics::SetChanged();
}

void Camera::Render() {
    Graphics::SetChanged(); // its texture may be on the screen
    DrawWorld::Now().Follow();
    CameraPicture::Draw(*this, CameraPicture::Interface::Include);
}

void Camera::RenderInto(const Ref<RenderTexture>& texture) {
    // With the target exchanged, PixelSize and Aspect follow the texture while it draws;
    // afterwards the camera has its own target again, or none.
    auto before = std::exchange(target, texture);
    Render();
    target = before;
}

// -- Matrices ----------------------------------------------------------------------------------------

Vector2 Camera::PixelSize() const {
    return target ? target->Size() : Vector2{float(Graphics::Width()), float(Graphics::Height())};
}

float Camera::Aspect() const {
    Vector2 pixels = PixelSize();
    return pixels.x / pixels.y;
}

Matrix4 Camera::WorldToCamera() const {
    // Places are pixels already, so the node has no say.
    if (projection == Projection::Pixels)
        return {};
    const Node& node = ThisNode();
    // The scale is left out: a stretched node would otherwise stretch the picture.
    return Matrix4::Place(node.Position(), node.Rotation(), Vector3::One).Inverse();
}

Matrix4 Camera::CameraToPicture() const {
    if (blend)
        return *blend;
    Vector2 pixels = PixelSize();
    switch (projection) {
    case Projection::Perspective:
        return Matrix4::Perspective(fieldOfView, Aspect(), nearest, farthest);
    case Projection::Orthographic: {
        // `size` is half the height, so this is half the width: size 5 at an aspect of 2 sees 10
        // to either side.
        float width = size * Aspect();
        return Matrix4::Orthographic(-width, width, -size, size, nearest, farthest);
    }
    case Projection::Pixels: break;
    }
    // The range of depth lies on both sides of 0, so that things before and behind the plane of
    // the canvas are seen.
    return Matrix4::Orthographic(0, pixels.x, 0, pixels.y, -farthest, farthest);
}

DrawView Camera::View() const {
    const Node& node = ThisNode();
    Quaternion turn = projection == Projection::Pixels ? Quaternion::Identity : node.Rotation();
    DrawView view(CameraToPicture() * WorldToCamera(), node.Position(), turn);
    view.watched = watched;
    return view;
}

// -- Between the world and the picture ---------------------------------------------------------------

Vector3 Camera::WorldToViewport(Vector3 world) const {
    Vector3 place = WorldToCamera().Point(world);
    // What lies behind a camera is seen mirrored; its distance tells.
    Vector3 seen = CameraToPicture().Project(place);
    // Project gives -1 to 1 across the picture, which becomes 0 to 1: -1 gives 0, and 0 gives 0.5.
    // z is taken from before the projection and is negative behind the camera.
    return {seen.x / 2 + 0.5f, seen.y / 2 + 0.5f, place.z};
}

Vector3 Camera::ViewportToWorld(Vector3 place) const {
    Ray ray = ViewportToRay(Vector2(place));
    if (projection != Projection::Perspective)
        return ray.At(place.z - (projection == Projection::Orthographic ? nearest : 0));
    // z is measured along the view, not along the ray, which is longer towards the edges. Where
    // `along` is 0.5, a z of 10 lies 20 along the ray.
    float along = Vector3::Dot(ray.direction, ThisNode().Forward());
    return ThisNode().Position() + ray.direction * (place.z / along);
}

Ray Camera::ViewportToRay(Vector2 place) const {
    Vector2 pixels = PixelSize();
    if (projection == Projection::Pixels)
        return {{place.x * pixels.x, place.y * pixels.y, 0}, Vector3::Forward};
    const Node& node = ThisNode();
    Vector2 side{(place.x * 2 - 1) * Aspect(), place.y * 2 - 1};
    if (projection == Projection::Orthographic)
        return {node.Position() + node.Rotation() * Vector3(side.x * size, side.y * size, nearest),
                node.Forward()};
    float half = std::tan(fieldOfView / 2 * DegreesToRadians);
    // Its forward part is 1, so `way * nearest` ends on the nearest plane; it must be multiplied
    // before it is normalised.
    Vector3 way = node.Rotation() * Vector3(side.x * half, side.y * half, 1);
    return {node.Position() + way * nearest, way.Normalised()};
}

Vector3 Camera::WorldToScreen(Vector3 world) const {
    Vector2 pixels = PixelSize();
    return WorldToViewport(world) * Vector3(pixels.x, pixels.y, 1);
}

Vector3 Camera::ScreenToWorld(Vector3 pixel) const {
    Vector2 pixels = PixelSize();
    return ViewportToWorld({pixel.x / pixels.x, pixel.y / pixels.y, pixel.z});
}

Ray Camera::ScreenToRay(Vector2 pixel) const {
    Vector2 pixels = PixelSize();
    return ViewportToRay({pixel.x / pixels.x, pixel.y / pixels.y});
}

} // namespace engine
