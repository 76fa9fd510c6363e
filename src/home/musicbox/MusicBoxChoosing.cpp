// The songs of a music box that come and go, on its page.
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "home/musicbox/MusicBoxObject.h"
#include "home/musicbox/MusicBoxView.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"

using engine::ListRow;
using engine::ListView;

// The box is captured by itself, since mbuild is emptied when the page closes and the answer may
// come later. The song leaves the list only once the server has deleted it.
void MusicBoxForm::DeleteMusic(const Shared<MusicData>& song) {
    auto deleted = [box = mbuild, song](const Json&) {
        Toast("删除成功");
        if (box)
            box->Drop(song);
    };
    SharedCall::Ask(PROTOCOLS::sceneMusicDelete,
                    {{"scene_id", mbuild->SceneId()},
                     {"music_url", song->music_url},
                     {"music_id", song->music_id}},
                    Callback<Json>(deleted), Callback<Json>([](const Json& refusal) {
                        SayWhy(refusal, "歌曲没有删掉，请再试一次");
                    }));
}

// -- More songs ------------------------------------------------------------------------------------------------------

void MusicBoxForm::ShowHere(bool isOn) {
    Here->SetActive(isOn);
    More->SetActive(!isOn);
    if (isOn)
        return;
    ShowChosen();
    OnLink(yrlinput->Text());
    // The waiting sign doubles as the mark of a request under way, so going back and forth between
    // the tabs doesn't ask twice. After a failure it is off and the list still empty, so the next
    // visit asks again.
    const bool isAsked = waiting->IsSwitchedOn();
    if (systemmusic.empty() && !isAsked)
        LoadSystemSongs();
}

void MusicBoxForm::LoadSystemSongs() {
    waiting->SetActive(true);
    failed->SetActive(false);
    auto take = [this](const List<Shared<MusicData>>& songs) {
        waiting->SetActive(false);
        // Stored before the list starts, because OnGetSystemSong reads its rows from here.
        systemmusic = songs;
        systemrectmain->Start(int(songs.size()), this, &MusicBoxForm::OnGetSystemSong);
    };
    auto refused = [this](const Json&) {
        waiting->SetActive(false);
        failed->SetActive(true);
    };
    SharedCall::Ask(PROTOCOLS::sceneMusicListSystem, {},
                    SharedCall::Read("music_list", Callback<List<Shared<MusicData>>>(this, take)),
                    {this, refused}, Asking::Quiet);
}
// The index -1 tells the row that its song isn't one of the box, so a tap ticks it instead of
// playing it.
Ref<ListRow> MusicBoxForm::OnGetSystemSong(const Ref<ListView>& list, int index) {
    auto row = list->NewRow("item");
    row->Get<MusicBoxSong>()->Show(this, systemmusic[std::size_t(index)], -1);
    return row;
}

// Erasing first keeps a song from being in the list twice when it is ticked again; the others keep
// the order in which they were chosen.
void MusicBoxForm::Choose(const Shared<MusicData>& song, bool isChosen) {
    std::erase(chosen_, song);
    if (isChosen)
        chosen_.push_back(song);
    ShowChosen();
}
void MusicBoxForm::ShowChosen() {
    addbtn->GetBelow<engine::Label>(Inactive::Include)
        ->SetText(Format(Translated("添加{0}首歌"), chosen_.size()));
    addbtn->Get<engine::Button>()->SetInteractable(!chosen_.empty());
}

// Lets through whatever isn't empty; whether it is an address is checked in OnAddYuToBe.
void MusicBoxForm::OnLink(const std::string& link) {
    addyoutubebtn->Get<engine::Button>()->SetInteractable(!link.empty());
}

// An address on the web, as players take it; "" for anything else.
static std::string WebAddress(const std::string& pasted) {
    std::string link(engine::Trim(pasted));
    // Without "://" the end is npos: the scheme becomes the whole text and the place stays empty,
    // so the text is refused. Only the scheme is put in lower case, as the rest of an address may
    // depend on its case.
    auto end = link.find("://");
    std::string scheme = engine::ToLower(link.substr(0, end));
    std::string place = end == link.npos ? "" : link.substr(end + 3);
    bool isAddress = (scheme == "https" || scheme == "http") && !place.empty() && place[0] != '/' &&
                     place.find_first_of(" \t\r\n") == place.npos;
    return isAddress ? scheme + "://" + place : "";
}

void MusicBoxForm::OnAddYuToBe() {
    if (engine::Trim(yrlinput->Text()).empty())
        return;
    const std::string link = WebAddress(yrlinput->Text());
    if (link.empty())
        return Toast("这不是网址");
    // The song has no music_id yet, and the names are fixed texts because only the address is
    // known.
    auto song = Create<MusicData>();
    song->music_url = link;
    song->music_name = "New Music";
    song->music_player = "Unknown";
    Add({song});
}
void MusicBoxForm::OnAddMusic() { Add(chosen_); }

// Sends all songs in one request, the list itself written out as text. Both ways of adding end
// here, and an empty choice sends nothing.
void MusicBoxForm::Add(const List<Shared<MusicData>>& songs) {
    if (songs.empty())
        return;
    Json music = Json::Array();
    for (const auto& song : songs)
        music.Append(Json::Object({{"music_url", song->music_url},
                                   {"music_name", song->music_name},
                                   {"music_player", song->music_player}}));
    // Page and box are checked separately: when the page has closed meanwhile, the box still loads
    // its new songs. The songs are kept by value, so what is ticked while the request runs stays
    // chosen.
    auto added = [self = Ref(this), box = mbuild, songs](const Json&) {
        Toast("添加成功");
        if (box)
            box->InitMusicDatas();
        if (self)
            self->OnAdded(songs);
    };
    auto failed = [box = mbuild](const Json& refusal) { // they stay chosen
        SayWhy(refusal, "歌曲没有加上，请再试一次");
        if (box && refusal.IsNull()) // without an answer they may have been added
            box->InitMusicDatas();
    };
    SharedCall::Ask(PROTOCOLS::sceneMusicAdd,
                    {{"scene_id", mbuild->SceneId()}, {"music", music.Write()}},
                    Callback<Json>(added), Callback<Json>(failed));
}

// Only what was added is no longer chosen, or in the field.
void MusicBoxForm::OnAdded(const List<Shared<MusicData>>& songs) {
    for (const auto& song : songs) {
        std::erase(chosen_, song);
        // Compares the field as it reads now, cleaned in the same way as when it was sent, so a
        // different link pasted in the meantime is kept.
        if (song->music_url == WebAddress(yrlinput->Text()))
            yrlinput->SetText("");
    }
    ShowChosen();
    // The rows ask IsChosen again and lose their ticks. The list hasn't started if the world's
    // songs never came.
    if (systemrectmain->IsStarted())
        systemrectmain->Refresh();
    HereTab->SetOn(true);
}
