/*
 * Runs the turns of a karaoke room on top of SongQueue. Begins starts the panel, moves the user to
 * the stage and shares the lines as they change; Ends undoes the panel, the sharing and the idle
 * pose. The way back from the stage is left to Changed, which knows who sings next. ShowSinger
 * keeps singer_ and the followed avatar in step with the queue.
 */
#include "games/singing/KtvSongs.h"

#include "components/CLoadComponent.h"
#include "components/music/AudioPatCommonMono.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/SingerShow.h"
#include "games/singing/SingleDataController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AvatarOf.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "server/NetworkController.h"

DESCRIBE(KtvSongs, SongQueue)

KtvSongs::KtvSongs() : SongQueue(ChatMusicPage::MusicA) {
    Watcher::On(MessageTypes::AiCreatSure, {this, &KtvSongs::OnAvatar});
}

// Stores the new idle while comparing it with the old one, so asking for the same one twice makes
// the player stand up just once.
static void SetIdle(ActionIdleExecute idle) {
    auto player = OwnPlayer();
    if (!player || std::exchange(player->actionIdle, idle) == idle)
        return;
    if (!CLoadComponent::GetInstance()->HasAvatar()) // unless they sat down during the song
        PlayerController::GetInstance()->Stand();
}

// Without a panel there is nobody to put the question, so the answer is yes at once.
void KtvSongs::Ask(const Callback<bool>& answered) {
    constexpr float patience = 14;
    if (SingDataMono::Instance)
        SingDataMono::Instance->AskForTurn(patience, answered);
    else
        answered(true);
}

void KtvSongs::Begins(const Shared<SongKrcData>& words, const std::string& resourceId) {
    AudioPatCommonMono::GetInstance()->EnterPlay();
    // TellWords listens before SongBegins runs, so lines that show during that call are shared
    // too.
    if (auto panel = SingDataMono::Instance) {
        panel->readKRCFile->KRCEffect.Add({this, &KtvSongs::TellWords});
        panel->SongBegins(words, resourceId, SingDataMono::Shows::Everything);
    }
    isOnStage_ = true;
    MusicSingMeshSet::MovePerson(true);
    SetIdle(ActionIdleExecute::Song);
    ShowSinger();
}

void KtvSongs::Ends() {
    auto panel = SingDataMono::Instance;
    // A song that isn't playing may still have a question open in the panel, which is taken back.
    // ExitStop is skipped, as it answers the EnterPlay of Begins.
    if (!Playing()) {
        if (panel)
            panel->TakeBackTurn();
        return;
    }
    if (panel) {
        // The listener is removed after this call, so that empty lines raised by
        // ReadKRCFile::Clear in the meantime still reach the room.
        panel->SongEnds(SingDataMono::Shows::Everything);
        panel->readKRCFile->KRCEffect.Remove({this, &KtvSongs::TellWords});
    }
    AudioPatCommonMono::GetInstance()->ExitStop();
    SetIdle(ActionIdleExecute::Default);
}

void KtvSongs::Changed() {
    SongQueue::Changed();
    if (SingDataMono::Instance)
        SingDataMono::Instance->UpdataHeadUI();
    // With two own songs in a row this stays true, and the user remains on the stage between them.
    const bool singsOn = !Songs().empty() && Songs().front().UserId == OwnId();
    // Only who was led there by a song: a game may have its own singer on the stage.
    if (!singsOn && std::exchange(isOnStage_, false))
        MusicSingMeshSet::MovePerson(false);
    ShowSinger();
}

void KtvSongs::TellWords(const std::array<std::string, 3>& lines) {
    NetworkController::GetInstance()->FarEndKRCSync({lines.begin(), lines.end()},
                                                    ChatMusicPage::MusicA);
}

void KtvSongs::RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) {
    SongQueue::RoomJoinOk(room, isReconnect);
    // Someone else's turn may be under way on joining, so the lines kept in the singer's state are
    // shown.
    for (const auto& user : room->Users)
        if (user.UserState && user.UserInfo && user.UserInfo->UserId != OwnId() &&
            user.UserInfo->UserId == singer_)
            MusicSingMeshSet::ReadAlong(*user.UserState);
}

void KtvSongs::Added(const Song& song) { SingleDataController::Instance->UpdataHistoryData(song); }

void KtvSongs::ShowSinger() {
    const bool isOwn = !Songs().empty() && Songs().front().UserId == OwnId();
    // Somebody else's front song counts as sung at once, the user's own only when it plays, since
    // they are asked first.
    const bool isSung = !Songs().empty() && (!isOwn || Playing());
    const std::string singer = isSung ? std::string(Songs().front().UserId) : "";
    // Swapped before comparing: if singer 7 gives way to 9, or to nobody, the old words are
    // cleared; a call with the same singer leaves them.
    const std::string before = std::exchange(singer_, singer);
    if (!before.empty() && before != singer && singer != OwnId())
        MusicSingMeshSet::SetWord({}); // the last singer may have left without clearing their words
    // The avatar may not exist yet. Nothing is followed then, until OnAvatar comes here again.
    auto avatar = isSung ? AvatarOf(singer) : nullptr;
    SingerShow::Follow(avatar ? &avatar->ThisNode() : nullptr);
}
void KtvSongs::OnAvatar(const Ref<Ai>&) { ShowSinger(); }
