// SceneHomeForm: the screen of the user's own home: they furnish it, cover its walls and floors, and buy areas that it
// grows by, looking down on it.
#pragma once

#include "editor/page/BuildingForm.h"
#include "home/record/family_area.h"
#include "home/record/scene_data.h"

class AreaStarBar;
class AreaUnlockView;
class BuildTextureBar;
class DecorateFloorSwitch;
class InputManger;
class SceneHomeManager;
class texturedata;
namespace Mox_SceneHome {
class family_scene;
}
namespace engine {
class Collider;
}

class SceneHomeForm final : public BuildingForm {
    DESCRIBED(SceneHomeForm)
    using Area = Mox_SceneHome::family_area::Area;
    using Offer = Shared<Mox_SceneHome::family_scene>; // of a scene for an area
    using Infor = Shared<Mox_SceneHome::scene_infor_data>;

    static Ref<SceneHomeForm> Instance() { return *instance; }

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void ChangeNegative(int view) override;
    void ChangeSceneFloor(int floor);
    void SetCovered(bool covered); // by a page over it that needs its room
    void SetGuide(bool guide);     // it shows what to do, and nothing else can be done

    // -- Saving it, and out -----------------------------------------------------------------------------------------
    void StartSave(const Callback<bool>& done);
    void TrySave(const Callback<bool>& done);     // asks before it costs something
    void TrySaveArea(const Callback<bool>& done); // likewise, with the area that may be bought
    void OnClickSaveFamily();
    void CloseDecorationView(); // asks whether to save before
    void OnOpenReleaseView();
    void StartCloseView();

    // -- Walls and floors -------------------------------------------------------------------------------------------
    void OnApplyBuildTextureBar(const Ref<BuildObject>& build, int index,
                                const Shared<texturedata>& tdata); // below 0: as it was
    void OnApplyBuildColor(const Ref<BuildObject>& build, Colour colour);
    static constexpr int ByGuide = 1000; // for an index: no task counts it
    const std::vector<Ref<BuildTextureBar>>& Signs() const { return decoratelistbars; }
    void OnClickTextureItem(const Ref<BuildTextureBar>& sign); // what that part can be covered with

    // -- Areas to buy: seen from above ---------------------------------------------------------------------------------
    void ShowUnlockArea();
    void CloseUnlockArea();         // back to furnishing
    void ContinueShowLockAreaBox(); // another one
    void OnRotRightArea();
    void OnClickUnlock();
    void OnClickCancelUnlock();
    void ClickCancelUnlock(); // to choose another place
    void ClearFamilyArea();
    void ShowRoomListView(); // all scenes that areas can have
    enum class Anew { Inside, Above };
    void OpenAnew(Anew how); // what stands here isn't there any more

protected:
    void OnAwake() override;
    void Listen(bool on) override;
    void RefresViewBtn() override;

private:
    void OpenAgain() override;
    Ref<SceneHomeManager> Home() const;
    static void ClickDot(const std::string& opera);
    void OnSetHomeInput(bool enable);
    void StartSaveSceneDoor();
    void StartCloseForm(bool backview, const Callback<>& clearCom);
    void ShowRelease(bool select);

    void InitElementData();
    void ClearSpeItems();
    Ref<BuildTextureBar> CreateBuildElementList(int area, const std::string& part);
    void OnSetHomeGuidePoint(bool visible, int index);
    // Of the part of a room that `build` belongs to: each piece that is covered with it, and its surface, from 0 on.
    void ForPieces(const Ref<BuildObject>& build,
                   const std::function<void(BuildObject&, int surface)>& cover);

    void ShowAreaStar();
    void ClearAreaStar();
    void OnRayClickDownObj(const Ref<engine::Collider>& box);
    void OnNoScene(const Json& refusal);
    void OnSelctAreaScene(const Offer& scene);
    void OnSelectAreaScene(const Infor& scene);
    void PutThere(const Infor& scene, Vector3 place);
    void OnStands();
    void OnDragView(Vector3 pointer);
    void AgreeToPrice(const Callback<bool>& answer); // of the one that may be bought
    void AddOpen(const Area& area);
    void BuyArea();
    void ResetDragArea();
    void OnOpenElsewhere(const Area& area);
    void FindWhetherOpen(const Area& area, const Callback<>& open);
    void OnOpenArea(const Area& area, const Infor& scene, const std::string& turn);
    void OnCombinAddSave();
    void OnCombinAddSaveComplete();
    void EndUnlock();

    static inline PerWorld<Ref<SceneHomeForm>> instance;
    std::vector<Ref<BuildTextureBar>> decoratelistbars;
    std::vector<Ref<AreaStarBar>> showareastars;
    Area getareadata;                     // the one that was tapped
    Map<int, List<Offer>> familyscenedic; // what was offered for each
    bool canrot = true, drag = false;

    // From the template.
    Ref<DecorateFloorSwitch> floorswitch;
    Ref<AreaUnlockView> areaunlockview;
    Ref<AreaStarBar> unlockbtnbar;
    Ref<InputManger> ViewControl; // the scene behind it all
    Ref<BuildTextureBar> partbar;
    Ref<AreaStarBar> starbar;
    Ref<Node> barparent, inputmask, joystick, backbtn, roomsbtn, clearbtn, moneypan, savebtn,
        Publish, unlockpan;
};
