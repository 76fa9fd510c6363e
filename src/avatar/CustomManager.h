// CustomManager: whoever needs an avatar asks here: a player in a room, the editor's, one for a page. It
// also dresses, shapes and saves the user's own.
//
//   CustomManager::Instance()->CreatePlayer({this, &ShowPage::OnAvatar}, {.showload = true});
#pragma once

#include "avatar/body/CustomRoleCreater.h"
#include "avatar/body/Slots.h"
#include "core/Singleton.h"

namespace engine {
class Texture;
}
namespace VantaClient {
class CustomRoleController;
class SaveData;
class UserClothElementData;
class UserFaceData;
} // namespace VantaClient

class CustomManager final : public CSingletion<CustomManager> {
    DESCRIBED(CustomManager)
    using RoleBuild = VantaClient::RoleBuild;
    using CustomRole = Ref<VantaClient::CustomRoleController>;
    using Cloth = Shared<VantaClient::UserClothElementData>;
    using Built =
        Callback<Ref<Node>>; // the node that carries the avatar; none when it can't be had

    static inline int CreateId = 0; // the number of the next one

    // -- Making them -------------------------------------------------------------------------------------------
    // The user's own, as it is now.
    void CreatePlayer(const Built& createCompleteCb, const RoleBuild& build = {},
                      const Callback<Json>& errorcb = {});
    // One of a stored look, the JSON of a SaveData; without one, the user's own.
    void CreatePlayer(int gender, const Built& createCompleteCb, const std::string& wearData,
                      const RoleBuild& build = {});
    // The same, which ClearLoadingPlayer can stop; another one for the same `sign` takes its place.
    // Without a look it is a plain one.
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
    void ClearInstance(); // the next access makes a new one, without a stage
    void CreateCustomPlayer(bool isCreate, const Callback<>& createsuccesscb,
                            const Callback<Json>& createerrorcb,
                            const Callback<>& userinfosuccesscb = {},
                            const Callback<Json>& userinfoserrorcb = {});
    void RotateModel(float offsetx, float offsety);
    CustomRole testPlayer; // none while the editor is closed
    Ref<Node> renderScene; // the stage on which it stands
    bool isCreate = false; // character creation has made testPlayer, and where its head is
    float createCameraX = 0;
    bool HasChanged = false; // the user's look was saved in this run

    // -- Changing one -----------------------------------------------------------------------------------------------
    // Without a name that slot is emptied. `piece` is what the catalogue says of it, if anything.
    void ChangeBodyClothing(const CustomRole& customRole, const std::string& clothname,
                            VantaClient::ClothType id, const std::string& elementid,
                            const Cloth& piece, const Callback<Ref<Node>>& cb, bool showload);
    void ChangeFace(const CustomRole& customRole, VantaClient::FaceType type,
                    const Shared<VantaClient::UserFaceData>& data, const Callback<>& cb,
                    bool istemple, bool showload);
    void ChangeColor(const CustomRole& customRole, int id, Vector4 color);
    void SelectCustomSuit(const std::string& mould_id, const Callback<>& cb); // only its clothes
    void NoSpecialModel();

    // -- Saving it --------------------------------------------------------------------------------------------------
    static Shared<VantaClient::SaveData> ToSave(const VantaClient::RoleCustomData& data);
    // And the ids of what it wears, with commas. None without an avatar.
    static Shared<VantaClient::SaveData> GetAllSaveData(const CustomRole& role,
                                                        std::string& elementStr);
    // The room sees it at once.
    void Save(const CustomRole& role, const Callback<>& completeCb,
              const Callback<Json>& errorcb = {});
    // What the user wears and doesn't own is offered for sale first. `callback` hears of a purchase.
    void CheckGoodsAndSave(const Callback<>& callback, const Callback<>& completeCb);
    void SelectUserImage(const std::string& mould_id,
                         const Callback<>& action); // another look of theirs

    void SwitchForwardRenderOutline(bool ison);

private:
    static void RefreshCustomData(const CustomRole& role);

    Map<std::string, Shared<VantaClient::CustomRoleCreater>> RoleCreateList; // that can be stopped
};
