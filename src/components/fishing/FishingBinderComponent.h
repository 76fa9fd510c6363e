// FishingBinderComponent: a fishing rod in somebody's hand, or a place where people get one. Whoever takes a rod, from
// the bag or there, has one of their own until they put it away:
//
//   FishingBinderComponent::InitObject(row->item_extend, thing->bag_id, player);
//
// Not in use yet: RemoveBagid.
#pragma once

#include "components/fishing/FishingSaveData.h"
#include "components/framework/ComponentUniBase.h"
#include "net/http/UntilThere.h"

class BuoyRotateGD;
class Player;
class PlayerSet;
class RoleBase;
struct SharedBy;
namespace Protos {
struct FishedModelSync;
struct FishingComponentSync;
} // namespace Protos

// What whoever holds a rod does; the clips have these names.
ENUM(FishActionEnum, None, fish_baoyu_idle, fish_baoyu_run, fish_baoyu_walk, fish_fishing_fished,
     fish_fishing_fished_loop, fish_fishing_idle, fish_nayuguan_idle, fish_nayuguan_run,
     fish_nayuguan_walk, fish_paogan, fish_shougan, fish_nayuguan_tiao, fish_baoyu_tiao)

class FishingBinderComponent final : public ComponentUniBase<ObjComponentConfig::FishingSaveData> {
    DESCRIBED(FishingBinderComponent)

    // A catch, as the server tells it.
    struct RequestFishData : Record {
        DESCRIBED(RequestFishData)
        Text fish_id, fish_name, fish_icon, fish_desc;
        Text fish_prefab; // its bundle
        Text fish_extend; // how it lies in the hand: "[pos:0,0,0.1]+[rot:0,90,0]"

        Vector3 Extend(std::string_view key) const; // zero unless there are three numbers
    };

    // -- Taking one, and putting it away -------------------------------------------------------------------------
    // Instead of the one that the avatar holds. None for settings without a rod, in deep water and for
    // who is busy.
    static Ref<FishingBinderComponent> InitObject(const std::string& settings,
                                                  const std::string& bagid,
                                                  const Ref<RoleBase>& avatar);
    static bool InitObject(const SavedComponent& saved); // a place to fish
    void Play() override;
    void PickUpExit();

    // -- For the bag -----------------------------------------------------------------------------------------------
    static bool UsedBagId(const std::string& bagid);
    static void RemoveBagid(const std::string& bagid);

    static bool IsFish(); // the user holds one
    static Ref<FishingBinderComponent> ReturnBinderFish(const Ref<RoleBase>& avatar);
    static void Share(); // hears who holds one, and who has caught something

protected:
    void PerFrame() override;
    void Destroyed() override;

private:
    using Action = FishActionEnum;
    const ObjComponentConfig::FishingSegmentItem& Segment() const {
        return *data->fishingItems.front();
    }
    Ref<PlayerSet> Hands() const;
    static bool InDeepWater(); // if so, the user is told that nobody fishes there

    // -- Holding it (FishingBinderComponent.cpp) -------------------------------------------------------------------
    void Control(bool takes);
    void Listen();
    void LoadRod();
    void FishActionChange(Action action);
    void SetInput(float x, float y);
    void Steer();
    void Jump();
    void JumpEvent(const Ref<Player>& player);
    void FishPickUpExitController();
    void PutDown();

    // -- Catching something (FishingCatch.cpp) ---------------------------------------------------------------------
    void FishThrowPoleEvent();
    void PaoYuGanFunction();
    bool ThrowBuoy();
    void OnLanded(bool onWater);
    void AskForCatch();
    void TakeBuoyBack();
    void EndCast();
    void FishCollectPoleEvent();
    void ReelIn();
    void ShouYuGanFunction();
    void HoldFish();
    void OfferFish();
    void ShowFish(const std::string& name, Vector3 position, Vector3 angles);
    void Keep();
    void EmbraceFishEnd();

    // -- The others (FishingOthers.cpp) ----------------------------------------------------------------------------
    static void NetSync(const Protos::FishingComponentSync& message, const SharedBy& by);
    static void NetSync(const Protos::FishedModelSync& message, const SharedBy& by);
    void HearClips(bool on);
    void WatchClips();
    void OnLineFlies() { ThrowBuoy(); }

    bool isEnableControl = false; // the user steers with it in the hand
    enum class Line { In, Cast, Out, Pulled, Reeled } line_ = Line::In; // Pulled: by a fish
    bool isjump = false;
    bool isfished = false;   // a fish is in the hand
    bool isKeeping_ = false; // and on its way into the bag
    bool isDaoju = false;    // in a hand, not a place
    std::string guid_, bagid, m_netFishingBinder;
    Action fishActionEnum = Action::None;
    Ref<RoleBase> rolegat; // who holds it
    Vector2 stick_;
    Ref<Node> fupiaoGame; // the float, and how it rests on the rod
    Vector3 fupiao_startposition, fupiao_startrotate;
    Ref<BuoyRotateGD> m_buoyGD;
    Shared<RequestFishData> requestFish;
    std::string type;        // the server's answer: "1" nothing, "2" a fish
    UntilThere catch_{this}; // asked for while the line is out
};
