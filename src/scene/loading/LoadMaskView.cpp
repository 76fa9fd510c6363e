#include "scene/loading/LoadMaskView.h"

#include "engine/ui/Picture.h"

DESCRIBE(LoadMaskView, brask::uikit::BaseView)

// The sky and the meadows of the loading page, which follows as a rule.
void LoadMaskView::OnCreate() {
    BaseView::OnCreate();
    auto picture = mFrameObj->Find("Picture")->Get<engine::Picture>();
    engine::FindSpriteLater("scenes/loading-wide",
                            {picture, [picture](const Result<Ref<engine::Sprite>>& loaded) {
                                 if (loaded)
                                     picture->SetSprite(*loaded);
                             }});
}
