#include "assets/update/UpdateScreen.h"

DESCRIBE(UpdateScreen, Behaviour)

// Nobody updates anything yet; the start goes on with what the client brought along.
void UpdateScreen::StartUpdate(const Callback<>& onUpdateFinish) {
    NotYetBuilt();
    onUpdateFinish();
}
