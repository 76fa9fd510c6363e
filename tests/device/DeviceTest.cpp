/*
 * Runs Device against a pretended phone: a test sets fields of Device::Pretend() and then asks as
 * the game would. Pictures, saving and calls to the host answer later through MainThread, so a
 * test has to drain it before it looks at the result. The fixture clears the scene around each
 * test and starts with an upright window.
 */
#include "engine/device/Device.h"
#include "engine/base/MainThread.h"
#include "engine/base/Type.h"
#include "engine/gfx/Window.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/Node.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <unistd.h>

using namespace engine;

namespace {

class HostListener : public Behaviour {
    DESCRIBED(HostListener)
    std::string heard;
    void OnAnswer(const std::string& text) { heard = text; }
};
// The host is given only the names of a node and a method, so OnAnswer has to be listed here to be
// found.
DESCRIBE(HostListener, Behaviour, FIELDS(heard), METHODS(OnAnswer))

class DeviceTest : public ::testing::Test {
protected:
    void SetUp() override {
        DestroyEverything();
        Window::SetSize(1080, 2400);
    }
    void TearDown() override { DestroyEverything(); }
};

std::string Picked() {
    // Empty until the callback runs, which tells no answer yet from an empty path, the answer when
    // no picture is chosen.
    std::optional<std::string> picked;
    Device::PickPicture("Choose", [&](const std::string& path) { picked = path; });
    EXPECT_FALSE(picked) << "a phone never answers at once";
    EXPECT_TRUE(MainThread::DrainUntil([&] { return picked.has_value(); }));
    return picked.value_or("nothing");
}

} // namespace

TEST_F(DeviceTest, ATurnedScreenHasItsNotchAtTheSide) {
    Device::Pretend().notchTop = 100;
    // Taken before the turn, because it has to turn up as the width afterwards.
    float height = Device::ScreenSize().y;
    EXPECT_EQ(Device::GetOrientation(), Orientation::Portrait);
    EXPECT_EQ(Device::SafeArea().height, height - 100);
    Device::SetOrientation(Orientation::LandscapeLeft);
    EXPECT_EQ(Device::ScreenSize().x, height);
    // Turned to the left, the notch of 100 at the top becomes a margin of 100 at the left.
    EXPECT_EQ(Device::SafeArea().x, 100);
    EXPECT_EQ(Device::Call("getScreenOrientation"), Json(true));
    EXPECT_TRUE(Device::Call("setScreenOrientation", false));
    EXPECT_EQ(Device::GetOrientation(), Orientation::Portrait);
    EXPECT_FALSE(Device::Call("fly"));
}

TEST_F(DeviceTest, AnswersAsPretended) {
    Device::Pretend().pickedPicture = "/photos/1.jpg";
    EXPECT_EQ(Picked(), "/photos/1.jpg");
    Device::Pretend().pickedPicture = "";
    EXPECT_EQ(Picked(), "");

    EXPECT_FALSE(Device::IsLocationAllowed());
    Device::Pretend().location = Location{31.2, 121.5};
    EXPECT_EQ(Device::LastLocation().longitude, 121.5);
    // The location is still set, but without the permission it reads as zero.
    Device::Pretend().permissions["android.permission.ACCESS_FINE_LOCATION"] = false;
    EXPECT_EQ(Device::LastLocation().longitude, 0);
}

TEST_F(DeviceTest, TheHostAnswersANode) {
    auto listener = Create<Node>("Listener")->Add<HostListener>();
    Device::Pretend().permissions["android.permission.POST_NOTIFICATIONS"] = false;
    Device::Call("PermissionNotificationsEnabled", "Listener", "OnAnswer");
    MainThread::Drain();
    EXPECT_EQ(listener->heard, "false");
}

TEST_F(DeviceTest, KeepsItsIdAndSavesPictures) {
    TemporaryFolder folder;
    // The data folder is shared by the whole program, so it is put back before the second half.
    std::string before = Files::DataFolder();
    Files::SetDataFolder(folder.Path());
    std::string id = Device::Id();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(Device::Id(), id);
    // For a while the file can't be read: it is a link in a circle.
    ASSERT_TRUE(Files::Move(folder / "device-id", folder / "kept"));
    // The link points to itself, so the name exists but opening it fails. Device must then keep
    // giving one and the same ID, and must return to the first one as soon as its file is back.
    ASSERT_EQ(::symlink("device-id", (folder / "device-id").c_str()), 0);
    std::string standIn = Device::Id();
    EXPECT_EQ(standIn.size(), 32u);
    EXPECT_EQ(Device::Id(), standIn);
    ASSERT_TRUE(Files::Move(folder / "kept", folder / "device-id"));
    EXPECT_EQ(Device::Id(), id);
    Files::SetDataFolder(folder / "device-id"); // nothing can be written below a file
    EXPECT_EQ(Device::Id(), Device::Id());
    Files::SetDataFolder(before);

    Device::Pretend().galleryFolder = folder / "Pictures";
    std::vector<bool> saved;
    auto note = [&](bool succeeded) { saved.push_back(succeeded); };
    Device::SaveToGallery("Album", "1.jpg", "bytes", note);
    // The same name with the same bytes counts as saved and makes no second file, while other
    // bytes under that name go to "1 (2).jpg".
    Device::SaveToGallery("Album", "1.jpg", "bytes", note); // two taps
    Device::SaveToGallery("Album", "1.jpg", "others", note);
    // This name would climb out of the album, so it is the one refusal among the four answers.
    Device::SaveToGallery("Album", "../../1.jpg", "bytes", note);
    EXPECT_TRUE(MainThread::DrainUntil([&] { return saved.size() == 4; }));
    // The answers may come in a different order from the calls, so they are only counted.
    EXPECT_EQ(std::ranges::count(saved, true), 3) << "whichever answer came first";
    EXPECT_EQ(Files::Read(folder / "Pictures/Album/1.jpg"), "bytes");
    EXPECT_EQ(Files::Read(folder / "Pictures/Album/1 (2).jpg"), "others");
}
