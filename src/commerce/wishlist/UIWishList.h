// UIWishList: what somebody wishes for, with them beside it, dreaming of the newest. One's own wishes lead to their
// pages, those of others to the sheet that fulfils them.
#pragma once

#include "commerce/dialog/GoodsGrid.h"
#include "server/AskedPerson.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class AvatarStage;
class JsonUserInfoData;

class UIWishList final : public GoodsGrid {
    DESCRIBED(UIWishList)

    void ShowOf(const std::string& userId);
    void OpenSearch(); // or closes it
    void SearchGoods(const std::string& keyword);
    void OnItemRemove(const std::string& goodsId); // it isn't wished for any more
    void OnLetter();
    void Reload();

protected:
    void Created() override;
    void Ask(const Callback<bool>& done) override;
    List<Shared<GoodBase>> Shown() const override;
    void ShowCell(const Ref<Node>& cell, const Shared<GoodBase>& goods) override;
    void OnPrices(const List<Shared<GoodBase>>& told) override;

private:
    void OnPerson(const Shared<JsonUserInfoData>& person);
    void OnWished(const std::string& goodsId, const bool& isWished);
    void OnBought(const std::vector<std::string>& goodsIds);
    void OnOwnsMore();
    void ShowCount();
    void OnTap(const Shared<GoodBase>& wish);
    bool IsOwn() const;

    Ref<engine::Label> Title, Number, Why; // nothing shows
    Ref<engine::Picture> Newest;
    Ref<Node> Dream, Search;
    Ref<AvatarStage> Person;

    std::string pageOwnerID, keyword_;
    AskedPerson person_{this, {this, &UIWishList::OnPerson}};
    int total_ = 0;
};
