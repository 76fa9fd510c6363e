// The album of materials: a choice goes to who opened it, and so does a photo, but not to who opens it later.
#include "components/album/UniversityMapMaterialList.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "engine/files/Files.h"
#include "tests/net/Api.h"

namespace {

// Opens the album on behalf of a test and writes down in `heard` whatever comes back, choices and
// photos alike, each followed by a blank. The order of the entries thus shows who was told what
// and when. Photos come from a pretended gallery and are uploaded through the answers of Api,
// which can be delayed or held back to let other things happen in between.
class AlbumTest : public Api {
protected:
    AlbumTest() { engine::Device::Pretend().pickedPicture = Picture("rooms/snow-village.webp"); }
    static std::string Picture(const char* name) {
        return engine::Files::ContentFolder() + "/pictures/" + name;
    }
    // The rows are called "0", "1" and so on, so a tap on row 1 is heard as "1 ". `thing` is what
    // the album is opened for. Without one, a photo belongs only to the current opening. The
    // callbacks write to a member and may therefore come long after this call.
    void Open(int count, const Ref<Node>& thing = {}) {
        List<Shared<PersonList>> rows;
        for (int i = 0; i < count; ++i) {
            rows.push_back(Create<PersonList>());
            rows.back()->desc = ToText(i);
        }
        UniversityMapMaterialList::Open()->Enter(
            rows, [&](const Shared<PersonList>& row) { heard += std::string(row->desc) + " "; },
            [&](const std::string& photo) { heard += photo + " "; }, thing);
        Run(0.1);
    }
    static Ref<Node> Part(const char* path) {
        return At(std::string("UGUI/UILayerPop/MaterialAlbum/Box/") + path);
    }
    static int Cells() { return Part("Things")->Get<engine::ListView>()->Count(); }
    // Tells of the dots on the photo button and hides the base's function of the same name, which
    // is about requests.
    static bool IsBusy() { return Part("Photo")->Find("Dots")->IsActive(); }
    std::string heard;
};

} // namespace

TEST_F(AlbumTest, AChoiceGoesToWhoOpenedIt) {
    Open(4);
    EXPECT_EQ(Cells(), 4);
    // Opened again without closing: the two new rows replace the four old ones.
    Open(2);
    EXPECT_EQ(Cells(), 2);
    auto cell = &Part("Things")->Get<engine::ListView>()->Row(1)->ThisNode();
    Tap(cell);
    EXPECT_EQ(heard, "1 ");
    Tap(Part("Close"));
    Run(0.3);
    // With the album closed there is nobody left to tell, so a late choice is dropped.
    UniversityMapMaterialList::Open()->Choose(Create<PersonList>());
    EXPECT_EQ(heard, "1 ") << "it is closed";

    Open(1);
    Watcher::Dispatch(MessageTypes::SceneQuit);
    Run(0.3);
    EXPECT_FALSE(CanTap(Part("Close"))) << "it would lie over the hub";
}

TEST_F(AlbumTest, BeginsWithItsFirstThingsEachTime) {
    auto list = [] { return Part("Things")->Get<engine::ListView>(); };
    Open(100);
    list()->MoveTo(50);
    EXPECT_FALSE(list()->IsInSight(0));
    // The list is used again for the new rows and must not stay at row 50.
    Open(100);
    EXPECT_TRUE(list()->IsInSight(0));
}

TEST_F(AlbumTest, APhotoOfOnesOwn) {
    // First a refusal, then a success without a name for the photo, and at last a proper one. The
    // first two must look the same to the user and tell the opener nothing.
    answers = {R"({"code": "500", "message": "full"})", R"({"code": "0", "upload_info": {}})",
               R"({"code": "0", "upload_info": {"mapping": "mine.jpg"}})"};
    // Without the delay the answer could be there before the test has seen the dots.
    delay = std::chrono::milliseconds(300);
    ExpectError("full");
    Open(1);
    for (const char* why : {"it was refused", "nobody knows its name"}) {
        Tap(Part("Photo"));
        EXPECT_TRUE(IsBusy());
        Await([&] { return !IsBusy(); });
        EXPECT_EQ(heard, "") << why;
        EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work. Try again.") << why;
        // Otherwise the second round could read the message of the first.
        DestroyNow(At("UGUI/UILayerSys/UniversalHnit"));
    }
    Tap(Part("Photo"));
    Await([&] { return !heard.empty(); });
    EXPECT_EQ(heard, "mine.jpg ");

    // A file that isn't a picture has to be turned down before anything is sent.
    engine::Device::Pretend().pickedPicture = Picture("scripts/materials.py");
    std::size_t before = questions.size();
    Tap(Part("Photo"));
    Run(0.3);
    EXPECT_EQ(questions.size(), before) << "that is no picture";
}

// The photo doesn't go to who opens the album later, and sends one, too.
TEST_F(AlbumTest, APhotoGoesToWhoAskedForIt) {
    answers = {R"({"code": "0", "upload_info": {"mapping": "first.jpg"}})",
               R"({"code": "0", "upload_info": {"mapping": "second.jpg"}})"};
    AllowErrors("jpg"); // nobody has these pictures
    delay = std::chrono::milliseconds(100);
    Open(1);
    Tap(Part("Photo"));
    // The first photo has to be on its way before the album changes hands, or there would be
    // nothing to mix up.
    Await([&] { return questions.size() == 1; });
    Open(1);
    Tap(Part("Photo"));
    Await([&] { return !heard.empty() && !IsBusy(); });
    EXPECT_EQ(heard, "second.jpg ");
}

TEST_F(AlbumTest, WhatIsChosenWhileAPhotoIsOnItsWayStays) {
    answers = {R"({"code": "0", "upload_info": {"mapping": "late.jpg"}})"};
    AllowErrors("jpg");
    Open(2);
    // Holds the answer back, so that the choice surely comes before the photo's name.
    holds = true;
    Tap(Part("Photo"));
    Await([&] { return questions.size() == 1; });
    Tap(&Part("Things")->Get<engine::ListView>()->Row(1)->ThisNode());
    EXPECT_FALSE(IsBusy()) << "one may choose another photo";
    holds = false;
    AwaitAnswers();
    // The answer may lead to further requests, which get their time here. A photo that wrongly
    // replaced the choice would be heard by now.
    Run(0.5);
    AwaitAnswers();
    EXPECT_EQ(heard, "1 ");
}

// Saving closes the album, too.
TEST_F(AlbumTest, APhotoGetsToItsThingWhateverTheAlbumDoesMeanwhile) {
    answers = {R"({"code": "0", "upload_info": {"mapping": "late.jpg"}})"};
    AllowErrors("jpg");
    // An album opened for a thing keeps its photo for that thing, unlike the openings without one
    // above. Closing it, or opening it for the wall, doesn't cancel the upload for the partition.
    auto partition = Create<Node>("partition"), wall = Create<Node>("wall");
    Open(1, partition);
    holds = true;
    Tap(Part("Photo"));
    Await([&] { return questions.size() == 1; });
    Tap(Part("Close"));
    Run(0.3);
    Open(1, wall);
    Tap(&Part("Things")->Get<engine::ListView>()->Row(0)->ThisNode());
    holds = false;
    // The choice for the wall comes first because the photo's answer was held back until after it.
    Await([&] { return heard == "0 late.jpg "; });
}

// On a desktop the gallery is a window beside the client's.
TEST_F(AlbumTest, APhotoThatIsPickedLateKeepsNoOtherThingWaiting) {
    answers = {R"({"code": "0", "upload_info": {"mapping": "late.jpg"}})"};
    AllowErrors("jpg");
    auto partition = Create<Node>("partition"), wall = Create<Node>("wall");
    Open(1, partition);
    holds = true;
    // Called directly, so that the album is opened for the wall before the picture has been picked
    // and sent.
    UniversityMapMaterialList::Instance()->OnPhoto();
    Open(1, wall);
    Await([&] { return questions.size() == 1; });
    // The upload belongs to the partition, so the wall's album shows no dots and can take a photo
    // of its own.
    EXPECT_FALSE(IsBusy());
    holds = false;
    Await([&] { return heard == "late.jpg "; });
}

TEST_F(AlbumTest, PhotosThatWereSentAreNotKept) {
    answers = {R"({"code": "500"})"};
    AllowErrors("Http request complete error");
    Open(1);
    int before = 0;
    for (int i = 0; i < 4; ++i) {
        Tap(Part("Photo"));
        Await([] { return !IsBusy(); });
        Run(0.1);
        // Counted only after the second round, when things that are made once and then stay
        // already exist. Two more rounds must add nothing.
        if (i == 1)
            before = engine::Object::Count();
    }
    EXPECT_EQ(engine::Object::Count(), before);
}
