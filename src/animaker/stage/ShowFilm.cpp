/*
 * Recording begins when the object is made. Each AddPicture hands over one picture's sound and
 * counts it, and the count tells the caller where the next sound starts.
 */
#include "animaker/stage/ShowFilm.h"

#include "engine/draw/Camera.h"
#include "engine/sound/SoundSource.h"
#include "engine/video/VideoWriter.h"
#include "media/RecordManager.h"

ShowFilm::ShowFilm(const Ref<engine::Camera>& camera)
    : writer_(RecordManager::GetInstance()->StartRecording_PTK_Change(camera, Width, Height, Rate,
                                                                      {})) {}

void ShowFilm::AddPicture(const std::vector<float>& sound) {
    writer_->AddSound(sound);
    ++pictures_;
}
