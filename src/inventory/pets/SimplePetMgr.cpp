/*
 * Keeps the pets that people in a room have with them, and tells the room about the user's own.
 * asked_ holds the pet last wanted for each owner, poses_ the last pose heard, and simplePetSps
 * the pets that are loaded. UseFun clears the old pet and has the new one loaded, and OnLoaded
 * joins model and pose. At home the user's own pet goes to PetManager instead. Share connects the
 * room's messages to all this.
 */
#include "inventory/pets/SimplePetMgr.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "inventory/pets/PetController.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/SimplePetSpMine.h"
#include "proto/clients.pb.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

#include <algorithm>

namespace SimplePet {

DESCRIBE(SimplePetMgr, Singleton<SimplePetMgr>)

static Text& Worn() { return MainAccountData::Instance()->userBase->pets_id; }

// -- Who has one --------------------------------------------------------------------------------------------------------

// The id is a copy: rooms hand over the account's own, which is emptied in between.
void SimplePetMgr::UseFun(const std::string& userId, std::string petId) {
    bool isMine = userId == OwnId();
    const Asked* known = asked_.Get(userId);
    // For others the same id changes nothing. The user's own pet is always made anew, as it may
    // have to move between PetManager and this list.
    if (!isMine && known && known->petId == petId) // told again, such as after new clothes
        return;
    ClearPetByUseId(userId);
    if (isMine) {
        // Must follow ClearPetByUseId, which empties this very field for the user.
        Worn() = petId;
        Push(petId);
    }
    CreatePet(userId, petId, isMine);
}

void SimplePetMgr::UnUseFun(const std::string& userId) {
    ClearPetByUseId(userId);
    if (userId == OwnId())
        Push("");
}

void SimplePetMgr::UseOrUnUseFun(const std::string& userId, const std::string& petId) {
    // An empty id means that the owner has no pet.
    petId.empty() ? UnUseFun(userId) : UseFun(userId, petId);
}

void SimplePetMgr::ClearPetByUseId(const std::string& userId) {
    // The pose goes only if a pet had been asked for. A pose that came before its pet is kept, so
    // that OnLoaded can use it.
    if (asked_.erase(userId)) // the next pet begins somewhere else
        poses_.erase(userId);
    if (auto pet = Of(userId))
        pet->Des();
    if (userId != OwnId())
        return;
    Worn() = "";
    PetManager::GetInstance()->ClearPet();
}

void SimplePetMgr::Leave(const std::string& userId) {
    // The user's own pet doesn't end here; ClearAll or UnUseFun sees to that.
    if (userId == OwnId())
        return;
    ClearPetByUseId(userId);
    // Needed besides the call above, which keeps a pose whose pet was never asked for.
    poses_.erase(userId);
}

void SimplePetMgr::ClearAll() {
    asked_.clear();
    poses_.clear();
    // Walks a copy, because ReMove erases from simplePetSps and a pet on its way out may call it.
    for (const auto& pet : List(simplePetSps))
        if (pet)
            pet->Des();
    simplePetSps = {};
    PetManager::GetInstance()->ClearPet();
}

// Tells the server that the pet is away: the next place may be a race without pets.
void SimplePetMgr::EndVisit() {
    // asked_ also covers a pet that is still loading. The test stands before ClearAll, which
    // empties what it reads. Worn() is left alone, so the account still knows the pet.
    if (asked_.Get(OwnId()) || IsUsingPet())
        Push("");
    ClearAll();
}

void SimplePetMgr::ReMove(const Ref<SimplePetSp>& pet) { std::erase(simplePetSps, pet); }

Ref<SimplePetSp> SimplePetMgr::Of(const std::string& userId) const {
    auto found = std::ranges::find_if(
        simplePetSps, [&](const auto& pet) { return pet && pet->GetUid() == userId; });
    return found == simplePetSps.end() ? nullptr : *found;
}

Ref<SimplePetSp> SimplePetMgr::GetMine() const { return mine; }
bool SimplePetMgr::IsUsingPet() const { return mine || PetManager::GetInstance()->Pet(); }

// -- Making one ---------------------------------------------------------------------------------------------------------

void SimplePetMgr::CreatePet(const std::string& userId, const std::string& petId, bool isMine) {
    const auto* row = CfgManager::Instance().dic_vantor_pets.Get(petId);
    if (!row || (isMine && !RoomSync::GetInstance()->GetRoomData())) // it waits for the next room
        return;
    // A pet at home gets no entry in asked_, which is why EndVisit also asks IsUsingPet.
    if (isMine && RoomSync::GetInstance()->IsAtHome())
        return PetManager::GetInstance()->CreatePet({}, petId);
    const int number = ++count_;
    asked_[userId] = {petId, number};
    auto loaded = [=, this] {
        const Asked* asked = asked_.Get(userId);
        // If pet A is asked for as number 5 and B as number 6, A's load finds 6 and stops.
        // Comparing ids wouldn't do: the same pet taken off and put on again during one load would
        // appear twice.
        if (asked && asked->number == number) // unless the owner has another one by now
            OnLoaded(userId, petId, isMine);
    };
    ABLoader::WhenThere((*row)->pets_prefab, {this, loaded});
}

void SimplePetMgr::OnLoaded(const std::string& userId, const std::string& petId, bool isMine) {
    // The row is there: CreatePet has checked it before asking for the load.
    const auto& row = *CfgManager::Instance().dic_vantor_pets.Get(petId);
    auto model = ResourceManager::GetInstance()->LoadPrefabByBundle(row->pets_prefab, &ThisNode());
    if (!model)
        return;
    Ref<SimplePetSp> pet =
        isMine ? model->Add<SimplePetSpMine>().As<SimplePetSp>() : model->Add<SimplePetSp>();
    if (isMine)
        mine = pet.As<SimplePetSpMine>();
    simplePetSps.push_back(pet);
    pet->SetData(userId, row);
    // Poses may have arrived while the model was loading; the last one puts the pet in its place
    // at once.
    if (const auto* pose = poses_.Get(userId))
        pet->SetOtherData(*pose);
}

// -- In a room with others ----------------------------------------------------------------------------------------------

void SimplePetMgr::Push(const std::string& petId) {
    Protos::PetUseSync use;
    use.UserId = OwnId();
    use.PetId = petId;
    NetworkController::GetInstance()->SetUserRequest("PetsCreate", use.Serialize());
}

static float Rounded(float value) { return std::round(value * 1000) / 1000; }

std::optional<Protos::PetComponentSync> SimplePetMgr::OwnPose() const {
    auto home = PetManager::GetInstance()->PetController();
    // Nothing is sent without a pet or while this node is inactive. Where both kinds exist, the
    // one in the room goes first.
    if ((!mine && !home) || !ThisNode().IsActive())
        return std::nullopt;
    const Node& pet = mine ? mine->ThisNode() : home->ThisNode();
    Vector3 place = pet.Position(), angles = pet.Angles();
    Protos::PetComponentSync sync;
    // Petid carries the owner's user id and not the id of the pet; PetsPosAndRoAi reads it the
    // same way.
    sync.Petid = OwnId();
    sync.Anitype = mine ? mine->GetAniType() : home->GetAniType();
    // Three decimals are kept: 1.23456 becomes 1235 / 1000, which is 1.235.
    sync.X = Rounded(place.x), sync.Y = Rounded(place.y), sync.Z = Rounded(place.z);
    sync.RX = Rounded(angles.x), sync.RY = Rounded(angles.y), sync.RZ = Rounded(angles.z);
    return sync;
}

void SimplePetMgr::PetsPosAndRoAi(const Protos::PetComponentSync& sync) {
    const std::string owner = sync.Petid;
    constexpr float Far = 1e6f; // a peer may send anything
    // The comparison is negated so that NaN is refused too: every comparison with it is false, and
    // a plain test for too large would let it through.
    for (float number : {sync.X, sync.Y, sync.Z, sync.RX, sync.RY, sync.RZ})
        if (!(std::abs(number) < Far))
            return;
    if (owner.empty() || owner == OwnId())
        return;
    // Stored even when the owner's pet isn't loaded yet, for OnLoaded to pick up.
    PetPose& pose = poses_[owner];
    pose = {{sync.X, sync.Y, sync.Z}, {sync.RX, sync.RY, sync.RZ}, sync.Anitype};
    if (auto pet = Of(owner))
        pet->SetOtherData(pose);
}

static void OnUse(const Protos::PetUseSync& use, const SharedBy& by) {
    // The user's own change was already made in UseFun; acting on its echo would load the pet a
    // second time and push again.
    if (by.userId != OwnId())
        SimplePetMgr::GetInstance()->UseOrUnUseFun(by.userId, use.PetId);
}
static void OnPose(const Protos::PetComponentSync& pose, const SharedBy&) {
    SimplePetMgr::GetInstance()->PetsPosAndRoAi(pose);
}

// Has to run before pets of others can appear, since UseOrUnUseFun and PetsPosAndRoAi get the
// room's messages through these two handlers.
void SimplePetMgr::Share() {
    RoomService::Register([]() -> Ref<RoomService> { return SimplePetMgr::GetInstance(); });
    SharedKeys::Hear<Protos::PetUseSync>("PetsCreate", &OnUse, Lasting::Yes);
    SharedKeys::Hear<Protos::PetComponentSync>("Pets", &OnPose, Lasting::Yes);
}

} // namespace SimplePet
