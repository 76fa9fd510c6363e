// MusicBinderComponent: a thing with songs: they play when people come near, tap it, or at once.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

class MusicLoopControl;
struct SharedBy;
namespace Protos {
struct MusicRoomSync;
}

namespace ObjComponentConfig {

class MusicSubitemData final : public Record {
    DESCRIBED(MusicSubitemData)

    Text music_type_ID, musicName, musicDesc, musicIcon; // the third is its file
    float delayTime = 0;                                 // seconds of silence before it
};

class MusicBinderSaveData final : public ComponentData {
    DESCRIBED(MusicBinderSaveData)

    int loopType = 0; // 2: over and over
    int TriggerType = 0;
    int Music_2dOr3d = 0; // 1: it comes from there
    // If it comes from there: how near it is loudest, and how far away it is silent.
    float minVolume = 0, maxVolume = 500;
    float volume = 0;
    bool waitPlayEnd = false; // who leaves it doesn't stop it
    List<Shared<MusicSubitemData>> BinderMusicData;
};

} // namespace ObjComponentConfig

class MusicBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::MusicBinderSaveData> {
    DESCRIBED(MusicBinderComponent)

    static bool InitObject(const SavedComponent& saved);
    static void Share(); // hears of what somebody starts for all

    // All of the scene.
    static void BackGroundMusci(bool mute);
    static bool IsMuted() { return *isMuted_; }
    // The scene's music stops for another one, or goes on.
    static inline PerWorld<Listeners<>> muted;
    static void BackGroundMusciVolume(bool isLower, float part); // of their own volumes

    void InitComplete() override;
    bool IsSwitch() const override { return true; }
    bool IsForWhoSits() const override { return true; }
    void ClickEventHandler(bool on) override;
    void Play() override;
    void Stop() override;
    void SwitchKind(bool on) override;
    void EndPlay();

private:
    static void NetSync(const Protos::MusicRoomSync& message, const SharedBy& by);

    Ref<MusicLoopControl> player_;
    static inline PerWorld<bool> isMuted_;
    static inline PerWorld<std::optional<float>> share_;
};
