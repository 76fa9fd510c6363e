#include "assets/Classes.h"

#include "assets/cache/ResDataShow.h"
#include "assets/cache/StatisticsTest.h"
#include "assets/update/UpdateScreen.h"

void RegisterAssetsClasses() {
    engine::RegisterTypes<ResDataShow, StatisticsTest, Updater, UpdateScreen>();
}
