/*
 * Keeps at most one thing in the avatar's hand. Requests to take or put away meet in ShowPropPan,
 * which clears the hand through OnExitProp before OnTurnProp fills it. Models load later, and
 * `taken_` drops those that come after the hand has changed again. `curproptype` decides what the
 * buttons do, and `away_` keeps room buttons hidden meanwhile. A failed load, a closed form and a
 * left scene all end in OnClickExitProp.
 */
#include "player/hud/PropBtnView.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "components/CLoadComponent.h"
#include "config/tables/CfgManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Rectangle.h"
#include "inventory/BagList.h"
#include "player/PlayerController.h"
#include "player/guns/TPSWeaponConfig.h"
#include "player/hud/CheckShapeShiftTool.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/HoldButton.h"

DESCRIBE(PropBtnView, MoxForm, FIELDS(propuse, useIcon, crosshair),
         METHODS(OnClickUseProp, OnClickRunProp, OnClickExitProp))

using DANGame::TPSWeaponConfig, DANGame::TPSWeaponData;

// -- Its life ----------------------------------------------------------------------------------------------------

void PropBtnView::AddListenerBtns() { propuse->held.Add({this, &PropBtnView::OnUse}); }
void PropBtnView::OpenForm() {
    MoxForm::OpenForm();
    // Hidden again right after opening; ShowPropIcon switches it on for a gun or a wand.
    ThisNode().SetActive(false);
    constexpr Vector2 Aim{0.5f, 2 / 3.f}; // of the screen
    // Both anchors are the same point, so the crosshair keeps its size on any screen.
    crosshair->Rectangle().SetAnchors(Aim, Aim);
}
void PropBtnView::HideForm() {
    OnClickExitProp();
    MoxForm::HideForm();
}

void PropBtnView::Listen(bool on) {
    Hearing change(this, on);
    change(MoxEventType::ShowProp, &PropBtnView::ShowPropPan);
    change(MoxEventType::ShowWeaponProp, &PropBtnView::WearWeaponByData);
    change(MessageTypes::OnClickExitProp, &PropBtnView::OnClickExitProp);
    change(MessageTypes::SceneQuit, &PropBtnView::OnClickExitProp);
    change("TakeRideReconnect", &PropBtnView::OnLinkLost);
}

// -- Into the hand and away ----------------------------------------------------------------------------------------

// Puts away what the hands hold. False on a seat, a slide or in the water.
static bool FreeHands() {
    // This view hears it, too, but ShowPropPan has emptied the hand by now, so its own handler
    // does nothing.
    Watcher::Dispatch(MessageTypes::OnClickExitProp);
    bool areFree = PlayerController::GetInstance()->IsContorl && !OwnPlayer()->isInWater &&
                   !CLoadComponent::GetInstance()->IsInteraction_ing();
    if (!areFree)
        Toast("当前状态无法进行交互");
    return areFree;
}

// Asking for the kind that is already held changes nothing, even with another entry: with a gun in
// the hand, type 1 and `show` returns early. Another kind first puts the held one away. Without
// `show` it is only put away, and an empty hand stays as it is.
void PropBtnView::ShowPropPan(int type, const Shared<BagList>& entry, bool show) {
    bool isHeld = curproptype != Kind::None;
    if (isHeld && !(show && Kind(type) == curproptype))
        OnExitProp(show ? nullptr : entry);
    else if (isHeld)
        return;
    // FreeHands comes last, as it also tells others to put their things away. If it fails, what
    // was held before is gone already and nothing replaces it.
    if (!show || !OwnPlayer() || !FreeHands())
        return;
    // Set before OnTurnProp, which chooses by it, and which may lead to GiveUp, where it tells
    // what to put away.
    curproptype = Kind(type);
    curpropdata = entry;
    OnTurnProp(entry);
}
void PropBtnView::OnClickExitProp() { ShowPropPan(int(curproptype), curpropdata, false); }

// A gun is told anew after a lost link, a disguise can't be: each client would take whatever stands nearest now. So it
// ends.
void PropBtnView::OnLinkLost() {
    if (curproptype != Kind::Gun)
        OnClickExitProp();
}

// Guns that lie in rooms, and those that the table doesn't know, are its first one.
static Shared<TPSWeaponData> GunOf(const Shared<BagList>& entry) {
    const auto& guns = *TPSWeaponConfig::danweaponconfig;
    if (const auto* known = entry ? guns.Get(entry->item_id) : nullptr)
        return *known;
    // An empty table gives null, and OnTurnProp then loads no model.
    return guns.empty() ? nullptr : guns.begin()->second;
}

void PropBtnView::OnTurnProp(const Shared<BagList>& entry) {
    // A model still on its way for an earlier thing is no longer wanted.
    taken_.Next();
    // Things that are only held keep just the wheel away; for a gun or a wand ShowPropIcon adds
    // the bag.
    away_.Hold(RoomButtons::Wheel);
    if (curproptype == Kind::Gun) {
        ShowPropIcon(true);
        if (const auto gun = GunOf(entry))
            OnAddWeaponToNode(gun);
    } else {
        if (curproptype == Kind::Wand) {
            shapeshifttool = OwnPlayer()->ThisNode().GetOrAdd<CheckShapeShiftTool>();
            ShowPropIcon(true);
        }
        AddItemToNode(entry);
    }
}

// The data isn't read: without an entry, GunOf takes the first gun of the table.
void PropBtnView::WearWeaponByData(const Shared<ObjComponentConfig::FPSWeaponComponentData>&) {
    ShowPropPan(int(Kind::Gun), nullptr, true); // does nothing if there is one in the hand
}

// Takes the entry by value, since `curpropdata` is reset here while the entry is still needed to
// find the model.
void PropBtnView::OnExitProp(Shared<BagList> entry) {
    taken_.Next();
    ShowPropIcon(false); // also ends a shot that is being held
    // Not before the icon is hidden, since OnUse passes the release of a held shot on only while
    // the kind is Gun. An exit that comes in from here on finds an empty hand.
    Kind kind = std::exchange(curproptype, Kind::None);
    curpropdata = nullptr;
    if (auto avatar = OwnPlayer()) {
        if (kind == Kind::Gun)
            avatar->ExitTPS();
        if (kind == Kind::Wand)
            avatar->PlayerShapeShift(false, "");
        // No entry, as on a change of kind or for a gun from the room, clears all models. An entry
        // that the table knows clears its own prefab, and one that it doesn't know clears none.
        const auto* item =
            entry ? CfgManager::Instance().dic_vantor_item.Get(entry->item_id) : nullptr;
        if (item)
            avatar->ClearNodeGobj((*item)->item_prefab);
        else if (!entry)
            avatar->ClearAllNodeGobj();
    }
    if (auto tool = std::exchange(shapeshifttool, {}))
        tool->Clear();
}

// The bundle may come much later, so the callback keeps its own share of `gun` and looks for the
// avatar again. Without a bundle, or without a prefab in it, `model` is empty and the gun is given
// up.
void PropBtnView::OnAddWeaponToNode(const Shared<TPSWeaponData>& gun) {
    auto came = [=, this](const std::string&, const Ref<AssetBundle>& bundle) {
        auto avatar = OwnPlayer();
        if (!avatar)
            return;
        // Something may have taken the avatar while the gun loaded.
        if (!PlayerController::GetInstance()->IsContorl)
            return OnClickExitProp();
        Ref<Node> model;
        if (bundle)
            model = ResourceManager::GetInstance()->LoadPrefabByBundle(gun->gun_model);
        model ? avatar->PlayTPS(model, gun) : GiveUp();
    };
    ABLoader::Start(gun->gun_model, taken_.IfWanted(came));
}

// An entry that is null, unknown to the table or without a prefab loads nothing, yet it counts as
// held until it is put away.
void PropBtnView::AddItemToNode(const Shared<BagList>& entry) {
    const auto* known =
        entry ? CfgManager::Instance().dic_vantor_item.Get(entry->item_id) : nullptr;
    if (!known || (*known)->item_prefab.empty())
        return;
    auto came = [this, item = *known](const std::string&, const Ref<AssetBundle>& bundle) {
        auto avatar = OwnPlayer();
        if (!avatar)
            return;
        if (bundle)
            avatar->SetGobjToNode(item->item_prefab, item->item_skeleton);
        else if (curproptype != Kind::Wand) // a wand works without its model
            GiveUp();
    };
    ABLoader::Start((*known)->item_prefab, taken_.IfWanted(came));
}

// The model can't be had, so the hand stays empty.
void PropBtnView::GiveUp() {
    Toast("加载失败");
    OnClickExitProp();
}

// -- In use --------------------------------------------------------------------------------------------------------

void PropBtnView::ShowPropIcon(bool state) {
    ThisNode().SetActive(state);
    crosshair->SetActive(state && curproptype == Kind::Gun);
    useIcon->SetIcon(curproptype == Kind::Wand ? "wand" : "aim");
    // OnExitProp comes here with false, which also ends what OnTurnProp and OnClickUseProp hold.
    away_.HoldIf(state, RoomButtons::Wheel | RoomButtons::Bag);
}

// Only a wand answers to the tap; a gun shoots through OnUse.
void PropBtnView::OnClickUseProp() {
    if (curproptype != Kind::Wand || !OwnPlayer())
        return;
    OwnPlayer()->PlayerShapeShift(true, "");
    // Gestures and held things wouldn't show on a disguise.
    away_.Hold(RoomButtons::Moves | RoomButtons::Bag);
}
void PropBtnView::OnClickRunProp() {
    if (curproptype == Kind::Gun)
        Watcher::Dispatch(MoxEventType::FpsReload);
}
// Press and release both go on, as FireDown with true and false, so that a gun can fire for as
// long as the button is held.
void PropBtnView::OnUse(bool isHeld) {
    if (curproptype == Kind::Gun)
        Watcher::Dispatch(MessageTypes::FireDown, isHeld);
}
