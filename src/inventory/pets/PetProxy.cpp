/*
 * Sends what concerns the user's pet to the server and puts the answers into PetModel. A stroke
 * and a plain question both read their answer through Take, which checks it against shown and
 * shownOf before the page is told.
 */
#include "inventory/pets/PetProxy.h"

#include "inventory/pets/PetModel.h"
#include "net/http/SharedCall.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(PetProxy, brask::uikit::BaseProxy)

static PerWorld<std::string> shown; // the pet of which the page tells
static PerWorld<double> shownOf;    // when that was asked for

static SharedCall::Reading Take(const std::string& petId) {
    auto take = [petId](const Shared<PetProxyData>& pet) {
        const double asked = WebManager::AskedAt();
        // If questions go out at 10 and 12 and the later one is answered first, shownOf becomes 12
        // and the answer to the earlier one is dropped.
        if (petId != *shown || asked < *shownOf) // for another pet, or older than what shows
            return;
        *shownOf = asked;
        PetModel::Instance()->told.End(); // ends a question that was asked before this one
        PetModel::Instance()->curPetData = pet;
        SendMessage(GameCustomEvent::REFRESH_PET_ATTRIBUTE);
    };
    return SharedCall::Read("pets_data", Callback<Shared<PetProxyData>>(take));
}

void PetProxy::PetTouch() {
    auto pet = PetModel::Instance()->curPetData;
    // The id comes from the data, so a stroke before the first answer is logged and not sent.
    if (!pet)
        return Log::Info("不存在宠物信息");
    SharedCall::Ask(PROTOCOLS::petStroke, {{"pets_id", pet->pets_id}}, Take(pet->pets_id),
                    &SharedCall::Ignore, Asking::Quiet);
}

void PetProxy::GetPetData(const std::string& petId) {
    *shown = petId;
    auto known = PetModel::Instance()->curPetData;
    // Another pet's values go at once, while those of the same pet stay on show until the answer
    // comes.
    if (known && known->pets_id != petId)
        PetModel::Instance()->curPetData = nullptr;
    PetModel::Instance()->told.Ask(PROTOCOLS::petData, {{"pets_id", petId}}, Take(petId));
}

void PetProxy::StopFollowing(const std::string& petId) {
    constexpr int Goes = 2;
    SharedCall::Ask(PROTOCOLS::petsFollowSimple, {{"pets_id", petId}, {"type", Goes}},
                    &SharedCall::Ignore, &SharedCall::Ignore, Asking::Quiet);
}
