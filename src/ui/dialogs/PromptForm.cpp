/*
 * Plays one message from start to end: ShowTip sets the text and starts IEShow, which waits for
 * the plate, fades in, stays, fades out and then closes the page through PromptController. The
 * callback runs last.
 */
#include "ui/dialogs/PromptForm.h"

#include "engine/layout/LayoutSize.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SpriteAtlas.h"
#include "ui/dialogs/MessagePlate.h"
#include "ui/dialogs/PromptController.h"
#include "util/ConstantUtils.h"

DESCRIBE(PromptForm, Behaviour, FIELDS(showtext, promptimg, plate))

void PromptForm::ShowTip(const std::string& message, float speed) {
    callback = nullptr;
    plate->Mark(message);
    ConstantUtils::SetMultipleLanguageText(showtext, message);
    // Without this the earlier message's routine would go on to OnClipEnd and close the page under
    // the new one.
    StopAllRoutines();
    StartRoutine(IEShow(speed));
}

Routine PromptForm::IEShow(float speed) {
    constexpr float Fade = 0.2f, Stay = 1.6f;
    // At speed 1 the place is taken for 0.2 + 1.6 + 0.2 = 2 seconds, at speed 2 for 1.
    while (!plate->Take((Fade + Stay + Fade) / speed))
        co_await NextFrame();
    auto group = ThisNode().GetOrAdd<engine::CanvasGroup>();
    group->SetBlocksPointers(false); // taps are for what lies behind it
    group->FadeTo(1, Fade / speed);
    co_await Seconds((Fade + Stay) / speed);
    group->FadeTo(0, Fade / speed);
    co_await Seconds(Fade / speed);
    OnClipEnd();
}

void PromptForm::OnClipEnd() {
    Callback<> action = callback; // a copy, since this form ends with its page
    PromptController::Instance()->OnClosePhotoGraph();
    action();
}

void PromptForm::SetStyle(const std::string& atlas, const std::string& spritekey, Vector2 size) {
    auto pictures = ConstantUtils::LoadSpriteAtlas(atlas);
    // Without the atlas the plate keeps its picture and size.
    if (!pictures)
        return;
    promptimg->SetSprite(pictures->GetSprite(spritekey));
    promptimg->ThisNode().GetOrAdd<engine::LayoutSize>()->SetPreferred(size);
}
