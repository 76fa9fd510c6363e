// EffectBinderComponent: sparks, smoke or confetti around a thing, started by a tap, by coming near or at once.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "core/util/Latest.h"

struct SharedBy;
namespace Protos {
struct EffectRoomSync;
}

namespace ObjComponentConfig {

class EffectSubitemData final : public Record {
    DESCRIBED(EffectSubitemData)

    Text fxName, fxDesc, fxIcon; // the second is its bundle; the others are for the editor
    float fxdelayTime = 0;
    Vector3 LocalPosition, LocalRotate, LocalScale;
};

class EffectBinderSaveData final : public ComponentData {
    DESCRIBED(EffectBinderSaveData)

    bool isloop = false;
    float delayTime = 0; // kept, not used
    int playType = 0;    // a TriggerType
    List<Shared<EffectSubitemData>> effectSubitems;
    float restartTime = -1;   // seconds after which a tap may start it anew; below 0: never
    bool ison = false;        // taps switch it on and off
    float effectTimeSync = 0; // seconds until it stops by itself; 0: never
};

} // namespace ObjComponentConfig

class EffectBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::EffectBinderSaveData> {
    DESCRIBED(EffectBinderComponent)
    using Effect = Shared<ObjComponentConfig::EffectSubitemData>;

    static bool InitObject(const SavedComponent& saved);
    static void Share(); // hears what the others start
    // The user leaves the scene: what lasts while they stand somewhere ends, and what they would end later.
    static void StepOut();

    void InitComplete() override;
    void Play() override;
    void Stop() override;
    bool IsSwitch() const override { return data->ison; }
    bool IsForWhoSits() const override { return true; }
    void SwitchKind(bool on) override;
    void ShowAt(const Ref<Node>& copy) const; // of the thing, in somebody's hand

    // Loads an effect below `parent`, and hands over its node; none when it isn't there.
    static void LoadParticle(const Effect& effect, const Ref<Node>& parent,
                             const Callback<Ref<Node>>& callback);

private:
    void ShowState(bool state);
    void Show(const Effect& effect);
    void Start(const Ref<Node>& node, const Effect& effect) const;
    void Arm();
    void End();
    bool StaysOn() const;
    std::string State(bool on) const;
    void Tell(bool on) const;
    void TellAgain(); // tells once more that it is on
    static void NetSync(const Protos::EffectRoomSync& message, const SharedBy& by);

    Map<std::string, Ref<Node>> _dicParticals; // by their number
    bool isShown_ = false;
    bool isForUser_ = false; // who stands there; it goes on when somebody else leaves
    Latest change_{this};    // what was to show before doesn't any more
    Latest tap_{this};       // the user's own: what an earlier one planned doesn't happen any more
};
