// The moves of the animation maker: each is what avatars do in rooms, key by key.
#include "animaker/stage/AniManager.h"
#include "animaker/stage/AniRoByTime.h"
#include "engine/files/Files.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClipPlayer.h"
#include "tests/World.h"

using engine::Files;
using engine::Model;

namespace {

// Plays each move twice, as a clip on one body and through AniManager on another, and compares
// where the bones are at the same times. Both bodies come from the same model, so a bone is
// matched by its name.
class MakerMovesTest : public World {
protected:
    // The model hangs below a plain node. The ClipPlayer goes on the model, Child(0), while
    // AniManager goes on the node above it.
    static Ref<Node> Body() {
        auto avatar = Create<Node>("Mia");
        (*engine::FindAsset<Model>("models/avatar/FE_standard"))->Build()->SetParent(avatar);
        return avatar;
    }
};

TEST_F(MakerMovesTest, TheyAreWhatAvatarsDoInRooms) {
    const std::string folder = Files::ContentFolder() + "/json/moves/";
    auto played = Body(), posed = Body();
    auto player = played->Child(0)->Add<engine::ClipPlayer>();
    auto manager = posed->Add<AniManager>();
    manager->SetFun();
    ASSERT_GE(Files::List(folder).size(), 40u);
    for (const std::string& file : Files::List(folder)) {
        auto move = AniPicMgrTool::ReadMove(Files::Read(folder + file).value(), 2);
        ASSERT_TRUE(move) << file << ": " << move.error();
        // A fresh AniPicMgr for each move, so that nothing of the move before stays in it.
        manager->aniPicMgr = Create<AniPicMgr>();
        manager->Data(*move, "");
        const std::string name = file.substr(0, file.find('.'));
        auto clip = (*engine::FindAsset<Model>("models/clips/" + name))->Clips()[0];
        // Frames count from 0 at 60 a second, so 61 of them last one second.
        EXPECT_NEAR(float(manager->aniPicMgr->GetAllTime() - 1) / 60, clip->length, 0.04f) << name;
        player->AddClip(clip);
        // Tries every seventh frame, with both bodies set to the same one.
        for (int time = 0; time < manager->aniPicMgr->GetAllTime(); time += 7) {
            player->Show(clip->name, float(time) / 60);
            manager->nowtime = time;
            manager->BonePlay();
            for (const auto& mark : manager->bonePicTarget) {
                // The outer node is no bone of the model.
                if (mark.bone == posed)
                    continue;
                const Ref<Node> bone = played->FindDeep(mark.bone->Name());
                ASSERT_LT(Vector3::Distance(mark.bone->Position(), bone->Position()), 0.02f)
                    << name << " at " << time << ": " << bone->Name();
            }
        }
    }
}

} // namespace
