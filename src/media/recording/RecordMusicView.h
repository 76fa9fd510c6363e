// RecordMusicView: the songs for a film, by their kinds, and the part of the chosen one that is to go with it. That part is
// heard again and again, and the film is told to begin anew with it: MoxEventType::SaveRecordMusic (start and end, from 0 to
// 1). RecordMusicItem is a row.
//
//   musicview->used = {this, &Page::UseSong}; // void UseSong(const engine::SongPart& part)
//   musicview->OpenForm();
#pragma once

#include "core/module/MoxForm.h"
#include "engine/video/FilmSong.h"
#include "media/recording/RecordMusicData.h"

namespace engine {
class Button;
class Icon;
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine
namespace Mox_HL {
class MusicTag;
}
class RecordMusicBar;
class RecordMusicEditor;

class RecordMusicView final : public MoxForm {
    DESCRIBED(RecordMusicView)
    using Song = Shared<Mox_HL::RecordMusicData>;

    Callback<engine::SongPart> used;
    Callback<> closed;
    void OpenForm() override;
    void HideForm() override;
    void SetBusy(bool isBusy); // the song is on its way into the film

    void OnUse();
    void OnAgain(); // asks for what was refused
    void PlayItem(const Song& song);
    void Collection(const Song& song); // likes it, or no longer
    bool IsChosen(const Song& song) const { return song == chosen_; }

protected:
    void Listen(bool on) override;

private:
    void InitType();
    void ShowTags();
    void ShowUsual(); // the second kind has what most people like
    void OnClickMenu(const Shared<Mox_HL::MusicTag>& tag);
    void ShowSongs(const List<Song>& songs);
    void OnRefused();
    void OnChangeMusic(float start, float end);
    Ref<engine::ListRow> OnGetSong(const Ref<engine::ListView>& list, int index);

    List<Shared<Mox_HL::MusicTag>> tags;
    Shared<Mox_HL::MusicTag> curtag;
    Map<std::string, List<Song>> tagdatadic; // by kind
    List<Song> shown_;
    Song chosen_;

    // From the template.
    Ref<Node> Kind, Quiet, Failed;
    Ref<engine::ListView> rectmain;
    Ref<RecordMusicBar> musicvbar;
    Ref<RecordMusicEditor> musiceditor;
    Ref<engine::Button> Use;
};

class RecordMusicItem final : public Behaviour {
    DESCRIBED(RecordMusicItem)

    void Show(const Ref<RecordMusicView>& page, const RecordMusicView::Song& song);
    void OnSelected();
    void OnStar();

private:
    Ref<RecordMusicView> page_;
    RecordMusicView::Song musicdata;
    Ref<engine::Picture> checkicon;
    Ref<engine::Label> mnum, Performer;
    Ref<engine::Icon> scimg;
    Ref<Node> Chosen;
};
