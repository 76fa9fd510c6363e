// PaintHitController: the brush that paints a garment: a picture that moves over it until it is stuck on, or a pen. It
// stands on the node "Paint" of the scene where garments are painted. Lengths are metres.
// Not in use yet: IsHit.
#pragma once

#include "engine/painting/MeshPainting.h"

class PaintObject;

class PaintHitController final : public Behaviour {
    DESCRIBED(PaintHitController)

    static constexpr float First = 0.12f, Smallest = 0.025f,
                           Largest = 0.25f; // half a picture's side
    struct Decal {
        engine::Stamp texture; // empty: nothing is painted
        Colour colour = Colour::White;
        float angle = 0, radius = First; // of a pen: half its width
    };
    const Decal& MyDecal() const { return decal_; }
    const Ref<PaintObject>& Garment() const { return garment_; }
    bool IsHit() const { return isHit_; } // it is over the garment

    // Goes to the garment's middle. None keeps the last one: the pen may be chosen before its garment is there.
    void Init(const Ref<PaintObject>& garment);

    // -- Pictures ----------------------------------------------------------------------------------
    void ChangePaintTex(const engine::Stamp& texture); // an empty one takes it away
    void ReplacePaintTex(engine::Stamp texture);       // it stays where it is
    bool Paint(bool preview);                          // false: nothing is below it
    void Move(float dx, float dy);
    void DecalRotate(float degrees);
    void DecalScale(float factor);

    // -- The pen -----------------------------------------------------------------------------------
    void SetDecalScale(float radius) { decal_.radius = radius; }
    void SetDecalColor(Colour colour) { decal_.colour = colour; }
    void MoveTo(Vector2 place);      // over that place of the scene, without painting
    bool BeginStroke(Vector2 place); // true when it is on the garment
    void ContinueStroke(Vector2 place);
    void EndStroke();

protected:
    void PerFrame() override;

private:
    bool CanPaint() const;

    Decal decal_;
    Ref<PaintObject> garment_;
    Ref<Node> HitStart; // before the place where it paints
    bool isHit_ = false, hasChanged_ = false;
};
