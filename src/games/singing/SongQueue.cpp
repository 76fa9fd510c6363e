#include "games/singing/SongQueue.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

DESCRIBE(SongQueue, Object)

static PerWorld<Map<ChatMusicPage, SongQueue*>> queues;
static PerWorld<ChatMusicPage> kept; // the page that has written the room's list last

static bool IsHere(const std::string& userId) {
    return bool(AiController::GetInstance()->GetAIUserInfo(userId));
}

SongQueue::SongQueue(ChatMusicPage page)
    : page_(page), list_({&OwnId, &IsHere, &Clock::SinceStart}) {
    (*queues)[page] = this;
    Watcher::On(MessageTypes::AiCreatSure, {this, &SongQueue::TellNewcomer});
}
SongQueue::~SongQueue() {
    if (auto* known = queues->Get(page_); known && *known == this)
        queues->erase(page_);
}
Ref<SongQueue> SongQueue::Of(ChatMusicPage page) {
    auto* queue = queues->Get(page);
    return queue ? Ref<SongQueue>(*queue) : nullptr;
}
bool SongQueue::IsOwnTurn() {
    return std::ranges::any_of(*queues,
                               [](const auto& one) { return one.second->list_.IsMine(0); });
}

void SongQueue::Write(bool isAddSing) {
    *kept = page_;
    NetworkController::GetInstance()->UpdataSingList(Songs(), isAddSing, page_);
    Changed();
}
void SongQueue::Changed() {
    if (SingDataMono::Instance)
        SingDataMono::Instance->UpDataSingList();
}

// -- What people do with it ----------------------------------------------------------------------------------------------

void SongQueue::UpdataSingleData(const Shared<SongDetailsStruct>& details,
                                 const Shared<PointSingInfo>& info, const std::string& resource) {
    if (resource.empty())
        return Toast("点歌返回错误");
    const auto& user = *MainAccountData::Instance()->userBase;
    Song song;
    song.SongID = std::string(details->song_id);
    song.UserId = user.user_id;
    song.AvartImage = std::string(user.avatar);
    song.SongName = std::string(details->song_name);
    song.SingerName = std::string(details->singer_name);
    song.Duration = info->duration;
    song.AlbumImg = std::string(details->album_img);
    Toast("添加成功");
    Added(song);
    list_.Add(song);
    Write(true);
    if (Songs().size() > 1)
        return;
    EndOthers();
    Sing();
}

void SongQueue::REMOVESing(std::size_t index) {
    if (list_.Remove(index))
        Write(true);
}
void SongQueue::SingTrick(std::size_t index) {
    if (list_.MoveUp(index))
        Write(true);
}
// Who sings it sees that it is gone.
void SongQueue::SkipSong(const Song& song) {
    if (!Songs().empty() && Songs().front() == song)
        Advance();
}

// A second tap right after a skip is ignored: it would skip the next song, or hit what lies below.
bool SongQueue::SwallowsTap() {
    constexpr double moment = 1;
    const double now = Clock::SinceStart();
    const bool isSecond = now < skippedAt_ + moment;
    if (isSecond)
        skippedAt_ = now;
    return isSecond;
}

void SongQueue::SkipOwn() {
    if (!list_.IsMine(0) || SwallowsTap())
        return;
    skippedAt_ = Clock::SinceStart();
    Advance();
}

void SongQueue::Advance() {
    const bool hasChanged = list_.DropFirst();
    Silence();
    if (hasChanged)
        PassOn();
}

void SongQueue::PassOn() {
    const bool isNext = list_.IsMyTurn();
    // True: the next singer isn't somebody else, who would have to be told.
    Write(Songs().empty() || isNext);
    if (isNext)
        Sing();
    else
        LookAgain(3);
}

void SongQueue::GiveUpAll() {
    const bool sang = IsSinging(), hadAny = list_.GiveUp();
    Silence();
    if (hadAny)
        Write(!sang || Songs().empty());
}

// A room may have a booth and a microphone, but the user has one player for both.
bool SongQueue::SingsElsewhere() const {
    return std::ranges::any_of(
        *queues, [this](const auto& one) { return one.second != this && one.second->IsSinging(); });
}
void SongQueue::EndOthers() {
    bool hasEnded = false;
    for (const auto& [page, queue] : *queues)
        if (queue != this && queue->IsSinging()) {
            queue->GiveUpAll();
            hasEnded = true;
        }
    if (hasEnded) // written last, since the room keeps only one list for newcomers
        Write(true);
}

// -- What happens in the room ----------------------------------------------------------------------------------------------

static std::optional<Protos::SingSongStage> Read(const Protos::Nested<Protos::StepState>& room,
                                                 ChatMusicPage page) {
    auto* value = room ? room->Values.Get("SingList") : nullptr;
    if (!value)
        return {};
    auto list = Protos::SingSongStage::Parse(*value);
    if (!list) {
        Log::Warning("a list of songs that can't be read: " + list.error());
        return {};
    }
    *kept = ChatMusicPage(list->ChatMusicPage);
    return *kept == page ? std::optional(*list) : std::nullopt;
}

void SongQueue::RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool) {
    const bool wasHere = std::exchange(isInRoom_, true);
    HearApp(true);
    *kept = ChatMusicPage::None;
    const auto list = Read(room->State, page_);
    if (list || !wasHere)
        return Take(list.value_or(Protos::SingSongStage()),
                    wasHere ? SongList::From::Return : SongList::From::Arrival);
    // The room has lost this list: another one was written later, or the server was restarted.
    if (IsSinging())
        Write(true);
    else
        LookAgain(3);
}
void SongQueue::TellNewcomer(const Ref<Ai>&) {
    if (IsSinging() && *kept != page_)
        Write(true);
}
void SongQueue::SyncPush(const Protos::SyncPush& push) {
    if (auto list = Read(push.RoomState, page_))
        Take(*list, SongList::From::Others);
}

void SongQueue::Take(const Protos::SingSongStage& list, SongList::From from) {
    const bool wasSinging = IsSinging(), isMended = list_.TakeOver(list.Singdata, from);
    if (wasSinging && !IsSinging()) // somebody has skipped the user's song
        Silence();
    if (isMended)
        Write(true);
    else
        Changed();
    if (!list.IsAddSing && list_.IsMyTurn() && !wasSinging)
        return Sing();
    if (!list.IsAddSing && list_.IsMine(1) && !list_.IsMine(0))
        Toast("下一首就轮到你了,请做好准备~");
    LookAgain(3);
}

// Looks whether the next singer is still here: the last one's client may have ended without handing the turn on.
void SongQueue::LookAgain(float seconds) {
    looks_.Next();
    auto look = [this] {
        if (IsSinging())
            return;
        const bool hasDropped = list_.DropAbsent();
        if (list_.IsMyTurn()) {
            Write(true);
            Sing();
        } else if (hasDropped && Songs().empty()) { // nobody follows who would write it
            Write(true);
        } else if (hasDropped) {
            Changed();
        }
    };
    engine::CallLater(this, seconds, looks_.IfWanted(look)).SetRealTime();
}

void SongQueue::UserLevel(const std::string& userId) {
    if (!Songs().empty() && Songs().front().UserId == userId)
        LookAgain(0);
}

void SongQueue::RoomLevel() {
    HearApp(false);
    GiveUpAll();
    looks_.Next();
    list_.Forget();
    isInRoom_ = false;
    Changed();
}
