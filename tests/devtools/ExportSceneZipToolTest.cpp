/*
 * Lets ExportSceneZipTool pack a scene from a server on this machine and looks into the archive.
 * The fixture writes two models for the server to hand out, signs a guest in, and points the
 * addresses and the token that the tool uses at that server. `Export` starts the tool, waits for
 * its last callback and lists the folder of results, which the test compares after a good export,
 * a repeated one and two that fail.
 */
#include "devtools/packing/ExportSceneZipTool.h"

#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/tables/rows/PackageRows.h"
#include "engine/data/Zip.h"
#include "net/http/PROTOCOLS.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/models/GltfText.h"
#include "tour/Guest.h"

namespace {

class ExportSceneZipToolTest : protected OwnData, public World {
protected:
    // The members below are complete before this body runs, so the server already listens and the
    // guest has a token.
    ExportSceneZipToolTest() {
        *PROTOCOLS::URL = server.Api();
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
        MainAccountData::Instance()->token = ann->token;
        tool = Create<Node>("tool")->Add<ExportSceneZipTool>();
    }

    // The names of what lies in the folder of all scenes then.
    std::vector<std::string> Export(const std::string& sceneId, const std::string& packageId) {
        auto row = [&](const char* type) {
            auto package = Create<CFG_Vantor_Google_Package>();
            package->package_type = type;
            package->package_id = packageId;
            return package;
        };
        std::string story;
        // Of the two rows just the one of type "1" is exported: the count told below is 1, and
        // "other" never turns up.
        tool->StartDownloadScene(
            {{sceneId, row("1")}, {"other", row("2")}},
            [&](int index, int count, const std::string& id) {
                story += Format("{0}/{1} {2} ", index, count, id);
            },
            [&] { story += "done"; });
        // The callbacks write to `story`, which lives in this function, so it must not return
        // before the last of them. "done" comes after a failure as well, or the failing cases
        // below would wait in vain.
        Await([&] { return story.ends_with("done"); });
        EXPECT_EQ(story, "0/1 " + sceneId + " done");
        return engine::Files::List(folder);
    }

    // Of all that stands in the room this server has only the sofa, and the leg that it needs.
    std::string Content() {
        EXPECT_TRUE(engine::Files::Write(data / "content/models/sofa.yaml",
                                         "/Leg: {PlacedModel.model: models/leg}\n"));
        EXPECT_TRUE(engine::Files::Write(data / "content/models/leg.glb", GltfText().Binary()));
        return data / "content";
    }

    // The order counts: `Content` writes the files before the server starts, and the guest needs
    // the running server. `Content` may be called this early because it uses nothing but `data`,
    // which belongs to a base.
    LocalServer server{{"--keep", data / "server", "--content", Content()}};
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
    Ref<ExportSceneZipTool> tool;
    std::string folder = GameDefine::SetDataPath() + "sceneZip";
};

} // namespace

TEST_F(ExportSceneZipToolTest, AnArchiveHoldsAllThatASceneNeeds) {
    Json room = ann->Ask("room/roomData/", {{"room_id", "cloudtop-cafe"}});
    std::string scene = room["room_data"]["scene_id"].AsText();
    auto names = Export(scene, "cafe");
    ASSERT_EQ(names.size(), 3u); // the archive, the file that its name is made from, and the folder
    auto archive = engine::ZipReader::OpenFile(folder + "/" + names[0]);
    ASSERT_TRUE(archive) << archive.error();
    std::string entries;
    for (const auto& entry : archive->Entries())
        entries += entry.name + " ";
    // The leg is in the archive because the sofa's yaml names it. Each model has its manifest
    // beside it, and names that end with a slash are folders.
    EXPECT_EQ(entries, "cafe/ cafe/prefab/ cafe/prefab/leg cafe/prefab/leg.manifest "
                       "cafe/prefab/sofa cafe/prefab/sofa.manifest ");
    // The archive's name comes from its content, so packing the same again gives the same name and
    // no second archive.
    EXPECT_EQ(Export(scene, "cafe"), names) << "nothing has changed";

    ExpectError("leads out of its folder");
    // The folder is empty although an archive was there a moment ago: an export clears what the
    // last one left, even if it then fails.
    EXPECT_TRUE(Export(scene, "../cafe").empty());
    // This one failure is logged twice, so both lines are announced.
    ExpectError("No such scene");
    ExpectError("there is no scene nowhere");
    EXPECT_TRUE(Export("nowhere", "cafe").empty());
}
