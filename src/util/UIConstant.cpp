/*
 * Counts a label from one number to another by a tween on that label, and fits pictures into their
 * parents. Both forms of TextValueScroll work out the number for the tween's progress and differ
 * in how they round and write it. Count ends the label's former tween and starts the new one.
 */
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
    engine::KillTweens(label); // two counts would mix their numbers
    engine::StartTween(label, seconds, show);
}

void UIConstant::TextValueScroll(const Ref<engine::Label>& label, int start, int end,
                                 float seconds) {
    Count(label, seconds, [=](float t) {
        // Widened to double first, as end - start could overflow an int.
        ConstantUtils::SetLargeNumber(label, std::lround(start + (double(end) - start) * t));
    });
}

// 10 for 2.5, 100 for 0.25: the fineness with which the number is written.
static double Fineness(float number) {
    std::string text = ToText(number);
    std::size_t point = text.find('.');
    return point == std::string::npos ? 1 : std::pow(10, text.size() - point - 1);
}

void UIConstant::TextValueScroll(const Ref<engine::Label>& label, float start, float end,
                                 float seconds) {
    // From 0 to 2.5 the fineness is 10: a third of the way, 0.83 becomes 8.3, rounds to 8 and
    // shows as 0.8.
    double fineness = std::max(Fineness(start), Fineness(end));
    Count(label, seconds, [=](float t) {
        double number = start + (double(end) - start) * t;
        label->SetText(ToText(float(std::round(number * fineness) / fineness)));
    });
}

void UIConstant::ScaleTexture(const Ref<engine::Picture>& picture) {
    if (!picture->Texture())
        return;
    picture->ThisNode().Rectangle().Stretch();
    picture->SetFit(engine::PictureFit::Inside);
}

} // namespace AnimatorEditor
