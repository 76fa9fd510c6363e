/*
 * Registers the classes of the tour's pages, cells and world parts with the engine together.
 */
#include "app/Walks.h"
#include "tour/pages/DialogsPage.h"
#include "tour/pages/ListsPage.h"
#include "tour/pages/WidgetsPage.h"
#include "tour/pages/WorldPage.h"

void RegisterTourClasses() {
    engine::RegisterTypes<DialogsPage, ListsPage, ListsPageCell, WidgetsPage, WorldPageCamera,
                          WorldPagePerson>();
}
