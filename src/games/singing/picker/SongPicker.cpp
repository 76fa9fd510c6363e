/*
 * Runs the page where songs are searched, listed and picked, beside the queue of those that wait.
 * Load starts a round of questions for one kind of songs, and each round ends in Show or Fail;
 * asked_ ties the answers to the round they belong to. Picks run apart from these rounds, so that
 * changing the list doesn't drop a song on its way. The queue side is redrawn through ShowQueue.
 */
#include "games/singing/picker/SongPicker.h"

#include "chat/voice/PersonalChatVoice.h"
#include "components/icons/MousePointInterMouseUI.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "games/singing/SingleDataController.h"
#include "games/singing/picker/SingItem.h"
#include "games/singing/picker/TopRankSongItem.h"
#include "ui/dialogs/UniversalHnit.h"

#include <ranges>

DESCRIBE(SongPicker, Behaviour,
         FIELDS(SearchInput, SongList, SingList, Kinds, Loading, Nothing, Failed, Nobody),
         METHODS(Close, ShowHot, Again))

using AnimatorEditor::MousePointInterMouseUI;

// None until the room's voices are there, and in rooms whose voices bring none along.
static ZeGoSDKConfig* Library() {
    auto* library = PersonalChatVoice::Instance()->Zego();
    return library && library->IsJoinVoice() ? library : nullptr;
}
static Ref<SongQueue> Queue() { return SongQueue::Of(*SingDataMono::chatMusicPage); }

void SongPicker::Created() {
    SearchInput->ended.Add({this, &SongPicker::Search});
    SingleDataController::Instance->musicListTold.Add({this, &SongPicker::OnSungHere});
    // The chips are found by their place, so the children of Kinds have to stay in the order of
    // Kind. Found is last and has no chip, which is why the loop stops before it.
    for (int i = 0; i < int(Kind::Found); ++i)
        Kinds->Children()[std::size_t(i)]->Get<engine::Toggle>()->changed.Add(
            {this, [this, kind = Kind(i)](bool isOn) {
                 // Changing chips also reports the one that goes off; only the one that goes on
                 // may load.
                 if (isOn)
                     Load(kind);
             }});
}

// -- The page --------------------------------------------------------------------------------------------------------

void SongPicker::Open() {
    ThisNode().SetActive(true);
    Kinds->Children()[std::size_t(Kind::Sung)]->SetActive(*SingDataMono::chatMusicPage ==
                                                          ChatMusicPage::MusicA);
    ShowQueue();
    Choose(Kind::Hot);
}

void SongPicker::Close() {
    // From search results the first press leads back to the hot songs, and only the next one
    // closes the page.
    if (kind_ == Kind::Found)
        Choose(Kind::Hot);
    else
        ThisNode().SetActive(false);
}

void SongPicker::Choose(Kind kind) {
    // Silently, because the toggle's own handler would load the same songs a second time.
    Kinds->Children()[std::size_t(kind)]->Get<engine::Toggle>()->SetOnSilently(true);
    Load(kind);
}

void SongPicker::Search(const std::string& words) {
    if (words.empty()) {
        // Empty words matter only while results show; otherwise the chosen chip's list stays.
        if (kind_ == Kind::Found)
            Choose(Kind::Hot);
    } else if (kind_ != Kind::Found || words != words_) {
        words_ = words;
        Kinds->Get<engine::ToggleGroup>()->SetAllOff();
        Load(Kind::Found);
    }
}

// On every way out, not only by its buttons: a call covers the page for a while.
void SongPicker::Enabled() { MousePointInterMouseUI::StateTransform(false); }
void SongPicker::Disabled() { MousePointInterMouseUI::StateTransform(true); }

// -- Songs to choose from ----------------------------------------------------------------------------------------------

void SongPicker::Load(Kind kind) {
    constexpr float patience = 10; // the library says nothing when it fails
    kind_ = kind;
    if (kind != Kind::Found)
        SearchInput->SetTextSilently("");
    // Has to come before the new questions: Show moves asked_ on, so answers still under way for
    // the last list no longer count. It also hides Loading, which is therefore switched on after
    // it.
    Show({});
    Nothing->SetActive(false);
    Loading->SetActive(true);
    // One deadline for the whole round, the retries in Ask included. Fail goes through Show, which
    // moves asked_ on and so ends those retries as well.
    engine::CallLater(this, patience, asked_.IfWanted(this, &SongPicker::Fail));
    // This kind doesn't need the voice library; its answer comes through OnSungHere.
    if (kind == Kind::Sung)
        SingleDataController::Instance->GetMusicList();
    else
        Ask();
}

void SongPicker::Ask() {
    constexpr float pause = 0.5f;
    if (auto* library = Library())
        library->CreatMusic(asked_.IfWanted([this](bool, const auto&) {
            // Fetched anew, as the library may have gone while the call was under way.
            if (auto* there = Library())
                AskFor(*there);
        }));
    else
        engine::CallLater(this, pause, asked_.IfWanted(this, &SongPicker::Ask));
}

void SongPicker::AskFor(ZeGoSDKConfig& library) {
    // An empty library counts as an answer: the page says that nothing was found instead of
    // showing a failure.
    if (library.IsEmpty())
        return Show({});
    if (kind_ == Kind::Ktv)
        return AskForKtv(library);
    if (kind_ == Kind::Found)
        return library.SearchSong(words_, 1, {2, 3}, asked_.IfWanted(this, &SongPicker::Show),
                                  asked_.IfWanted(this, &SongPicker::Fail));
    library.TopSong(kind_ == Kind::New ? TopSongEnum::NewTop : TopSongEnum::HotSong, 1, {1, 3},
                    asked_.IfWanted([this](bool isThere, const Songs& songs) {
                        isThere ? Show(songs) : Fail();
                    }));
}

void SongPicker::AskForKtv(ZeGoSDKConfig& library) {
    using Lists = List<Shared<SingListStruct>>;
    // The KTV songs take three questions in a row: the id of the category, the lists in it, and
    // the songs of the first list. A failure at any step ends the round.
    auto getSongs = [this](bool, const Lists& lists) {
        if (lists.empty() || !Library())
            return Fail();
        Library()->SongDetails(lists[0]->playlist_id, 1, {3},
                               asked_.IfWanted(this, &SongPicker::Show),
                               asked_.IfWanted(this, &SongPicker::Fail));
    };
    library.RetCategoryId("KTV",
                          asked_.IfWanted([=, this, &library](bool isThere, const std::string& id) {
                              if (isThere)
                                  library.GetCategorySingList(id, 1, asked_.IfWanted(getSongs));
                              else
                                  Fail();
                          }));
}

// Songs that show already stay below the finger. Without an answer, the last known list still shows.
void SongPicker::OnSungHere(const bool& isTold) {
    // This listener isn't tied to asked_, so an answer that comes after the deadline still
    // replaces the failure with songs, as long as this kind is chosen.
    if (kind_ != Kind::Sung || !songs_.empty())
        return;
    if (isTold || !SingleDataController::Instance->Hostlist.empty())
        Show(SungHere());
    else
        Fail();
}

SongPicker::Songs SongPicker::SungHere() {
    Songs songs;
    for (const auto& sung : SingleDataController::Instance->Hostlist) {
        auto song = Create<SongDetailsStruct>();
        song->song_id = sung.SongID;
        song->song_name = sung.SongName;
        song->singer_name = sung.SingerName;
        song->album_img = sung.AlbumImg;
        // Remembered here, so that GetLength can answer for these songs without asking the
        // library.
        lengths_[sung.SongID] = sung.Duration;
        songs.push_back(song);
    }
    return songs;
}

void SongPicker::Show(const Songs& songs) {
    // Ends the round: the deadline and any later answer of it are dropped, so they can't replace
    // what shows now.
    asked_.Next();
    songs_ = songs;
    Loading->SetActive(false);
    Failed->SetActive(false);
    Nothing->SetActive(songs.empty());
    ShowTranslated(Nothing->FindDeep("Title")->Get<engine::Label>(),
                   kind_ == Kind::Sung ? "还没有人点歌" : "没有找到歌曲");
    SongList->Start(int(songs.size()), this, &SongPicker::SongRow);
}

void SongPicker::Fail() {
    // Show comes first because it hides Failed and, for an empty list, switches Nothing on; both
    // are then set the other way.
    Show({});
    Nothing->SetActive(false);
    Failed->SetActive(true);
}

Ref<engine::ListRow> SongPicker::SongRow(const Ref<engine::ListView>& list, int index) {
    if (index < 0 || index >= int(songs_.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<TopRankSongItem>()->SetItemData(songs_[std::size_t(index)], *this);
    return row;
}

void SongPicker::GetLength(const std::string& songId, const Callback<int>& got) {
    // A known length is handed over before this method returns, while an unknown one arrives
    // later, so callers have to cope with both.
    if (auto* known = lengths_.Get(songId))
        return got(*known);
    auto take = [=, this](const Shared<PointSingInfo>& info, const std::string&, bool isThere) {
        if (isThere)
            got(lengths_[songId] = info->duration);
    };
    if (auto* library = Library())
        library->RequestAccompaniment(songId, SongQuality::Normal, {this, take}, false);
}

// -- Picking one -------------------------------------------------------------------------------------------------------

void SongPicker::Pick(const Shared<SongDetailsStruct>& song) {
    // Seconds for two tracks on a slow link; only when the voices end is there no answer.
    constexpr float patience = 180;
    const std::string id = song->song_id;
    // The number tells picks of the same song apart. If a song is picked as 4 and again as 5, the
    // answer to 4 finds 5 in the map and is ignored.
    const int number = picks_[id] = ++picked_;
    // Every outcome ends here, and the first one wins: it erases the entry, so that a late answer
    // or the timeout finds nothing to do. The queue is taken at the moment of picking, so the song
    // goes there even if the panel has since been opened for another.
    auto got = [=, this, queue = Queue()](const Shared<PointSingInfo>& info,
                                          const std::string& resourceId, bool isThere) {
        if (auto* pick = picks_.Get(id); !pick || *pick != number)
            return;
        picks_.erase(id);
        // The rows ask IsPicked, so they have to be redrawn after the entry is gone, just as they
        // are below once it is there.
        SongList->Refresh();
        if (isThere && queue)
            queue->UpdataSingleData(song, info, resourceId);
        else
            Toast("点歌返回错误");
    };
    SongList->Refresh();
    auto* library = Library();
    if (!library) // the voices of the room are on their way back
        return got({}, "", false);
    // After a lost link there may be a new library.
    auto ask = [=, this](bool, const List<Shared<SingGroupStruct>>&) {
        if (auto* there = Library())
            there->RequestAccompaniment(id, SongQuality::Normal, {this, got}, true);
        else
            got({}, "", false);
    };
    library->CreatMusic({this, ask});
    // Frees the song for another try if no answer came. Once one has, the number no longer matches
    // and this does nothing.
    engine::CallLater(this, patience, {this, [=] { got({}, "", false); }});
}

// -- Songs that wait ---------------------------------------------------------------------------------------------------

void SongPicker::ShowQueue() {
    auto queue = Queue();
    const auto count = queue ? queue->Songs().size() : 0;
    Nobody->SetActive(count == 0);
    // The list is started once; later calls only change the count and redraw the rows.
    if (!SingList->IsStarted())
        return SingList->Start(int(count), this, &SongPicker::QueueRow);
    SingList->SetCount(int(count));
    SingList->Refresh();
}

Ref<engine::ListRow> SongPicker::QueueRow(const Ref<engine::ListView>& list, int index) {
    auto queue = Queue();
    // The queue may have become shorter since the count was set, so the index is checked against
    // it as it is now.
    if (!queue || index < 0 || index >= int(queue->Songs().size()))
        return {};
    const auto& song = queue->Songs()[std::size_t(index)];
    const auto isSame = [&](const SongQueue::Song& one) {
        return one.UserId == song.UserId && one.SongID == song.SongID;
    };
    // Counts the same user's same song further back. In a queue of A, B, A the first A gets 1 and
    // the last gets 0; when the first one ends, the other still has 0 and keeps its name.
    const auto later = std::ranges::count_if(queue->Songs() | std::views::drop(index + 1), isSame);
    auto row = list->NewRow("item");
    // Named by song, not by place: all move up when one ends. The number tells two of the same song apart.
    row->SetThing(song.UserId + " " + song.SongID + " " + ToText(later));
    row->Get<SingItem>()->SetItemData(song, index);
    return row;
}
