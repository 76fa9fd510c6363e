// Avatars as rooms and pages get them: from a look, with clothes that the content server delivers.
#include "avatar/Classes.h"
#include "avatar/CustomManager.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/SaveData.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/World.h"

using namespace VantaClient;
using engine::SkinnedMeshRenderer;

namespace {

constexpr const char* Juno = R"look(
    {"clothSave": [{"id": 2, "strValue": "fe_top006(Clone)"}, {"id": 3, "strValue": "fe_btm008"},
                   {"id": 5, "strValue": "fe_sh004"}, {"id": 9, "strValue": "no_such_hat"}],
     "hairSave": "fe_toufa10",
     "colorSave": [{"id": 1, "color": {"x": 1, "y": 0, "z": 0, "w": 0}}]})look";

class AvatarTest : public World {
protected:
    AvatarTest() {
        RegisterAvatarClasses();
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web();
    }
    void LacksTheHat() {
        ExpectError("no_such_hat"); // it is asked for, and asked for again to be put on
        ExpectError("no_such_hat");
    }
    Ref<Node> Build(int gender, const std::string& look) {
        Ref<Node> built;
        LacksTheHat();
        CustomManager::Instance()->CreatePlayer(
            "somebody", gender, [&](const Ref<Node>& avatar) { built = avatar; }, look);
        Await([&] { return bool(built); });
        return built;
    }
    static std::string Shown(const Node& avatar) {
        std::string names;
        for (const auto& renderer : avatar.GetAllBelow<SkinnedMeshRenderer>())
            if (renderer->ThisNode().Name().starts_with("default") ||
                renderer->ThisNode().Name().ends_with("_mesh"))
                names += renderer->ThisNode().Name() + " ";
        return names;
    }

    LocalServer server;
};

} // namespace

TEST_F(AvatarTest, WearsItsLookOnItsOwnBones) {
    auto avatar = Build(2, Juno);
    EXPECT_EQ(Shown(*avatar), "fe_top006_mesh fe_btm008_mesh fe_sh004_mesh fe_toufa10_mesh ");
    auto role = avatar->GetBelow<CustomRoleController>();
    for (const auto& renderer : role->ThisNode().GetAllBelow<SkinnedMeshRenderer>())
        for (const auto& bone : renderer->Bones())
            EXPECT_EQ(bone, role->GetBonePos(bone->Name()));
    auto hair = role->Get<CombineSkinMesh>()->GetFace(FaceType::Hair);
    EXPECT_EQ(hair->GetBelow<SkinnedMeshRenderer>()->GetMaterial()->GetColour("_BaseColor"),
              Colour(1, 0, 0, 1));
    EXPECT_NEAR(role->GetHeadTopY(), 1.71, 0.1);
}

TEST_F(AvatarTest, TheLookThatWasAskedForLastCounts) {
    auto avatar = Build(2, Juno);
    auto role = avatar->GetBelow<CustomRoleController>();
    auto first = CustomRoleCreater::Read(R"({"clothSave":[{"id":2,"strValue":"no_such_hat"}]})");
    auto second = CustomRoleCreater::Read(R"({"clothSave":[{"id":1,"strValue":"fe_dr023"}]})");
    bool isFirstDone = false, isSecondDone = false;
    ExpectError("no_such_hat");
    role->creater->Reload(role, first, [&] { isFirstDone = true; }, false);
    role->creater->Reload(role, second, [&] { isSecondDone = true; }, false);
    Await([&] { return isSecondDone; });
    engine::RunFrame(0.02);
    EXPECT_FALSE(isFirstDone);
    EXPECT_EQ(Shown(*avatar), "defaultXiezi fe_toufa10_mesh fe_dr023_mesh ");
}

TEST_F(AvatarTest, WhatIsStoppedNeverComes) {
    bool came = false;
    ExpectError("no_such_hat");
    CustomManager::Instance()->CreatePlayer(
        "somebody", 1, [&](const Ref<Node>&) { came = true; }, Juno);
    CustomManager::Instance()->ClearLoadingPlayer("somebody");
    Await([end = Clock::SinceStart() + 0.3] { return Clock::SinceStart() > end; });
    EXPECT_FALSE(came);
}

TEST_F(AvatarTest, SavesWhatItShows) {
    auto role = Build(2, Juno)->GetBelow<CustomRoleController>();
    std::string elements;
    auto saved = CustomManager::GetAllSaveData(role, elements);
    std::string worn;
    for (const auto& cloth : saved->clothSave)
        worn += Format("{0}:{1} ", cloth->id, std::string(cloth->strValue));
    EXPECT_EQ(worn, "2:fe_top006 3:fe_btm008 5:fe_sh004 ");
    EXPECT_EQ(std::string(saved->hairSave), "fe_toufa10");
}

TEST_F(AvatarTest, SlidersShapeFacesAndBones) {
    PartData part;
    part.useBlend = true;
    part.blendName = {"smaller", "bigger"};
    auto role = Build(2, Juno)->GetBelow<CustomRoleController>();
    BodyShaping::ChangeBlendShape(*role, part, 0.25f, 0, false);
    EXPECT_EQ(role->GetBlendShapeValue("smaller"), 50);
    EXPECT_EQ(role->GetBlendShapeValue("bigger"), 0);
    EXPECT_EQ(BodyShaping::GetSlider(part), 0.25f);
}
