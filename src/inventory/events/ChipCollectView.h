// ChipCollectView: the page of things that lie about in rooms; see ChipCollectController. Those that the user lacks
// are pale.
#pragma once

#include "inventory/events/ChipCollectData.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class RewardData;

class ChipCollectView final : public brask::uikit::BaseView {
    DESCRIBED(ChipCollectView)
    ChipCollectView()
        : BaseView({.mPrefabPath = "ChipCollect/ChipCollectView",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer3}) {}
};

class ChipCollectMono final : public Behaviour {
    DESCRIBED(ChipCollectMono)

    void Init(std::chrono::seconds left, const std::string& activityId,
              const Shared<ChipCollectData>& data);

    // -- For the template --------------------------------------------------------------------------------------------
    void ClickEvent(); // the button for the missing ones
    void Close();

private:
    void Show(const Shared<ChipCollectData>& data);
    void ShowIcons();
    void SetPieceItem();
    void ShowButton();
    void Buy(const bool& isSure);
    void OnBought(const std::string& activityId, const Shared<RewardData>& reward);
    void OnRefused(const Json& reply);

    Ref<Node> Time, Icons, Pieces, item; // the last one is to be copied
    Ref<engine::Label> Found, m_timeEnd_text;
    Ref<engine::Button> m_click_but;

    Shared<ChipCollectData> m_chipCollectData;
    std::string activity_id;
};

class ChipCollectItem final : public Behaviour {
    DESCRIBED(ChipCollectItem)

    void Show(const PieceListData& piece);

private:
    Ref<Node> haveicon, noicon;
    Ref<engine::Picture> raw_icon;
    Ref<engine::Label> Name;
};
