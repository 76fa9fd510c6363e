// MusicBoxObject: a music box that stands somewhere and plays the songs that the owner of the scene chose. All boxes
// share one player, so the last one that was started is heard.
#pragma once

#include "building/BuildObject.h"
#include "media/YoutuBeController.h"
#include "net/http/UntilThere.h"

namespace engine {
class Camera;
}

namespace Mox_HL {

class MusicBoxBar3D;

// A song of the box, or of the world's list.
class MusicData final : public Record {
    DESCRIBED(MusicData)
    Text music_id, music_url, music_name, music_player; // the last one sings it
};

class MusicBoxObject final : public BuildObject {
    DESCRIBED(MusicBoxObject)

    void OnFirstInit() override;
    void OnHide(bool hide) override;
    void Adsorbent(const engine::PhysicsHit& hit) override { LeanOn(hit); }

    void InitMusicDatas(); // its songs, from the server; with the first ones it begins to play
    void Drop(const Shared<MusicData>& song); // which the server has deleted
    const List<Shared<MusicData>>& Songs() const { return musicdatas; }
    Shared<MusicData> Song() const; // the current one; none without songs
    std::string SceneId() const;

    void Play();
    void Play(int index);
    void Stop();
    bool isplaying() const { return state_ == State::Plays; }
    void OnClickAudio(bool clickdown); // true: silent
    void OnClickList();                // the page with its songs, in one's own place
    void OnClickLeftPage();
    void OnClickRightPage();

    void ShowCamera(bool show); // a look at the box from near by

    int playindex = 0;
    bool isaudio = true;
    bool listloop = false;
    Listeners<> changed; // its songs, or what it does

protected:
    void Destroyed() override;

private:
    void OnSetHomeMusicBox(bool show);
    void Begin();
    void OnEnd(PlayEnd how);
    void GoOn();
    void SetVolume();
    int Next() const;
    void Take(const List<Shared<MusicData>>& songs);

    Ref<MusicBoxBar3D> musicbtnbar3d;
    bool showsKeys_ = true; // unless it is hidden itself
    Ref<engine::Camera> viewcamera;
    List<Shared<MusicData>> musicdatas;
    UntilThere songs_{this};
    enum class State { Waits, Still, Plays }; // it waits for its songs, and begins with them
    State state_ = State::Waits;
    bool isChosen_ = false; // by a tap, not begun by itself
    int broken_ = 0;        // songs one after the other that couldn't be played
};

} // namespace Mox_HL
