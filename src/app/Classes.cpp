#include "app/Classes.h"

#include "app/WidgetsPage.h"
#include "engine/Classes.h"

// The lists of the other areas.

void RegisterClasses() {
    engine::RegisterClasses();
    engine::RegisterTypes<WidgetsPage>();
}
