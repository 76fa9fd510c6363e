// CustomRoleCreater: loads and puts together one avatar, and later puts other looks on it. CustomManager
// makes one for each avatar.
// Not in use yet: ReloadSelf.
#pragma once

#include "config/account/Gender.h"
#include "proto/records/UserClothElementData.h"

namespace VantaClient {

class CustomRoleController;
class RoleCustomData;
class SaveData;

// How an avatar is built. The defaults are those of one in a room.
struct RoleBuild {
    bool showOnCreate = true;
    int layer = -1;
    bool showload = false;          // the spinner meanwhile
    bool combine = false;           // fewer meshes when it is far away
    bool clotheffect = true;        // clothes and hair that swing; none for a crowd
    bool createNormalModel = false; // also when the look asks for a whole model of its own
    bool forceShowNormalModel = false;
    List<Shared<UserClothElementData>> pieces = {}; // see SaveData::pieces
};

struct FaceChange {
    bool istemple = false; // for a moment, as in an expression
    bool showload = false; // the spinner meanwhile
};

class CustomRoleCreater : public Record {
    DESCRIBED(CustomRoleCreater)

    // The callback gets the node that carries the avatar; none when that can't be had.
    void CreatePlayer(int gender, const Callback<Ref<Node>>& createCompleteCb,
                      const std::string& wearData, const RoleBuild& build);

    // Calls `done` with the avatar, or ends that when nobody waits for it any more.
    static void Give(const Ref<Node>& avatar, const Callback<Ref<Node>>& done);

    // -- Another look. What was asked for last counts, whatever comes when; then all who wait are called ------
    void Reload(const Ref<CustomRoleController>& customRole, const Shared<SaveData>& data,
                const Callback<>& cb, bool showLoad);
    // One of the API; the error too has the avatar as it was.
    void Reload(const std::string& mould_id, const Ref<Node>& go, const Callback<>& cb,
                bool showload, const Callback<Json>& errorcb = {});
    // As kept while it was edited.
    void Reload(const Ref<CustomRoleController>& customRole, const Shared<RoleCustomData>& data);
    // As it was when it was made; false when there is no such look.
    void Reload(const Ref<CustomRoleController>& customRole, const Callback<bool>& cb);
    void ReloadSelf(const Ref<CustomRoleController>& customRole, const Callback<bool>& cb);

    void StopLoading(); // nobody who waits is called any more
    virtual void CreateComplete(const Ref<CustomRoleController>& customRole); // it wears everything

    // None when that isn't a look. What can't be worn is left out of it.
    static Shared<SaveData> Read(const std::string& wearData);

    std::string sign; // by which CustomManager can stop it
    int Gender = Gender::Woman;
    bool isComplete() const { return !loadingGo; } // it wears the look that it was made with
    bool isLoading = false;
    bool isSpecial = false; // a whole model of its own

private:
    void LoadBody(const Callback<Ref<Node>>& done, const Shared<SaveData>& look);
    void OnModel(const Ref<Node>& model, const Callback<Ref<Node>>& done,
                 const Shared<SaveData>& look);
    void Deliver(const Ref<Node>& root, const Callback<Ref<Node>>& done) const;
    void LoadRes(const SaveData& data, const Callback<>& done);
    void PutOn(const Ref<CustomRoleController>& customRole, const Shared<SaveData>& data,
               const Callback<>& done);
    void ShowFar(const Ref<CustomRoleController>& customRole);

    RoleBuild build_;
    std::string mWearData;
    Ref<Node> loadingGo;  // the avatar, until it has come
    int run_ = 0;         // the look that was asked for last
    Listeners<> waiting_; // for it, or for one before it
};

} // namespace VantaClient
