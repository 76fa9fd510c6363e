// CustomManager: whoever needs an avatar asks here: a player in a room, the editor's, one for a page. It
// also dresses, shapes and saves the user's own.
//
//   CustomManager::Instance()->CreatePlayer({this, &ShowPage::OnAvatar}, {.showload = true});
#pragma once

#include "avatar/body/CustomRoleCreater.h"
#include "avatar/body/Slots.h"
#include "core/Singleton.h"

namespace VantaClient {
class CustomRoleController;
class SaveData;
class UserFaceData;
} // namespace VantaClient

class CustomManager final : public CSingletion<CustomManager> {
    DESCRIBED(CustomManager)
    using RoleBuild = VantaClient::RoleBuild;
    using CustomRole = Ref<VantaClient::CustomRoleController>;
    using Built = Callback<Ref<Node>>; // the node that carries the avatar

    // -- Making them -------------------------------------------------------------------------------------------
    // The user's own, as it is now.
    void CreatePlayer(const Built& createCompleteCb, const RoleBuild& build = {},
                      const Callback<Json>& errorcb = {});
    // One of a stored look, the JSON of a SaveData.
    void CreatePlayer(int gender, const Built& createCompleteCb, const std::string& wearData,
                      const RoleBuild& build = {});
    // The same, which ClearLoadingPlayer can stop; another one for the same `sign` takes its place.
    void CreatePlayer(const std::string& sign, int gender, const Built& createCompleteCb,
                      const std::string& wearData, const RoleBuild& build = {});
    void CreatePlayerModel(int gender, const Built& createCompleteCb, bool showload, bool combine,
                           bool clotheffect);
    void ClearLoadingPlayer(const std::string& sign);
    void ClearAllLoadingPlayer();
    void PreloadPlayer(const std::string& mouldid, const Callback<>& preloadcomplete);
    void PreloadPlayer(const Callback<>& preloadcomplete) { preloadcomplete(); }
    void Reload(const CustomRole& customRole, const Callback<>& cb, bool showload);
    void Reload(const Ref<Node>& go, const Callback<bool>& cb);

    // -- The editor's ---------------------------------------------------------------------------------------------
    void Init();
    void Release();
    void ClearInstance() { Destory(); }
    void CreateCustomPlayer(bool isCreate, const Callback<>& createsuccesscb,
                            const Callback<Json>& createerrorcb,
                            const Callback<>& userinfosuccesscb = {},
                            const Callback<Json>& userinfoserrorcb = {});
    void RotateModel(float offsetx, float offsety);
    CustomRole testPlayer;   // none while the editor is closed
    bool HasChanged = false; // the user's look was saved in this run

    // -- Changing one -----------------------------------------------------------------------------------------------
    void ChangeFace(const CustomRole& customRole, VantaClient::FaceType type,
                    const Shared<VantaClient::UserFaceData>& data, const Callback<>& cb,
                    bool istemple, bool showload);
    void ChangeColor(const CustomRole& customRole, int id, Vector4 color);
    Shared<VantaClient::SaveData> GetAllSaveData(const CustomRole& role, std::string& elementStr);
    void Save(const CustomRole& role, const Callback<>& completeCb);

    void SwitchForwardRenderOutline(bool ison);
};
