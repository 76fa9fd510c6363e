// CookView: the older page of recipes. A meal is cooked from what the user has in the bag; what is missing is offered first.
// No cooker opens it: it lives where a template has it.
#pragma once

#include "commerce/shop/GoodsSaveData.h"
#include "games/cooking/CookingView2.h"

namespace Cooking {

class CookView final : public CookingView2 {
    DESCRIBED(CookView)

    void PickOn(const Shared<CFG_Vantor_cookbook>& row);
    int GetBagListTings(const std::string& ingredient) const; // how many the user has

protected:
    void Show(const Ref<Node>& cell, const Shared<CFG_Vantor_cookbook>& row) override;

private:
    Ref<engine::Label> txt_name; // what was chosen
};

class Cookitem final : public Behaviour {
    DESCRIBED(Cookitem)

    void SetData(const Shared<CFG_Vantor_cookbook>& row, const Ref<CookView>& view);
    void PickOn();

private:
    void ShowCost();

    Shared<CFG_Vantor_cookbook> data;
    Ref<CookView> cookView;
    List<Shared<GoodsSaveData>> goodsSaveDatas; // what is missing
    Ref<engine::Picture> rawImage_icon;
    Ref<engine::Label> txt_name;
    Ref<Node> tran_par, obj_item; // the ingredients, and one of them
};

} // namespace Cooking
