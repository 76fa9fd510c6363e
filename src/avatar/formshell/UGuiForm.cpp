/*
 * Gives forms a fade in on opening, a fade out that ends in their destruction, and an immediate
 * end on a scene jump. Once isClosing_ is set, it stays set.
 */
#include "avatar/formshell/UGuiForm.h"

#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"

namespace VantaClient {

DESCRIBE(UGuiForm, Behaviour, METHODS(Close))

using engine::CanvasGroup;

void UGuiForm::Created() {
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &UGuiForm::CloseNow});
}

void UGuiForm::OnOpen(const Any&) {
    auto group = ThisNode().GetOrAdd<CanvasGroup>();
    group->SetAlpha(0);
    engine::TweenTo(*group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f, FadeTime);
}

void UGuiForm::Close() {
    if (std::exchange(isClosing_, true))
        return;
    auto group = ThisNode().GetOrAdd<CanvasGroup>();
    // A fade in that is still running would pull alpha up against the fade out.
    engine::KillTweens(group);
    group->SetBlocksPointers(false);
    engine::TweenTo(*group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f, FadeTime)
        .OnComplete({this, &UGuiForm::CloseNow});
}

void UGuiForm::CloseNow() {
    isClosing_ = true;
    Destroy(&ThisNode());
}

} // namespace VantaClient
