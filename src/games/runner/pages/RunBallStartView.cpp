/*
 * Lists the songs page by page, plays the chosen one and starts a run with it. GrowingList asks
 * for pages and rows; the first songs to arrive also bring the first choice. Choose sets
 * runBallListData, which the details, the likes, the comments and the start of a run all read. The
 * same song objects are shared with the rows, so a change to one shows in the list after Refresh.
 * Starting a run closes this page before the run's page opens.
 */
#include "games/runner/pages/RunBallStartView.h"

#include "components/music/MusicLoopControl.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/ListView.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "games/runner/GM_EventName.h"
#include "games/runner/RunBallGameList.h"
#include "games/runner/RunBallMgr.h"
#include "games/runner/RunBallProxy.h"
#include "games/runner/pages/UIRunBallViewCtr.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "scene/RoomSceneController.h"
#include "social/posts/PinLunSp.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

using engine::PeersText;

DESCRIBE(RunBall_SongItem, Behaviour,
         FIELDS(songIcon, txt_songName, txt_ownName, txt_dianZan, Stars, earned),
         METHODS(ChooseFun))
DESCRIBE(RunBallStartView, GrowingList,
         FIELDS(rawImage_songIcon, rawImage_ownIcon, rawImage_bgIcon, txt_songName, txt_ownName,
                txt_dianzan, txt_hot, txt_pass, txt_pinLun, playIcon, likeIcon, Start, Won,
                tran_song, song),
         METHODS(MusicPlayOrStop, DianZan, PinLunOpen, OpenAchieveMent, PlayFun, BackFun))

constexpr float Turns = 36; // degrees a second

static void ShowCover(const Ref<engine::Picture>& cover, const RunBallListData& song) {
    cover->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(song.game_id)));
    PictureLoader::Show(cover, song.game_icon, DownType::Texture);
}
// A song may come without a master; its author is then left blank.
static std::string AuthorOf(const RunBallListData& song) {
    return song.master ? PeersText(song.master->nickname) : "";
}

// -- The songs -----------------------------------------------------------------------------------------------------

void RunBallStartView::Created() {
    audioSource = ThisNode().Add<MusicLoopControl>();
    // Remembers the song of the last run, so that FirstChoice can return to it.
    if (auto game = GMEditor::RunBallMgr::Instance())
        played_ = game->GetGameId();
    // Nothing is chosen yet, so the details are hidden and the buttons dead until Choose switches
    // them on.
    song->SetActive(false);
    for (const auto& button : {Start, Won})
        button->SetInteractable(false);
    // Comes last, so that played_ and the player are ready should the base class ask for songs at
    // once.
    GrowingList::Created();
}

void RunBallStartView::Ask(const Callback<bool>& done) {
    constexpr float pause = 0.2f;
    // The list would lack the stars of a run that is still being sent.
    if (WebManager::IsAnyInTurn(PROTOCOLS::musicGameEnd))
        return void(engine::CallLater(this, pause, {this, [=, this] { Ask(done); }}));
    auto came = [=, this](const Shared<RunBallGameList>& list) {
        pages_.Add(list->list, list->total, &RunBallListData::game_id);
        // Tests for a choice, not for page one: a song chosen already is never replaced by a later
        // page, and an empty answer leaves the first choice to the next one. It also guarantees
        // FirstChoice at least one row.
        const bool isFirst = !runBallListData && !pages_.rows.empty();
        if (isFirst)
            Choose(FirstChoice());
        // The list hears of the new rows before BringIntoSight moves to one of them.
        done(true);
        if (isFirst)
            BringIntoSight();
    };
    SharedCall::Ask(
        PROTOCOLS::gameRunBallList, {{"page", pages_.page + 1}},
        SharedCall::Read<RunBallGameList>("game_list", IfWanted(came)),
        [done](const Json&) { done(false); }, Asking::Quiet);
}

// Needs at least one row. A song that isn't among the rows loaded so far gives way to the first
// one. The reference points into pages_.rows, so it holds only until these change; Choose takes
// its own share of the song.
const Shared<RunBallListData>& RunBallStartView::FirstChoice() const {
    auto played = std::ranges::find_if(
        pages_.rows, [this](const auto& song) { return song->game_id == played_; });
    return played == pages_.rows.end() ? pages_.rows.front() : *played;
}

void RunBallStartView::BringIntoSight() {
    // Looks for the same object, not the same id. It is always found, as the choice was just made
    // from these rows.
    const auto index = std::ranges::find(pages_.rows, runBallListData) - pages_.rows.begin();
    list->MoveTo(int(index));
}

void RunBallStartView::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const auto& song = pages_.rows[std::size_t(index)];
    // Compares with the choice each time a row is shown, which is why Choose ends with a Refresh:
    // the mark moves from the old row to the new.
    row->Get<RunBall_SongItem>()->SetData(song, song == runBallListData);
}

void RunBall_SongItem::SetData(const Shared<RunBallListData>& song, bool isChosen) {
    // Kept for ChooseFun, which hands this same object back to the page; the comparisons there
    // rely on that.
    runBallListData = song;
    ShowCover(songIcon, *song);
    txt_songName->SetText(PeersText(song->game_name));
    txt_ownName->SetText(AuthorOf(*song));
    ConstantUtils::SetLargeNumber(txt_dianZan, song->star_num);
    for (int i = 0; i < int(earned.size()); ++i)
        earned[std::size_t(i)]->SetActive(i < song->pass_star);
    using Colours = engine::ControlLook::Colours;
    // A row that isn't chosen passes an empty look instead of skipping the call, or a row that was
    // chosen before would keep its colours.
    look_.Show(ThisNode(), ThisNode().Get<engine::Picture>(),
               isChosen ? std::optional(Colours{.fill = "card",
                                                .ink = engine::Theme::Current().colours["ink"]})
                        : std::nullopt,
               Stars);
}
void RunBall_SongItem::ChooseFun() {
    ThisNode().GetAbove<RunBallStartView>()->Choose(runBallListData);
}

// -- The chosen one ------------------------------------------------------------------------------------------------

void RunBallStartView::Choose(const Shared<RunBallListData>& chosen) {
    // A tap on the chosen song does nothing, so its music doesn't start over.
    if (runBallListData == chosen)
        return;
    // Must be set before the rest: PinLunNumShow, ShowLikes and Play all read the song from here,
    // not from the parameter.
    runBallListData = chosen;
    song->SetActive(true);
    for (const auto& button : {Start, Won})
        button->SetInteractable(true);
    ShowCover(rawImage_songIcon, *chosen);
    // game_image can list several pictures with commas between them; the first is the background.
    // Without a comma the whole text is used.
    PictureLoader::Show(rawImage_bgIcon, engine::Split(chosen->game_image, ",")[0],
                        DownType::Texture);
    PictureLoader::ShowHead(rawImage_ownIcon, chosen->master ? chosen->master->avatar : "");
    txt_songName->SetText(PeersText(chosen->game_name));
    txt_ownName->SetText(AuthorOf(*chosen));
    ConstantUtils::SetLargeNumber(txt_hot, chosen->visit_num);
    PinLunNumShow(chosen->comment_num);
    txt_pass->SetText(Format(Translated("{0}%的人跳完"), chosen->pass_rate));
    ShowLikes();
    Refresh();
    Play();
}

void RunBallStartView::Play() {
    audioSource->AddClip(MusicLoopControl::ForEver, {{runBallListData->music_url}});
}
void RunBallStartView::MusicPlayOrStop() {
    // There is no pause to return from: stopping clears the clips, and playing adds the song
    // again.
    if (audioSource->IsPlaying())
        audioSource->ClearAll();
    else
        Play();
}
void RunBallStartView::PerFrame() {
    GrowingList::PerFrame();
    if (!runBallListData)
        return;
    playIcon->SetIcon(audioSource->IsPlaying() ? "pause" : "play");
    // The record stands still while the song is loading. Scaled by the frame's time, it turns 36
    // degrees a second at any frame rate, a full turn in ten seconds; at 60 frames a second that
    // is 0.6 degrees each.
    if (audioSource->IsPlaying() && !audioSource->IsLoading())
        tran_song->SetLocalRotation(
            tran_song->LocalRotation() *
            Quaternion::FromAxis(Vector3::Forward, -Turns * Clock::FrameTime()));
}

void RunBallStartView::ShowLikes() {
    likeIcon->SetIcon(runBallListData->is_stared ? "like-on" : "like");
    ConstantUtils::SetLargeNumber(txt_dianzan, runBallListData->star_num);
}
void RunBallStartView::DianZan() {
    const bool likes = !runBallListData->is_stared;
    // Holds on to the song that was tapped, since another may be chosen before the answer. The
    // song is changed at once: 41 likes become 42, and taking it back gives 41 again. A late undo
    // then corrects the old song and its row, while ShowLikes goes on showing the current choice.
    auto show = [this, song = runBallListData](bool isLiked) {
        song->is_stared = isLiked;
        song->star_num += isLiked ? 1 : -1;
        ShowLikes();
        Refresh();
    };
    show(likes);
    RunBallProxy::MusicGameStarFun(runBallListData->game_id, likes ? "1" : "2",
                                   {this, [=, song = runBallListData] {
                                        // No other tap has changed it meanwhile.
                                        if (song->is_stared == likes)
                                            show(!likes);
                                    }});
}

// -- Ways from here ------------------------------------------------------------------------------------------------

void RunBallStartView::PinLunOpen() {
    // Listens only from now on: counts of the room's comments may still arrive before.
    Watcher::Off(PinLunSp2::RunBallCommentNum, {this, &RunBallStartView::PinLunNumShow});
    // The line before removes an earlier registration, so opening the comments repeatedly leaves
    // just one listener.
    Watcher::On(PinLunSp2::RunBallCommentNum, {this, &RunBallStartView::PinLunNumShow});
    SendMessage(GameCustomEvent::OPen_PinLun2_View, std::string(runBallListData->game_id));
}
void RunBallStartView::PinLunNumShow(const int& comments) {
    // Stored in the song as well, so the new number is still there when it is chosen again later.
    runBallListData->comment_num = comments;
    ConstantUtils::SetLargeNumber(txt_pinLun, comments);
}
void RunBallStartView::OpenAchieveMent() {
    // The preview stops before the other page opens. That page gets only the songs loaded so far,
    // so its sum covers just these.
    audioSource->ClearAll();
    SendMessage(GameCustomEvent::Open_MusicGameTask, pages_.rows);
}
void RunBallStartView::BackFun() { UIRunBallViewCtr::Instance()->BackToHub(); }

void RunBallStartView::PlayFun() {
    // A run needs both a room and a song; without either the tap does nothing.
    const auto& room = RoomSceneController::GetInstance()->GetRoomData();
    if (!room || !runBallListData)
        return;
    // Copied before CloseView, because closing may take this page, and the song it holds, away.
    const std::string game = runBallListData->game_id, roomId = room->room_id;
    UIRunBallViewCtr::Instance()->CloseView();
    // The run's page opens before ReadData goes out, so that it can be there to hear the song and
    // the room.
    SendMessage(GameCustomEvent::Open_RunBall, game);
    Watcher::Dispatch(GM_EventName::ReadData, game, roomId);
}
