/*
 * Turns the picture's settings into paint shapes, laid from back to front: shadows, ring, fill,
 * sprite, outline, veil. Setters mark the picture dirty only when a value differs; another sprite
 * marks the layout too, because Wish() reports the sprite's size. Draw() works out radii and area
 * for the layers and leaves the sprite to DrawSprite(), which slices, tiles or fits it.
 */
#include "engine/ui/Picture.h"

#include "engine/base/Type.h"
#include "engine/controls/Control.h"
#include "engine/gfx/Paint.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Picture, Visual,
         FIELDS(sprite_, kind_, fit_, fillMethod_, fillOrigin_, fillClockwise_, fillAmount_, fill_,
                radius_, shadow_, outline_, ring_))
DESCRIBE(TexturePicture, Picture)

void Picture::SetSprite(const Ref<engine::Sprite>& sprite) {
    if (sprite_ == sprite)
        return;
    sprite_ = sprite;
    SetDirty();
    SetLayoutDirty();
}

Ref<Texture> Picture::Texture() const { return sprite_ ? sprite_->texture : nullptr; }

void Picture::SetTexture(const Ref<engine::Texture>& texture) {
    // Compares textures, not sprites: setting the texture that already shows keeps the present
    // sprite with its part and borders. A null texture takes the sprite away.
    if (Texture() != texture)
        SetSprite(texture ? Create<engine::Sprite>(texture) : nullptr);
}

void Picture::SetNativeSize() {
    if (sprite_)
        ThisNode().Rectangle().SetSize(sprite_->Size());
}

void Picture::SetFillAmount(float amount) { Change(fillAmount_, std::clamp(amount, 0.0f, 1.0f)); }

SizeWish Picture::Wish(Axis axis) const {
    // A sliced sprite stretches to whatever room it gets, so its own size is no wish.
    if (!sprite_ || kind_ == PictureKind::Sliced)
        return {};
    Vector2 size = sprite_->Size();
    return {.least = 0, .preferred = axis == Axis::Horizontal ? size.x : size.y};
}

bool Picture::Covers(Vector2 point) const {
    return Get<Control>() ? Control::IsMeantAt(*this, point) : Area().Contains(point);
}

// A radius of 0 stays 0, so that square corners stay square in a ring. `by` may be negative: 12 by
// 3 gives 15, 12 by -20 gives 0.
static Radii Grown(const Radii& radii, float by) {
    auto grown = [by](float radius) { return radius > 0 ? std::max(radius + by, 0.f) : 0; };
    return {grown(radii.topLeft), grown(radii.topRight), grown(radii.bottomRight),
            grown(radii.bottomLeft)};
}

void Picture::Draw(Paint& paint) {
    Radii radii = radius_.For(Area().Size());
    Rect area = FilledArea(radii);
    engine::Colour tint = Colour();
    bool veiled = veil_.a > 0;

    if (!veiled)
        for (const engine::Shadow& shadow : shadow_.all)
            paint.Add({.area = area.Moved({0, -shadow.y}),
                       .colour = shadow.colour.WithAlpha(shadow.colour.a * tint.a),
                       .radii = radii,
                       .blur = shadow.blur});
    if (ring_.width > 0)
        paint.Add({.area = area.Grown(ring_.width),
                   .colour = ring_.colour * tint,
                   .radii = Grown(radii, ring_.width),
                   .line = ring_.width + 1}); // one under the fill, so that no seam shows
    if (!fill_.IsNothing())
        paint.Add({.area = area,
                   .colour = fill_.top * tint,
                   .bottom = fill_.bottom * tint,
                   .radii = radii});
    if (sprite_ && sprite_->texture)
        DrawSprite(paint, radii);
    if (outline_.width > 0)
        paint.Add({.area = area,
                   .colour = outline_.colour * tint,
                   .radii = radii,
                   .line = outline_.width});
    if (veiled)
        paint.Add({.area = area, .colour = veil_, .radii = radii});
}

void Picture::DrawSprite(Paint& paint, const Radii& radii) const {
    PaintShape shape{.area = FilledArea(radii),
                     .colour = Colour(),
                     .radii = radii,
                     .texture = sprite_->texture,
                     .uv = sprite_->part};
    Vector2 size = sprite_->Size(), room = shape.area.Size();
    if (kind_ == PictureKind::Sliced) {
        const Borders& b = sprite_->borders;
        Vector2 whole = sprite_->texture->Size();
        // AddSliced() takes the borders twice: in pixels and, here, as parts of the whole texture.
        // 10 pixels of 200 are 0.05.
        Borders parts{b.left / whole.x, b.bottom / whole.y, b.right / whole.x, b.top / whole.y};
        return paint.AddSliced(shape, b, parts);
    }
    if (kind_ == PictureKind::Tiled)
        return paint.AddTiled(shape, size);

    // Multiplied crosswise, so that no size of zero is divided by. A room of 200 x 100 and a
    // sprite of 100 x 100 give 20000 and 10000: the room is the wider shape.
    float wider = room.x * size.y, narrower = room.y * size.x; // compare the two shapes
    if (fit_ == PictureFit::Inside && wider != narrower) {
        float scale = std::min(room.x / size.x, room.y / size.y);
        Vector2 low = shape.area.Centre() - size * scale / 2;
        // The larger gap on one side. With the room and sprite above it is 50, so a corner of 60
        // shrinks to 10 and one of 40 becomes square.
        const float free = std::max(room.x - size.x * scale, room.y - size.y * scale) / 2;
        shape.area = {low.x, low.y, size.x * scale, size.y * scale};
        shape.radii = Grown(radii, -free); // it stays within the corners of the shape around it
    } else if (fit_ == PictureFit::Cover && wider != narrower) {
        Rect& uv = shape.uv;
        // The parts of the sprite that stay visible. In the example above across is 1 and down
        // 0.5; uv.y moves up by 0.375, so three quarters of the cut are taken below and one
        // quarter above.
        float across = std::min(1.0f, narrower ? wider / narrower : 1);
        float down = std::min(1.0f, wider ? narrower / wider : 1);
        constexpr float below = 0.75f; // of what a tall picture loses: people's heads are above
        uv = {uv.x + uv.width * (1 - across) / 2, uv.y + uv.height * (1 - down) * below,
              uv.width * across, uv.height * down};
    }
    // Sliced and Tiled have returned by now, so the other branch is for Filled alone.
    if (kind_ == PictureKind::Plain)
        paint.Add(shape);
    else
        paint.AddFilled(shape, {.kind = PaintFill::Kind(int(fillMethod_)),
                                .amount = fillAmount_,
                                .origin = fillOrigin_,
                                .clockwise = fillClockwise_});
}

} // namespace engine
