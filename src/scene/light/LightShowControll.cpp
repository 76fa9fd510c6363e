/*
 * Plays a list of films round and round, each with a timeline that starts and stops with it.
 * Enter() reads the list and StartPlay() begins with the first item, which goes through AddPlay(),
 * LoadTimeline(), OnTimeline() and PlayVideo(). From there the events of the video player drive
 * the rest: a start sets the timeline going, an end brings the next item, a failure brings it
 * after a wait. Downloads answer late, so each answer asks IsNext() whether it is still wanted.
 * The screens share one texture and one material.
 */
#include "scene/light/LightShowControll.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/framework/SceneElement.h"
#include "components/screens/ScreenReceiveData.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Timeline.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Material.h"
#include "engine/video/VideoPlayer.h"
#include "player/PlayerSet.h"

DESCRIBE(LightShowDataItem, Record, FIELDS(timelineName, timelineDesc, videoUrl, videoName))
DESCRIBE(LightShowDataSave, Record, FIELDS(lightShowItems))
DESCRIBE(LightShowControll, Singleton<LightShowControll>)

void LightShowControll::Created() {
    Singleton::Created();
    tender = Create<engine::Texture>(engine::TextureInfo{.width = 512, .height = 216});
    videoCotent = ThisNode().Add<engine::VideoPlayer>();
    videoCotent->target = tender;
    videoCotent->started.Add({this, &LightShowControll::OnStarted});
    videoCotent->ended.Add({this, &LightShowControll::OnEnded});
    videoCotent->failed.Add({this, [this](const std::string& why) {
                                 Log::Warning("播放失败 " + why);
                                 // The saved copy may be damaged, so it is loaded anew the next time.
                                 DownLoadController::DropVideo(videoCotent->Address());
                                 Skip();
                             }});
}

void LightShowControll::Enter(const std::string& arg) {
    if (arg.empty())
        return;
    isSungOver_ = false; // a singer of the last room doesn't count
    SetVolume();
    auto json = Json::Parse(arg);
    LightShowData = json ? engine::FromJson<LightShowDataSave>(*json) : nullptr;
    // True only if a record could be read; a text that can't be read leaves the room without a
    // concert.
    isVideo = bool(LightShowData);
    if (!isVideo)
        Log::Warning("a concert that can't be read: " + (json ? "no record" : json.error()));
}

void LightShowControll::StartPlay() {
    if (LightShowData)
        AddPlay(0);
}

void LightShowControll::Exit() {
    if (!LightShowData && !isVideo)
        return;
    isVideo = false;
    // The map is emptied first, then each stage goes from its root, since the timeline may sit
    // anywhere below it.
    for (const auto& [name, timeline] : std::exchange(TimelineGame, {}))
        if (timeline)
            Destroy(&timeline->ThisNode().Root());
    MyDirctor = nullptr;
    // With no list IsNext() is false, so downloads that are still under way change nothing when
    // they arrive.
    LightShowData = nullptr;
    skip_.End();
    videoCotent->Stop();
    if (auto hands = OwnPlayerSet())
        hands->AddHnadLight(false);
}

void LightShowControll::AddLightShowTypes(const Ref<SceneElement>& element) {
    auto surface = element->ThisNode().FindDeep("pm");
    auto renderer = surface ? surface->GetBelow<engine::Renderer>() : nullptr;
    if (!renderer)
        return;
    // Made for the first screen and used by the later ones; the player draws into its texture, so
    // they show the same picture.
    if (!surface_) {
        surface_ = Create<engine::Material>("unlit");
        surface_->SetTexture("_BaseMap", tender);
    }
    renderer->SetMaterials({surface_});
}

// -- Its sound -------------------------------------------------------------------------------------------------------

void LightShowControll::SetVolume() const { videoCotent->volume = !isSungOver_ && !isSilent_; }

// Kept apart from the user's own switch: after Mute(), SetSilent(false) still gives a volume of 0,
// until Enter() begins another concert.
void LightShowControll::Mute() {
    isSungOver_ = true;
    SetVolume();
}
void LightShowControll::SetSilent(bool isSilent) {
    isSilent_ = isSilent;
    SetVolume();
}

// -- The programme ---------------------------------------------------------------------------------------------------

void LightShowControll::AddPlay(int id) {
    Log::Info("进入演唱会模式oxoxoxo" + ToText(id));
    if (!LightShowData || id < 0 || id >= int(LightShowData->lightShowItems.size()))
        return;
    // Set before loading starts, because IsNext() compares late answers with the item of this
    // number.
    playing_ = id;
    LoadTimeline(LightShowData->lightShowItems[std::size_t(id)]);
}

void LightShowControll::LoadTimeline(const Shared<LightShowDataItem>& item) {
    if (!item || item->timelineDesc.empty() || item->videoUrl.empty())
        return;
    // On the second round the timeline is there already, with its tracks bound, so only the film
    // is asked for.
    if (const auto* known = TimelineGame.Get(item->timelineDesc)) {
        MyDirctor = *known;
        return PlayVideo(item);
    }
    DownLoadController::GetInstance()->Download(
        item->timelineDesc, {this, [=, this](bool isThere) { OnTimeline(item, isThere); }},
        DownType::Timeline, true);
}

// Whether this part is still awaited: the concert may be over, or another one may have begun.
bool LightShowControll::IsNext(const Shared<LightShowDataItem>& item) const {
    return LightShowData && playing_ < int(LightShowData->lightShowItems.size()) &&
           LightShowData->lightShowItems[std::size_t(playing_)] == item;
}

void LightShowControll::OnTimeline(const Shared<LightShowDataItem>& item, bool isThere) {
    if (!IsNext(item))
        return;
    if (!isThere)
        return Skip();
    auto stage = ResourceManager::GetInstance()->LoadPrefabByBundle(item->timelineDesc);
    auto director = stage ? stage->GetBelow<engine::Timeline>() : nullptr;
    if (!director) {
        // A stage without a timeline would stay in the room unused, and Exit() wouldn't find it,
        // as only timelines are kept in the map.
        Destroy(stage);
        Log::Warning("a concert without its timeline: " + std::string(item->timelineDesc));
        return Skip();
    }
    // Bound once, before it is kept: later rounds take it from the map and don't look for things
    // again.
    FindBinder(*director);
    TimelineGame[item->timelineDesc] = MyDirctor = director;
    PlayVideo(item);
}

// A track moves the thing of the room whose name contains the track's; if there are several, the last one.
void LightShowControll::FindBinder(engine::Timeline& director) {
    // Collected once for all tracks, so things that come into the room later aren't moved. The
    // animator must be on the element's own node, not below it.
    auto elements = Node::FindBehaviours<SceneElement>();
    for (const std::string& track : director.TrackNames())
        if (!director.Binding(track))
            for (const auto& element : elements)
                if (Node& node = element->ThisNode();
                    node.Name().contains(track) && node.Get<engine::Animator>())
                    director.Bind(track, &node);
}

void LightShowControll::PlayVideo(const Shared<LightShowDataItem>& item) {
    const std::string named = item->videoUrl;
    // The item names only a part of the film's address, so the list is searched for an address
    // that contains it, and the first one counts.
    for (const auto& film : ScreenReceiveData::Instance()->CommonSceneVideoData)
        if (film->video_url.contains(named)) {
            videoCotent->stretches = film->video_type == "1";
            break;
        }
    auto play = [=, this](bool isThere) {
        // The room may have been left, or another item begun, while the film was coming.
        if (!IsNext(item))
            return;
        if (!isThere)
            return Skip();
        videoCotent->SetAddress(DownLoadController::FilmFile(named));
        videoCotent->Play();
    };
    DownLoadController::GetInstance()->AlbunVideoDown(named, {this, play}, DownType::Album);
}

void LightShowControll::OnStarted() {
    // Something plays now, so a waiting change to the next item is called off.
    skip_.End();
    if (!MyDirctor)
        return;
    // A timeline kept from an earlier round is stopped first, so that it begins anew together with
    // the film.
    MyDirctor->Stop();
    MyDirctor->Play();
}

void LightShowControll::OnEnded() {
    if (MyDirctor)
        MyDirctor->Stop();
    PlayNext();
}

void LightShowControll::PlayNext() {
    Log::Info("开始下一个视频");
    // With three items the one after number 2 is (2 + 1) % 3 = 0, the first again; a single item
    // repeats itself. An empty list is kept out because a remainder by 0 is undefined.
    if (LightShowData && !LightShowData->lightShowItems.empty())
        AddPlay((playing_ + 1) % int(LightShowData->lightShowItems.size()));
}

// Waits before it goes on. If nothing in the list could be loaded, calling PlayNext() directly
// would run round the list without a pause.
void LightShowControll::Skip() {
    if (LightShowData)
        skip_.Later({this, &LightShowControll::PlayNext});
}
