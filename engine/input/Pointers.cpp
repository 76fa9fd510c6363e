/*
 * Turns input events into calls on the handlers of the nodes under each pointer. TakeEvents hands
 * the window's events to Handle, which keeps one Pointer record per pointer number. It moves that
 * record first, which finds anew what lies there, and only then presses or lifts it, so handlers
 * are chosen from a fresh event.over. A long press has no event of its own, so Wait looks for it
 * once the events are done. The search goes through the canvases in MeetAt and then through the
 * colliders. EndFrame has to clear what holds for one frame only.
 */
#include "engine/input/Pointers.h"

#include "engine/base/PerWorld.h"
#include "engine/controls/Control.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/Window.h"
#include "engine/input/Focus.h"
#include "engine/input/Keys.h"
#include "engine/input/PointerCalls.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiWorld.h"
#include "engine/ui/Visual.h"

namespace engine {

namespace {

using Handler = PointerHandler;

// One finger or the mouse, and what it is doing.
struct Pointer {
    // Kept between events: its over, pressed and dragged decide who gets the next calls.
    PointerEvent event;
    std::vector<Ref<Node>> entered; // from what is under it upwards
    bool isDown = false;
    bool began = false;      // in this frame
    // Until this is set, Forget may drop event.pressed. Afterwards it may not, as a node that got
    // OnPointerDown is owed its OnPointerUp.
    bool hasPressed = false; // event.pressed knows of it
    Ref<Node> on;            // what it came down on
    bool isDragging = false;
    bool mayClick = false;
    Ref<Node> clicked;        // what a click would go to
    bool focusesLate = false; // the click gives it the focus
    Ref<Node> longPressed;    // what a long press would go to
    double downSince = 0;
    // Down sets it anew, so SetLongPressTime changes a single press.
    float longPressTime = 0;

    Ref<Node> lastClicked;
    // Negative until there was a click, so the very first press is never a quick one.
    double lastClick = -1;
    // With -2, Down compares the frame count with -1, which no frame counted from 0 meets before
    // the first click.
    long clickFrame = -2;
    Vector2 lastPlace;
    Ref<Node> lastPage; // the page of the last click

    void Move(Vector2 position);
    void Down();
    void MoveFocus();
    void Up(bool cancelled);
    void Drag();
    void Release(); // of what was pressed
    void Enter(const Ref<Node>& over);
    void Wait();
};

struct State {
    std::map<int, Pointer> pointers;
    // In order of arrival; the front one leads Position and Axes.
    std::vector<int> down;
    std::vector<Pointers::Finger> lifted;
    Vector2 position, way;
    std::vector<Key> keysDown;
    bool enabled = true;
};
PerWorld<State> state;

// In pixels, what DragDistance is on this screen.
float DragLength() {
    // Measured by the shorter side, so it stays the same when the screen is turned: 15 pixels at
    // 1080, 10 at 720.
    return Pointers::DragDistance * float(std::min(Graphics::Width(), Graphics::Height())) / 1080;
}

// What lies in a root's canvas as a whole, or a dialog in it; of things in the world the topmost node.
Ref<Node> PageOf(Node& node) {
    auto isBackdrop = [](Node* part) { return bool(part->Get<Backdrop>()); };
    Ref<Node> page = &node;
    while (Ref<Node> parent = page->Parent()) {
        // A Backdrop among the children marks the parent as a dialog, so two buttons in one dialog
        // share a page however deep they lie.
        if (std::ranges::any_of(parent->Children(), isBackdrop))
            return parent;
        // Stops just below the outermost canvas; one step further, everything in that canvas would
        // be the same page.
        if (auto canvas = parent->Get<Canvas>(); canvas && &canvas->Root() == canvas.Get())
            break;
        page = parent;
    }
    return page;
}

// Compares the old chain of ancestors with the new one and tells only the difference. From one
// button to another in the same row, the first gets its exit and the second its enter, while the
// row hears nothing. An empty node makes everything exit.
void Pointer::Enter(const Ref<Node>& over) {
    event.over = over;
    std::vector<Ref<Node>> now;
    for (Ref<Node> node = over; node; node = node->Parent())
        now.push_back(node);
    // Stored before any handler runs, so a handler that leads back here compares with the new
    // chain and no exit is sent twice.
    auto before = std::exchange(entered, now);
    for (const Ref<Node>& node : before)
        if (std::find(now.begin(), now.end(), node) == now.end())
            CallHandlers(node, Handler::Exit, &Handler::OnPointerExit, event);
    for (const Ref<Node>& node : now)
        if (std::find(before.begin(), before.end(), node) == before.end())
            CallHandlers(node, Handler::Enter, &Handler::OnPointerEnter, event);
}

// Order matters: delta needs the old position, and Drag needs the event.over that Enter has just
// set.
void Pointer::Move(Vector2 position) {
    event.delta = position - event.position;
    event.position = position;
    Enter(Pointers::AtWithWorld(position));
    if (isDown && event.delta != Vector2::Zero)
        Drag();
}

// Picks the receivers of everything this press may become, then narrows them down: a hasty second
// tap loses its click, or even its press. OnPointerDown comes last, when focus and drag target are
// settled.
void Pointer::Down() {
    isDown = began = true;
    hasPressed = false;
    // Looks at the UI only, so it is empty over a collider, though event.over may hold that
    // collider's node.
    on = Pointers::At(event.position);
    isDragging = false;
    mayClick = true;
    downSince = Clock::SinceStart();
    event.delta = {};
    event.pressPosition = event.position;
    clicked = FindHandler(event.over, Handler::Click);
    longPressed = FindHandler(event.over, Handler::LongPress);
    longPressTime = Pointers::LongPressTime;
    event.pressed = FindHandler(event.over, Handler::Down | Handler::Up);
    event.dragged = FindHandler(event.over, Handler::Drag);
    // Counts from the end of the last click to this press: a click at 2.0 s and a press at 2.2 s
    // are quick, a press at 2.3 s or later is not.
    const bool isQuick = lastClick >= 0 && downSince - lastClick < Pointers::DoubleClickTime;
    event.clickCount = isQuick && clicked && clicked == lastClicked ? event.clickCount + 1 : 1;
    // The second tap may have been meant for what the first one has closed, covered or taken away.
    const bool wasBlind = Clock::FrameCount() <= clickFrame + 1; // pages may take long to open
    // A click in frame 100 makes a press in frame 100 or 101 blind, even if opening a page made
    // that frame last a second. Either way the finger must have come down near the last click.
    const bool isHasty =
        (isQuick || wasBlind) && (event.position - lastPlace).Length() < DragLength();
    if (isHasty && clicked != lastClicked)
        clicked = longPressed = nullptr; // no click, but a press: it may hold a pedal
    // PageOf never gives an empty node, so a lastPage that Forget has emptied always counts as
    // another page. event.dragged stays, which is what lets the press scroll; the focus stays
    // where it was too.
    if (isHasty && event.over && PageOf(*event.over) != lastPage)
        clicked = longPressed = event.pressed = nullptr; // on another page it can only scroll
    else
        MoveFocus();
    // Unlike the press, this goes to all nodes up to the root, and it comes before OnPointerDown.
    for (Ref<Node> node = event.over; node; node = node->Parent())
        CallHandlers(node, Handler::MayDrag, &Handler::OnMayDrag, event);
    // Set just before the call: if OnPointerDown leads to Forget, the pressed node still gets its
    // OnPointerUp.
    hasPressed = true;
    CallHandlers(event.pressed, Handler::Down, &Handler::OnPointerDown, event);
}

// To a text in a page that scrolls with a click only: until then drags scroll the page.
void Pointer::MoveFocus() {
    // Needs clicked and event.dragged as Down has chosen them. With nothing there to take the
    // focus, the old one loses it.
    focusesLate = false;
    Ref<Node> focus = FindHandler(event.over, Handler::Select | Handler::Key);
    if (focus == Focus::Current())
        return;
    // What takes the focus, the click and the drag all by itself is treated as a text. If
    // something above it handles drags, that gets event.dragged instead and Up gives the focus on
    // a click.
    const bool isText = focus && focus == clicked && focus == event.dragged;
    Ref<Node> page = isText ? FindHandler(focus->Parent(), Handler::Drag) : Ref<Node>();
    if (!page)
        return Focus::Set(focus);
    event.dragged = page;
    focusesLate = true;
}

// Clears pressed after the call, so when a drag has already released a button, Up finds nobody
// left to tell again.
void Pointer::Release() {
    CallHandlers(event.pressed, Handler::Up, &Handler::OnPointerUp, event);
    event.pressed = nullptr;
}

// Without a drag target mayClick survives, so a finger may wander off a button, come back and
// still click it.
void Pointer::Drag() {
    if (!event.dragged)
        return;
    if (!isDragging) {
        // Measured from where the press began, so slow steps add up: 10 pixels and then 8 make 18
        // and begin a drag at 1080. The delta of that first OnDrag is still only the last step, 8.
        if ((event.position - event.pressPosition).Length() < DragLength())
            return;
        isDragging = true;
        // Ends the chance of a long press as well, since Wait asks for mayClick. Moving back
        // doesn't restore it.
        mayClick = false;
        if (event.pressed != event.dragged)
            Release(); // such as a button in a scroll view
        CallHandlers(event.dragged, Handler::BeginDrag, &Handler::OnBeginDrag, event);
    }
    CallHandlers(event.dragged, Handler::Drag, &Handler::OnDrag, event);
}

// Handlers hear OnPointerUp first, then OnPointerClick, or after a drag OnDrop and OnEndDrag. A
// cancelled pointer gets neither click nor drop, but still the calls that end what was begun.
void Pointer::Up(bool cancelled) {
    isDown = false;
    event.delta = {};
    Release();
    // The pointer must still be over the same click handler; sliding off a button before lifting
    // is how a user takes a press back.
    if (!cancelled && mayClick && clicked && clicked == FindHandler(event.over, Handler::Click)) {
        // All of this is noted before OnPointerClick, which may close the page: PageOf needs the
        // node in its place, and a Forget from the handler must not be overwritten.
        lastClicked = clicked;
        lastClick = Clock::SinceStart();
        clickFrame = Clock::FrameCount();
        lastPlace = event.position;
        lastPage = PageOf(*clicked);
        if (focusesLate)
            Focus::Set(clicked);
        CallHandlers(clicked, Handler::Click, &Handler::OnPointerClick, event);
    }
    if (std::exchange(isDragging, false)) {
        if (!cancelled)
            CallHandlers(FindHandler(event.over, Handler::Drop), Handler::Drop, &Handler::OnDrop,
                         event);
        // Comes after OnDrop, and event.dragged is cleared only below, so the drop target can
        // still see what was dragged.
        CallHandlers(event.dragged, Handler::EndDrag, &Handler::OnEndDrag, event);
    }
    event.dragged = nullptr;
}

// Called once a frame. Clearing mayClick makes the long press come once and keeps the lift from
// clicking too; a drag that has begun rules it out in the same way.
void Pointer::Wait() {
    if (!isDown || !mayClick || !longPressed || Clock::SinceStart() - downSince < longPressTime)
        return;
    mayClick = false;
    CallHandlers(longPressed, Handler::LongPress, &Handler::OnLongPress, event);
}

// Whether a pointer that looks along the ray meets the node, once it is known to lie within its shape.
bool IsOpenAt(const Node& node, const Ray& ray) {
    bool foundCanvas = false, leavesMasks = false;
    for (const Node* up = &node; up; up = up->Parent().Get()) {
        if (!up->HasRectangle())
            continue;
        const Rectangle::Parts& parts = up->Rectangle().parts;
        // Only the nearest canvas upwards is asked whether it takes pointers; the exchange skips
        // those further out.
        if (parts.canvas && !std::exchange(foundCanvas, true) && !parts.canvas->TakesPointers())
            return false;
        // A mask cuts what is below its node, not the node itself. It is met on its own plane, as
        // nodes in the world may be tilted against each other.
        if (up != &node && parts.mask && !leavesMasks &&
            !parts.mask->Covers(Canvas::Meet(*up, ray)))
            return false;
        // Noted after the mask test, so a node that leaves the masks still applies its own to what
        // it holds. The walk goes on, as the canvas may be further up.
        leavesMasks |= Canvas::LeavesMasks(*up);
    }
    return CanvasGroup::At(node).blocksPointers;
}

// Whether what is drawn there, behind a node, is pressed for itself and lies beside the node, not below it.
bool IsOnNext(const Node& node, std::span<Visual* const> behind, const Ray& ray) {
    // From front to back; the first that could be pressed there decides alone.
    for (std::size_t i = behind.size(); i-- > 0;) {
        Node& other = behind[i]->ThisNode();
        if (!behind[i]->TakesPointer() ||
            !Control::IsDrawnAt(*behind[i], Canvas::Meet(other, ray)) || !IsOpenAt(other, ray))
            continue;
        auto next = FindHandler(&other, Handler::Down);
        // A close button whose centre lies on a card keeps its margin over that card. Beside
        // another button it yields, as its centre is outside that one's area.
        return next && next->HasRectangle() &&
               !next->Rectangle().AreaIn(node).Contains(node.Rectangle().Area().Centre());
    }
    return false;
}

// Calls `met` with each node whose Visual meets a pointer at this pixel, from the front to the back,
// until it returns true.
template <class F>
void MeetAt(Vector2 pixel, F met) {
    UiWorld& world = UiWorld::Now();
    for (Canvas* canvas : world.InTreeOrder())
        canvas->Painter().Arrange();
    struct Layer {
        Canvas* canvas;
        Ray ray;
        float distance; // of the eye; 0 on the screen
        int order;
    };
    std::vector<Layer> layers;
    for (Canvas* canvas : world.BackToFront())
        if (auto ray = canvas->Through(pixel)) {
            const Canvas& root = canvas->Root();
            bool isInWorld = root.Space() == CanvasSpace::World;
            Vector3 way = root.ThisNode().Position() - ray->origin;
            // Canvases come back to front, so later ones get smaller numbers, 0, -1, -2, and sort
            // to the front at equal distance. Screen canvases have distance 0 and come before
            // those in the world.
            layers.push_back({canvas, *ray, isInWorld ? way.Length() : 0, -int(layers.size())});
        }
    std::ranges::sort(layers, [](const Layer& a, const Layer& b) {
        return std::tie(a.distance, a.order) < std::tie(b.distance, b.order);
    });
    for (const auto& [canvas, ray, distance, order] : layers) {
        const std::span<Visual* const> visuals = canvas->Painter().Visuals();
        // Visuals are painted in list order, so the last is in front, and first(i) below gives
        // those behind the current one.
        for (std::size_t i = visuals.size(); i-- > 0;) {
            const Visual& visual = *visuals[i];
            Node& node = visual.ThisNode();
            const Vector2 point = Canvas::Meet(node, ray);
            if (!visual.TakesPointer() || !visual.Covers(point) || !IsOpenAt(node, ray))
                continue;
            // Small controls answer around themselves too, but not where the next one is drawn.
            if (!Control::IsDrawnAt(visual, point) && IsOnNext(node, visuals.first(i), ray))
                continue;
            if (met(node))
                return;
        }
    }
}

// Leaves out focus and keys: a collider whose handlers want only those is no target for a pointer.
constexpr unsigned OfPointers =
    ~unsigned(Handler::Select | Handler::Deselect | Handler::UpdateSelected | Handler::Key) &
    0xffff;

// What a camera shows there: the nearest solid collider hides what lies behind it, whoever it is.
Ref<Node> ColliderAt(Vector2 pixel) {
    // A handler wins whether its collider is solid or a trigger. A trigger without one is looked
    // through, while a solid collider without one ends the search, for the remaining cameras too.
    for (const Ref<Camera>& camera : Camera::OnScreen()) {
        Ray ray = camera->ScreenToRay(pixel);
        for (const PhysicsHit& hit :
             Physics::CastRayAll(ray.origin, ray.direction, camera->farthest,
                                 camera->layers & Physics::RayLayers)) {
            Ref<Node> node = &hit.collider->ThisNode();
            if (FindHandler(node, OfPointers))
                return node;
            if (!hit.collider->IsTrigger())
                return {};
        }
    }
    return {};
}

} // namespace

Ref<Node> Pointers::AtWithWorld(Vector2 pixel) {
    Ref<Node> node = At(pixel);
    return node ? node : ColliderAt(pixel);
}

Ref<Node> Pointers::At(Vector2 pixel) {
    Ref<Node> topmost;
    MeetAt(pixel, [&](Node& node) {
        topmost = &node;
        return true;
    });
    return topmost;
}

std::vector<Ref<Node>> Pointers::AllAt(Vector2 pixel) {
    std::vector<Ref<Node>> all;
    MeetAt(pixel, [&](Node& node) {
        all.emplace_back(&node);
        return false;
    });
    return all;
}

// Long presses are checked after the events, so a finger lifted or dragged in this frame no longer
// gets one. The focus comes last, as handlers may have switched its node off.
void Pointers::TakeEvents() {
    for (const InputEvent& event : Window::TakeEvents())
        Handle(event);
    for (auto& [number, pointer] : state->pointers)
        pointer.Wait();
    Ref<Node> focus = Focus::Current();
    if (focus && !focus->IsActive())
        Focus::Set({});
    CallHandlers(Focus::Current(), PointerHandler::UpdateSelected,
                 &PointerHandler::OnUpdateSelected);
}

// Has to come after all that reads Down, Lifted, KeysDown or Axes in this frame.
void Pointers::EndFrame() {
    for (auto& [number, pointer] : state->pointers)
        pointer.began = false;
    state->keysDown.clear();
    state->lifted.clear();
    state->way = {};
}

void Pointers::Handle(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    // Before all else, so Keys sees every event, even while pointers are disabled.
    Keys::Handle(event);
    switch (event.kind) {
    case Kind::PointerDown:
    case Kind::PointerMove:
    case Kind::PointerUp:
    case Kind::PointerCancel:
    case Kind::Wheel: break;
    case Kind::KeyDown:
        // Repeats go to the focus, where a held key may repeat a letter, but don't count as going
        // down again.
        if (!event.repeated)
            state->keysDown.push_back(event.key);
        [[fallthrough]];
    case Kind::KeyUp:
    case Kind::Text:
    case Kind::Composition:
        if (state->enabled)
            CallHandlers(Focus::Current(), PointerHandler::Key, &PointerHandler::OnKey, event);
        return;
    case Kind::Blur: ReleaseAll(); return;
    default: return;
    }

    // Noted even while disabled or for another button, so Position keeps following the mouse.
    state->position = event.position;
    if (!state->enabled || event.button != 0)
        return;
    // A record outlives its press: the next tap with the same number needs the last click in it.
    auto [place, isNew] = state->pointers.try_emplace(event.pointer);
    Pointer& pointer = place->second;
    pointer.event.pointer = event.pointer;
    bool isFinger = event.pointer != InputEvent::Mouse;
    // A finger lifted at 100 that comes down at 900 must not count as a way of 800.
    if (isNew || (event.kind == Kind::PointerDown && isFinger && !pointer.isDown))
        pointer.event.position = event.position; // it was nowhere before: no way leads here
    // Has to precede Move, which overwrites the old position. A second finger adds nothing while
    // the first is down.
    if (state->down.empty() || state->down.front() == event.pointer)
        state->way += event.position - pointer.event.position;
    pointer.Move(event.position);

    if (event.kind == Kind::PointerDown && !pointer.isDown) {
        state->down.push_back(event.pointer);
        pointer.Down();
    } else if (event.kind == Kind::PointerUp || event.kind == Kind::PointerCancel) {
        // After ReleaseAll the real finger may still be on the glass; its lift then ends nothing.
        if (!pointer.isDown)
            return;
        std::erase(state->down, event.pointer);
        // A finger that came and went within a frame is missing from Down, but stands here with
        // began still true.
        if (event.kind == Kind::PointerUp)
            state->lifted.push_back({event.pointer, event.position, pointer.began, pointer.on});
        pointer.Up(event.kind == Kind::PointerCancel);
        // A lifted finger is over nothing, while the mouse goes on hovering.
        if (isFinger)
            pointer.Enter({});
    } else if (event.kind == Kind::Wheel) {
        pointer.event.scroll = event.wheel;
        CallHandlers(FindHandler(pointer.event.over, PointerHandler::Scroll),
                     PointerHandler::Scroll, &PointerHandler::OnScroll, pointer.event);
        pointer.event.scroll = {};
    }
}

void Pointers::SetLongPressTime(int pointer, float seconds) {
    Pointer& pressed = state->pointers[pointer];
    pressed.longPressTime = seconds;
    // Zero drops the target, so a longer time set later in the same press doesn't bring the long
    // press back.
    if (seconds <= 0)
        pressed.longPressed = nullptr;
}

// Empties the list first, so the handlers called below already find no finger down.
void Pointers::ReleaseAll() {
    state->down.clear();
    for (auto& [number, pointer] : state->pointers) {
        if (pointer.isDown)
            pointer.Up(true);
        pointer.Enter({});
    }
}

void Pointers::Forget(const Node& node) {
    for (auto& [number, pointer] : state->pointers) {
        for (Ref<Node>* meant : {&pointer.clicked, &pointer.longPressed})
            if (*meant && (*meant)->IsUnder(node))
                *meant = nullptr;
        if (!pointer.hasPressed && pointer.event.pressed && pointer.event.pressed->IsUnder(node))
            pointer.event.pressed = nullptr;
        // Makes the next hasty tap look like one on another page, so it can only scroll.
        if (pointer.lastClicked && pointer.lastClicked->IsUnder(node))
            pointer.lastPage = nullptr;
    }
}

bool Pointers::IsOverUi(int pointer) {
    auto found = state->pointers.find(pointer);
    // event.over may be a collider's node, which lies in no canvas and doesn't count as UI.
    return found != state->pointers.end() && found->second.event.over &&
           Canvas::Of(*found->second.event.over);
}

std::vector<Pointers::Finger> Pointers::Down() {
    std::vector<Finger> fingers;
    for (int number : state->down)
        fingers.push_back({number, state->pointers[number].event.position,
                           state->pointers[number].began, state->pointers[number].on});
    return fingers;
}

const std::vector<Pointers::Finger>& Pointers::Lifted() { return state->lifted; }

Vector2 Pointers::Position() {
    return state->down.empty() ? state->position
                               : state->pointers[state->down.front()].event.position;
}

Vector2 Pointers::ToAxes(Vector2 pixels) {
    constexpr float unit = 10;
    // At 1080 this is a factor of 0.1, so 10 pixels make 1; at 2160 it takes 20.
    return pixels * (1080 / unit / float(std::min(Graphics::Width(), Graphics::Height())));
}

Vector2 Pointers::Axes() { return ToAxes(state->way); }

const std::vector<Key>& Pointers::KeysDown() { return state->keysDown; }

void Pointers::SetEnabled(bool enabled) {
    if (state->enabled == enabled)
        return;
    // Ends open presses and drags now, since Handle will ignore their lifts once disabled.
    if (!enabled)
        ReleaseAll();
    state->enabled = enabled;
}

} // namespace engine
