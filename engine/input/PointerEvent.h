// PointerEvent: what a finger or the mouse does to the UI, and PointerHandler, which behaviours
// implement to hear of it:
//
//   class DragArea : public Behaviour, public PointerHandler {
//       DESCRIBED(DragArea)
//       void OnDrag(const PointerEvent& event) override { Turn(event.delta.x); }
//   };
//
// An event goes to the topmost Visual under the pointer, and from there upwards to the first node
// with a behaviour that overrides its function; all such behaviours of that node get it. So a label
// in a button presses the button, and a drag that begins on a button in a scroll view scrolls.
#pragma once

#include "engine/gfx/InputEvent.h"
#include "engine/scene/Node.h"

namespace engine {

struct PointerEvent {
    int pointer = InputEvent::Mouse; // fingers count from 1
    Vector2 position;                // in pixels of the screen, from its lower left corner
    Vector2 delta;                   // since the event before
    Vector2 pressPosition;           // where it went down
    Vector2 scroll;                  // OnScroll: notches of the wheel; y above 0 is upwards
    int clickCount = 0;              // 2 at the second of two quick clicks

    Ref<Node> over;    // the topmost thing under it now
    Ref<Node> pressed; // what got OnPointerDown
    Ref<Node> dragged; // what gets OnDrag; OnDrop tells by it what is dropped

    // The position in the space of a node in a canvas, and the way since the event before.
    Vector2 PositionIn(const Node& node) const;
    Vector2 DeltaIn(const Node& node) const;
};

class PointerHandler {
public:
    virtual ~PointerHandler() = default;

    virtual void OnPointerEnter(const PointerEvent&) {} // this node or anything below it
    virtual void OnPointerExit(const PointerEvent&) {}
    virtual void OnPointerDown(const PointerEvent&) {}
    virtual void OnPointerUp(const PointerEvent&) {}    // to the one that was pressed
    virtual void OnPointerClick(const PointerEvent&) {} // released over it and not dragged
    virtual void OnLongPress(const PointerEvent&) {} // held still for half a second; no click then
    virtual void OnMayDrag(const PointerEvent&) {}   // pressed; every node from there upwards
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
    virtual void OnDrop(const PointerEvent&) {} // something was dragged here and let go
    virtual void OnScroll(const PointerEvent&) {}

    // The keyboard's focus; see Focus.h.
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
    virtual void OnUpdateSelected() {}       // every frame while it has the focus
    virtual void OnKey(const InputEvent&) {} // KeyDown, KeyUp, Text and Composition

    // Which of them a class overrides, as one bit each; DESCRIBE asks for it.
    enum Call : unsigned {
        Enter = 1,
        Exit = 2,
        Down = 4,
        Up = 8,
        Click = 16,
        LongPress = 32,
        BeginDrag = 64,
        Drag = 128,
        EndDrag = 256,
        Drop = 512,
        Scroll = 1024,
        Select = 2048,
        Deselect = 4096,
        UpdateSelected = 8192,
        Key = 16384,
        MayDrag = 32768
    };
    template <class T, class Access>
    static constexpr unsigned HandledBy() {
        unsigned calls = 0;
#define ENGINE_HANDLED(Call_, Function_)                                                           \
    if constexpr (!requires {                                                                      \
                      requires std::is_same_v<decltype(&T::Function_),                             \
                                              decltype(&PointerHandler::Function_)>;               \
                  })                                                                               \
        calls |= Call_;
        ENGINE_HANDLED(Enter, OnPointerEnter)
        ENGINE_HANDLED(Exit, OnPointerExit)
        ENGINE_HANDLED(Down, OnPointerDown)
        ENGINE_HANDLED(Up, OnPointerUp)
        ENGINE_HANDLED(Click, OnPointerClick)
        ENGINE_HANDLED(LongPress, OnLongPress)
        ENGINE_HANDLED(BeginDrag, OnBeginDrag)
        ENGINE_HANDLED(Drag, OnDrag)
        ENGINE_HANDLED(EndDrag, OnEndDrag)
        ENGINE_HANDLED(Drop, OnDrop)
        ENGINE_HANDLED(Scroll, OnScroll)
        ENGINE_HANDLED(Select, OnSelect)
        ENGINE_HANDLED(Deselect, OnDeselect)
        ENGINE_HANDLED(UpdateSelected, OnUpdateSelected)
        ENGINE_HANDLED(Key, OnKey)
        ENGINE_HANDLED(MayDrag, OnMayDrag)
#undef ENGINE_HANDLED
        return calls;
    }
};

} // namespace engine
