// Music boxes at the local server: what plays when songs end, can't be played or go away, and when two boxes want to.
#include "app/Guest.h"
#include "editor/BuildObjectType.h"
#include "editor/records/ItemData.h"
#include "home/musicbox/MusicBoxObject.h"
#include "scene/document/ElementData.h"
#include "server/calls/SharedCall.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"

using Mox_HL::MusicBoxObject;

namespace {

class MusicBoxTest : public NetworkTest {
protected:
    MusicBoxTest() {
        *PROTOCOLS::URL = local.Api();
        MainAccountData::Instance()->token = Create<Guest>(local.Api(), "Anna")->token;
        *MainAccountData::guide_home = false;
    }
    Ref<MusicBoxObject> Box() {
        auto data = Create<ItemData>();
        data->scene_id = "home";
        data->elementData = Create<ElementData>();
        data->elementData->element_category = "123";
        auto node = Create<Node>("box");
        BuildObjectType::CheckObjType(node, data, false)->Init(data);
        auto box = node->Get<MusicBoxObject>();
        Await([&] { return !box->Songs().empty(); });
        return box;
    }
    void Ask(const char* path, SharedCall::Form form) {
        bool isDone = false;
        SharedCall::Ask(path, form, Callback<Json>([&](const Json&) { isDone = true; }), {});
        Await([&] { return isDone; });
    }

    LocalServer local;
};

} // namespace

TEST_F(MusicBoxTest, SongsThatCantBePlayedAreSkipped) {
    Ask(PROTOCOLS::sceneMusicAdd,
        {{"scene_id", "home"},
         {"music", R"([{"music_url": "http://127.0.0.1:1/lost.mp3", "music_name": "Lost"}])"}});
    auto box = Box();
    int last = int(box->Songs().size()) - 1;
    box->Play(last);
    Await([&] { return !box->isplaying(); }); // it stays there
    EXPECT_EQ(box->playindex, last);
    box->listloop = true;
    box->Play(last);
    Await([&] { return box->isplaying() && box->playindex == 0; });
    box->OnClickLeftPage();
    EXPECT_EQ(box->playindex, last);

    for (int i = 0; i < last; ++i)
        Ask(PROTOCOLS::sceneMusicDelete,
            {{"scene_id", "home"}, {"music_id", box->Songs()[std::size_t(i)]->music_id}});
    box->InitMusicDatas();
    Await([&] { return box->Songs().size() == 1; });
    box->Play(0);
    Await([&] { return !box->isplaying(); }); // not round and round
}

TEST_F(MusicBoxTest, OnlyTheLastBoxIsHeard) {
    auto first = Box(), second = Box();
    EXPECT_TRUE(first->isplaying()) << "it begins by itself";
    EXPECT_FALSE(second->isplaying());
    second->Play(1);
    EXPECT_FALSE(first->isplaying()) << "its key would show that it plays";
    first->Stop();
    EXPECT_TRUE(second->isplaying());
    Destroy(&second->ThisNode());
    Run(0.04);
    EXPECT_FALSE(YoutuBeController::GetInstance()->IsPlaying());
}
