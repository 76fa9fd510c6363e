/*
 * Plays a list of films on a screen and keeps it in step with the other users. RequestComplete
 * takes the list, and Enter makes the sound and the player. Choices then come through VideoPlay,
 * from the user by AddVideoData or from others by PushVideoInfo, and GoOnWith starts the film by
 * its kind. The player's events drive the rest: an end leads to the next film, a failure drops the
 * film or waits, and readiness lets CatchUp skip what was missed. Early choices, the stage's
 * picture and the mute flag are shared by all screens.
 */
#include "components/screens/VideoBinderComponent.h"

#include "assets/download/DownLoadController.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/screens/ScreenReceiveData.h"
#include "components/screens/WatchMovieVideoMonoProxy.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Material.h"
#include "engine/sound/SoundSource.h"
#include "engine/video/VideoPlayer.h"
#include "media/OnlineVideoPlayer.h"
#include "net/Begun.h"
#include "player/PlayerAudioMgr.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/light/LightShowControll.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>
#include <cmath>

DESCRIBE(VideoBinderComponent, ComponentUniBase)

using AnimatorEditor::ScreenVideoSelect;
using engine::SoundSource;
using engine::VideoPlayer;
using ObjComponentConfig::VideoBinderSaveData;

// Choices from before a screen had its films: the last one of each user, by their ids, and the room's for each screen,
// by its guid.
static PerVisit<Map<std::string, Protos::PushRoomVideo>> early;

// What the stage's camera sees, while somebody sings.
static PerVisit<Ref<engine::Texture>> stagePicture;

static PerWorld<bool> isMuted; // kept when the user changes rooms

static bool IsAddress(const std::string& text) {
    return text.starts_with("http://") || text.starts_with("https://");
}

// "films/a.mp4?x=1" gives "a.mp4". The query is cut first, as it may hold slashes of its own.
static std::string FileName(const std::string& address) {
    std::string path = address.substr(0, address.find_first_of("?#"));
    return path.substr(path.rfind('/') + 1);
}

void VideoBinderComponent::Share() {
    SharedKeys::Hear<Protos::PushRoomVideo>(
        "PushRoomVideo", [](const Protos::PushRoomVideo& message, const SharedBy& by) {
            PushVideoInfo(message, by.userId);
        });
}

void VideoBinderComponent::InitComplete() {
    if (data->playType == VideoBinderSaveData::LightShow)
        LightShowControll::GetInstance()->AddLightShowTypes(selement());
    else
        CLoadComponent::GetInstance()->AddVideoelement(selement()->guid);
}

// -- Its surface and its sound ---------------------------------------------------------------------------------

void VideoBinderComponent::RequestComplete(const List<Film>& films) {
    data->screenVideos = films;
    // The limit comes with the first film; an empty list leaves the former one in force.
    if (!films.empty())
        video_limit = films.front()->videoLimit;
    for (const Film& film : films)
        if (!film->HasName())
            Name(film);
    // SetKTVCamera goes through this list when the stage's picture changes.
    if (data->playType == VideoBinderSaveData::Singing)
        VideoKTV->push_back(this);
    Enter();
    // Without a player PushVideoInfo would just store the choices again. The loop runs over a
    // copy, because PushVideoInfo erases entries from early. An entry whose key is the screen's
    // guid is the room's own record and is passed with an empty user id.
    if (m_videoPlayer)
        for (const auto& [by, chosen] : Map(*early))
            if (chosen.Guid == selement()->guid)
                PushVideoInfo(chosen, by == chosen.Guid ? "" : by);
    if (ISEnter) // the user has come near before the films were there
        Play();
}

// A file gets its name at once, a page when its title has loaded. The callback holds the film
// itself, so it may come after the film has left the list.
void VideoBinderComponent::Name(const Film& film) {
    if (film->type == ScreenVideoSelect::File)
        film->videoName = ScreenVideoSelect::NameOf(film->video_url);
    else if (film->type == ScreenVideoSelect::Page)
        OnlineVideoPlayer::LoadTitle(film->video_url,
                                     [film](const std::string& title) { film->videoName = title; });
}

void VideoBinderComponent::Enter() {
    // The screen is entered here even if it has no surface to play on, and again at each call.
    ScreenReceiveData::Instance()->CurrenSceneVideoInfo[selement()->guid] = selement();
    auto surface = ThisNode().FindDeep("pm");
    if (!surface)
        return;
    // Sound and player are made once; a later call just starts the first film again. The sound
    // comes first, as MakePlayer hands it to the player.
    if (!m_videoPlayer) {
        MakeSound(*surface);
        MakePlayer(*surface);
    }
    if (!data->screenVideos.empty())
        VideoPlay(data->screenVideos.front());
}

void VideoBinderComponent::MakeSound(Node& surface) {
    m_audioSource = surface.Add<SoundSource>();
    m_audioSource->volume = std::clamp(data->Volume, 0.f, 1.f);
    SetMuted();
    if (data->VolumeSourceType == 0)
        return;
    m_audioSource->space = 1;
    m_audioSource->spread = 360;
    m_audioSource->rolloff = engine::Rolloff::Linear;
    // Despite their names, minVolume and maxVolume are distances here: the sound is full up to the
    // first and fades evenly towards the second.
    m_audioSource->nearest = data->minVolume;
    m_audioSource->farthest = data->maxVolume;
}

void VideoBinderComponent::MakePlayer(Node& surface) {
    // Any Adaptiv but 0 gives an upright picture of 256 by 512, 0 a wide one of 512 by 256.
    m_renderTexture =
        data->Adaptiv != 0
            ? Create<engine::Texture>(engine::TextureInfo{.width = 256, .height = 512})
            : Create<engine::Texture>(engine::TextureInfo{.width = 512, .height = 256});
    m_videoPlayer = surface.Add<VideoPlayer>();
    m_videoPlayer->target = m_renderTexture;
    m_videoPlayer->source = m_audioSource;
    m_videoPlayer->ended.Add({this, &VideoBinderComponent::PlayEndToNext});
    m_videoPlayer->failed.Add({this, &VideoBinderComponent::OnFailed});
    // CatchUp has to wait for this event, as it reads the length of the film.
    m_videoPlayer->prepared.Add({this, [this] {
                                     StartPlayerEvent(m_videoPlayer, currentUrl);
                                     CatchUp();
                                 }});
    SetRenderCamera(ShowsStage() ? *stagePicture : m_renderTexture);
}

bool VideoBinderComponent::ShowsStage() const {
    return data->playType == VideoBinderSaveData::Singing && *stagePicture;
}

// While the screen shows the singer, its film is mute, too.
void VideoBinderComponent::SetMuted() {
    // There is no sound before Enter has found a surface, but VideoSourceState asks every screen.
    if (m_audioSource)
        m_audioSource->isMuted = *isMuted || ShowsStage();
}

void VideoBinderComponent::SetRenderCamera(const Ref<engine::Texture>& picture) {
    auto surface = ThisNode().FindDeep("pm");
    auto renderer = surface ? surface->GetBelow<engine::Renderer>() : nullptr;
    if (!renderer)
        return;
    // The material is made once and kept; later calls just change its picture.
    if (!surface_)
        surface_ = Create<engine::Material>("unlit");
    surface_->SetTexture("_BaseMap", picture);
    renderer->SetMaterials({surface_});
}

// Black until a film is loaded: the last one would show under its name.
void VideoBinderComponent::Darken() {
    // Four zero bytes for each pixel: 512 by 256 takes 524288 bytes.
    const int width = m_renderTexture->Width(), height = m_renderTexture->Height();
    m_renderTexture->Update(0, 0, width, height,
                            std::vector<std::uint8_t>(std::size_t(width * height * 4)));
}

// -- What it plays -----------------------------------------------------------------------------------------------

void VideoBinderComponent::VideoPlay(const Film& film) {
    // AddVideoData compares this count to see whether another film was chosen while a title
    // loaded. The missed seconds belong to the film before, so who wants to skip in the new one
    // sets them after this call.
    ++chosen_;
    missed_ = 0;
    GoOnWith(film);
}

// Without counting as a choice, so that a link added meanwhile still plays.
void VideoBinderComponent::GoOnWith(const Film& film) {
    if (!m_videoPlayer)
        return;
    // The page player works through the same m_videoPlayer, so both are stopped before either
    // starts anew.
    if (m_youtubePlayer)
        m_youtubePlayer->Stop();
    m_videoPlayer->Stop();
    // A film that starts again keeps its last picture, as that is still its own.
    if (currentUrl != film)
        Darken();
    currentUrl = film;
    // Makes a pending call from OnNoAnswer void, which would otherwise skip the film that starts
    // now.
    film_.Next();
    isNew_ = true;
    m_videoPlayer->stretches = film->video_type == "1";
    if (film->type == ScreenVideoSelect::File) {
        // OnFailed works on currentUrl, which is why that is set before the film is looked at.
        if (!IsAddress(film->video_url))
            return OnFailed("no address of a film");
        m_videoPlayer->SetAddress(film->video_url);
        m_videoPlayer->Play();
    } else if (film->type == ScreenVideoSelect::Page) {
        if (!m_youtubePlayer) {
            m_youtubePlayer = ThisNode().Add<OnlineVideoPlayer>();
            m_youtubePlayer->videoPlayer = m_videoPlayer;
            m_youtubePlayer->failed.Add({this, &VideoBinderComponent::OnFailed});
        }
        m_youtubePlayer->Play(film->video_url);
    } else if (film->type == ScreenVideoSelect::Album) {
        std::string name = FileName(film->video_url);
        auto play = [=, this](bool isThere) {
            // Another film may have been chosen during the download; its player must not be given
            // this file.
            if (currentUrl != film)
                return;
            // A failed download counts as a missing answer, not as a bad film, so the film keeps
            // its place in the list.
            if (!isThere)
                return OnNoAnswer();
            m_videoPlayer->SetAddress(DownLoadController::FilmFile(name));
            m_videoPlayer->Play();
        };
        DownLoadController::GetInstance()->AlbunVideoDown(name, {this, play}, DownType::Album);
    }
}

// The distance from rend is the index of the current film plus one. Of A, B and C, B gives 2 and
// so C, while C gives 3, which wraps to 0 and so A. A film not in the list is followed by the
// first. Searching from the back takes the last place of a film listed twice.
VideoBinderComponent::Film VideoBinderComponent::Next() const {
    const auto& films = data->screenVideos;
    if (films.empty())
        return nullptr;
    auto last = std::find(films.rbegin(), films.rend(), currentUrl);
    std::size_t next = last == films.rend() ? 0 : std::size_t(films.rend() - last);
    return films[next % films.size()];
}

void VideoBinderComponent::CatchUp() {
    constexpr double unnoticed = 0.5;
    // Less than half a second isn't worth a jump and stays in missed_.
    if (missed_ < unnoticed)
        return;
    const double length = m_videoPlayer->Info().length;
    double time = m_videoPlayer->Time() + std::exchange(missed_, 0);
    // With 130 seconds missed of a lone film of 100, it goes on at 30.
    if (length > 0 && Next() == currentUrl) // the only one, round and round
        time = std::fmod(time, length);
    if (time < length || length <= 0)
        return m_videoPlayer->SetTime(time);
    // In a longer list the rest goes to the next film: 130 seconds missed of 100 leave 30, and
    // CatchUp runs again when that film is prepared. A length of 0 or less is taken as unknown,
    // and the time is set as it is.
    missed_ = time - length;
    PlayEndToNext();
}

// Uses GoOnWith, not VideoPlay, which would clear the seconds CatchUp has carried over.
void VideoBinderComponent::PlayEndToNext() {
    if (Film next = Next())
        GoOnWith(next);
}

// Drops the film from the list here; only who may operate the screen takes it from everybody's.
void VideoBinderComponent::OnFailed(const std::string& why) {
    Log::Warning("播放失败 " + why);
    if (why.starts_with(engine::VideoReader::NoAnswer))
        return OnNoAnswer();
    // The next film is looked up while the failed one is still in the list; afterwards its place
    // would be lost and the list would start from the top.
    Film film = currentUrl, next = Next();
    // A saved copy may be damaged: downloads it anew, once.
    if (film->type == ScreenVideoSelect::Album) {
        DownLoadController::DropVideo(m_videoPlayer->Address());
        // The first failure stores the film in renewed_ and starts it again; if it fails once
        // more, the two are equal and it is dropped like other films.
        if (std::exchange(renewed_, film) != film)
            return GoOnWith(film);
    }
    if (MayControl(OwnId())) // first, as the next film may fail at once
        RemoveVideoData(film);
    else
        std::erase(data->screenVideos, film);
    // When the failed film was the only one, Next gave the film itself, and nothing is left to
    // play.
    if (next && next != film)
        GoOnWith(next);
    else
        m_videoPlayer->Stop();
}

// The film stays in the list, as the link may be bad. Without a link all films fail at once, hence the pause.
void VideoBinderComponent::OnNoAnswer() {
    constexpr float pause = 5;
    m_videoPlayer->Stop();
    // A failure at second 100 after a quiet time moves on at once. If the next film fails at 101,
    // that is within 5 seconds, so the one after it waits until 106. A lone film waits in either
    // case and is then tried again.
    const bool isFirst = Clock::SinceStart() > unansweredAt_ + pause;
    unansweredAt_ = Clock::SinceStart();
    if (isFirst && Next() != currentUrl)
        return PlayEndToNext();
    // IfWanted drops the call if another film has started by then.
    engine::CallLater(this, pause, film_.IfWanted(this, &VideoBinderComponent::PlayEndToNext));
}

VideoBinderComponent::Film VideoBinderComponent::Known(const std::string& address) const {
    for (const Film& film : data->screenVideos)
        if (film->video_url == address)
            return film;
    return nullptr;
}

// In a full list it takes the place of the oldest one that doesn't play.
void VideoBinderComponent::Append(const Film& film) {
    // With a limit of 3 and A, B, C in the list, a new D gives A, C, D while A plays, and B, C, D
    // while B or C does. If the playing film is the only one, it stays and the list grows by one.
    auto& films = data->screenVideos;
    if (!films.empty() && int(films.size()) >= video_limit) {
        if (films.front() != currentUrl)
            films.erase(films.begin());
        else if (films.size() > 1)
            films.erase(films.begin() + 1);
    }
    films.push_back(film);
}

void VideoBinderComponent::AddVideoData(const Film& film, const Callback<>& done, bool play) {
    // The address decides whether two films are the same; the one already listed is played, and
    // nothing is sent to the server's list.
    if (Film known = Known(film->video_url)) {
        Toast("添加成功");
        if (play) {
            VideoPlay(known);
            Announce(known);
        }
        return;
    }
    Append(film);
    if (film->type == ScreenVideoSelect::File) {
        if (film->videoName.empty()) // a pasted link
            film->videoName = ScreenVideoSelect::NameOf(film->video_url);
        Make(film, done, play);
    } else if (film->type == ScreenVideoSelect::Page) {
        // The title comes later, so the choice is numbered now. If this is choice 5 and another
        // film makes it 6 before the title arrives, the film is added but doesn't start.
        auto known = [=, this, number = play ? ++chosen_ : 0](const std::string& title) {
            film->videoName = title;
            // A film tapped on the list plays already, but without a name the others weren't told: for all it begins
            // now.
            const bool isWanted = currentUrl == film || (play && number == chosen_);
            Make(film, done, isWanted);
        };
        OnlineVideoPlayer::LoadTitle(film->video_url, {this, known});
    }
}

// Called once the name is settled. The film plays and is announced before the server has answered,
// so the two callbacks below put the lists in step afterwards.
void VideoBinderComponent::Make(const Film& film, const Callback<>& done, bool play) {
    if (film->videoName.empty()) // films without a name aren't told to the others
        film->videoName = ScreenVideoSelect::Unnamed;
    done();
    Toast("添加成功");
    if (play) {
        VideoPlay(film);
        Announce(film);
    }
    auto added = [=, this] { // takes it down again if it failed before the server had it
        if (!data->screenVideos.Contains(film))
            WatchMovieVideoMonoProxy::DeleteRoomVideoNetwork(selement()->guid, film->videoId);
    };
    // If the server doesn't take the film, it leaves the list here too. It may still be playing;
    // then the first film of the list follows it.
    auto takeBack = [=, this] { std::erase(data->screenVideos, film); };
    WatchMovieVideoMonoProxy::AddRoomVideoNetwork(selement()->guid, film, {this, added},
                                                  {this, takeBack});
}

void VideoBinderComponent::Announce(const Film& film) const {
    NetworkController::GetInstance()->PushRoomVideo(
        selement()->guid, film->video_url, film->video_type, film->type, true, film->videoName);
}

void VideoBinderComponent::RemoveVideoData(const Film& film) {
    // A film that is no longer in the list was taken out before, so the server isn't asked again.
    if (std::erase(data->screenVideos, film) > 0)
        WatchMovieVideoMonoProxy::DeleteRoomVideoNetwork(selement()->guid, film->videoId);
}

// Handles a choice told by somebody else or by the room: checks it, keeps it if the screen isn't
// ready, checks the sender's right, adds the film if it is new and plays it if it should run now.
void VideoBinderComponent::PushVideoInfo(const Protos::PushRoomVideo& message,
                                         const std::string& userId) {
    auto element = SceneElement::Find(message.Guid);
    auto screen = element ? element->Get<VideoBinderComponent>() : nullptr;
    if (message.Type == ScreenVideoSelect::File && !IsAddress(message.VideoUrl))
        return Log::Warning("somebody chose what is no film");
    // One entry is kept for each sender; the room's record has no sender and goes by the screen's
    // guid instead.
    const std::string by = userId.empty() ? std::string(message.Guid) : userId;
    // A newer message makes the older one void even if it isn't stored itself. This also frees the
    // place, so a sender already listed can still be stored when the limit is reached.
    early->erase(by);
    if (!screen || !screen->m_videoPlayer) {
        constexpr std::size_t most = 100; // a room has fewer people and screens
        if (!message.Guid.empty() && early->size() < most)
            (*early)[by] = message;
        return;
    }
    // The sender is "" for the room's own record, which counts only if all may choose.
    if (!screen->MayControl(userId)) {
        if (!userId.empty())
            Log::Warning(userId + " chose a film where others do");
        return;
    }
    // Uses the film already listed, with its name and server id, rather than adding a second one
    // with the same address.
    Film film = screen->Known(message.VideoUrl);
    if (!film) {
        film = Create<ScreenVideoSelect>();
        film->video_url = message.VideoUrl;
        film->videoName = message.VideoName;
        film->video_type = message.VideoType;
        film->type = message.Type;
        screen->Append(film);
    }
    // The film stays in the list even if it isn't to play now or another choice comes before it.
    if (!message.Isplaying ||
        !NetworkController::GetInstance()->GivesWay("PushRoomVideo", message, userId))
        return;
    screen->VideoPlay(film);
    // Set after VideoPlay, which resets it to 0. The film then starts as far in as the choice is
    // old, once it is prepared.
    screen->missed_ = Begun::AsTold().Since();
    Watcher::Dispatch(RoomEvents::OthersChose, "PushRoomVideo", message.Serialize());
}

// -- The user before it --------------------------------------------------------------------------------------------

// The room's settings say who rules it; people may claim anything of themselves.
bool VideoBinderComponent::MayControl(const std::string& userId) const {
    // With 0 anybody may choose, with 1 the room's owner, with other values its managers too.
    // While the room isn't known, or for an empty id, a limited screen refuses.
    if (data->ControlLimit == 0)
        return true;
    auto panel = CommonChatSystemController::GetInstance()->commonChatSystemView;
    auto room = panel ? panel->people->customScenes : nullptr;
    return room && !userId.empty() && // public rooms have no owner
           (room->master_uid == userId ||
            (data->ControlLimit != 1 && room->manager.Contains(userId)));
}

void VideoBinderComponent::Play() {
    // Set even if the list is empty, so that RequestComplete can call this again when the films
    // arrive.
    ISEnter = true;
    if (!data->screenVideos.empty())
        HandControl(this);
}

void VideoBinderComponent::Stop() {
    // Cleared before the search below, which would otherwise find this very screen.
    ISEnter = false;
    // If another screen has the control, leaving this one changes nothing.
    if (*currenClickVideo && *currenClickVideo != this)
        return;
    Ref<VideoBinderComponent> beside; // another screen before which the user stands
    for (const auto& element : SceneElement::WithComponent(ComponentClass::VideoBinderSave))
        if (auto screen = element->Get<VideoBinderComponent>();
            screen && screen->ISEnter && !screen->data->screenVideos.empty())
            beside = screen;
    // With no other screen near, this is null, which clears the current screen and reports that
    // there is no control.
    HandControl(beside);
}

void VideoBinderComponent::HandControl(const Ref<VideoBinderComponent>& screen) {
    *currenClickVideo = screen;
    (*remoteControl)(screen && screen->MayControl(OwnId()));
}

void VideoBinderComponent::RenewControl() {
    // The screen stays the same, but MayControl is asked anew, as the user's rights may have
    // changed.
    if (*currenClickVideo)
        HandControl(*currenClickVideo);
}

void VideoBinderComponent::OpenClickUI(bool open) {
    if (open)
        SendMessage(GameCustomEvent::WatchMovieVideoCotrollerOpen, Ref<VideoBinderComponent>(this));
}

void VideoBinderComponent::YoutubePath(int frameTime, float part) {
    Log::Info("FrameLenth  时长" + ToText(frameTime));
    if (m_youtubePlayer)
        m_youtubePlayer->SkipToPercent(part);
}

void VideoBinderComponent::Destroyed() {
    if (ISEnter) // without its box, nothing tells that the user has left
        Stop();
    // The texture and the material were made by this screen and go with it.
    Destroy(m_renderTexture);
    Destroy(surface_);
}

void VideoBinderComponent::PerFrame() {
    // Seconds; after a longer sleep the film goes on from where it was.
    constexpr float slept = 2, longest = 300;
    const float passed = Clock::RealFrameTime();
    // Read and cleared in each frame, so it holds for the frame after a start. Such a film already
    // has its missed seconds, and adding the sleep would count them twice.
    const bool isNew = std::exchange(isNew_, false); // by a message that came on waking
    // A gap of 3 seconds is made up for, one of 400 is not. Seconds still waiting count too: 200
    // and then 120 exceed the limit, and the 120 are left out.
    if (passed > slept && missed_ + passed < longest && m_videoPlayer && !isNew &&
        (m_videoPlayer->IsPlaying() || !m_videoPlayer->IsPrepared())) {
        missed_ += passed;
        if (m_videoPlayer->IsPrepared()) // CatchUp is called when it is
            CatchUp();
    }
    if (UpdataPlayerEvent)
        UpdataPlayerEvent(m_videoPlayer, currentUrl);
}

// -- All screens ------------------------------------------------------------------------------------------------------

void VideoBinderComponent::VideoSourceState(bool mute) {
    *isMuted = mute;
    // The flag is set before this loop, because SetMuted reads it.
    for (const auto& element : SceneElement::WithComponent(ComponentClass::VideoBinderSave))
        if (auto screen = element->Get<VideoBinderComponent>())
            screen->SetMuted();
    LightShowControll::GetInstance()->SetSilent(mute);
    PlayerAudioMgr::instance()->SetAllAudioVolume(mute);
}

void VideoBinderComponent::SetKTVCamera(const Ref<engine::Texture>& camera) {
    *stagePicture = camera;
    // A screen may be gone while its entry remains. The picture is stored first, as SetMuted looks
    // at it to decide whether the film is silent.
    for (const auto& screen : *VideoKTV)
        if (screen) {
            screen->SetRenderCamera(camera ? camera : screen->m_renderTexture);
            screen->SetMuted();
        }
}
// Without a camera the singing screens show their own films again, with sound unless all is muted.
void VideoBinderComponent::SetCurrentVideoRender() { SetKTVCamera(nullptr); }
