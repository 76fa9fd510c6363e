/*
 * Reads one step a line, finds its function in steps by the first word and lets it read the rest.
 * What a step tells is printed before the one line that ends its answer, and a thrown error
 * becomes that line. Places come and go in picture units, whose shorter side is 500; ReadPlace
 * turns them into screen pixels, counted from below. TakePicture may join its picture to another
 * client's and leaves in beside_ where it lies, which ReadPlace needs.
 */
#include "tour/Hand.h"

#include "app/Host.h"
#include "engine/base/Worker.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/input/PointerCalls.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "hub/HomeController.h"
#include "room/Whereabouts.h"
#include "scene/LoadController.h"
#include "tour/MakeTrouble.h"
#include "tour/Surroundings.h"
#include "tour/TourSignIn.h"
#include "tour/Words.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

#include <cstdio>
#include <iomanip>
#include <iostream>
#include <thread>

using engine::Graphics, engine::Image, engine::InputEvent, engine::Touch;

const std::map<std::string, Hand::Step> Hand::steps{
    {"frame", &Hand::Frame},         // of 1/60 s
    {"down", &Hand::Down},           // finger x y
    {"move", &Hand::Move},           // finger x y
    {"up", &Hand::Up},               // finger
    {"press", &Hand::PressKey},      // back, enter or erase
    {"release", &Hand::ReleaseKey},  // the same
    {"type", &Hand::Type},           // text
    {"words", &Hand::TellWords},     // answers x y, 0 if something is in front, and the text
    {"buttons", &Hand::TellButtons}, // the same for what takes a tap: its node
    // What Surroundings.h has.
    {"people", [](Hand&, Line&) { Surroundings::TellPeople(); }},
    {"things", [](Hand&, Line&) { Surroundings::TellThings(); }},
    {"seen", [](Hand&, Line&) { Surroundings::TellSeen(); }},
    {"heard", [](Hand&, Line&) { Surroundings::TellHeard(); }},
    {"beside",
     [](Hand&, Line& line) {
         std::string id;
         line >> id;
         Surroundings::GoBeside(id);
     }},
    {"room", &Hand::GoToRoom}, // id: as a tap on its card leads there. None: to the hub
    // "file.png" "joined.png": into the second one, if it is there and held as this phone
    {"picture", &Hand::TakePicture},
    {"sleep", &Hand::Sleep},        // of the phone
    {"wake", &Hand::Wake},          // after so many seconds
    {"lose-link", &Hand::LoseLink}, // to the game server, once
    {"sign-in", &Hand::SignIn},     // name
};

void Hand::Obey() {
    // What the phone's gallery offers.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/scenes/rooftop.webp";
    for (std::string text; std::getline(std::cin, text);) {
        std::string step, ending = "done";
        Line line(text);
        line >> step;
        try {
            steps.at(step)(*this, line);
        } catch (const std::exception& error) {
            // A line break in the message would look like the end of the answer.
            ending = "failed: " + engine::Replace(error.what(), "\n", " ");
        }
        std::puts(ending.c_str());
        // Into a pipe the output is buffered, and whoever waits for the answer before the next
        // step would wait for ever.
        std::fflush(stdout);
    }
}

// Turns a failed Result into an exception for Obey to report. A Result of void has nothing to hand
// back.
template <class T>
static T Check(Result<T> result) {
    if (!result)
        throw Error(result.error());
    if constexpr (!std::is_void_v<T>)
        return std::move(*result);
}

// -- Time ----------------------------------------------------------------------------------------------------------

void Hand::Frame(Line&) {
    constexpr double Time = 1 / 60.;
    tour_.Wait(Time);
    // Busy workers get a sixtieth of a second of real time as well, so that a row of such steps
    // doesn't run far ahead of them.
    if (engine::Worker::IsAnyBusy())
        std::this_thread::sleep_for(std::chrono::duration<double>(Time));
    attention_.AfterFrame(false);
}

// Phones take the fingers away from what sleeps.
void Hand::Sleep(Line&) {
    engine::Pointers::Handle({.kind = InputEvent::Kind::Blur});
    attention_.AfterFrame(true);
}

void Hand::Wake(Line& line) {
    double seconds = 0;
    line >> seconds;
    Host::RunFrame(seconds, [] { return false; });
    attention_.AfterFrame(false);
}

void Hand::LoseLink(Line&) { BreakLink(); }

void Hand::SignIn(Line& line) {
    std::string name;
    line >> name;
    // The start may still be under way, so the loading view is closed and the name given only once
    // the login's controller exists.
    tour_.Until(
        [] {
            return bool(brask::uikit::Emvc::Inst()->ControllerMgr()->GetController(
                EnumUIController::ChannelLoginController));
        },
        "the start doesn't get as far as the login");
    LoadController::GetInstance()->CloseView();
    SignInAs(tour_, name);
}

// -- Fingers and keys ----------------------------------------------------------------------------------------------

static float Scale() {
    constexpr float Shorter = 500; // side of a picture
    // Screen pixels for one picture unit: 1000 x 2000 gives 2, and so a picture of 500 x 1000.
    return float(std::min(Graphics::Width(), Graphics::Height())) / Shorter;
}

static Vector2 PictureSize() {
    return {std::round(float(Graphics::Width()) / Scale()),
            std::round(float(Graphics::Height()) / Scale())};
}

Vector2 Hand::ReadPlace(Line& line) const {
    Vector2 place;
    if (!(line >> place.x >> place.y))
        throw Error("that is no place");
    const Vector2 size = PictureSize();
    // Too far out for this screen alone, so taken as a place in a joined picture: with beside_ at
    // (500, 0) and a size of 500 x 1000, x 620 becomes 120. While beside_ is zero, the check below
    // refuses it.
    if (place.x > size.x || place.y > size.y)
        place -= beside_;
    if (!engine::Rect{0, 0, size.x, size.y}.Contains(place))
        throw Error(Format("the place is outside the screen, which is {0} x {1}", int(size.x),
                           int(size.y)));
    // The screen counts y from below: at scale 2 and 500 x 1000, the place 100 200 becomes (100,
    // 800) * 2 = (200, 1600).
    return Vector2{place.x, size.y - place.y} * Scale();
}

void Hand::Down(Line& line) {
    int finger = 0;
    line >> finger;
    Touch::Down(ReadPlace(line), finger);
}

void Hand::Move(Line& line) {
    int finger = 0;
    line >> finger;
    Touch::Move(ReadPlace(line), finger);
}

void Hand::Up(Line& line) {
    int finger = 0;
    line >> finger;
    Touch::Up(finger);
}

static void TellKey(std::istream& line, InputEvent::Kind kind) {
    using engine::Key;
    static const std::map<std::string, Key> keys{
        {"back", Key::Back}, {"enter", Key::Enter}, {"erase", Key::Backspace}};
    std::string name;
    line >> name;
    engine::Pointers::Handle({.kind = kind, .key = keys.at(name)});
}

void Hand::PressKey(Line& line) { TellKey(line, InputEvent::Kind::KeyDown); }
void Hand::ReleaseKey(Line& line) { TellKey(line, InputEvent::Kind::KeyUp); }

void Hand::Type(Line& line) {
    std::string text;
    std::getline(line >> std::ws, text);
    Check(Touch::Type(text));
}

// -- What there is to see ------------------------------------------------------------------------------------------

void Hand::TellWords(Line&) {
    for (const Words& words : Words::OnScreen())
        std::printf("%.0f %.0f %d %s\n", double(words.middle.x / Scale()),
                    double((float(Graphics::Height()) - words.middle.y) / Scale()), words.isOpen,
                    words.text.c_str());
}

// Feels for them all over the screen, as they may be seen in part only.
void Hand::TellButtons(Line&) {
    constexpr float Step = 20;
    std::map<std::string, std::vector<Vector2>> buttons;
    const Vector2 size = PictureSize();
    // Points lie 20 units apart, at 10, 30, 50 and so on both ways, which makes 25 in a row on a
    // picture 500 wide.
    for (Vector2 place{0, Step / 2}; place.y < size.y; place.y += Step)
        for (place.x = Step / 2; place.x < size.x; place.x += Step) {
            const auto all = engine::Pointers::AllAt(Vector2{place.x, size.y - place.y} * Scale());
            if (all.empty())
                continue;
            // The first hit alone is asked, so what lies behind it doesn't count at this point.
            if (auto button = engine::FindHandler(all.front(), engine::PointerHandler::Click))
                buttons[Touch::PathOf(*button)].push_back(place);
        }
    for (const auto& [path, places] : buttons) {
        // One of the points that did meet the button, the third of five for instance; their
        // average might lie on something else.
        const Vector2 place = places[places.size() / 2];
        std::printf("%.0f %.0f 1 %s\n", double(place.x), double(place.y), path.c_str());
    }
}

void Hand::GoToRoom(Line& line) {
    std::string id;
    line >> id;
    // Takes away open questions until none is found. This needs DestroyNow, as a node that went
    // later would be found again and again.
    while (auto question = Node::FindBehaviour<HintBillboard>())
        DestroyNow(&question->ThisNode());
    // id is copied, so it is still there if LeaveAll calls this after the step has ended.
    Whereabouts::LeaveAll(
        [id] { id.empty() ? HomeController::GetInstance()->BackHomeFromLoading() : SetOut(id); });
}

static Image Join(const Image& first, const Image& second, Vector2 at) {
    // Two pictures of 500 x 1000, the second at (500, 0), make max(500, 1000) x max(1000, 1000) =
    // 1000 x 1000.
    Image both(std::max(first.Width(), int(at.x) + second.Width()),
               std::max(first.Height(), int(at.y) + second.Height()));
    auto put = [&](const Image& part, int x, int y) {
        for (int row = 0; row < part.Height(); ++row)
            std::copy_n(part.At(0, row), part.Width() * 4, both.At(x, y + row));
    };
    put(first, 0, 0);
    put(second, int(at.x), int(at.y));
    return both;
}

void Hand::TakePicture(Line& line) {
    std::string path, other;
    line >> std::quoted(path) >> std::quoted(other);
    Host::ShowFrame(0);
    const Image screen = engine::ReadImage(*Graphics::Screen());
    Image picture = screen.Scaled(int(PictureSize().x), int(PictureSize().y));
    // An earlier joining no longer counts, unless this picture is joined as well.
    beside_ = {};
    const bool isWide = picture.Width() > picture.Height();
    if (!other.empty()) {
        const Image first = Check(Image::Decode(Check(engine::Files::Read(other))));
        // Otherwise it would be too large to look at.
        if (isWide == (first.Width() > first.Height())) {
            // Wide pictures go below one another, upright ones side by side.
            beside_ = isWide ? Vector2{0, float(first.Height())} : Vector2{float(first.Width()), 0};
            picture = Join(first, picture, beside_);
            // The joined picture replaces the other file, and the first name is left unwritten;
            // the line printed below says which it is.
            path = other;
        }
    }
    Check(engine::Files::Write(path, Check(picture.ToPng(Image::Packed::Fast))));
    std::puts(path.c_str());
    tour_.Wait(0); // the next frames needn't be seen
}
