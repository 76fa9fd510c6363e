// Photos: what is on them, the stickers over them, and how they become posts.
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "media/photo/PagePhoto.h"
#include "media/photo/PhotoTagBar.h"
#include "media/publish/RelasePhotoForm.h"
#include "media/publish/SelectPhoto.h"
#include "tests/gfx/Drawing.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

#include <set>

using brask::events::GameCustomEvent;
using engine::Colour;

// -- What is on a photo ------------------------------------------------------------------------------------------------

class PagePhotoTest : public Drawing {
protected:
    // Anchors and pivot at zero make `area` count from the parent's lower left corner, with y
    // going up. Rows of a photo count from the top, so a plate at the bottom of the frame appears
    // in the last rows. Colour::Clear gives a plate that takes up room without being seen.
    static Ref<Node> Plate(const char* name, const Ref<Node>& parent, Rect area, Colour colour) {
        auto node = Create<Node>(name, parent);
        node->Add<engine::Picture>()->SetFill(colour);
        auto& place = node->Rectangle();
        place.SetAnchors({0, 0}, {0, 0});
        place.SetPivot({0, 0});
        place.SetSize({area.width, area.height});
        place.SetAnchoredPosition({area.x, area.y});
        return node;
    }
};

// The world is black. The frame reaches beyond the right edge of the screen, and a button lies over it.
TEST_F(PagePhotoTest, HasTheWorldAndWhatStandsInItsFrame) {
    auto camera = Create<Node>("Camera")->Add<engine::Camera>();
    camera->clear = engine::CameraClear::Colour;
    camera->colour = Colour::Black;
    camera->hasEffects = false;
    auto page = Create<Node>("Page");
    page->Add<engine::Canvas>();
    // Reaches from x 60 to 140, while the photo is expected to be 40 wide: it ends with the screen
    // at x 100. In height all 40 remain, from y 20 to 60.
    auto frame = Plate("Frame", page, {60, 20, 80, 40}, Colour::Clear);
    Plate("Sticker", frame, {0, 0, 20, 10}, Colour::White);
    // Covers y 40 to 60, which is the upper half of the photo, rows 0 to 19. It belongs to the
    // page and not to the frame, so it must be left out.
    Plate("Button", page, {60, 40, 40, 20}, Colour::White);
    Run(0.1);
    // The second round shows that taking a photo leaves nothing behind that would change the next
    // one.
    for (int time = 0; time < 2; ++time) {
        auto photo = PagePhoto::Take(*frame, camera);
        ASSERT_EQ(photo.Width(), 40);
        ASSERT_EQ(photo.Height(), 40);
        // Row 35 of 40 lies about 5 above the frame's lower edge, and the sticker is 10 high.
        // Column 30 in the next check is past its width of 20.
        EXPECT_GT(photo.At(5, 35)[0], 200) << "the sticker";
        EXPECT_LT(photo.At(30, 35)[0], 50) << "the world";
        EXPECT_LT(photo.At(5, 5)[0], 50) << "the button isn't on it";
        Run(0.1);
        EXPECT_EQ(At(65, 25), "FFFFFF") << "the page itself is as before";
    }
}

// Names belong to another page, and can be switched off.
TEST_F(PagePhotoTest, HasTheNamesThatShow) {
    auto camera = Create<Node>("Camera")->Add<engine::Camera>();
    camera->clear = engine::CameraClear::Colour;
    camera->colour = Colour::Black;
    camera->hasEffects = false;
    auto room = Create<Node>("Room"), page = Create<Node>("Page");
    for (const auto& one : {room, page})
        one->Add<engine::Canvas>();
    auto names = Plate("Names", room, {0, 0, 100, 100}, Colour::Clear);
    // Lies in the frame's lower left corner, so it fills columns 0 to 19 and rows 30 to 39 of the
    // photo.
    Plate("Name", names, {60, 20, 20, 10}, Colour::White);
    // Shares a canvas with the names but isn't below their node. It would fill columns 20 to 29
    // and rows 10 to 19, so the check at (25, 15) hits its middle.
    Plate("Button", room, {80, 40, 10, 10}, Colour::White);
    auto frame = Plate("Frame", page, {60, 20, 40, 40}, Colour::Clear);
    auto& group = *names->Add<engine::CanvasGroup>();
    // Names can be hidden in two ways, by an inactive node or by an alpha of 0; a photo has to
    // respect both.
    for (const auto& [isOn, alpha] : {std::pair{true, 1.f}, {false, 1.f}, {true, 0.f}}) {
        names->SetActive(isOn);
        group.SetAlpha(alpha);
        Run(0.1);
        auto photo = PagePhoto::Take(*frame, camera, names);
        EXPECT_EQ(photo.At(5, 35)[0] > 200, isOn && alpha > 0) << "the name";
        EXPECT_LT(photo.At(25, 15)[0], 50) << "the button isn't on it";
    }
}

// -- Stickers ----------------------------------------------------------------------------------------------------------

class StickerTest : public UiRoots {
protected:
    // Must be declared before `frame`, whose initialiser looks inside it.
    Ref<PhotoTagBar> bar =
        ConstantUtils::LoadResouces<PhotoTagBar>("Media/Sticker", At("UGUI/UGUIRoot"));
    Ref<Node> frame = bar->ThisNode().Find("frame");
};

TEST_F(StickerTest, ACornerTurnsAndSizesIt) {
    bar->InitSpriteSize(engine::MakeTexture(engine::Image(20, 10)));
    // The picture's shape of 2 to 1 is kept.
    EXPECT_EQ(bar->ThisNode().Rectangle().Size(), Vector2(320, 160));
    bar->OnSelectTip();
    Run(0.1);
    Vector2 corner = engine::Canvas::ToPixel(*frame->Find("rotbar"), {}),
            middle = engine::Canvas::ToPixel(bar->ThisNode(), {}), arm = corner - middle;
    // The handle starts one arm from the middle and is pulled one arm further the same way. The
    // distance doubles, so the scale becomes 2 and the angle stays.
    ASSERT_TRUE(engine::Touch::Drag(frame->Find("rotbar"), arm));
    EXPECT_NEAR(bar->ThisNode().LocalScale().x, 2, 0.02f);
    // Brings the angle to between -180 and 180, so that 359.8 counts as -0.2 and is near 0.
    EXPECT_NEAR(std::remainder(bar->ThisNode().LocalAngles().z, 360.f), 0, 0.5f);
    // The handle is now two arms away, and goes to the same distance a quarter turn on. With an
    // arm of (3, 1) it is at (6, 2) and must reach (-2, 6), so the drag is (-8, 4).
    ASSERT_TRUE(engine::Touch::Drag(frame->Find("rotbar"), Vector2{-arm.y, arm.x} * 2 - arm * 2));
    EXPECT_NEAR(std::remainder(bar->ThisNode().LocalAngles().z, 360.f), 90, 2);
}

TEST_F(StickerTest, AFingerElsewhereLetsGoOfIt) {
    bar->OnSelectTip();
    Run(0.1);
    ASSERT_TRUE(engine::Touch::Drag(Ref<Node>(&bar->ThisNode()), Vector2{200, 0}));
    // Dragging the sticker itself keeps it selected.
    EXPECT_TRUE(frame->IsActive());
    EXPECT_NEAR(bar->ThisNode().LocalPosition().x, 200, 1);
    engine::Touch::Down({10, 10});
    Run(0.04);
    // Checked while the finger is still down: the press lets go of the sticker, not the release.
    EXPECT_FALSE(frame->IsActive());
    engine::Touch::Up();
}

TEST_F(StickerTest, ItStaysWithItsFingerWhenAnotherTouchesIt) {
    Run(0.1);
    const Vector2 middle = engine::Canvas::ToPixel(bar->ThisNode(), {}), aside{20, 20};
    engine::Touch::Down(middle);
    Run(0.04);
    // The second finger lands on the sticker too, 20 to the side, and leaves before the first one
    // moves. If the sticker changed fingers or let go when one was lifted, it would not end
    // exactly 200 from its start.
    engine::Touch::Down(middle + aside, 2);
    Run(0.04);
    engine::Touch::Up(2);
    engine::Touch::Move(middle + aside * 10);
    Run(0.04);
    engine::Touch::Up();
    EXPECT_NEAR(engine::Canvas::ToPixel(bar->ThisNode(), {}).x, middle.x + 200, 1);
}

// The field on a sticker takes the tap, but not the drag.
TEST_F(StickerTest, WordsAreMovedByTheirMiddle) {
    auto words =
        ConstantUtils::LoadResouces<PhotoTagBar>("Media/StickerWords", At("UGUI/UGUIRoot"));
    Run(0.1);
    // The drag begins on the field, so the sticker moves only if the field leaves drags to it.
    ASSERT_TRUE(engine::Touch::Drag(words->ThisNode().Find("minput"), Vector2{200, 0}));
    EXPECT_NEAR(words->ThisNode().LocalPosition().x, 200, 1);
}

TEST_F(StickerTest, AsManyWordsAsAreAllowedStayOnIt) {
    auto words =
        ConstantUtils::LoadResouces<PhotoTagBar>("Media/StickerWords", At("UGUI/UGUIRoot"));
    words->InitSpriteSize(engine::MakeTexture(engine::Image(242, 104)));
    auto field = words->ThisNode().FindDeep("minput")->Get<engine::InputField>();
    // The first text can be broken at its spaces; the second has none and must be broken between
    // characters.
    for (const char* text :
         {"The longest day of the whole warm summer",
          "今天是整个温暖夏天里最长的一天我们在月亮花园里唱歌跳舞看星星直到天亮大家都很开心"}) {
        field->SetText(text);
        Run(0.1);
        const auto& layout = words->ThisNode().FindDeep("Text")->Get<engine::Label>()->Layout();
        EXPECT_LE(layout.Area().width, layout.Box().width);
        EXPECT_LE(layout.Area().height, layout.Box().height);
        // Needed besides the two sizes, because a text with its end cut off would fit the box as
        // well.
        EXPECT_FALSE(layout.IsCut());
    }
}

// -- Posting -------------------------------------------------------------------------------------------------------------

class PostPhotoTest : public Api {
protected:
    PostPhotoTest() {
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
        for (auto id :
             {EnumUIController::PromptController, EnumUIController::RelasePhotoController})
            brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        // `closed` has three states: empty while no such event has come, false when the page
        // closed without a post, true when it was posted.
        Watcher::On(MoxEventType::ReleasPhotoClose,
                    Callback<bool>([this](const bool& posted) { closed = posted; }));
    }
    void Open() {
        SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
        // Fetched at every opening, since the page goes away when it closes.
        page = RelasePhotoForm::Instance();
    }
    void Write(const std::string& text) {
        At("photodesc")->Get<engine::InputField>()->SetText(text);
    }
    // `requests` is the total since the test began, not what this tap adds. The extra time
    // afterwards lets the page close, if it is going to.
    void Post(std::size_t requests) {
        Tap("Post");
        Await([&] { return questions.size() == requests && !IsBusy(); });
        Run(0.2);
    }
    // Path and body are searched as one text, so a caller needn't know which of them holds the
    // part.
    bool Asked(std::size_t request, const std::string& part) {
        return (questions[request].path + " " + questions[request].body).contains(part);
    }
    const engine::Image photo{30, 40};
    Ref<RelasePhotoForm> page;
    std::optional<bool> closed;
};

TEST_F(PostPhotoTest, ARefusedPhotoStaysAndIsUploadedOnce) {
    AllowErrors("code:1");
    const std::string no = R"({"code": "1"})",
                      uploaded = R"({"code": "0", "upload_info": {"album_id": "5"}})";
    // The first tap has its upload refused. The second uploads, but the publishing is refused. The
    // third publishes with the album_id it already has, so the totals are 1, 3 and 4.
    answers = {no, uploaded, no, R"({"code": "0"})"};
    std::set<std::string> deeds;
    Watcher::On(Deeds::Done,
                [&](const std::string& kind, const std::string&) { deeds.insert(kind); });
    Open();
    page->ShowGJRelase(photo, "localphoto");
    // A line break alone doesn't count as words, so no request may go out.
    Write("\n");
    Tap("Post"); // says that a few words are missing
    EXPECT_TRUE(questions.empty());
    Write("ab\U0001F600");
    // Characters are counted as the user sees them: the emoji is one, though it takes four bytes
    // in UTF-8 and two units in UTF-16.
    EXPECT_EQ(TextAt("fontsize"), "3/250");
    Tap("IsPublic");
    Post(1);
    ASSERT_TRUE(RelasePhotoForm::Instance());
    Post(3);
    ASSERT_TRUE(RelasePhotoForm::Instance());
    // An upload without a published post is no deed yet.
    EXPECT_TRUE(deeds.empty());
    Post(4);
    ASSERT_EQ(questions.size(), 4u);
    EXPECT_EQ(deeds, (std::set<std::string>{"13", "34"})); // the deeds that tasks count
    for (std::size_t request : {0, 1})
        EXPECT_TRUE(Asked(request, "upload/uploadAlbum"));
    // Both attempts must carry the same values, including the switch that was turned off before
    // the first tap.
    for (std::size_t request : {2, 3})
        for (const char* part : {"circle/circlePublish", "album_id=5", "public=0", "source=2"})
            EXPECT_TRUE(Asked(request, part)) << part;
    EXPECT_FALSE(RelasePhotoForm::Instance());
    EXPECT_EQ(closed, true);
}

// The photo is red on the left and blue on the right, and the square is moved to its right end.
TEST_F(PostPhotoTest, APhotoFromThePhoneIsCutAndSaysSo) {
    answers = {R"({"code": "1"})"};
    AllowErrors("code:1");
    engine::Image wide(300, 100);
    for (int y = 0; y < 100; ++y)
        for (int x = 0; x < 300; ++x)
            wide.At(x, y)[x < 150 ? 0 : 2] = wide.At(x, y)[3] = 255;
    auto panel = ConstantUtils::LoadResouces<SelectPhoto>("Media/SelectPhoto", At("UGUI/UGUIRoot"));
    panel->OpenView(engine::MakeTexture(wide));
    Run(0.1);
    // Pulling the picture to the left brings its right end under the square.
    ASSERT_TRUE(engine::Touch::Drag(panel->ThisNode().Find("Fingers"), Vector2{-1500, 0}));
    Tap("Sure");
    EXPECT_FALSE(panel->ThisNode().IsActive());
    auto shown = engine::ReadImage(*At("showphoto")->Get<engine::Picture>()->Texture());
    EXPECT_EQ(shown.Width(), shown.Height());
    // A square from a picture of 300 by 100 covers a third of it, at the right end x 200 to 299.
    // So even its left edge must be blue, while a square from the middle would begin in the red.
    EXPECT_GT(shown.At(2, 50)[2], 200);
    Write("Hello");
    Post(1);
    // In a multipart body an empty line parts a field's name from its value. A photo handed over
    // as "localphoto" is sent with source 2, this one with 7.
    EXPECT_TRUE(questions[0].body.contains("\"source\"\r\n\r\n7"));
}

// Pictures of the phone may come in two ways.
TEST_F(PostPhotoTest, WhatIsTransparentBecomesWhite) {
    const auto clear = [] {
        // Looks at the photo as the page shows it. Transparent black that merely lost its alpha
        // would give 0 here, not white.
        auto shown = engine::ReadImage(*At("showphoto")->Get<engine::Picture>()->Texture());
        return shown.At(10, 10)[0] > 250 && shown.At(10, 10)[1] > 250;
    };
    Open();
    page->ShowGJRelase(engine::Image(30, 30), "localphoto");
    EXPECT_TRUE(clear());
    // The second way leads through the panel where the photo is cut, which has to fill the
    // background as well.
    auto panel = ConstantUtils::LoadResouces<SelectPhoto>("Media/SelectPhoto", At("UGUI/UGUIRoot"));
    panel->OpenView(engine::MakeTexture(engine::Image(30, 30)));
    panel->SureClick();
    EXPECT_TRUE(clear());
}

TEST_F(PostPhotoTest, APhotoKeepsItsShapeOnALowerScreen) {
    Open();
    page->ShowGJRelase(engine::Image(30, 60), "localphoto");
    // The second height is set while the page is open, so the photo must be fitted again when the
    // window changes, not just when it is handed over.
    for (int height : {2400, 1800}) {
        engine::Window::SetSize(1080, height);
        Run(0.1);
        const Vector2 shown = At("showphoto")->Rectangle().Size();
        // Guards against a photo that has collapsed, whose sides would still have the right
        // proportion.
        EXPECT_GT(shown.y, 500);
        EXPECT_EQ(shown.y, At("showphoto")->Parent()->Rectangle().Height());
        EXPECT_NEAR(shown.x, shown.y / 2, 1);
    }
}

TEST_F(PostPhotoTest, NothingWrittenIsThrownAwayUnasked) {
    Open();
    page->ShowGJRelase(photo, "localphoto");
    Write("Hello");
    Tap("Back");
    Run(0.5);
    EXPECT_TRUE(RelasePhotoForm::Instance());
    // Asks whether there is a value at all: no close has been reported yet. The last check of this
    // test wants a value, and that it is false.
    EXPECT_FALSE(closed);
    Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    Run(0.5);
    EXPECT_FALSE(RelasePhotoForm::Instance());
    EXPECT_EQ(closed, false);
}

// For instance their team goes ahead.
TEST_F(PostPhotoTest, WhoeverIsAskedToComeAlongFollowsOnceItIsPosted) {
    answers = {R"({"code": "0", "upload_info": {"album_id": "5"}})"};
    for (bool wantsToStay : {false, true}) {
        Open();
        page->ShowGJRelase(photo, "localphoto");
        Write("Hello");
        bool isAway = false;
        // What to do once the page has been left. Because words are written, it has to wait for an
        // answer or for the post.
        page->Ask([&] { isAway = true; });
        Run(0.5);
        if (wantsToStay)
            Tap("UGUI/UILayerPop/hintbillboard/GB/Cancel");
        page->StartRelase(); // they are asked while the post is on its way
        EXPECT_FALSE(isAway);
        Await([] { return !RelasePhotoForm::Instance(); });
        // An open question is settled by the post and they follow. After Cancel the request is
        // gone, and posting must not revive it.
        EXPECT_EQ(isAway, !wantsToStay);
        Run(0.5);
    }
    Open();
    page->ShowGJRelase(photo, "localphoto");
    Write("Hello");
    Tap("Back");
    // Here the open question is whether to throw the words away. The post gets ahead of it, so the
    // page must report that it was posted, not that it was given up.
    page->StartRelase();
    Await([] { return !RelasePhotoForm::Instance(); });
    EXPECT_EQ(closed, true);
}
