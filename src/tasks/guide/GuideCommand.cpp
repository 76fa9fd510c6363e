/*
 * Carries out what a step of the guide orders besides showing itself: WhenShown as the step comes
 * up, WhenDone once it is over. Both go by the texts in the step's table row, mainly guide_jump,
 * and a text they don't know does nothing. The helpers above them turn the camera, offer a button
 * over a figure or open a page of the first tasks. They keep no state here but reach controllers
 * and the figures held by NPCGuideSendGiftTrigger.
 */
#include "tasks/guide/GuideCommand.h"

#include "chat/messages/JsonChatDataList.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Tween.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/beginner/BeginnerTaskController.h"
#include "tasks/beginner/BeginnerTaskShowData.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftController.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftTrigger.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "vehicles/VehicleManager.h"

// May be empty; those who turn the camera check it first.
static Ref<PlayerCamera> Rig() { return CameraController::GetInstance()->GetPlayerCamera(); }

// -- When it shows ---------------------------------------------------------------------------------------------------

static void LookAlongNextLine(const CFG_Vantor_guide& step) {
    auto next = CfgManager::Instance().GetGuide(step.guide_id_next);
    // Only the first point of the next step's line counts: "12,0,30;14,0,35" gives "12", "0",
    // "30". Without a next step the list is empty, and the size check below ends the method.
    auto place = next ? engine::Split(engine::Split(next->guide_line, ";").at(0), ",")
                      : std::vector<std::string>();
    if (place.size() < 3 || !OwnPlayer() || !Rig())
        return;
    const Vector3 way =
        Vector3(engine::ToFloat(place[0]), engine::ToFloat(place[1]), engine::ToFloat(place[2])) -
        OwnPlayer()->ThisNode().Position();
    // Measured from the z axis towards x, in degrees: a way of (0, 0, 1) gives 0, (1, 0, 1) gives
    // 45 and (1, 0, 0) gives 90. Height plays no part.
    const float yaw = std::atan2(way.x, way.z) * engine::RadiansToDegrees;
    Watcher::Dispatch(MessageTypes::cameratargerotatey, yaw);
    constexpr double Aside = 10;
    // The second angle comes from the next step's guide_camera; a text that is no number gives 10.
    Rig()->GuideSetCameraRotate(yaw, float(engine::ParseNumber(next->guide_camera).value_or(Aside)),
                                0);
}

// Where things are for sale.
static void ShowOffers() {
    Ref<Object> guides = NewbieGuideController::GetInstance();
    GeneralBuyComponent::IconSet(true, 3);
    // Both delays count from now, so UsedEnd comes 2.1 after this second IconSet.
    engine::CallLater(guides, 4, [] { GeneralBuyComponent::IconSet(false, 2); });
    engine::CallLater(guides, 6.1f, [] { GeneralBuyComponent::UsedEnd(); });
}

void GuideCommand::WhenShown(const CFG_Vantor_guide& step) {
    const std::string& jump = step.guide_jump;
    if (jump == "GiftUIShow")
        ShowOffers();
    else if (jump == "ResetCamera")
        LookAlongNextLine(step);
    else if (auto parts = engine::Split(jump, ";");
             jump.contains("GuideChangeChoth") && parts.size() > 2) {
        // "GuideChangeChoth;a;b" plays the source "a" and the effect "b". With fewer than three
        // parts this branch isn't taken, so both indexes exist.
        NewbieGuideController::GetInstance()->PlaySource(parts[1]);
        NewbieGuideController::GetInstance()->PlayFx(parts[2]);
    }
    // Stands apart from the chain above, so a step can have this as well as its guide_jump. Both
    // texts must match the table letter for letter.
    if (step.guide_trigge_pos == "Skateboard" && step.guide_finger_pos == "FrowardBtn")
        Watcher::Dispatch(MessageTypes::VehilceGuide);
}

// -- When it is done -------------------------------------------------------------------------------------------------

static void TurnToHelper() {
    // Half a turn from where the avatar faces: at 90 the camera gets 270. The helper's own
    // position isn't asked for.
    if (Rig() && OwnPlayer())
        Rig()->GuideSetCameraRotate(OwnPlayer()->ThisNode().Angles().y + 180, 0, 0);
}

// The button is over them: they stand in sight, a little aside of the user's avatar.
static void TurnTo(const Ref<Node>& other) {
    const float aside = *LandScapeChange::isLandscape ? 20 : 12; // upright, less can be seen
    // If one of the three is lacking, the camera stays as it is.
    if (!Rig() || !OwnPlayer() || !other)
        return;
    const Vector3 way = other->Position() - OwnPlayer()->ThisNode().Position();
    // For a figure straight along x the angle is 90, so the camera gets 110 on a wide screen and
    // 102 on an upright one.
    Rig()->GuideSetCameraRotate(std::atan2(way.x, way.z) * engine::RadiansToDegrees + aside, 0, 0);
}

static void OfferButton(const Ref<Node>& over, NPCGuideSendGiftType type) {
    // The camera turns first, so that the figure is in view when its button opens.
    TurnTo(over);
    auto offer = Create<NPCGuideSendGiftClass>();
    offer->role = over;
    offer->userid = NPCGuideSendGiftTrigger::Account;
    offer->type = type;
    SendMessage(GameCustomEvent::OPEN_NPCGuideSendGift_VIEW, offer);
}

static void OpenTasks(BeginnerTaskType type) {
    SendMessage(GameCustomEvent::OPEN_BeginnerTask_VIEW, Create<BeginnerTaskShowData>(type));
}
static void ShowTaskReward() {
    // This is one half of what the model waits for: the page with the reward opens only when the
    // server's reply is there too, whichever comes first.
    if (auto tasks = BeginnerTaskController::GetInstance())
        tasks->mDataModel->SetTaskGuideReceiveUse();
}

void GuideCommand::WhenDone(const CFG_Vantor_guide& step) {
    auto guides = NewbieGuideController::GetInstance();
    using Command = std::function<void()>;
    // Built anew for each call and used before it returns, which is why commands may hold guides
    // by reference. To add a command, add an entry under the exact text of guide_jump.
    const Map<std::string, Command> commands = {
        {"GuideBuygiftEnterEnd",
         [] { Watcher::Dispatch(MessageTypes::ShowCommodityShowcaseUpdate); }},
        {"Npcpaizhao",
         [] {
             // The avatar goes back to idle before the camera turns round it.
             if (OwnPlayer())
                 OwnPlayer()->SwitchState("idle", RoleBase::Softly);
             TurnToHelper();
         }},
        {"ActiconWheel_BackHuman", [&] { guides->DoubleActionStart(); }},
        {"Npcluodi", [&] { guides->DoubleActionEnd(); }},
        {"PlayerVehicleOff",
         [] {
             constexpr int AskedFor = 2;
             Vehicle::VehicleManager::GetInstance()->PlayerExitVehicle(AskedFor);
         }},
        {"PlayerGetOffVehivle",
         [] {
             Watcher::Dispatch(MessageTypes::VehicleShowmovehandle, 0.f, 0.f, 0.f, true);
             // Getting off also does the work of "RewardsGet", so a step with this command needs
             // no second one for the reward.
             ShowTaskReward();
         }},
        {"RewardsGet", &ShowTaskReward},
        {"TaskGuide", [] { OpenTasks(BeginnerTaskType::TaskGuide); }},
        {"TaskGuideEnd", [] { OpenTasks(BeginnerTaskType::TaskGuideEnd); }},
        {"GuideRoleMoxEnd",
         [] {
             // The pet may not be there, or may have no animator; the step then ends without the
             // animation.
             auto pet = *NPCGuideSendGiftTrigger::mNpcguideMox;
             if (auto animator = pet ? pet->GetBelow<engine::Animator>() : nullptr)
                 animator->Play("xdw03_daiji");
         }},
        {"GuideRoleMox",
         [] {
             // The same offer as "GuideImageCard" makes, but over the pet and with its own type of
             // button; both carry the same account.
             OfferButton(*NPCGuideSendGiftTrigger::mNpcguideMox,
                         NPCGuideSendGiftType::PetMoxButton);
         }},
        {"GuideImageCard",
         [] {
             OfferButton(*NPCGuideSendGiftTrigger::mNpcguiderole,
                         NPCGuideSendGiftType::SendGiftButton);
         }},
        {"NPCGuideFollow",
         [] {
             auto news = Create<JsonChatDataList>();
             // The event type is the one field set here; it marks the entry as coming from the
             // guide.
             news->event_type = MyMessNewsFeedController::Guide;
             MyMessNewsFeedController::GetInstance()->NewsFeed(news);
         }},
    };
    // The whole text must match, unlike the search for "GuideChangeChoth" in WhenShown. An empty
    // guide_jump, or one meant for WhenShown such as "ResetCamera", finds no entry and nothing
    // happens.
    if (const Command* command = commands.Get(std::string(step.guide_jump)))
        (*command)();
}
