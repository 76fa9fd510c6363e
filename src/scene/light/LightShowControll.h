// LightShowControll: a room's concert: films, each with a timeline that moves lights and things in step with it,
// one after the other and round again. The room's document brings them.
#pragma once

#include "core/Singleton.h"
#include "core/timers/Retry.h"

class SceneElement;
namespace engine {
class Material;
class Texture;
class Timeline;
class VideoPlayer;
} // namespace engine

class LightShowDataItem final : public Record {
    DESCRIBED(LightShowDataItem)
    Text timelineName; // for people
    Text timelineDesc; // the bundle, and the template in it
    Text videoUrl;     // below the album's films
    Text videoName;
};

class LightShowDataSave final : public Record {
    DESCRIBED(LightShowDataSave)
    List<Shared<LightShowDataItem>> lightShowItems;
};

class LightShowControll final : public Singleton<LightShowControll> {
    DESCRIBED(LightShowControll)

    void Enter(const std::string& arg); // "" is no concert
    void StartPlay();                   // the room's things are there
    void Exit();
    void AddLightShowTypes(const Ref<SceneElement>& element); // a screen that shows it

    void Mute();                   // somebody sings here
    void SetSilent(bool isSilent); // by the user, in the next room as well

    void AddPlay(int id);
    void PlayNext();

    Shared<LightShowDataSave> LightShowData;
    bool isVideo = false;

    void Created() override;

private:
    void LoadTimeline(const Shared<LightShowDataItem>& item);
    void OnTimeline(const Shared<LightShowDataItem>& item, bool isThere);
    static void FindBinder(engine::Timeline& director);
    void PlayVideo(const Shared<LightShowDataItem>& item);
    bool IsNext(const Shared<LightShowDataItem>& item) const;
    void Skip(); // what doesn't come
    void SetVolume() const;
    void OnStarted();
    void OnEnded();

    Ref<engine::VideoPlayer> videoCotent;
    Ref<engine::Texture> tender; // what all screens show
    Ref<engine::Material> surface_;
    Map<std::string, Ref<engine::Timeline>> TimelineGame;
    Ref<engine::Timeline> MyDirctor;
    int playing_ = 0; // the number of the one that plays, or is loaded
    bool isSungOver_ = false, isSilent_ = false;
    Retry skip_{this, 1, 30}; // when nothing comes, less and less often
};
