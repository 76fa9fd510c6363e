#include "inventory/pets/SimplePetMgr.h"

#include "proto/clients.pb.h"

DESCRIBE(SimplePetSp, Behaviour)
DESCRIBE(SimplePetMgr, Singleton<SimplePetMgr>)

Protos::PetComponentSync SimplePetSp::GetSync() const {
    NotYetBuilt();
    return {};
}
Ref<SimplePetSp> SimplePetMgr::GetMine() { return NotYetBuilt(); }
void SimplePetMgr::UseFun(const std::string&, const std::string&) { NotYetBuilt(); }
void SimplePetMgr::Leave(const std::string&) { NotYetBuilt(); }
void SimplePetMgr::ClearAll() { NotYetBuilt(); }
