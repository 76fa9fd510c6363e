// CookingAniView: the user cooks: a ring over their head fills, then they show the meal to everybody, and may eat it.
// Meanwhile the room's buttons are hidden, but for the way out.
#pragma once

#include "npc/timeline/Taken.h"
#include "player/StillFree.h"

struct CFG_Vantor_cookbook;
namespace engine {
class TimeRing;
}

class CookingAniView final : public Behaviour {
    DESCRIBED(CookingAniView)

    // The whole of it, at a cooker that steams at `place`. Nothing happens without an avatar.
    static void CreateAniFun(const Shared<CFG_Vantor_cookbook>& row, const std::string& bagid,
                             const std::string& itemid, Vector3 place);
    // For the answer to an order. Who has gone to another room or sat down meanwhile has the meal in the bag.
    static Callback<std::string, std::string> OnceMade(const Shared<CFG_Vantor_cookbook>& row,
                                                       Vector3 place);
    // What the user has got, to be used at once if they like.
    static void Offer(const std::string& bagid, const std::string& itemid);
    static void GiveUp(); // the user leaves, and has the meal in the bag

protected:
    void PerFrame() override;
    void LateFrame() override { Fol(); }
    void Destroyed() override;

private:
    void Begin(const Ref<Node>& head, Vector3 place);
    void ShowEffect(const std::string& name, Vector3 place);
    void Fol();
    bool GoesOn();
    bool TimeReduce(); // false: it is done
    void ShowMeal();

    Ref<engine::TimeRing> aniPic;
    Ref<Node> cookImage;
    Ref<Node> tran_fol; // the head
    Ref<Node> effect_;
    Shared<CFG_Vantor_cookbook> row_;
    std::string bagid, itemid;
    float time = 0, baseTime = 0, nextTime = 0;
    bool isFirst = false; // the meal is shown
    Taken taken_;
    StillFree isFree_; // whether the user's hands are still free when it ends
};
