// CameraRecorder: films what cameras see, until it is stopped.
//
//   recorder_ = Create<CameraRecorder>(writer, std::vector{camera});
//   recorder_->Stop({this, &Studio::OnLastPicture}); // then the writer can finish
#pragma once

#include "engine/draw/Camera.h"
#include "engine/video/VideoWriter.h"

namespace engine {

class CameraRecorder final : public Record {
public:
    // Real: the film lasts as long as it took, without the time for which the phone slept. Steps: each frame is a picture,
    // as many a second as the writer's format says, however long they take.
    enum class Pace { Real, Steps };

    CameraRecorder(const Shared<VideoWriter>& writer, std::vector<Ref<Camera>> cameras,
                   Pace pace = Pace::Real);
    ~CameraRecorder() override;
    void Stop(const Callback<>& done);         // once the writer has all pictures
    int Pictures() const { return pictures_; } // that were taken

private:
    void TakePicture();

    Shared<VideoWriter> writer_;
    std::vector<Ref<Camera>> cameras_; // those behind come first
    Ref<RenderTexture> target_;
    Pace pace_;
    double start_;
    int pictures_ = 0;
    // Pictures that are still being read. They don't keep the recorder alive, or it would film on for ever.
    struct Coming {
        int pictures = 0;
        Callback<> stopped;
    };
    const std::shared_ptr<Coming> coming_ = std::make_shared<Coming>();
    const Callback<> step_{[this] { TakePicture(); }}; // doesn't keep it alive
};

} // namespace engine
