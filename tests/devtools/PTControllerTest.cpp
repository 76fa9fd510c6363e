/*
 * Feeds PTController with made-up traffic and checks the reports it writes, then the panel that
 * shows the same numbers. Requests and downloads are kept apart, and downloads are kept both for
 * the running scene and overall. `auto_` chooses which kind of download is reported. It is static
 * and the controller is shared, so each test sets `auto_` back to Null at its end.
 */
#include "assets/cache/PTController.h"

#include "config/GameDefine.h"
#include "devtools/ResDataShow.h"
#include "devtools/StatisticsTest.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "proto/records/RoomData.h"
#include "scene/LightSceneController.h"
#include "tests/ui/UiRoots.h"

using engine::Files;

namespace {

struct PTControllerTest : public UiRoots {
    // The text of the only file whose name starts with `start`; the file is deleted.
    static std::string Take(const std::string& start) {
        std::string folder = GameDefine::SetDataPath();
        for (const std::string& name : Files::Walk(folder))
            if (name.starts_with(start + "_" + GameDefine::version + "_")) {
                std::string text = Files::Read(folder + name).value_or("");
                // The file is removed so that a later call can't find it again, and so that the
                // test can check that nothing else was written.
                EXPECT_TRUE(Files::RemoveFile(folder + name));
                return text;
            }
        return "none";
    }
};

} // namespace

TEST_F(PTControllerTest, WritesWhatWentOverTheNetwork) {
    auto traffic = PTController::Instance();
    // Sizes go in as bytes and come out divided by 1024: 512 becomes 0.5 and 2048 becomes 2. The
    // lines don't keep the order of recording, as the second request is written first.
    traffic->Netstatistics("user/login", 512, 0.5f);
    traffic->Netstatistics("room/roomList", 2048, 1);
    traffic->ExportNetstatistics();
    EXPECT_EQ(Take("Netstatistics"), "{\"protocol\":\"room/roomList\",\"size\":2,\"time\":1}\n"
                                     "{\"protocol\":\"user/login\",\"size\":0.5,\"time\":0.5}\n");

    PTController::auto_ = statisticsType::Texture;
    traffic->StartScenestatistics();
    traffic->DownLoadstatistics("icon/rose.png", 10, 1, statisticsType::Texture);
    // This is recorded as well, but neither report may name it while `auto_` asks for textures.
    traffic->DownLoadstatistics("prefab/sofa", 10, 1, statisticsType::AB);
    traffic->EndScenestatistics("");
    EXPECT_EQ(Take("no_scenename"), "icon/rose.png\n");
    // The end of a scene's statistics doesn't empty the overall list: the rose is still in it.
    traffic->ExportDownLoadstatistics();
    EXPECT_EQ(Take("DownRes"), "icon/rose.png\n");

    traffic->EndScenestatistics(""); // ignored: none runs
    traffic->StartScenestatistics();
    // Statistics that were started but saw no download end with an error and without a file.
    ExpectError("no statistics");
    traffic->EndScenestatistics("");
    EXPECT_TRUE(Files::Walk(data.Path()).empty());

    auto room = Create<RoomData>(); // users may name their rooms like this
    // Each slash becomes an underscore, so "../../Mia's/room" gives ".._.._Mia's_room": a plain
    // file name that can't lead to another folder.
    room->room_name = "../../Mia's/room";
    LightSceneController::GetInstance()->roomData = room;
    auto panel = Create<Node>("panel");
    for (const char* button : {"s", "e"})
        Create<Node>(button, panel);
    auto buttons = panel->Add<StatisticsTest>();
    PTController::auto_ = statisticsType::Texture;
    buttons->s();
    traffic->DownLoadstatistics("icon/rose.png", 10, 1, statisticsType::Texture);
    buttons->e();
    EXPECT_EQ(Take(".._.._Mia's_room"), "icon/rose.png\n");
    PTController::auto_ = statisticsType::Null;
}

TEST_F(PTControllerTest, APanelShowsTheDownloads) {

    // Opening it twice must do no harm: one tap on Close is enough in the end.
    ResDataShow::Open();
    ResDataShow::Open();
    const std::string panel = "UGUI/UILayerSys/ResDataShow/", info = panel + "infoobj/";
    auto count = [&](const char* kind) {
        std::string text = At(info + "Kinds/" + kind + "/Label")->Get<engine::Label>()->Text();
        // The size is what follows the last blank. Without a blank, rfind gives npos, and npos + 1
        // is 0, so the whole text is returned.
        return text.substr(text.rfind(' ') + 1);
    };
    auto traffic = PTController::Instance();
    traffic->DownLoadstatistics("prefab/sofa", 1 << 20, 1, statisticsType::AB);
    // 524,387 bytes are just over 0.5M. With the 1,048,576 of the sofa that makes 1,572,963, or
    // 1.5M; the 99 odd bytes vanish in rounding.
    traffic->DownLoadstatistics("icon/rose.png", (1 << 19) + 99, 1, statisticsType::Texture);
    Run(0.04);
    auto sign = At(panel + "resBtn");
    Tap(sign);
    Run(0.04);
    EXPECT_EQ(count("All"), "1.5M");
    EXPECT_EQ(count("Pictures"), "0.5M");
    // Pictures is tapped last, so the list holds the rose alone and not the sofa.
    for (const char* kind : {"All", "Pictures"}) {
        Tap(At(info + "Kinds/" + kind));
        Run(0.04);
    }
    auto list = At(info + "List")->Get<engine::ListView>();
    EXPECT_EQ(list->Rows().size(), 1u);

    // A file as a download would leave it. ClearRes has to delete it and also set the counts and
    // the list back, with no frame in between.
    ASSERT_TRUE(Files::Write(GameDefine::SetDataPath() + "abload/prefab/sofa", "a sofa"));
    Tap(At(info + "Foot/ClearRes"));
    EXPECT_TRUE(Files::Walk(GameDefine::SetDataPath()).empty());
    EXPECT_EQ(count("All"), "0M");
    EXPECT_TRUE(list->Rows().empty());
    Tap(At(info + "Head/Close"));
    Run(0.04);
    EXPECT_FALSE(sign->IsActive());
    PTController::auto_ = statisticsType::Null;
}
