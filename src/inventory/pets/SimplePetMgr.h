// SimplePetMgr: the pets that people bring into rooms, one each. The user's own is remembered in their account and comes
// back in every room; in their own home it is PetManager's, where they can do more with it.
//
//   SimplePetMgr::GetInstance()->UseFun(OwnId(), "2001"); // out of the bag
//
// Not in use yet: GetMine.
#pragma once

#include "core/Singleton.h"
#include "room/RoomService.h"

struct SharedBy;
namespace Protos {
struct PetComponentSync;
struct PetUseSync;
} // namespace Protos

namespace SimplePet {

class SimplePetSp;
class SimplePetSpMine;

struct PetPose { // as its owner's client tells it
    Vector3 position, angles;
    int anitype = 0;
};

class SimplePetMgr final : public Singleton<SimplePetMgr>, public RoomService {
    DESCRIBED(SimplePetMgr)

    void UseFun(const std::string& userId, std::string petId); // in place of their last one
    void UnUseFun(const std::string& userId);                  // puts it away
    void UseOrUnUseFun(const std::string& userId, const std::string& petId); // "": puts it away
    void Leave(const std::string& userId);
    void ClearAll(); // the user's own comes back in the next room
    void EndVisit();
    void Rest(bool rests) { ThisNode().SetActive(!rests); } // none shows, nor whoever comes later
    void ReMove(const Ref<SimplePetSp>& pet);

    Ref<SimplePetSp> GetMine() const; // none while the user has none beside them
    bool IsUsingPet() const;
    // Where the user's pet is and what it does, for the others in the room. None without one, or while it rests.
    std::optional<Protos::PetComponentSync> OwnPose() const;
    void PetsPosAndRoAi(const Protos::PetComponentSync& sync); // of somebody else's

    void UserLevel(const std::string& userId) override { Leave(userId); }
    void RoomLevel() override { ClearAll(); }
    static void Share(); // hears of the others' pets

private:
    void CreatePet(const std::string& userId, const std::string& petId, bool isMine);
    void OnLoaded(const std::string& userId, const std::string& petId, bool isMine);
    void ClearPetByUseId(const std::string& userId);
    static void Push(const std::string& petId);
    Ref<SimplePetSp> Of(const std::string& userId) const;

    List<Ref<SimplePetSp>> simplePetSps;
    Ref<SimplePetSpMine> mine;
    struct Asked {
        std::string petId;
        int number = 0;
    };
    Map<std::string, Asked> asked_; // by owner: what they have, or will have once it is there
    int count_ = 0;
    Map<std::string, PetPose> poses_; // by owner: the last ones, for pets that come later
};

} // namespace SimplePet

using SimplePet::SimplePetMgr;
