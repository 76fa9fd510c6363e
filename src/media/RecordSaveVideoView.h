// RecordSaveVideoView: the page that shows a fresh photo, drawing or film, to be saved, shared and posted. A film may get a
// song there. Whoever has one opens it:
//
//   SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
//   RecordSaveVideoView::Instance()->ShowRelase(jpeg, width, height);
#pragma once

#include "chat/panel/RoomSilence.h"
#include "core/events/Watcher.h"
#include "core/module/MoxForm.h"
#include "room/Whereabouts.h"

namespace engine {
class Button;
class FilmSong;
class Label;
class Picture;
class Texture;
struct SongPart;
} // namespace engine
class RecordMusicView;

class RecordSaveVideoView final : public MoxForm, public Whereabouts {
    DESCRIBED(RecordSaveVideoView)

    // New users have posted their first photo.
    static constexpr Event<> GuideEndRelease{"guide_end_release_dt"};

    static Ref<RecordSaveVideoView> Instance() { return *instance_; } // none while it is closed

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void ShowRelase(const std::string& datas, float size_x, float size_y); // a picture file
    // The cover, what is in the film, and where it lies.
    void ShowVideoRelase(const std::string& icondatas, const std::string& videodatas,
                         const std::string& respath, float size_x, float size_y);
    void SetCloseBack(const Callback<>& closed) { mcloseback = closed; } // after it was opened

    bool HasKeptPhoto() const { return isKept_ && !isvideo; }
    bool IsOnlyCopy() const { return isvideo && !isKept_; } // of a film

    void PlayVideo(); // plays the film, or pauses it
    void AddSong();
    void SaveBtye(); // into the phone's gallery
    void Share();
    void Relase(); // as a post
    void TryClose();
    void OnClickClose();
    // For who is sent out of the room: a film that is nowhere else goes on to the page for posts.
    static void KeepFilm();

    // A film is nowhere else until it is saved or posted.
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

protected:
    void OnAwake() override;
    void Listen(bool on) override;
    void Destroyed() override;

private:
    void ShowPicture(const std::string& file, Vector2 size);
    void SetPlaying(bool nowplay);
    void OnPlayEnd();
    void OnChangeMusic(float, float); // another song, or another part of it
    void UseSong(const engine::SongPart& part);
    void OnSong(const Result<std::string>& film);
    void OnSongsClosed();
    void MakePost();
    void UpLoadPhoto(); // new users post without a word
    void Publish();
    void OnRefused();

    static inline PerWorld<Ref<RecordSaveVideoView>> instance_;

    Callback<> mcloseback;
    std::string curphototdata; // the photo, or the film's cover
    Ref<engine::Texture> texture_;
    bool mIsGuide = false;
    std::string albumId_; // of the photo, once it is there

    bool isvideo = false, play = false;
    bool isKept_ = false;             // on the phone
    std::string videodata, videopath; // with its song
    std::string silent_;              // the film without a song
    Vector2 videosize;
    Shared<engine::FilmSong> song_; // on its way into the film
    RoomSilence silence_;           // a film has its own sound, or a song

    // From the template.
    Ref<engine::Picture> micon;
    Ref<engine::Button> ShareIt, Post;
    Ref<engine::Label> Where, When;
    Ref<Node> Print, videoicon, Song;
    Ref<RecordMusicView> musicview;
};
