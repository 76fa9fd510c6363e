// RoomSceneController: scenes that are shown without a room around them: one's own while it is furnished, one that
// somebody may buy, the background of a show. One at a time.
//
//   RoomSceneController::GetInstance()->CreateScene(document, sceneId, {this, &Preview::OnScene}, false);
//   RoomSceneController::GetInstance()->_BackOnlyScene({this, &Preview::OnLeft}, false);
//
// Not in use yet: CreateSceneBG, CreateScene_DT.
#pragma once

#include "core/util/Latest.h"
#include "scene/RefreshSceneSpawn.h"
#include "ui/mvc/BaseController.h"

namespace MoxSaveMaterial {
class ReadBuildMaterial;
}
class LightMapSceneSpawn;
class RoomData;

class RoomSceneController final : public brask::uikit::BaseController {
    DESCRIBED(RoomSceneController)
    using Spawn = Ref<RefreshSceneSpawn>;

    static Ref<RoomSceneController> GetInstance() { return instance; }
    void Init() override;

    // -- With the user's avatar ----------------------------------------------------------------------------------
    // To be edited. One of the two that `action` gets is none.
    void CreateScene(const Shared<CustomScenesData>& customScenesData, const std::string& sceneid,
                     const Callback<Spawn, Ref<LightMapSceneSpawn>>& action, bool isAddScene);
    void CreateScene(const Shared<CustomScenesData>& customScenesData,
                     const Callback<Spawn>& action);
    void CreateSceneBG(const Shared<CustomScenesData>& customScenesData,
                       const Callback<Spawn>& action);
    // Of a post; `act` is what the way back does.
    void CreateScene_DT(const Shared<CustomScenesData>& customScenesData,
                        const Callback<Spawn>& action, bool isload, const Callback<>& act);
    void GetSceneAndRole(const Shared<RoomData>& roomData, const Callback<Spawn>& action);

    // The land of a home, on which somebody else builds that. `lost`: it can't be had, and the main scene is back.
    void OpenLand(const Shared<CustomScenesData>& home, const Callback<>& opened,
                  const Callback<>& lost);

    // -- Without anybody; `isload`: behind the loading view ----------------------------------------------------
    void CreateScene(const Shared<CustomScenesData>& customScenesData,
                     const Callback<Spawn>& action, bool isload);
    // A room's; with `needClose` the loading view goes when it stands. `lost`: it can't be had.
    void _CreateOnlyScene(const Shared<RoomData>& roomData, const Callback<>& loadokcallabck,
                          bool isload, bool needClose, const Callback<>& lost = {});
    const Shared<RoomData>& GetRoomData() const { return _roomdata; }
    Ref<Node> BirthPoint() const { // where people come in; none when it has no such place
        return _borntran            ? _borntran
               : _refreshSceneSpawn ? _refreshSceneSpawn->GetBornPos()
                                    : nullptr;
    }

    // -- Away with it ---------------------------------------------------------------------------------------------
    void CloseScene(const Spawn& refreshSceneSpawn);
    // `backcallback` runs in the main scene; with `isscenetoscene` no loading view covers the way.
    void _BackOnlyScene(const Callback<>& backcallback, bool isscenetoscene);
    // The same after a visit that has ended.
    void Return(const Callback<>& then, bool isscenetoscene);
    void Forget(); // drops what still loads, too; light and avatar stay

    // -- Into rooms -----------------------------------------------------------------------------------------------
    void RankToRefreshScene(const Json& jsonData, const Callback<>& act = {});
    void ToSceneByRoomData(const Shared<RoomData>& roomData, int index);
    void PersonalcenterToRefreshScene(const Json& jsonData);

private:
    enum class Page { None, Upright, Wide }; // the loading view
    struct Way {
        Page page;
        SceneBuild build = {};
        Shared<MoxSaveMaterial::ReadBuildMaterial> materials{}; // for who edits it
    };
    void Open(Page page, const Shared<CustomScenesData>& scene);
    void Build(const Shared<CustomScenesData>& scene, const Way& way, const Callback<>& stands);
    void OpenBundle(const std::string& bundle, const std::string& sceneId, const Callback<>& opened,
                    const Callback<>& lost);
    void FillBundle(const Shared<CustomScenesData>& scene, int kind, const Way& way,
                    const Callback<>& stands);
    void PlaceAvatar(const Callback<>& then);
    Callback<> Failed(const Callback<>& lost); // ends the scene that shows now

    static inline Ref<RoomSceneController> instance;
    Latest shown_{this};
    Spawn _refreshSceneSpawn;
    Ref<LightMapSceneSpawn> _lightMapSceneSpawn;
    Shared<RoomData> _roomdata;
    Ref<Node> _borntran;
};
