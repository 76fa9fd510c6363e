// CookingView2: the recipes that the user has, at a cooker. Each tells its price; a tap pays for the meal and cooks it.
#pragma once

class BagList;
class GoodsDataList;
struct CFG_Vantor_cookbook;
namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

namespace Cooking {

class CookingView2 : public Behaviour {
    DESCRIBED(CookingView2)

    void EndAct(const Callback<>& act); // runs once, when the page goes
    void SetEffectPos(Vector3 place) { effectPos = place; }
    Vector3 EffectPos() const { return effectPos; }
    void CreateItem(const Json& things);
    // Asks for what was chosen, if anything was, and closes. `act` hears where the meal lies in the bag, and its id.
    void Sure(const Callback<std::string, std::string>& act);
    void CloseView();
    void OnNoPrice();                       // of one recipe; the others can still be cooked
    bool IsOpen() const { return isOpen_; } // two thumbs can tap in one frame

protected:
    void Created() override;
    void Destroyed() override;
    virtual void Show(const Ref<Node>& cell, const Shared<CFG_Vantor_cookbook>& row);

    List<Shared<BagList>> bagData;
    Shared<CFG_Vantor_cookbook> nowChooseData;

private:
    void OnRefused();

    bool isOpen_ = true;
    int cookable_ = 0;            // recipes whose price is there, or may still come
    Ref<Node> tran_par, obj_item; // the list, and its cell
    Ref<Node> Recipes, Nothing;   // one of them shows
    Callback<> endAct;
    Vector3 effectPos;
};

class CookingItem2 final : public Behaviour {
    DESCRIBED(CookingItem2)

    void SetData(const Shared<CFG_Vantor_cookbook>& row, const Ref<CookingView2>& view);
    void PickOn();

private:
    void OnGoods(const Json& reply);

    Shared<CFG_Vantor_cookbook> data;
    Shared<GoodsDataList> goodsDataList; // none until the server has told
    Ref<CookingView2> view_;
    Ref<engine::Picture> rawImage_icon;
    Ref<engine::Label> txt_name, txt_desc, txt_cost;
    Ref<Node> tran_jb, tran_zs; // what the price is in
    Ref<engine::Button> Buy;
};

} // namespace Cooking
