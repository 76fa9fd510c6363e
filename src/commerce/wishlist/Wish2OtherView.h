// Wish2OtherView: the sheet in which the user buys somebody what they wish for, with a few words.
#pragma once

#include "commerce/wishlist/WishRecords.h"
#include "net/http/UntilThere.h"
#include "net/http/WebManager.h"
#include "server/AskedPerson.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class InputField;
} // namespace engine
class JsonUserInfoData;

class Wish2OtherView final : public brask::uikit::BaseView {
    DESCRIBED(Wish2OtherView)
    Wish2OtherView()
        : BaseView({.mPrefabPath = "Shop/UISendWish", .mRootNodeLayer = UILayer::Popup}) {}

    void OnOpen(const Shared<Wish2OtherData>& wish);
    bool IsAbout(const Wish2OtherData& wish) const;
    void OnPrices();
    void OnCreate() override;

private:
    Ref<engine::InputField> Words() const;
    void OnPerson(const Shared<JsonUserInfoData>& person);
    void OnGoods(const Shared<GoodBase>& goods);
    void ShowTitle();
    void ShowPurse();
    void OnMoney(const Any& money);
    void OnClickSend();
    void OnClose();

    Shared<Wish2OtherData> wish_;
    Shared<GoodBase> goods_;  // once its price is known
    UntilThere prices_{this}; // that have changed
    std::string name_;        // of who wishes for it
    AskedPerson person_{this, {this, &Wish2OtherView::OnPerson}};
    Ref<engine::Button> give_;
};
