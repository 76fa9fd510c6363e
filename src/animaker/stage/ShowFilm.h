// ShowFilm: while one is there, a show is filmed for its post: upright, and each frame is a picture of 1/60 s, however long
// it took. RecordManager::StopRecording makes the file, once this is gone.
#pragma once

#include "engine/scene/FilmTime.h"

namespace engine {
class Camera;
class VideoWriter;
} // namespace engine

class ShowFilm {
public:
    static constexpr int Width = 720, Height = 1280, Rate = 60;

    explicit ShowFilm(const Ref<engine::Camera>& camera);

    int Pictures() const { return pictures_; } // that it has
    // This frame becomes one, with a sound that is as long.
    void AddPicture(const std::vector<float>& sound);

private:
    engine::FilmTime time_{1.0 / Rate};
    Shared<engine::VideoWriter> writer_;
    int pictures_ = 0;
};
