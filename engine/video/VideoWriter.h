// VideoWriter: makes an MP4 file, on a thread of its own.
//
//   auto writer = Create<VideoWriter>(VideoFormat{.width = 720, .height = 1280, .rate = 60});
//   writer->AddPicture(image, seconds);
//   writer->Finish({this, &Studio::OnFilm}); // void OnFilm(Result<std::string> path)
//
// What is added after Finish is lost. A writer that goes before it leaves no file.
#pragma once

#include "engine/base/Worker.h"
#include "engine/image/Image.h"

#include <atomic>

namespace engine {

struct VideoFormat {
    int width = 720, height = 1280;       // even ones; others lose a row
    double rate = 30;                     // pictures a second, more or less
    int soundRate = 0, soundChannels = 0; // 0: silent
    int bitRate = 5'909'760;
    int keyEvery = 3; // seconds
    // A film whose pictures are taken over as they are; then none are added.
    std::string picturesOf = {};
};

class VideoWriter final : public Record {
public:
    explicit VideoWriter(const VideoFormat& format);
    ~VideoWriter() override;

    const VideoFormat& Format() const { return format_; }
    // Each later than the last one. When the thread can't keep up, some are left out, or the caller waits.
    enum class Behind { LeavesOut, Waits };
    void AddPicture(Image picture, double seconds, Behind behind = Behind::LeavesOut);
    void AddSound(std::vector<float> samples);              // they follow each other without a gap
    void Finish(const Callback<Result<std::string>>& done); // the path of a file to be moved

private:
    struct File;
    const VideoFormat format_;
    std::shared_ptr<File> file_; // the thread's own
    std::shared_ptr<std::atomic<int>> waiting_ = std::make_shared<std::atomic<int>>(0);
    bool isFinished_ = false;
    Worker worker_;
};

} // namespace engine
