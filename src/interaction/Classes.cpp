/*
 * Registers the two interaction components with the engine and connects the pair logic to the
 * room's messages.
 */
#include "interaction/Classes.h"

#include "interaction/DoubleActionInviteUI.h"
#include "interaction/DoubleInteraction.h"
#include "interaction/ImageCardDoubleAcitonItem.h"

void RegisterInteractionClasses() {
    engine::RegisterTypes<DoubleActionInviteUI, ImageCardDoubleAcitonItem>();
    DoubleInteraction::Share();
}
