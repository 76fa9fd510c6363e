// PropBtnView: what the user does with something from the bag: a wand turns the avatar into what stands near,
// a gun shoots. The bag and guns that lie in rooms hand them over with MoxEventType::ShowProp and ShowWeaponProp.
#pragma once

#include "core/module/MoxForm.h"
#include "core/util/Latest.h"
#include "ui/stack/RoomButtons.h"

class BagList;
class CheckShapeShiftTool;
class HoldButton;
namespace engine {
class Icon;
}
namespace DANGame {
class TPSWeaponData;
}
namespace ObjComponentConfig {
class FPSWeaponComponentData;
}

class PropBtnView final : public MoxForm {
    DESCRIBED(PropBtnView)
    // Others are only held.
    ENUM_INSIDE(Kind, None = -1, Wand, Gun)

    void OpenForm() override; // shows nothing before there is something in the hand
    void HideForm() override; // puts it away

    // -- For the template ------------------------------------------------------------------------------------
    void OnClickUseProp();
    void OnClickRunProp();
    void OnClickExitProp();

protected:
    void AddListenerBtns() override;
    void Listen(bool on) override;

private:
    void ShowPropPan(int type, const Shared<BagList>& entry, bool show);
    void WearWeaponByData(const Shared<ObjComponentConfig::FPSWeaponComponentData>& data);
    void OnTurnProp(const Shared<BagList>& entry);
    void OnExitProp(Shared<BagList> entry); // which may be curpropdata
    void OnAddWeaponToNode(const Shared<DANGame::TPSWeaponData>& gun);
    void AddItemToNode(const Shared<BagList>& entry);
    void GiveUp(); // it can't be had
    void ShowPropIcon(bool state);
    void OnUse(bool isHeld);
    void OnLinkLost();

    Ref<HoldButton> propuse;
    Ref<engine::Icon> useIcon;
    Ref<Node> crosshair;
    RoomButtons away_; // while something is in the hand

    Ref<CheckShapeShiftTool> shapeshifttool;
    Kind curproptype = Kind::None;
    Shared<BagList> curpropdata; // none for what lay in the room
    Latest taken_{this};
};
