#include "util/UIConstant.h"

#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "util/ConstantUtils.h"

namespace AnimatorEditor {

template <class F>
static void Count(const Ref<engine::Label>& label, float seconds, F show) {
    if (!label)
        return;
    engine::KillTweens(label); // an older count would show its numbers in between
    engine::StartTween(label, seconds, show);
}

void UIConstant::TextValueScroll(const Ref<engine::Label>& label, int start, int end,
                                 float seconds) {
    Count(label, seconds, [=](float t) {
        ConstantUtils::SetLargeNumber(label, std::lround(start + (double(end) - start) * t));
    });
}

void UIConstant::TextValueScroll(const Ref<engine::Label>& label, float start, float end,
                                 float seconds) {
    Count(label, seconds, [=](float t) { label->SetText(ToText(engine::Mix(start, end, t))); });
}

void UIConstant::ScaleTexture(const Ref<engine::Picture>& picture) {
    if (!picture->Texture())
        return;
    picture->ThisNode().Rectangle().Stretch();
    picture->SetFit(engine::PictureFit::Inside);
}

} // namespace AnimatorEditor
