/*
 * Checks that the models in the content folder fit together by name: the nodes that clips move and
 * the bones that garments hang on have to be found in the bodies. File names have to differ as
 * well, and a person with its animator has to stand, idle and walk. All loads the models of one
 * folder for the first of these checks.
 */
#include "engine/animation/Animator.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/files/Files.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "tests/World.h"

#include <set>

using namespace engine;

namespace {

class ModelsTest : public World {
protected:
    // Takes the .glb files right in this folder and cuts their four last characters to get the
    // asset's name. A model that doesn't load is reported and left out, so callers get no empty
    // ones.
    static std::vector<Ref<Model>> All(const std::string& folder) {
        std::vector<Ref<Model>> models;
        for (const std::string& file : Files::List(Files::ContentFolder() + "/models/" + folder)) {
            if (!file.ends_with(".glb"))
                continue;
            auto model =
                FindAsset<Model>("models/" + folder + "/" + file.substr(0, file.size() - 4));
            EXPECT_TRUE(model) << model.error();
            if (model)
                models.push_back(*model);
        }
        EXPECT_FALSE(models.empty()) << folder;
        return models;
    }
};

TEST_F(ModelsTest, EveryClipAndGarmentFitsBothBodies) {
    auto clips = All("clips"), parts = All("avatar");
    auto horse = (*FindAsset<Model>("models/props/horse_body"))->Build();
    for (const char* name : {"Man", "FE_standard"}) {
        auto body = (*FindAsset<Model>(std::string("models/avatar/") + name))->Build();
        for (const auto& model : clips)
            for (const auto& clip : model->Clips())
                for (const auto& curve : clip->curves) {
                    // The ball is held and isn't part of a body, so its curves need no node there.
                    // Clips whose names start with horse_ are checked against the horse, whichever
                    // body has its turn.
                    bool isHeld = curve->node == "basketball";
                    const auto& mover = clip->name.starts_with("horse_") ? horse : body;
                    EXPECT_TRUE(isHeld || mover->Find(curve->node))
                        << clip->name << " moves " << curve->node;
                }
        for (const auto& model : parts) {
            auto part = model->Build();
            // A garment brings bones of its own, and each has to have its namesake somewhere in
            // the body.
            for (const auto& skin : part->GetAllBelow<SkinnedMeshRenderer>())
                for (const auto& bone : skin->Bones())
                    EXPECT_TRUE(body->FindDeep(bone->Name()))
                        << model->Name() << " " << bone->Name();
            DestroyNow(part);
        }
    }
}

// Servers are asked for things and for moves by their names alone.
TEST_F(ModelsTest, NoTwoHaveTheSameName) {
    // Folders are cut off and case is ignored: "a/Chair.glb" and "b/chair.glb" clash, and insert
    // reports the second.
    std::set<std::string> names;
    for (const std::string& file : Files::Walk(Files::ContentFolder() + "/models"))
        if (file.ends_with(".glb"))
            EXPECT_TRUE(names.insert(ToLower(file.substr(file.rfind('/') + 1))).second) << file;
}

TEST_F(ModelsTest, PeopleStandOnTheGroundAndHaveAllBones) {
    auto body = (*FindAsset<Model>("models/avatar/Man"))->Build();
    auto animator = body->Add<Animator>();
    auto graph = FindAsset<AnimatorGraph>("person");
    auto bones = FindAsset<Skeleton>("person-bones");
    ASSERT_TRUE(graph && bones);
    animator->SetGraph(*graph);
    animator->SetBones(*bones);
    // Gives the graph time to start; the clip and bones read below are those of a person at rest.
    Run(0.5);
    EXPECT_EQ(animator->Now().clip->name, "idle");
    EXPECT_EQ(animator->GetFigure().All().size(), (*bones)->bones.size());
    // The foot's bone may be between 0.05 and 0.15 above the ground.
    EXPECT_NEAR(animator->Bone(HumanBone::LeftFoot)->Position().y, 0.1f, 0.05f);
    EXPECT_LT(animator->Bone(HumanBone::LeftHand)->Position().x, -0.1f);
    animator->Play("walk");
    // Taken right after Play and compared 0.2 seconds later. The foot may have gone forwards or
    // back, hence the absolute value.
    float before = animator->Bone(HumanBone::LeftFoot)->Position().z;
    Run(0.2);
    EXPECT_GT(std::abs(animator->Bone(HumanBone::LeftFoot)->Position().z - before), 0.05f);
}

} // namespace
