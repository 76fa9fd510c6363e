// ModelPointData: what the things of the loaded scene have in the older way, by their guids: an action, effects, music, and
// what they switch on other things. Who loads such a scene hands it over once its things stand.
// Not in use yet: SaveElementData, ControlRefresh, ChangeBlackNPCState.
#pragma once

#include "components/effects/ParticleBinderData.h"
#include "components/framework/BoxTriggerExtendLiberary.h"
#include "components/music/MusicController.h"
#include "npc/people/NpcDataSave.h"

class SceneElement;

namespace AnimatorEditor {

// All of it for one thing, as older scenes have it.
class ActionTriggerDataLiberary final : public Record {
    DESCRIBED(ActionTriggerDataLiberary)
    Shared<BoxTriggerExtendLiberary> boxTriggerExtend;
    List<Shared<PersonList>> BinderAction; // the first one counts
    Shared<ParticleBinderData> particleBinderData;
    Shared<MusicBinderData> musicBinderData;
    bool IsOnlyController = false;
    List<Shared<PersonList>> binderControlLiberaries = List<Shared<PersonList>>::Empty();
    Shared<MultiplayerAction> multiplayerAction;
};

class ModelPointData {
public:
    template <class T>
    using ByGuid = PerWorld<Map<std::string, T>>;

    static void SaveElementData(const Ref<SceneElement>& element,
                                const Shared<ActionTriggerDataLiberary>& record);
    // What it switches on others: the first form in place of all that anybody switches.
    static void ControlRefresh(const std::string& guid,
                               const Shared<ActionTriggerDataLiberary>& record);
    static void SetSplitControl(const std::string& guid,
                                const Shared<ActionTriggerDataLiberary>& record);
    static void Clear(); // the scene is left

    static inline ByGuid<Shared<PersonList>> ActionSet;
    static inline ByGuid<Shared<MusicBinderData>> MusicSet;
    static inline ByGuid<Shared<ParticleBinderData>> EffectorSet;
    static inline ByGuid<List<Shared<PersonList>>> EffectControllers, MusicControllers,
        TweenControllers;

    // People who stand in the scene unseen until something calls them.
    static void SceneAddBlackNpc(SceneElement& element); // if it is one
    static void ChangeBlackNPCState(bool visible);

private:
    static inline PerWorld<std::vector<Ref<Node>>> PersonBlack;
};

} // namespace AnimatorEditor
