// CameraRecorder: films what cameras see, as long as it exists.
//
//   recorder_ = Create<CameraRecorder>(writer, camera);
#pragma once

#include "engine/draw/Camera.h"
#include "engine/video/VideoWriter.h"

namespace engine {

class CameraRecorder final : public Record {
public:
    // Real: the film lasts as long as it took. Steps: 20 ms for each picture, however long it took.
    enum class Pace { Real, Steps };

    CameraRecorder(const Shared<VideoWriter>& writer, std::vector<Ref<Camera>> cameras,
                   Pace pace = Pace::Real);
    ~CameraRecorder() override;

private:
    void TakePicture();

    Shared<VideoWriter> writer_;
    std::vector<Ref<Camera>> cameras_; // those behind come first
    Ref<RenderTexture> target_;
    Pace pace_;
    double start_;
    int pictures_ = 0;
    const Callback<> step_{[this] { TakePicture(); }}; // doesn't keep it alive
};

} // namespace engine
