// RecordManager: films and photographs what a camera sees, for whoever has a camera. Finished films and sounds
// lie in the album.
//
//   auto recorder = RecordManager::GetInstance();
//   recorder->StartRecording(camera, 720, 1280, 60, true);
//   ...
//   recorder->StopRecording({this, &Studio::OnFilm}); // void OnFilm(std::string path, std::string bytes)
//
// Not in use yet: StartRecording_PTK, StopRecording_L, StopRecording_N, StopRecordingWav, StartMicrophone,
// StopMicrophone.
#pragma once

#include "core/Singleton.h"
#include "engine/draw/Effects.h"
#include "engine/math/Rect.h"

namespace engine {
class Camera;
class CameraRecorder;
class Image;
class SoundSource;
class SoundWriter;
class VideoWriter;
struct SoundPiece;
struct VideoFormat;
} // namespace engine

class RecordManager final : public Singleton<RecordManager> {
    DESCRIBED(RecordManager)

    // What a source plays, on its way into a film.
    struct AudioInput;

    // -- Films: one at a time ----------------------------------------------------------------------------
    void StartRecording(
        const Ref<engine::Camera>& camera); // as large as the screen, as long as it takes
    // The others take each frame as a picture, `_frame` of which make a second, however long they took.
    void StartRecording(const Ref<engine::Camera>& camera, int _width, int _height, float _frame,
                        bool _change);
    Shared<AudioInput> StartRecording_PTK(const Ref<engine::Camera>& camera, int _width,
                                          int _height,
                                          float _frame); // the caller adds the sound
    Shared<engine::VideoWriter> StartRecording_PTK_Change(
        const Ref<engine::Camera>& camera, int _width, int _height, float _frame,
        const Ref<engine::SoundSource>& audioSource); // none: the caller's

    // The path of a file to be moved.
    void StopRecording(const Callback<std::string>& action, const Callback<>& failed = {});
    using Film = Callback<std::string, std::string>; // its path in the album, and what is in it
    void StopRecording(const Film& action, const Callback<>& failed = {});
    // Nobody hears when these fail.
    void StopRecording_L(const std::vector<float>& date, const Film& action);
    // Ends a film, while the sound goes on into the next one.
    void StopRecording_N(const Film& action);
    // Where it lies then; "" when that fails.
    static std::string MoveToAlbum(const std::string& file, std::string_view extension);

    // -- Sounds ------------------------------------------------------------------------------------------
    Shared<engine::SoundWriter> StartRecordingWav(int sampleRate, int channelCount);
    void StopRecordingWav(const Shared<engine::SoundWriter>& wAVRecorder,
                          const Callback<std::string>& action);
    Routine StartMicrophone(Ref<engine::SoundSource> _audioSource = {});
    void StopMicrophone();

    // -- Photos: JPEG files, "" when that fails, and textures ----------------------------------------------
    using Texture = Ref<engine::Texture>;
    // Of the whole screen, half as wide and high.
    void StartScreenShoot(const Ref<engine::Camera>& camera,
                          const Callback<std::string>& completeAction);
    void StartScreenShoot(const Ref<engine::Camera>& camera,
                          const Callback<Texture>& completeAction);
    // Of a part, in pixels from the upper left corner of the screen: its left, upper, right and lower edge,
    // half as wide and high; or its place and size, as it is.
    void StartScreenShoot(Rect rect, const Ref<engine::Camera>& camera,
                          const Callback<std::string>& completeAction, const std::string& fileName);
    void StartScreenShoot(Rect rect, const Ref<engine::Camera>& camera,
                          const Callback<std::string, Texture>& completeAction);

    // -- Filters ---------------------------------------------------------------------------------------------
    static void SetFilter(engine::ColourLookup& colorLookup, const Texture& texture2D);
    static void CloseFilter(engine::ColourLookup& colorLookup);

protected:
    void Created() override;

private:
    void Start(const Ref<engine::Camera>& camera, const engine::VideoFormat& format, bool inSteps);
    void Finish(const Callback<std::string>& action, const Callback<>& failed = {});
    void Write(const Shared<engine::VideoWriter>& recorder, const Callback<std::string>& action,
               const Callback<>& failed);
    void Keep(const Film& action, const Callback<>& failed = {});
    Routine ScreenShoot(Ref<engine::Camera> camera, Rect part, int smaller,
                        Callback<engine::Image> done);

    int m_videoWidth = 0, m_videoHeight = 0; // of the screen as it was at first
    Shared<engine::VideoWriter> m_recorder;
    Shared<engine::CameraRecorder> m_cameraInput;
    Shared<AudioInput> m_audioInput;
    Ref<engine::SoundSource> m_microphoneSource;
};
