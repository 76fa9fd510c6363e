// BagXiangQing: more of a thing in the bag, and what it is for. Of presents several can be opened at once: BagMulUse.
#pragma once

#include "inventory/BagList.h"

namespace engine {
class Button;
class Label;
class Picture;
class Slider;
} // namespace engine

class BagMulUse final : public Behaviour {
    DESCRIBED(BagMulUse)

    void SetData(const Shared<BagList>& thing);

    // -- For the template --------------------------------------------------------------------------------------------
    void OnValueChange(float number);
    void UseFun();

private:
    void OnUsed(const Json& reply);
    void OnRefused(const Json& reply);
    void ShowRest(); // in the bag

    Ref<engine::Slider> scrollbar;
    Ref<engine::Label> txt_nowNum;
    Ref<engine::Button> btn_sure;
    Shared<BagList> bagList;
};

class BagXiangQing final : public Behaviour {
    DESCRIBED(BagXiangQing)

    void SetData(const Shared<BagList>& thing); // and shows itself

    // -- For the template --------------------------------------------------------------------------------------------
    void Use();   // or puts it away
    void Place(); // a vehicle, where the user says
    void Close();

private:
    Ref<engine::Label> txt_name, txt_xq, txt_bottom_Num;
    Ref<engine::Picture> Cell, rawImage_icon;
    Ref<Node> btn_useBtn, btn_recocery, btn_place;
    Ref<BagMulUse> bagMulUse;
    Shared<BagList> shown_;
};
