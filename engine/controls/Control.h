// Control: the base of what answers a finger: buttons, toggles, sliders, inputs. It can be switched
// off, and while it is held down it shrinks a little and darkens.
#pragma once

#include "engine/base/Callback.h"
#include "engine/controls/ControlLook.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Handler.h"

namespace engine {

// What a control looks like while it can't be used: grey; its texts and icons faded, as over a room;
// all of it faded; or as ever.
ENUM(OffLook, Grey, Faded, AllFaded, AsEver)

class Control : public Behaviour, public PointerHandler {
    DESCRIBED(Control)

    // Whether it can be used now: by itself and by the canvas groups above.
    bool IsInteractable() const;
    void SetInteractable(bool interactable);
    bool IsHeld() const { return held_; }

    // The shape that darkens and turns grey; the node's own picture unless set.
    Ref<Picture> Shape() const;

    // Whether a finger at this point of the visual's space means the control that it belongs to: small ones answer
    // around themselves too. Where the next one is drawn, Pointers takes that.
    static bool IsMeantAt(const Visual& visual, Vector2 point);
    // Whether it is drawn there, or would be if no finger held it.
    static bool IsDrawnAt(const Visual& visual, Vector2 point);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void Enabled() override;
    void Disabled() override;

    // What subclasses show in their other states.
    virtual std::optional<ControlLook::Colours> StateColours() const { return {}; }
    virtual Ref<Node> KeepsItsColours() const { return {}; }
    void UpdateLook();

    void Hold(bool held);
    virtual void HeldChanged(bool) {} // whatever let go: a finger, a page that closes

    // Tells of a new value: first the listeners, then what the template names, unless one of those
    // destroyed the control.
    template <class T>
    void Tell(const Listeners<T>& changed, const Handler& change, const T& value) {
        Ref<Control> self(this);
        changed(value);
        if (self)
            change(value);
    }

private:
    void Shrink(bool held);
    static Vector2 Unshrunk(const Visual& visual, Vector2 point);

    bool interactable_ = true;
    OffLook off_ = OffLook::Grey;
    bool shrinks_ = true; // while it is held
    Ref<Picture> shape_;

    bool held_ = false;
    float shrunk_ = 1; // the part of its scale that it shows
    ControlLook look_;
};

} // namespace engine
