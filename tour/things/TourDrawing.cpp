// The tour to the workshop's easel: a drawing that the server refuses at first, then shows to everybody, and one of somebody
// else.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

using engine::Touch;

// Plays the workshop's drawing page through simulated touches, from the blank sheet to the hub.
// TourDrawing sets the order: Mia is invited before the page opens, so she is there to hear of the
// drawing when ShowDrawing has sent it. WatchMia then replaces that picture with hers, and
// LoseRoom comes last because it leaves for the hub. The steps find the page's nodes by paths that
// begin with Page, and the presence of its Sheet tells whether the page is open.
static const std::string Page = "UGUI/UILayerPop/DrawPaintView/DrawPaint/bg/";

static Ref<SceneElement> Easel(Tour& tour) {
    return FindThing(tour, ComponentClass::DrawPaintSave);
}

static void OpenPage(Tour& tour, const Ref<SceneElement>& easel) {
    // The offset is in the easel's own space, so the user stands before it however it is turned in
    // the room. Adding 180 to its yaw makes the two face each other.
    const Vector3 place = easel->ThisNode().PointToWorld({0.3f, 0, 2.2f});
    StandAt(place, easel->ThisNode().Angles().y + 180);
    tour.Wait(1);
    tour.Snap("easel");
    TapIcon(tour, easel);
    tour.Until([] { return bool(Node::FindInWorld(Page + "Sheet")); }, "the page doesn't open");
    tour.Wait(1);
}

// A line through places of the sheet, in parts of its size, as a finger draws it.
static void Draw(Tour& tour, const std::vector<Vector2>& way) {
    auto sheet = Node::FindInWorld(Page + "Sheet");
    const Rect area = sheet->Rectangle().Area();
    // Places run from 0 to 1 across the sheet, so the strokes fit it at any size. On an area that
    // goes from -400 to 400, the part 0.25 lies at -400 + 0.25 * 800 = -200.
    auto pixel = [&](Vector2 part) {
        return engine::Canvas::ToPixel(*sheet, area.Low() + part * area.Size());
    };
    // The way needs at least one place, as front() on an empty one is undefined. The loop below
    // repeats the first place, so a way of one place is still a touch with a move, which makes a
    // dot.
    Touch::Down(pixel(way.front()));
    for (Vector2 place : way)
        Touch::Move(pixel(place));
    tour.Wait(0.05);
    Touch::Up();
}

// Gives 25 points, both ends included, with angles in degrees. From 0 to 360 the step is 15
// degrees, so point 6 lies at 90 degrees, a full radius.y from the middle. The radius has two
// parts because the sheet is not square, and a circle on it needs different shares of width and
// height.
static std::vector<Vector2> Arc(Vector2 middle, Vector2 radius, float from, float to) {
    std::vector<Vector2> way;
    for (int i = 0; i <= 24; ++i) {
        float angle = (from + (to - from) * float(i) / 24) * 3.14159265f / 180;
        way.push_back(middle + Vector2(std::cos(angle), std::sin(angle)) * radius);
    }
    return way;
}

// Waves, a whale, the sun.
static void DrawWhale(Tour& tour) {
    tour.Tap(Page + "Tools/Sizes/Middle");
    tour.Tap(Page + "Colours/Blue/Dot");
    Draw(tour, {{0.25f, 0.35f},
                {0.28f, 0.55f},
                {0.42f, 0.62f},
                {0.55f, 0.52f},
                {0.66f, 0.4f},
                {0.74f, 0.5f},
                {0.72f, 0.62f},
                {0.68f, 0.55f},
                {0.62f, 0.62f},
                {0.66f, 0.4f},
                {0.56f, 0.27f},
                {0.4f, 0.2f},
                {0.27f, 0.25f},
                {0.25f, 0.35f}});
    tour.Tap(Page + "Colours/Sky/Dot");
    for (float y : {0.08f, 0.16f}) {
        std::vector<Vector2> wave;
        // x goes from 0.05 to 0.95, which leaves a margin on both sides. The phase grows to 60 *
        // 0.6 = 36 radians, a little under six waves.
        for (int i = 0; i <= 60; ++i)
            wave.emplace_back(0.05f + 0.9f * float(i) / 60, y + 0.02f * std::sin(float(i) * 0.6f));
        Draw(tour, wave);
    }
    tour.Tap(Page + "Colours/Ink/Dot");
    Draw(tour, {{0.32f, 0.42f}});
    tour.Tap(Page + "Colours/Yellow/Dot");
    tour.Tap(Page + "Tools/Sizes/Thick");
    Draw(tour, Arc({0.85f, 0.78f}, {0.035f, 0.072f}, 0, 360));
    tour.Tap(Page + "Tools/Sizes/Middle");
    // Only the first point of each arc is used, and that depends on the start angle alone, so the
    // 360 has no effect. Ray 0 runs from x = 0.85 + 0.06 = 0.91 to 0.93 at the sun's height.
    for (int i = 0; i < 8; ++i)
        Draw(tour, {Arc({0.85f, 0.78f}, {0.06f, 0.123f}, 45.f * i, 360)[0],
                    Arc({0.85f, 0.78f}, {0.08f, 0.164f}, 45.f * i, 360)[0]});
}

// Needs a node "pm" with a renderer below it, as neither is checked. WatchMia compares the results
// to learn that the picture has changed.
static Ref<engine::Texture> Shown(const Ref<SceneElement>& easel) {
    auto surface = easel->ThisNode().FindDeep("pm")->GetBelow<engine::Renderer>();
    return surface->GetMaterial()->GetTexture("_BaseMap");
}

// Refused at first, then without a link to the room.
static void ShowDrawing(Tour& tour) {
    const std::string upload = PROTOCOLS::uploaduploadAlbum;
    auto button = Node::FindInWorld(Page + "m_SureButton")->Get<engine::Button>();
    // Set before the tap, so that the upload it starts already meets the refusal. The page has to
    // survive this, as the same button is tapped again below.
    MakeTrouble(upload, "refuse=7&times=1");
    tour.Tap(Page + "m_SureButton");
    tour.Until([&] { return !button->IsBusy(); }, "the refusal is lost");
    tour.Wait(0.5);
    tour.Snap("refused");
    MakeTrouble(upload, "delay=1");
    BreakLink();
    tour.Tap(Page + "m_SureButton");
    // No wait before this picture: the delay set above keeps the upload under way long enough to
    // be seen.
    tour.Snap("on-its-way");
    tour.Until([] { return !Node::FindInWorld(Page + "Sheet"); }, "the page stays");
    MakeTrouble(upload, "");
    tour.Arrive("SaveScenePhotoView");
    tour.Wait(1);
    tour.Snap("to-keep");
    tour.Tap("UGUI/UILayerPop/SaveScenePhotoView/SaveScenePhotoView/Do/Keep");
    tour.Wait(0.5);
    tour.Snap("kept");
    tour.Tap("UGUI/UILayerPop/SaveScenePhotoView/SaveScenePhotoView/Close");
    tour.Wait(1);
    tour.Snap("on-the-easel");
    tour.Expect(IsFree(), "one can't walk");
}

// Somebody else shows a picture, also to who comes later.
static void WatchMia(Tour& tour, const Ref<Guest>& mia, Ref<SceneElement> easel) {
    tour.Until([&] { return mia->heard.contains("DrawPointClient"); }, "Mia hears of no drawing");
    // Taken before Mia shares, since a texture fetched afterwards could already be hers and the
    // wait below would never end.
    auto before = Shown(easel);
    Protos::DrawPointClient drawing;
    drawing.Userid = mia->id;
    drawing.Guid = easel->guid;
    drawing.Path = "rooms/moon-garden.webp";
    mia->Share("DrawPointClient", drawing);
    tour.Until([&] { return Shown(easel) != before; }, "one doesn't see what Mia shows");
    tour.Wait(0.5);
    tour.Snap("of-mia");
    LeaveRoom(tour);
    EnterRoom(tour, "workshop");
    // The first easel belonged to the room that was left, so it is looked up again. The parameter
    // is a copy, and the caller's reference stays as it was.
    easel = Easel(tour);
    StandAt(easel->ThisNode().PointToWorld({-0.6f, 0, 3}), easel->ThisNode().Angles().y + 180);
    // There is no earlier texture to compare with after coming in anew, so the width decides: two
    // pixels or fewer count as no picture.
    tour.Until([&] { return Shown(easel)->Width() > 2; }, "who comes later sees nothing");
    tour.Wait(1);
    tour.Snap("still-there");
    mia->Leave();
}

// The room ends while one draws.
static void LoseRoom(Tour& tour) {
    OpenPage(tour, Easel(tour));
    Draw(tour, {{0.4f, 0.5f}, {0.6f, 0.5f}});
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11");
    // Checked once, without waiting, so the page must be gone by the time the hub has arrived.
    tour.Expect(!Node::FindInWorld(Page + "Sheet"), "the page stays in the hub");
    tour.Wait(1);
    tour.Snap("hub");
}

void TourDrawing(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "workshop");
    auto easel = Easel(tour);
    auto mia = Invite("Mia", "workshop", easel->ThisNode().PointToWorld({1.6f, 0, 0.4f}));
    OpenPage(tour, easel);
    tour.Snap("blank");
    DrawWhale(tour);
    tour.Tap(Page + "Colours/More/m_open_but");
    tour.Wait(0.3);
    tour.Snap("all-colours");
    tour.Drag(Page + "Colours/More/Panel/Card/Picker/Saturation", {100, 60});
    tour.Tap(Page + "Colours/More/Panel/Outside");
    Draw(tour,
         {{0.1f, 0.7f}, {0.1f, 0.9f}, {0.1f, 0.8f}, {0.15f, 0.8f}, {0.15f, 0.9f}, {0.15f, 0.7f}});
    tour.Tap(Page + "Top/Undo");
    tour.Snap("one-step-back");
    tour.Tap(Page + "Top/Redo");
    ShowDrawing(tour);
    WatchMia(tour, mia, easel);
    LoseRoom(tour);
}
