/*
 * Turns what a camera sees into films and pictures, records sounds, and moves finished films and
 * sounds into the album. A film needs a start before its stop: Start fills m_recorder and
 * m_cameraInput, Finish empties both, stops the camera's side, lets the writer end the file and
 * hands on its path. The stops that take a Film go through Keep, which also moves the file and
 * reads it back. Photos share the routine ScreenShoot and differ in the part they cut, the scale
 * and what they make of the image. Results come through callbacks, later than the call.
 */
#include "media/RecordManager.h"

#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/sound/Microphone.h"
#include "engine/sound/SoundSource.h"
#include "engine/video/CameraRecorder.h"
#include "engine/video/SoundWriter.h"
#include "util/GameTool.h"

DESCRIBE(RecordManager, Singleton<RecordManager>)

using engine::CameraRecorder;
using engine::VideoFormat;
using engine::VideoWriter;

// Its lifetime is the connection: the constructor adds `take` to the source, the destructor
// removes it. Whoever holds a share keeps the sound flowing and the writer alive.
struct RecordManager::AudioInput final : Record {
    AudioInput(const Shared<VideoWriter>& writer, const Ref<engine::SoundSource>& source)
        : writer(writer), source(source) {
        source->playing.Add(take);
    }
    ~AudioInput() override {
        if (source)
            source->playing.Remove(take);
    }
    Shared<VideoWriter> writer;
    Ref<engine::SoundSource> source;
    // It holds a bare `this`, so the destructor has to take it off the source. As a member it is
    // ready before the constructor's body adds it.
    const Callback<engine::SoundPiece> take{
        // doesn't keep it alive
        [this](const engine::SoundPiece& piece) { writer->AddSound(piece.samples); }};
};

void RecordManager::Created() {
    Singleton::Created();
    // Read once: a film started without a size gets these measures even if the screen has been
    // turned since.
    Vector2 size = engine::Device::ScreenSize();
    m_videoWidth = int(size.x);
    m_videoHeight = int(size.y);
}

// -- Films -----------------------------------------------------------------------------------------------------

void RecordManager::Start(const Ref<engine::Camera>& camera, const VideoFormat& format,
                          bool inSteps) {
    Log::Info("开始录屏");
    // The writer comes first because the camera's side is built on it. A running film has to be
    // stopped before this, as both members are overwritten and its path would reach no callback.
    m_recorder = Create<VideoWriter>(format);
    m_cameraInput =
        Create<CameraRecorder>(m_recorder, std::vector{camera},
                               inSteps ? CameraRecorder::Pace::Steps : CameraRecorder::Pace::Real);
}

void RecordManager::StartRecording(const Ref<engine::Camera>& camera) {
    Start(camera, {.width = m_videoWidth, .height = m_videoHeight, .rate = 100}, false);
}

void RecordManager::StartRecording(const Ref<engine::Camera>& camera, int _width, int _height,
                                   float _frame, bool _change) {
    Start(camera, {.width = _width, .height = _height, .rate = _frame}, _change);
}

Shared<RecordManager::AudioInput> RecordManager::StartRecording_PTK(
    const Ref<engine::Camera>& camera, int _width, int _height, float _frame) {
    Start(camera,
          {.width = _width,
           .height = _height,
           .rate = _frame,
           .soundRate = 44'100,
           .soundChannels = 1},
          true);
    return m_audioInput;
}

Shared<VideoWriter> RecordManager::StartRecording_PTK_Change(
    const Ref<engine::Camera>& camera, int _width, int _height, float _frame,
    const Ref<engine::SoundSource>& audioSource) {
    // The sound format is that of SoundPiece, so AudioInput can pass the samples on as they come.
    Start(camera,
          {.width = _width,
           .height = _height,
           .rate = _frame,
           .soundRate = engine::SoundPiece::Rate,
           .soundChannels = engine::SoundPiece::Channels},
          true);
    // Made after Start, since it needs the new m_recorder. An input still held from an earlier
    // film is let go here.
    if (audioSource)
        m_audioInput = Create<AudioInput>(m_recorder, audioSource);
    return m_recorder;
}

void RecordManager::Finish(const Callback<std::string>& action, const Callback<>& failed) {
    // Both members are emptied before any waiting, so the next film can start while this one is
    // still being written, and a second stop ends in `failed`.
    auto input = std::exchange(m_cameraInput, nullptr);
    auto recorder = std::exchange(m_recorder, nullptr);
    if (!recorder || !input) {
        Log::Error("no film is being recorded");
        return failed();
    }
    // The writer is finished only after the camera's side has stopped, so that no picture is still
    // on its way into it.
    input->Stop({this, [=, this] { Write(recorder, action, failed); }});
}

void RecordManager::Write(const Shared<VideoWriter>& recorder, const Callback<std::string>& action,
                          const Callback<>& failed) {
    // The writer stays until it has written.
    recorder->Finish({this, [action, failed, recorder](const Result<std::string>& path) {
                          if (!path) {
                              Log::Error("the film is lost: " + path.error());
                              return failed();
                          }
                          Log::Info("Saved recording to: " + *path);
                          action(*path);
                      }});
}

void RecordManager::Keep(const Film& action, const Callback<>& failed) {
    // Moves first and reads from the new place, so the path and the bytes given to `action` belong
    // to the same file. If the move fails, nothing is read.
    auto keep = [=](const std::string& file) {
        std::string path = MoveToAlbum(file, ".mp4");
        if (path.empty())
            return failed();
        engine::Files::ReadLater(path, [=](const Result<std::string>& bytes) {
            if (bytes)
                return action(path, *bytes);
            // The film stays in the album although `failed` is called: only reading it back went
            // wrong.
            Log::Error(bytes.error());
            failed();
        });
    };
    Finish({this, keep}, failed);
}

void RecordManager::StopRecording(const Callback<std::string>& action, const Callback<>& failed) {
    Finish(action, failed);
}
void RecordManager::StopRecording(const Film& action, const Callback<>& failed) {
    // Our share of the sound goes before the film is finished; if it was the last, the source is
    // disconnected at once.
    m_audioInput = nullptr;
    Keep(action, failed);
}
void RecordManager::StopRecording_L(const std::vector<float>&, const Film& action) {
    m_audioInput = nullptr;
    Log::Info("保存视频");
    Keep(action);
}
void RecordManager::StopRecording_N(const Film& action) { Keep(action); }

// Named after the server's time and ours; two of one moment don't replace each other.
std::string RecordManager::MoveToAlbum(const std::string& file, std::string_view extension) {
    std::string folder = GameDefine::SetDataPath() + "album/", path;
    // Without account data the name begins with 0. If our time is 500, the first try is
    // "0500.mp4"; if that is taken, "0501.mp4" follows, and so on.
    std::string server =
        ToText(MainAccountData::Instance() ? MainAccountData::Instance()->ServerTime() : 0);
    long long time = GameTool::GetTimeStamp();
    do
        path = folder + server + ToText(time++) + std::string(extension);
    while (engine::Files::Exists(path));
    // When the folder can't be made, its error stands in for that of the move: the file stays
    // where it was and one message is logged.
    auto made = engine::Files::MakeFolder(folder);
    auto moved = made ? engine::Files::Move(file, path) : made;
    if (moved)
        return path;
    Log::Error(moved.error());
    return "";
}

// -- Sounds ----------------------------------------------------------------------------------------------------

Shared<engine::SoundWriter> RecordManager::StartRecordingWav(int sampleRate, int channelCount) {
    // No member keeps it, so several sounds can be recorded side by side. The caller holds the
    // writer and gives it back to StopRecordingWav.
    return Create<engine::SoundWriter>(sampleRate, channelCount);
}

// `action` is called only when the sound lies in the album; a failure is logged and nothing else.
// The writer must not be null.
void RecordManager::StopRecordingWav(const Shared<engine::SoundWriter>& wAVRecorder,
                                     const Callback<std::string>& action) {
    wAVRecorder->Finish({this, [action](const Result<std::string>& file) {
                             if (!file)
                                 return Log::Error(file.error());
                             Log::Info("Saved recording to: " + *file);
                             if (std::string path = MoveToAlbum(*file, ".wav"); !path.empty())
                                 action(path);
                         }});
}

Routine RecordManager::StartMicrophone(Ref<engine::SoundSource> _audioSource) {
    if (!_audioSource || m_microphoneSource)
        co_return;
    // Set before the wait below, so a second start during it turns back at the check above.
    m_microphoneSource = _audioSource;
    // Looped, the source doesn't stop at the end of the clip while the microphone goes on.
    _audioSource->loops = true;
    _audioSource->isMuted = true; // the sound is only for the film
    auto clip = engine::Microphone::Start(10, engine::SoundPiece::Rate);
    if (!clip) {
        m_microphoneSource = nullptr; // asks again next time: it may be allowed then
        co_return Log::Error(clip.error());
    }
    _audioSource->SetClip(*clip);
    // Playing begins once something has been recorded, or the source would run ahead of the
    // microphone. The source is checked again afterwards, as it may have gone during the wait.
    co_await Until([] { return engine::Microphone::Position() > 0; });
    if (_audioSource)
        _audioSource->Play();
}
void RecordManager::StopMicrophone() { engine::Microphone::Stop(); }

// -- Photos ------------------------------------------------------------------------------------------------------

static engine::Image Cut(const engine::Image& whole, Rect part) {
    // The corner is held inside the image first, so at least one pixel remains for the size. In an
    // image 100 wide, a part at 90 with width 30 becomes 10 wide; one at -5 starts at 0 with its
    // width unchanged. The image must not be empty, or the limits would cross.
    int left = std::clamp(int(part.x), 0, whole.Width() - 1),
        top = std::clamp(int(part.y), 0, whole.Height() - 1);
    engine::Image cut(std::clamp(int(part.width), 1, whole.Width() - left),
                      std::clamp(int(part.height), 1, whole.Height() - top));
    // Row by row, since the rows of a part don't follow each other in the whole image; each pixel
    // takes four values.
    for (int y = 0; y < cut.Height(); ++y)
        std::copy_n(whole.At(left, top + y), std::size_t(cut.Width()) * 4, cut.At(0, y));
    return cut;
}

// `part` is measured from the upper left corner.
Routine RecordManager::ScreenShoot(Ref<engine::Camera> camera, Rect part, int smaller,
                                   Callback<engine::Image> done) {
    co_await EndOfFrame();
    // Asked after the wait, since the camera may go during it. The throw ends the routine without
    // calling `done`.
    if (!camera)
        throw Error("nothing can be photographed without a camera");
    // The target is as large as the screen, so that `part`, given in screen pixels, fits the image
    // without conversion.
    Vector2 size = engine::Device::ScreenSize();
    auto screen = Create<engine::RenderTexture>(int(size.x), int(size.y));
    camera->RenderInto(screen);
    engine::ReadImageLater(*screen, {this, [=](const engine::Image& whole) {
                                         // Cut before scaling, because `part` is measured in full
                                         // size. The division drops the remainder: 1081 wide at
                                         // half becomes 540, and a single pixel stays 1 instead of
                                         // becoming 0.
                                         auto cut = Cut(whole, part);
                                         if (smaller > 1)
                                             cut = cut.Scaled(std::max(cut.Width() / smaller, 1),
                                                              std::max(cut.Height() / smaller, 1));
                                         done(cut);
                                     }});
    Destroy(screen);
}

static Rect WholeScreen() {
    Vector2 size = engine::Device::ScreenSize();
    return {0, 0, size.x, size.y};
}

// Calls `action` in both cases, with "" when the JPEG can't be made, so the caller isn't left
// waiting.
static Callback<engine::Image> AsJpeg(const Callback<std::string>& action) {
    return [action](const engine::Image& photo) {
        auto bytes = photo.ToJpeg();
        if (!bytes)
            Log::Error(bytes.error());
        action(bytes ? *bytes : "");
    };
}

void RecordManager::StartScreenShoot(const Ref<engine::Camera>& camera,
                                     const Callback<std::string>& completeAction) {
    StartRoutine(ScreenShoot(camera, WholeScreen(), 2, AsJpeg(completeAction)));
}
void RecordManager::StartScreenShoot(const Ref<engine::Camera>& camera,
                                     const Callback<Texture>& completeAction) {
    // The texture is made for the receiver; nothing here keeps or destroys it.
    StartRoutine(
        ScreenShoot(camera, WholeScreen(), 2, [completeAction](const engine::Image& photo) {
            completeAction(engine::MakeTexture(photo));
        }));
}

void RecordManager::StartScreenShoot(Rect rect, const Ref<engine::Camera>& camera,
                                     const Callback<std::string>& completeAction,
                                     const std::string&) {
    // A camera that is switched off is switched on for the photo and stays on afterwards.
    if (camera)
        camera->ThisNode().SetActive(true);
    // Turns edges into a size: {100, 200, 500, 800} becomes a part 400 by 600 at (100, 200), and
    // the picture is 200 by 300.
    Rect part{rect.x, rect.y, rect.width - rect.x, rect.height - rect.y};
    StartRoutine(ScreenShoot(camera, part, 2, AsJpeg(completeAction)));
}
void RecordManager::StartScreenShoot(Rect rect, const Ref<engine::Camera>& camera,
                                     const Callback<std::string, Texture>& completeAction) {
    if (camera)
        camera->ThisNode().SetActive(true);
    StartRoutine(ScreenShoot(camera, rect, 1, [completeAction](const engine::Image& photo) {
        // The callback made by AsJpeg is called on the spot, so it may hold `photo` by reference.
        // If the JPEG fails, the texture is still delivered, with "" beside it.
        AsJpeg([&](const std::string& bytes) {
            completeAction(bytes, engine::MakeTexture(photo));
        })(photo);
    }));
}

// -- Filters -------------------------------------------------------------------------------------------------------

void RecordManager::SetFilter(engine::ColourLookup& colorLookup, const Texture& texture2D) {
    // Only the picture is touched, the same field that CloseFilter empties.
    colorLookup.picture.Set(texture2D);
}
// Takes the filter away: what lies below it, such as the room's own look, shows again.
void RecordManager::CloseFilter(engine::ColourLookup& colorLookup) { colorLookup.picture = {}; }
