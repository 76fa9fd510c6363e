/*
 * Checks the download controller from the request to the place where the result ends up: widgets,
 * memory and the files on the device. Most tests point cdn_url at a server of their own, start
 * downloads through Hub() and wait with Await for the callbacks. Counters in the servers show how
 * many requests were shared, tried again or spared. Since the servers answer from other threads,
 * what they share with a test is atomic or guarded by a mutex. The Await calls that take a speed
 * hurry through the pauses that the client makes between its tries.
 */
#include "assets/download/DownLoadController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/cache/ResourceUtility.h"
#include "assets/download/Downloader.h"
#include "assets/download/Fetch.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/files/BundleWriter.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/ui/Screen.h"
#include "tests/web/TestServer.h"
#include "ui/widgets/PictureLoader.h"

using engine::Files;

namespace {

const std::string missing = "HTTP/1.1 404 Not Found\r\ncontent-length: 0\r\n\r\n";
const std::string broken = "HTTP/1.1 500 Internal Server Error\r\ncontent-length: 0\r\n\r\n";

// The length is given because the bytes contain zeros. Without it the string would end at the
// first of them.
const std::string sound("RIFF\x2c\0\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1f\0\0\x80\x3e\0\0"
                        "\x02\0\x10\0data\x08\0\0\0\1\2\3\4\5\6\7\x08",
                        52);

std::string PictureFile(int width) { return *engine::Image(width, 1).ToPng(); }

class DownLoadControllerTest : protected OwnData, public Screen {
protected:
    // Files may still be on their way to the device when a test ends, and the folder for them
    // belongs to the fixture.
    ~DownLoadControllerTest() override { AwaitWrites(); }
    // Has to come before the first download of a test, as names are resolved against this address.
    void UseContentOf(const std::string& address) {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = address;
    }
    static Ref<DownLoadController> Hub() { return DownLoadController::GetInstance(); }
    // Waits for the answer.
    static bool Get(const std::string& name, double speed = 1, DownType type = DownType::Texture) {
        // Empty until the callback comes, which keeps "no answer yet" apart from "it isn't there".
        std::optional<bool> answer;
        Hub()->TextureDown(name, [&](bool isThere) { answer = isThere; }, type);
        Await([&] { return answer.has_value(); }, speed);
        return *answer;
    }
};

// Answers by the path, and writes down what it was asked for.
struct Content {
    // Counts requests for unknown paths too, so a test can prove that nothing was asked for.
    std::atomic<int> asked = 0;
    std::mutex mutex;
    std::map<std::string, std::string> files; // whole answers by their paths
    // The last field, so that what its threads use is built before it and destroyed after it.
    TestServer server{[this](const TestServer::Question& question) {
        ++asked;
        std::scoped_lock lock(mutex);
        // What follows a question mark is left out, so a test need not know what the client
        // appends to a path.
        auto found = files.find(question.path.substr(0, question.path.find('?')));
        return found == files.end() ? missing : found->second;
    }};
    void Set(const std::string& path, const std::string& answer) {
        std::scoped_lock lock(mutex);
        files[path] = answer;
    }
};

} // namespace

TEST_F(DownLoadControllerTest, PicturesArriveInTheirWidgets) {
    // Optional, so that the test can shut the server down in the middle.
    std::optional<LocalServer> server(std::in_place);
    std::string content = server->Web() + "/content";
    UseContentOf(content);
    auto photo = Make<engine::Picture>("photo", top, {0, 0, 200, 200});
    auto head = Make<engine::Picture>("head", top, {0, 200, 200, 200});
    // A texture bears the name under which it was asked for: a short one for the photo, the whole
    // address for the head.
    auto shows = [](const Ref<engine::Picture>& widget, const std::string& name) {
        return widget->Texture() && widget->Texture()->Name() == name;
    };
    PictureLoader::Show(photo, "rooms/greenhouse.webp", DownType::Album);
    PictureLoader::ShowHead(head, content + "/icon/heads/01.png");
    Await([&] {
        return shows(photo, "rooms/greenhouse.webp") && shows(head, content + "/icon/heads/01.png");
    });
    EXPECT_GT(photo->Texture()->Width(), 100);

    // Both pictures have the same file name, and the widget is for the second one by now.
    PictureLoader::Show(photo, "heads/02.png", DownType::Album);
    // The old picture goes at once and not only when the new one arrives, or a row that is used
    // again would show somebody else.
    EXPECT_FALSE(photo->Texture()) << "the picture of another record";
    PictureLoader::Show(photo, "people/02.png", DownType::Album);
    // Waits for both, because the first picture may arrive after the second and must not take over
    // the widget then.
    Await([&] {
        return ResourceManager::GetInstance()->ContainsTexture("heads/02.png") &&
               ResourceManager::GetInstance()->ContainsTexture("people/02.png");
    });
    EXPECT_TRUE(shows(photo, "people/02.png"));
    // Equal pixels would mean that the two files named 02.png had been taken for one.
    EXPECT_NE(
        engine::ReadImage(*photo->Texture()).Pixels(),
        engine::ReadImage(*ResourceManager::GetInstance()->LoadTexture2D("heads/02.png")).Pixels());

    // In a later run they come from the device.
    AwaitWrites();
    // With the server gone, only the copies on the device can bring the pictures back.
    server.reset();
    for (const auto& widget : {photo, head})
        widget->SetTexture({}); // otherwise they would keep what they show
    ResourceManager::GetInstance()->CleraTexture();
    // Lets some frames pass so that textures without an owner can go. The check below makes sure
    // that the next pictures don't come from memory.
    Run(0.02);
    EXPECT_FALSE(ResourceManager::GetInstance()->ContainsTexture("people/02.png"));
    PictureLoader::Show(photo, "people/02.png", DownType::Album);
    PictureLoader::ShowHead(head, content + "/icon/heads/01.png");
    Await([&] { return photo->Texture() && head->Texture(); });
}

TEST_F(DownLoadControllerTest, AsksOnceForAllAndAFewAtOnce) {
    std::atomic<int> asked = 0;
    std::atomic<bool> isOpen = false;
    TestServer server([&](const TestServer::Question&) {
        // Counted before the wait, so that asked also shows the requests that hang.
        ++asked;
        while (!isOpen)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok(PictureFile(3));
    });
    UseContentOf(server.Address(""));
    std::string heard;
    // Sixteen calls for eight names. The two callers of a name share one request, and at most six
    // requests run at once.
    for (int i = 0; i < 8; ++i)
        for (const char* who : {"a", "b"})
            Hub()->TextureDown(
                ToText(i), [&, i, who](bool ok) { heard += ok ? who + ToText(i) + " " : "failed"; },
                DownType::Texture);
    Await([&] { return asked == 6; });
    Run(0.1);
    // After a while with the server still closed there must be no seventh request.
    EXPECT_EQ(asked, 6);
    // Ends a download that hangs in the server, which tells its two callers that it failed.
    Hub()->TextureRemove("0"); // the next download takes its place
    Await([&] { return asked == 7; });
    isOpen = true;
    // "failed" twice makes 12 letters, and the other seven names give two answers of three letters
    // each, such as "a7 ", so 42 more.
    Await([&] { return heard.size() == 2 * 6 + 7 * 6; });
    EXPECT_EQ(asked, 8);
    EXPECT_TRUE(heard.starts_with("failedfailed")) << "who wanted it waits no longer";
    EXPECT_TRUE(heard.contains("a7 b7 "));
}

TEST_F(DownLoadControllerTest, OneWhoFailsKeepsNobodyWaiting) {
    TestServer server([&](const TestServer::Question&) { return TestServer::Ok(PictureFile(3)); });
    UseContentOf(server.Address(""));
    std::string heard;
    auto wait = [&](const char* who) {
        Hub()->TextureDown("rose", [&, who](bool) { heard += who; }, DownType::Texture);
    };
    // Throws in a watcher of the finished download, while the first callback below throws among
    // those who wait. Neither may keep "a" and "b" from being called.
    TextureLoadComWatcher::On(DownLoadController::TextureLoadCom,
                              [](const std::string&) { throw Error("a row is damaged"); });
    Hub()->TextureDown("rose", [](bool) { throw Error("a page is damaged"); }, DownType::Texture);
    wait("a");
    wait("b");
    ExpectError("a row is damaged");
    ExpectError("a page is damaged");
    Await([&] { return heard == "ab"; });
}

// Others may name a thousand clips in a second. One of theirs is answered, the rest wait: only the place of that one is
// free.
TEST_F(DownLoadControllerTest, WhatTheUserWantsComesBeforeTheThingsOfOthers) {
    AllowErrors("404 Not Found");
    // before stays -1 until the request of the user arrives. It then holds how many of the others
    // had come by that time.
    std::atomic<int> theirs = 0, before = -1;
    // A limit for the held requests, so that the test fails instead of hanging if "mine" never
    // gets its turn.
    const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    TestServer server([&](const TestServer::Question& question) {
        if (question.path.contains("mine"))
            before = theirs.load();
        else if (++theirs > 1)
            while (before < 0 && std::chrono::steady_clock::now() < patience)
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return missing;
    });
    UseContentOf(server.Address(""));
    int came = 0;
    auto count = [&](bool) { ++came; };
    {
        // Marks what is started while it lives. It ends with the block, so "mine" below counts as
        // the user's own.
        Downloader::ForOthers scope;
        for (int i = 0; i < 100; ++i)
            Hub()->Download("clip" + ToText(i), count, DownType::Action, true);
    }
    Hub()->Download("mine", count, DownType::Action, true);
    // A 404 is an answer too, so the hundred clips and the one of the user are counted alike.
    Await([&] { return came == 101; });
    // "mine" was asked for last, after a hundred others. In plain order of arrival about a hundred
    // would have come before it.
    EXPECT_LT(before, 10);
}

// The user is sent home while a dance is on its way, and the dress that they have just put on.
TEST_F(DownLoadControllerTest, WhoLeavesARoomDoesntWaitForItsThings) {
    std::atomic<bool> isOpen = false;
    std::atomic<int> asked = 0;
    TestServer server([&](const TestServer::Question&) {
        // Counts the request once and then waits until the test opens the server.
        for (++asked; !isOpen;)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok(PictureFile(3));
    });
    UseContentOf(server.Address(""));
    std::string heard;
    auto hear = [&](const char* what) {
        return [&, what](bool isThere) { heard += what + ToText(isThere) + " "; };
    };
    Hub()->Download("newdance", hear("dance"), DownType::Action, false);
    Hub()->TextureDown("poster.png", hear("poster"), DownType::Album);
    // Marked as a thing of the avatar, so leaving the room must not end it, although it goes
    // through the same method as the poster.
    Hub()->TextureDown("dress.png", hear("dress"), DownType::Mapping,
                       DownLoadController::For::Avatar);
    // The three have to be on their way, or the test would only show that waiting ones can be
    // dropped.
    Await([&] { return asked == 3; });
    Hub()->RemoveAllABHandle();
    Hub()->TexTureRemoveAllDown();
    // The callbacks aren't called from inside the two calls above, as they could reach into a room
    // that is just being taken down.
    EXPECT_EQ(heard, "") << "the room still stands";
    // The server is still closed, so these answers don't wait for the network.
    Await([&] { return heard == "danceFalse posterFalse "; });
    isOpen = true;
    Await([&] { return heard.ends_with("dressTrue "); });
}

TEST_F(DownLoadControllerTest, AShortOutageCostsNothing) {
    AllowErrors("500");
    std::atomic<int> asked = 0;
    TestServer server([&](const TestServer::Question& question) {
        // Two failures and then the right content for the kind of file, so each download needs
        // exactly three requests.
        return ++asked < 3                       ? broken
               : question.path.contains("cover") ? TestServer::Ok(PictureFile(3))
               : question.path.contains("rain")  ? TestServer::Ok(sound)
                                                 : TestServer::Ok("{}");
    });
    UseContentOf(server.Address(""));
    using Done = Callback<bool>;
    // Brings four different methods into one shape, a function that takes the callback for its
    // result.
    const std::pair<const char*, std::function<void(const Done&)>> files[] = {
        {"picture",
         [](const Done& done) { Hub()->TextureDown("cover.png", done, DownType::Texture); }},
        {"song of a room",
         [](const Done& done) { Hub()->AlAudioDown("rain", done, true, DownType::Music); }},
        {"piece of a course", [](const Done& done) { Hub()->DownJsonFile("piece.json", done); }},
        {"way of a train",
         [&](const Done& done) {
             // Has one callback for the bytes and one for the failure, which are joined into a
             // single yes or no here.
             Hub()->DownLoadBytes(
                 server.Address("/json/railway.json"), [done](const std::string&) { done(true); },
                 false, [done] { done(false); });
         }},
    };
    for (const auto& [what, get] : files) {
        // Starts the count afresh, so that each kind of file meets the two failures.
        asked = 0;
        std::optional<bool> isThere;
        get([&](bool is) { isThere = is; });
        Await([&] { return isThere.has_value(); });
        EXPECT_EQ(isThere, true) << what;
        EXPECT_EQ(asked, 3) << what;
    }
}

TEST_F(DownLoadControllerTest, OnlyWholePicturesAreKept) {
    Content content;
    UseContentOf(content.server.Address(""));
    // A small PNG that is whole. The cases cut it, or promise more bytes than they send.
    std::string good = PictureFile(3);
    struct {
        const char* what;
        std::string answer;
        const char* error;
        // How many requests the client may make before it gives up: five where another try might
        // help, one for a 404.
        int asked;
    } failures[] = {
        {"broken", broken, "500", 5},
        {"damaged", TestServer::Ok(good.substr(0, 40)), "damaged", 5},
        {"page", TestServer::Ok("<html>Sign in to this network</html>"), "page", 5},
        {"short", "HTTP/1.1 200 OK\r\ncontent-length: 9999\r\n\r\n" + good, "short", 5},
        {"missing", missing, "404", 1},
    };
    for (const auto& c : failures) {
        std::string name = std::string("icons/") + c.what + ".png";
        content.Set("/icon/" + name, c.answer);
        content.asked = 0;
        // Each failed try is expected to report its own error.
        for (int i = 0; i < c.asked; ++i)
            ExpectError(c.error);
        EXPECT_FALSE(Get(name, 50)) << c.what; // the client waits between its tries
        EXPECT_EQ(content.asked, c.asked) << c.what;
    }
    Run(0.1);
    // Nothing of the five failures may lie on the device, where a later run would take it for a
    // good picture.
    EXPECT_TRUE(Files::Walk(GameDefine::SetDataPath()).empty());
    EXPECT_FALSE(Get("icons/missing.png"));
    // Still the 1 from the last case above, so this second call was answered without a request.
    EXPECT_EQ(content.asked, 1) << "it is known to be missing";
    content.Set("/icon/icons/missing.png", TestServer::Ok(good));
    // A 404 is remembered only for a while. After 30 seconds the same name is asked for again.
    Run(30);
    EXPECT_TRUE(Get("icons/missing.png")) << "it was quite new";

    // A copy that somebody damaged is replaced.
    std::string copy = GameDefine::SetDataPath() + "Texture/icons/rose.png";
    // The file is where the client looks for its copy, but can't be read as a picture.
    ASSERT_TRUE(Files::Write(copy, "no picture"));
    content.Set("/icon/icons/rose.png", TestServer::Ok(good));
    EXPECT_TRUE(Get("icons/rose.png"));
    // The picture is shown first and the file replaced a little later, so the test has to wait for
    // it.
    Await([&] { return Files::Read(copy) == good; });
}

// If it were kept, the page would be that film for ever.
TEST_F(DownLoadControllerTest, APageOfTheNetworkIsNoFilm) {
    Content content;
    UseContentOf(content.server.Address(""));
    AllowErrors("it came damaged");
    using Done = Callback<bool>;
    const std::pair<const char*, std::function<void(const Done&)>> files[] = {
        {"/album/trip.mp4",
         [](const Done& done) { Hub()->AlbunVideoDown("trip.mp4", done, DownType::Album); }},
        {"/voice/mia/card.aac",
         [](const Done& done) {
             Hub()->VoiceCardDown("mia/card.aac", done, false, DownType::voice);
         }},
        {"/binary/flower.bin", [](const Done& done) { Hub()->DownBinaryFile("flower.bin", done); }},
    };
    for (const auto& [path, get] : files)
        for (bool isPage : {true, false}) {
            // The page starts with an empty line, so looking at the first letter alone would not
            // give it away. It comes with status 200, so the status doesn't either.
            content.Set(path, TestServer::Ok(isPage ? "\n<!DOCTYPE html><p>Sign in</p>" : "whole"));
            std::optional<bool> isThere;
            get([&](bool is) { isThere = is; });
            Await([&] { return isThere.has_value(); }, 50);
            // The page counts as a failure, and the same name succeeds in the next round, once the
            // real content is there.
            EXPECT_EQ(isThere, !isPage) << path;
        }
}

TEST_F(DownLoadControllerTest, AFullPhoneLoadsAFilmOnceOnly) {
    AllowErrors("/proc");
    Content content;
    UseContentOf(content.server.Address(""));
    content.files["/album/trip.mp4"] = TestServer::Ok("film");
    // Returns whether the film could be had. Each call is a request of its own, as a player would
    // make it.
    auto isThere = [] {
        std::optional<bool> answer;
        Hub()->AlbunVideoDown("trip.mp4", [&](bool there) { answer = there; }, DownType::Album);
        Await([&] { return answer.has_value(); });
        return *answer;
    };
    Files::SetDataFolder("/proc"); // where there is never room
    EXPECT_FALSE(isThere());
    EXPECT_FALSE(isThere());
    // Loading the film again couldn't help as long as it can't be stored, so the second call fails
    // without a request.
    EXPECT_EQ(content.asked, 1);
    Files::SetDataFolder(data.Path());
    // The failure lasts only as long as the lack of room does.
    EXPECT_TRUE(isThere());
}

TEST_F(DownLoadControllerTest, FilmsOfOneNameStayApart) {
    Content content;
    UseContentOf(content.server.Address(""));
    for (const std::string film : {"mia/trip.mp4", "zola/trip.mp4"}) {
        // The film's content is its own name, so reading the file shows whose film lies there.
        content.Set("/album/" + film, TestServer::Ok(film));
        std::optional<bool> isThere;
        Hub()->AlbunVideoDown(film, [&](bool is) { isThere = is; }, DownType::Album);
        Await([&] { return isThere.has_value(); });
        // If both were stored as trip.mp4, the second name would lead to the film of the first.
        EXPECT_EQ(Files::Read(DownLoadController::FilmFile(film)), film);
    }
}

TEST_F(DownLoadControllerTest, NamesStayInTheirFolders) {
    Content content;
    UseContentOf(content.server.Address(""));
    // The second name starts inside the folder and climbs out further on, so looking at its
    // beginning isn't enough.
    for (const char* name : {"../../x.png", "a/../../../x.png"}) {
        ExpectError("leads out of its folder");
        EXPECT_FALSE(Get(name)) << name;
    }
    EXPECT_FALSE(Get(""));
    // Such names are refused before a request goes out.
    EXPECT_EQ(content.asked, 0);
}

TEST_F(DownLoadControllerTest, SoundsAndFilesComeIntoMemory) {
    Content content;
    UseContentOf(content.server.Address(""));
    content.Set("/music/rain.mp3", TestServer::Ok(sound));
    content.Set("/voice/mia/hello.mp3", TestServer::Ok(sound));
    content.Set("/json/level.json", TestServer::Ok("{\"a\": 1}"));
    content.Set("/binary/flower.bin", TestServer::Ok("petals"));
    int there = 0;
    auto count = [&](bool ok) { there += ok; };
    // Also checks that the sound is on the device already when its callback comes.
    auto read = [&](bool ok) {
        count(ok && Files::IsFile(GameDefine::SetDataPath() + "audio/rain.mp3"));
    };
    // Folder and ending don't count for a sound: "songs/rain.wav" is fetched as /music/rain.mp3,
    // and so is "rain" below.
    Hub()->AlAudioDown("songs/rain.wav", read, false, DownType::Music);
    // This caller wants to hear of it, too.
    Hub()->AlAudioDown("rain", count, true, DownType::Music);
    Hub()->VoiceCardDown("mia/hello.mp3", count, false, DownType::voice);
    Hub()->DownJsonFile("level.json", count);
    Hub()->DownBinaryFile("flower.bin", count);
    Await([&] { return there == 5; });
    // Five callbacks but four requests, as the two calls for the rain share one.
    EXPECT_EQ(content.asked, 4);
    auto cache = ResourceManager::GetInstance();
    EXPECT_TRUE(cache->GetAudioClip("songs/rain.ogg"));
    // A voice card keeps its folder in its name, unlike the music above.
    EXPECT_TRUE(cache->ContainsAudio("mia/hello.mp3"));
    // A JSON text is found by its bare name, so another folder and ending lead to level.json as
    // well.
    EXPECT_EQ(cache->GetJsonFileText("levels/level.txt"), "{\"a\": 1}");
    EXPECT_EQ(*cache->LoadTextAssets("flower.bin"), "petals");
}

TEST_F(DownLoadControllerTest, BundlesWaitForTheNetwork) {
    Content content;
    UseContentOf(content.server.Address(""));
    std::string heard;
    auto hear = [&](bool ok) { heard += ToText(ok) + " "; };
    content.Set("/prefab/android/hat", broken);
    // The local server can still be reached. The client believes that there is no network, and
    // that decides what it does after the 500.
    engine::Device::Pretend().network = engine::Network::None;
    ExpectError("500");
    Hub()->Download("hat", hear, DownType::SceneDef, false);
    Await([&] { return content.asked == 1; });
    // Lets the client's time and real time pass, so that a second try or a failure would have
    // shown by now.
    Run(0.1);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    Run(2);
    EXPECT_EQ(heard, "");
    content.Set("/prefab/android/hat", TestServer::Ok("a hat"));
    engine::Device::Pretend().network = engine::Network::Wifi;
    // The same request goes on once the network is back. The caller hears only this one answer,
    // not the 500 before it.
    Await([&] { return heard == "True "; });
    EXPECT_EQ(content.asked, 2);
    EXPECT_EQ(Files::Read(GameDefine::SetDataPath() + "abs/hat"), "a hat");
}

TEST_F(DownLoadControllerTest, WhatTheClientBringsAlongIsThereAtOnce) {
    Content content;
    UseContentOf(content.server.Address(""));
    bool isThere = false;
    Hub()->Download("hat001", [&](bool ok) { isThere = ok; }, DownType::SceneDef, true);
    // Checked without waiting: the callback came before Download returned.
    EXPECT_TRUE(isThere);
    // Hides the fixture's own "top" for the rest of this test.
    Ref<Node> top;
    VantaClient::ResourceUtility::GetCloth(
        "fe_top006", [&](const std::string&, const Ref<Node>& cloth) { top = cloth; });
    ASSERT_TRUE(top);
    EXPECT_FALSE(top->Children().empty());
    Ref<engine::Texture> mask;
    VantaClient::ResourceUtility::GetMaskTextureAsync(
        "fe_top006_mask.png", [&](const Ref<engine::Texture>& texture) { mask = texture; });
    EXPECT_TRUE(mask);
    // None of the three things was sought on the server.
    EXPECT_EQ(content.asked, 0);
}

// People leave while a thing is on its way to them, or what it was to lie on goes.
TEST_F(DownLoadControllerTest, WhatComesTooLateStandsNowhere) {
    engine::BundleWriter writer({.main = "models/Moonlamp.yaml", .path = "assets/moonlamp.prefab"});
    // The node Bulb gives the copies something that can be looked for in the world.
    writer.Add("models/Moonlamp.yaml", "/Bulb: {}\n");
    Content content;
    UseContentOf(content.server.Address(""));
    content.Set("/prefab/android/moonlamp", TestServer::Ok(*writer.Finish()));
    auto guest = Create<Node>("guest"), table = Create<Node>("table"),
         shelf = Create<Node>("shelf");
    std::string heard;
    auto hear = [&](const char* who) {
        return [&, who](const Ref<Node>& lamp) { heard += who + ToText(bool(lamp)) + " "; };
    };
    // The guest goes along with the callback as its owner. Once the guest is destroyed, the
    // callback isn't called at all.
    FetchCopy("moonlamp", DownType::SceneDef, {guest, hear("guest")});
    // The table is what the lamp is to stand on. If it goes, the caller is still told, but gets no
    // lamp.
    FetchCopy("moonlamp", DownType::SceneDef, hear("table"), table);
    FetchCopy("moonlamp", DownType::SceneDef, hear("shelf"), shelf);
    // Both go before the answer can be handled, while the shelf stays to receive its copy.
    DestroyNow(guest);
    DestroyNow(table);
    Await([&] { return heard == "tableFalse shelfTrue "; });
    EXPECT_EQ(shelf->ChildCount(), 1);
    DestroyNow(shelf);
    // The shelf took its lamp along, so a Bulb found now would be a stray copy made for the guest
    // or the table.
    EXPECT_FALSE(Node::FindInWorld("Bulb"));
    ExpectError("404");
    FetchCopy("gone", DownType::SceneDef, hear("gone"));
    Await([&] { return heard.ends_with("goneFalse "); });
}

TEST_F(DownLoadControllerTest, ListsEndWithTheirLast) {
    Content content;
    UseContentOf(content.server.Address(""));
    int ended = 0;
    auto end = [&](bool ok) { ended += ok; };
    Hub()->DownObjFileByList({}, end);
    // An empty list ends at once and counts as a success.
    EXPECT_EQ(ended, 1);
    // Three corners and one face in the group a, which becomes the single child that is checked at
    // the end.
    content.Set("/prefab/a/chair.obj", TestServer::Ok("v 0 0 0\nv 1 0 0\nv 0 1 0\ng a\nf 1 2 3\n"));
    ExpectError("404");
    Hub()->DownObjFileByList({"a/chair.obj", "gone.obj", "a/chair.obj"}, end);
    Await([&] { return ended == 2; });
    // The chair is listed twice but asked for once. The missing file doesn't make the list fail.
    EXPECT_EQ(content.asked, 2);
    Hub()->DownObjFileByList({"a/chair.obj"}, end);
    EXPECT_EQ(ended, 3) << "it is on the device";
    auto chair = ResourceManager::GetInstance()->GetPrefabByKey("a/chair.obj");
    ASSERT_TRUE(chair);
    EXPECT_EQ(chair->Children().size(), 1u);
}

TEST_F(DownLoadControllerTest, DamagedModelsAreFetchedAnew) {
    Content content;
    UseContentOf(content.server.Address(""));
    std::string heard;
    auto hear = [&](bool ok) { heard += ToText(ok) + " "; };
    const std::string whole = "v 0 0 0\nv 1 0 0\nv 0 1 0\ng a\nf 1 2 3\n";
    // The face speaks of corners 2 and 3, but the file has only one.
    content.Set("/prefab/stool.obj", TestServer::Ok("v 0 0 0\ng a\nf 1 2 3\n"));
    ExpectError("stool.obj");
    Hub()->DownObjFile("stool.obj", hear);
    Await([&] { return heard == "False "; });
    // The damaged file must not have been kept, or the next call would find it instead of asking
    // the server.
    content.Set("/prefab/stool.obj", TestServer::Ok(whole));
    Hub()->DownObjFile("stool.obj", hear);
    Await([&] { return heard == "False True "; });

    // From an earlier run.
    ASSERT_TRUE(Files::Write(GameDefine::SetDataPath() + "Obj/table.obj", "v 0 0"));
    content.Set("/prefab/table.obj", TestServer::Ok(whole));
    // Reports a success because a file is there. That it can't be used shows only when it is read.
    Hub()->DownObjFile("table.obj", hear);
    ExpectError("table.obj");
    // Reading the damaged file gives nothing and logs an error, and after that the next call
    // fetches the model anew.
    EXPECT_FALSE(ResourceManager::GetInstance()->GetPrefabByKey("table.obj"));
    Hub()->DownObjFile("table.obj", hear);
    Await([&] { return heard == "False True True True "; });
    EXPECT_TRUE(ResourceManager::GetInstance()->GetPrefabByKey("table.obj"));
}
