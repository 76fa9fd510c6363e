// UICreatorShop: who made it, and all that they sell.
#pragma once

#include "commerce/dialog/GoodsGrid.h"
#include "server/AskedPerson.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class AvatarStage;
class FollowButton;
class JsonUserInfoData;

class UICreatorShop final : public GoodsGrid {
    DESCRIBED(UICreatorShop)

    void OnShow(const std::string& userId);

protected:
    void Created() override;
    void Ask(const Callback<bool>& done) override;
    // GoodsGrid::ShowRow calls this for each cell that has goods, after it has switched the cell
    // on; cells left over at the end of a row are hidden without a call.
    void ShowCell(const Ref<Node>& cell, const Shared<GoodBase>& goods) override;

private:
    void OnPerson(const Shared<JsonUserInfoData>& person);

    std::string mUser_id;
    // Bound to this shop and to OnPerson when the shop is constructed.
    AskedPerson person_{this, {this, &UICreatorShop::OnPerson}};
    Ref<AvatarStage> Person;
    Ref<engine::Picture> Face;
    Ref<engine::Label> Name, More;
    Ref<FollowButton> Follow;
};
