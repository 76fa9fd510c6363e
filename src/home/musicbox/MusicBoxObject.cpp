/*
 * Keeps the songs of a music box, its place in them and its play state, and turns them into calls
 * on the shared player. Lists from the server go through Take, which holds on to the current song;
 * the first of them leads to Begin. The player reports back to OnEnd, which moves on to the next
 * song or leaves the box still. The variable silenced names the one box that GoOn may start again,
 * and changed tells the keys and the page to redraw.
 */
#include "home/musicbox/MusicBoxObject.h"

#include "components/music/MusicBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "core/module/HEventMain.h"
#include "core/world/Visit.h"
#include "engine/draw/Camera.h"
#include "home/musicbox/MusicBoxBar3D.h"
#include "home/musicbox/MusicBoxView.h"
#include "home/placed/ThingCamera.h"
#include "proto/records/ItemData.h"
#include "scene/ColliderMain.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/UtilTool.h"

namespace Mox_HL {

DESCRIBE(MusicData, Record, FIELDS(music_id, music_url, music_name, music_player))
DESCRIBE(MusicBoxObject, BuildObject)

// -- Its life --------------------------------------------------------------------------------------------------------

void MusicBoxObject::OnFirstInit() {
    UtilTool::SetColliderEnabled(this, true);
    viewcamera = ThingCamera::Of(ThisNode());
    auto place = ThisNode().FindDeep("ui_control");
    musicbtnbar3d = MusicBoxBar3D::GetBar("MusicBoxBar3D", place ? place : &ThisNode());
    // Without its keys the box registers no listeners and asks for no songs, so it doesn't begin
    // by itself.
    if (!musicbtnbar3d)
        return;
    ColliderMain::SetGobj(this); // before its keys are there, which are no parts of it
    musicbtnbar3d->InitBuild(this);
    HEventMain::Register<bool>(EventType::SetHomeMusicBox,
                               {this, &MusicBoxObject::OnSetHomeMusicBox});
    YoutuBeController::gaveBack->Add({this, &MusicBoxObject::GoOn});
    MusicBinderComponent::muted->Add({this, &MusicBoxObject::SetVolume});
    InitMusicDatas();
}

void MusicBoxObject::Destroyed() {
    if (viewcamera && viewcamera->ThisNode().IsSwitchedOn()) { // its page is open
        ShowCamera(false);
        SendMessage(GameCustomEvent::CLOSE_MUSICBOX_VIEW);
    }
    // Otherwise the shared player would go on with the song of a box that is gone.
    Stop();
    BuildObject::Destroyed();
}

void MusicBoxObject::OnHide(bool hide) {
    BuildObject::OnHide(hide);
    // Passes on the last wish again, so keys that were switched off by the event stay off when the
    // box itself is shown once more.
    OnSetHomeMusicBox(showsKeys_);
}
void MusicBoxObject::OnSetHomeMusicBox(bool show) {
    showsKeys_ = show;
    if (musicbtnbar3d)
        musicbtnbar3d->ThisNode().SetActive(show && !hide());
}

// -- Its songs -------------------------------------------------------------------------------------------------------

// All boxes share one player. This one goes on when what is heard in its place has ended.
static PerVisit<Ref<MusicBoxObject>> silenced;

std::string MusicBoxObject::SceneId() const {
    return mbuildata ? std::string(mbuildata->scene_id) : "";
}

void MusicBoxObject::InitMusicDatas() {
    auto take = [this](const Json& rows) {
        Take(SharedCall::Rows<MusicData>(rows));
        // True for the first answer, and again after Play(index) found no song to play.
        if (state_ == State::Waits)
            Begin();
        changed();
    };
    songs_.Ask(
        {PROTOCOLS::sceneMusicList, {{"scene_id", SceneId()}, {"page", 1}}, "music_list.list"},
        {this, take});
}

void MusicBoxObject::Begin() {
    state_ = State::Still;
    if (!Song() || *MainAccountData::guide_home)
        return;
    // The box doesn't interrupt; it puts itself down as silenced, and GoOn starts it when the
    // player is given back.
    if (YoutuBeController::GetInstance()->IsPlaying()) // such as a film about the room
        *silenced = this;
    else
        Play();
}

// Finds the current song again by its id, as its place may have moved: with b current in a, b, c,
// the new list x, a, b sets playindex from 1 to 2. If it is gone, the index stays and now means
// the song that followed, or goes to 0 past the end. A song without an id can't be followed.
void MusicBoxObject::Take(const List<Shared<MusicData>>& songs) {
    std::string current = Song() ? std::string(Song()->music_id) : "";
    bool isKnown = !current.empty();
    musicdatas = songs;
    auto same = std::ranges::find_if(
        songs, [&](const auto& song) { return isKnown && song->music_id == current; });
    const bool isThere = same != songs.end();
    if (isThere) // the current song goes on
        playindex = int(same - songs.begin());
    if (playindex >= int(songs.size()))
        playindex = 0;
    if (isKnown && !isThere && isplaying()) // the song that plays was deleted on another phone
        songs.empty() ? Stop() : Play();
}
// Takes the song out at once, without waiting for the server's list.
void MusicBoxObject::Drop(const Shared<MusicData>& song) {
    auto left = musicdatas;
    std::erase_if(left, [&](const auto& one) {
        return one->music_id == song->music_id && one->music_url == song->music_url;
    });
    Take(left);
    changed();
    InitMusicDatas(); // others may have changed the songs, too
}

Shared<MusicData> MusicBoxObject::Song() const {
    return playindex < int(musicdatas.size()) ? musicdatas[std::size_t(playindex)] : nullptr;
}

void MusicBoxObject::Play() {
    auto song = Song();
    if (!song)
        return;
    YoutuBeController::GetInstance()->Play(song->music_url, {}, {this, &MusicBoxObject::OnEnd});
    // Set after the call, since a song that is cut short reports to OnEnd, which sets Still.
    state_ = State::Plays;
    *silenced = nullptr;
    SetVolume();
    changed();
}
// The index must not be negative; one past the end gives no song. The box then waits, and the
// answer to the request below starts it through Begin.
void MusicBoxObject::Play(int index) {
    playindex = index;
    broken_ = 0;
    isChosen_ = true;
    if (!Song())
        state_ = State::Waits;
    Play();
    InitMusicDatas(); // the owner may have changed them since, or another box
}
void MusicBoxObject::Stop() {
    if (!isplaying())
        return;
    // OnEnd notes a stopped box as silenced, so that note is cleared after this call; otherwise
    // GoOn would undo a wanted stop.
    YoutuBeController::GetInstance()->Stop();
    *silenced = nullptr;
}
void MusicBoxObject::GoOn() {
    if (*silenced == this)
        Play();
}

void MusicBoxObject::OnEnd(PlayEnd how) {
    state_ = State::Still;
    *silenced = how == PlayEnd::Stopped ? this : nullptr;
    // Counts failures in a row and ends the loop when no song can be played: with 3 songs that all
    // fail, the first two lead on to the next and the third stops. One song that ends well sets it
    // back to 0.
    broken_ = how == PlayEnd::Failed ? broken_ + 1 : 0;
    if (listloop && how != PlayEnd::Stopped && broken_ < int(musicdatas.size())) {
        playindex = Next();
        return Play();
    }
    if (isChosen_)
        YoutuBeController::SayIfFailed(how);
    changed();
}

int MusicBoxObject::Next() const {
    return playindex + 1 < int(musicdatas.size()) ? playindex + 1 : 0;
}
void MusicBoxObject::OnClickLeftPage() {
    // From 0 with 3 songs this gives 3 - 1 = 2, the last one; without songs max keeps it from
    // being -1.
    Play(std::max((playindex > 0 ? playindex : int(musicdatas.size())) - 1, 0));
}
void MusicBoxObject::OnClickRightPage() { Play(Next()); }

// Callers pass the present isaudio, which makes each call a switch.
void MusicBoxObject::OnClickAudio(bool clickdown) {
    isaudio = !clickdown;
    SetVolume();
    changed();
}
void MusicBoxObject::SetVolume() {
    // Only while this box plays, as the player may be busy with another's sound.
    if (isplaying())
        YoutuBeController::GetInstance()->SetVolume(isaudio && !MusicBinderComponent::IsMuted());
}

void MusicBoxObject::OnClickList() {
    if (!showeditor)
        return;
    // The page has to be open before Instance can hand it over.
    SendMessage(GameCustomEvent::OPEN_MUSICBOX_VIEW);
    if (auto page = MusicBoxForm::Instance())
        page->SetBuildObject(this);
}

// -- A look from near by ---------------------------------------------------------------------------------------------

void MusicBoxObject::ShowCamera(bool show) { ThingCamera::Show(viewcamera, show); }

} // namespace Mox_HL
