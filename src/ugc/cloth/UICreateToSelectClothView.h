// UICreateToSelectClothView: what clothes one can paint, by their types. A tap begins one; the tag beside its name leads to
// the plain garment in the shop.
#pragma once

#include "ui/mvc/BaseView.h"

class ElementData;
class UICreateCharacterElementListPanel;
class UICreateCharacterElementTypePanel;
namespace VantaClient {
class UserElementSubTypeData;
class UserElementThirdTypeData;
} // namespace VantaClient

class UICreateToSelectClothView final : public brask::uikit::BaseView {
    DESCRIBED(UICreateToSelectClothView)
    UICreateToSelectClothView() : BaseView({.mPrefabPath = "Create/Create_SelectCloth"}) {}

    void OnCreate() override;

    using Types = List<Shared<VantaClient::UserElementSubTypeData>>;
    static Types Paintable(const Types& all);
    void ShowType(const Types& data);
    void ShowThirdType(const List<Shared<VantaClient::UserElementThirdTypeData>>& thirdtypelist);
    void ShowCloth(const List<Shared<ElementData>>& data);

private:
    void BackToCreateMainView();

    Ref<UICreateCharacterElementTypePanel> mCreateClothTypePanel;
    Ref<UICreateCharacterElementListPanel> mCreateClothListPanel;
    Ref<Node> mClothSubTypeCell;
};
