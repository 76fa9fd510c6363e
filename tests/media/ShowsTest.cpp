// Saved shows, played on avatars.
#include "animaker/stage/ShowTexts.h"
#include "avatar/record/ElementModule.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Camera.h"
#include "media/shows/PTKMgr.h"
#include "net/http/PROTOCOLS.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"

namespace {

// -- One avatar ------------------------------------------------------------------------------------------------------

class AniCtrTest : public World {
protected:
    // The smallest body that clips can move: hips below a model, and a spine below the hips. Both
    // bones are kept for the checks.
    Ref<AniCtr> Avatar() {
        auto top = Create<Node>("Mia");
        hips = Create<Node>("Bip_01", Create<Node>("model", top));
        spine = Create<Node>("Spine_01", hips);
        return top->Add<AniCtr>();
    }
    // The bone's `x` at times; a turned bone is turned by 10 degrees for each.
    static Shared<UIAniClipInfo> Clip(int start, int end, std::vector<std::pair<int, float>> keys) {
        std::vector<AniKey> list;
        for (auto [time, x] : keys)
            list.push_back({time, {{x, 0, 0}, Quaternion::FromAngles({10 * x, 0, 0})}});
        // Both bones get the same keys, so a test can tell from one number what each took from
        // them: the hips move and turn, the spine only turns.
        auto clip = Create<UIAniClipInfo>(
            end, 1, AniClipData{{"Bip_01", AniKeys(list)}, {"Spine_01", AniKeys(list)}});
        clip->startTime = start;
        clip->endTime = end;
        return clip;
    }
    Ref<Node> hips, spine;
};

TEST_F(AniCtrTest, PlaysTheClipsOneAfterAnother) {
    auto avatar = Avatar();
    avatar->KeyMove(5); // it has nothing to do yet
    avatar->KeyMoveAll(5);
    EXPECT_EQ(hips->LocalPosition(), Vector3());

    // The first one is trimmed: its ticks 10 to 19 are left, with keys for their places 2 and 6.
    avatar->SetData({Clip(10, 19, {{5, 9}, {12, 1}, {16, 3}, {25, 9}}), Clip(0, 9, {{4, 5}})});
    // Both ends count: 10 to 19 and 0 to 9 are ten ticks each, so 20 together.
    EXPECT_EQ(avatar->maxkey, 20);
    // Before the first key its value holds, so 0 gives 1. Between keys it is a straight line, also
    // across clips: from 3 at tick 6 to 5 at tick 14 (10 + 4), tick 10 is halfway and gives 4.
    // After the last key, even at 500, it stays 5. The last 4 goes back in time and has to give
    // the same as the first.
    for (auto [time, x] : {std::pair{0, 1.0f},
                           {2, 1.0f},
                           {4, 2.0f},
                           {6, 3.0f},
                           {10, 4.0f},
                           {14, 5.0f},
                           {500, 5.0f},
                           {4, 2.0f}}) {
        avatar->KeyMoveAll(time);
        EXPECT_NEAR(hips->LocalPosition().x, x, 1e-4f) << time;
        EXPECT_NEAR(Quaternion::Angle(spine->LocalRotation(), Quaternion::Identity), 10 * x, 0.05f)
            << time;
        EXPECT_EQ(spine->LocalPosition(), Vector3()) << "only the hips move";
    }
}

TEST_F(AniCtrTest, StandsStillWhileOthersGoOn) {
    auto avatar = Avatar();
    avatar->SetData({Clip(0, 9, {{0, 0}, {9, 9}})});
    auto xAt = [&](int time) {
        avatar->KeyMove(time);
        return hips->LocalPosition().x;
    };
    // The clip has ten ticks, 0 to 9. Who has played it to the end stays at 9 for any later time,
    // even when the clock goes back from 14 to 12; only 0 begins it again.
    EXPECT_NEAR(xAt(3), 3, 1e-4f);
    EXPECT_NEAR(xAt(10), 9, 1e-4f);
    EXPECT_NEAR(xAt(14), 9, 1e-4f);
    EXPECT_NEAR(xAt(12), 9, 1e-4f) << "the clock was set right";
    EXPECT_NEAR(xAt(0), 0, 1e-4f);
    // New data at a clock that is already past the length isn't taken as played out: 14 is 4 ticks
    // into the second round of ten.
    avatar->SetData({Clip(0, 9, {{0, 0}, {9, 9}})});
    EXPECT_NEAR(xAt(14), 4, 1e-4f) << "the show begins in its middle";
}

TEST_F(AniCtrTest, LetsGoOfWhatTheNextMoveLeavesAlone) {
    auto avatar = Avatar();
    avatar->SetData({Clip(0, 9, {{0, 3}})});
    avatar->KeyMoveAll(0);
    auto onlyHips = Clip(0, 9, {{0, 5}});
    onlyHips->data.erase("Spine_01");
    avatar->SetData({onlyHips});
    // New data alone moves no bone that it has keys for; the hips keep their 3 until the next
    // move. The spine has no keys any more and is let go at once.
    EXPECT_NEAR(hips->LocalPosition().x, 3, 1e-4f) << "it goes on from where it is";
    EXPECT_EQ(spine->LocalRotation(), Quaternion::Identity);
}

// -- A whole show ----------------------------------------------------------------------------------------------------

struct Viewer final : PTKView {
    DESCRIBED(Viewer)
    int finished = 0;
    using PTKView::LoadStr;
    // No scene is loaded, so the test is about the avatars alone; `finished` counts how often
    // loading came to its end.
    void LoadSceneFromStr(const std::string&) override {}
    void LoadFinishFun() override { ++finished; }
};
DESCRIBE(Viewer, PTKView)

class ShowsTest : public UiRoots {
protected:
    ShowsTest() {
        *PROTOCOLS::URL = server.Api();
        // A guest of the local server lends its id and token to the account, so that the shows are
        // asked for as by somebody who is signed in.
        auto self = Create<Guest>(server.Api(), "Juno");
        auto account = MainAccountData::Instance() = Create<MainAccountData>();
        account->token = self->token;
        account->cdn_url = server.Web() + "/content";
        account->userBase->user_id = self->id;
        VantaClient::ElementModule::Begin(self->id);
        // A show is entered by its id together with that of its author, so the authors are looked
        // up once for all tests.
        for (const Json& post : self->Ask("circle/circleShow")["post_list"]["list"].Items())
            authors[post["show_id"].AsText()] = post["master"]["user_id"].AsText();
        auto places = Create<Node>("places");
        // The places are found by their number, from 1 on, as the members of the cast are.
        for (int i = 1; i <= PTKMgr::maxPlayerNum; ++i)
            Create<Node>(ToText(i), places);
        view = Create<Node>("show")->Add<PTKMgr>();
        view->objPar = places;
        view->createNew = true;
    }
    // Waits here because the body of a destructor runs before the members go: the server is still
    // there for what is being written.
    ~ShowsTest() override { AwaitWrites(); }

    // Only avatars with something to play count, so one that stands in its place without moves yet
    // isn't part of the cast.
    int Cast() const {
        int cast = 0;
        for (int place = 1; place <= PTKMgr::maxPlayerNum; ++place)
            if (auto avatar = view->ManagerOf(AniCharacter(place)))
                cast += avatar->GetAllTime() > 0;
        return cast;
    }

    LocalServer server;
    Map<std::string, std::string> authors; // of each show
    Ref<PTKMgr> view;
};

TEST_F(ShowsTest, TheLastOneThatIsAskedForIsShown) {
    auto eye = Create<Node>("camera");
    eye->SetTag("MainCamera");
    eye->SetPosition({0, 1, -4});
    auto camera = eye->Add<engine::Camera>();
    view->picPic = At("UGUI/UGUIRoot");
    view->imagePic = engine::BuildTemplate("UI/AniMaker/BoneMark", view->picPic);
    view->EnterFun("rocket-school", authors["rocket-school"]);
    // Too short for the first show to be there, so its answers may still come in after the second
    // has been asked for.
    Run(0.04);
    view->EnterFun("pancake-serenade", authors["pancake-serenade"]);
    Await([&] { return Cast() == 2; });
    // Another second in which late parts of the first show could add to the cast; it has to stay
    // at two.
    Run(1);
    EXPECT_EQ(Cast(), 2);
    EXPECT_EQ(view->nowShow_id, "") << "it is somebody else's";
    // Marks have to lie on their bones as the camera sees them, within three pixels. Head and left
    // foot are far apart, so a wrong scale or offset would show in one of them.
    for (const auto& mark : view->ManagerOf(AniCharacter::P1)->bonePicTarget)
        if (mark.bone->Name() == "Head" || mark.bone->Name() == "Foot_L")
            EXPECT_LT(Vector2::Distance(engine::Canvas::ToPixel(*mark.pic, {}),
                                        Vector2(camera->WorldToScreen(mark.bone->Position()))),
                      3)
                << mark.bone->Name();

    // Two more do as the first does, and then there is one place left.
    const std::string look = view->ManagerOf(AniCharacter::P1)->mouldData;
    int came = 0, refused = 0;
    // Each is awaited before the next asks. To the two of the show three are added, which makes
    // five, and the fourth finds no place.
    for (int i = 0; i < 4; ++i) {
        bool isKnown = false;
        view->AddPlayer(AniCharacter::P1, {[&](bool isThere) {
                            ++(isThere ? came : refused);
                            isKnown = true;
                        }},
                        look);
        Await([&] { return isKnown; });
    }
    EXPECT_EQ(came, 3);
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(Cast(), 5);
    // A newcomer plays the moves of the one named in the call, and so for just as long.
    EXPECT_EQ(view->ManagerOf(AniCharacter::P5)->GetAllTime(),
              view->ManagerOf(AniCharacter::P1)->GetAllTime());
}

TEST_F(ShowsTest, WhoCannotComeIsNotWaitedFor) {
    auto viewer = Create<Node>("viewer")->Add<Viewer>();
    viewer->objPar = view->objPar;
    // Of the looks only that of P3 can be used: the one of P1 can't be read, and `user_id` is no
    // place at all. The show has to begin with P3 alone.
    const std::string look = R"({"gender": 1})", pose = "1|1|0|2|1||Bip_01]0^1^2^3^0^0^0^1]&#%";
    const Json show = Json::Object(
        {{"mould", Json::Object({{"P1", "?"}, {"user_id", "7"}, {"P3", look}}).Write()},
         {"show_json", "0@" + pose + "2@" + pose},
         {"camera", "?"}});
    ExpectError("camera"); // it is played all the same
    auto load = [&](const Json& shown) {
        return viewer->LoadStr(shown, ShowTexts::ReadPoses(shown["show_json"].AsText()));
    };
    EXPECT_TRUE(load(show));
    Await([&] { return viewer->finished > 0; });
    ASSERT_EQ(viewer->aniCtrs.size(), 1u);
    EXPECT_EQ(viewer->InPlace(AniCharacter::P3)->maxkey, 2);

    ExpectError("show_json");
    // Works on a copy of the show. Its camera can be read this time, so the one error comes from
    // the poses, and they are refused before anything on the stage is touched.
    EXPECT_FALSE(load(Json(show).Set("show_json", "0@x").Set("camera", "[]")));
    EXPECT_EQ(viewer->aniCtrs.size(), 1u) << "what was there stays";
    EXPECT_EQ(viewer->finished, 1);
}

} // namespace
