// VideoBinderComponent: a screen that stands in a room. It plays its list of films round and round, for everybody
// the same ones; who may use the remote control adds more.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/screens/VideoBinderSaveData.h"
#include "core/util/Latest.h"
#include "core/world/Visit.h"

class OnlineVideoPlayer;
namespace engine {
class Material;
class SoundSource;
class Texture;
class VideoPlayer;
} // namespace engine
namespace Protos {
struct PushRoomVideo;
}

class VideoBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::VideoBinderSaveData> {
    DESCRIBED(VideoBinderComponent)
    using Film = Shared<AnimatorEditor::ScreenVideoSelect>;
    using Heard = Callback<Ref<engine::VideoPlayer>, Film>;

    static void Share(); // hears what others choose

    void InitComplete() override;
    void RequestComplete(const List<Film>& films); // its list has come
    void VideoPlay(const Film& film);
    void PlayEndToNext();
    void AddVideoData(const Film& film, const Callback<>& done, bool play);
    void RemoveVideoData(const Film& film);
    void Announce(const Film& film) const; // to the room: this plays now
    int Chosen() const { return chosen_; } // films so far, by anybody
    static void PushVideoInfo(const Protos::PushRoomVideo& message, const std::string& userId);
    void Play() override; // the user has come near
    bool IsForWhoSits() const override { return true; }
    void Stop() override;
    bool MayControl(const std::string& userId) const;
    static void RenewControl(); // the user's rights have changed
    void OpenClickUI(bool open);
    void YoutubePath(int frameTime, float part); // goes there in a page's film

    // -- All screens of the scene ------------------------------------------------------------------------------
    static void VideoSourceState(bool mute);
    static void SetKTVCamera(const Ref<engine::Texture>& camera); // what the stage's camera sees
    static void SetCurrentVideoRender(); // the screens show their own films again
    void SetRenderCamera(const Ref<engine::Texture>& picture);

    static inline PerVisit<Ref<VideoBinderComponent>> currenClickVideo; // near the user
    static inline PerWorld<Listeners<bool>> remoteControl; // the user may have it now, or no longer
    static inline PerVisit<std::vector<Ref<VideoBinderComponent>>> VideoKTV;

    Ref<engine::VideoPlayer> m_videoPlayer; // none without a surface
    Ref<engine::SoundSource> m_audioSource;
    Film currentUrl;
    bool ISEnter = false;
    int video_limit = 50;
    Heard StartPlayerEvent;  // for the remote control: a film is ready
    Heard UpdataPlayerEvent; // called in each frame of it

protected:
    void PerFrame() override;
    void Destroyed() override;

private:
    void Enter();
    void MakeSound(Node& surface);
    void MakePlayer(Node& surface);
    bool ShowsStage() const;
    void SetMuted();
    void Darken();
    void Name(const Film& film);
    void Make(const Film& film, const Callback<>& done, bool play);
    void OnFailed(const std::string& why);
    void OnNoAnswer();
    static void HandControl(const Ref<VideoBinderComponent>& screen); // none: nobody has one
    void Append(const Film& film);
    void GoOnWith(const Film& film);
    void CatchUp();
    Film Next() const;
    Film Known(const std::string& address) const;

    Ref<engine::Texture> m_renderTexture;
    Ref<engine::Material> surface_;
    Ref<OnlineVideoPlayer> m_youtubePlayer;
    Film renewed_;       // downloaded anew, as it didn't play
    Latest film_{this};  // each time that one begins
    bool isNew_ = false; // it has begun in this frame
    int chosen_ = 0;
    double unansweredAt_ = -60;
    double missed_ = 0; // seconds that the others have seen, and this phone hasn't yet
};
