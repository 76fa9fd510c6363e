/*
 * Draws a camera with its overlays into one canvas and brings that to the target. DrawStack
 * borrows the camera's surroundings, lets Prepare choose canvas_ and isBright_, and runs
 * DrawCamera for the camera and then for its overlays. If the canvas isn't the target itself, the
 * effects carry it over, and the UI comes last. DrawThingsIn takes a shorter way, straight into
 * the current target. The lists and canvases are kept for each world and used again, so every draw
 * must first clear or refill what the one before it left.
 */
#include "engine/draw/CameraPicture.h"

#include "engine/base/PerWorld.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/Quality.h"
#include "engine/gfx/FullPicture.h"
#include "engine/gfx/Graphics.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"

#include <cmath>

namespace engine {

static PerWorld<CameraPicture> picture;

void CameraPicture::Draw(const Camera& camera, Interface interface) {
    picture->DrawStack(camera, interface);
}

void CameraPicture::DrawIn(const Canvas& canvas) { picture->DrawThingsIn(canvas); }

void CameraPicture::FollowScreen() {
    const std::pair screen(Graphics::Width(), Graphics::Height());
    // The exchange compares and remembers in one step. Canvases made for textures go too; Prepare
    // makes them again when they are needed.
    if (std::exchange(picture->screen_, screen) != screen)
        for (const auto& canvas : std::exchange(picture->canvases_, {}))
            DestroyNow(canvas);
}

// Puts a camera's own surroundings in the place of the world's for as long as it draws.
class Surrounded {
public:
    explicit Surrounded(const Camera& camera) : own_(camera.surroundings) { Swap(); }
    ~Surrounded() { Swap(); }
    Surrounded(const Surrounded&) = delete;
    Surrounded& operator=(const Surrounded&) = delete;

private:
    // Swapping twice restores both sides: the world gets its surroundings back, and the camera's
    // return to their owner. Without own surroundings it does nothing.
    void Swap() {
        if (own_)
            std::swap(Environment::Now(), *own_);
    }
    // Shared, so that both swaps meet the same object even if the camera is given another one
    // meanwhile.
    std::shared_ptr<Environment> own_;
};

// Several such places may stand on the same layers at once, as two pages with avatars do.
static std::vector<Light*> OwnLights(const Camera& camera) {
    std::vector<Light*> lights = DrawWorld::Now().lights;
    const Node& place = camera.ThisNode().Root();
    std::erase_if(lights, [&](const Light* light) {
        // A light stays if it has the camera's top node and its layer's bit is set: for layer 2,
        // layers of 4 shifted by 2 leave 1.
        return &light->ThisNode().Root() != &place ||
               !(camera.layers >> light->ThisNode().Layer() & 1);
    });
    return lights;
}

void CameraPicture::DrawStack(const Camera& camera, Interface interface) {
    Ref<RenderTexture> before = Graphics::Target();
    if (camera.target && interface == Interface::LeaveOut && before &&
        before->Width() * before->Height() == 1)
        return; // a single pixel: a tour hurries through frames that nobody sees
    Surrounded surrounded(camera);
    // Without a texture of its own, a camera draws into whatever is the target at the moment.
    // Prepare reads its size, so there must be one.
    Ref<RenderTexture> target = camera.target ? camera.target : before;
    if (camera.projection == Projection::Pixels) {
        Graphics::SetTarget(target);
        Graphics::Clear(camera.colour);
        Canvas::DrawScreen();
        return Graphics::SetTarget(before);
    }
    static const std::vector<Volume*> none;
    Look look(camera.hasEffects ? DrawWorld::Now().volumes : none);
    // The table of the camera drawn before would otherwise stay shared, and DrawCamera would take
    // it for this one's and add GRADED.
    Graphics::Shared().Remove("grading");
    if (Ref<Texture> table = grading_.Table(look))
        Graphics::Shared().Set("grading", table);
    Prepare(camera, target, look);
    DrawCamera(camera, true);
    bool hasInterface = false;
    for (const Ref<Camera>& overlay : camera.stack)
        if (!overlay || !overlay->IsRunning() || overlay->kind != CameraKind::Overlay)
            continue;
        else if (overlay->projection == Projection::Pixels)
            hasInterface = true;
        else
            DrawCamera(*overlay, false);
    if (canvas_ != target)
        effects_.Show(camera, canvas_, isBright_, look, target);
    Graphics::SetTarget(target);
    if (hasInterface && interface == Interface::Include)
        Canvas::DrawScreen();
    Graphics::SetTarget(before);
}

// Chooses where to draw: into the target itself or, for more than that can do, beside it first.
void CameraPicture::Prepare(const Camera& camera, const Ref<RenderTexture>& target,
                            const Look& look) {
    const Quality& quality = Quality::Now();
    // A camera that keeps what is there has to draw into the target itself, since a canvas beside
    // it wouldn't hold that picture. So it goes without effects, scaling and samples.
    bool keeps = camera.clear == CameraClear::Depth || camera.clear == CameraClear::Nothing;
    isBright_ = quality.effects && camera.hasEffects && !keeps;
    float scale = camera.target ? 1 : std::clamp(quality.scale, 0.1f, 1.0f);
    int longer = std::max(target->Width(), target->Height());
    // Limits the longer side: 2560 x 1440 with a longest of 1920 gets a scale of 0.75 and so 1920
    // x 1080. Textures keep their full size.
    if (!camera.target && quality.longest > 0 && float(longer) * scale > float(quality.longest))
        scale = float(quality.longest) / float(longer);
    int samples = std::clamp(quality.samples, 1, 8);
    bool hasOutlines = !DrawWorld::Now().outlines.empty(); // which look for what stands in front
    if (keeps || (!isBright_ && scale == 1 && samples == 1 && !hasOutlines)) {
        canvas_ = target;
        return;
    }
    int width = std::max(1, int(std::lround(target->Width() * scale)));
    int height = std::max(1, int(std::lround(target->Height() * scale)));
    // Half can hold light brighter than 1, which RGBA8 would cut off. The depth is a texture only
    // where outlines, occlusion or an effect must read it.
    RenderTexture::Kind kind{
        .format = isBright_ ? TextureInfo::Format::Half : TextureInfo::Format::RGBA8,
        .depth =
            hasOutlines || (isBright_ && (quality.occlusion || ScreenEffects::NeedsDepth(look)))
                ? RenderTexture::Depth::Texture
                : RenderTexture::Depth::Buffer,
        .samples = samples};
    for (Ref<RenderTexture>& known : canvases_)
        if (known->Width() == width && known->Height() == height && known->GetKind() == kind) {
            canvas_ = known;
            return;
        }
    // The screen's and that of one texture or another; more would eat up memory.
    if (canvases_.size() == 3) {
        // The front one is the one made first, not the one unused for longest, as finding a known
        // canvas doesn't move it.
        DestroyNow(canvases_.front());
        canvases_.erase(canvases_.begin());
    }
    canvases_.push_back(Create<RenderTexture>(width, height, kind));
    canvas_ = canvases_.back();
}

void CameraPicture::DrawCamera(const Camera& camera, bool isFirst) {
    DrawWorld& world = DrawWorld::Now();
    DrawView view = camera.View();
    world.Find(view, camera.layers, DrawWorld::Wanted::All, found_);
    if (canvas_->Width() * canvas_->Height() == 1)
        return; // a single pixel: a tour hurries through frames that nobody sees
    // Half the height of the canvas doubles this.
    view.finest = world.Coarser() / float(canvas_->Height());
    numbers_.Clear();
    lights_.Begin(view, camera.surroundings ? OwnLights(camera) : world.lights);
    list_.Begin(DrawList::Kind::Picture, view, &lights_, numbers_);
    list_.Add(found_);
    list_.Finish();
    extra_.Prepare(camera, found_, lights_, numbers_);
    bool hasShadows = shadows_.Prepare(camera, found_, lights_.ShadowSun(), numbers_);

    static const std::vector<const Light*> none;
    // Prepared even without shadows, with no lamps, so that nothing is left from the camera
    // before.
    lampShadows_.Prepare(camera.hasShadows ? lights_.Lamps() : none, numbers_);
    lights_.Write(numbers_, lampShadows_);

    ValueTable& shared = Graphics::Shared();
    // Whatever adds to numbers_ has to run above this line, and the draws that use them below it.
    numbers_.Send();
    Environment::Now().Share(shared);
    lights_.Share(shared);
    if (lampShadows_.HasAny())
        lampShadows_.Draw();
    if (hasShadows) {
        shadows_.Draw();
        shadows_.Share(shared);
    }
    ShareView(view, camera.projection == Projection::Perspective);

    Graphics::SetTarget(canvas_);
    // The first camera clears colours for Sky and Colour, only depth for Depth, and nothing for
    // Nothing. An overlay clears depth whatever its own `clear` says: it lies over the picture so
    // far but doesn't wipe it.
    bool showsSky = camera.clear == CameraClear::Sky && Environment::Now().sky && isFirst;
    if (isFirst && (camera.clear == CameraClear::Sky || camera.clear == CameraClear::Colour))
        Graphics::Clear(camera.colour);
    else if (!isFirst || camera.clear == CameraClear::Depth)
        Graphics::ClearDepth();

    keywords_.clear();
    // Where the canvas holds colours, the shaders themselves must write finished ones, graded if
    // there is a table. In a canvas of light both keywords stay away.
    if (!isBright_)
        keywords_.push_back("FINISHED");
    if (!isBright_ && shared.Find("grading"))
        keywords_.push_back("GRADED");
    if (lampShadows_.HasAny())
        keywords_.push_back("LAMP_SHADOWS");
    if (hasShadows)
        keywords_.push_back("SHADOWS");
    if (hasShadows && Quality::Now().softShadows)
        keywords_.push_back("SOFT");
    if (Quality::Now().weaves)
        keywords_.push_back("WEAVES");
    // The order matters: solid things first, then the occlusion, which so darkens neither sky nor
    // glass, then the sky, and last the transparent things, which need all that behind them.
    list_.Draw(0, DrawList::Transparent, keywords_);
    if (isBright_ && Quality::Now().occlusion && isFirst)
        occlusion_.Darken(camera, canvas_);
    extra_.DrawPasses(keywords_);
    if (showsSky)
        DrawSky();
    list_.Draw(DrawList::Transparent, 1'000'000, keywords_);
    DrawCanvases(camera, view);
    extra_.DrawOutlines(canvas_);
}

void CameraPicture::ShareView(const DrawView& view, bool isPerspective) const {
    ValueTable& shared = Graphics::Shared();
    float width = float(canvas_->Width()), height = float(canvas_->Height());
    shared.Set("toView", view.toView);
    shared.Set("fromView", view.toView.Inverse());
    shared.Set("eye", Vector4{view.eye.x, view.eye.y, view.eye.z, isPerspective ? 1.0f : 0.0f});
    Vector3 watched = view.watched.value_or(Vector3());
    shared.Set("watched", Vector4{watched.x, watched.y, watched.z});
    shared.Set("viewForward", Vector4{view.forward.x, view.forward.y, view.forward.z});
    shared.Set("pictureSize", Vector4{width, height, 1 / width, 1 / height});
    // Wrapped before it becomes a float: below 4096 a float still tells steps of 1/4096 apart,
    // while a large number would make movements jerk.
    shared.Set("time", float(std::fmod(Clock::Now(), 4096)));
}

void CameraPicture::DrawCanvases(const Camera& camera, const DrawView& view) const {
    auto depth = isBright_ ? PaintList::Depth::TestInLight : PaintList::Depth::Test;
    for (const Ref<Canvas>& canvas : Canvas::InWorld())
        if (camera.layers >> canvas->Root().ThisNode().Layer() & 1)
            canvas->Draw(view.toView, depth);
}

// -- Things in the UI --------------------------------------------------------------------------------

void CameraPicture::DrawThingsIn(const Canvas& canvas) {
    DrawWorld& world = DrawWorld::Now();
    world.FindIn(canvas, found_);
    if (found_.empty())
        return;
    Ref<RenderTexture> target = Graphics::Target();
    // Prepare doesn't run here, so both are set by hand; ShareView takes the picture's size from
    // canvas_.
    canvas_ = target;
    isBright_ = false;
    float width = float(target->Width()), height = float(target->Height());
    DrawView view(Graphics::PixelSpace(), {width / 2, height / 2, -1000}, {});
    numbers_.Clear();
    lights_.Begin(view, world.lights);
    list_.Begin(DrawList::Kind::Picture, view, &lights_, numbers_);
    list_.Add(found_);
    list_.Finish();
    // No lamps: Write below must not find the shadows of the last camera.
    lampShadows_.Prepare({}, numbers_);
    lights_.Write(numbers_, lampShadows_);
    numbers_.Send();
    Environment::Now().Share(Graphics::Shared());
    lights_.Share(Graphics::Shared());
    ShareView(view, false);
    Graphics::SetTarget(target);
    // Puts the things over what the canvas shows, while they still hide one another.
    Graphics::ClearDepth();
    const std::string_view finished[] = {"FINISHED"};
    list_.Draw(0, 1'000'000, finished);
}

void CameraPicture::DrawSky() {
    // The caller has checked that there is a sky. Each shader has its own bits for keywords, so
    // they are looked up anew; without a shader none are set.
    const Material& sky = *Environment::Now().sky;
    Graphics::DrawCall call;
    if (Ref<Shader> shader = sky.GetShader())
        for (std::string_view keyword : keywords_)
            call.keywords |= shader->KeywordBit(keyword);
    DrawFullPicture(sky, call);
}

} // namespace engine
