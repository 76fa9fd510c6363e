// SimplePetMgr: the pets that people bring into a room.
#pragma once

#include "core/Singleton.h"

namespace Protos {
struct PetComponentSync;
}

// A pet that runs along.
class SimplePetSp final : public Behaviour {
    DESCRIBED(SimplePetSp)
    Protos::PetComponentSync GetSync() const; // for the others
};

class SimplePetMgr final : public Singleton<SimplePetMgr> {
    DESCRIBED(SimplePetMgr)

    Ref<SimplePetSp> GetMine(); // none while the user has none out
    void UseFun(const std::string& userId, const std::string& petId); // brings it out, or back
    void Leave(const std::string& userId);
    void ClearAll();
};
