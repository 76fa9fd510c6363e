/*
 * Turns the presses on a gun page into messages on the Watcher, and keeps no state of the gun
 * itself. On opening it places the cross and clears away the room's own buttons.
 */
#include "player/guns/FPSInputView.h"

#include "components/framework/ComponentClass.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/ui/Rectangle.h"
#include "player/guns/Spread.h"
#include "ui/widgets/HoldButton.h"

namespace FPSGame {

DESCRIBE(FPSInputView, MoxForm, FIELDS(fire, crosshair, overShoulder),
         METHODS(Jump, Reload, PutAway))

using M = MessageTypes;

void FPSInputView::AddListenerBtns() { fire->held.Add({this, &FPSInputView::Fire}); }

void FPSInputView::OpenForm() {
    MoxForm::OpenForm();
    Vector2 aim = overShoulder ? CrossOverShoulder : CrossBeforeEyes;
    crosshair->Rectangle().SetAnchors(aim, aim);
    Watcher::Dispatch(M::showsShootUI, false);
    Watcher::Dispatch(M::closeUniversal_but, false, int(ComponentClass::FPSControllerSave));
}

// Passes the button's state on both ways, so that a listener can go on shooting until it hears
// false.
void FPSInputView::Fire(bool isHeld) { Watcher::Dispatch(M::FireDown, isHeld); }
void FPSInputView::Jump() { Watcher::Dispatch(M::jumphandle); }
void FPSInputView::Reload() { Watcher::Dispatch(MoxEventType::FPSReLoad); }
void FPSInputView::PutAway() { Watcher::Dispatch(M::OnClickExitProp); }

} // namespace FPSGame
