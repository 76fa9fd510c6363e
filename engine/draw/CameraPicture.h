// CameraPicture: draws what a camera and its stack see. Part of the drawing.
#pragma once

#include "engine/draw/DrawList.h"
#include "engine/draw/DrawNumbers.h"
#include "engine/draw/ExtraPasses.h"
#include "engine/draw/Grading.h"
#include "engine/draw/LampShadows.h"
#include "engine/draw/Occlusion.h"
#include "engine/draw/ScreenEffects.h"
#include "engine/draw/ShadowMap.h"
#include "engine/draw/ViewLights.h"

namespace engine {

class Camera;
class Canvas;

class CameraPicture {
public:
    // The UI, where a camera of Pixels is in the stack. The frame draws its own at the end.
    enum class Interface { Include, LeaveOut };
    static void Draw(const Camera& camera, Interface interface);
    // Before the cameras draw: when the screen has another size, the pictures made for the old one go.
    static void FollowScreen();
    // The things that stand below a canvas of the screen, over what it shows.
    static void DrawIn(const Canvas& canvas);

private:
    void DrawStack(const Camera& camera, Interface interface);
    void DrawCamera(const Camera& camera, bool isFirst);
    void DrawThingsIn(const Canvas& canvas);
    void DrawCanvases(const Camera& camera, const DrawView& view) const;
    void ShareView(const DrawView& view, bool isPerspective) const;
    void DrawSky();
    void Prepare(const Camera& camera, const Ref<RenderTexture>& target, const Look& look);

    DrawNumbers numbers_;
    DrawList list_;
    ViewLights lights_;
    ShadowMap shadows_;
    LampShadows lampShadows_;
    Occlusion occlusion_;
    ExtraPasses extra_;
    Grading grading_;
    ScreenEffects effects_;
    std::vector<int> found_;
    std::vector<std::string_view> keywords_;

    // Where it is drawn first, unless that is the target itself.
    std::vector<Ref<RenderTexture>> canvases_;
    std::pair<int, int> screen_;
    Ref<RenderTexture> canvas_;
    bool isBright_ = false; // holds light rather than colours
};

} // namespace engine
