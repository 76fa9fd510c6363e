// CollectionSceneView: the rooms that the user has been to, and those that the user likes, on two tabs.
#pragma once

#include "ui/mvc/BaseView.h"

class CollectionSceneView final : public brask::uikit::BaseView {
    DESCRIBED(CollectionSceneView)
    ENUM_INSIDE(TabTag, Been, Like)

    void ChangeTab(TabTag tab);

    void OnCreate() override;

protected:
    void ParseViewCfgData() override;

private:
    void OnClose();
};
