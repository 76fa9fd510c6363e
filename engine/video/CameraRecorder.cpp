/*
 * At the end of each frame, renders the cameras into a target of the film's size, has the image
 * read back later and gives it to the writer with its time. coming_ counts the images still being
 * read and is shared with their callbacks, which therefore don't need the recorder.
 */
#include "engine/video/CameraRecorder.h"

#include "engine/gfx/TextureImage.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"

#include <algorithm>

namespace engine {

CameraRecorder::CameraRecorder(const Shared<VideoWriter>& writer, std::vector<Ref<Camera>> cameras,
                               Pace pace)
    : writer_(writer), cameras_(std::move(cameras)),
      target_(Create<RenderTexture>(writer->Format().width, writer->Format().height)), pace_(pace),
      start_(Clock::Now()) {
    std::ranges::sort(cameras_, {}, [](const auto& one) { return one ? one->depth : 0; });
    OnStage(Stage::End, step_);
}
CameraRecorder::~CameraRecorder() {
    OffStage(Stage::End, step_);
    Destroy(target_);
}

void CameraRecorder::Stop(const Callback<>& done) {
    OffStage(Stage::End, step_);
    if (coming_->pictures == 0)
        return done();
    coming_->stopped = done;
}

void CameraRecorder::TakePicture() {
    bool isSeen = false;
    for (const Ref<Camera>& camera : cameras_) {
        if (!camera || !camera->ThisNode().IsActive())
            continue;
        // Lends the camera the film's target for one rendering; afterwards it draws where it did
        // before.
        auto own = std::exchange(camera->target, target_);
        camera->Render();
        camera->target = own;
        isSeen = true;
    }
    if (!isSeen)
        return;
    // At 30 a second, picture 60 stands at 2 seconds. The count goes up afterwards, so the first
    // is at 0.
    double time = pace_ == Pace::Steps ? pictures_ / writer_->Format().rate : Clock::Now() - start_;
    ++pictures_;
    ++coming_->pictures;
    const auto behind =
        pace_ == Pace::Steps ? VideoWriter::Behind::Waits : VideoWriter::Behind::LeavesOut;
    ReadImageLater(*target_, [=, coming = coming_, writer = writer_](const Image& picture) {
        // Comes before the count goes down, so that the writer has the last picture when `stopped`
        // is called.
        writer->AddPicture(picture, time, behind);
        if (--coming->pictures == 0)
            std::exchange(coming->stopped, nullptr)();
    });
}

} // namespace engine
