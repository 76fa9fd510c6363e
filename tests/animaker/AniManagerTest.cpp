// An avatar that is posed: what its bones, clips and faces remember.
#include "animaker/stage/AniManager.h"

#include "animaker/stage/AniBoneMoveChange.h"
#include "animaker/stage/AniPickOnImage.h"
#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/ShowTexts.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "tests/World.h"

namespace {

// Poses a small skeleton through AniManager and checks what comes back at other times. Chosen
// bones are turned or dragged at nowtime, which leaves keys in basedata; clips lie in aniPicMgr
// and faces in faceShapesDatas. Show() then poses the avatar anew, so a change that wasn't kept is
// lost and the comparison fails. Further tests play at another speed, save and load, or switch
// between poses and moves, where the keys become a clip and return.
class AniManagerTest : public World {
protected:
    Ref<AniManager> Avatar(const char* name = "Mia") {
        auto avatar = Create<Node>(name);
        Ref<Node> last = Create<Node>("model", avatar);
        // Hangs each bone under the one before and returns the last, so that branches can start
        // there: after {"Bip_01", "Pelvis"}, both the spine and the thigh grow from Pelvis.
        auto grow = [&](Ref<Node> from, std::initializer_list<const char*> names) {
            for (const char* bone : names) {
                from = Create<Node>(bone, from);
                from->SetLocalPosition({0.05f, 0.2f, 0});
            }
            return from;
        };
        auto pelvis = grow(last, {"Bip_01", "Pelvis"});
        auto chest = grow(pelvis, {"Spine_01", "Spine_02", "Spine_03"});
        grow(chest, {"Chest_L"}); // nobody keys it
        auto head = grow(chest, {"Neck_01", "Head"});
        grow(head, {"eye_root"});
        grow(head, {"Bip001 HeadNub"});
        grow(chest, {"Clavicle_L", "UpperArm_L", "Forearm_L", "Hand_L", "L Finger0"});
        grow(pelvis, {"Thigh_L", "Calf_L", "Foot_L", "Toe_0_L 1"});
        auto manager = avatar->Add<AniManager>();
        // Called once the whole skeleton hangs below the avatar; the tests look for their marks in
        // bonePicTarget afterwards.
        manager->SetFun();
        return manager;
    }
    // The bone must have a mark, as the result of the search is used without a check. The
    // reference points into bonePicTarget and holds only as long as that list stays unchanged.
    static const BonePicTarget& Mark(const Ref<AniManager>& avatar, std::string_view bone) {
        return *std::ranges::find_if(avatar->bonePicTarget,
                                     [&](const auto& mark) { return mark.bone->Name() == bone; });
    }
    // Replaces the earlier choice with copies of the marks, in the given order and without the
    // rules that a tap follows.
    static void Choose(const Ref<AniManager>& avatar, std::initializer_list<const char*> bones) {
        avatar->chooseImage.clear();
        for (const char* bone : bones)
            avatar->chooseImage.push_back(Mark(avatar, bone));
    }
    // BonePlay() takes no time as an argument, so nowtime has to be set before it.
    static void Show(const Ref<AniManager>& avatar, int time) {
        avatar->nowtime = time;
        avatar->BonePlay();
    }
};

TEST_F(AniManagerTest, WhateverIsTurnedStaysTurned) {
    for (const char* name : {"Hand_L", "Foot_L", "Neck_01", "Head", "Spine_03", "Clavicle_L",
                             "Forearm_L", "Pelvis", "Bip_01", "Mia"})
        for (bool inClip : {false, true}) {
            // A new avatar for each bone, with and without a clip, twenty in all, so that no keys
            // are left from the pass before.
            auto avatar = Avatar();
            if (inClip) // a clip that moves nothing yet
                avatar->aniPicMgr->Add(Create<UIAniClipInfo>(99, 1, AniClipData()));
            const Ref<Node> bone = Mark(avatar, name).bone;
            Show(avatar, 0);
            avatar->SaveKeyByName("Root"); // at rest, which keys nothing
            Choose(avatar, {name});
            avatar->RoBoneX(0.1f); // holding the button turns the bone a little in each frame
            Show(avatar, 30);
            // Forty turns by 1 add up to about 40 degrees at time 30. As the key at 0 is almost at
            // rest, time 15 lies halfway, about 20 degrees from the end.
            for (int i = 0; i < 40; ++i)
                avatar->RoBoneY(1);
            const Quaternion turned = bone->LocalRotation();
            Show(avatar, 0);
            EXPECT_GT(Quaternion::Angle(bone->LocalRotation(), turned), 35) << name;
            Show(avatar, 15);
            EXPECT_NEAR(Quaternion::Angle(bone->LocalRotation(), turned), 20, 1) << name;
            Show(avatar, 30);
            EXPECT_LT(Quaternion::Angle(bone->LocalRotation(), turned), 0.1f) << name << inClip;
            DestroyNow(&avatar->ThisNode());
        }
    auto avatar = Avatar();
    Choose(avatar, {"L Finger0"}); // a tip, whose turn nothing could remember
    avatar->RoBoneY(40);
    EXPECT_EQ(Mark(avatar, "L Finger0").bone->LocalRotation(), Quaternion::Identity);
}

TEST_F(AniManagerTest, TapsOnMarksMakeAChain) {
    auto avatar = Avatar();
    // The rows build on each other, since one avatar goes through all of them. A tap next to the
    // chain lengthens it, a tap on its end shortens it, and one in its middle changes nothing.
    const struct {
        const char *tap, *chosen;
    } cases[] = {
        {"Hand_L", "Hand_L "},
        {"Forearm_L", "Hand_L Forearm_L "},
        {"UpperArm_L", "Hand_L Forearm_L UpperArm_L "},
        {"Forearm_L", "Hand_L Forearm_L UpperArm_L "}, // the chain would fall apart
        {"Hand_L", "Forearm_L UpperArm_L "},
        {"Foot_L", "Foot_L "}, // far away: a new one
        {"Foot_L", ""},
    };
    for (const auto& [tap, wanted] : cases) {
        auto mark = Create<Node>("mark")->Add<AniPickOnImage>();
        mark->bonePicture = avatar;
        mark->bonePicTarget = Mark(avatar, tap);
        mark->PickOn();
        std::string chosen;
        // Each name is followed by a blank, so the wanted texts end with one as well.
        for (const auto& one : avatar->chooseImage)
            chosen += one.bone->Name() + " ";
        EXPECT_EQ(chosen, wanted) << "after " << tap;
    }
}

TEST_F(AniManagerTest, ADraggedHandBendsTheArmAndStaysThere) {
    auto eye = Create<Node>("camera");
    eye->SetTag("MainCamera");
    eye->SetPosition({0, 1, -4});
    auto camera = eye->Add<engine::Camera>();
    engine::Matrix4 up; // as when rows hide the lower part of the picture
    up.m[13] = 0.5f;
    // The shift is multiplied from the left and so applies after the projection; the drag has to
    // cope with a picture that isn't centred.
    camera->blend = up * camera->CameraToPicture();
    auto avatar = Avatar();
    Show(avatar, 20);
    Choose(avatar, {"Hand_L", "Forearm_L"});
    auto pad = Create<Node>("pad")->Add<AniBoneMoveChange>();
    pad->Init(avatar);

    const Ref<Node> hand = Mark(avatar, "Hand_L").bone, foot = Mark(avatar, "Foot_L").bone;
    const Vector3 before = hand->Position(), stands = foot->Position();
    engine::PointerEvent finger;
    finger.pointer = 1;
    // Pointer 1 owns the drag from here until its own end.
    pad->OnBeginDrag(finger);
    // Twenty steps of 4 take the finger 80 to the right, with time for frames between them.
    for (int i = 0; i < 20; ++i) {
        finger.delta = {4, 0};
        pad->OnDrag(finger);
        Run(0.02);
    }
    engine::PointerEvent other;
    other.pointer = 2;
    // So long a way would show at once in the hand's place if the second pointer were heard.
    other.delta = {0, -500};
    pad->OnDrag(other); // of another finger
    pad->OnEndDrag(other);
    pad->OnEndDrag(finger);
    const Vector3 after = hand->Position();
    EXPECT_GT(after.x, before.x + 0.03f);
    // Bending the arm must leave the rest of the body where it stands.
    EXPECT_LT(Vector3::Distance(foot->Position(), stands), 1e-4f);

    for (int time : {0, 20}) // there is only one key, so it is the same at all times
        Show(avatar, time);
    // Show() has posed the arm anew by now, so only a stored key can have kept the hand here.
    EXPECT_LT(Vector3::Distance(hand->Position(), after), 1e-3f);

    Choose(avatar, {"Bip_01"}); // the whole body
    finger.delta = {0, 50};
    pad->OnBeginDrag(finger);
    pad->OnDrag(finger);
    // No OnEndDrag() follows, yet the lifted body must be found again when the time is shown anew
    // below.
    pad->ThisNode().SetActive(false); // the page closes under the finger
    const Vector3 lifted = foot->Position();
    // 50 / 2400 * 4.6 is about 0.096: the foot rises by that much, together with the whole body.
    EXPECT_NEAR(lifted.y - stands.y, 50 / 2400.0f * 4.6f, 0.02f);
    Show(avatar, 20);
    EXPECT_LT(Vector3::Distance(foot->Position(), lifted), 1e-3f);
}

TEST_F(AniManagerTest, SomebodyElseComesWhileOneIsDragged) {
    auto avatar = Avatar(), next = Avatar("Leo");
    auto pad = Create<Node>("pad")->Add<AniBoneMoveChange>();
    Choose(avatar, {"Hand_L", "Forearm_L"});
    Choose(next, {"Hand_L"});
    pad->Init(avatar);
    engine::PointerEvent finger;
    pad->OnBeginDrag(finger);
    Run(0.05);
    // The pad is still in a drag of the avatar that goes now. The next frames, the end of the drag
    // and the new Init() must all get by without it.
    DestroyNow(&avatar->ThisNode());
    Run(0.05); // an error in every frame would fail
    pad->OnEndDrag(finger);
    pad->Init(next);
    pad->OnBeginDrag(finger);
    Run(0.05);
    pad->OnEndDrag(finger);
    // Only the hand was chosen and the finger never moved, yet the forearm has a key: a hand
    // changes its place by the turn of the bone above it.
    EXPECT_TRUE(next->basedata.contains("Forearm_L"));
}

// Saved, and opened for somebody else: every tick is as it was.
TEST_F(AniManagerTest, ASavedShowIsTheSameToTheTick) {
    auto avatar = Avatar();
    auto move = AniPicMgrTool::ReadMove(
        engine::Files::Read(engine::Files::ContentFolder() + "/json/moves/wave.json").value(), 2);
    ASSERT_TRUE(move);
    avatar->Data(*move, "actions/wave.png");
    const int end = avatar->aniPicMgr->GetAllTime();
    EXPECT_EQ(end, 139) << "2.3 seconds";
    // Forty ticks behind the end of the move, so that the show holds a pose by hand as well as the
    // ready-made clip.
    Show(avatar, end + 40);
    Choose(avatar, {"Hand_L"});
    avatar->RoBoneX(70);
    avatar->ThisNode().SetLocalPosition({1, 0, 0});
    avatar->RoXAdd();

    auto saved = ShowTexts::ReadPoses(ShowTexts::Poses({{0, avatar->SaveClips()}}));
    ASSERT_TRUE(saved) << saved.error();
    auto other = Avatar("Leo");
    other->LoadClips(saved->at(0));
    EXPECT_EQ(other->GetAllTime(), avatar->GetAllTime());
    // Goes on past the pose made by hand: with an end of 139 that lies at 179, and the last tick
    // compared is 186.
    for (int time = 0; time < end + 50; time += 3) {
        Show(avatar, time);
        Show(other, time);
        // Both avatars have the same skeleton, so equal indices mean equal bones.
        for (std::size_t i = 0; i < avatar->bonePicTarget.size(); ++i) {
            const Node &one = *avatar->bonePicTarget[i].bone, &same = *other->bonePicTarget[i].bone;
            // Stops at the first difference, which would otherwise be reported again for many
            // bones and ticks.
            ASSERT_LT(Vector3::Distance(one.Position(), same.Position()), 1e-3f)
                << one.Name() << " at " << time;
            ASSERT_LT(Quaternion::Angle(one.LocalRotation(), same.LocalRotation()), 0.1f)
                << one.Name() << " at " << time;
        }
    }
}

TEST_F(AniManagerTest, ATryAtAnotherSpeedCanBeTakenBack) {
    auto avatar = Avatar();
    auto clip = Create<UIAniClipInfo>(40, 1, AniClipData());
    avatar->aniPicMgr->Add(clip);
    avatar->basedata["Head"] = AniKeys({{0, {}}, {60, {}}});
    auto length = [&] { return avatar->GetAllTime(); };
    // 40 for the clip and 61 for the keys, as 0 to 60 are 61 ticks.
    EXPECT_EQ(length(), 101);

    // Taking back comes first, while the length is still 101; keeping changes the avatar for the
    // rest of the test.
    for (bool keeps : {false, true}) {
        avatar->PlayViewFun(true);
        // The second call mustn't take the playing state for the one to go back to.
        avatar->PlayViewFun(true); // tapped twice
        EXPECT_TRUE(avatar->basedata.empty());
        avatar->ChangeBiLI(3);
        // The factors don't multiply: 3 times 0.5 would give about 150 ticks, but 52 are wanted,
        // about half of 101.
        avatar->ChangeBiLI(0.5f); // of the length that it had at first
        EXPECT_EQ(length(), 21 + 31);
        if (keeps)
            avatar->PlayViewFun(false);
        else
            avatar->PlayViewNotSaveFun();
        EXPECT_EQ(length(), keeps ? 21 + 30 : 101);
        // The clip that stood for the keys while playing is gone again, so only the ready-made one
        // is left.
        EXPECT_EQ(avatar->aniPicMgr->TotalItemCount(), 1);
        avatar->ChangeBiLI(9); // does nothing: nothing plays
        EXPECT_EQ(length(), keeps ? 21 + 30 : 101);
    }

    // While only ready-made moves show, keys by hand are a clip for longer than that.
    avatar->ChangeAniClipByCustom(false);
    avatar->PlayViewFun(true);
    avatar->PlayViewNotSaveFun();
    // Here the keys were a clip before playing began, so that clip must stay when playing ends.
    EXPECT_EQ(avatar->aniPicMgr->TotalItemCount(), 2);
    EXPECT_EQ(avatar->SaveClips().size(), 2u);
    avatar->ChangeAniClipByCustom(true);
    // The keys return from their clip with the shorter length that was kept, ending at 30 instead
    // of 60.
    EXPECT_EQ(avatar->basedata.at("Head").LastTime(), 30);
}

// What somebody posed is a clip among the moves; they copy it, so that it comes twice. Back at the poses, both stay, in
// the saved show and after playing, too.
TEST_F(AniManagerTest, CopiedPosesAreThereTwice) {
    auto avatar = Avatar();
    avatar->basedata["Head"] = AniKeys({{0, {}}, {60, {{0, 1, 0}, {}}}});
    avatar->ChangeAniClipByCustom(false);
    // The clip made from the poses is the only one in the list, so it is the one that gets copied.
    avatar->aniPicMgr->Add(AniPicMgrTool::Clone(*avatar->aniPicMgr->FindInfoById(0)));
    avatar->ChangeAniClipByCustom(true);
    // The poses from 0 to 60 take 61 ticks and the copy adds 60, which makes 121.
    const int twice = 61 + 60;
    EXPECT_EQ(avatar->GetAllTime(), twice);

    auto saved = ShowTexts::ReadPoses(ShowTexts::Poses({{0, avatar->SaveClips()}}));
    auto other = Avatar("Leo");
    other->LoadClips(saved.value().at(0));
    EXPECT_EQ(other->GetAllTime(), twice) << "half of the show isn't saved";

    avatar->PlayViewFun(true);
    avatar->PlayViewNotSaveFun();
    avatar->ChangeAniClipByCustom(true);
    EXPECT_EQ(avatar->GetAllTime(), twice) << "half of it is gone after playing";
}

// A move replaces the pose in which somebody came, but nothing that the user made.
TEST_F(AniManagerTest, OnlyTheFirstPoseIsNew) {
    auto avatar = Avatar();
    avatar->basedata["Bip_01"] = AniKeys({{0, {}}});
    // A single key at time 0 still counts as the pose of arrival.
    EXPECT_TRUE(avatar->IsNew());
    avatar->SetPoses(60, {{"Bip_01", {{0, 1, 0}, {}}}}, true); // pasted
    EXPECT_FALSE(avatar->IsNew());
    avatar->ChangeAniClipByCustom(false);
    // The pasted poses have become one clip instead of being dropped.
    EXPECT_EQ(avatar->aniPicMgr->TotalItemCount(), 1);
    EXPECT_FALSE(avatar->IsNew());
}

TEST_F(AniManagerTest, FacesKeepPaceWithAnotherSpeed) {
    auto avatar = Avatar();
    avatar->aniPicMgr->Add(Create<UIAniClipInfo>(40, 1, AniClipData()));
    avatar->SetFaceData(EAniBlenderShapes::ZUI_A, 20, 100, true);
    for (bool keeps : {false, true}) {
        avatar->PlayViewFun(true);
        avatar->ChangeBiLI(0.5f);
        avatar->ChangeBiLI(2);
        // The last factor alone counts: 20 times 2 is 40, whereas 0.5 and 2 together would leave
        // 20.
        EXPECT_EQ(avatar->faceShapesDatas.LastTime(), 40);
        keeps ? avatar->PlayViewFun(false) : avatar->PlayViewNotSaveFun();
        EXPECT_EQ(avatar->faceShapesDatas.LastTime(), keeps ? 40 : 20);
    }
}

// Ready-made moves may turn a bone at some times and move it at others.
TEST_F(AniManagerTest, TheKeysOfAMoveAreCompleted) {
    auto avatar = Avatar();
    const auto& hips = Mark(avatar, "Bip_01").keys;
    auto turn = [](float degrees) { return Quaternion::FromAngles({0, degrees, 0}); };
    const Vector3 rest = hips->Pose().pos;
    // Between two keys the turn is blended, 40 and 80 giving 60 halfway, and before the first key
    // that one holds. A key at -1 isn't blended from: at time 3 it gives its own 40, where
    // blending would give about 55. A lone key still holds at 99.
    const struct {
        std::map<int, Quaternion> keys;
        int time;
        float degrees;
    } cases[] = {
        {{}, 5, 0},
        {{{0, turn(40)}}, 99, 40},
        {{{0, turn(40)}, {10, turn(80)}}, 5, 60},
        {{{0, turn(40)}, {10, turn(80)}}, 10, 0}, // at rest after the last
        {{{-1, turn(40)}, {10, turn(80)}, {20, turn(20)}}, 3, 40},
        {{{-1, turn(40)}, {10, turn(80)}, {20, turn(20)}}, 15, 50},
        {{{10, turn(80)}, {20, turn(20)}}, 3, 80},
    };
    for (const auto& [keys, time, degrees] : cases) {
        hips->dicRo = keys;
        EXPECT_LT(Quaternion::Angle(hips->GetQuaternionByTime(time), turn(degrees)), 0.1f)
            << keys.size() << " at " << time;
    }
    hips->dicRo = {{0, turn(40)}, {10, turn(80)}};
    hips->pos = {{0, {1, 0, 0}}, {20, {3, 0, 0}}};
    // Brings both maps to the same times: the place at 10 is halfway between 1 and 3, and the turn
    // at 20 is the one at rest, as its last key has passed by then.
    hips->KeyRefuse();
    EXPECT_EQ(hips->pos.at(10), Vector3(2, 0, 0));
    EXPECT_EQ(hips->dicRo.at(20), turn(0));
    hips->RoChangeFun(10);
    hips->RoChangeFun(20); // the end: it stays as it was
    // With the end applied, x would be 3 here.
    EXPECT_EQ(hips->Pose().pos, Vector3(2, 0, 0));
    hips->RoFun(nullptr);
    EXPECT_EQ(hips->Pose().pos, rest);
}

TEST_F(AniManagerTest, FacesBlendFromKeyToKey) {
    using enum EAniBlenderShapes;
    auto avatar = Avatar();
    // This value is set only at 0, but the key at 20 takes it along, so it stays 100 at all times
    // tested.
    avatar->SetFaceData(ZUOYANKAIHE, 0, 100, true);
    avatar->SetFaceData(ZUI_A, 20, 100, true);
    avatar->SetFaceData(ZUI_O, 10, 100, false); // only tried, not kept
    for (auto [time, mouth] : {std::pair(-5, 0), {10, 50}, {20, 100}, {25, 100}}) {
        EXPECT_FLOAT_EQ(avatar->GetFaceDate(time).GetFaceShapesValue(ZUI_A), float(mouth)) << time;
        EXPECT_FLOAT_EQ(avatar->GetFaceDate(time).ZUOYANKAIHE, 100) << time;
    }
    avatar->SetFaceData(ZUI_O, 40, 30, true);
    // The target comes first and the source second: the key at 40 is overwritten by the one at 0,
    // so ZUI_O falls from 30 to 0 while three keys remain.
    avatar->CopyFaceData(40, 0);
    EXPECT_EQ(avatar->faceShapesDatas.size(), 3u);
    EXPECT_FLOAT_EQ(avatar->GetFaceDate(40).ZUI_O, 0);
    avatar->CopyFaceData(40, 7); // there is nothing to copy
    // Copying from a time without a key has removed the key at 40, which leaves those at 0 and 20.
    EXPECT_EQ(avatar->faceShapesDatas.size(), 2u);
}

} // namespace
