/*
 * Turns scene and screen points into a UI node's local space, tells what lies under a pointer, and
 * offers small helpers for fades, delays, screen fit and analytics. A world point becomes a pixel
 * through the given camera and then takes the same conversion as a pixel given directly. The
 * pointer checks ask Pointers afresh at each call and keep nothing here.
 */
#include "util/ConstantUtils.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "platform/PalluPlatformSDK.h"

using engine::Canvas;
using engine::Pointers;

// -- From the scene to the UI and back ---------------------------------------------------------------

static Vector2 PixelOf(Vector3 worldPoint, const Ref<engine::Camera>& camera) {
    // Without a camera a default Vector2 is converted instead, so the caller gets a point and no
    // sign of failure.
    return camera ? Vector2(camera->WorldToScreen(worldPoint)) : Vector2();
}

Vector2 ConstantUtils::CalWorldPositionToLocalRect(const NodeOf& rect, Vector3 worldPoint,
                                                   const Ref<engine::Camera>& renderCamera) {
    return CalScreenPositionToLocalRect(rect, PixelOf(worldPoint, renderCamera));
}

Vector2 ConstantUtils::CalScreenPositionToLocalRect(const NodeOf& rect, Vector2 pixel) {
    return Canvas::ToLocal(*rect, pixel);
}

bool ConstantUtils::IsInView(Vector3 worldPos, const Ref<engine::Camera>& camera) {
    auto seer = camera ? camera : engine::Camera::Main();
    if (!seer)
        return false;
    Vector3 place = seer->WorldToViewport(worldPos);
    // Viewport x and y alone can't tell front from back, so z must be positive: (0, 1, 5) is in
    // view, (0.5, 0.5, -5) is not.
    return place.z > 0 && place.x >= 0 && place.x <= 1 && place.y >= 0 && place.y <= 1;
}

// -- What lies under the pointer ---------------------------------------------------------------------

static bool IsAmong(const std::vector<Ref<Node>>& nodes, const NodeOf& node) {
    return std::ranges::find(nodes, node) != nodes.end();
}

bool ConstantUtils::IsUIPitchOn(const NodeOf& node) {
    return IsAmong(Pointers::AllAt(Pointers::Position()), node);
}

bool ConstantUtils::IsUIPitchOn(const NodeOf& node, int touchIndex) {
    auto touches = Pointers::Down();
    // touchIndex is a place in the current list of touches; out of range, && stops before the
    // access and the answer is false.
    return touchIndex >= 0 && touchIndex < int(touches.size()) &&
           IsAmong(Pointers::AllAt(touches[touchIndex].position), node);
}

bool ConstantUtils::IsPitchOnUI() { return bool(Pointers::At(Pointers::Position())); }

bool ConstantUtils::IsPitchOnUIBesides(const NodeOf& node) {
    auto nodes = Pointers::AllAt(Pointers::Position());
    // An empty list or [node] alone gives false; [other] and [node, other] give true.
    return !nodes.empty() && !(nodes.size() == 1 && nodes[0] == node);
}

// -- Fades, waits and sizes --------------------------------------------------------------------------

void ConstantUtils::SetCanvasGroup(const NodeOf& panel, bool blocksRaycasts, float alpha,
                                   float seconds) {
    if (!panel)
        return;
    auto group = panel->GetOrAdd<engine::CanvasGroup>();
    group->SetBlocksPointers(blocksRaycasts);
    group->FadeTo(alpha, seconds);
}

Routine ConstantUtils::ActIEnumerator(Callback<> action, float seconds) {
    co_await Seconds(seconds);
    action();
}

Routine ConstantUtils::ActRealTimeIEnumerator(Callback<> action, float seconds) {
    co_await RealSeconds(seconds);
    action();
}

float ConstantUtils::AdaptiveScale(float widthBase, float heightBase) {
    Vector2 screen = engine::Device::ScreenSize();
    // For a 1920 x 1080 design on a 2400 x 1080 screen, 1.78 / 2.22 gives 0.8. Smaller over larger
    // keeps the result at most 1, whether the screen is wider or narrower than the design.
    float design = widthBase / heightBase, aspect = screen.x / screen.y;
    return std::min(design, aspect) / std::max(design, aspect);
}

int ConstantUtils::GetKeyboardHeight() { return int(engine::Device::KeyboardHeight()); }

// -- Analytics ---------------------------------------------------------------------------------------

void ConstantUtils::ZsPalluPlatformSDKEvent(const std::string& eventName, const Json& properties) {
    PalluPlatformSDK::GetInstance()->TaEvent(eventName, properties);
}
