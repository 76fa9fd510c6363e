/*
 * Shows the current song of a music box, the buttons for it and the list of its songs. The view
 * opens and closes the form, and SetBuildObject ties the form to one box, whose changed listeners
 * then run Refresh. Buttons call the box and don't draw the result themselves, except for the loop
 * switch. Rows call back into the form with their song or index, so they keep no list of their
 * own.
 */
#include "home/musicbox/MusicBoxView.h"

#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "home/musicbox/MusicBoxObject.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(MusicBoxForm, MoxForm,
         FIELDS(songname, songplayer, playicon, audioicon, playstylebtn, Here, More, Quiet,
                addyoutubebtn, rectmain, systemrectmain, waiting, failed, yrlinput, addbtn,
                HereTab),
         METHODS(Play, LeftClick, RightClick, PlayStyleClick, OnClickAudio, OnClickClose, ShowHere,
                 OnLink, OnAddMusic, OnAddYuToBe, LoadSystemSongs))
DESCRIBE(MusicBoxSong, Behaviour, FIELDS(Disc, Name, Performer, Plays, Remove, Take),
         METHODS(OnTap, Tick, OnDelete))
DESCRIBE(MusicBoxView, brask::uikit::BaseView)

using engine::ListRow;
using engine::ListView;

void MusicBoxView::OnCreate() {
    BaseView::OnCreate();
    mview = Frame()->Get<MusicBoxForm>();
}
void MusicBoxView::OnDestroy() {
    if (mview)
        mview->CloseForm();
    BaseView::OnDestroy();
}

// -- The page's life -------------------------------------------------------------------------------------------------

void MusicBoxForm::OnAwake() { *instance_ = this; }

void MusicBoxForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    SetScreenLandscapeLeft();
    autorientation = true;
}

void MusicBoxForm::CloseForm() {
    // Takes back only its own entry, so a page that closes late doesn't remove a newer one.
    if (*instance_ == this)
        *instance_ = nullptr;
    if (mbuild) {
        // The box outlives the page, so the listener must go before the box is let go: Refresh
        // reads mbuild without a check.
        mbuild->changed.Remove({this, &MusicBoxForm::Refresh});
        mbuild->ShowCamera(false);
        mbuild = nullptr;
    }
    MoxForm::CloseForm();
}

// The first box stays until CloseForm; a second call would leave a listener and a camera behind on
// the first.
void MusicBoxForm::SetBuildObject(const Ref<MusicBoxObject>& box) {
    if (mbuild || !box)
        return;
    mbuild = box;
    mbuild->changed.Add({this, &MusicBoxForm::Refresh});
    mbuild->ShowCamera(true);
    // Asks for a fresh list, while Refresh below already shows the songs the box has.
    mbuild->InitMusicDatas();
    Refresh();
}

void MusicBoxForm::OnClickClose() { SendMessage(GameCustomEvent::CLOSE_MUSICBOX_VIEW); }

// -- What plays ------------------------------------------------------------------------------------------------------

void MusicBoxForm::Refresh() {
    auto song = mbuild->Song();
    songname->SetText(song ? engine::PeersText(song->music_name) : "");
    songplayer->SetText(song ? engine::PeersText(song->music_player) : "");
    playicon->SetIcon(mbuild->isplaying() ? "pause" : "play");
    audioicon->SetIcon(mbuild->isaudio ? "volume" : "volume-off");
    playstylebtn->SetFill(mbuild->listloop ? "second_tint" : "field");
    Quiet->SetActive(!song);
    int count = int(mbuild->Songs().size());
    // The list is started once; later calls only give it the new count and redraw the rows.
    if (!rectmain->IsStarted())
        rectmain->Start(count, this, &MusicBoxForm::OnGetSong);
    rectmain->SetCount(count);
    rectmain->Refresh();
}

void MusicBoxForm::Play() {
    mbuild->isplaying() ? mbuild->Stop() : mbuild->Play(mbuild->playindex);
}
void MusicBoxForm::LeftClick() { mbuild->OnClickLeftPage(); }
void MusicBoxForm::RightClick() { mbuild->OnClickRightPage(); }
void MusicBoxForm::OnClickAudio() { mbuild->OnClickAudio(mbuild->isaudio); }
void MusicBoxForm::PlayStyleClick() {
    mbuild->listloop = !mbuild->listloop;
    // The box doesn't announce a change of listloop, so the page redraws itself.
    Refresh();
}

Ref<ListRow> MusicBoxForm::OnGetSong(const Ref<ListView>& list, int index) {
    const auto& song = mbuild->Songs()[std::size_t(index)];
    auto row = list->NewRow("item");
    row->SetThing(song->music_id); // also changed on other phones
    row->Get<MusicBoxSong>()->Show(this, song, index);
    return row;
}

// -- One song --------------------------------------------------------------------------------------------------------

void MusicBoxSong::Show(const Ref<MusicBoxForm>& page, const Shared<Mox_HL::MusicData>& song,
                        int index) {
    page_ = page;
    song_ = song;
    index_ = index;
    Name->SetText(engine::PeersText(song->music_name));
    Performer->SetText(engine::PeersText(song->music_player));
    // The colour comes from the id, so a song keeps it wherever it stands in the list.
    Disc->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(song->music_id)));
    if (Take)
        Take->SetOnSilently(page->IsChosen(song));
    if (index < 0)
        return;
    // The playing song can't be removed here. Once it is stopped it can, though it is still the
    // current one.
    bool isCurrent = index == page->Box()->playindex && page->Box()->isplaying();
    Plays->SetActive(isCurrent);
    Remove->SetActive(!isCurrent);
}

// In the box's list a tap plays the song, even if it plays already; in the other list it flips the
// tick, which Tick passes on to Choose.
void MusicBoxSong::OnTap() {
    if (index_ >= 0)
        return page_->Box()->Play(index_);
    Take->SetOn(!Take->IsOn());
}
void MusicBoxSong::Tick(bool isOn) { page_->Choose(song_, isOn); }
void MusicBoxSong::OnDelete() { page_->DeleteMusic(song_); }
