/*
 * Makes the album's cell and its list known to the engine.
 */
#include "components/Classes.h"

#include "components/album/MaterialAlbumITem.h"
#include "components/album/UniversityMapMaterialList.h"

void ComponentClasses::Album() {
    engine::RegisterTypes<MaterialAlbumITem, UniversityMapMaterialList>();
}
