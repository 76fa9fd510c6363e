/*
 * Runs the web and picture helpers of ConstantUtils against a small local server whose answers
 * each test writes itself. Helpers that return a Routine are started on a Runner and driven frame
 * by frame until they end, and only then are the results of their callbacks compared. Others give
 * their result straight from the call. Failures are tried along with successes: an error status,
 * an address where nobody answers, an empty address, and bytes that are no picture.
 */
#include "engine/base/Type.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"
#include "engine/scene/Frame.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"
#include "util/ConstantUtils.h"

using engine::Image;
using engine::Texture;

namespace {

// Has no behaviour of its own; it is there because a routine needs a Behaviour to run on.
class Runner final : public Behaviour {
    DESCRIBED(Runner)
};
DESCRIBE(Runner, Behaviour)

class WebHelpersTest : protected OwnData, public World {
protected:
    // Steps frames until the routine ends, at most 5000. The sleep gives the network real time, as
    // simulated frames alone would be over before an answer arrives. A failed ASSERT leaves only
    // this helper, so the test itself goes on.
    void RunToEnd(const Routine& routine) {
        auto running = runner->StartRoutine(routine);
        for (int left = 5000; running.IsRunning() && left > 0; --left) {
            engine::RunFrame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_FALSE(running.IsRunning());
    }
    Ref<Runner> runner = Create<Node>("Runner")->Add<Runner>();
};

// Nothing is expected to listen on this port, so connecting fails.
constexpr const char* Nowhere = "http://127.0.0.1:1/";

} // namespace

TEST_F(WebHelpersTest, PlainCallsTellBodyOrFailure) {
    TestServer server([](const TestServer::Question& question) {
        // The path is looked at before the method, so that deleting /gone gets the 404 and not the
        // 204.
        if (question.path == "/gone")
            return std::string("HTTP/1.1 404 Not Found\r\nContent-Length: 2\r\n\r\nno");
        if (question.method == "DELETE")
            return std::string("HTTP/1.1 204 No Content\r\n\r\n");
        // Repeats the question as the answer, which lets the test read what was sent. at() throws
        // if there is no content type, so questions without one must be answered above.
        return TestServer::Ok(question.method + " " + question.headers.at("content-type") + " " +
                              question.body);
    });
    std::string heard;
    Callback<std::string> hear = [&](const std::string& body) { heard += body + "\n"; };
    // Fields keep the order they are given in, b before a. A space becomes %20, and the & in the
    // password becomes %26, or it would begin a new field.
    RunToEnd(ConstantUtils::UpdateFrom(server.Address("/"), {{"b", "1 2"}, {"a", "x"}}, hear));
    RunToEnd(ConstantUtils::PostAccount(server.Address("/"), "lin", "s&cret", hear));
    RunToEnd(ConstantUtils::UpdataInformation(server.Address("/"), "PUT", "{}", hear));
    // Without a callback the call itself waits and returns the body.
    auto json = ConstantUtils::UpdateFrom(server.Address("/"), "PATCH", {{"a", "x"}});
    EXPECT_EQ(heard, "POST application/x-www-form-urlencoded b=1%202&a=x\n"
                     "POST application/x-www-form-urlencoded username=lin&password=s%26cret\n"
                     "PUT application/json {}\n");
    EXPECT_EQ(json, "PATCH application/json {\"a\":\"x\"}");

    int errors = 0, bodies = 0;
    // A 404 counts as a failure although it has a body, just like a connection that never came
    // about.
    for (const std::string& address : {server.Address("/gone"), std::string(Nowhere)})
        RunToEnd(ConstantUtils::GetHttpJson(
            address, [&](const std::string&) { ++bodies; }, [&] { ++errors; }));
    EXPECT_EQ(errors, 2);
    EXPECT_EQ(bodies, 0);
    EXPECT_FALSE(ConstantUtils::UpdateFrom(Nowhere, "POST", {}));
    // Here a failure comes back as JSON text, not as an empty result.
    EXPECT_EQ(ConstantUtils::ReadHtml(Nowhere), R"({"status":500})");

    std::vector<bool> deleted;
    for (const std::string& address : {server.Address("/"), server.Address("/gone")})
        RunToEnd(ConstantUtils::DeleteData(address, [&](bool ok) { deleted.push_back(ok); }));
    EXPECT_EQ(deleted, (std::vector{true, false}));
}

TEST_F(WebHelpersTest, AWebPictureIsLoadedOnce) {
    // Counted where the server answers and read by the test, hence atomic.
    std::atomic<int> questions = 0;
    std::string png = *Image(3, 2).ToPng();
    TestServer server([&](const TestServer::Question& question) {
        ++questions;
        return TestServer::Ok(question.path == "/face.png" ? png : "no picture");
    });
    std::vector<Ref<Texture>> textures;
    int failures = 0;
    ConstantUtils::TextureCallback take = [&](bool ok, const Ref<Texture>& texture) {
        ok ? textures.push_back(texture) : void(++failures);
    };
    RunToEnd(ConstantUtils::GetNotSelfWebTexture(server.Address("/face.png"), take));
    RunToEnd(ConstantUtils::GetNotSelfWebTexture(server.Address("/face.png"), take));
    ASSERT_EQ(textures.size(), 2u);
    // The second call hands out the same texture, not an equal one, and the server is asked once.
    EXPECT_EQ(textures[0], textures[1]);
    EXPECT_EQ(textures[0]->Width(), 3);
    EXPECT_EQ(questions, 1);

    RunToEnd(ConstantUtils::GetNotSelfWebTexture("", take));
    RunToEnd(ConstantUtils::GetTexture("", take));
    ExpectError("图片错误 " + server.Address("/text"));
    RunToEnd(ConstantUtils::GetNotSelfWebTexture(server.Address("/text"), take));
    // Two empty addresses and one text that isn't a picture. Only the last has its error
    // announced.
    EXPECT_EQ(failures, 3);
}

TEST_F(WebHelpersTest, AVideoIsProbedWithoutLoadingIt) {
    TestServer server([](const TestServer::Question& question) {
        return question.path == "/film" ? TestServer::Ok(std::string(20'000'000, 'v'))
                                        : "HTTP/1.1 500 Broken\r\nContent-Length: 1\r\n\r\nx";
    });
    std::vector<bool> answers;
    ExpectError("图片错误 " + server.Address("/broken"));
    // The broken address sends a body too, but its status 500 makes the answer false. The empty
    // address is false without an error being announced.
    for (const std::string& address :
         {server.Address("/film"), server.Address("/broken"), std::string()})
        RunToEnd(ConstantUtils::GetVideo(address, [&](bool ok) { answers.push_back(ok); }));
    EXPECT_EQ(answers, (std::vector{true, false, false}));
}

TEST_F(WebHelpersTest, PicturesFromFilesAndCopies) {
    // 4 x 2 pixels of four channels make 32 bytes.
    Image picture(4, 2, std::vector<std::uint8_t>(32, 200));
    engine::Files::Write(data / "a.png", *picture.ToPng());
    engine::Files::Write(data / "b.png", "no picture");
    auto texture = ConstantUtils::FileGetTexure(data / "a.png");
    ASSERT_TRUE(texture);
    for (const std::string& path : {std::string(), data / "b.png", data / "none.png"})
        EXPECT_FALSE(ConstantUtils::FileGetTexure(path)) << path;

    auto same = ConstantUtils::TextureToTexture2D(texture);
    EXPECT_EQ(same->Read(), texture->Read());
    // The size is cut to whole pixels, 1.9 to 1. The picture is copied and not stretched: column 3
    // still has its 200, and column 4, beyond the source, is transparent.
    auto larger = ConstantUtils::TextureToTexture2D(texture, {5, 1.9f});
    EXPECT_EQ(larger->Size(), (Vector2{5, 1}));
    EXPECT_EQ(larger->Read(3, 0, 1, 1)[0], 200);
    EXPECT_EQ(larger->Read(4, 0, 1, 1)[3], 0);
}
