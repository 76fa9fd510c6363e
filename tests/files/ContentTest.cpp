/*
 * Checks where content is read from and what a bundle must be like to be opened. Sources are added
 * before or after the installed content and asked in that order, until one has the name. A bundle
 * is made in memory by BundleWriter, opened from its bytes and then either added to Content or
 * read directly. Content's sources are shared by the whole process, so what a test adds stays
 * until it is removed.
 */
#include "engine/files/Content.h"

#include "engine/files/BundleWriter.h"
#include "tests/TemporaryFolder.h"
#include "tests/World.h"

using namespace engine;

namespace {

// Opens what was just written, so the files go through the same checks as those of any other
// bundle.
std::shared_ptr<const Bundle> BundleOf(std::map<std::string, std::string> files) {
    BundleWriter writer;
    for (const auto& [name, bytes] : files)
        writer.Add(name, bytes);
    auto bundle = Bundle::Open(*writer.Finish());
    EXPECT_TRUE(bundle) << bundle.error();
    return *bundle;
}

TEST_F(World, ContentComesFromWhoeverHasItFirst) {
    TemporaryFolder folder;
    (void)Files::Write(folder / "test/both.txt", "update");
    auto update = std::make_shared<FolderSource>(folder.Path());
    auto bundle =
        BundleOf({{"test/both.txt", "bundle"}, {"test/own.txt", "own"}, {"theme/theme.yaml", "?"}});

    EXPECT_FALSE(Content::Read("test/both.txt"));
    // The edition is compared for a difference only: it tells that the sources have changed, not
    // how.
    int edition = Content::Edition();
    Content::Add(bundle, Content::Place::AfterInstalled);
    EXPECT_NE(Content::Edition(), edition);
    EXPECT_EQ(Content::Read("test/both.txt"), "bundle");
    // The bundle's own theme is a single "?", so more than 100 bytes can only be the installed
    // one, which is asked first.
    EXPECT_GT(Content::Read("theme/theme.yaml")->size(), 100u) << "a bundle hides nothing";
    Content::Add(update, Content::Place::BeforeInstalled);
    EXPECT_EQ(Content::Read("test/both.txt"), "update");
    EXPECT_EQ(Content::Read("test/own.txt"), "own");
    EXPECT_TRUE(Content::Has("test/"));
    // Names are gathered from all sources, and one that both the folder and the bundle have is
    // listed once.
    EXPECT_EQ(Content::Names("test/"), (std::vector<std::string>{"test/both.txt", "test/own.txt"}));
    {
        // Puts the bundle before even the update, but just until the end of this block.
        Content::Prefer itself(bundle);
        EXPECT_EQ(Content::Read("test/both.txt"), "bundle");
    }
    Content::Remove(update);
    EXPECT_EQ(Content::Read("test/both.txt"), "bundle");
    Content::Remove(bundle);
    EXPECT_FALSE(Content::Has("test/"));

    // An edit in the folder shows at once, and no name leads out of it.
    Content::Add(update, Content::Place::BeforeInstalled);
    (void)Files::Write(folder / "test/both.txt", "edited");
    EXPECT_EQ(Content::Read("test/both.txt"), "edited");
    // Absolute names, steps upwards and backslashes all give nothing, and so does an empty name.
    for (const char* name :
         {"", "/etc/passwd", "../README.md", "test/../../README.md", "test\\..\\x"})
        EXPECT_FALSE(Content::Read(name)) << name;
}

TEST_F(World, BundlesAreTheSameWheneverTheyAreWritten) {
    // The same files are added in the opposite order below. The bytes must still be equal, so the
    // order of adding can't show in the bundle.
    BundleWriter first({.main = "models/bus.yaml", .path = "assets/bus.prefab", .needs = {"road"}});
    first.Add("pictures/b.png", std::string(5000, 'b'));
    first.Add("models/bus.yaml", std::string(5000, 'a'));
    std::string bytes = *first.Finish();
    BundleWriter second(
        {.main = "models/bus.yaml", .path = "assets/bus.prefab", .needs = {"road"}});
    second.Add("models/bus.yaml", std::string(5000, 'a'));
    second.Add("pictures/b.png", std::string(5000, 'b'));
    EXPECT_EQ(*second.Finish(), bytes);
    // The 5000 bytes of the .png are kept as they are, while the 5000 equal letters of the .yaml
    // shrink to almost nothing. Packing both would stay below 5000, storing both would pass 10000.
    EXPECT_GT(bytes.size(), 5000u) << "pictures are stored";
    EXPECT_LT(bytes.size(), 7000u) << "the rest is packed";

    auto bundle = Bundle::Open(bytes);
    ASSERT_TRUE(bundle) << bundle.error();
    EXPECT_EQ((*bundle)->Info().main, "models/bus.yaml");
    EXPECT_EQ((*bundle)->Info().path, "assets/bus.prefab");
    EXPECT_EQ((*bundle)->Info().needs, std::vector<std::string>{"road"});
    EXPECT_EQ((*bundle)->Names(""),
              (std::vector<std::string>{"models/bus.yaml", "pictures/b.png"}));
    EXPECT_EQ((*Bundle::Open(bytes))->Identity(), (*bundle)->Identity());
}

TEST_F(World, BadBundlesAreRefused) {
    BundleWriter writer;
    writer.Add("pictures/a.png", std::string(5000, 'a'));
    std::string good = *writer.Finish();
    EXPECT_FALSE(Bundle::Open(good.substr(0, good.size() / 2))) << "cut short";
    EXPECT_FALSE(Bundle::Open("no archive"));

    std::string changed = good;
    // The picture is stored unpacked, so its letters can be found in the archive. 100 further on
    // is still well within the 5000, so the damage hits the content and not the archive's own
    // entries.
    changed[changed.find("aaaaa") + 100] = 'b';
    auto bundle = Bundle::Open(changed);
    // Opening doesn't look at the contents; a changed byte is noticed when its file is read.
    ASSERT_TRUE(bundle);
    EXPECT_FALSE((*bundle)->Read("pictures/a.png")) << "another byte than was packed";

    BundleWriter outside;
    // The writer takes such a name without complaint, so it is the reader that has to refuse it.
    outside.Add("../../evil.yaml", "x");
    EXPECT_FALSE(Bundle::Open(*outside.Finish()));
    ZipWriter plain;
    plain.AddFile("models/a.yaml", "x");
    EXPECT_FALSE(Bundle::Open(*plain.FinishBytes())) << "it doesn't say what it is";
}

} // namespace
