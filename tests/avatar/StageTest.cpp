// The avatar editor's stage, with somebody who has signed in at the local server.
#include "account/FirstScene.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "avatar/editor/ClickBodyEvent.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "avatar/stage/AvatarStage.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Light.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "tests/avatar/OnStage.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/widgets/PaintFingerController.h"

using VantaClient::ClothType, VantaClient::ECustomStyple, VantaClient::FaceType;

// Both helpers wait for the server's answer before they return, so a test can compare or go on at
// once.
class StageTest : public OnStage {
protected:
    static std::string Background() {
        // The callback only marks that the answer is in, hence the optional; the result itself is
        // read from own.modelSet afterwards. Callers thus see what the server has stored, not what
        // was chosen on this phone but not saved.
        std::optional<std::string> background;
        Manager().ForgetUserModelInfo(); // so that the server is asked
        Manager().GetUserInfo({}, [&] { background = ""; });
        Await([&] { return background.has_value(); });
        return Manager().own.modelSet->bgpath;
    }
    // Done on another phone: this one doesn't hear of it.
    static void OnAnotherPhone(const char* path, const SharedCall::Form& form) {
        // A refusal is ignored here and leaves isStored false, so the wait below ends only after a
        // successful answer.
        bool isStored = false;
        SharedCall::Ask(path, form, Callback<Json>([&](const Json&) { isStored = true; }),
                        &SharedCall::Ignore);
        Await([&] { return isStored; });
    }
};

TEST_F(StageTest, TheCameraSeesWhatIsChanged) {
    Open();
    auto camera = CameraController::GetInstance()->GetCamera();
    struct {
        ECustomStyple page;
        FaceType part;
        float height, size;
    } const cases[] = {{ECustomStyple::Cloth, FaceType::Top, -0.1f, 1},
                       {ECustomStyple::Body, FaceType::Xiazhi, -1.1f, 1},
                       {ECustomStyple::Cloth, FaceType::Body, -0.99f, 1.8f}};
    // Each case gives the page and part to look at, then the camera's expected height and the size
    // of its view. The detour by the nose makes sure that a move which is interrupted still ends
    // at the later target.
    for (const auto& [page, part, height, size] : cases) {
        // The camera is on its way there.
        Manager().ChangeCustomCamera(ECustomStyple::NieLian, FaceType::Nose);
        Manager().ChangeCustomCamera(page, part);
        Run(0.5);
        EXPECT_NEAR(camera->ThisNode().Position().y, height, 0.001);
        EXPECT_NEAR(camera->size, size, 0.001);
    }
    auto place = Manager().testPlayer->ThisNode().Parent()->Parent();
    // The second argument moves the model up by a thousandth of its value: 400 gives 0.4. From
    // there -1500 would lead to -1.1, but the model is held at -0.8, the lowest place.
    Manager().RotateModel(0, 400);
    EXPECT_NEAR(place->LocalPosition().y, 0.4, 0.001);
    Manager().RotateModel(0, -1500);
    EXPECT_NEAR(place->LocalPosition().y, -0.8, 0.001);
    // The model was left at -0.8. Turning to the face has to bring it back to 0, and the drag of
    // 400 below must not lift it again, as it did on the other page.
    Manager().ChangeCustomCamera(ECustomStyple::NieLian, FaceType::Nose);
    Run(0.5);
    auto head = Manager().testPlayer->GetBonePos("Head")->Position();
    EXPECT_NEAR(camera->ThisNode().Position().y, head.y, 0.15);
    Manager().RotateModel(0, 400);
    EXPECT_NEAR(place->LocalPosition().y, 0, 0.001) << "a face stays in the picture";
}

TEST_F(StageTest, WhoIsTurnedKeepsAnEyeOnTheUser) {
    Open();
    auto head = Manager().testPlayer->GetBonePos("Head");
    // Taken before any turn, because both measurements compare with this first direction of the
    // head.
    const Quaternion ahead = head->Rotation();
    auto turn = [&](float angle) { // how far the head turns when the body turns by `angle`
        // The angle is set, not added, so the second turn is 120 degrees from the start and not
        // 180. The 180 is the body's direction before it is turned.
        Manager().testPlayer->ThisNode().Parent()->SetLocalAngles({0, 180 + angle, 0});
        Run(1.5);
        return Quaternion::Angle(ahead, head->Rotation());
    };
    // With the body at 60 degrees the head stays behind by more than 15 of them, towards the user.
    // At 120 it has to give up and follow, to within 10 degrees.
    EXPECT_LT(turn(60), 45);
    EXPECT_GT(turn(120), 110) << "or one wouldn't see them from behind";
}

TEST_F(StageTest, NothingLiesOverEarsThatAreShaped) {
    Open();
    auto role = Manager().testPlayer;
    bool hasHair = false;
    role->ChangePrefab(
        int(FaceType::Hair), "fe_toufa10", "", [&](const Ref<Node>&) { hasHair = true; }, false);
    // The hair has to be there before the first check, because isCovered asks the mesh of the hair
    // itself whether it is active.
    Await([&] { return hasHair; });
    auto isCovered = [&] {
        return role->Get<VantaClient::CombineSkinMesh>()->GetFace(FaceType::Hair)->IsActive();
    };
    Manager().ChangeCustomCamera(ECustomStyple::NieLian, FaceType::Ear);
    EXPECT_FALSE(isCovered());
    // Reloading builds the look again from bodyData, which includes the hair. While the ear page
    // is open the new hair has to be hidden too.
    role->creater->Reload(role, role->bodyData); // as a step back does
    Await([&] { return !role->creater->isLoading; });
    EXPECT_FALSE(isCovered());
    // The hair returns both when another part of the same page is chosen and when the page
    // changes. Each round goes to the ear first, since the round before has made the hair visible
    // again.
    for (auto next : {ECustomStyple::NieLian, ECustomStyple::Cloth}) {
        Manager().ChangeCustomCamera(ECustomStyple::NieLian, FaceType::Ear);
        Manager().ChangeCustomCamera(next, FaceType::Body);
        EXPECT_TRUE(isCovered());
    }
}

TEST_F(StageTest, EachPartCanBeTapped) {
    Open();
    auto role = Manager().testPlayer;
    // The parts are tapped only after a reload, so this also covers colliders that have been
    // through a change of look.
    bool isDressed = false; // another look leaves the parts as they are
    role->creater->ReloadSelf(role, [&](bool) { isDressed = true; });
    Await([&] { return isDressed; });
    Run(0.1);
    Vector3 head = role->GetBonePos("Head")->Position(),
            hips = role->GetBonePos("Pelvis")->Position();
    Vector3 ahead = role->ThisNode().Rotation() * Vector3::Forward;
    // Casts a ray from three units in front of the body straight back at it, and names the part
    // that is hit first. The offsets are along the world's axes, measured from a bone, so the
    // figures below hold for this body's proportions.
    auto at = [&](Vector3 from, float up, float aside = 0) {
        Vector3 place = from + Vector3(aside, up, 0);
        auto hit = engine::Physics::CastRay(place + ahead * 3, -ahead);
        auto part = hit ? hit->collider->Get<ClickBodyEvent>() : nullptr;
        if (!part)
            return std::string("nothing");
        // A part belongs either to the face or to the body, and isFace tells which of its two
        // types counts.
        return part->isFace ? EnumName(part->faceType) : EnumName(part->bodyType);
    };
    EXPECT_EQ(at(head, 0.055f, 0.12f), "Eye");
    EXPECT_EQ(at(head, 0.155f, 0.12f), "EyeBrow");
    EXPECT_EQ(at(head, 0), "Nose");
    EXPECT_EQ(at(head, -0.09f), "Mouth");
    EXPECT_EQ(at(head, 0, 0.2f), "Face");
    EXPECT_EQ(at(head, 0.35f), "Hair");
    EXPECT_EQ(at(hips, 0.25f), "Top");
    EXPECT_EQ(at(hips, -0.2f), "Bottom");
    EXPECT_EQ(at(hips, -0.55f, 0.1f), "Down");
    // One unit to the side of the hips the ray passes the body, which shows that the colliders
    // don't reach far beyond it.
    EXPECT_EQ(at(hips, 0, 1), "nothing");
}

TEST_F(StageTest, WhoLeavesEarlyIsLeftAlone) {
    auto look = VantaClient::ElementModule::Instance();
    look->CustomData->mould_wear = "";
    look->CurMouldId = MainAccountData::Instance()->userBase->user_id;
    // Only the next answer is late, by 0.3 seconds. The request of the first visit gets it, and
    // the second visit is answered without delay.
    local.Make("user/mouldUserCurrent", "delay=0.3&times=1");
    bool isThere = false;
    Manager().CreateCustomPlayer(false, [&] { isThere = true; }, {});
    Manager().Release();
    Open(); // the user comes back before the first one is there
    // The end is worked out once, when the lambda is made. Half a second is longer than the delay
    // of 0.3, so the late answer has come in by the time of the checks.
    Await([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
    EXPECT_FALSE(isThere);
    // A late answer that still built its avatar would leave two controllers in the scene, even if
    // its callback were kept quiet.
    EXPECT_EQ(Manager().renderScene->GetAllBelow<VantaClient::CustomRoleController>().size(), 1u);
}

TEST_F(StageTest, AnExpressionThatIsKnownLateIsForNobody) {
    Open();
    auto smile = Create<ElementListData>();
    smile->element_name = "smile";
    smile->extradata = "smile?1?ZUIJIAO:0,0;1,100";
    Manager().ChangeAni(smile);
    // The expression has to be stored at the server first. Otherwise the late answer further down
    // would have nothing to bring.
    bool isSaved = false;
    Manager().SaveUserModelInfo([&] { isSaved = true; });
    Await([&] { return isSaved; });
    // Forgetting makes the next visit ask for the user's info again, and that answer is the one
    // that is delayed.
    Manager().ForgetUserModelInfo();
    local.Make("user/userInfo", "delay=0.3&times=1");
    Open();
    Manager().Release();
    // The avatar has been released by now. The answer must get through without one, and its
    // expression is still noted in own.modelSet.
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    EXPECT_EQ(Manager().own.modelSet->expressname, "smile");
}

TEST_F(StageTest, BackgroundsBelongToTheirUsers) {
    Open();
    EXPECT_EQ(Background(), "");
    Manager().ChangeBg("rooms/greenhouse.webp");
    Manager().SaveUserModelInfo();
    // The save has no callback here, so the server is asked again and again until it returns the
    // new background. Background forgets what is known before each question.
    Await([] { return Background() == "rooms/greenhouse.webp"; });
    SignIn("two");
    // Nothing was chosen by the second user. If the first user's background were still held in
    // memory, this save would store it under the wrong account.
    Manager().SaveUserModelInfo(); // the second user saves a look
    EXPECT_EQ(Background(), "");
    SignIn("one");
    EXPECT_EQ(Background(), "rooms/greenhouse.webp");
}

TEST_F(StageTest, ABackdropThatIsChosenBeforeTheServerAnswersCostsNoPose) {
    OnAnotherPhone(PROTOCOLS::userModellingSet,
                   {{"modelling", std::string(R"({"bgpath": "sea.png", "anipath": "bow"})")}});
    // The second round begins with the greenhouse stored and chooses an empty background. That has
    // to count as a choice and replace the stored one, not as if nothing had been chosen.
    for (const char* chosen : {"rooms/greenhouse.webp", ""}) { // the second time none
        // Without this the pose would be known from the round before, and the save wouldn't have
        // to keep something it hasn't heard of yet.
        Manager().ForgetUserModelInfo();
        bool isSaved = false;
        Manager().ChangeBg(chosen);
        Manager().SaveUserModelInfo([&] { isSaved = true; });
        Await([&] { return isSaved; });
        EXPECT_EQ(Background(), chosen);
        // The save sends a look of which only the background was chosen here. The pose has to come
        // from what the server had.
        EXPECT_EQ(std::string(Manager().own.modelSet->anipath), "bow");
    }
}

TEST_F(StageTest, WhatWasChosenOnAnotherPhoneStays) {
    auto save = [] {
        bool isSaved = false;
        Manager().Save([&] { isSaved = true; });
        Await([&] { return isSaved; });
    };
    Open();
    // The first save leaves this phone with its own idea of what is stored. The second one, after
    // the change elsewhere, must not write that old state back.
    save();
    OnAnotherPhone(PROTOCOLS::userModellingSet,
                   {{"modelling", std::string(R"({"bgpath": "sea.png", "anipath": "bow"})")}});
    save(); // for instance with another hat
    EXPECT_EQ(Background(), "sea.png");

    OnAnotherPhone(PROTOCOLS::userModellingSet,
                   {{"modelling", std::string(R"({"bgpath": "sky.png", "anipath": "bow"})")}});
    auto smile = Create<ElementListData>();
    smile->element_name = "smile";
    smile->extradata = "smile?1?ZUIJIAO:0,0;1,100";
    // Only the expression changes here. The save has to merge it with the newer state at the
    // server: background and pose from there, the smile from this phone.
    Manager().ChangeAni(smile);
    save();
    EXPECT_EQ(Background(), "sky.png");
    EXPECT_EQ(std::string(Manager().own.modelSet->anipath), "bow");
    EXPECT_EQ(std::string(Manager().own.modelSet->expressname), "smile");

    // The avatar is let go, so that opening again has to build one. It must wear the hair that was
    // stored meanwhile, not the look this phone had saved.
    Manager().Release();
    OnAnotherPhone(PROTOCOLS::mouldSave,
                   {{"mould_id", std::string(VantaClient::ElementModule::Instance()->CurMouldId)},
                    {"mould_wear", std::string(R"({"gender": 2, "hairSave": "fe_toufa27"})")}});
    Open();
    EXPECT_EQ(std::string(Manager().testPlayer->bodyData->hair), "fe_toufa27");
}

TEST_F(StageTest, WithoutAnAnswerTheyAreAsThisPhoneKnowsThem) {
    Open();
    // The first visit gave this phone a look to fall back on. The second one asks again, is
    // refused once, and still has to end with an avatar on the stage.
    Manager().Release();
    ExpectError("code:5");
    local.Make("user/mouldUserCurrent", "refuse=5&times=1");
    Open();
}

// One page lies over the other, and the user comes back to it.
TEST_F(StageTest, EachOfTwoPagesHearsOfItsBackdrop) {
    OnAnotherPhone(PROTOCOLS::userModellingSet, {{"modelling_3d", std::string("studio")}});
    std::string heard;
    // Both questions about the same user go out before either is answered. Each callback has to be
    // called, even if the two share one request.
    for (const char* page : {"one", "two"})
        Manager().GetOtherUserInfo(OwnId(), [&heard, page] {
            heard += page + std::string(Manager().other.Bg3DName) + " ";
        });
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    // Either page may hear first, so the order of the two texts is left open.
    EXPECT_TRUE(heard.contains("onestudio") && heard.contains("twostudio")) << heard;
}

TEST_F(StageTest, ABackdropIsReadHoweverItWasStored) {
    // The first two fields are what is stored, the other three what has to be read from it. A
    // photo goes before a studio: with "sea.png" and "studio" both stored, only the photo is
    // shown. In the older form bgdata decides whether bgdata_save counts: with "1" it gives
    // "sea.png", with an empty text no photo at all.
    struct {
        const char *flat, *studio, *photo, *shown, *pose;
    } const cases[] = {
        {"null", "studio", "", "studio", ""},
        {R"({"bgpath": "sea.png"})", "", "sea.png", "", ""},
        // Saved before the photo was chosen.
        {R"({"bgpath": "sea.png"})", "studio", "sea.png", "", ""},
        {R"({"bgpath": "", "anipath": "bow"})", "studio", "", "studio", "bow"},
        {R"({"bgdata": "1", "bgdata_save": "sea.png", "animationdata_save": "bow"})", "", "sea.png",
         "", "bow"},
        {R"({"bgdata": "", "bgdata_save": "sea.png"})", "", "", "", ""},
    };
    for (const auto& [flat, studio, photo, shown, pose] : cases) {
        OnAnotherPhone(PROTOCOLS::userModellingSet,
                       {{"modelling", std::string(flat)}, {"modelling_3d", std::string(studio)}});
        EXPECT_EQ(Background(), photo);
        EXPECT_EQ(Manager().own.Bg3DName, shown);
        EXPECT_EQ(std::string(Manager().own.modelSet->anipath), pose);
    }
}

TEST_F(StageTest, ASaveWithoutItsBackdropHasFailed) {
    Open();
    // Loads what the server knows first, so that the save below has just the new background to
    // send and no question of its own about it is open.
    Background();
    Manager().ChangeBg("rooms/greenhouse.webp");
    // Both callbacks write into one text. A save that reported success as well as failure, or one
    // of them twice, would not match the exact texts below.
    std::string heard;
    auto save = [&] {
        heard.clear();
        Manager().Save([&] { heard += "saved "; }, [&](const Json&) { heard += "refused "; });
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
        return heard;
    };
    // Just the request for the background is refused, and just once. The whole save has to count
    // as failed, although its other part isn't refused.
    local.Make("user/userModellingSet", "refuse=500&times=1");
    ExpectError("500");
    EXPECT_EQ(save(), "refused ");
    // The choice must outlast the failure: the second save sends the background again without
    // another call to ChangeBg, and the server's answer below proves it.
    EXPECT_EQ(save(), "saved ");
    EXPECT_EQ(Background(), "rooms/greenhouse.webp");
}

// Two users sign in on the same phone. What the first one tried on and saved isn't the second one's.
TEST_F(StageTest, NobodyComesInTheClothesOfAnother) {
    FirstScene::TakeAccount();
    Open();
    auto hair = [] { return std::string(Manager().testPlayer->bodyData->hair); };
    bool isDone = false;
    // Wears and saves a hair that can be recognised later; the waits keep the save from starting
    // before the hair is on.
    Manager().testPlayer->ChangePrefab(
        int(FaceType::Hair), "fe_toufa27", "", [&](const auto&) { isDone = true; }, false);
    Await([&] { return isDone; });
    isDone = false;
    Manager().Save([&] { isDone = true; });
    Await([&] { return isDone; });

    const std::string mia = "101"; // somebody else's look is tried on, and not kept
    auto role = Manager().testPlayer;
    isDone = false;
    role->creater->Reload(mia, &role->ThisNode(), [&] { isDone = true; }, false);
    Await([&] { return isDone; });
    // Makes sure that the borrowed look really differs. Otherwise finding the saved hair after the
    // next visit would prove nothing.
    EXPECT_NE(hair(), "fe_toufa27");
    Manager().Release();
    Open();
    EXPECT_EQ(hair(), "fe_toufa27");

    Manager().Release();
    // The first user's avatar is released before the second signs in, so an old hair could only
    // come from data kept in memory or on the phone.
    SignIn("two");
    FirstScene::TakeAccount();
    Open();
    EXPECT_EQ(hair(), "");
}

// Friends on the plaza and the casts of shows are built from the saved look alone.
TEST_F(StageTest, ASavedLookSaysWhoseBodyItIs) {
    Open();
    // The gender is set on the creater alone and not in bodyData, so the save has to take it from
    // there into the stored text.
    Manager().testPlayer->creater->Gender = Gender::Man;
    bool isDone = false;
    Manager().Save([&] { isDone = true; });
    Await([&] { return isDone; });
    auto look = VantaClient::CustomRoleCreater::Read(
        VantaClient::ElementModule::Instance()->CustomData->mould_wear);
    // Stops here if the text can't be read, since the next line uses the result.
    ASSERT_TRUE(look);
    EXPECT_EQ(look->gender, int(Gender::Man));
}

TEST_F(StageTest, ChangesCanBeTakenBack) {
    Open();
    auto states = CostomRoleStateManager::Instance();
    auto role = Manager().testPlayer;
    auto hat = [&] {
        const std::string* worn = role->bodyData->clothList.Get(int(ClothType::Toushi));
        return worn ? *worn : "";
    };
    EXPECT_FALSE(states->CanUndo());
    // With the look at the start there are three states: no hat, hat001, no hat. Each one is added
    // after the clothes have changed, because AddState is given the body as it is then.
    for (const char* model : {"hat001", ""}) {
        Manager().ChangeBodyClothing(role, model, ClothType::Toushi, "", {}, {}, false);
        Await([&] { return hat() == model; });
        states->AddState(role->bodyData);
    }
    // Two steps back lead from the last state by hat001 to the start. There is nothing before
    // that, so only a redo remains possible. The clothes follow some time later, hence the waits.
    states->Undo();
    Await([&] { return hat() == "hat001"; });
    states->Undo();
    Await([&] { return hat().empty(); });
    EXPECT_TRUE(states->CanRedo());
    EXPECT_FALSE(states->CanUndo());
}

TEST_F(StageTest, APoseThatWasTakenOffIsGoneFromPagesThatShowedIt) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    auto stage =
        engine::BuildTemplate("components/avatar-stage", At("UGUI/UGUIRoot"))->Get<AvatarStage>();
    // The animator is in the state "reserved" while a chosen pose is played, whichever pose it is.
    auto isPosing = [&] {
        return stage->Avatar()->Get<engine::Animator>()->Now().state == "reserved";
    };
    stage->ShowOwn();
    Await([&] { return stage->Avatar() && !engine::WebRequest::IsAnyUnderWay(); });
    auto pose = Create<ElementListData>();
    pose->prefab_name = "hurray";
    Manager().ChangeAni(pose, stage->Avatar());
    Await(isPosing);
    // No avatar is named, so the one on the stage isn't told and still holds its pose. ShowStyle
    // has to notice that the pose is gone.
    Manager().ChangeAni(nullptr, {}); // the user takes the pose off in the editor
    stage->ShowStyle();
    Run(0.1);
    EXPECT_FALSE(isPosing());
}

TEST_F(StageTest, VisitorsSeeThePoseThatSomebodyChose) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    Open();
    auto pose = Create<ElementListData>();
    pose->prefab_name = "hurray";
    Manager().ChangeAni(pose);
    bool isSaved = false;
    Manager().SaveUserModelInfo([&] { isSaved = true; });
    Await([&] { return isSaved; });
    auto stage =
        engine::BuildTemplate("components/avatar-stage", At("UGUI/UGUIRoot"))->Get<AvatarStage>();
    // The second time it has to be asked for again.
    for (const char* trouble : {"", "refuse=500&times=1"}) {
        // Only the second round runs into the error, so it is allowed and not expected.
        AllowErrors("500");
        local.Make("user/userInfo", trouble);
        stage->Show(OwnId(), 0, "");
        // In the second round the first question for the user's info is refused. The wait can only
        // end if the stage asks again and gives the pose to the avatar.
        Await([&] {
            return stage->Avatar() &&
                   stage->Avatar()->Get<engine::Animator>()->Now().state == "reserved";
        });
    }
}

TEST_F(StageTest, WhoWasTurnedAwayStandsOnTheGroundAgainAndLooksAtOne) {
    auto stage =
        engine::BuildTemplate("components/avatar-stage", At("UGUI/UGUIRoot"))->Get<AvatarStage>();
    stage->ShowOwn();
    Await([&] { return bool(stage->Avatar()); });
    const Node& who = stage->Avatar()->ThisNode();
    // Copies, taken before anything moves, so that they can still be compared after the avatar has
    // been replaced.
    const Vector3 stood = who.Position(), ahead = who.Rotation() * Vector3::Forward;
    // The drag turns the avatar and also moves it onto the place of "Set", more than 0.2 away from
    // where it stood. SeeAll has to undo both.
    stage->Get<PaintFingerController>()->SingleFingerMoveAction({270, 300});
    EXPECT_GT((who.Position() - stood).Length(), 0.2f);
    EXPECT_LT((who.Position() - stage->Scene()->Find("Set")->Position()).Length(), 0.01f);
    stage->SeeAll();
    EXPECT_LT((who.Position() - stood).Length(), 0.01f);
    EXPECT_LT((who.Rotation() * Vector3::Forward - ahead).Length(), 0.01f);

    stage->Get<PaintFingerController>()->SingleFingerMoveAction({270, 300});
    // Called while the avatar is away from its place. The new look may come with a new node, so
    // the avatar is asked for again instead of using who.
    stage->ShowOwn(); // their own avatar in another look
    Await([&] { return bool(stage->Avatar()); });
    EXPECT_LT((stage->Avatar()->ThisNode().Position() - stood).Length(), 0.01f);
}

TEST_F(StageTest, APhotoFillsAPagesPictureOfThem) {
    Open();
    // An answer that arrived after the next line would fill in again what is forgotten there.
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Manager().ForgetUserModelInfo(); // and the server knows of no photo
    Manager().ChangeBg("rooms/greenhouse.webp");
    auto stage =
        engine::BuildTemplate("components/avatar-stage", At("UGUI/UGUIRoot"))->Get<AvatarStage>();
    stage->ThisNode().Rectangle().SetSize({1080, 1080});
    stage->ShowOwn();
    auto photo = [&] { return stage->Scene()->Find("bj/sheet"); };
    Await([&] { return photo() && photo()->IsActive(); });
    auto camera = stage->Scene()->Find("RenderCamera")->Get<engine::Camera>();
    // The layers are a bit mask, with one bit for each layer. Without the photo's bit the camera
    // would leave it out, however well it is placed.
    EXPECT_TRUE(camera->layers & 1 << photo()->Layer());
    // Checks two opposite corners of the sheet, at -5 and 5 on both axes. The viewport runs from 0
    // to 1, so they have to lie at 0.01 or less and at 0.99 or more; otherwise a border would stay
    // uncovered.
    for (float aside : {-1, 1}) {
        Vector3 corner = camera->WorldToViewport(photo()->PointToWorld({aside * 5, aside * 5, 0}));
        EXPECT_GE(aside * (corner.x - 0.5f), 0.49f);
        EXPECT_GE(aside * (corner.y - 0.5f), 0.49f);
    }
}

// The page may lie unseen below one whose people stand in the world.
TEST_F(StageTest, WhatNobodySeesShinesOnNothing) {
    auto stage =
        engine::BuildTemplate("components/avatar-stage", At("UGUI/UGUIRoot"))->Get<AvatarStage>();
    stage->ShowOwn();
    Await([&] { return bool(stage->Avatar()); });
    auto page = stage->ThisNode().GetOrAdd<engine::CanvasGroup>();
    // The last step back to 1 checks that the lights return once the page is visible again.
    for (float alpha : {1, 0, 1}) {
        page->SetAlpha(alpha);
        Run(0.1);
        const bool shines =
            std::ranges::any_of(engine::DrawWorld::Now().lights, [&](const engine::Light* light) {
                return &light->ThisNode().Root() == &stage->Scene()->Root();
            });
        EXPECT_EQ(shines, alpha > 0);
    }
}
