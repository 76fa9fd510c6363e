/*
 * Edits the songs of an element and plays the last one that was touched from it. DataSet reads the
 * saved songs into entries shared with the song library, whose changes come back through OnSongs.
 * Save writes the entries into the component data, while the other controls set their fields there
 * directly. ShowState counts the saved songs and not the entries, so it has to run after Save.
 */
#include "editor/components/panels/BinderMusicUI.h"

#include "components/framework/SceneElement.h"
#include "components/music/MusicLoopControl.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/libraries/SongListUI.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/ui/Label.h"

DESCRIBE(BinderMusicUI, FoldingPanel,
         FIELDS(AddMusic, Remarksong, LoopType, Space, Volume, Delay, CountTrans_Text, Percent,
                Current, buttonFetters))

using AnimatorEditor::PersonList;
using ObjComponentConfig::MusicSubitemData;

static SongListUI& Library() { return *DecComponentTotal::Instance()->songListUI; }

void BinderMusicUI::Created() {
    FoldingPanel::Created();
    AddMusic->clicked.Add({this, [] { Library().List_But_Default->Click(); }});
    Remarksong->clicked.Add({this, [] { Library().List_But_real->Click(); }});
    buttonFetter.EventBut(this, buttonFetters);
    buttonFetter.callback = {this, [this](int type) { m_Componnetdata->TriggerType = type; }};
    LoopType->changed.Add({this, [this](int type) { m_Componnetdata->loopType = type; }});
    Space->changed.Add({this, [this](int space) { m_Componnetdata->Music_2dOr3d = space; }});
    Volume->changed.Add({this, [this](float volume) {
                             m_Componnetdata->volume = volume;
                             // Brings the percentage and the playing song in line with the new
                             // volume.
                             ShowState();
                         }});
    Delay->ended.Add({this, [this](const std::string& seconds) {
                          // Negative input becomes 0 here.
                          current_data->delaytime = std::max(engine::ToFloat(seconds), 0.f);
                          Save();
                      }});
}

void BinderMusicUI::DataSet() {
    FlodUiBase::DataSet();
    const auto& data = *m_Componnetdata;
    songs_.Read(data.BinderMusicData, [](const MusicSubitemData& song, PersonList& entry) {
        entry.info = song.music_type_ID;
        entry.desc = song.musicDesc;
        entry.delaytime = song.delayTime;
    });
    current_data = nullptr;
    // The index is held within the buttons: -1 picks the first, and too high a number the last.
    buttonFetter.SetCurrentBut(
        buttonFetters[std::size_t(std::clamp(data.TriggerType, 0, int(buttonFetters.size()) - 1))]);
    LoopType->SetValueSilently(std::clamp(data.loopType, 0, 2));
    // Any value but 0 selects the second choice.
    Space->SetValueSilently(data.Music_2dOr3d == 0 ? 0 : 1);
    Volume->SetValueSilently(data.volume);
    Library().AddDecType(songs_.All(), {this, &BinderMusicUI::OnSongs});
    ShowState();
}

void BinderMusicUI::Exit() {
    FlodUiBase::Exit();
    // There is a player only after a song has been touched, because Vedioevent fetches it on
    // demand.
    if (current_audio)
        current_audio->ClearAll();
}

void BinderMusicUI::OnSongs(int count, const Song& song, bool isRemoved) {
    auto& data = *m_Componnetdata;
    // BinderMusicData still holds the state before this change, so a count of 1 with nothing saved
    // means the first song has just come. Saving earlier would hide that. With songs already
    // saved, a volume of 0 is left as it is.
    if (count == 1 && data.BinderMusicData.empty() && data.volume == 0) { // nobody would hear it
        data.volume = 1;
        Volume->SetValueSilently(1);
    }
    Save();
    // An added or opened song plays. A removed one silences the player only if it was the last one
    // touched, so removing another does not interrupt it.
    if (song && !isRemoved)
        Vedioevent(song);
    else if (song && song == current_data) {
        current_data = nullptr;
        if (current_audio)
            current_audio->ClearAll();
    }
    ShowState();
}

void BinderMusicUI::Save() {
    m_Componnetdata->BinderMusicData =
        songs_.Write([](const PersonList& entry, MusicSubitemData& song) {
            // With the same description the id and name in the record stay untouched, and just the
            // delay is written.
            if (song.musicDesc != entry.desc) {
                song.music_type_ID = entry.info;
                song.musicName = song.musicDesc = entry.desc;
            }
            song.delayTime = entry.delaytime;
        });
}

void BinderMusicUI::Vedioevent(const Song& song) {
    current_data = song;
    // Uses the element's player if it has one, so touching several songs does not pile up players.
    current_audio = m_selement->ThisNode().GetOrAdd<MusicLoopControl>();
    current_audio->AddClip(MusicLoopControl::Once,
                           {{.file = song->desc, .delay = song->delaytime}});
}

void BinderMusicUI::ShowState() {
    const auto& data = *m_Componnetdata;
    CountTrans_Text->SetText(ToText(data.BinderMusicData.size()));
    // Rounded, not cut off: 0.756 shows as 76%.
    Percent->SetText(Format("{0}%", int(std::lround(data.volume * 100))));
    if (current_audio)
        current_audio->SetShare(data.volume);
    Current->SetActive(bool(current_data));
    // Set silently, so that showing the delay does not count as input.
    if (current_data)
        Delay->SetTextSilently(ToText(current_data->delaytime));
}
