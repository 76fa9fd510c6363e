#include "assets/Classes.h"

#include "assets/update/UpdateScreen.h"

void RegisterAssetsClasses() { engine::RegisterTypes<Updater, UpdateScreen>(); }
