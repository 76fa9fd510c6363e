// VideoPlayer: plays a film into a texture, with its sound.
//
//   auto player = screen->Add<VideoPlayer>();
//   player->SetAddress(path);                  // or "https://..."
//   player->ended.Add({this, &Cinema::PlayNext});
//   player->Play();
//   picture->SetTexture(player->Picture());    // once it is prepared
//
// It plays on in real time, but reads only what somebody sees or hears.
#pragma once

#include "engine/base/Callback.h"
#include "engine/gfx/Texture.h"
#include "engine/sound/SoundSource.h"
#include "engine/video/VideoReader.h"

namespace engine {

class VideoStream;

class VideoPlayer final : public Behaviour {
    DESCRIBED(VideoPlayer)

    const std::string& Address() const { return address_; }
    void SetAddress(const std::string& address); // stops

    Ref<Texture> target;     // none: one of the film's size
    bool stretches = false;  // over all of the target; otherwise there may be black bars
    Ref<SoundSource> source; // what it is heard from; none: the same everywhere, with this
    float volume = 1;
    bool loops = false;

    void Prepare(); // up to its first picture
    void Play();    // from where it was paused, or from the start
    void Pause();
    void Stop();
    bool IsPrepared() const { return isPrepared_; }
    bool IsPlaying() const { return isPlaying_; }

    // Known once it is prepared.
    const VideoInfo& Info() const { return info_; }
    long FrameCount() const;
    Ref<Texture> Picture() const { return target ? target : own_; }

    double Time() const { return time_; }
    void SetTime(double seconds);
    void SetFrame(long number);

    Listeners<> opened; // its size is known, and no picture read yet
    Listeners<> prepared, started;
    Listeners<> ended; // also at the end of each round
    Listeners<std::string> failed;
    Listeners<long> newPicture; // its number

protected:
    void PerFrame() override;
    void Disabled() override;
    void Destroyed() override;

private:
    void Open();
    void Drop();
    void TellNeeds();
    void GoOn();
    void Show();
    void End();
    Ref<SoundSource> Speaker() const { return source ? source : ownSource_; }

    std::string address_;
    std::shared_ptr<VideoStream> stream_;
    VideoInfo info_;
    bool isOpen_ = false, isPrepared_ = false, isPlaying_ = false, isOver_ = false;
    double time_ = 0, shown_ = 0;
    Ref<Texture> own_;
    Ref<SoundSource> ownSource_;
};

} // namespace engine
