/*
 * Checks how a package of bundles is brought up to date on disk and over the network without ever
 * leaving a mixture of two versions. An update compares the installed package with a server's
 * version text, takes each missing bundle and then completes the package with its lists. The first
 * tests drive these steps by hand and stage interruptions between them; the later ones run the
 * whole update against a local server that changes, falls silent or fails. Nearly all judge the
 * outcome by opening the package afresh and reading the same three small files.
 */
#include "assets/update/PackageUpdate.h"

#include "assets/update/Updater.h"
#include "engine/data/Checksum.h"
#include "engine/files/BundleWriter.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

using engine::Content;
using engine::Files;

namespace {

using Texts = std::map<std::string, std::string>;

// What a server would have.
struct Served {
    // Builds the version text, the file list and the bundles of one server state. After the head
    // "today|1|false", each bundle has a line of name, size and checksum, taken from the finished
    // bytes so that they agree. The list has entries such as
    // "<Assets/HotUpdateResources/test/b.txt|b.ab>".
    explicit Served(int version, const std::map<std::string, Texts>& bundles) {
        versions = Format("today|{0}|false\n", version);
        for (const auto& [name, files] : bundles) {
            engine::BundleWriter writer;
            for (const auto& [file, text] : files) {
                writer.Add(file, text);
                list += Format("<Assets/HotUpdateResources/{0}|{1}>\n", file, name);
            }
            bytes[name] = *writer.Finish();
            versions +=
                Format("{0}|{1}|{2}\r\n", name, bytes[name].size(), engine::Checksum(bytes[name]));
        }
    }
    std::map<std::string, std::string> Lists() const {
        return {{"FileLogs.txt", list}, {"DependLogs.txt", ""}, {"GroupLogs.txt", ""}};
    }
    std::string versions, list;
    Texts bytes;
};

class PackageTest : protected OwnData, public World {
protected:
    // The files of the package as the client would read them now.
    static std::string Seen() {
        // Every call opens the package anew, so it shows what is on disk and not what an earlier
        // object remembers. A missing file gives "-" and an unreadable one "!": "2-2" means a and
        // c from the next version and no b.
        auto source = PackageFolder("Main").Open(true);
        std::string all;
        for (const char* name : {"test/a.txt", "test/b.txt", "test/c.txt"})
            all += source && source->Has(name) ? source->Read(name).value_or("!") : "-";
        return all;
    }
    // Goes through a whole update in the order it needs: compare, take every bundle that is due,
    // then complete with the same difference.
    static void Update(const Served& served) {
        PackageFolder folder("Main");
        auto difference = folder.Compare(served.versions, true);
        for (const auto& bundle : difference.toDownload)
            ASSERT_TRUE(folder.Take(bundle, served.bytes.at(bundle.name)));
        ASSERT_TRUE(folder.Complete(difference, served.Lists(), served.versions));
    }

    // The package is taken by value so that the routine keeps it alive across its waits, while
    // isOver must outlive the routine. It becomes true when both steps have ended, whether they
    // succeeded or not; isDone tells success.
    static Routine Bring(Shared<PackageUpdate> package, bool& isOver) {
        co_await package->Check(true);
        co_await package->Download();
        isOver = true;
    }

    const Served old{1, {{"test\\a.ab", {{"test/a.txt", "1"}}}, {"b.ab", {{"test/b.txt", "1"}}}}};
    // Against the old version this one changes a, adds c and no longer has b, so an update must
    // replace, add and remove.
    const Served next{2, {{"test\\a.ab", {{"test/a.txt", "2"}}}, {"c.ab", {{"test/c.txt", "2"}}}}};
};

} // namespace

TEST_F(PackageTest, AnUpdateCutOffAnywhereLeavesTheOldPackageOrTheNew) {
    // The work on files stops after each step in turn, as if the power had gone.
    Update(old);
    ASSERT_EQ(Seen(), "11-");
    PackageFolder folder("Main");
    auto difference = folder.Compare(next.versions, true);
    ASSERT_EQ(difference.toDownload.size(), 2u);
    ASSERT_TRUE(
        folder.Take(difference.toDownload[0], next.bytes.at(difference.toDownload[0].name)));
    // A bundle that was taken stays out of sight until the package is completed.
    EXPECT_EQ(Seen(), "11-");
    difference = folder.Compare(next.versions, true);
    ASSERT_EQ(difference.toDownload.size(), 1u) << "what has come isn't asked for again";
    // Bytes that don't fit the version text are refused, and the bundle can still be taken
    // afterwards.
    EXPECT_FALSE(folder.Take(difference.toDownload[0], "damaged"));
    ASSERT_TRUE(
        folder.Take(difference.toDownload[0], next.bytes.at(difference.toDownload[0].name)));
    EXPECT_EQ(Seen(), "11-");

    // Before the new version is written, its lists may be there already.
    std::string incoming = data / "Main.incoming/", place = data / "Main/";
    (void)Files::Write(incoming + "FileLogs.txt", next.list);
    (void)Files::Write(incoming + "kept.txt", engine::Join(difference.kept, "\n"));
    EXPECT_EQ(Seen(), "11-");
    // From then on the new package is complete, however far the moving got.
    for (const char* file : {"VersionLogs.txt", "test/a.ab", "FileLogs.txt"}) {
        // Opening finishes the move and so changes the folder. Each round therefore works on a
        // state saved here and put back at its end.
        TemporaryFolder copy;
        // The incoming version text is what decides: once it is there, opening the package must go
        // forward to the new version. The installed one is removed next, before anything is moved.
        std::filesystem::copy(data.Path(), copy.Path(), std::filesystem::copy_options::recursive);
        (void)Files::Write(incoming + "VersionLogs.txt", next.versions);
        (void)Files::RemoveFile(place + "VersionLogs.txt");
        // The first round moves nothing and stops right after the old version text was removed;
        // the other two stop after one further file has been moved.
        if (std::string(file) != "VersionLogs.txt")
            (void)Files::Move(incoming + file, place + file);
        EXPECT_EQ(Seen(), "2-2") << file;
        // Opening has carried out the rest of the move, so nothing is left waiting.
        EXPECT_FALSE(Files::Exists(data / "Main.incoming"));
        (void)Files::RemoveFolder(data / "Main");
        // The copy was made before the version text was written, so the old package counts again.
        std::filesystem::copy(copy.Path(), data.Path(),
                              std::filesystem::copy_options::recursive |
                                  std::filesystem::copy_options::overwrite_existing);
    }
    EXPECT_EQ(Seen(), "11-");
    Update(next);
    EXPECT_EQ(Seen(), "2-2");
    EXPECT_TRUE(folder.Compare(next.versions, true).isNone);
    EXPECT_FALSE(Files::Exists(place + "b.ab")) << "nobody needs it any more";
}

// If only its lists were replaced, they would name bundles that nobody has fetched.
TEST_F(PackageTest, APackageThatIsReplacedMeanwhileComesWhole) {
    std::atomic<const Served*> served = &old;
    std::atomic<int> fetched = 0;
    TestServer server([&](const TestServer::Question& question) {
        const Served& now = *served;
        const std::string name = question.path.substr(std::string("/Main/").size());
        auto lists = now.Lists();
        if (name == "VersionLogs.txt")
            return TestServer::Ok(now.versions);
        if (auto list = lists.find(name); list != lists.end())
            return TestServer::Ok(list->second);
        // The second bundle completes the old set, and from the next request on everything comes
        // from the new version. This answer still uses the state read at the top, so its bytes fit
        // the old version text.
        if (++fetched == 2) // the old bundles have come
            served = &next;
        // Bundle names have backslashes in the version text but slashes in the address, so
        // "test/a.ab" is looked up as "test\a.ab".
        return TestServer::Ok(now.bytes.at(engine::Replace(name, "/", "\\")));
    });
    auto update = Create<PackageUpdate>("Main", server.Address("/"));
    bool isOver = false;
    Create<Node>("updater")->Add<Behaviour>()->StartRoutine(Bring(update, isOver));
    Await([&] { return isOver; });
    // The old bundles were fetched in full, yet the update has to notice the change and fetch the
    // new ones as well.
    EXPECT_EQ(Seen(), "2-2");
}

// The old connection may be gone without a word, as when the phone changes its network.
TEST_F(PackageTest, WhatFallsSilentIsAskedForAgain) {
    std::atomic<int> asked = 0;
    TestServer server([&](const TestServer::Question& question) {
        const std::string name = question.path.substr(std::string("/Main/").size());
        if (name == "VersionLogs.txt")
            return TestServer::Ok(old.versions);
        if (name.ends_with(".txt"))
            return TestServer::Ok(old.Lists().at(name));
        // Only the first request for a bundle gets this empty answer. Both files can be seen at
        // the end only if that bundle is asked for again.
        return ++asked == 1 ? "" : TestServer::Ok(old.bytes.at(engine::Replace(name, "/", "\\")));
    });
    auto update = Create<PackageUpdate>("Main", server.Address("/"));
    const double start = Clock::SinceStart();
    bool isOver = false;
    Create<Node>("updater")->Add<Behaviour>()->StartRoutine(Bring(update, isOver));
    Await([&] { return isOver; }, 10);
    EXPECT_LT(Clock::SinceStart() - start, 60); // at tenfold speed, also on a busy machine
    EXPECT_EQ(Seen(), "11-");
}

TEST_F(PackageTest, ABriefOutageEndsNoUpdate) {
    std::mutex mutex;
    std::set<std::string> asked;
    // The return type is written out because one branch returns a string literal and the others a
    // std::string, from which none could be deduced.
    TestServer server([&](const TestServer::Question& question) -> std::string {
        const std::string name = question.path.substr(std::string("/Main/").size());
        std::scoped_lock lock(mutex);
        // insert() reports true only for a name not seen before, so each list and each bundle
        // fails once and then succeeds. The version text is exempt.
        const bool isFirst = asked.insert(name).second;
        if (name == "VersionLogs.txt")
            return TestServer::Ok(old.versions);
        if (isFirst)
            return "HTTP/1.1 503 Service Unavailable\r\ncontent-length: 0\r\n\r\n";
        return TestServer::Ok(name.ends_with(".txt")
                                  ? old.Lists().at(name)
                                  : old.bytes.at(engine::Replace(name, "/", "\\")));
    });
    auto update = Create<PackageUpdate>("Main", server.Address("/"));
    bool isOver = false;
    Create<Node>("updater")->Add<Behaviour>()->StartRoutine(Bring(update, isOver));
    Await([&] { return isOver; }, 10);
    EXPECT_TRUE(update->isDone);
    EXPECT_EQ(Seen(), "11-");
}

TEST_F(PackageTest, NothingComesThatAFullPhoneCantKeep) {
    std::atomic<int> fetched = 0;
    TestServer server([&](const TestServer::Question& question) {
        // Counts requests for anything but text files, which here means bundles.
        fetched += !question.path.ends_with(".txt");
        return TestServer::Ok(old.versions);
    });
    Files::SetDataFolder("/proc"); // where there is never room
    ExpectError("no room");
    auto update = Create<PackageUpdate>("Main", server.Address("/"));
    bool isOver = false;
    Create<Node>("updater")->Add<Behaviour>()->StartRoutine(Bring(update, isOver));
    Await([&] { return isOver; }, 10);
    // The routine ended, but the update didn't succeed, and no bundle was requested for want of
    // room.
    EXPECT_FALSE(update->isDone);
    EXPECT_EQ(fetched, 0);
    // The data folder is shared state, so it is put back before the fixture is torn down.
    Files::SetDataFolder(data.Path());
}

TEST_F(PackageTest, DamagedBundlesArePassedOverAndComeAgain) {
    Update(old);
    // The bundle is cut to its first 50 bytes. Only its own file disappears from the package; b
    // can still be read.
    std::string path = data / "Main/test/a.ab";
    (void)Files::Write(path, Files::Read(path)->substr(0, 50));
    ExpectError("is passed over");
    EXPECT_EQ(Seen(), "-1-");
    auto difference = PackageFolder("Main").Compare(old.versions, false);
    ASSERT_EQ(difference.toDownload.size(), 1u);
    EXPECT_EQ(difference.toDownload[0].name, "test\\a.ab");
    // A page of HTML in place of the file list makes completing fail, and the installed version
    // text stays as it was.
    EXPECT_FALSE(PackageFolder("Main").Complete(difference, {{"FileLogs.txt", "<html>"}}, "new"));
    EXPECT_EQ(Files::Read(data / "Main/VersionLogs.txt"), old.versions);
}

TEST_F(PackageTest, TheFirstGroupHasAllFilesOfItsKind) {
    Served served(1, {{"test.ab", {{"test/a.txt", "list"}, {"test/b.txt", "list"}}},
                      {"group.ab", {{"test/a.txt", "group"}}},
                      {"late.ab", {{"test/a.txt", "late"}, {"test/b.txt", "late"}}}});
    PackageFolder folder("Main");
    auto difference = folder.Compare(served.versions, true);
    for (const auto& bundle : difference.toDownload)
        ASSERT_TRUE(folder.Take(bundle, served.bytes.at(bundle.name)));
    auto lists = served.Lists();
    // test/a.txt fits both lines and follows the first, which gives "group" from group.ab.
    // test/b.txt fits only the second, which gives "late", although test.ab has a file of that
    // name too.
    lists["GroupLogs.txt"] = "<test/a|group.ab|test.ab>\n<HotUpdateResources/test/|late.ab>\n";
    ASSERT_TRUE(folder.Complete(difference, lists, served.versions));
    EXPECT_EQ(Seen(), "grouplate-");
}

TEST_F(PackageTest, WithoutAServerTheYoungerCopyIsUsed) {
    Update(old); // a server may go back to an older one
    EXPECT_TRUE(PackageFolder("Main").Open(false));
    (void)Files::Write(data / "Main/base.txt", "1"); // the client was installed anew since
    // The package is no longer used once the client's base is newer, and the same version text now
    // counts as a difference, so it has to be completed again.
    EXPECT_FALSE(PackageFolder("Main").Open(false));
    EXPECT_FALSE(PackageFolder("Main").Compare(old.versions, true).isNone);
    // The largest signed 32-bit number is still a valid version and is younger than the base.
    Update(Served(2'147'483'647, {{"b.ab", {{"test/b.txt", "young"}}}}));
    auto source = PackageFolder("Main").Open(false);
    ASSERT_TRUE(source);
    EXPECT_EQ(source->Read("test/b.txt"), "young");
}

TEST_F(PackageTest, NamesOfServersStayInThePackage) {
    // Refused are names that lead out of the folder, absolute paths, names the package uses for
    // its own files, lines with a field missing, and sizes that are negative or no number. One bad
    // line spoils the whole text.
    for (const char* line :
         {"../evil.ab|1|1", "a\\..\\..\\evil.ab|1|1", "/etc/evil|1|1", "VersionLogs.txt|1|1",
          "kept.txt|1|1", "a.ab|1", "a.ab|-1|1", "a.ab|x|1"})
        EXPECT_FALSE(PackageVersion::Parse("today|1|false\n" + std::string(line))) << line;
    for (const char* head : {"", "today", "today|x|false", "<html>"})
        EXPECT_FALSE(PackageVersion::Parse(head)) << head;
    // Blank lines and both kinds of line end are accepted, and a checksum may fill all 32 bits.
    EXPECT_TRUE(PackageVersion::Parse("today|1|false\r\n\r\na.ab|1|4294967295\r\n\n"));
    // The name becomes a folder, so it must be a single part of a path.
    for (const char* name : {"", "..", "a/b"})
        EXPECT_THROW(PackageFolder{name}, Error) << name;
}

// Units change at 1024, not 1000: 1023 is still bytes, and 1536 / 1024 gives 1.50KB.
TEST(Updater, SizesReadWell) {
    EXPECT_EQ(Updater::SizeText(1023), "1023.00B");
    EXPECT_EQ(Updater::SizeText(1536), "1.50KB");
    EXPECT_EQ(Updater::SizeText(1048576), "1.00MB");
    EXPECT_EQ(engine::Checksum("123456789"), 0x0376E6E7u);
}
