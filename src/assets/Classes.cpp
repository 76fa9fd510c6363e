#include "assets/Classes.h"

#include "assets/loading/LoadMaskUi.h"
#include "assets/loading/LoadMaskView.h"
#include "assets/loading/LoadTextureMain.h"
#include "assets/loading/LoadView.h"
#include "assets/update/UpdateScreen.h"

void RegisterAssetsClasses() {
    engine::RegisterTypes<LoadMaskUi, LoadMaskView, LoadTextureMain, LoadView, UpdateScreen>();
}
