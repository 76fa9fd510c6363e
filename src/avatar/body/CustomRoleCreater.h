// CustomRoleCreater: loads and puts together one avatar, and later puts other looks on it. CustomManager
// makes one for each avatar.
#pragma once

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
    bool clotheffect = true;        // clothes and hair that swing
    bool createNormalModel = false; // also when the look asks for a whole model of its own
    bool forceShowNormalModel = false;
};

class CustomRoleCreater : public Record {
    DESCRIBED(CustomRoleCreater)

    void CreatePlayer(int gender, const Callback<Ref<Node>>& createCompleteCb,
                      const std::string& wearData, const RoleBuild& build);
    void ReloadBody(const Ref<CustomRoleController>& customRole, const Shared<SaveData>& data);
    void Reload(const Ref<CustomRoleController>& customRole, const Shared<SaveData>& data,
                const Callback<>& cb, bool showLoad);
    void Reload(const std::string& mould_id, const Ref<Node>& go, const Callback<>& cb,
                bool showload, const Callback<Json>& errorcb, bool updatepos);
    void Reload(const Ref<CustomRoleController>& customRole, const Shared<RoleCustomData>& data);
    void ReloadSelf(const Ref<CustomRoleController>& customRole, const Callback<bool>& cb);
    void StopLoading();
    virtual void CreateComplete(const Ref<CustomRoleController>& customRole);

    std::string sign; // by which CustomManager can stop it
    Map<std::string, Ref<Node>> bones;
    int Gender = 2;
    bool isComplete = false;
    bool isLoading = false;
    bool isSpecial = false;
};

} // namespace VantaClient
