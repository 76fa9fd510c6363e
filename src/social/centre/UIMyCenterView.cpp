#include "social/centre/UIMyCenterView.h"

#include "social/centre/MyCenterView.h"

DESCRIBE(UIMyCenterView, brask::uikit::BaseView)

void UIMyCenterView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "MyCenter/MyCenter";
}

void UIMyCenterView::OnActive() { Frame()->Get<MyCenterView>()->OnShow(); }
