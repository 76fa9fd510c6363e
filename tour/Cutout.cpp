/*
 * Draws a model or template alone on a clear background and saves it as a PNG. Open has to come
 * first, as it starts the host and builds the scene with the light. Take then builds the thing,
 * draws it four times too large, cuts away the empty edges, scales it down and writes the file.
 * The thing and the camera are destroyed after each picture, so several can be taken in a row.
 */
#include "tour/Cutout.h"

#include "app/Host.h"
#include "engine/draw/Bounds.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Frame.h"
#include "engine/templates/Template.h"

using engine::Camera;
using engine::Image;

constexpr float Turn = 25, Down = 12; // how the camera looks at a thing, in degrees

Result<void> Cutout::Open() {
    using engine::Graphics;
    // One pixel is enough, because Draw renders to a target of its own.
    auto opened = Host::Open({Graphics::Kind::OffScreen, 1, 1, ""}, Host::Start::Empty);
    return opened ? engine::BuildScene("Cutout") : opened;
}

Result<void> Cutout::Take(const std::string& thing, const std::string& folder) {
    // "models/avatar/hat001@0" splits into the name and a turn of 0. Without an @, at is npos,
    // substr keeps it all and Turn applies.
    std::size_t at = thing.find('@');
    std::string name = thing.substr(0, at);
    auto built = Build(name);
    if (!built)
        return engine::Failure(built.error());
    float turn = at == std::string::npos ? Turn : engine::ToFloat(thing.substr(at + 1));
    (*built)->SetRotation(Quaternion::FromAngles({0, turn, 0}) * (*built)->Rotation());
    auto drawn = Draw(*built);
    // Comes before the look at the error, so that a thing that failed doesn't stand in the next
    // picture.
    DestroyNow(*built);
    if (!drawn)
        return engine::Failure(name + ": " + drawn.error());
    auto file = Framed(*drawn).ToPng();
    return file ? engine::Files::Write(folder + "/" + name.substr(name.rfind('/') + 1) + ".png",
                                       *file)
                : engine::Failure(file.error());
}

Result<Ref<Node>> Cutout::Build(const std::string& name) {
    if (engine::Model::Exists(name)) {
        auto model = engine::FindAsset<engine::Model>(name);
        return model ? Result<Ref<Node>>((*model)->Build()) : engine::Failure(model.error());
    }
    if (!engine::TemplateExists(name))
        return engine::Failure("there is neither a model nor a template " + name);
    return engine::BuildTemplate(name);
}

// Larger than it will be, for smooth edges.
Result<Image> Cutout::Draw(const Ref<Node>& thing) {
    for (int frame = 0; frame < 30; ++frame) // people take their pose, cloth hangs down
        engine::RunFrame(1.0 / 60, [] { return false; });
    const engine::Box all = engine::BoundsOf(*thing);
    if (all.IsEmpty())
        return engine::Failure("nothing of it can be seen");

    auto node = Create<Node>("Camera");
    auto camera = node->Add<Camera>();
    camera->fieldOfView = 20; // as from afar, so that near parts don't look swollen
    camera->clear = engine::CameraClear::Colour;
    camera->colour = Colour::Clear;
    camera->hasEffects = false;
    camera->target = Create<engine::RenderTexture>(4 * Side, 4 * Side);
    // Takes the sphere around the box, which fits whichever way the thing is turned. For a radius
    // of 1 and a half angle of 10 degrees the distance is about 5.76, and the near and far planes
    // lie at 4.66 and 6.86.
    float radius = all.Size().Length() / 2;
    float distance = radius / std::sin(camera->fieldOfView / 2 * engine::DegreesToRadians);
    camera->nearest = distance - radius * 1.1f;
    camera->farthest = distance + radius * 1.1f;
    // The angles have to be set before the position, which is found by going back from the middle
    // along Forward().
    node->SetAngles({Down, 180, 0});
    node->SetPosition((all.low + all.high) / 2 - node->Forward() * distance);
    camera->Render();
    Image drawn = engine::ReadImage(*camera->target);
    DestroyNow(camera->target);
    DestroyNow(node);
    return drawn;
}

// Without the empty pixels around it, the longer side as long as wanted.
Image Cutout::Framed(const Image& drawn) {
    // The edges start the wrong way round, so the first visible pixel sets all four. right and
    // bottom lie one past the last pixel; right stays 0 only if nothing is visible.
    int left = drawn.Width(), top = drawn.Height(), right = 0, bottom = 0;
    for (int y = 0; y < drawn.Height(); ++y)
        for (int x = 0; x < drawn.Width(); ++x)
            if (drawn.At(x, y)[3] > 0) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = std::max(bottom, y + 1);
            }
    if (right == 0)
        return drawn;
    int width = right - left, height = bottom - top;
    Image framed(width, height);
    for (int y = 0; y < height; ++y)
        std::copy_n(drawn.At(left, top + y), width * 4, framed.At(0, y));
    // A cut of 1000 by 250 has a scale of 0.512 and becomes 512 by 128. A very thin thing keeps at
    // least one pixel.
    float scale = float(Side) / float(std::max(width, height));
    auto scaled = [&](int side) { return std::max(1, int(std::lround(float(side) * scale))); };
    return framed.Scaled(scaled(width), scaled(height));
}
