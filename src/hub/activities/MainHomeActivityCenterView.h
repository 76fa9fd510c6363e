// MainHomeActivityCenterView: what goes on in the app, one below the other.
#pragma once

#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine
class MainHomeActivitySub;

class MainHomeActivityCenterItem final : public Behaviour {
    DESCRIBED(MainHomeActivityCenterItem)

    void Show(const Shared<MainHomeActivitySub>& activity);
    void ClickFun();

private:
    // From the template.
    Ref<engine::Picture> m_icon_raw;
    Ref<engine::Label> Name, Desc;

    Shared<MainHomeActivitySub> sub;
};

class MainHomeActivityCenterMono final : public Behaviour {
    DESCRIBED(MainHomeActivityCenterMono)

    void Init(const List<Shared<MainHomeActivitySub>>& activities);
    void Close();

    static void ChangeActivityPage(const Shared<MainHomeActivitySub>& sub); // opens its own page

protected:
    void PerFrame() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    // From the template.
    Ref<engine::ListView> Activities;
    Ref<Node> Empty;

    List<Shared<MainHomeActivitySub>> shown;
    bool hasPaid_ = false;
};

class MainHomeActivityCenterView final : public brask::uikit::BaseView {
    DESCRIBED(MainHomeActivityCenterView)
    MainHomeActivityCenterView() // lies above the shop, whose purse leads here
        : BaseView({.mPrefabPath = "MainHomeActivityCenter/MainPageActiveEntrance",
                    .mRootNodeLayer = UILayer::Popup}) {}

    Ref<MainHomeActivityCenterMono> eyeMono;

    void OnCreate() override;
};
