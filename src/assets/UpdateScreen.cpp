/*
 * Describes UpdateScreen as a Behaviour; StartUpdate goes straight to NotYetBuilt().
 */
#include "assets/UpdateScreen.h"

DESCRIBE(UpdateScreen, Behaviour)

void UpdateScreen::StartUpdate(const Callback<>&) { NotYetBuilt(); }
