// BagView: the user's bag: a tab for each kind of things, and below the tabs the things of one kind. A tap uses one of
// them, see BagUse; the small button on it tells more, see BagXiangQing. One tab has what goes on in the app.
#pragma once

#include "inventory/BagList.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class BagXiangQing;

class BagView final : public Behaviour {
    DESCRIBED(BagView)

    void Open(const std::string& bagType); // "" is the first tab
    void SwitchTab(const std::string& bagType);

    // -- For the template ------------------------------------------------------------------------------------------
    void GetBagTabList();            // also after a refusal
    void SwitchOrderType(int order); // 0 by their places, 1 the newest first
    void CloseView();

    void AboutFun(const Shared<BagList>& thing);
    void Refresh(); // the things are others

private:
    void OnTabs(const List<Shared<BagTab>>& tabs);
    void OnRefused(const Json& reply);

    Ref<Node> tab, grid, activities; // to be copied
    Ref<BagXiangQing> bagXiangQing;
    Ref<Node> Failed;
    Map<std::string, Ref<Node>> mItemShowDic; // the tabs, by their kinds of things
    Ref<Node> shown_;                         // a copy of the grid
    std::string bagType_;
    int ordertype = 0;
};

class BagTopic final : public Behaviour {
    DESCRIBED(BagTopic)

    void SetData(const Shared<BagTab>& data);
    void Choose(bool on);
    void ShowChosen(bool isChosen);

private:
    Ref<engine::Label> txt_name;
    Ref<engine::Picture> SelectIcon, NoSelectIcon;
    Shared<BagTab> mBagTab;
};
