// CommonBuyController: asks the user before goods are bought, and buys them. They see what it is and what they have left
// then. Features ask it by messages, with a list of GoodsSaveData or of ids as std::string:
//
//   Watcher::Dispatch(MessageTypes::Open_CommonBuy, Any(ids), Callback<>(this, &Stall::OnBought), Callback<Json>());
//
// "Bought" is heard only after it was. What can't be bought as a whole isn't asked about: the user reads why.
#pragma once

#include "commerce/dialog/BuyQuestion.h"
#include "ui/mvc/BaseController.h"

class CommonBuyView;
class GoodBase;

class CommonBuyController final : public brask::uikit::BaseController {
    DESCRIBED(CommonBuyController)

    static Ref<CommonBuyController> GetInstance() { return instance; }
    void Init() override;

    void OnOpenView(const Any& goods) { Open(goods, {}, {}); }
    void Open(const Any& goods, const Callback<>& confirmAction, const Callback<Json>& errorAction);
    // The user wears them and lacks them.
    void Open_Shop(const Any& goods, const Callback<>& confirmAction,
                   const Callback<Json>& errorAction);
    void Ask(const Shared<BuyQuestion>& question);      // in place of one that is still open
    void Buy();                                         // what it asks about: yes
    void Leave();                                       // no
    void Withdraw(const Shared<BuyQuestion>& question); // if it is still asked: who asked has gone
    void Close();

private:
    void LookAgain();
    void OnGoods(const Shared<BuyQuestion>& question, const List<Shared<GoodBase>>& goods);

    static inline Ref<CommonBuyController> instance;
    Ref<CommonBuyView> mView;
    Shared<BuyQuestion> question_; // the last one
};
