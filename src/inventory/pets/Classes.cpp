/*
 * Makes the pets' classes known to the engine by type, then shares the SimplePetMgr and has the
 * end of a visit call its EndVisit.
 */
#include "inventory/pets/Classes.h"

#include "core/world/Visit.h"
#include "inventory/pets/PetCells.h"
#include "inventory/pets/PetFollow.h"
#include "inventory/pets/PetInterBtn.h"
#include "inventory/pets/PetJumps.h"
#include "inventory/pets/PetModel.h"
#include "inventory/pets/PetProxy.h"
#include "inventory/pets/PetShows.h"
#include "inventory/pets/PetView.h"
#include "inventory/pets/SimplePetMgr.h"
#include "inventory/pets/UIPetController.h"

void RegisterPetClasses() {
    engine::RegisterTypes<UIPetController, PetView, PetModel, PetProxy, PetActionTypeCell,
                          PetActionCell, PetInterBtn>();
    engine::RegisterTypes<PetIdle, PetStateCheck, PetMasterDis, PetPortal, PetFollow, PetJumpUp,
                          PetJumpDown, PetLick, PetSleep, PetRole, PetCatchFly>();
    SimplePetMgr::Share();
    // The instance is looked up when the visit ends, so nothing here holds on to the manager.
    Visit::Ends(Visit::Doing, [] { SimplePetMgr::GetInstance()->EndVisit(); });
}
