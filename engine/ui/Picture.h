// Picture: a flat shape of the house look with a sprite, a colour or both in it.
//
//   card->SetFill("card"), card->SetRadius("large"), card->SetShadow("card");
//   head->SetSprite(face), head->SetFill(Theme::Current().MoodOf(user)), head->SetRadius("round");
//
// The tint that every Visual has (Colour) goes over all of it.
#pragma once

#include "engine/layout/Measured.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/ThemeValues.h"
#include "engine/ui/Visual.h"

namespace engine {

// Sliced: by the sprite's borders. Tiled: repeated in its own size. Filled: cut off at `FillAmount`.
ENUM(PictureKind, Plain, Sliced, Tiled, Filled)
// How a plain sprite of another shape fits: Cover fills everything and is cut, Inside shows whole.
ENUM(PictureFit, Cover, Inside, Stretch)
// The numbers are those of PaintFill.
ENUM(FillMethod, Horizontal, Vertical, Quarter, Half, Round)

class Picture : public Visual, public Measured {
    DESCRIBED(Picture)

    const Ref<engine::Sprite>& Sprite() const { return sprite_; }
    void SetSprite(const Ref<engine::Sprite>& sprite);
    Ref<engine::Texture> Texture() const;
    void SetTexture(const Ref<engine::Texture>& texture); // all of it
    void SetNativeSize();                                 // a unit for each of the sprite's pixels

    PictureKind Kind() const { return kind_; }
    void SetKind(PictureKind kind) { Change(kind_, kind); }
    PictureFit Fit() const { return fit_; }
    void SetFit(PictureFit fit) { Change(fit_, fit); }

    void SetFillAmount(float amount); // 0 to 1

    const engine::Fill& Fill() const { return fill_; }
    void SetFill(const engine::Fill& fill) { Change(fill_, fill); }
    const engine::Radius& Radius() const { return radius_; }
    void SetRadius(const engine::Radius& radius) { Change(radius_, radius); }
    const Shadows& Shadow() const { return shadow_; }
    void SetShadow(const Shadows& shadow) { Change(shadow_, shadow); }
    const engine::Outline& Outline() const { return outline_; } // inside the edge
    void SetOutline(const engine::Outline& outline) { Change(outline_, outline); }
    const engine::Outline& Ring() const { return ring_; } // outside the edge
    void SetRing(const engine::Outline& ring) { Change(ring_, ring); }

    // The same shape once more on top, as on everything that is held down. Hides the shadow.
    void SetVeil(engine::Colour colour) { Change(veil_, colour); }

    SizeWish Wish(Axis axis) const override;
    bool Covers(Vector2 point) const override; // small controls answer around themselves too

protected:
    void Draw(Paint& paint) override;

    template <class T>
    void Change(T& field, const std::type_identity_t<T>& value) {
        if (field == value)
            return;
        field = value;
        SetDirty();
    }

private:
    void DrawSprite(Paint& paint, const Radii& radii) const;

    Ref<engine::Sprite> sprite_;
    PictureKind kind_ = PictureKind::Plain;
    PictureFit fit_ = PictureFit::Cover;
    FillMethod fillMethod_ = FillMethod::Horizontal;
    int fillOrigin_ = 0;
    bool fillClockwise_ = true;
    float fillAmount_ = 1;
    engine::Fill fill_;
    engine::Radius radius_;
    Shadows shadow_;
    engine::Outline outline_, ring_;
    engine::Colour veil_ = engine::Colour::Clear;
};

// A picture that shows a raw texture: a photo, a downloaded head, what a camera sees.
class TexturePicture final : public Picture {
    DESCRIBED(TexturePicture)
};

} // namespace engine
