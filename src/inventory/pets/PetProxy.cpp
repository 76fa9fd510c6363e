#include "inventory/pets/PetProxy.h"

#include "inventory/pets/PetModel.h"
#include "net/http/SharedCall.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(PetProxy, brask::uikit::BaseProxy)

static void Take(const Shared<PetProxyData>& pet) {
    PetModel::Instance()->curPetData = pet;
    SendMessage(GameCustomEvent::REFRESH_PET_ATTRIBUTE);
}

void PetProxy::PetTouch() {
    auto pet = PetModel::Instance()->curPetData;
    if (!pet)
        return Log::Info("不存在宠物信息");
    SharedCall::Ask(PROTOCOLS::petStroke, {{"pets_id", pet->pets_id}},
                    SharedCall::Read("pets_data", Callback<Shared<PetProxyData>>(&Take)),
                    &SharedCall::Ignore, Asking::Quiet);
}

void PetProxy::GetPetData(const std::string& petId) {
    auto known = PetModel::Instance()->curPetData;
    if (known && known->pets_id == petId)
        return;
    PetModel::Instance()->curPetData = nullptr; // that is another one
    SharedCall::Ask(PROTOCOLS::petData, {{"pets_id", petId}},
                    SharedCall::Read("pets_data", Callback<Shared<PetProxyData>>(&Take)),
                    &SharedCall::Ignore, Asking::Quiet);
}

void PetProxy::StopFollowing(const std::string& petId) {
    constexpr int Goes = 2;
    SharedCall::Ask(PROTOCOLS::petsFollowSimple, {{"pets_id", petId}, {"type", Goes}},
                    &SharedCall::Ignore, &SharedCall::Ignore, Asking::Quiet);
}
