/*
 * Lists songs by kind, plays the one picked and hands its address and chosen part to whoever wants
 * it for a film. The kinds are fetched once and then turned into toggles; switching one on shows
 * its songs, from tagdatadic if they are known and from the server if not. PlayItem makes a song
 * the chosen one, and sound starts only through the SaveRecordMusic message, the same way as after
 * a cut in the editor. Answers may come late, so each is checked against what has arrived or is
 * shown by then.
 */
#include "media/recording/RecordMusicView.h"

#include "core/events/Hearing.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "home/musicbox/MusicTag.h"
#include "media/recording/RecordMusicBar.h"
#include "net/http/SharedCall.h"
#include "ui/widgets/PictureLoader.h"
#include "util/UtilTool.h"

DESCRIBE(Mox_HL::RecordMusicData, Record,
         FIELDS(music_type, music_id, music_name, music_icon, music_desc, music_url, music_player,
                music_volume, is_collect, duration))
DESCRIBE(RecordMusicView, MoxForm,
         FIELDS(Kind, Quiet, Failed, rectmain, musicvbar, musiceditor, Use),
         METHODS(OnUse, OnAgain, HideForm))
DESCRIBE(RecordMusicItem, Behaviour, FIELDS(checkicon, mnum, Performer, scimg, Chosen),
         METHODS(OnSelected, OnStar))

using engine::ListRow;
using engine::ListView;
using Mox_HL::MusicTag;
using Mox_HL::RecordMusicData;

// -- Its life ----------------------------------------------------------------------------------------------------------

void RecordMusicView::OpenForm() {
    MoxForm::OpenForm();
    // Forgotten so that the first song counts as new, which brings the bar back and resets the
    // editor. It must come before SetBusy, which reads it to decide whether Use can be pressed.
    chosen_ = nullptr;
    musicvbar->ThisNode().SetActive(false);
    SetBusy(false);
    rectmain->Refresh();
    // The kinds outlive a closing of the page, so they are asked for only while there are none.
    tags.empty() ? InitType() : ShowUsual();
}

void RecordMusicView::HideForm() {
    MoxForm::HideForm();
    musicvbar->ThisNode().SetActive(false); // ends the song, too
    closed();
}

void RecordMusicView::Listen(bool on) {
    Hearing(this, on)(MoxEventType::SaveRecordMusic, &RecordMusicView::OnChangeMusic);
}

// -- Kinds -------------------------------------------------------------------------------------------------------------

void RecordMusicView::InitType() {
    Failed->SetActive(false);
    auto came = [this](const List<Shared<MusicTag>>& kinds) {
        if (!tags.empty()) // they came already: the page was opened twice
            return;
        tags = kinds;
        ShowTags();
    };
    SharedCall::Ask(PROTOCOLS::circleMusicTab, {},
                    SharedCall::Read("tab_list", Callback<List<Shared<MusicTag>>>{this, came}),
                    {this, [this](const Json&) { OnRefused(); }});
}

void RecordMusicView::ShowTags() {
    // Kind is the template: its copies go under the same parent, and ShowUsual finds them there by
    // position.
    for (const auto& tag : tags) {
        auto kind = Kind->Copy(Kind->Parent());
        kind->SetActive(true);
        kind->GetBelow<engine::Label>(Inactive::Include)->SetText(tag->music_type_name);
        // A toggle also tells when it goes off, and that must not load anything.
        kind->Get<engine::Toggle>()->changed.Add({this, [=, this](const bool& isOn) {
                                                      if (isOn)
                                                          OnClickMenu(tag);
                                                  }});
    }
    ShowUsual();
}

void RecordMusicView::ShowUsual() {
    if (tags.empty())
        return;
    // Counts past the template, so 2 is the second kind and 1 the only one.
    auto kind = Kind->Parent()->Child(tags.size() > 1 ? 2 : 1)->Get<engine::Toggle>();
    // A toggle that is on already has no change to tell, so its callback is called by hand.
    // Without that, opening the page again would show and play nothing new.
    kind->IsOn() ? kind->changed(true) : kind->SetOn(true);
}

void RecordMusicView::OnClickMenu(const Shared<MusicTag>& tag) {
    // Set before asking, as both answers below compare their kind with it, and OnAgain uses it to
    // ask again.
    curtag = tag;
    Failed->SetActive(false);
    if (const auto* known = tagdatadic.Get(tag->music_type_id))
        return ShowSongs(*known);
    ShowSongs({});
    // Must follow ShowSongs, which turns this on for an empty list: while the answer is awaited,
    // it isn't known that there are no songs.
    Quiet->SetActive(false);
    auto came = [=, this](const List<Song>& songs) {
        if (tagdatadic.contains(tag->music_type_id)) // they came already: asked for twice
            return;
        // Kept even if another kind is shown by now, so coming back to this one needs no new
        // request.
        tagdatadic[tag->music_type_id] = songs;
        if (curtag == tag)
            ShowSongs(songs);
    };
    // A failure for a kind that has been left says nothing about the one on show.
    auto refused = [=, this](const Json&) {
        if (curtag == tag)
            OnRefused();
    };
    SharedCall::Ask(PROTOCOLS::circleMusicList,
                    {{"music_type", tag->music_type_id}, {"page", "1"}, {"pageSize", "1000"}},
                    SharedCall::Read("music_list.list", Callback<List<Song>>{this, came}),
                    {this, refused});
}

void RecordMusicView::OnRefused() { Failed->SetActive(true); }
// Without a current kind it was the kinds themselves that failed to come.
void RecordMusicView::OnAgain() { curtag ? OnClickMenu(curtag) : InitType(); }

// -- Songs -------------------------------------------------------------------------------------------------------------

void RecordMusicView::ShowSongs(const List<Song>& songs) {
    // Set before the list is started or counted, since OnGetSong reads rows from it by index.
    shown_ = songs;
    Quiet->SetActive(songs.empty());
    if (!rectmain->IsStarted())
        rectmain->Start(int(songs.size()), this, &RecordMusicView::OnGetSong);
    rectmain->SetCount(int(songs.size()), ListView::Place::Start);
    rectmain->Refresh();
    // An answer may arrive after the page was closed, and must not start a song then.
    if (!songs.empty() && Visible())
        PlayItem(songs.front());
}

Ref<ListRow> RecordMusicView::OnGetSong(const Ref<ListView>& list, int index) {
    auto row = list->NewRow("item");
    row->Get<RecordMusicItem>()->Show(this, shown_[std::size_t(index)]);
    return row;
}

void RecordMusicView::PlayItem(const Song& song) {
    // Everything the new song changes is set before the message below: the editor is back to 0 and
    // 1, the rows redraw their mark, and SetBusy finds chosen_ set and so frees the button.
    if (song != chosen_) { // the same song keeps the part that was cut from it
        chosen_ = song;
        musicvbar->ThisNode().SetActive(true);
        musicvbar->ShowMusic(song);
        musiceditor->Open(song->duration);
        rectmain->Refresh();
        SetBusy(false);
    }
    // Comes back to OnChangeMusic, which plays the part, so nothing is heard unless Listen has
    // been turned on. Sent for the same song too, which plays its cut part again.
    Watcher::Dispatch(MoxEventType::SaveRecordMusic, musiceditor->Start(), musiceditor->End());
}

void RecordMusicView::OnChangeMusic(float start, float end) {
    if (chosen_)
        musicvbar->OnChangeMusic(start, end);
}

void RecordMusicView::Collection(const Song& song) {
    // Read when the star is pressed, so that the request and its answer agree: a liked song sends
    // type 2 and becomes "0", another sends type 1 and becomes "1".
    const bool isLiked = song->is_collect == "1";
    auto done = [=, this](const Json&) {
        song->is_collect = isLiked ? "0" : "1";
        // The songs on show stay, as they are held in shown_. Kinds are fetched again when next
        // clicked. If the request fails, the star stays as it was.
        tagdatadic.clear(); // other kinds may list the song, or not any more
        rectmain->Refresh();
    };
    SharedCall::Ask(PROTOCOLS::circleMusicCollect,
                    {{"music_id", song->music_id}, {"type", isLiked ? 2 : 1}},
                    Callback<Json>{this, done}, SharedCall::Ignore);
}

// -- Into the film -----------------------------------------------------------------------------------------------------

void RecordMusicView::SetBusy(bool isBusy) {
    // Depends on the chosen song alone, so call this again whenever chosen_ changes.
    Use->SetInteractable(bool(chosen_));
    Use->SetBusy(isBusy);
}

void RecordMusicView::OnUse() {
    // Start and end go out as fractions of the song, not seconds. A press while busy is dropped,
    // so one use isn't handed on twice.
    if (chosen_ && !Use->IsBusy())
        used({chosen_->music_url, musiceditor->Start(), musiceditor->End()});
}

// -- One song ----------------------------------------------------------------------------------------------------------

void RecordMusicItem::Show(const Ref<RecordMusicView>& page, const RecordMusicView::Song& song) {
    // Kept for the two clicks below, which only pass the row's song back to the page.
    page_ = page;
    musicdata = song;
    mnum->SetText(engine::PeersText(song->music_name));
    Performer->SetText(engine::PeersText(song->music_player) + "  ·  " +
                       UtilTool::GetTimeTex(song->duration));
    PictureLoader::Show(checkicon, song->music_icon, DownType::Texture);
    const bool isLiked = song->is_collect == "1";
    scimg->SetIcon(isLiked ? "star-on" : "star");
    // Like the star, set for both cases, as Refresh may fill the row again after another song was
    // chosen.
    Chosen->SetActive(page->IsChosen(song));
}

void RecordMusicItem::OnSelected() { page_->PlayItem(musicdata); }
void RecordMusicItem::OnStar() { page_->Collection(musicdata); }
