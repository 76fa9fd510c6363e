// MainHomeActivityCenterView: what goes on in the app, one below the other.
#pragma once

#include "ui/lists/UniversityLoopDataItem.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class MainHomeActivitySub;
class UniversityLoopDataVerticalScrollView;

class MainHomeActivityCenterItem final : public UniversityLoopDataItem {
    DESCRIBED(MainHomeActivityCenterItem)

    void SetItemData(const Any& itemData, int itemIndex) override;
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

private:
    // From the template.
    Ref<UniversityLoopDataVerticalScrollView> m_universityLoopDataVerticalScrollView;
    Ref<Node> Empty;
};

class MainHomeActivityCenterView final : public brask::uikit::BaseView {
    DESCRIBED(MainHomeActivityCenterView)

    Ref<MainHomeActivityCenterMono> eyeMono;

    void OnCreate() override;

protected:
    void ParseViewCfgData() override;
};
