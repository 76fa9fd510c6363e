// CustomManager: whoever needs an avatar asks here: a player in a room, the editor's, one for a page. It
// also dresses, shapes and saves the user's own.
//
//   CustomManager::Instance()->CreatePlayer({this, &ShowPage::OnAvatar}, {.showload = true});
//
// Not in use yet: ClearAllLoadingPlayer, ReloadCustomPlayer, NoSpecialModel, CopyToKeyborad, SwitchRenderSceneEffect.
#pragma once

#include "avatar/body/CustomRoleCreater.h"
#include "avatar/body/Slots.h"
#include "avatar/editor/EditorCamera.h"
#include "core/Singleton.h"
#include "core/util/Latest.h"

namespace engine {
class Texture;
}
class ElementListData;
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
    // The node that carries the avatar; none when it can't be had.
    using Built = Callback<Ref<Node>>;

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
    void CreatePlayerModel(int gender, const Built& createCompleteCb, const RoleBuild& build = {});
    void ClearLoadingPlayer(const std::string& sign);
    void ClearAllLoadingPlayer();
    void PreloadPlayer(const std::string& mouldid, const Callback<>& preloadcomplete);
    // Calls back at once. The bodies and the pages' stage come meanwhile, or the first avatar would cost a long frame.
    void PreloadPlayer(const Callback<>& preloadcomplete);
    void Reload(const CustomRole& customRole, const Callback<>& cb, bool showload);
    void Reload(const Ref<Node>& go, const Callback<bool>& cb);

    // -- The editor's: CustomManagerStage.cpp --------------------------------------------------------------------
    void Release();
    void ClearInstance(); // the next access makes a new one, without a stage
    void ShowPreviewGo();
    // Puts the user's avatar on the stage, or the one that character creation has made.
    void CreateCustomPlayer(bool isCreate, const Callback<>& createsuccesscb,
                            const Callback<Json>& createerrorcb,
                            const Callback<>& userinfosuccesscb = {},
                            const Callback<Json>& userinfoserrorcb = {});
    void ReloadCustomPlayer(const Callback<>& cb) { Reload(testPlayer, cb, true); }
    CustomRole testPlayer; // none while the editor is closed
    Ref<Node> renderScene; // the stage on which it stands
    EditorCamera camera;
    void ChangeCustomCamera(VantaClient::ECustomStyple type, VantaClient::FaceType faceType,
                            bool isPanelLow = false) {
        camera.ChangeCustomCamera(type, faceType, isPanelLow);
    }
    void RotateModel(float offsetx, float offsety) { camera.RotateModel(offsetx, offsety); }

    // -- What stands behind them, and how they stand: CustomManagerModelling.cpp ---------------------------------
    class UserModellingSet final : public Record {
        DESCRIBED(UserModellingSet)
        Text bgpath = "", anipath = "", expressname = "", expressdetail = "";
    };
    struct Modelling { // a picture behind them, or a studio of some material
        Shared<UserModellingSet> modelSet = Create<UserModellingSet>();
        std::string Bg3DName;
    };
    using Choice = std::function<void(Modelling&)>;
    Modelling own, other; // of the user, and of the one whose page is open
    void GetUserInfo(const Callback<>& cb, const Callback<>& userinfosuccesscb = {},
                     const Callback<Json>& userinfoserrorcb = {});
    void GetOtherUserInfo(const std::string& ID, const Callback<>& cb,
                          const Callback<Json>& refused = {});
    void SaveUserModelInfo(const Callback<>& saved = {}, const Callback<Json>& refused = {});
    void SetUserModelInfo();                                       // on the editor's stage
    void ForgetUserModelInfo();                                    // what wasn't saved
    bool HasUserModelChanged() const { return !choices_.empty(); } // since it was saved

    // The user's choice, on the editor's stage or another one: "" is the stage's own scenery.
    void ChangeBg(const std::string& url) { ChangeBg(url, renderScene); }
    void ChangeBg(const std::string& url, const Ref<Node>& scene);
    void Change3DBg(const std::string& name) { Change3DBg(name, renderScene); }
    void Change3DBg(const std::string& name, const Ref<Node>& scene);
    // Shows it without keeping it.
    static void ChangeOtherBg(const std::string& url, const Ref<Node>& scene);
    static void ChangeOther3DBg(const std::string& name, const Ref<Node>& scene);
    static void ShowBackdrop(const Modelling& chosen, const Ref<Node>& scene); // whichever it is
    // A pose or an expression; none takes it back.
    void ChangeAni(const Shared<ElementListData>& elementdata) {
        ChangeAni(elementdata, testPlayer);
    }
    void ChangeAni(const Shared<ElementListData>& elementdata, const CustomRole& customRole);
    // With its expression. Without an avatar nothing happens.
    void TakePose(const CustomRole& customRole, const Shared<UserModellingSet>& set);

    // -- Changing one -----------------------------------------------------------------------------------------------
    // Without a name that slot is emptied. `piece` is what the catalogue says of it, if anything.
    void ChangeBodyClothing(const CustomRole& customRole, const std::string& clothname,
                            VantaClient::ClothType id, const std::string& elementid,
                            const Cloth& piece, const Callback<Ref<Node>>& cb, bool showload);
    // A garment's picture, and what somebody has painted over it; called back in any case.
    static void ChangeClothTex(const Ref<Node>& garment, const std::string& mapping,
                               const std::string& painting, const Callback<>& cb);
    void ChangeFace(const CustomRole& customRole, VantaClient::FaceType type,
                    const Shared<VantaClient::UserFaceData>& data, const Callback<>& cb = {},
                    const VantaClient::FaceChange& how = {});
    void ChangeColor(const CustomRole& customRole, int id, Vector4 color);
    void SelectCustomSuit(const std::string& mould_id, const Callback<>& cb); // only its clothes
    bool IsDressing() const; // the editor's avatar is to look otherwise, and doesn't know how yet
    void DeleteCustomSuit(const std::string& mould_id, const Callback<>& cb);
    void NoSpecialModel();

    // -- Saving it: CustomManagerSaving.cpp --------------------------------------------------------------------------
    static Shared<VantaClient::SaveData> ToSave(const VantaClient::RoleCustomData& data);
    // And the ids of what it wears, with commas. None without an avatar.
    static Shared<VantaClient::SaveData> GetAllSaveData(const CustomRole& role,
                                                        std::string& elementStr);
    // For people who make looks.
    static void CopyToKeyborad(const VantaClient::RoleCustomData& data);
    // The editor's, with what stands behind it and its pose. Character creation says nothing of it.
    void Save(const Callback<>& action, const Callback<Json>& errorcb = {}, bool isCreate = false);
    // The room sees it at once.
    void Save(const CustomRole& role, const Callback<>& completeCb,
              const Callback<Json>& errorcb = {});
    void Save(const VantaClient::SaveData& look, int gender, const Callback<>& completeCb,
              const Callback<Json>& errorcb = {});
    // Of the look that the user wears by then: on another phone they may have chosen other hair, say.
    static void ChangeLook(const std::function<void(VantaClient::SaveData&)>& change,
                           const Callback<>& completeCb, const Callback<Json>& errorcb = {});
    // What the user wears and doesn't own is offered for sale first. `callback` hears of a purchase.
    void CheckGoodsAndSave(const Callback<>& callback, const Callback<>& completeCb,
                           const Callback<Json>& errorcb = {});
    void SelectUserImage(const std::string& mould_id, int gender,
                         const Callback<>& action); // another look of theirs

    // Passes of these names that the camera of the friends' plaza draws.
    void SwitchForwardRenderOutline(bool ison) { SwitchPass("outline", ison); }
    void SwitchForwardRenderUrpOutline(bool ison) { SwitchPass("urpoutline", ison); }
    void SwitchRenderSceneEffect(bool ison); // what is done to the picture of the editor's stage

private:
    void PlayPose(const CustomRole& customRole, const Shared<UserModellingSet>& set);
    static void SwitchPass(std::string_view name, bool ison);
    void PlaceCustomPlayer(const Ref<Node>& root);
    void Choose(const Choice& choice);
    static void RefreshCustomData(const CustomRole& role);

    Map<std::string, Shared<VantaClient::CustomRoleCreater>> RoleCreateList; // that can be stopped

    bool isOwnKnown_ = false; // what the server has is in `own`
    // What isn't saved yet. It goes over what the server has by then, perhaps from another phone.
    std::vector<Choice> choices_;
    Latest avatar_{this};        // the editor's
    std::shared_ptr<void> suit_; // the last one that was chosen, until it is known
};
