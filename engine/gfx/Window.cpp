/*
 * Opens a window with an OpenGL ES context through SDL and keeps a screen shaped like a phone's in
 * its middle. Listen fetches SDL's events, Take turns them into InputEvents, and these wait in the
 * shared State() until TakeEvents hands them over. SDL counts desktop units from the top left, the
 * engine counts pixels from the screen's lower left corner, and PixelsOf leads from one to the
 * other. FitScreen has to run after each change of size or shape, as it keeps the numbers for
 * that.
 */
#include "engine/gfx/Window.h"

#include "engine/base/Numbers.h"
#include "engine/gfx/SdlKeys.h"
#include "engine/gfx/WindowContext.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cstdlib>

namespace engine {

namespace {

// There even without a window: `window` is then null, and the clipboard, the text input and the
// size are only remembered. Nothing here sets wasClosed back to false.
struct WindowState {
    SDL_Window* window = nullptr;
    std::vector<InputEvent> events;
    std::vector<SDL_FingerID> fingers; // by pointer number - 1; -1 where none is down
    std::string clipboard;
    bool takesText = false;
    bool wasClosed = false;
    bool isInBackground = false;
    Rect caret;
    bool isWide = false;     // the screen; the window may have another shape
    GlContext::Corner place; // of the screen, from the window's lower left corner
    int height = 0;          // of the window, in pixels
};

WindowState& State() {
    // Never deleted, so it outlasts the program's other statics.
    static WindowState& state = *new WindowState;
    return state;
}

// Pixels of the screen for one unit of the desktop.
float PixelScale() {
    // A window of 800 units with 1600 pixels gives 2. Starting from 1 and the maximum below
    // prevent a division by zero.
    int width = 1, pixels = 1;
    SDL_GetWindowSize(State().window, &width, nullptr);
    SDL_GL_GetDrawableSize(State().window, &pixels, nullptr);
    return float(pixels) / float(std::max(width, 1));
}

// Of the screen, for a point of the window in the desktop's units.
Vector2 PixelsOf(float x, float y) {
    // With scale 2, a window 1000 pixels high and the screen's corner at y = 100, a point 50 units
    // from the top lies at 1000 - 100 - 50 * 2 = 800.
    float scale = PixelScale();
    return {x * scale - float(State().place.x),
            float(State().height - State().place.y) - y * scale};
}

void FitScreen() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(State().window, &width, &height);
    ScreenPlace place = PlaceScreen(width, height, State().isWide);
    State().place = {place.x, place.y};
    State().height = height;
    // Compared before Resize, after which the sizes would be equal. If only the corner moves, no
    // event is sent.
    bool isNew = place.width != Graphics::Width() || place.height != Graphics::Height();
    Graphics::Resize(place.width, place.height);
    if (isNew)
        State().events.push_back({.kind = InputEvent::Kind::Resize});
}

// The largest size of this shape that the desktop has room for.
std::pair<int, int> Fitted(int width, int height) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0)
        return {width, height};
    // The tighter side decides, and nothing is enlarged: 1000 x 2000 in a room of 1600 x 1000 is
    // scaled by 0.94 * 1000 / 2000 = 0.47.
    float scale = std::min({1.0f, 0.94f * room.w / width, 0.94f * room.h / height});
    return {int(width * scale), int(height * scale)};
}

// From the desktop's left, for a window that leaves room for one in the middle, if there is any.
int PlaceBeside(int width) {
    constexpr int Gap = 16;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0)
        return SDL_WINDOWPOS_CENTERED;
    // In a room of 1920, a window of 400 in the middle ends at 1160, so this one starts at (1920 +
    // 400) / 2 + 16 = 1176. Where that leads out of the room, it touches the right edge instead.
    return room.x + std::min((room.w + width) / 2 + Gap, room.w - width);
}

// A finger keeps its number until it lifts, and then the number is free again. If fingers 1 and 2
// are down and the first lifts, the next finger becomes 1 while the other stays 2.
int PointerOf(SDL_FingerID finger, bool lifts) {
    auto& fingers = State().fingers;
    auto place = std::find(fingers.begin(), fingers.end(), finger);
    if (place == fingers.end())
        place = std::find(fingers.begin(), fingers.end(), SDL_FingerID(-1));
    if (place == fingers.end())
        place = fingers.insert(fingers.end(), finger);
    *place = lifts ? SDL_FingerID(-1) : finger;
    return int(place - fingers.begin()) + 1;
}

// The left button gives 0, and so do extra ones.
int ButtonOf(int button) {
    return button == SDL_BUTTON_RIGHT ? 1 : button == SDL_BUTTON_MIDDLE ? 2 : 0;
}

void TakeWindowEvent(const SDL_WindowEvent& event) {
    auto& events = State().events;
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: FitScreen(); break;
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_EXPOSED: Graphics::SetChanged(); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: events.push_back({.kind = InputEvent::Kind::Focus}); break;
    case SDL_WINDOWEVENT_FOCUS_LOST: events.push_back({.kind = InputEvent::Kind::Blur}); break;
    default: break;
    }
}

// The GUI key counts as control, so that Command does on a Mac what Ctrl does elsewhere.
void TakeKey(const SDL_KeyboardEvent& key) {
    State().events.push_back(
        {.kind = key.type == SDL_KEYDOWN ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp,
         .key = KeyOfSdl(key.keysym.sym),
         .shift = (key.keysym.mod & KMOD_SHIFT) != 0,
         .control = (key.keysym.mod & (KMOD_CTRL | KMOD_GUI)) != 0,
         .alt = (key.keysym.mod & KMOD_ALT) != 0,
         .repeated = key.repeat != 0});
}

// A finger or the wheel beside the screen, in what the window has left over, does nothing.
void TakeOnScreen(InputEvent event) {
    Rect screen{0, 0, float(Graphics::Width()), float(Graphics::Height())};
    if (screen.Contains(event.position))
        State().events.push_back(std::move(event));
}

// SDL gives a finger's place as a share of the window, so 0.5 in a window of 800 units is 400
// before PixelsOf. PointerOf is asked even for fingers beside the screen, which keeps the numbers
// in step. Moves and lifts pass wherever they happen, so that a touch begun on the screen also
// ends.
void TakeFinger(const SDL_TouchFingerEvent& finger) {
    bool lifts = finger.type == SDL_FINGERUP;
    int width = 0, height = 0;
    SDL_GetWindowSize(State().window, &width, &height);
    InputEvent event{.kind = InputEvent::Kind::PointerMove,
                     .pointer = PointerOf(finger.fingerId, lifts),
                     .position = PixelsOf(finger.x * float(width), finger.y * float(height))};
    if (finger.type == SDL_FINGERDOWN) {
        event.kind = InputEvent::Kind::PointerDown;
        return TakeOnScreen(event);
    }
    if (lifts)
        event.kind = InputEvent::Kind::PointerUp;
    State().events.push_back(event);
}

void Take(const SDL_Event& event) {
    auto& events = State().events;
    switch (event.type) {
    case SDL_QUIT:
        State().wasClosed = true;
        events.push_back({.kind = InputEvent::Kind::Quit});
        break;
    case SDL_APP_WILLENTERBACKGROUND: State().isInBackground = true; break;
    case SDL_APP_DIDENTERFOREGROUND: State().isInBackground = false; break;
    case SDL_WINDOWEVENT: TakeWindowEvent(event.window); break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: TakeKey(event.key); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION: TakeFinger(event.tfinger); break;
    case SDL_MOUSEBUTTONDOWN:
        TakeOnScreen({.kind = InputEvent::Kind::PointerDown,
                      .button = ButtonOf(event.button.button),
                      .position = PixelsOf(event.button.x, event.button.y)});
        break;
    // Passed on even beside the screen, or a button pressed on it could seem held for good.
    case SDL_MOUSEBUTTONUP:
        events.push_back({.kind = InputEvent::Kind::PointerUp,
                          .button = ButtonOf(event.button.button),
                          .position = PixelsOf(event.button.x, event.button.y)});
        break;
    case SDL_MOUSEMOTION:
        events.push_back({.kind = InputEvent::Kind::PointerMove,
                          .position = PixelsOf(event.motion.x, event.motion.y)});
        break;
    case SDL_MOUSEWHEEL:
        TakeOnScreen({.kind = InputEvent::Kind::Wheel,
                      .position = PixelsOf(event.wheel.mouseX, event.wheel.mouseY),
                      .wheel = {event.wheel.preciseX, event.wheel.preciseY}});
        break;
    case SDL_TEXTINPUT:
        events.push_back({.kind = InputEvent::Kind::Text, .text = event.text.text});
        break;
    case SDL_TEXTEDITING:
        events.push_back({.kind = InputEvent::Kind::Composition,
                          .text = event.edit.text,
                          .selectionStart = event.edit.start,
                          .selectionLength = event.edit.length});
        break;
    // Comes in place of SDL_TEXTEDITING when the text is too long for that event's fixed array;
    // OpenWindow asks for it with a hint. SDL leaves it to the receiver to free the text.
    case SDL_TEXTEDITING_EXT:
        events.push_back({.kind = InputEvent::Kind::Composition,
                          .text = event.editExt.text,
                          .selectionStart = event.editExt.start,
                          .selectionLength = event.editExt.length});
        SDL_free(event.editExt.text);
        break;
    default: break;
    }
}

class WindowContext final : public GlContext {
public:
    // Undoes OpenWindow in reverse and copes with one that stopped halfway. The context goes
    // before its window, and the window becomes null so that the functions below no longer use it.
    ~WindowContext() override {
        if (context)
            SDL_GL_DeleteContext(context);
        if (State().window)
            SDL_DestroyWindow(std::exchange(State().window, nullptr));
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    std::optional<Corner> ScreenCorner() const override { return State().place; }
    void Present() override { SDL_GL_SwapWindow(State().window); }

    SDL_GLContext context = nullptr;
};

} // namespace

// Cuts the short side to half the long one at most, then the long side to 2.4 times the short one.
// A wide screen in 1600 x 1000 becomes 1600 x 800 with y = 100; an upright one in 400 x 1200
// becomes 400 x 960 with y = 120. The maximum of 1 is for windows without any area.
ScreenPlace PlaceScreen(int width, int height, bool isWide) {
    constexpr float Stoutest = 2, Slimmest = 2.4f; // phones: the long side to the short one
    float along = float(isWide ? width : height), across = float(isWide ? height : width);
    across = std::min(across, along / Stoutest);
    along = std::min(along, across * Slimmest);
    ScreenPlace place;
    place.width = std::max(1, int(isWide ? along : across));
    place.height = std::max(1, int(isWide ? across : along));
    place.x = (width - place.width) / 2;
    place.y = (height - place.height) / 2;
    return place;
}

Result<std::unique_ptr<GlContext>> OpenWindow(const Graphics::Settings& settings) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a finger is no mouse
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH,
                "1"); // the click that brings the window in front counts
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return Failure(Format("no window: {0}", SDL_GetError()));
    // Made only once SDL has started, since its destructor stops SDL again; from here on each
    // early return cleans up through it.
    auto opened = std::make_unique<WindowContext>();
    // Whoever names a driver in the environment gets it, even this one.
    if (!SDL_getenv("SDL_VIDEODRIVER") &&
        SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        return Failure("no window: there is no display"); // SDL would draw where nobody sees it

    // SDL reads these while making the window and the context, so they come first.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    auto [width, height] = Fitted(settings.width, settings.height);
    int left = settings.isBeside ? PlaceBeside(width) : int(SDL_WINDOWPOS_CENTERED);
    State().window =
        SDL_CreateWindow(settings.title.c_str(), left, SDL_WINDOWPOS_CENTERED, width, height,
                         SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (State().window)
        opened->context = SDL_GL_CreateContext(State().window);
    // Also true when there was no window, so one test reports both failures.
    if (!opened->context)
        return Failure(Format("no window: {0}", SDL_GetError()));
    SDL_GL_SetSwapInterval(0); // the frame loop keeps the pace
    SDL_StopTextInput();       // SDL starts with it on
    State().takesText = false;
    // Must be known before FitScreen, which shapes the screen by it. A square counts as upright.
    State().isWide = settings.width > settings.height;
    FitScreen();
    return opened;
}

// Without a window SDL isn't asked, and events come only from within, as through Inject.
void Window::Listen() {
    SDL_Event event;
    while (State().window && SDL_PollEvent(&event))
        Take(event);
}

std::vector<InputEvent> Window::TakeEvents() { return std::exchange(State().events, {}); }

void Window::Inject(InputEvent event) { State().events.push_back(std::move(event)); }

// Sets only the flag; unlike SDL_QUIT it puts no Quit event in the queue.
void Window::Close() { State().wasClosed = true; }
bool Window::WasClosed() { return State().wasClosed; }
bool Window::IsInBackground() { return State().isInBackground; }

std::string Window::Clipboard() {
    if (!State().window)
        return State().clipboard;
    // SDL's copy belongs to the caller, who frees it with SDL_free. A null can't go into a string,
    // hence the test.
    char* text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    SDL_free(text);
    return result;
}

void Window::SetClipboard(std::string_view text) {
    // Stored first, also because SDL needs a text that ends in a zero, which a string_view doesn't
    // promise.
    State().clipboard = text;
    if (State().window)
        SDL_SetClipboardText(State().clipboard.c_str());
}

void Window::StartTextInput(const Rect& caret) {
    State().caret = caret;
    // May be called again whenever the caret moves: the place is passed on each time, but SDL is
    // started only once.
    bool starts = !std::exchange(State().takesText, true);
    if (!State().window)
        return;
    float scale = PixelScale();
    // PixelsOf backwards: with the numbers there, a caret whose top is at 800 lies (1000 - 100 -
    // 800) / 2 = 50 units from the top.
    float left = caret.x + float(State().place.x);
    float down = float(State().height - State().place.y) - caret.Top();
    SDL_Rect place{int(left / scale), int(down / scale), int(caret.width / scale),
                   int(caret.height / scale)};
    SDL_SetTextInputRect(&place);
    if (starts)
        SDL_StartTextInput();
}

void Window::StopTextInput() {
    // The flag goes off even without a window, and SDL hears of it only if it was on.
    if (std::exchange(State().takesText, false) && State().window)
        SDL_StopTextInput();
}

bool Window::TakesText() { return State().takesText; }
Rect Window::Caret() { return State().caret; }

void Window::SetSize(int width, int height) {
    if (State().window) {
        constexpr Uint32 Filling =
            SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN | SDL_WINDOW_FULLSCREEN_DESKTOP;
        // With a window only the shape counts, not the numbers: when it changes, a window of 400 x
        // 800 is turned to 800 x 400, as far as that fits. The exchange stands first so that
        // isWide is stored even for a maximized or fullscreen window, which keeps its size.
        if (std::exchange(State().isWide, width > height) != (width > height) &&
            !(SDL_GetWindowFlags(State().window) & Filling)) {
            SDL_GetWindowSize(State().window, &width, &height);
            auto [fittedWidth, fittedHeight] = Fitted(height, width);
            SDL_SetWindowSize(State().window, fittedWidth, fittedHeight);
        }
        // Needed when the window keeps its size, since the screen inside may have turned all the
        // same.
        FitScreen();
    } else if (width != Graphics::Width() || height != Graphics::Height()) {
        Graphics::Resize(width, height);
        Inject({.kind = InputEvent::Kind::Resize});
    }
}

bool Window::HasDisplay() {
    // X11 sets the first and Wayland the second; an empty value counts as none.
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY"})
        if (const char* value = std::getenv(name); value && *value)
            return true;
    return false;
}

} // namespace engine
