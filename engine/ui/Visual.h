// Visual: the base of everything that is drawn in a canvas. A subclass writes its shapes in Draw,
// which runs before the next picture whenever SetDirty was called or the size changed; moving,
// fading and clipping need no new shapes.
//
//   class Badge : public Visual {
//       DESCRIBED(Badge)
//       void SetCount(int count) { mCount = count; SetDirty(); }
//   protected:
//       void Draw(Paint& paint) override {
//           paint.Add({.area = Area(), .colour = Colour(), .radii = Area().height / 2});
//       }
//   };
#pragma once

#include "engine/gfx/PaintShape.h"
#include "engine/math/Colour.h"
#include "engine/math/Rect.h"
#include "engine/scene/Behaviour.h"

#include <memory>

namespace engine {

class Canvas;
class Paint;

class Visual : public Behaviour {
    DESCRIBED(Visual)
    Visual();
    ~Visual() override;

    engine::Colour Colour() const { return colour_; }
    void SetColour(engine::Colour colour);

    // Whether pointers meet it. They pass through others to what lies behind.
    bool TakesPointer() const { return takesPointer_; }
    void SetTakesPointer(bool takes) { takesPointer_ = takes; }

    // Whether a pointer at this point of the own space meets it: anywhere in the rectangle, unless
    // a subclass knows better.
    virtual bool Covers(Vector2 point) const { return Area().Contains(point); }

    void SetDirty();       // it looks different now
    void SetLayoutDirty(); // it wishes for another size now; see Measured

    // The node's rectangle, in its own space.
    Rect Area() const;
    // What a background fills: where the node reaches the edge of the page, it goes on below the bars
    // of the phone, unless both corners there are round.
    Rect FilledArea(const Radii& radii = {}) const;
    Ref<engine::Canvas> Canvas() const; // the one it is drawn in; none outside

protected:
    virtual void Draw(Paint& paint) = 0; // `paint` is empty

    // Subclasses that override these call them too.
    void FieldsChanged() override;
    void Enabled() override;
    void Disabled() override;

private:
    friend class CanvasPainter;
    std::unique_ptr<Paint> paint_;
    engine::Colour colour_ = engine::Colour::White;
    bool takesPointer_ = true;
    bool dirty_ = true;
    Vector4 beyond_;         // see FilledArea
    Visual* next_ = nullptr; // on the same node
};

} // namespace engine
