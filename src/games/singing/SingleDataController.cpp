/*
 * Creates the song queues, opens and closes the singing panel on messages, and exchanges the
 * history of sung songs with the server. On joining a karaoke room with a stage, it empties
 * Hostlist, requests the list and opens the panel. Replies pass through OnMusicList into Hostlist,
 * and musicListTold then tells listeners whether that worked. Reporting a picked song ends in a
 * new request, so the history follows the server rather than a local edit.
 */
#include "games/singing/SingleDataController.h"

#include "chat/voice/PersonalChatVoice.h"
#include "core/events/MessageTypes.h"
#include "games/singing/KtvSongs.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/SingleDataView.h"
#include "games/singing/SpotSongs.h"
#include "net/http/SharedCall.h"
#include "room/RoomSync.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SingleDataController, brask::uikit::BaseController)

using namespace brask::uikit;

void SingleDataController::Init() {
    BaseController::Init();
    Instance = this;
    Create<KtvSongs>();
    // SpotSongs is a SongQueue, whose constructor enters it in the table that SongQueue::Of
    // searches; before this, Of returns null for its page.
    Create<SpotSongs>();
    BindMsg(GameCustomEvent::SingleDataView_Open, {this, &SingleDataController::OpenView});
    BindMsg(GameCustomEvent::SingleDataView_Close, {this, &SingleDataController::CloseView});
    Watcher::On(MessageTypes::RoomJoinOK, {this, &SingleDataController::OpenInKtv});
}

// -- The panel -------------------------------------------------------------------------------------------------------

void SingleDataController::OpenInKtv() {
    auto room = RoomSync::GetInstance();
    if (!room->IsInRoom() || room->GetSceneType() != MSceneType::songKtv ||
        !*MusicSingMeshSet::currentMusicMeshSet)
        return;
    Hostlist.clear(); // of another room
    GetMusicList();
    if (!singleDataView)
        OpenView();
}

void SingleDataController::OpenView() {
    UIManager::Open(singleDataView, EnumUIView::SingleDataView);
}
void SingleDataController::CloseView() { UIManager::Close(singleDataView); }

// -- What was sung ---------------------------------------------------------------------------------------------------

void SingleDataController::GetMusicList() {
    constexpr int OfTheRoom = 3;
    const std::string room = RoomSync::GetInstance()->temproomid;
    asked_.Next();
    // A reply counts only if no newer request has been made and the user is still in the room it
    // was asked for. After two quick calls, only the second one's reply fills Hostlist.
    auto isWanted = [room, isLast = asked_.StillWanted()] {
        return isLast() && room == RoomSync::GetInstance()->temproomid;
    };
    auto take = [=, this](const Json& reply) {
        if (isWanted())
            OnMusicList(reply);
    };
    // Hostlist keeps what it had; listeners learn only that the request failed.
    auto refused = [=, this](const Json&) {
        if (isWanted())
            musicListTold(false);
    };
    SharedCall::Ask(PROTOCOLS::roomKtvMusic,
                    {{"type", OfTheRoom}, {"page", 1}, {"pageSize", 99}, {"room_id", room}},
                    {this, take}, {this, refused}, Asking::Quiet);
}

void SingleDataController::OnMusicList(const Json& reply) {
    Hostlist.clear();
    for (const Json& row : reply["music_list"]["list"].Items()) {
        SongQueue::Song song;
        song.SongID = row["music_id"].AsText();
        song.SongName = row["song_name"].AsText();
        song.AlbumImg = row["album_img"].AsText();
        song.SingerName = row["singer_name"].AsText();
        song.Duration = engine::ToInt(row["duration"].AsText());
        Hostlist.push_back(song);
    }
    // Told after the loop, so listeners find Hostlist complete; an empty list also counts as
    // success.
    musicListTold(true);
}

void SingleDataController::UpdataHistoryData(const SongQueue::Song& song) {
    constexpr int Picked = 2;
    SharedCall::Form form = {{"room_id", std::string(RoomSync::GetInstance()->temproomid)},
                             {"music_id", song.SongID},
                             {"singer_name", song.SingerName},
                             {"song_name", song.SongName},
                             {"album_img", song.AlbumImg},
                             {"mutation_presin", ""},
                             {"duration", song.Duration},
                             {"source", Picked}};
    // Runs once the voice side has answered about the song, since the form needs that answer. It
    // is mutable because it writes to its own copy of the form.
    auto tell = [form, this](const std::string& hasBestPart) mutable {
        form["high"] = hasBestPart;
        SharedCall::Ask(PROTOCOLS::roomKtvChoose, form,
                        Callback<Json>(this, [this](const Json&) { GetMusicList(); }),
                        &SharedCall::Ignore, Asking::Quiet);
    };
    PersonalChatVoice::Instance()->ISHaveHighSong(song.SongID, {this, tell});
}
