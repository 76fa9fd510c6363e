/*
 * Shows toasts on one instance that is loaded at the first call and reused after that. Show stops
 * the last toast's routine, marks the plate and starts IEShow, which waits for its turn on the
 * plate, shows the group for the given time and hides it.
 */
#include "ui/dialogs/UniversalHnit.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/MessagePlate.h"
#include "ui/stack/InFront.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(UniversalHnit, AnimatorEditor::AddGroupBase, FIELDS(textPro, plate))

void UniversalHnit::Show(float time, const std::string& description, const std::string& layerName) {
    Ref<Node> parent = brask::uikit::UIManager::Inst()->FindRootCanvasNode(layerName);
    if (!Instance) {
        Instance = ConstantUtils::LoadResouces<UniversalHnit>("UI/Common/universalHnit", parent);
        if (!Instance)
            return;
        Instance->ThisNode().SetName("UniversalHnit");
        LieInFront(Ref<Node>(&Instance->ThisNode()), Front::Messages);
    }
    if (!Instance->textPro)
        return;
    // The last toast may have been on another layer.
    if (Instance->ThisNode().Parent() != parent)
        Instance->ThisNode().SetParent(parent, Keep::LocalPlace);
    Instance->StopAllRoutines(); // ends the last toast's time
    Instance->plate->Mark(description);
    // On a layer that is switched off no routine is started, though the text is still set.
    if (Instance->ThisNode().IsActive())
        Instance->StartRoutine(Instance->IEShow(time));
    ConstantUtils::SetMultipleLanguageText(Instance->textPro, description);
}

void UniversalHnit::Hide() {
    if (!Instance)
        return;
    Instance->StopAllRoutines();
    // The stopped routine no longer ends the plate's time, so without this other messages would
    // wait for it to run out.
    Instance->plate->Leave();
    Instance->Group_Hide();
}

void UniversalHnit::Created() {
    AddGroupBase::Created();
    if (_isFirstShowGroup)
        Group_Show();
}

// Switched off, it can't count its time; it would stay for good.
void UniversalHnit::Disabled() {
    if (!this_canvasGrounp)
        return;
    // Done directly rather than with Group_Hide, so it takes effect at once.
    this_canvasGrounp->SetAlpha(0);
    this_canvasGrounp->SetBlocksPointers(false);
}

Routine UniversalHnit::IEShow(float time) {
    alphaTime = 0.2f;
    // The fade is added to the time: a toast of 2 seconds holds the place for 2.2, so the next
    // message doesn't come while this one still fades.
    while (!plate->Take(time + alphaTime))
        co_await NextFrame();
    Group_Show();
    this_canvasGrounp->SetBlocksPointers(false); // it has nothing to tap, what lies behind it has
    co_await Seconds(time);
    Group_Hide();
}
