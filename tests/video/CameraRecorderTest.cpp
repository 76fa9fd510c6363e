/*
 * Checks that a camera recorder which loses its owner stops and leaves no film in the recordings
 * folder. The backend is set to delay its readings, so pictures are still under way at that
 * moment.
 */
#include "engine/video/CameraRecorder.h"

#include "engine/files/Files.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/NullBackend.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"

struct CameraRecorderTest : OwnData, World {
    CameraRecorderTest() { backend.readingTakes = 2; }
    // The backend is shared, so the delay must not stay for later tests.
    ~CameraRecorderTest() override { backend.readingTakes = 0; }

    engine::NullBackend& backend =
        static_cast<engine::NullBackend&>(engine::Graphics::GetBackend());
};

// Otherwise it films on, unseen, for as long as its camera is there.
TEST_F(CameraRecorderTest, EndsWithItsOwnerThoughPicturesAreStillComing) {
    auto camera = Create<Node>("Camera")->Add<engine::Camera>();
    auto writer = Create<engine::VideoWriter>(engine::VideoFormat{.width = 64, .height = 48});
    auto recorder = Create<engine::CameraRecorder>(writer, std::vector{camera});
    auto films = [&] { return engine::Files::List(data.Path() + "/recordings").size(); };
    Await([&] { return films() == 1; });
    // Both references go, so nothing in the test keeps the recording alive.
    writer = nullptr;
    recorder = nullptr;
    Await([&] { return films() == 0; });
}
