// SceneDetailsView: the page of a scene: how it looks, whose it is, who is in its rooms, and the button that
// walks in. SceneDetailsController fills it and does what its buttons say.
#pragma once

#include "ui/mvc/BaseView.h"

namespace engine {
class Progress;
class ScrollView;
class Texture;
struct PointerEvent;
} // namespace engine
class CustomSceneInfo;
class DetailIOnlineItem;
class RoomOnlineData;
class SceneDetailInfo;
class gooddata;

class SceneDetailsView final : public brask::uikit::BaseView {
    DESCRIBED(SceneDetailsView)
    SceneDetailsView()
        : BaseView({.mPrefabPath = "SceneModule/SceneDetail/UISceneDetail0",
                    .mRootNodeLayer = UILayer::Popup}) {}

    void SetData(const Shared<SceneDetailInfo>& sceneDetailInfo,
                 const Shared<CustomSceneInfo>& customSceneInfo);
    void SetOnline(const List<Shared<RoomOnlineData>>& rooms);
    void ShowMarks();                   // whether the user likes and keeps it, and how many like it
    enum class Button { Enters, Buys }; // that at the foot
    void ShowGoods(const Shared<gooddata>& goods, Button foot = Button::Enters); // for sale

    void OnCreate() override;

private:
    template <class T>
    Ref<T> Find(const char* node) const;
    void OnTap(const char* button, const Callback<>& action);
    void ShowMaster(const CustomSceneInfo& room);
    void ShowPictures();
    void JoinGuide();

    void DianZanBtnClick();
    void ShouCangBtnClick();
    void JoinBtnClick();
    void BuyBtnClick();
    void RefreshOnline(const int& index);
    void SetDownPro(const float& num);
    void ShowPlayerIcon(const Ref<engine::Texture>& picture);
    void PlayerIconClick();
    void OnPulled(const engine::PointerEvent&);
    void ShowBar(const Vector2&);

    Shared<SceneDetailInfo> data; // the controller's own
    Shared<gooddata> goods_;      // none: it isn't for sale
    std::string masterids;
    std::vector<Ref<DetailIOnlineItem>> detailImageItems;
    Ref<engine::ScrollView> scroll_;
    bool isBarThere_ = false;
    Ref<engine::Progress> downpro;
    Ref<Node> playericon;
};
