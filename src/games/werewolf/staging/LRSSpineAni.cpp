/*
 * Plays what covers the user's view: eyelids, a changing line of text and a splash. Messages start
 * each part, and tweens drive the lids and the splash, hiding the node when opening lids or the
 * splash are done and then calling the given action. The text runs in a routine of its own, which
 * SetSlider starts and stops together with its panel.
 */
#include "games/werewolf/staging/LRSSpineAni.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/EyeLids.h"
#include "games/werewolf/staging/Splash.h"
#include "util/GameTool.h"

DESCRIBE(LRSSpineAni, Behaviour,
         FIELDS(zhenyannode, slidergameobj, biaoxuenode, skeletonGraphic, biaoxueskeletonGraphic,
                randomtext))

void LRSSpineAni::Created() {
    Hearing hears(this);
    hears(LRSmessages::LRSplayspineani, &LRSSpineAni::PlayAnim);
    hears(LRSmessages::LRShidespineani, &LRSSpineAni::HideAni);
    hears(LRSmessages::LRSplaybiaoxueani, &LRSSpineAni::PlayBiaoXue);
}

// -- Eyes ------------------------------------------------------------------------------------------------------------

void LRSSpineAni::PlayAnim(ZhenYanType animame, const Callback<>& action) {
    constexpr float blink = 0.42f;
    constexpr float asleep = 0.07f; // not quite closed
    const bool isDream = animame == ZhenYanType::BiYan_Xiao_loop;
    const bool opens = animame == ZhenYanType::ZhenYan_Da || animame == ZhenYanType::ZhenYan_Xiao;
    float seconds = blink, to = opens ? 1 : 0;
    switch (animame) {
    // Dividing stretches the blink: 0.42 / 0.7 is 0.6 seconds here, and 0.42 / 0.2 is 2.1 seconds
    // for ZhenYan_Xiao.
    case ZhenYanType::BiYan_Xiao: seconds = blink / 0.7f, to = asleep; break;
    // The loop swings between 0.07 and 0.035 open, two seconds each way.
    case ZhenYanType::BiYan_Xiao_loop: seconds = 2, to = asleep / 2; break;
    case ZhenYanType::ZhenYan_Xiao: seconds = blink / 0.2f; break;
    default: break;
    }
    // The dream begins at its own upper end. Other moves begin from the opposite state only if the
    // lids were hidden; visible lids go on from where they are, without a jump.
    if (isDream)
        skeletonGraphic->SetOpen(asleep);
    else if (!zhenyannode->IsSwitchedOn())
        skeletonGraphic->SetOpen(opens ? 0 : 1);
    zhenyannode->SetActive(true);
    SetSlider(isDream);

    moving_.Kill();
    moving_ = engine::StartTween(skeletonGraphic, seconds,
                                 [this, from = skeletonGraphic->Open(), to](float part) {
                                     skeletonGraphic->SetOpen(engine::Mix(from, to, part));
                                 })
                  .SetEase(engine::Ease::InOutSine);
    // The loop has no end, so action is not called for it. It runs until HideAni or the next
    // PlayAnim kills it.
    if (isDream)
        moving_.SetLoops(-1, engine::TweenLoop::BackAndForth);
    else
        moving_.OnComplete({this, [this, opens, action] {
                                // Hiding comes before the action, which may itself start the next
                                // animation; the other way round, that one would be hidden at
                                // once.
                                if (opens)
                                    HideAni();
                                action();
                            }});
}

void LRSSpineAni::HideAni() {
    moving_.Kill();
    SetSlider(false);
    zhenyannode->SetActive(false);
}

void LRSSpineAni::SetSlider(bool show) {
    // Read before the panel is switched on, as afterwards it would be false each time. A panel
    // already showing does not fade in again.
    const bool comes = show && !slidergameobj->IsSwitchedOn();
    slidergameobj->SetActive(show);
    if (comes) {
        auto group = slidergameobj->GetOrAdd<engine::CanvasGroup>();
        group->SetAlpha(0);
        group->FadeTo(1, 1);
    }
    // The old routine must stop first, or two of them would write to the same label.
    StopRoutine(telling_);
    if (show)
        telling_ = StartRoutine(IESetRandomText());
}

Routine LRSSpineAni::IESetRandomText() {
    static const std::string texts[] = {"女巫正在摆弄着药水.", "预言家正在洞察.",
                                        "猎人正在擦拭他的枪.", "狼人正在行动中."};
    while (true) {
        const std::string text = Translated(texts[GameTool::Random(0, 4)]);
        std::string shown = text;
        // Eight waits of half a second keep each text for four seconds before another is drawn.
        for (int halves = 0; halves < 8; ++halves) {
            randomtext->SetText(shown);
            co_await RealSeconds(0.5f);
            // A text ending in one dot grows to four and starts over, so it goes round twice in
            // its eight steps.
            shown = shown.ends_with("....") ? text : shown + ".";
        }
    }
}

// -- The splash ------------------------------------------------------------------------------------------------------

void LRSSpineAni::PlayBiaoXue(const Callback<>& action) {
    constexpr float seconds = 2;
    biaoxuenode->SetActive(true);
    // A splash still running would otherwise set its part in the same frames as the new one.
    splash_.Kill();
    splash_ = engine::StartTween(biaoxueskeletonGraphic, seconds,
                                 [this](float part) { biaoxueskeletonGraphic->SetPart(part); })
                  .SetEase(engine::Ease::Linear)
                  .OnComplete({this, [this, action] {
                                   // The node is hidden before the action, so an action that plays
                                   // the splash again keeps it visible.
                                   biaoxuenode->SetActive(false);
                                   action();
                               }});
}
