#include "media/RecordManager.h"

#include "config/account/MainAccountData.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/Window.h"
#include "engine/image/Image.h"
#include "engine/video/VideoReader.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/draw/Shapes.h"
#include "tests/gfx/Drawing.h"

namespace {

class RecordManagerTest : public OwnData, public Drawing {
protected:
    RecordManagerTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        camera->clear = engine::CameraClear::Colour;
        camera->colour = Colour(0.2f, 0.4f, 1);
        camera->hasEffects = false;
    }
    static void Show(int frames) {
        for (int i = 0; i < frames; ++i) {
            engine::Graphics::BeginFrame();
            engine::RunFrame(0.01);
        }
    }
    static engine::Image Photo(const std::string& bytes) {
        return engine::Image::Decode(bytes).value();
    }

    Ref<engine::Camera> camera = Create<Node>("Camera")->Add<engine::Camera>();
    Ref<RecordManager> recorder = RecordManager::GetInstance();
};

} // namespace

TEST_F(RecordManagerTest, KeepsFilmsInTheAlbum) {
    std::vector<std::string> films;
    for (int i = 0; i < 2; ++i) {
        recorder->StartRecording(camera, 64, 48, 60, true);
        Show(20);
        recorder->StopRecording([&](const std::string& path, const std::string& bytes) {
            EXPECT_EQ(long(bytes.size()), engine::Files::Size(path));
            films.push_back(path);
        });
        Await([&] { return int(films.size()) > i; });
    }
    EXPECT_NE(films[0], films[1]);
    EXPECT_TRUE(films[0].contains("/album/")) << films[0];
    EXPECT_TRUE(engine::Files::List(data.Path() + "/recordings").empty());

    std::atomic<bool> isStopped = false;
    auto film = engine::VideoReader::Open(films[0], isStopped);
    ASSERT_TRUE(film) << film.error();
    EXPECT_NEAR((*film)->Info().length, 0.4, 0.06) << "20 ms a picture, however long it took";
    engine::VideoPicture picture;
    ASSERT_TRUE((*film)->Read(picture, 0));
    EXPECT_GT(picture.pixels[2], picture.pixels[0] + 50) << "as blue as what the camera sees";
}

TEST_F(RecordManagerTest, NothingComesOfAFilmThatNobodyBegan) {
    ExpectError("no film is being recorded");
    recorder->StopRecording_N([](const std::string&, const std::string&) { ADD_FAILURE(); });
    Show(3);
}

TEST_F(RecordManagerTest, PhotographsAllOrAPart) {
    engine::Window::SetSize(721, 999);
    std::vector<engine::Image> photos;
    auto keep = [&](const std::string& bytes) { photos.push_back(Photo(bytes)); };
    recorder->StartScreenShoot(camera, keep);
    Await([&] { return photos.size() == 1; });
    recorder->StartScreenShoot({20, 450, 560, 990}, camera, keep, "");
    Await([&] { return photos.size() == 2; });
    Ref<engine::Texture> texture;
    recorder->StartScreenShoot({700, 0, 300, 200}, camera,
                               [&](const std::string& bytes, const Ref<engine::Texture>& part) {
                                   keep(bytes);
                                   texture = part;
                               });
    Await([&] { return photos.size() == 3; });
    const int sizes[][2] = {{360, 499}, {270, 270}, {21, 200}};
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(photos[i].Width(), sizes[i][0]);
        EXPECT_EQ(photos[i].Height(), sizes[i][1]);
    }
    EXPECT_EQ(texture->Width(), 21);
}
