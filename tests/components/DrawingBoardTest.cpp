// Drawing on a board: what becomes of the drawing when the server refuses it, and what boards show when pictures come late
// or the room ends.
#include "assets/cache/ResourceManager.h"
#include "components/boards/colouring/PictureColoringComponent.h"
#include "components/boards/colouring/PictureColoringComponet.h"
#include "components/boards/drawing/DrawPaintController.h"
#include "components/boards/drawing/DrawPointComponent.h"
#include "components/boards/drawing/DrawingSurface.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/files/Content.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "room/Whereabouts.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using engine::Touch;

namespace {

// Drives the drawing page through touches, button taps and broadcast events, then checks pixels,
// textures on boards and the requests a local server received. Tests queue replies in `answers`
// before the step that sends a request, and uploads and picture downloads draw from that same
// queue in order. An accepted upload hands its path to the callback given on opening, which the
// fixture collects in `shown`. Other tests tell boards what another user drew, and check which
// texture the board ends up with. Since much happens over frames, a step is followed by `Run` or
// `Await` before anything is checked.
const std::string Page = "UGUI/UILayerPop/DrawPaintView/DrawPaint/bg/";

class DrawingBoardTest : public Api {
protected:
    // The content address is the API address without its `/api/`, so pictures are fetched from the
    // server that also takes the uploads. The controller has to be registered here because `Open`
    // merely broadcasts an event and needs somebody to answer it.
    DrawingBoardTest() {
        engine::Window::SetSize(2400, 1080);
        MainAccountData::Instance()->cdn_url = engine::Replace(*PROTOCOLS::URL, "/api/", "");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DrawPaintController,
                                                     "DrawPaintController");
    }

    // Opens the page by event, as a board would, with a sheet of 1000 by 750. An empty `picture`
    // means free drawing; otherwise it is a key of the table of pictures to colour. It may be
    // called while the page is still open, which several tests rely on.
    void Open(const std::string& picture = "") {
        Emvc::Inst()->EventBus()->Broadcast(
            GameCustomEvent::DrawPaintView_Open,
            DrawPaintController::Opening{
                .size = {1000, 750}, .picture = picture, .drawn = [this](const std::string& path) {
                    shown += path;
                }});
        Run(0.1);
    }
    // Looks the sheet up anew at each call, so it stays correct when the page is closed and opened
    // again during a test.
    static bool IsOpen() { return bool(Node::FindInWorld(Page + "Sheet")); }
    static Ref<DrawingSurface> Surface() { return At(Page + "Sheet")->Get<DrawingSurface>(); }
    // Reads the state of the button that sends the drawing. The page must be open, as the button
    // is looked up below it.
    static bool CanShow() {
        return At(Page + "m_SureButton")->Get<engine::Button>()->IsInteractable();
    }

    // `way` is in pixels from the sheet's middle.
    static void Draw(std::initializer_list<Vector2> way) {
        // Touches are in window pixels but the sheet's area is in canvas units, so its centre is
        // converted first. That keeps the same `way` usable at every window size the tests set.
        const Vector2 middle = engine::Canvas::ToPixel(
            *At(Page + "Sheet"), At(Page + "Sheet")->Rectangle().Area().Centre());
        // The finger goes down on the first place, so `way` must not be empty. The loop then
        // repeats that place, which moves nothing, and sends the remaining moves before any time
        // passes.
        Touch::Down(middle + *way.begin());
        for (Vector2 place : way)
            Touch::Move(middle + place);
        // The finger is lifted only after the page has had time to see it down; otherwise touch
        // and release would arrive together.
        Run(0.04);
        Touch::Up();
        Run(0.04);
    }
    // `place` is in pixels from the sheet's middle, too.
    static bool IsPainted(Vector2 place) {
        // Scales a place on the page to the sheet's own pixels. Rows of the picture count
        // downwards while `place.y` counts upwards, hence the minus: if the picture had twice the
        // rectangle's width, {0, 9} would be read 18 rows above the middle.
        const auto& picture = Surface()->Sheet().Picture();
        const float scale = float(picture.Width()) / At(Page + "Sheet")->Rectangle().Width();
        const std::uint8_t* p = picture.At(picture.Width() / 2 + int(place.x * scale),
                                           picture.Height() / 2 - int(place.y * scale));
        // Looks at green alone. White paper has 255 there, and dark or red paint pulls it below
        // 200; a pure green stroke would count as unpainted.
        return p[1] < 200;
    }

    // Builds a board with a surface below it. Each board gets a material of its own, so that a
    // picture put on one can't appear on another.
    static Ref<DrawPointComponent> Board(const std::string& guid) {
        auto node = Create<Node>(guid);
        auto surface = Create<Node>("pm", node)->Add<engine::MeshRenderer>();
        surface->SetMaterials({Create<engine::Material>("surface")});
        PlaceThing(node, guid, R"({"componentkey": "DrawPaintSave"})");
        return node->Get<DrawPointComponent>();
    }
    // Gives the texture itself, so tests compare by identity: equal means the very same texture
    // object, not one that looks alike.
    static Ref<engine::Texture> On(const Ref<DrawPointComponent>& board) {
        return board->ThisNode().GetBelow<engine::MeshRenderer>()->GetMaterial()->GetTexture(
            "_BaseMap");
    }
    // Hands the room's message over in serialised form, with user 2 as its sender, so the board
    // has to parse it before it can show the path.
    static void OthersDraw(const std::string& path) { // on board 1
        Protos::DrawPointClient message;
        message.Guid = "1";
        message.Userid = "2";
        message.Path = path;
        SharedKeys::Tell("DrawPointClient", message.Serialize(), {"2", false});
    }
    // Puts a texture into the cache under `path`, so that a board told of this path finds it
    // without a download. The texture is returned for comparing with `On`.
    static Ref<engine::Texture> Known(const std::string& path) {
        auto texture = Create<engine::Texture>();
        ResourceManager::GetInstance()->AddTexture(path, texture, DownType::Album);
        return texture;
    }

    // Accepted paths, joined without a separator. It stays empty while nothing was accepted, and a
    // callback that ran twice would leave "a/b.pnga/b.png".
    std::string shown;
};

} // namespace

// Two attempts with one drawing: the first is refused and must change nothing, the second is
// accepted. The download of the accepted picture fails with 404, so the cached texture can only
// stem from the drawing itself.
TEST_F(DrawingBoardTest, KeepsARefusedDrawingForAnotherTry) {
    Open();
    EXPECT_FALSE(CanShow());
    Draw({{-300, 0}, {0, 0}, {300, 0}});
    ASSERT_TRUE(CanShow());

    ExpectError("error code:7");
    auto tryIt = [&] {
        Tap(Page + "m_SureButton");
        // The page is asked about first because its button vanishes with it. The wait thus ends
        // either with a closed page or, after a refusal, with a button that is no longer busy.
        Await(
            [] { return !IsOpen() || !At(Page + "m_SureButton")->Get<engine::Button>()->IsBusy(); },
            4);
    };
    answers = {R"({"code": "7"})"};
    tryIt();
    ASSERT_TRUE(IsOpen());
    EXPECT_TRUE(IsPainted({0, 0}) && CanShow());
    EXPECT_EQ(shown, "");

    // The content server doesn't have the picture at once.
    answers = {R"({"code": "0", "upload_info": {"image": "a/b.png"}})",
               "HTTP/1.1 404 Not Found\r\ncontent-length: 0\r\n\r\n"};
    // Forgets the refused upload, so that index 0 below is the second attempt.
    questions.clear();
    tryIt();
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(shown, "a/b.png");
    EXPECT_TRUE(ResourceManager::GetInstance()->ContainsTexture("a/b.png"));
    EXPECT_EQ(questions.at(0).path, "/api/upload/uploadAlbum");
    EXPECT_TRUE(questions[0].body.contains("\xff\xd8\xff")); // a JPEG
}

// Also ways that are shorter than a drag, and only one finger at a time.
TEST_F(DrawingBoardTest, DrawsEveryWayOfAFinger) {
    Open();
    Draw({{0, 0}, {0, 9}});
    EXPECT_TRUE(IsPainted({0, 9}));
    Draw({{-400, 100}, {-300, 100}, {-200, 100}, {-100, 100}}); // all in one frame
    // These places lie between the touched ones, for instance -390 between -400 and -300. They are
    // painted only if the touches were joined by lines.
    for (float x : {-390.f, -250.f, -110.f})
        EXPECT_TRUE(IsPainted({x, 100})) << x;

    // Finger 2 comes down, moves and leaves while finger 1 is still drawing. These places are
    // window pixels, not distances from the sheet's middle.
    Touch::Down({800, 500}, 1);
    Touch::Down({1100, 600}, 2);
    Touch::Move({1200, 700}, 2);
    Touch::Up(2);
    Touch::Move({900, 500}, 1);
    Touch::Up(1);
    Run(0.04);
    // Three undos match three strokes: two from `Draw` and one from finger 1. Had finger 2 left a
    // stroke, the sheet wouldn't be blank after them.
    Tap(Page + "Top/Undo");
    Tap(Page + "Top/Undo");
    Tap(Page + "Top/Undo");
    EXPECT_TRUE(Surface()->Sheet().IsBlank());
}

// Something is drawn at each size because the sending button is disabled on a fresh sheet. The
// page of the previous size is still open when the next `Open` comes.
TEST_F(DrawingBoardTest, FitsOntoSmallerScreens) {
    for (Vector2 screen : {Vector2(1920, 1080), Vector2(1440, 1080), Vector2(2600, 1080)}) {
        engine::Window::SetSize(int(screen.x), int(screen.y));
        Open();
        Draw({{0, 0}, {200, 0}});
        for (const char* tool : {"Top/Undo", "m_BrushClearButton", "m_SureButton",
                                 "Tools/Sizes/Thick", "Colours/More/m_open_but"})
            EXPECT_TRUE(CanTap(At(Page + tool))) << tool << " at " << screen.x;
    }
}

TEST_F(DrawingBoardTest, IsLargeEnoughForFingersOnUprightScreens) {
    for (Vector2 screen : {Vector2(1080, 2400), Vector2(1080, 1440)}) {
        engine::Window::SetSize(int(screen.x), int(screen.y));
        // The root canvas is scaled anew after the window has changed, before the page is laid out
        // on it.
        brask::uikit::UIManager::Inst()->SetRootCanvasScaler(false);
        Open();
        Draw({{0, 0}, {200, 0}});
        for (const char* tool :
             {"Top/Undo", "m_BrushClearButton", "m_SureButton", "Tools/Eraser", "Tools/Sizes/Thick",
              "Colours/Ink/Dot", "Colours/More/m_open_but"}) {
            const auto node = At(Page + tool);
            EXPECT_TRUE(CanTap(node)) << tool << " at " << screen.y;
            // The area is in canvas units, so both corners are converted before measuring. The
            // width must exceed 50 pixels, a little under a twentieth of the 1080 the screen is
            // wide.
            const Rect area = node->Rectangle().Area();
            EXPECT_GT(engine::Canvas::ToPixel(*node, area.High()).x -
                          engine::Canvas::ToPixel(*node, area.Low()).x,
                      50)
                << tool << " at " << screen.y;
        }
    }
}

// A blank sheet can't be sent when the page has just opened, but one that was drawn on and then
// wiped can.
TEST_F(DrawingBoardTest, AWipedSheetClearsTheBoardForEverybody) {
    Open();
    Draw({{-300, 0}, {300, 0}});
    Tap(Page + "m_BrushClearButton");
    ASSERT_TRUE(Surface()->Sheet().IsBlank());
    // The first reply accepts the upload, the second is the picture at that path, in case it is
    // fetched.
    answers = {R"({"code": "0", "upload_info": {"image": "a/b.png"}})",
               *engine::Image(8, 4).ToPng()};
    Tap(Page + "m_SureButton");
    Await([] { return !IsOpen(); }, 4);
    EXPECT_EQ(shown, "a/b.png");
}

// Wiping depends on what the board shows, not on what this user drew: nothing to wipe on an empty
// board, but another user's picture can go without a stroke being made. Only after the wipe can
// the blank sheet be sent.
TEST_F(DrawingBoardTest, WhatOthersDrewCanBeWipedAtOnce) {
    auto board = Board("1");
    auto mayWipe = [] {
        return At(Page + "m_BrushClearButton")->Get<engine::Button>()->IsInteractable();
    };
    board->Play();
    Run(0.1);
    EXPECT_FALSE(mayWipe()) << "the board is empty";
    Tap(Page + "Top/m_CancelButton");
    Run(0.1);

    // The picture must be cached before the board hears of it, or the page would open while it is
    // still on its way.
    Known("theirs");
    OthersDraw("theirs");
    Run(0.1);
    board->Play();
    Run(0.1);
    EXPECT_FALSE(CanShow()) << "a tap too many would clear the board";
    Tap(Page + "m_BrushClearButton");
    EXPECT_TRUE(CanShow());
    answers = {R"({"code": "0", "upload_info": {"image": "a/b.png"}})"};
    bool isOffered = false; // whether an empty sheet is offered for keeping
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW,
                                          Callback<Any>([&](const Any&) { isOffered = true; }));
    Tap(Page + "m_SureButton");
    Await([] { return !IsOpen(); }, 4);
    EXPECT_FALSE(isOffered);
}

TEST_F(DrawingBoardTest, ThePaletteOpensAtTheColourThatWasTakenFromIt) {
    Open();
    const std::string more = Page + "Colours/More/";
    Tap(more + "m_open_but");
    const std::string swatch = more + "Panel/Card/Swatches/3";
    // The expected colour is read from the swatch before the tap, so the test doesn't depend on
    // which colours the palette holds.
    const Colour colour = At(swatch)->Get<engine::Picture>()->Fill().top;
    Tap(swatch);
    Tap(more + "m_open_but");
    const Colour picked = At(more + "Panel")->GetBelow<MoxColorPick>()->Picked();
    // A tolerance of 0.01 is about two and a half steps of 255, enough for rounding between colour
    // formats.
    EXPECT_NEAR(picked.r, colour.r, 0.01f);
    EXPECT_NEAR(picked.g, colour.g, 0.01f);
    EXPECT_NEAR(picked.b, colour.b, 0.01f);
}

// A blank sheet closes at the first tap. With a stroke on it, the same tap leaves the page open.
TEST_F(DrawingBoardTest, AsksBeforeADrawingIsThrownAway) {
    Open();
    Tap(Page + "Top/m_CancelButton");
    EXPECT_FALSE(IsOpen());
    Open();
    Draw({{0, 0}, {200, 0}});
    Tap(Page + "Top/m_CancelButton");
    EXPECT_TRUE(IsOpen());
}

// If it stayed, somebody would find it over the next page.
TEST_F(DrawingBoardTest, TheQuestionGoesWithThePage) {
    Open();
    Draw({{-300, 0}, {300, 0}});
    Tap(Page + "Top/m_CancelButton");
    Run(0.5);
    // The question sits beside the page under `UILayerPop`, not below it, so it doesn't vanish
    // just because the page does.
    auto sure = At("UGUI/UILayerPop/hintbillboard/GB/Sure");
    EXPECT_TRUE(CanTap(sure));
    // The drawing was sent.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::DrawPaintView_Close);
    Run(0.5);
    EXPECT_FALSE(CanTap(sure));
}

// A team takes its members along, wherever they are: here the user is asked first.
TEST_F(DrawingBoardTest, NobodyIsTakenAwayFromADrawingUnasked) {
    int left = 0;
    auto call = [&] {
        Whereabouts::LeaveFirst([&] { ++left; });
        Run(0.5);
    };
    Open();
    // With a blank sheet the action runs without a question. The page stays open, as the next
    // stroke is drawn on it.
    call();
    EXPECT_EQ(left, 1) << "there is nothing on it";
    Draw({{-300, 0}, {300, 0}});
    // Both rounds start with two questions on top of each other, the page's own and the one about
    // leaving. "Stay" keeps `left` at 1 and the page open for the second round; "Leave" raises it
    // to 2 and closes the page. Either answer must put away both questions.
    for (const char* answer : {"Stay", "Leave"}) {
        EXPECT_TRUE(IsOpen());
        Tap(Page + "Top/m_CancelButton");
        Run(0.5); // the page asks whether they are sure
        call();
        EXPECT_EQ(left, 1);
        Tap(std::string("UGUI/UILayerPop/LeaveQuestion/Box/Buttons/") + answer);
        Run(0.5);
        EXPECT_FALSE(CanTap(At("UGUI/UILayerPop/hintbillboard/GB/Sure"))) << "one answer is enough";
    }
    EXPECT_EQ(left, 2);
    EXPECT_FALSE(IsOpen());

    Open();
    Draw({{-300, 0}, {300, 0}});
    answers = {R"({"code": "0", "upload_info": {"image": "a/b.png"}})",
               *engine::Image(8, 4).ToPng()};
    Tap(Page + "m_SureButton");
    // Called while the upload is still under way. Nobody taps an answer here, so `left` can reach
    // 3 only by the upload being accepted.
    Whereabouts::LeaveFirst([&] { ++left; });
    Await([&] { return left == 3; }); // once the others have the drawing, nothing would be lost
}

// The page is opened for a second drawing while the first upload waits for its reply. That reply
// must reach the callback of the first opening and must neither close the page nor touch the new
// sheet.
TEST_F(DrawingBoardTest, ALateAnswerLeavesTheNextDrawingAlone) {
    Open();
    Draw({{-300, 0}, {300, 0}});
    answers = {R"({"code": "0", "upload_info": {"image": "a/b.png"}})",
               *engine::Image(8, 4).ToPng()};
    delay = std::chrono::milliseconds(50);
    Tap(Page + "m_SureButton");
    Open(); // for another board
    Draw({{0, -100}, {0, 100}});
    EXPECT_TRUE(CanShow());
    Await([] { return ResourceManager::GetInstance()->ContainsTexture("a/b.png"); });
    // Leaves a few more frames in which a reply taken for the second drawing could still do its
    // damage.
    Run(0.1);
    EXPECT_EQ(shown, "a/b.png") << "the first board gets it";
    ASSERT_TRUE(IsOpen());
    // {0, 50} lies on the second stroke, which is upright, and {200, 0} on the first one, which is
    // level and must not be here.
    EXPECT_TRUE(IsPainted({0, 50}) && !IsPainted({200, 0}));
}

TEST_F(DrawingBoardTest, KeepsARefusedPictureWithItsColours) {
    auto row = Create<CFG_Vantor_Paint>();
    row->photo_address = "whale.png";
    row->binary_address = "whale.bytes";
    // The table is shared by the whole program, so the old one is kept and put back at the end.
    auto before = std::exchange(CfgManager::Instance().dic_CFG_Vantor_Paint, {{"1", row}});
    // In order of the requests: the level, its line picture, the refused upload, the accepted one
    // and the finished picture. This makes the accepted upload `questions.at(3)` below.
    answers = {*engine::Content::Read("binary/colouring_whale.bytes"),
               *engine::Content::Read("pictures/colouring/whale.png"), R"({"code": "7"})",
               R"({"code": "0", "upload_info": {"image": "a/b.png"}})",
               *engine::Image(8, 4).ToPng()};
    Open("1");
    // Level and picture are downloaded first; the button becomes usable once they are there.
    Await([] { return CanShow(); });
    auto area = PictureColoringComponet::Instance();
    area->SetColor({1, 0, 0, 1});
    auto tap = [&](int colours) {
        Tap(&area->GetPictureColor()->ThisNode());
        EXPECT_EQ(area->GetLevelSaveData("")->coloredRegions.size(), std::size_t(colours));
    };
    tap(1);
    ExpectError("error code:7");
    auto button = At(Page + "m_SureButton")->Get<engine::Button>();
    Tap(&button->ThisNode());
    Await([&] { return !button->IsBusy(); });
    // The refusal must leave the coloured region in place, so that the second tap sends the same
    // work.
    EXPECT_EQ(area->GetLevelSaveData("")->coloredRegions.size(), 1u);
    Tap(&button->ThisNode());
    Await([&] { return !area; }); // the page has closed
    EXPECT_EQ(shown, "a/b.png");
    EXPECT_TRUE(questions.at(3).body.contains("\x89PNG"));
    CfgManager::Instance().dic_CFG_Vantor_Paint = before;
}

// The board shows neither the picture from before, nor an empty one.
TEST_F(DrawingBoardTest, ShowsNobodyAPictureThatIsMissing) {
    auto row = Create<CFG_Vantor_Paint>();
    row->photo_address = "lines.png";
    row->binary_address = "level.bytes";
    auto before = std::exchange(CfgManager::Instance().dic_CFG_Vantor_Paint, {{"1", row}});
    AllowErrors("level.bytes");
    AllowErrors("lines.png");
    answers = {"no level"};
    for (const char* picture : {"unknown", "1"}) {
        // Overwrites the hint from the previous round, which would otherwise satisfy the wait
        // below at once.
        UniversalHnit::Show(1, "...");
        Open(picture);
        Await([] { return TextAt("UGUI/UILayerSys/UniversalHnit") == "The picture doesn't load"; });
        EXPECT_FALSE(CanShow()) << picture;
    }
    Open(); // one can still draw
    Draw({{-300, 0}, {300, 0}});
    EXPECT_TRUE(CanShow());
    CfgManager::Instance().dic_CFG_Vantor_Paint = before;
}

TEST_F(DrawingBoardTest, ShowsTheLastPictureThatWasAskedFor) {
    auto board = Board("1"), other = Board("2");
    auto tell = [](const std::string& guid, const std::string& path) {
        Protos::DrawPointClient message;
        message.Guid = guid;
        message.Path = path;
        SharedKeys::Tell("DrawPointClient", message.Serialize(), {"2", false});
    };
    auto empty = On(other);
    answers = {*engine::Image(8, 4).ToPng()};
    delay = std::chrono::milliseconds(100);
    // This download takes 100 ms, while the next picture is already cached and appears at once.
    // The older one then arrives last and must not replace it.
    tell("1", "late.png");
    auto known = Known("third.png");
    tell("1", "third.png");
    EXPECT_EQ(On(board), known);
    // Once the late picture is cached, its reply has certainly come. Checking sooner would prove
    // nothing.
    Await([] { return ResourceManager::GetInstance()->ContainsTexture("late.png"); });
    Run(0.1);
    EXPECT_EQ(On(board), known);
    EXPECT_EQ(On(other), empty);
    // No board has this guid, so the message must simply pass.
    tell("nowhere", "third.png");

    AllowErrors("bad.png");
    answers = {"no picture"};
    tell("1", "bad.png");
    // Waits for the log to name the picture, so the board is looked at after the failure and not
    // before it.
    Await([&] {
        return std::ranges::any_of(
            log, [](const std::string& line) { return line.contains("bad.png"); });
    });
    AwaitAnswers();
    EXPECT_EQ(On(board), known);
}

// What the page took from the room comes back, whatever ends it.
TEST_F(DrawingBoardTest, ClosesWithItsBoard) {
    auto behind = Behind();
    auto board = Board("1");
    // The first round destroys the board under the open page, the second closes the page by its
    // button. `behind` can't be tapped while the page is open and must be tappable after either
    // end.
    for (bool isClosed : {false, true}) {
        board->Play();
        Run(0.1);
        ASSERT_TRUE(IsOpen());
        EXPECT_FALSE(CanTap(behind));
        if (isClosed)
            Tap(Page + "Top/m_CancelButton");
        else
            DestroyNow(&board->ThisNode());
        Run(0.1);
        EXPECT_FALSE(IsOpen());
        EXPECT_TRUE(CanTap(behind));
        // The first board is gone by now, so the second round needs a new one.
        if (!isClosed)
            board = Board("2");
    }
    EXPECT_FALSE(board->isPlay());
}

// Who colours a picture stays in front of the easel, unlike at boards where one draws.
TEST_F(DrawingBoardTest, NobodyHidesAPictureThatIsColoured) {
    CameraController::GetInstance()->Init();
    auto camera = CameraController::GetInstance()->GetCamera();
    // Kept to compare the whole mask afterwards: closing must restore exactly the layers from
    // before, not just the two for avatars.
    const int all = camera->layers;
    auto easel = engine::BuildTemplate("Model/blackboard");
    PlaceThing(easel, "1", R"({"componentkey": "PictureColoringSave", "id": "lost"})");
    easel->Get<PictureColoringComponent>()->Play();
    Run(0.1);
    EXPECT_EQ(camera->layers & engine::Layers::Mask({"player", "AIPlayer"}), 0);
    Tap(Page + "Top/m_CancelButton");
    Run(0.1);
    EXPECT_EQ(camera->layers, all);
}
