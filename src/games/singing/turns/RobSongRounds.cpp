// The rounds of RobSongView: one client leads into a song, and whoever grabs it sings on.
#include "chat/heads/VoiceUISet.h"
#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/voice/PersonalChatVoice.h"
#include "components/icons/ScreenIcon.h"
#include "components/music/AudioPatCommonMono.h"
#include "config/account/MainAccountData.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/picker/GradeSystemUi.h"
#include "games/singing/turns/RobSongClip.h"
#include "games/singing/turns/RobSongMono.h"
#include "games/singing/turns/RobSongRanking.h"
#include "games/singing/turns/RobSongSettlement.h"
#include "games/singing/turns/RobSongView.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "server/NetworkController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/stack/AskedNow.h"

#include <algorithm>
#include <cmath>

enum Topic {
    GameBegins = 2,
    RoundBegins,
    LeadBegins,
    LeadEnds,
    GrabOpens,
    GrabEnds,
    SingBegins,
    RoundEnds,
    GameEnds
};

static void ShowMicrophone(bool shows) {
    if (auto microphone = CommonChatSystemController::Microphone())
        microphone->ShowvoiceButton(shows);
}
static bool IsFirst(const std::vector<std::string>& users) {
    return !users.empty() && users.front() == OwnId();
}
// A phone that slept hears of its turn when others sing already.
static bool IsOver(const Protos::GEvent& turn) {
    const auto lasts = turn.Song ? turn.Song->EndTime : 0; // not all servers say how long one leads
    return lasts > 0 && Begun::At(turn.CreateTime).Since() * 1000 > lasts;
}

// -- From the first to the last ----------------------------------------------------------------------------------------

void RobSongView::GameStartPush(const Protos::GGameStartPush& push) {
    GameStartEd = true;
    robSongMono->ShowGame(true);
    if (push.Hp > 0) // 0: the message came without a body
        robSongMono->HPFunction(push.Hp);
    ShowReadyIcon();
}

void RobSongView::SongGEventPush(const Protos::GEventPush& push) {
    if (!push.E)
        return;
    Protos::GEvent event = *push.E;
    // Some servers tell the number only when the round begins.
    if (event.Round == 0 && current_gEvent)
        event.Round = current_gEvent->Round;
    current_gEvent = event;
    Handle(event);
}

void RobSongView::Handle(const Protos::GEvent& event) {
    if (const auto* lives = event.UsersHp.Get(OwnId()))
        robSongMono->HPFunction(*lives);
    if (event.Round > 0)
        robSongMono->RoundText(event.Round);
    switch (event.Topic) {
    case GameBegins: return BeginGame();
    case RoundBegins: return BeginRound(event);
    case LeadBegins: return Lead(event);
    case GrabOpens:
        AudioPatCommonMono::GetInstance()->EnterPlay();
        if (std::ranges::find(event.Users, OwnId()) != event.Users.end())
            robSongMono->StartRobSong(Begun::At(event.CreateTime));
        return;
    case GrabEnds: return EndGrab(event);
    case SingBegins: return Sing(event);
    case RoundEnds: return EndRound(event);
    case GameEnds: return ShowMicrophone(true);
    default: return;
    }
}

// After a lost link the game may be in another round, with another song.
void RobSongView::CatchUp(const std::vector<Protos::GEvent>& events) {
    Protos::GEvent last = events.back();
    bool hasGrabbed = false;
    for (const auto& event : events) {
        if (event.Round > 0) // some servers tell round and song only when the round begins
            last.Round = event.Round;
        if (event.Song)
            last.Song = event.Song;
        if (event.Topic == GrabEnds)
            hasGrabbed = IsFirst(event.Users);
    }
    if (current_gEvent && current_gEvent->Topic == last.Topic &&
        current_gEvent->Round == last.Round)
        return;
    BeginGame();
    EndTurn();
    current_gEvent = last;
    robState = hasGrabbed && last.Topic == SingBegins;
    const bool isMidway = last.Topic > RoundBegins && last.Topic < RoundEnds;
    if (isMidway && last.Song && last.Song->SongId != robSongMono->clip->Song())
        FetchSong(last);
    Handle(last);
}

bool RobSongView::IsSomebodysTurn() const {
    return current_gEvent && current_gEvent->Topic >= LeadBegins &&
           current_gEvent->Topic < RoundEnds;
}
// Whether that user sings now: whoever loses the link in the middle of a turn leaves their words open.
bool RobSongView::HasTurn(const std::vector<Protos::GEvent>& events, const std::string& userId) {
    auto turn = std::find_if(events.rbegin(), events.rend(), [](const auto& event) {
        const bool isNamedBefore = event.Topic == SingBegins && event.Users.empty();
        return event.Topic != LeadEnds && event.Topic != GrabOpens && !isNamedBefore;
    });
    if (turn == events.rend()) // some servers don't tell
        return true;
    return (turn->Topic == LeadBegins || turn->Topic == GrabEnds || turn->Topic == SingBegins) &&
           std::ranges::find(turn->Users, userId) != turn->Users.end();
}

void RobSongView::BeginGame() {
    GameStartEd = true;
    if (asked_) // the answer isn't here: the room tells who has got a seat
        NetworkController::GetInstance()->RoomRestoreRequest();
    ForgetWish();
    HintBillboard::TakeBack({this, &RobSongView::GiveUpSeat}); // nobody gets up any more
    robSongMono->ShowGame(true);
    robSongMono->result->Exit();
    ShowReadyIcon();
    VoiceUISet::DisAnble();
    ShowMicrophone(false);
    if (auto microphone = CommonChatSystemController::Microphone())
        microphone->CloseVoice2();
}

void RobSongView::BeginRound(const Protos::GEvent& event) {
    EndTurn();
    robSongMono->RoundStart(Begun::At(event.CreateTime));
    FetchSong(event);
}

void RobSongView::FetchSong(const Protos::GEvent& event) {
    if (!event.Song)
        return;
    constexpr double allowance = 3000; // milliseconds
    auto ready = [this, since = Clock::SinceStart()] {
        const double left = allowance - (Clock::SinceStart() - since) * 1000;
        NetworkController::GetInstance()->SongDownloadNotify(OwnId(), robSongMono->clip->Song(),
                                                             (long long)(std::max(left, 0.)));
    };
    robSongMono->clip->Fetch(event.Song->SongId, {this, ready});
}

void RobSongView::SongGameFinishPush(const Protos::GGameFinishPush& push) {
    robSongMono->ClearAllHead(); // who sits down from now on plays the next game
    EndGame();
    robSongMono->result->Enter(push.Users);
}

void RobSongView::EndGame() {
    EndTurn();
    GameStartEd = false;
    current_gEvent.reset();
    robSongMono->ShowGame(false);
    ShowMicrophone(true);
    ShowReadyIcon();
    LeaveQuestion::GameIsOver();
}

// -- Leading into the song ---------------------------------------------------------------------------------------------

void RobSongView::Lead(const Protos::GEvent& event) {
    robSongMono->RoundEnd();
    if (!IsFirst(event.Users))
        return;
    const auto& clip = robSongMono->clip;
    auto leadIn = [this] {         // known when the song plays
        constexpr int early = 100; // milliseconds
        auto lead = robSongMono->readKRCFile->GetCurrentLine();
        lead.wait = std::max(lead.wait - early, 0);
        return lead;
    };
    auto tell = [=, song = clip->Song()] {
        const auto lead = leadIn();
        NetworkController::GetInstance()->SongGSongLeadSingNotify(song, lead.wait, lead.all);
    };
    auto begun = [=, this](bool plays) {
        if (const int wait = leadIn().wait; plays && wait > 0)
            leading_.Start(float(wait) / 1000, {this, tell});
        else
            tell(); // without music there is no lead-in to wait for
    };
    SyncSongPlane(!IsOver(event));
    clip->Play(RobSongClip::With::Singer, {this, begun});
}

// -- Grabbing it -------------------------------------------------------------------------------------------------------

void RobSongView::Grab() {
    if (current_gEvent)
        NetworkController::GetInstance()->SongPoinGrabRequest(int(current_gEvent->Round), OwnId());
}

void RobSongView::SongGrabResponse(const Protos::GrabResponse& response) {
    robState = response.Status;
}

void RobSongView::EndGrab(const Protos::GEvent& event) {
    EndTurn();
    robSongMono->EndRobSong();
    robState = IsFirst(event.Users);
    if (event.Users.empty())
        robSongMono->NoneBodyRobSong();
    else
        robSongMono->RobSongHint(event.Users.front());
}

// -- Singing -----------------------------------------------------------------------------------------------------------

// On the stage, with the face to those who listen, and to the camera.
static void Perform(bool isOn) {
    auto controller = PlayerController::GetInstance();
    if (isOn)
        controller->LetGo();
    MusicSingMeshSet::MovePerson(isOn);
    controller->IsContorl = !isOn;    // last, as leaving a chair gives the stick back
    ScreenIcon::ScreenUIState(!isOn); // icons at the stage would hide the singer's face
    auto player = OwnPlayer();
    if (!player)
        return;
    player->actionIdle = isOn ? ActionIdleExecute::Song : ActionIdleExecute::Default;
    player->Stand();
    auto camera = CameraController::GetInstance()->GetPlayerCamera();
    if (isOn && camera)
        camera->SetCameraRotate(player->ThisNode().Angles().y + 180, 0);
}

void RobSongView::Sing(const Protos::GEvent& event) {
    AudioPatCommonMono::GetInstance()->EnterPlay();
    if (!robState)
        return;
    AskedNow::ToAct();
    sings_ = true;
    Perform(true);
    PersonalChatVoice::Instance()->SayItAgain(); // "nobody hears you" may be said once more
    if (auto microphone = CommonChatSystemController::Microphone())
        microphone->OpenVoice2();
    robSongMono->gradeSystemUi->Enter();
    const float whole = event.Song ? float(event.Song->EndTime) / 1000 : 0;
    auto begun = [=, this, since = Begun::At(event.CreateTime)](bool plays) {
        const float lasts = std::min(whole, float(since.Left(int(std::ceil(whole)))));
        if (plays && lasts > 0)
            robSongMono->QcingStart(lasts);
        else
            TellScore();
    };
    auto play = [=, this] {
        SyncSongPlane(!IsOver(event));
        robSongMono->clip->Play(RobSongClip::With::AccompanimentOnly, {this, begun});
    };
    robSongMono->clip->Await({this, play}); // the song may still load on a slow link
}

void RobSongView::TellScore() {
    if (!current_gEvent)
        return;
    // The last line's, which counts only when the next one begins.
    int best = robSongMono->clip->LastScore();
    for (int score : robSongMono->gradeSystemUi->sorceTotal)
        best = std::max(best, score);
    NetworkController::GetInstance()->SongPointGrabResultNotify(int(current_gEvent->Round), OwnId(),
                                                                best);
}

void RobSongView::EndRound(const Protos::GEvent& event) {
    const bool hasSung = robState;
    EndTurn();
    if (hasSung && event.GrabResult)
        robSongMono->QcFailingORSucceed(event.GrabResult->Status);
    if (event.RoundResult)
        ShowRanking(event.RoundResult->Users);
}

void RobSongView::ShowRanking(const std::vector<Protos::GUser>& users) {
    std::vector<std::string> ranking;
    for (const auto& user : RobSongRanking::Sorted(users))
        ranking.push_back(user.UserId);
    robSongMono->RoundFinishRus(ranking);
}

void RobSongView::EndTurn() {
    leading_.Close();
    AudioPatCommonMono::GetInstance()->ExitStop();
    SyncSongPlane(false);
    if (robSongMono) {
        robSongMono->clip->Stop();
        // Whoever sang may have left without closing their words.
        robSongMono->readKRCFile->ShowCanvasKRC(false);
        SetWord({});
        robSongMono->QcingEnd();
        robSongMono->EndRobSong();
    }
    robState = false;
    if (!std::exchange(sings_, false))
        return;
    robSongMono->gradeSystemUi->Exit();
    Perform(false);
    if (auto microphone = CommonChatSystemController::Microphone())
        microphone->CloseVoice2();
}

void RobSongView::SyncSongPlane(bool isOpen) {
    if (std::exchange(IsKRCSync, isOpen) == isOpen)
        return;
    const auto lyrics = isOpen ? robSongMono->clip->Lyrics() : nullptr;
    NetworkController::GetInstance()->FarEndOpenKRCPlane(isOpen, lyrics ? lyrics->ti : Text(),
                                                         lyrics ? lyrics->ar : Text());
}

// After a short time in the background the last event is handled again: the system may have stopped its music.
void RobSongView::AppBackGround(const GameStateEnum& state, const bool&) {
    constexpr double moment = 6;
    if (state == GameStateEnum::pause) {
        pauseTime = Clock::SinceStart();
        return;
    }
    const bool isBusy = robSongMono->clip->IsPlaying(); // the music has gone on
    if (current_gEvent && !isBusy && Clock::SinceStart() < pauseTime + moment)
        Handle(*current_gEvent);
    robSongMono->readKRCFile->AddWordSEvent();
}
