// CollectionSceneView: the rooms that the user has been to, and those that the user likes, on two tabs.
#pragma once

#include "ui/mvc/BaseView.h"

class CollectionSceneView final : public brask::uikit::BaseView {
    DESCRIBED(CollectionSceneView)
    CollectionSceneView()
        : BaseView({.mPrefabPath = "CollectionView/UICollectionView",
                    .mRootNodeLayer = UILayer::Popup}) {}
    ENUM_INSIDE(TabTag, Been, Like)

    void ChangeTab(TabTag tab);

    void OnCreate() override;

private:
    void OnClose();
};
