/*
 * Decides what a tap on a thing in the bag does, from a table that gives each usable bag type its
 * way of being used and, for some, of being put away. Tap finds the row, picks one of the two and
 * closes the bag first, unless the act sees to the bag itself. Taking a tool and calling or
 * dismissing a pet ask the server first and act on its answer; the others act at once. Whether a
 * thing is in use isn't stored here but asked of its controller or the player each time.
 */
#include "inventory/bag/BagUse.h"

#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "components/fireworks/FireworkModel.h"
#include "components/fishing/FishingBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "inventory/BagList.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/pets/SimplePetMgr.h"
#include "inventory/tools/BagToolCtr.h"
#include "inventory/tools/BagToolPrefab.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/StillFree.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"
#include "vehicles/VehicleManager.h"

using Thing = Shared<BagList>;
using Vehicle::VehicleManager;
using M = MessageTypes;

namespace {

constexpr int Present = 3; // an item_count_type

std::string UserId() { return OwnId(); }
void CloseBag() { UIBagCtr::GetInstance()->Close(); }

void SayNo() { CustomUtils::BobAlter("现在不能使用"); }

// The table says what a thing does; one that is newer than the table can wait.
Shared<CFG_Vantor_item> RowOf(const std::string& itemId) {
    // A null row has already been reported to the user, so callers needn't say anything more.
    const auto* row = CfgManager::Instance().dic_vantor_item.Get(itemId);
    if (!row)
        SayNo();
    return row ? *row : nullptr;
}

// The server may refuse: there may be none left. Then the bag stays open.
void OnRefused(const Json& reply) {
    if (!reply.IsNull()) // without an answer the user was told already
        SayNo();
    UIBagCtr::GetInstance()->Refresh();
}
// Wraps what should follow a yes: the bag closes first, then `done` runs. Acts that go through
// here must be listed in KeepsOpen, or Tap would close the bag before the server has answered.
Callback<Json> OnAllowed(const std::function<void()>& done) {
    return [done](const Json&) {
        CloseBag();
        done();
    };
}
void Request(const std::string& path, const SharedCall::Form& form,
             const std::function<void()>& done) {
    SharedCall::Ask(path, form, OnAllowed(done), Callback<Json>(&OnRefused));
}

// -- Vehicles and pets -----------------------------------------------------------------------------------------------

bool IsOut(const BagList& vehicle) {
    // A vehicle without elementData never counts as out, so a tap leads to GetVehicle, which says
    // no.
    return vehicle.elementData &&
           VehicleManager::GetInstance()->GetHasCreateVehicle(vehicle.elementData->model_prefab);
}
void ClearVehicle(const Thing&) { VehicleManager::GetInstance()->PlayerClearVehicle(0); }
void GetVehicle(const Thing& vehicle) {
    if (const auto& element = vehicle->elementData)
        VehicleManager::GetInstance()->PlayerCreateVehicleJupde(element->model_prefab,
                                                                element->model_id);
    else
        SayNo();
}

bool Follows(const BagList& pet) {
    return pet.item_id == MainAccountData::Instance()->userBase->pets_id;
}
void CallPet(const Thing& pet) { BagUse::CallPet(pet->item_id); }
void SendPetAway(const Thing& pet) {
    // The pet leaves the scene only after the server agreed; on a refusal it stays and the bag is
    // refreshed.
    Request(PROTOCOLS::petsFollowSimple, {{"pets_id", pet->item_id}, {"type", 2}},
            [] { SimplePetMgr::GetInstance()->UnUseFun(UserId()); });
}

// -- For the hands ---------------------------------------------------------------------------------------------------

bool IsHeld(const BagList& tool) { return BagToolCtr::GetInstance()->GetBagId() == tool.item_id; }
void PutToolAway(const Thing&) { BagToolCtr::GetInstance()->UnUseBagTool(); }
void TakeTool(const Thing& tool) { BagUse::TakeTool(tool->item_id, tool->bag_id); }

bool IsFishing(const BagList& rod) { return FishingBinderComponent::UsedBagId(rod.bag_id); }
void PutRodAway(const Thing& rod) { FishingBinderComponent::RemoveBagid(rod->bag_id); }
void Fish(const Thing& rod) { BagUse::TakeRod(rod->item_id, rod->bag_id); }

bool IsLit(const BagList& firework) {
    return FireworkModel::GetInstance()->IsComponentOnUse(firework.bag_id);
}
void PutFireworkAway(const Thing& firework) {
    FireworkModel::GetInstance()->UnUseFirework(firework->bag_id);
}
void TakeFirework(const Thing& firework) {
    PlayerSet::FreeHands();
    if (!FireworkModel::GetInstance()->FireworkInit(firework->item_id, firework->bag_id,
                                                    OwnPlayer()))
        SayNo();
}

enum Prop { Wand, Gun }; // as the room's buttons count them
// Template parameters instead of arguments, so that each variant fits the table's plain function
// pointers. Putting a prop away leaves the hands alone; only showing one frees them.
template <Prop P, bool Show>
void ShowProp(const Thing& prop) {
    if (Show)
        PlayerSet::FreeHands();
    Watcher::Dispatch(MoxEventType::ShowProp, int(P), prop, Show);
}
bool IsShifted(const BagList&) { return OwnPlayer() && OwnPlayer()->CurShapeShift(); }
bool IsArmed(const BagList&) {
    return OwnPlayer() && (OwnPlayer()->CurGetTPS() || OwnPlayer()->CurGetFPS());
}

// -- The rest --------------------------------------------------------------------------------------------------------

void PlayInstrument(const Thing& instrument) {
    // Closes the bag before the instrument's view is asked for, which is why KeepsOpen lists this
    // function.
    CloseBag();
    SendMessage(GameCustomEvent::OPEN_YUEQI_VIEW, std::string(instrument->item_id));
}
void TellOfImageCards(const Thing&) { CustomUtils::BobAlter("需要点击形象卡使用"); }
void SpeakToAll(const Thing&) {
    if (auto chat = CommonChatSystemController::GetInstance()->commonChatSystemView)
        chat->TyphonOpenWorldChannel();
}
void Sow(const Thing& seed) { Watcher::Dispatch(M::bag_seed_use, seed); }

// A row with isInUse needs putAway as well: Tap calls it without checking for null once isInUse
// says yes.
struct Kind {
    int bag_type;
    void (*use)(const Thing&);
    bool (*isInUse)(const BagList&) = nullptr; // none: never
    void (*putAway)(const Thing&) = nullptr;
};
// KindOf takes the first row that matches, so a bag type belongs here once. A new act that waits
// for the server has to be added to KeepsOpen too.
constexpr Kind kinds[] = {
    {BagKind::Vehicle, &GetVehicle, &IsOut, &ClearVehicle},
    {BagKind::ImageCard, &TellOfImageCards},
    {BagKind::Instrument, &PlayInstrument},
    {BagKind::Tool, &TakeTool, &IsHeld, &PutToolAway},
    {BagKind::Rod, &Fish, &IsFishing, &PutRodAway},
    {BagKind::Pet, &CallPet, &Follows, &SendPetAway},
    {BagKind::Wand, &ShowProp<Wand, true>, &IsShifted, &ShowProp<Wand, false>},
    {BagKind::Gun, &ShowProp<Gun, true>, &IsArmed, &ShowProp<Gun, false>},
    {BagKind::Firework, &TakeFirework, &IsLit, &PutFireworkAway},
    {BagKind::Seed, &Sow},
    {BagKind::Loudspeaker, &SpeakToAll},
};

// The bag stays open for the next seed, and for what may be refused: that closes it itself.
bool KeepsOpen(void (*act)(const Thing&)) {
    // Compares the act, not the bag type: for a tool, TakeTool keeps the bag open, while
    // PutToolAway needs no answer and lets Tap close it.
    return act == &Sow || act == &TakeTool || act == &CallPet || act == &SendPetAway ||
           act == &PlayInstrument;
}

const Kind* KindOf(const BagList& thing) {
    for (const Kind& kind : kinds)
        if (kind.bag_type == thing.bag_type)
            return &kind;
    // For these Tap does nothing, and IsInUse and IsForSomething are false.
    return nullptr; // such as fish: to have
}

} // namespace

bool BagUse::IsInUse(const BagList& thing) {
    const Kind* kind = KindOf(thing);
    return kind && kind->isInUse && kind->isInUse(thing);
}

bool BagUse::IsForSomething(const BagList& thing) { return KindOf(thing); }

bool BagUse::IsPresent(const BagList& thing) { return thing.item_count_type == Present; }

void BagUse::CallPet(const std::string& petId) {
    Request(PROTOCOLS::petsFollowSimple, {{"pets_id", petId}, {"type", 1}},
            [petId] { SimplePetMgr::GetInstance()->UseFun(UserId(), petId); });
}

static bool IsFairNow(const CFG_Vantor_item& tool) {
    // A tool that doesn't make anybody faster is fair at any time; one that does has to wait while
    // WouldWinAGame holds.
    return !BagToolPrefab::MakesFaster(tool) || !VehicleManager::WouldWinAGame();
}

// The tool is used up already, so a user who sat down meanwhile gets it once they get up.
static Routine UseOnceFree(Shared<CFG_Vantor_item> tool, StillFree still) {
    // Both are asked together, since either may change during the wait. The parameters are taken
    // by value because the routine outlives the call that started it.
    co_await Until([=] { return still() && IsFairNow(*tool); });
    PlayerSet::PutPropsAway(); // UseBagTool puts away the rest
    BagToolCtr::GetInstance()->UseBagTool(tool->id, "1");
}

void BagUse::TakeTool(const std::string& itemId, const std::string& bagId) {
    auto tool = RowOf(itemId);
    if (!tool)
        return;
    const StillFree still;
    // Checked before the server is asked, because its yes already uses one up; UseOnceFree checks
    // again afterwards.
    if (!still() || !IsFairNow(*tool)) // otherwise it would be used up for nothing
        return SayNo();
    // Runs when the answer arrives. By then the user's avatar may be gone, replaced or inactive,
    // and in those cases no routine is started.
    auto use = [tool, still, player = OwnPlayer()] {
        if (player && player == OwnPlayer() && player->ThisNode().IsActive())
            player->StartRoutine(UseOnceFree(tool, still));
    };
    auto refused = [use](const Json& reply) { // without an answer it is most likely used up
        // No answer is handled like a yes: the bag closes and the tool is used. A real refusal
        // leaves the bag open and refreshes it.
        reply.IsNull() ? OnAllowed(use)(reply) : OnRefused(reply);
    };
    SharedCall::Ask(PROTOCOLS::bagUse, {{"bag_id", bagId}, {"use_num", 1}}, OnAllowed(use),
                    Callback<Json>(refused));
}

void BagUse::TakeRod(const std::string& itemId, const std::string& bagId) {
    PlayerSet::FreeHands();
    if (auto row = RowOf(itemId))
        FishingBinderComponent::InitObject(row->item_extend, bagId, OwnPlayer());
    // Sent whether or not the row was found.
    Watcher::Dispatch(M::CloseTriggerFish);
}

void BagUse::Tap(const Thing& thing) {
    const Kind* kind = KindOf(*thing);
    if (!kind)
        return;
    // A second tap undoes the first. For a pet whose item_id equals pets_id, Follows is true, so
    // the act is SendPetAway; KeepsOpen lists it, and the bag stays until the server agrees.
    auto act = IsInUse(*thing) ? kind->putAway : kind->use;
    if (!KeepsOpen(act))
        CloseBag();
    act(thing);
}
