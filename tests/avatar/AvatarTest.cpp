// Avatars as rooms and pages get them: from a look, with clothes that the content server delivers.
#include "assets/cache/ResourceUtility.h"
#include "avatar/CustomManager.h"
#include "avatar/PreloadRoleModel.h"
#include "avatar/body/AvatarTool.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CombineMesh.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "avatar/record/UserFaceData.h"
#include "config/account/MainAccountData.h"
#include "engine/AssetUse.h"
#include "engine/animation/Animator.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/files/BundleWriter.h"
#include "engine/files/Content.h"
#include "engine/gfx/Texture.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/templates/Template.h"
#include "media/ShowModelScene.h"
#include "proto/records/UserClothElementData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

using namespace VantaClient;
using engine::SkinnedMeshRenderer;

namespace {

// Builds avatars from looks in JSON and checks what they wear, how they are shaped and how their
// faces move. Build and BuildPlain ask CustomManager for one and wait for its callback. Tests then
// change it through Reload, ChangeBodyClothing, ChangePrefab or BodyShaping, wait again if the
// change needs it, and read the renderers, bones or saved record. Clothes come through cdn_url,
// which some tests point at a slow server of their own. Juno is a look that many tests share, with
// a name that ends in "(Clone)", a hat that doesn't exist and a colour whose w is 0.
constexpr const char* Juno = R"look(
    {"clothSave": [{"id": 2, "strValue": "fe_top006(Clone)"}, {"id": 3, "strValue": "fe_btm008"},
                   {"id": 5, "strValue": "fe_sh004"}, {"id": 9, "strValue": "no_such_hat"}],
     "hairSave": "fe_toufa10",
     "colorSave": [{"id": 1, "color": {"x": 1, "y": 0, "z": 0, "w": 0}}]})look";

class AvatarTest : protected OwnData, public World {
protected:
    // Members and bases go only after this body, so writes that are still under way end while the
    // server and the test's own data exist.
    ~AvatarTest() override { AwaitWrites(); }
    AvatarTest() {
        // Fresh account data for each test, so that an address set by the test before doesn't
        // stay.
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web();
    }
    // It is asked for twice, the second time perhaps after the test.
    void LacksTheHat() { AllowErrors("no_such_hat"); }
    // The callback writes into a local variable, so this must not return before the callback has
    // come.
    Ref<Node> Build(int gender, const std::string& look) {
        Ref<Node> built;
        LacksTheHat();
        CustomManager::Instance()->CreatePlayer(
            "somebody", gender, [&](const Ref<Node>& avatar) { built = avatar; }, look);
        Await([&] { return bool(built); });
        return built;
    }
    // The way without a name, always with gender 2. It allows no errors: a test that passes Juno
    // has to call LacksTheHat itself.
    Ref<CustomRoleController> BuildPlain(const std::string& look) {
        Ref<Node> built;
        CustomManager::Instance()->CreatePlayer(
            2, [&](const Ref<Node>& avatar) { built = avatar; }, look);
        Await([&] { return bool(built); });
        return built->GetBelow<CustomRoleController>();
    }
    // Names the garments and the "default" parts that show where a look has nothing, in the order
    // of the tree and each with a space behind it. Other meshes, such as the head, are left out.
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
    // The "(Clone)" is cut off, and the hat that can't be had leaves no trace.
    EXPECT_EQ(Shown(*avatar), "fe_top006_mesh fe_btm008_mesh fe_sh004_mesh fe_toufa10_mesh ");
    auto role = avatar->GetBelow<CustomRoleController>();
    // The bones have to be the very ones that the role finds by name. A garment on copies of its
    // own would look right at rest and stay behind as soon as the avatar moves.
    for (const auto& renderer : role->ThisNode().GetAllBelow<SkinnedMeshRenderer>())
        for (const auto& bone : renderer->Bones())
            EXPECT_EQ(bone, role->GetBonePos(bone->Name()));
    auto hair = role->Get<CombineSkinMesh>()->GetFace(FaceType::Hair);
    // The look says w = 0 and the hair is opaque all the same.
    EXPECT_EQ(hair->GetBelow<SkinnedMeshRenderer>()->GetMaterial()->GetColour("_BaseColor"),
              Colour(1, 0, 0, 1));
    EXPECT_NEAR(role->GetHeadTopY(), 1.71, 0.1);
}

TEST_F(AvatarTest, BodiesComeBeforeSomebodyNeedsThem) {
    // Asks only for what is loaded already and gives null otherwise, so that asking doesn't load
    // the model itself.
    auto find = [](const std::string& name) {
        return engine::LoadedAssetOf(engine::Model::StaticType(),
                                     *engine::Content::Find("models/avatar/" + name + ".glb"))
            .As<engine::Model>();
    };
    CustomManager::Instance()->PreloadPlayer({});
    EXPECT_FALSE(find("Man")) << "that frame would be long";
    for (const char* name : {"Man", "Man_far1", "Man_far2", "FE_standard", "FE_standard_far1",
                             "FE_standard_far2", "placeholder"}) {
        Await([&] { return bool(find(name)); });
        const std::string file = "models/avatar/" + std::string(name) + ".glb";
        // Reads the same file in one go as the measure for what was read in pieces.
        auto atOnce = *engine::Model::Read(*engine::Content::Read(file), name);
        // Tells a model in short: its meshes with their numbers of points and its textures with
        // their widths. A part that got lost on the way would show here.
        auto shape = [](const Ref<engine::Model>& model) {
            std::string shape;
            for (const auto& mesh : model->Meshes())
                shape += Format("{0}:{1} ", mesh->Name(), mesh->Points().size());
            for (const auto& texture : model->Textures())
                shape += Format("{0}:{1} ", texture->Name(), texture->Width());
            return shape;
        };
        EXPECT_EQ(shape(find(name)), shape(atOnce));
    }
    Run(0.2);
    // No avatar uses the bodies at this moment, so they stay only if the preloading itself holds
    // on to them.
    engine::LetGoOfUnusedAssets(); // as between two rooms
    Run(0.1);
    EXPECT_TRUE(find("Man") && find("FE_standard"));
}

TEST_F(AvatarTest, ClothesAreReadBesideTheFrames) {
    bool isThere = false;
    ResourceUtility::LoadCloth("fe_dr023", [&](const std::string&) { isThere = true; });
    // The callback must not come within the call: the reading would then have held up the caller.
    EXPECT_FALSE(isThere) << "that frame would be long";
    Await([&] { return isThere; });
    EXPECT_TRUE(engine::LoadedAssetOf(engine::Model::StaticType(),
                                      *engine::Content::Find("models/avatar/fe_dr023.glb")));
}

TEST_F(AvatarTest, TheLookThatWasAskedForLastCounts) {
    auto avatar = Build(2, Juno);
    auto role = avatar->GetBelow<CustomRoleController>();
    // This look names something that can't be had, so it is still waiting when the second one is
    // asked for.
    auto first = CustomRoleCreater::Read(R"({"clothSave":[{"id":2,"strValue":"no_such_hat"}]})");
    auto second = CustomRoleCreater::Read(
        R"({"clothSave":[{"id":1,"strValue":"fe_dr023"}],"hairSave":"fe_toufa10"})");
    bool isFirstDone = false, isSecondDone = false;
    AllowErrors("no_such_hat"); // it may come later
    role->creater->Reload(role, first, [&] { isFirstDone = true; }, false);
    role->creater->Reload(role, second, [&] { isSecondDone = true; }, false);
    Await([&] { return isSecondDone; });
    engine::RunFrame(0.02);
    EXPECT_TRUE(isFirstDone); // who asked for the first look doesn't wait for ever
    // The dress takes the place of top and trousers, so no default shows for these. The second
    // look has no shoes, so the default ones do.
    EXPECT_EQ(Shown(*avatar), "defaultXiezi fe_dr023_mesh fe_toufa10_mesh ");
}

TEST_F(AvatarTest, WhatIsStoppedNeverComes) {
    bool came = false;
    AllowErrors("no_such_hat"); // it may come later
    CustomManager::Instance()->CreatePlayer(
        "somebody", 1, [&](const Ref<Node>&) { came = true; }, Juno);
    // Before a single frame has run, so nothing of the avatar can have come yet.
    CustomManager::Instance()->ClearLoadingPlayer("somebody");
    // There is no event to wait for when nothing is to happen, so time has to pass. The capture
    // computes the end once; in the body it would move along with the clock.
    Await([end = Clock::SinceStart() + 0.3] { return Clock::SinceStart() > end; });
    EXPECT_FALSE(came);
}

// The page closes before the avatar has come.
TEST_F(AvatarTest, NobodyStaysForWhoHasGone) {
    LacksTheHat();
    auto page = Create<Node>("page");
    // Bound to the page, so that the manager can tell that the one who asked has gone.
    const CustomManager::Built built(page, [](const Ref<Node>&) {});
    const int before = CustomManager::CreateId;
    CustomManager::Instance()->CreatePlayer(2, built, Juno);
    CustomManager::Instance()->CreatePlayer("somebody", 2, built, Juno);
    DestroyNow(page);
    // Counts the top nodes that have an avatar in them. Hidden ones count too, as one that is left
    // over might not be shown.
    const auto people = [] {
        return std::ranges::count_if(engine::Scene::Current().TopNodes(), [](const auto& node) {
            return bool(node->template GetBelow<CustomRoleController>(Inactive::Include));
        });
    };
    // Both avatars must have been begun. Without this wait nobody would be there yet and the count
    // below would be 0 for the wrong reason.
    Await([&] { return CustomManager::CreateId == before + 2; });
    Await(
        [&, end = Clock::SinceStart() + 5] { return people() == 0 || Clock::SinceStart() > end; });
    EXPECT_EQ(people(), 0);
}

// One more goes in each frame, so that some are half dressed.
TEST_F(AvatarTest, WhoGoesHalfDressedIsForgotten) {
    AllowErrors("no_such");
    // Serves only to be counted: each callback holds a copy, so the count shows how many callbacks
    // are still kept somewhere.
    auto waits = std::make_shared<int>();
    // The callbacks hold references to the elements, so the vector has its full size from the
    // start and must not grow.
    std::vector<Ref<Node>> people(12);
    for (auto& person : people)
        CustomManager::Instance()->CreatePlayer(
            2, [&person, waits](const Ref<Node>& avatar) { person = avatar; },
            R"({"clothSave": [{"id": 2, "strValue": "fe_top006"}, {"id": 9, "strValue": "no_such_hat"}],
                "hairSave": "no_such_hair"})",
            {.clotheffect = false});
    for (auto& person : people) {
        Await([&] { return bool(person); });
        engine::RunFrame(0.02);
        DestroyNow(person);
    }
    // Only the copy of this test is left: nothing keeps a callback for somebody who was destroyed.
    Await([&] { return waits.use_count() == 1; });
}

TEST_F(AvatarTest, SavesWhatItShows) {
    auto role = Build(2, Juno)->GetBelow<CustomRoleController>();
    std::string elements;
    // Lists what would be saved as "slot:name". A garment that is still being waited for is in it
    // too.
    auto worn = [&] {
        std::string clothes;
        for (const auto& cloth : CustomManager::GetAllSaveData(role, elements)->clothSave)
            clothes += Format("{0}:{1} ", cloth->id, std::string(cloth->strValue));
        return clothes;
    };
    Await([&] { return !worn().contains("no_such_hat"); }); // it may still be on its way
    EXPECT_EQ(worn(), "2:fe_top006 3:fe_btm008 5:fe_sh004 ");
    EXPECT_EQ(std::string(CustomManager::GetAllSaveData(role, elements)->hairSave), "fe_toufa10");
}

// Both garments can be had, and the one that was asked for first comes last.
TEST_F(AvatarTest, TheGarmentThatWasAskedForLastIsWorn) {
    auto avatar = Build(2, Juno);
    auto role = avatar->GetBelow<CustomRoleController>();
    auto slow = Create<UserClothElementData>();
    // The garment itself is at hand, but its picture has to be asked for in vain first. That makes
    // it come after the one below.
    slow->model_mapping = "no_such_picture.png";
    bool isSlowDone = false;
    ExpectError("no_such_picture.png");
    auto manager = CustomManager::Instance();
    manager->ChangeBodyClothing(
        role, "fe_dr023", ClothType::Lianyiqun, "", slow,
        [&](const Ref<Node>&) { isSlowDone = true; }, false);
    // Slots differ here: a dress is asked for first and then a top. The dress would cover the top
    // and the trousers if it were put on when it comes.
    manager->ChangeBodyClothing(role, "fe_top022", ClothType::Shangyi, "", {}, {}, false);
    Await([&] { return isSlowDone; });
    engine::RunFrame(0.02);
    // The trousers are still there, so the late dress took nothing off either. The top stands last
    // because it was added last.
    EXPECT_EQ(Shown(*avatar), "fe_btm008_mesh fe_sh004_mesh fe_toufa10_mesh fe_top022_mesh ");
}

// A whole model hides all else that the look has, until something is chosen in its place.
TEST_F(AvatarTest, AWholeModelIsPutOnLast) {
    auto role = Build(2, Juno)->GetBelow<CustomRoleController>();
    auto worn = role->Get<CombineSkinMesh>();
    // The whole model stands first in the list, with another piece behind it that must not take
    // its place.
    auto look = CustomRoleCreater::Read(
        R"({"clothSave": [{"id": 28, "strValue": "zombie_girlA"}, {"id": 50, "strValue": "fe_sh004"}]})");
    bool isDone = false;
    role->creater->Reload(role, look, [&] { isDone = true; }, false);
    Await([&] { return isDone; });
    EXPECT_TRUE(worn->HasClothType(ClothType::SpecialModel));
    // The avatar's own body is switched off as long as the model stands in for it.
    EXPECT_FALSE(role->ThisNode().IsActive());
    CustomManager::Instance()->ChangeBodyClothing(role, "fe_top022", ClothType::Shangyi, "", {}, {},
                                                  false);
    // No waiting in between: the model goes as soon as something else is chosen, not when that
    // arrives.
    EXPECT_FALSE(worn->HasClothType(ClothType::SpecialModel));
    EXPECT_TRUE(role->ThisNode().IsActive());
}

TEST_F(AvatarTest, AGarmentReplacesAWholeModelAlsoWhileOneOfThemIsOnItsWay) {
    auto role = Build(2, Juno)->GetBelow<CustomRoleController>();
    auto worn = role->Get<CombineSkinMesh>();
    auto slow = Create<UserClothElementData>();
    slow->model_mapping = "no_such_picture.png";
    AllowErrors("no_such_p");
    int came = 0;
    // The callback comes for a piece that was overtaken as well, so the number that came tells
    // when both are settled.
    auto ask = [&](const char* model, ClothType slot, const Shared<UserClothElementData>& piece) {
        CustomManager::Instance()->ChangeBodyClothing(
            role, model, slot, "", piece, [&](const Ref<Node>&) { ++came; }, false);
    };
    // First case: the model is still on its way when the garment is chosen. Arriving late, it must
    // not hide the avatar.
    ask("zombie_girlA", ClothType::SpecialModel, slow);
    ask("fe_top022", ClothType::Shangyi, {});
    Await([&] { return came == 2; });
    EXPECT_FALSE(worn->HasClothType(ClothType::SpecialModel));
    EXPECT_TRUE(role->ThisNode().IsActive());

    // Second case: the model is worn and the garment is on its way.
    ask("zombie_girlA", ClothType::SpecialModel, {});
    Await([&] { return came == 3; });
    slow->model_mapping = "no_such_print.png";
    ask("fe_top006", ClothType::Shangyi, slow);
    // Makes sure that the record is read while the garment is still coming. Afterwards the check
    // below would prove less.
    ASSERT_TRUE(worn->IsAwaiting());
    const auto& saved = role->bodyData->clothList;
    EXPECT_FALSE(saved.contains(int(ClothType::SpecialModel)));
    Await([&] { return came == 4; });
}

TEST_F(AvatarTest, HairAndPicturesThatComeLateReplaceNothing) {
    // Packs hair that exists under a name that only the slow server knows.
    engine::BundleWriter writer(
        {.main = "models/avatar/late_hair.glb", .path = "late_hair.prefab"});
    writer.Add("models/avatar/late_hair.glb",
               *engine::Content::Read("models/avatar/fe_toufa27.glb"));
    const std::string hair = *writer.Finish(),
                      picture = *engine::Content::Read("models/avatar/fe_btm008_mask.png");
    TestServer slow([&](const TestServer::Question& question) {
        // Each answer takes 200 ms, so what is at hand overtakes what was asked for before it.
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        return question.path.contains("late_hair") ? TestServer::Ok(hair)
               : question.path.contains("late_skin")
                   ? TestServer::Ok(picture)
                   : "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    });
    MainAccountData::Instance()->cdn_url = slow.Address("");
    auto role = BuildPlain("{}");
    int came = 0;
    // The second pair is there already.
    for (auto [hair, skin] :
         {std::pair("late_hair", "late_skin.png"), {"fe_toufa10", "fe_top023_d2.png"}}) {
        role->ChangePrefab(int(FaceType::Hair), hair, "", [&](const auto&) { ++came; }, false);
        role->ChangeSprite(int(FaceType::Skin), skin, [&](const auto&...) { ++came; }, false);
    }
    Await([&] { return came == 4; });
    // This holds only after the fourth answer: earlier, the late hair would not have had its
    // chance to replace it.
    EXPECT_EQ(role->Get<CombineSkinMesh>()->GetFace(FaceType::Hair)->Name(), "fe_toufa10");
    std::string& kept = role->bodyData->spriteList[int(FaceType::Skin)];
    EXPECT_EQ(kept, "fe_top023_d2.png");

    AllowErrors("no_such_skin");
    // The first of these can be had but is overtaken by the second, and the second doesn't exist.
    // Neither is shown, so the record must keep the skin from before.
    for (const char* skin : {"late_skin_too.png", "no_such_skin.png"})
        role->ChangeSprite(int(FaceType::Skin), skin, [&](const auto&...) { ++came; }, false);
    Await([&] { return came == 6; });
    EXPECT_EQ(kept, "fe_top023_d2.png") << "what shows is saved";
}

TEST_F(AvatarTest, TheMouthItselfTakesTheColourOfLips) {
    auto role = BuildPlain("{}");
    role->ChangeColor(int(FaceType::Mouth), {0, 0, 1, 1});
    // Material 1 of the head is the mouth. Its colour is there at once, while the mask below comes
    // later.
    auto mouth = role->GetBonePos("fe_head")->Get<SkinnedMeshRenderer>()->GetMaterial(1);
    EXPECT_EQ(mouth->GetColour("_Mask1_Bchannel_ColorAmountA"), Colour(0, 0, 1));
    auto mask = [&] { return mouth->GetTexture("_MakeUpMask1_RGB"); };
    // The clear texture stands in until the mask has been read, so having some texture is not
    // enough.
    Await([&] { return mask() && mask() != engine::Texture::Clear(); });
}

TEST_F(AvatarTest, HairLiesBelowAHatAndTheNameAboveIt) {
    // Without a hat the list is empty, the height 0 and the hair unpressed. With one, the height
    // is about 0.29 and the shape has its full weight.
    for (auto [hat, weight] : {std::pair("", 0), {R"({"id": 9, "strValue": "hat001"})", 100}}) {
        auto role = BuildPlain(Format(R"({"hairSave": "toufa017", "clothSave": [{0}]})", hat));
        EXPECT_NEAR(role->Get<CombineSkinMesh>()->HatHeight(), weight ? 0.29f : 0, 0.02f);
        auto hair = role->Get<CombineSkinMesh>()->GetFace(FaceType::Hair);
        // Hidden hair is looked for too, since its weight counts whether or not it shows.
        auto shown = hair->GetBelow<SkinnedMeshRenderer>(Inactive::Include);
        EXPECT_EQ(shown->BlendWeight(shown->GetMesh()->FindBlendShape("MAOZI")), weight);
    }
}

// Otherwise wide cheeks stick out of it.
TEST_F(AvatarTest, HairMakesRoomForWideCheeks) {
    constexpr int Width = 1;
    auto role = BuildPlain(R"({"hairSave": "fe_toufa31"})");
    auto width = [&] {
        auto hair = role->Get<CombineSkinMesh>()->GetFace(FaceType::Hair);
        auto shown = hair->GetBelow<SkinnedMeshRenderer>(Inactive::Include);
        return shown->BlendWeight(shown->GetMesh()->FindBlendShape("LIAN_KUAN"));
    };
    // The hair is worn already when the cheeks get wide, so the slider has to reach it.
    BodyShaping::UpdateBody(*role, ECustomStyple::NieLian, Width, 1, 0, false);
    EXPECT_EQ(width(), 100);
    bool isThere = false;
    // The other order: new hair comes to cheeks that are wide already and has to take the weight
    // over from the face.
    role->ChangePrefab(
        int(FaceType::Hair), "fe_toufa26", "", [&](const Ref<Node>&) { isThere = true; }, false);
    Await([&] { return isThere; });
    EXPECT_EQ(width(), 100);
}

TEST_F(AvatarTest, ALookIsTheSameOnWhoeverPutsItOn) {
    const std::string plain = R"({"hairSave": "fe_toufa10"})";
    // Sets a hat, sizes of body and face, and colours, none of which the plain look mentions.
    // Putting on the plain one therefore has to take each of them back.
    const std::string painted = R"look(
        {"hairSave": "fe_toufa27", "clothSave": [{"id": 9, "strValue": "hat001"}],
         "bodySave": [{"id": 1, "floatValue": 1.05}], "faceSave": [{"id": 1, "floatValue": 0.9}],
         "colorSave": [{"id": 13, "color": {"x": 0, "y": 0, "z": 1, "w": 1}},
                       {"id": 5, "color": {"x": 0, "y": 0, "z": 0, "w": 0}}]})look";
    // Two avatars from the same look. The second is never changed and shows whether they share
    // anything that the first one changes.
    auto role = BuildPlain(plain), other = BuildPlain(plain);
    // Sums an avatar up in a text: its clothes, the red of three materials, the width of the
    // cheeks and the size of the body.
    auto show = [](const Ref<CustomRoleController>& one) {
        std::string colours;
        for (const char* name : {"body", "head", "meimao_L"})
            colours += ToText(one->GetBonePos(name)
                                  ->Get<SkinnedMeshRenderer>()
                                  ->GetMaterial()
                                  ->GetColour("_BaseColor")
                                  .r) +
                       " ";
        return Shown(one->ThisNode()) + colours + ToText(one->GetBlendShapeValue("LIAN_KUAN")) +
               ToText(one->GetBonePos("Bip_01")->LocalScale().x);
    };
    const std::string before = show(role);
    auto wear = [&](const std::string& look) {
        bool isDone = false;
        role->creater->Reload(role, CustomRoleCreater::Read(look), [&] { isDone = true; }, false);
        Await([&] { return isDone; });
        engine::RunFrame(0.02);
        return show(role);
    };
    const std::string after = wear(painted);
    // Colouring a material that both use would show here.
    EXPECT_EQ(show(other), before);
    std::string elements;
    const std::string saved = engine::ToJson(CustomManager::GetAllSaveData(role, elements)).Write();
    // Back to the start, though the plain look says nothing of colours or sizes.
    EXPECT_EQ(wear(plain), before);
    EXPECT_EQ(wear(saved), after);
    // What was saved gives the same picture on a new avatar as on one that has worn other things.
    EXPECT_EQ(show(BuildPlain(saved)), after);
}

TEST_F(AvatarTest, HairThatCannotBeHadChangesNothing) {
    auto role = BuildPlain(R"({"hairSave": "fe_toufa10", "hairExtra": "rot:0,0,0"})");
    AllowErrors("no_such_hair");
    int answers = 0;
    // Neither can be had, and the answer comes all the same, so nobody waits in vain. Hair and its
    // placement are kept together: one without the other would place it wrongly.
    for (const char* hair : {"no_such_hair", "no_such_hair_either"})
        role->ChangePrefab(int(FaceType::Hair), hair, "", [&](const auto&) { ++answers; }, false);
    Await([&] { return answers == 2; });
    EXPECT_EQ(std::string(role->bodyData->hair), "fe_toufa10");
    EXPECT_EQ(std::string(role->bodyData->hairExtra), "rot:0,0,0");
}

TEST_F(AvatarTest, ChangingClothesCostsNoMemory) {
    Ref<Node> avatar;
    CustomManager::Instance()->CreatePlayer(
        "somebody", 2, [&](const Ref<Node>& built) { avatar = built; },
        R"({"hairSave": "fe_toufa10"})", {.combine = true, .clotheffect = false});
    // With combine the avatar is there when the call returns, so there is no wait.
    auto role = avatar->GetBelow<CustomRoleController>();
    auto change = [&](int times) {
        for (int i = 0; i < times; ++i) {
            bool isDone = false;
            // Odd rounds put on the plain look. Both calls below make an even number of rounds, so
            // they end after i = 3 and i = 19 in the same clothes, and their counts can be
            // compared.
            auto look = CustomRoleCreater::Read(i % 2 ? R"({"hairSave": "fe_toufa10"})" : R"look(
                {"hairSave": "fe_toufa27", "clothSave": [{"id": 9, "strValue": "hat001"}],
                 "colorSave": [{"id": 13, "color": {"x": 0, "y": 0, "z": 1, "w": 1}}]})look");
            role->creater->Reload(role, look, [&] { isDone = true; }, false);
            Await([&] { return isDone; });
            engine::RunFrame(0.02);
        }
        return Object::Count();
    };
    // The first four rounds fill whatever is kept for later use. From then on the number of
    // objects must not grow.
    const int before = change(4);
    EXPECT_EQ(change(20), before);
}

TEST_F(AvatarTest, LooksOfOthersNameNoPaths) {
    // A look that comes from others may hold anything. Dropped are names with a path or an address
    // in them, empty entries, the id 77, and a second piece for a slot that has one.
    auto look = CustomRoleCreater::Read(R"look(
        {"clothSave": [{"id": 2, "strValue": "http://elsewhere/top"}, {"id": 3, "strValue": "../x"},
                       null, {"id": 77, "strValue": "what"}, {"id": 5, "strValue": "fe_sh004"},
                       {"id": 5, "strValue": "again"}],
         "bodySave": [null], "spriteSave": [{"id": 4, "strValue": "..\\eye.png"}], "hairSave": "/etc/hair"})look");
    ASSERT_EQ(look->clothSave.size(), 1u);
    // Of the two pieces with id 5 the first is kept.
    EXPECT_EQ(std::string(look->clothSave[0]->strValue), "fe_sh004");
    EXPECT_TRUE(look->spriteSave.empty() && look->bodySave.empty());
    EXPECT_EQ(std::string(look->hairSave), "");
    // About ten million characters, 10 << 20: such a text gives no look at all, instead of a
    // shortened one.
    EXPECT_FALSE(CustomRoleCreater::Read(R"({"hairSave": ")" + std::string(10 << 20, 'x') + "\"}"));
}

// In a room: a placeholder at once, then the person, also when they change clothes meanwhile. Far away they
// are one mesh beside their clothes.
TEST_F(AvatarTest, SomebodyStandsThereBeforeTheClothesCome) {
    Ref<Node> avatar;
    AllowErrors("no_such_hat"); // it may come later
    CustomManager::Instance()->CreatePlayer("somebody", 2,
                                            [&](const Ref<Node>& built) { avatar = built; }, Juno,
                                            {.combine = true, .clotheffect = false});
    // No wait before this: with combine the avatar has to be there at once, even if its clothes
    // are not.
    ASSERT_TRUE(avatar);
    auto placeholder = avatar->GetBelow<PreloadRoleModel>();
    auto role = avatar->GetBelow<CustomRoleController>();
    // A node can be active and still not be seen, so its parent and its renderer are asked too.
    // The name must exist below the avatar.
    auto isSeen = [&](const char* name) {
        auto node = avatar->FindDeep(name);
        return node->IsActive() && node->Parent()->IsActive() &&
               node->Get<SkinnedMeshRenderer>()->IsEnabled();
    };
    EXPECT_TRUE(isSeen("figure"));
    EXPECT_FALSE(isSeen("body") || isSeen("defaultShangyi"));
    // While Juno's clothes are still being fetched. The placeholder has to go when this look is
    // done, whatever became of the first one.
    role->creater->Reload(role, CustomRoleCreater::Read(R"({"hairSave": "fe_toufa10"})"), {},
                          false);
    Await([end = Clock::SinceStart() + 0.3] { return Clock::SinceStart() > end; });
    EXPECT_FALSE(placeholder->isWearing || avatar->FindDeep("figure"));
    EXPECT_TRUE(isSeen("body") && isSeen("defaultShangyi"));
    auto levels = role->Get<engine::DetailLevels>();
    // Near, middle and far. In the last one the single mesh for the body stands at the end, behind
    // the clothes.
    ASSERT_EQ(levels->levels.size(), 3u);
    auto far = levels->levels[2]->renderers.back();
    // The far mesh has its own material, so the skin colour has to be carried over or people would
    // change colour as they walk away.
    EXPECT_EQ(far->GetMaterial(0)->GetColour("_BaseColor"),
              role->GetBonePos("body")->Get<SkinnedMeshRenderer>()->GetMaterial()->GetColour(
                  "_BaseColor"));
}

TEST_F(AvatarTest, SlidersShapeFacesAndBones) {
    PartData part;
    part.useBlend = true;
    // With two names one slider serves both: below the middle it moves the first, above it the
    // second.
    part.blendName = {"smaller", "bigger"};
    auto role = Build(2, Juno)->GetBelow<CustomRoleController>();
    BodyShaping::ChangeBlendShape(*role, part, 0.25f, 0, false);
    // The slider is 0.25 below the middle of 0.5, which is half of the way to its end, so
    // "smaller" gets 50.
    EXPECT_EQ(role->GetBlendShapeValue("smaller"), 50);
    EXPECT_EQ(role->GetBlendShapeValue("bigger"), 0);
    EXPECT_EQ(BodyShaping::GetSlider(part), 0.25f);

    // A made-up part with four shapes, under a number that the text of the shop's face below
    // refers to.
    auto mouth = role->bodyData->faceList[999] = Create<PartData>();
    mouth->useBlend = true;
    mouth->blendName = {"up", "down", "left", "right"};
    auto face = Create<UserFaceData>(); // as the shop has it
    // The part's number, then a share for each of its shapes in their order: 0.25 becomes a weight
    // of 25 and 0.5 one of 50.
    face->face_blendshape = "999:0,0.25,0,0.5";
    role->ChangeFace(FaceType::Mouth, face, {}, {});
    for (auto [shape, weight] : {std::pair("up", 0), {"down", 25}, {"left", 0}, {"right", 50}})
        EXPECT_EQ(role->GetBlendShapeValue(shape), weight) << shape;
}

TEST_F(AvatarTest, HandsKeepTheirSizeWhateverTheArmsDo) {
    enum { UpperArms = 6, Forearms = 7, Hands = 8 };
    auto role = BuildPlain("");
    auto hand = role->GetBonePos("Hand_L");
    // The size in the world, in which the sizes of the bones above the hand are contained. The
    // hand's own scale would not show what the arm does to it.
    const float rest = hand->Scale().x;
    // Upper arms and forearms take turns, so that each is changed while the other is away from its
    // usual size too.
    for (auto [part, slider] : {std::pair(UpperArms, 1.f),
                                {Forearms, 0.5f},
                                {UpperArms, 0.5f},
                                {Forearms, 0.f},
                                {UpperArms, 0.2f}}) {
        BodyShaping::UpdateBody(*role, ECustomStyple::Body, part, slider, 0, false);
        EXPECT_NEAR(hand->Scale().x, rest, 0.001f) << part << " at " << slider;
    }
    // The hand's own slider still works, and it counts from the size at rest, although both arms
    // are still changed.
    BodyShaping::UpdateBody(*role, ECustomStyple::Body, Hands, 1, 0, false);
    EXPECT_NEAR(hand->Scale().x, 1.2f * rest, 0.001f);
}

TEST_F(AvatarTest, HeadsAndLimbsKeepTheirSizeWhateverTheTrunkDoes) {
    enum { Chest = 3, Waist = 4, Hips = 5 };
    auto role = BuildPlain("");
    for (int part : {Chest, Waist, Hips})
        for (float slider : {0.f, 1.f, 0.5f}) {
            BodyShaping::UpdateBody(*role, ECustomStyple::Body, part, slider, 0, false);
            for (const char* bone : {"Head", "UpperArm_L", "Hand_R", "Foot_L"}) {
                const Vector3 size = role->GetBonePos(bone)->Scale();
                // A turned bone can pass a stretch on to another axis, so one side alone could
                // hide it.
                for (float side : {size.x, size.y, size.z}) // arms hang on turned bones
                    EXPECT_NEAR(side, 1, 0.05f) << bone << ": " << part << " at " << slider;
            }
        }
}

TEST_F(AvatarTest, ShouldersGetWider) {
    constexpr int Shoulders = 44;
    auto role = BuildPlain("");
    auto width = [&](float slider) {
        BodyShaping::UpdateBody(*role, ECustomStyple::Body, Shoulders, slider, 0, false);
        // Between the joints of the upper arms in the world, as the shoulders themselves only turn
        // or shift what hangs on them.
        return Vector3::Distance(role->GetBonePos("UpperArm_L")->Position(),
                                 role->GetBonePos("UpperArm_R")->Position());
    };
    const float narrow = width(0), usual = width(0.5f);
    EXPECT_LT(narrow, usual);
    EXPECT_LT(usual, width(1));
}

TEST_F(AvatarTest, WhoHasMadeAFaceBlinksAgain) {
    auto avatar = Build(2, Juno);
    auto role = avatar->GetBelow<CustomRoleController>();
    auto isBlinking = [&] {
        float most = 0;
        // Twenty frames of 0.02 make 0.4 seconds. The highest weight counts, because a lid is shut
        // for only a moment of that.
        for (int i = 0; i < 20; ++i) {
            engine::RunFrame(0.02);
            for (const auto& renderer : role->FaceMeshes())
                if (int eye = renderer->GetMesh()->FindBlendShape("YOUYANKAIHE"); eye >= 0)
                    most = std::max(most, renderer->BlendWeight(eye));
        }
        return most > 50;
    };
    // The record, not the face: an expression moves shapes for a while and must not get into what
    // is saved.
    auto look = [&] { return engine::ToJson(CustomManager::ToSave(*role->bodyData)).Write(); };
    const std::string before = look();
    // Two kinds of text: a course over time for one shape, and a part of the face with its share.
    // Blinking has to come back after both.
    for (const char* face : {"wink?0?ZUOYANKAIHE:0,-1;0.1,100;0.3,-1", "1:0.3"}) {
        ExpressionManager::Instance()->PlayExpression(avatar, "wink", face, false);
        Await([&] {
            return role->Get<engine::ClipPlayer>()->IsPlaying(ExpressionManager::Blinking);
        });
        EXPECT_TRUE(isBlinking()) << face;
        EXPECT_EQ(look(), before) << "it would be saved";
    }
}

TEST_F(AvatarTest, ALaughAfterAFrownDoesntEndInTheFrown) {
    auto avatar = Build(2, Juno);
    auto role = avatar->GetBelow<CustomRoleController>();
    auto player = role->Get<engine::ClipPlayer>();
    auto face = [&] {
        std::string weights;
        for (const auto& renderer : role->FaceMeshes())
            for (const char* shape : {"YOUYANKAIHE", "LIAN_KUAN"})
                if (int at = renderer->GetMesh()->FindBlendShape(shape); at >= 0)
                    weights += ToText(renderer->BlendWeight(at)) + " ";
        return weights;
    };
    // Blinking moves one of the two shapes, so it must be still while the face is remembered.
    player->Stop();
    const std::string before = face();
    auto make = [&](const char* name, const char* shape) {
        ExpressionManager::Instance()->PlayExpression(
            avatar, name, Format("{0}?0?{1}:0,-1;0.1,90;0.9,90;1,-1", name, shape), false);
        engine::RunFrame(0.2);
        EXPECT_NE(face(), before) << name;
    };
    make("frown", "LIAN_KUAN");
    // Begins while the frown is still at 90. That must not be taken for the face at rest, to which
    // the laugh goes back.
    make("laugh", "YOUYANKAIHE");
    // Past the last time in the text, which is 1.
    Run(1.1);
    EXPECT_TRUE(player->IsPlaying(ExpressionManager::Blinking));
    player->Stop();
    EXPECT_EQ(face(), before);
    make("frown", "LIAN_KUAN");
    // Breaks the frown off in the middle, another way on which its weight could be left behind.
    ExpressionManager::Instance()->Blink(avatar); // as happens when they change clothes
    player->Stop();
    EXPECT_EQ(face(), before);
}

// A page in front hides somebody on a stage in the middle of a smile.
TEST_F(AvatarTest, NoExpressionStaysBecauseItsFaceWasHidden) {
    auto avatar = Build(2, Juno);
    auto role = avatar->GetBelow<CustomRoleController>();
    auto player = role->Get<engine::ClipPlayer>();
    auto smile = [&] {
        float most = 0;
        for (const auto& renderer : role->FaceMeshes())
            if (int at = renderer->GetMesh()->FindBlendShape("WEIXIAO"); at >= 0)
                most = std::max(most, renderer->BlendWeight(at));
        return most;
    };
    // Once the avatar is only hidden and shown, once its expression is broken off while it is
    // hidden.
    for (bool changes : {false, true}) {
        ExpressionManager::Instance()->PlayExpression(
            avatar, "smile", "smile?0?WEIXIAO:0,-1;0.2,100;1,100;1.2,-1", false);
        Run(0.5);
        EXPECT_EQ(smile(), 100);
        avatar->SetActive(false);
        if (changes)
            ExpressionManager::Instance()->Blink(avatar); // as happens when they change clothes
        avatar->SetActive(true);
        Run(0.5);
        // Half a second had passed before it was hidden, and half a second passes now, so an
        // unbroken smile is at time 1 and still at 100. Broken off, it must be gone.
        EXPECT_EQ(smile(), changes ? 0 : 100);
        // Leads beyond 1.2, the end of the smile.
        Run(1);
        EXPECT_EQ(smile(), 0);
        EXPECT_TRUE(player->IsPlaying(ExpressionManager::Blinking));
    }
}

TEST_F(AvatarTest, WhoSleepsHasClosedEyesAlsoWhenTheyAreShownAgain) {
    auto avatar = Build(2, Juno);
    auto role = avatar->GetBelow<CustomRoleController>();
    auto closed = [&] { // how far the eyes are shut, at least, in half a second
        // A single long frame instead of many short ones. The least over the meshes is taken, so
        // one mesh with open eyes is enough to be noticed.
        engine::RunFrame(0.5);
        float least = 100;
        for (const auto& renderer : role->FaceMeshes())
            if (int eye = renderer->GetMesh()->FindBlendShape("YOUYANKAIHE"); eye >= 0)
                least = std::min(least, renderer->BlendWeight(eye));
        return least;
    };
    EXPECT_LT(closed(), 50);
    ExpressionManager::Instance()->CloseEyes(avatar);
    EXPECT_EQ(closed(), 100);
    // Hiding may stop what is playing, and showing must not begin the blinking in its place.
    avatar->SetActive(false);
    avatar->SetActive(true);
    EXPECT_EQ(closed(), 100);
    ExpressionManager::Instance()->Blink(avatar);
    EXPECT_LT(closed(), 50);
}

// Two garments come very slowly. Who wears them is shown without them, a look that is saved meanwhile has them all the
// same, and one that comes after all is put on.
TEST_F(AvatarTest, NobodyWaitsLongForTheirClothes) {
    engine::BundleWriter writer({.main = "models/avatar/late_top.glb", .path = "late_top.prefab"});
    writer.Add("models/avatar/late_top.glb", *engine::Content::Read("models/avatar/fe_top022.glb"));
    const std::string top = *writer.Finish();
    // Read by the server while the test sets it, hence atomic. It stands before the server and so
    // outlives it.
    std::atomic<bool> isOpen = false;
    TestServer slow([&](const TestServer::Question& question) {
        // Holds back each answer until the test opens the gate.
        while (!isOpen)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return question.path.contains("late_top")
                   ? TestServer::Ok(top)
                   : "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    });
    MainAccountData::Instance()->cdn_url = slow.Address("");
    Ref<Node> avatar;
    CustomManager::Instance()->CreatePlayer(
        2, [&](const Ref<Node>& built) { avatar = built; },
        R"({"clothSave": [{"id": 2, "strValue": "late_top"}, {"id": 3, "strValue": "fe_btm008"},
                          {"id": 9, "strValue": "no_such_hat"}], "hairSave": "late_hair"})");
    Await([&] { return bool(avatar); }, 10);
    // The trousers are at hand and are worn. The top, the hair and the shoes show their defaults.
    EXPECT_EQ(Shown(*avatar), "defaultShangyi defaultToufa defaultXiezi fe_btm008_mesh ");
    auto role = avatar->GetBelow<CustomRoleController>(Inactive::Include);
    // Gathers hair and clothes in a set, so that the names come sorted and their order in the
    // record doesn't matter.
    auto saved = [&] {
        std::string elements;
        auto look = CustomManager::GetAllSaveData(role, elements);
        std::set<std::string> names{look->hairSave};
        for (const auto& cloth : look->clothSave)
            names.insert(cloth->strValue);
        return engine::Join({names.begin(), names.end()}, " ");
    };
    // All that was asked for, also what doesn't exist: as long as no answer has come, leaving it
    // out would lose it from the look.
    EXPECT_EQ(saved(), "fe_btm008 late_hair late_top no_such_hat");

    AllowErrors("no_such_hat");
    AllowErrors("late_hair");
    isOpen = true;
    // The text begins with a space because the hair's name is now empty: it sorts first and is
    // joined to the others. The hat has gone from the list as well.
    Await([&] { return saved() == " fe_btm008 late_top"; });
    // The bundle was packed from this garment, so the mesh keeps its name although the look calls
    // it "late_top".
    Await([&] { return Shown(*avatar).contains("fe_top022_mesh"); });
    EXPECT_FALSE(Shown(*avatar).contains("defaultShangyi"));
}

TEST_F(AvatarTest, FeetStayOnTheGround) {
    auto role = BuildPlain(R"({"hairSave": "fe_toufa10"})");
    auto toe = role->GetBonePos("Toe_0_L");
    const float height = toe->Position().y;
    // The ground for the feet is the parent, not 0. Placing them by the height in the world would
    // pull them down by 2.
    role->ThisNode().Parent()->SetPosition({0, 2, 0}); // changed in the middle of a jump
    bool isDone = false;
    role->creater->Reload(
        role, CustomRoleCreater::Read(R"({"bodySave": [{"id": 1, "floatValue": 1.5}]})"),
        [&] { isDone = true; }, false);
    Await([&] { return isDone; });
    EXPECT_NEAR(toe->Position().y, 2 + height, 0.01);
    // The other tests have a head at about 1.7, so without growing it would be at about 3.7 here.
    EXPECT_GT(role->GetHeadTopY(), 4);
}

TEST_F(AvatarTest, LampsForPeopleReachAllOfThem) {
    auto avatar = Build(2, Juno);
    // A lamp that lights one layer would miss a garment that was left in another.
    for (const auto& renderer : avatar->GetAllBelow<engine::Renderer>())
        if (renderer->ThisNode().Name() != "contact shadow")
            EXPECT_EQ(renderer->ThisNode().Layer(), engine::Layers::Number("player"))
                << renderer->ThisNode().Name();
}

TEST_F(AvatarTest, FiguresWithoutAWardrobeWearClothesToo) {
    auto figure = engine::BuildTemplate("Charactor/FE_standard");
    auto garment = [](const char* model) {
        auto piece = Create<UserClothElementData>();
        piece->model_prefab = piece->model_name = model;
        return piece;
    };
    AllowErrors("no_such_hat"); // it may come later
    // The piece that can't be had stands in the middle, so it must not keep the one behind it from
    // being put on.
    CombineMesh::WearCloth(figure,
                           {garment("fe_top022"), garment("no_such_hat"), garment("fe_btm005")});
    Await([&] { return figure->FindDeep("fe_btm005_mesh") && figure->FindDeep("fe_top022_mesh"); });
    auto top = figure->FindDeep("fe_top022_mesh")->Get<SkinnedMeshRenderer>();
    for (const auto& bone : top->Bones())
        EXPECT_EQ(bone, figure->FindDeep(bone->Name()));

    auto other = engine::BuildTemplate("Charactor/Man");
    auto part = other->FindDeep("defaultShangyi");
    // Takes the mesh over from the first figure, but hangs it on the bones of the second. With the
    // old bones it would move along with the wrong one.
    AvatarTool::ChangeAvatar(other, part, "fe_top022_mesh", figure);
    EXPECT_EQ(part->Get<SkinnedMeshRenderer>()->GetMesh(), top->GetMesh());
    for (const auto& bone : part->Get<SkinnedMeshRenderer>()->Bones())
        EXPECT_EQ(bone, other->FindDeep(bone->Name()));
}

TEST_F(AvatarTest, EyesStayInTheFaceAndLookAheadAgain) {
    LacksTheHat();
    auto role = BuildPlain(Juno);
    auto eye = role->Get<engine::Animator>()->Bone(engine::HumanBone::LeftEye);
    // Remembers the rotation at rest once, in the capture, and then measures how far the eye has
    // turned from it.
    auto turned = [eye, ahead = eye->LocalRotation()] {
        return Quaternion::Angle(ahead, eye->LocalRotation());
    };
    auto somebody = Create<Node>("somebody");
    // At the height of the head and straight to its side, much further round than an eye can turn.
    // So the limit is what gets tried.
    somebody->SetPosition(role->GetBonePos("Head")->Position() + role->ThisNode().Right() * 3);
    role->Get<RoleHeadLookAt>()->SetTarget(somebody);
    Run(2);
    EXPECT_GT(turned(), 5);
    EXPECT_LT(turned(), 26) << "beyond that they are inside the head";
    role->Get<RoleHeadLookAt>()->SetTarget(nullptr);
    Run(1);
    // Without a target the eyes go back to where they were at the start, not just somewhere near
    // the middle.
    EXPECT_LT(turned(), 0.1f);
}

// Who shapes a face has it before them: right on the screen is the avatar's left.
TEST_F(AvatarTest, PupilsFollowTheFinger) {
    LacksTheHat();
    auto role = BuildPlain(Juno);
    auto eye = role->ThisNode().FindDeep("eye_l")->Get<SkinnedMeshRenderer>();
    const auto& points = eye->GetMesh()->Points();
    const auto& uvs = eye->GetMesh()->Uvs();
    const engine::Box size = eye->GetMesh()->Bounds();
    // The sign tells whether a picture coordinate rises or falls along an axis of the eye. Points
    // on both sides of the centre add to it in the same sense, so the test needn't know how the
    // picture lies on the mesh.
    auto grows = [&](float Vector2::* uv, float Vector3::* way) { // along the eye
        float sum = 0;
        for (std::size_t i = 0; i < points.size(); ++i)
            sum += (uvs[i].*uv - 0.5f) * (points[i].*way - size.Centre().*way);
        return sum;
    };
    constexpr int WhereTheyLook = 9;
    for (Vector2 finger : {Vector2(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
        BodyShaping::UpdateBody(*role, ECustomStyple::NieLian, WhereTheyLook, finger.x, finger.y,
                                false);
        // Against the picture's way.
        const Vector2 offset = eye->GetMaterial()->TextureOffset("_BaseMap");
        // For a finger at (1, 0) the product must be below 0. For (-1, 0), and when the finger
        // moves only up or down, it must not be.
        EXPECT_EQ(-offset.x * grows(&Vector2::x, &Vector3::x) < 0, finger.x > 0);
        EXPECT_EQ(-offset.y * grows(&Vector2::y, &Vector3::y) > 0, finger.y > 0);
    }
}

// Where a mesh of the face is now, seen from the front.
static std::vector<Vector3> Shaped(const SkinnedMeshRenderer& renderer) {
    // A copy, because the mesh keeps its points at rest and other renderers may use it.
    std::vector<Vector3> points = renderer.GetMesh()->Points();
    const auto& shapes = renderer.GetMesh()->BlendShapes();
    // A shape lists only the points that it moves, with their moves beside them. Shapes add up: at
    // a weight of 50 a point goes half of its move. Bones are not taken into account.
    for (std::size_t shape = 0; shape < shapes.size(); ++shape)
        if (const float weight = renderer.BlendWeight(int(shape)) / 100)
            for (std::size_t i = 0; i < shapes[shape].points.size(); ++i)
                points[shapes[shape].points[i]] += shapes[shape].moves[i] * weight;
    return points;
}

static bool IsBehind(Vector3 point, const SkinnedMeshRenderer& cover,
                     const std::vector<Vector3>& at) {
    for (int part = 0; part < cover.GetMesh()->SubMeshCount(); ++part) {
        const auto& corners = cover.GetMesh()->Triangles(part);
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            // From here on all is relative to the corner a, so the height of the plane below needs
            // no further term.
            const Vector3 a = at[corners[i]], b = at[corners[i + 1]] - a,
                          c = at[corners[i + 2]] - a, p = point - a;
            // Shares of the way to b and c, seen along z. Dividing by the signed area makes both
            // senses of turning work. A triangle seen edge-on has an area of 0, which gives
            // infinity or no number, and the comparison below then fails.
            const float whole = b.x * c.y - b.y * c.x, toB = (p.x * c.y - p.y * c.x) / whole,
                        toC = (b.x * p.y - b.y * p.x) / whole;
            // Inside the triangle and deeper than it at that spot. With a = (0, 0, 1), b and c one
            // step along x and y, and the point (0.25, 0.25, 0.5), both shares are 0.25 and -0.5 <
            // 0, so it is behind.
            if (toB >= 0 && toC >= 0 && toB + toC <= 1 && p.z < b.z * toB + c.z * toC)
                return true;
        }
    }
    return false;
}

TEST_F(AvatarTest, EyesShutHoweverTheyAreShaped) {
    enum { Size = 3, Distance = 4, PlaceAndTilt = 8 };
    for (int gender : {1, 2}) {
        auto role = Build(gender, "{}")->GetBelow<CustomRoleController>();
        auto part = [&](const char* name) {
            return role->ThisNode().FindDeep(name)->Get<SkinnedMeshRenderer>();
        };
        // Set once for each person: the sliders below must leave the lids shut.
        for (const char* lid : {"ZUOYANKAIHE", "YOUYANKAIHE"})
            role->SetBlendShape(lid, 100, true);
        // Three sizes, two distances and five places make 30 faces for each gender.
        for (float size : {0.f, 0.5f, 1.f})
            for (float distance : {0.f, 1.f})
                for (Vector2 place : {Vector2(1, 0), {-1, 0}, {0, 1}, {0, -1}, {0, 0}}) {
                    auto shape = [&](int id, Vector2 value) {
                        BodyShaping::UpdateBody(*role, ECustomStyple::NieLian, id, value.x, value.y,
                                                false);
                    };
                    // All three are set each time, so nothing of the face before is left.
                    shape(Size, {size, 0});
                    shape(Distance, {distance, 0});
                    shape(PlaceAndTilt, place);
                    // The shaped head is computed once here and used for the points of both eyes.
                    const auto lids = Shaped(*part("fe_head"));
                    int seen = 0;
                    for (const char* eye : {"eye_l", "eye_r"})
                        for (Vector3 point : Shaped(*part(eye)))
                            seen += !IsBehind(point, *part("fe_head"), lids);
                    // One point of an eye in front of the lids is enough to fail.
                    EXPECT_EQ(seen, 0) << gender << ": " << size << " " << distance << " "
                                       << place.x << " " << place.y;
                }
    }
}

// The eyes are so near that they are easily pulled along.
TEST_F(AvatarTest, BrowsMoveAlone) {
    LacksTheHat();
    auto role = BuildPlain(Juno);
    for (const char* way : {"MEIWEI_SHANG", "MEIWEI_XIA", "MEIJU_ZHAI", "MEIJU_KUAN"}) {
        std::string moved;
        for (const auto& part : role->ThisNode().GetAllBelow<SkinnedMeshRenderer>())
            if (part->GetMesh()->FindBlendShape(way) >= 0)
                moved += part->ThisNode().Name() + " ";
        EXPECT_EQ(moved, "meimao_L meimao_R ") << way;
    }
}

TEST_F(AvatarTest, NoFloorHidesLegsInAPhoto) {
    auto stage = ShowModelScene::showmodelscene();
    Await([&] { return bool(stage->showrole); });
    const auto floor = stage->ThisNode().Find("defuatbg");
    // Where the feet are and how large the figure is: below the usual height, far below and
    // enlarged, and at 0 but small.
    for (auto [feet, size] : {std::pair{-1.5f, 1.f}, {-4.f, 2.5f}, {0.f, 0.5f}}) {
        stage->showrole->SetLocalPosition({0, feet, 0});
        stage->showrole->SetLocalScale(Vector3::One * size);
        // The stage moves its floor while frames run, so the heights can be compared only
        // afterwards.
        Run(0.1);
        EXPECT_LE(floor->Position().y, stage->showrole->Position().y + 0.001f) << feet;
    }
    stage->CloseModel();
}
