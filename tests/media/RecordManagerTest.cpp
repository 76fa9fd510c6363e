/*
 * Films and photographs what a camera sees and reads the results back from their files or bytes,
 * so the checks are about what a viewer would get. Frames are run by hand with a fixed step, which
 * keeps game time apart from the time that the encoder needs. Stopping a film only asks for it:
 * the path comes later through a callback, so each test awaits that before it opens the file. The
 * recorder is shared by the tests, while the camera is made anew for each.
 */
#include "media/RecordManager.h"

#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/Window.h"
#include "engine/image/Image.h"
#include "engine/sound/SoundSource.h"
#include "engine/video/VideoReader.h"
#include "engine/video/VideoWriter.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/draw/Shapes.h"
#include "tests/gfx/Drawing.h"

namespace {

class RecordManagerTest : public OwnData, public Drawing {
protected:
    // The plain colour is mostly blue and effects are off, so a pixel of a film can be compared
    // with what was set here.
    RecordManagerTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        camera->clear = engine::CameraClear::Colour;
        camera->colour = Colour(0.2f, 0.4f, 1);
        camera->hasEffects = false;
    }
    // Each round is one drawn frame and 0.01 s of game time, so 20 of them last 0.2 s.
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
    // The working folder has to be empty once both films are in the album, or each film would
    // leave something behind.
    EXPECT_TRUE(engine::Files::List(data.Path() + "/recordings").empty());

    std::atomic<bool> isStopped = false;
    auto film = engine::VideoReader::Open(films[0], isStopped);
    ASSERT_TRUE(film) << film.error();
    // Twenty pictures at 60 a second are 0.33 s of film, though the frames took only 0.2 s of game
    // time: with the last argument true, pictures are counted and not time.
    EXPECT_NEAR((*film)->Info().length, 20 / 60.0, 0.02) << "60 a second, however long they took";
    engine::VideoPicture picture;
    ASSERT_TRUE((*film)->Read(picture, 0));
    EXPECT_GT(picture.pixels[2], picture.pixels[0] + 50) << "as blue as what the camera sees";
}

// As many as the writer can't keep up with; after a second the picture changes, and it beeps.
TEST_F(RecordManagerTest, AFilmInStepsHasEachPictureAndItsSound) {
    // Sound goes in by pieces as long as one picture, so that after 60 pictures exactly one second
    // of both has been given.
    constexpr int pictures = 90, rate = 60, frames = engine::SoundPiece::Rate / rate;
    auto writer = recorder->StartRecording_PTK_Change(camera, 720, 1280, rate, {});
    for (int i = 0; i < pictures; ++i) {
        bool isLate = i >= rate;
        camera->colour = isLate ? Colour(1, 0.2f, 0) : Colour(0, 0.2f, 1);
        std::vector<float> samples(frames * engine::SoundPiece::Channels);
        // A square wave that changes sign every 50 moments; `j / 2` is the moment, as the samples
        // of two channels alternate. Before picture 60 the loop doesn't run and the piece stays
        // silent.
        for (std::size_t j = 0; isLate && j < samples.size(); ++j)
            samples[j] = j / 2 % 100 < 50 ? 0.5f : -0.5f;
        writer->AddSound(samples);
        Show(1);
    }
    std::string path;
    recorder->StopRecording([&](const std::string& film) { path = film; });
    Await([&] { return !path.empty(); });

    std::atomic<bool> isStopped = false;
    auto film = engine::VideoReader::Open(path, isStopped);
    ASSERT_TRUE(film) << film.error();
    engine::VideoPicture picture;
    int count = 0;
    double turnsRed = 0;
    while ((*film)->Read(picture, 0)) {
        ++count;
        if (turnsRed == 0 && picture.pixels[0] > picture.pixels[2])
            turnsRed = picture.time;
    }
    EXPECT_EQ(count, pictures);
    EXPECT_NEAR(turnsRed, 1, 0.01);

    // The loop above has read the film to its end, so the sound is read from a film opened anew.
    film = engine::VideoReader::Open(path, isStopped);
    engine::VideoSound sound;
    double beeps = 0;
    while (beeps == 0 && (*film)->Read(sound))
        for (std::size_t i = 0; beeps == 0 && i < sound.samples.size(); ++i)
            if (std::abs(sound.samples[i]) > 0.2f)
                beeps = sound.time + double(i / 2) / engine::VideoReader::SoundRate;
    EXPECT_NEAR(beeps, turnsRed, 0.03);
}

TEST_F(RecordManagerTest, AFilmLeavesOutHowLongThePhoneSlept) {
    recorder->StartRecording(camera);
    Show(20);
    // One single frame that lasts 20 s, as after a sleep. With it the film would be over 20 s
    // long; without it, the 40 short frames stay below one second.
    engine::RunFrame(20);
    Show(20);
    std::string path;
    recorder->StopRecording([&](const std::string& film) { path = film; });
    Await([&] { return !path.empty(); });
    std::atomic<bool> isStopped = false;
    auto film = engine::VideoReader::Open(path, isStopped);
    ASSERT_TRUE(film) << film.error();
    EXPECT_LT((*film)->Info().length, 1);
}

TEST_F(RecordManagerTest, WhoFilmsHearsThatItCantBeKept) {
    AllowErrors(""); // the film has no folder
    // A plain file takes the name that the album's folder needs, so the folder can't be made and
    // the film can't be kept.
    engine::Files::Write(GameDefine::SetDataPath() + "album", "no folder").value();
    recorder->StartRecording(camera, 64, 48, 60, true);
    Show(3);
    bool isLost = false;
    recorder->StopRecording(RecordManager::Film([](const auto&, const auto&) { ADD_FAILURE(); }),
                            [&] { isLost = true; });
    Await([&] { return isLost; });
}

TEST_F(RecordManagerTest, NothingComesOfAFilmThatNobodyBegan) {
    ExpectError("no film is being recorded");
    recorder->StopRecording_N([](const std::string&, const std::string&) { ADD_FAILURE(); });
    // A few more frames, so that a callback that comes late would be noticed too.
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
    // The whole window is halved and rounded down: 721 by 999 gives 360 by 499. The second call
    // names two corners, so 560 - 20 and 990 - 450 are 540 each, halved to 270. The third names a
    // corner and a size, and isn't halved: from 700 on, the window has only 21 of the 300 columns.
    const int sizes[][2] = {{360, 499}, {270, 270}, {21, 200}};
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(photos[i].Width(), sizes[i][0]);
        EXPECT_EQ(photos[i].Height(), sizes[i][1]);
    }
    EXPECT_EQ(texture->Width(), 21);
}
