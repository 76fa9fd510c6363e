/*
 * Slides the plate in and out along y and shows its texts and its time. Show drops an old
 * countdown, so ShowCountDown has to come after it. When the time has run out, 0:00 stays until
 * HideCountDown or the next Show.
 */
#include "games/whoisspy/views/UIWISTopView.h"

#include "engine/controls/TimeRing.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(UIWISTopView, Behaviour, FIELDS(Title, More, CountDown, Ring, Time, OpenEventBtn))

static constexpr float Above = 240; // out of sight

void UIWISTopView::Show() {
    HideCountDown();
    auto& node = ThisNode();
    // Only a plate that was off starts from above; one on its way out turns back from where it is.
    if (!node.IsSwitchedOn())
        node.Rectangle().SetAnchoredPosition({0, Above});
    node.SetActive(true);
    SlideTo(0);
}
void UIWISTopView::Hide() {
    if (ThisNode().IsSwitchedOn())
        SlideTo(Above).OnComplete({this, [this] {
                                       step_.Close();
                                       ThisNode().SetActive(false);
                                   }});
}
engine::Tween UIWISTopView::SlideTo(float y) {
    constexpr float Seconds = 0.3f;
    Ref<Node> node = &ThisNode();
    engine::KillTweens(node);
    return engine::StartTween(
        node, Seconds, [node, y, from = node->Rectangle().AnchoredPosition().y](float part) {
            node->Rectangle().SetAnchoredPosition({0, engine::Mix(from, y, part)});
        });
}

void UIWISTopView::Say(const std::string& title, const std::string& more) {
    Title->SetText(title);
    More->SetText(more);
}

void UIWISTopView::ShowCountDown(int seconds) {
    const int left = std::max(seconds, 0);
    Time->SetActive(true);
    Ring->RunOut(float(left));
    step_.CountDown(left, {this, &UIWISTopView::ShowSeconds}, {this, [this] { ShowSeconds(0); }});
}
void UIWISTopView::HideCountDown() {
    step_.Close();
    Time->SetActive(false);
}
void UIWISTopView::ShowSeconds(int left) {
    // 125 gives 2:05: 125 / 60 is 2, 125 % 60 / 10 is 0, and 125 % 10 is 5, which works as 60 is a
    // multiple of 10.
    CountDown->SetText(Format("{0}:{1}{2}", left / 60, left % 60 / 10, left % 10));
}
