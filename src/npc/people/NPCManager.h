// NPCManager: the people who live in the scene. They are made one after the other as the user comes near, do what their
// scene's author chose, and look at whoever stands before them.
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"
#include "npc/people/NpcBinderComponent.h"

class NPCManager final : public Singleton<NPCManager> {
    DESCRIBED(NPCManager)
    using NpcBinderSaveData = ObjComponentConfig::NpcBinderSaveData;

    void Created() override;
    void PerFrame() override;
    void LateFrame() override;

    void AddNpc(const Shared<NpcBinderSaveData>& data, const Ref<Node>& parent);
    void Clear(); // the scene has gone

private:
    struct NpcCreateState {
        Shared<NpcBinderSaveData> showData;
        Ref<Node> parent;
        double again = 0; // when a look that didn't come is asked for anew
        Ref<Node> avatar{};
        float shown = 1; // how much of them the camera sees: 0 to 1
    };
    void CheckNpcDis();
    void CreateNpc(std::size_t number);
    void OnNpc(std::size_t number, const Ref<Node>& npc);
    void InitNpc(const Ref<Node>& npc, const Shared<NpcBinderSaveData>& data);
    static void BindTree(const Ref<Node>& place, const NpcBinderSaveData& data);
    static void NpcHoldObject(const Ref<Node>& npc, const NpcBinderSaveData& data);

    std::vector<NpcCreateState> npcList;
    Latest scene_{this};
    double nextCheck = 0;
    bool inLoading = false;
};

// On the place of somebody: whether they look at the user.
class NPCLookAtCom final : public Behaviour {
    DESCRIBED(NPCLookAtCom)

    void StartLookTarget(const Ref<Node>& player);
    void EndLookToTarget();

private:
    Ref<class RoleHeadLookAt> lookTargetCom;
    Ref<Node> head_; // goes when the user changes into another body
    bool looking = false;
};
