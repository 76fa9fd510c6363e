// The scanner of cards, when the server doesn't know whose one is.
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/Graphics.h"
#include "engine/image/QrCode.h"
#include "engine/ui/Picture.h"
#include "player/CameraController.h"
#include "social/codes/QRScanCamera.h"
#include "tests/TemporaryFolder.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using engine::Device;

namespace {

// Holds a code that belongs to nobody before a pretended camera and counts what the scanner asks
// the server. The constructor writes the picture, opens the scanner and waits for its first
// question, so the ScanTest cases start after one refusal. OwnCodeTest is the plain Api, whose
// tests open their pages themselves.
class ScanTest : public Api {
protected:
    ScanTest() {
        auto id = EnumUIController::QRCodeScanController;
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        // Two refusals and an error expected for each: the first is used up below, the second when
        // the scanner or another page asks again.
        answers = {R"({"code": "5"})", R"({"code": "5"})", R"({"code": "0"})"};
        for (int i = 0; i < 2; ++i)
            ExpectError("code:5");
        // Camera and album give the same picture. Its path must be set and the file written before
        // the message opens the scanner.
        Device::Pretend().camera = Device::Pretend().pickedPicture = folder / "code.png";
        auto code = engine::DrawQrCode("nobody", 256).value().ToPng();
        EXPECT_TRUE(engine::Files::Write(*Device::Pretend().camera, code.value()));
        SendMessage(brask::events::GameCustomEvent::QRCodeScanView);
        Await([&] { return questions.size() == 1 && !IsBusy(); });
    }
    // The scanner reads on another thread, beside the frames.
    void Look(double seconds) {
        for (double time = 0; time < seconds; time += 0.05) {
            Run(0.05);
            // Three seconds make about 60 steps, which leave the other thread some 0.6 s of real
            // time.
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
    }
    TemporaryFolder folder;
};

using OwnCodeTest = Api;

} // namespace

TEST_F(ScanTest, ACardOfNobodyIsAskedForOnce) {
    // The code stays in view all the while: three seconds bring no second question, six bring
    // exactly one.
    Look(3);
    EXPECT_EQ(questions.size(), 1u);
    Look(3);
    EXPECT_EQ(questions.size(), 2u) << "the user may try again";
}

TEST_F(ScanTest, LooksOnAfterAPhotoOfNobody) {
    // The album's picture takes the second refusal, after which the camera must still run.
    Tap("myalbum");
    Await([&] { return questions.size() == 2 && !IsBusy(); });
    EXPECT_TRUE(Node::FindBehaviour<QRScanCamera>()->isPlaying());
}

TEST_F(ScanTest, NobodyFilmsFromBelowAnotherPage) {
    auto id = EnumUIController::QRCodeControl;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    SendMessage(brask::events::GameCustomEvent::Open_QRCodeView);
    Run(1);
    EXPECT_FALSE(Node::FindBehaviour<QRScanCamera>()) << "its card would open there";
}

TEST_F(ScanTest, ACardIsSavedWithItsCode) {
    auto id = EnumUIController::QRCodeControl;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    SendMessage(brask::events::GameCustomEvent::Open_QRCodeView);
    auto mayTap = [](const char* name) {
        return At(name)->Get<engine::Button>()->IsInteractable();
    };
    // The test has let no frame run since the page opened, so the answer isn't in yet.
    EXPECT_FALSE(mayTap("SaveBtn"));
    Await([] { return bool(Node::FindInWorld("AgainBtn")); });
    EXPECT_FALSE(mayTap("SaveBtn")) << "nobody could scan it";
}

TEST_F(OwnCodeTest, WhoseCodeDoesNotComeReadsSo) {
    auto id = EnumUIController::MyQRCodeController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // The server agrees but names no picture.
    answers = {R"({"code": "0"})"};
    SendMessage(brask::events::GameCustomEvent::MyQRCodeView);
    const char* toast = "UGUI/UILayerSys/UniversalHnit";
    Await([&] { return bool(Node::FindInWorld(toast)); });
    EXPECT_EQ(TextAt(toast), "The picture doesn't load");
}

// A toast, for instance, or somebody's call.
TEST_F(OwnCodeTest, WhatLiesOverTheCardIsNotSavedWithIt) {
    // The test reads pixels of the saved card, so something must really be drawn; Stop at the end
    // belongs to this.
    EXPECT_TRUE(engine::Graphics::Start({engine::Graphics::Kind::OffScreen, 540, 1200, ""}));
    CameraController::GetInstance()->Init();
    AllowErrors(""); // nobody has an avatar here
    TemporaryFolder gallery;
    Device::Pretend().galleryFolder = gallery.Path();
    auto code = engine::DrawQrCode("Juno", 256).value().ToPng().value();
    // The first answer gives the address of the picture, the second is the whole HTTP reply to
    // fetching it, so its length must be that of the PNG's bytes.
    answers = {R"({"code": "0", "qcode_url": ")" + *PROTOCOLS::URL + R"(code.png"})",
               "HTTP/1.1 200 OK\r\nContent-Length: " + ToText(code.size()) + "\r\n\r\n" + code};
    auto id = EnumUIController::QRCodeControl;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    SendMessage(brask::events::GameCustomEvent::Open_QRCodeView);
    auto save = At("SaveBtn");
    Await([&] { return save->Get<engine::Button>()->IsInteractable(); });

    Create<Node>("Call", At("UGUI/UILayerSys"))->Add<engine::Picture>()->SetFill(Colour(1, 0, 0));
    Tap(save);
    engine::Image photo;
    // The file may be missing or half written at first, so the wait is for one that decodes.
    Await([&] {
        auto file = engine::Files::Read(gallery.Path() + "/Screenshots/Screenshot.png");
        auto saved = file ? engine::Image::Decode(*file) : engine::Failure(file.error());
        if (saved)
            photo = *saved;
        return saved.has_value();
    });
    const auto* middle = photo.At(photo.Width() / 2, photo.Height() / 2); // the middle of the code
    // Black and white have as much red as green; a full red would give 255 and 0.
    EXPECT_EQ(middle[0], middle[1]) << "it is red";
    engine::Graphics::Stop();
}

TEST_F(OwnCodeTest, WhoMayNotFilmReadsSoOnceTheyAskForIt) {
    auto id = EnumUIController::QRCodeScanController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // Set before the scanner opens, which must then offer Allow and show no toast until it is
    // tapped.
    Device::Pretend().permissions["android.permission.CAMERA"] = false;
    SendMessage(brask::events::GameCustomEvent::QRCodeScanView);
    Await([] { return bool(Node::FindInWorld("Allow")); });
    Run(0.5);
    EXPECT_FALSE(Node::FindInWorld("UniversalHnit"));
    Tap("Allow");
    EXPECT_EQ(TextAt("UniversalHnit"), "Your camera can't be used");
}
