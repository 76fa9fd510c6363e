/*
 * Gives a placed thing a seat, and the user a button that begins and ends its use. FirstRun waits
 * for the scene element, MakeSeat fills the seat's record and listens to it, and from then on
 * OnSeat sets who is there. The trigger box, the seat and the check of busy hands in PerFrame each
 * change their own piece of state and then call UIStatue, which decides from all of it whether the
 * button shows.
 */
#include "components/furniture/InteractionFurnitureBase.h"

#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/seats/SingPersonActionComponent.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"

DESCRIBE(InteractionFurnitureBase, InteractionBase,
         FIELDS(interactionType, EventFunc, Parame, ClipName, LenthTime))

using ObjComponentConfig::SingPersonActionSaveData;

void InteractionFurnitureBase::Created() {
    MovePoint = ThisNode().Find("movepoint");
    PointStart = ThisNode().Find("uiPoint1");
}

void InteractionFurnitureBase::FirstRun() {
    // MakeSeat uses MovePoint unchecked and relies on this test. If either child is missing, seat_
    // stays empty and UIStatue shows nothing.
    if (MovePoint && PointStart)
        StartRoutine(AwaitPlace());
}

// A thing from the catalogue is carried first, and becomes an element when it is put down.
Routine InteractionFurnitureBase::AwaitPlace() {
    while (!ThisNode().GetAbove<SceneElement>())
        co_await NextFrame();
    MakeSeat(ThisNode().GetAbove<SceneElement>());
}

void InteractionFurnitureBase::MakeSeat(const Ref<SceneElement>& element) {
    // One seat for each element: a second box on the same thing stops here with seat_ empty, and
    // so gets no button.
    if (element->Get<SingPersonActionComponent>())
        return Log::Warning("there is a seat already where people could use " + element->guid);
    Node& thing = element->ThisNode();
    auto seat = ThisNode().Find("seat");
    Node& place = seat ? *seat : *MovePoint;
    action = Create<ObjComponentConfig::UniversityActionData>();
    action->actionDesc = Clip();
    action->LocalPosition = thing.PointToLocal(place.Position());
    // The inverse takes the place's rotation into the thing's space. With the thing turned to 90
    // degrees about the vertical and the seat to 120, the record gets 30, which still fits after
    // the thing is turned.
    action->LocalRotate = (thing.Rotation().Inverse() * place.Rotation()).Angles();
    action->endLocalPosition = thing.PointToLocal(MovePoint->Position());
    action->allNodesData = DropPoint(thing, 0.1f, 1, 1, 1, 1);
    auto record = Create<SingPersonActionSaveData>();
    record->BinderActionLists = {action};
    seat_ = thing.Add<SingPersonActionComponent>();
    // Added before Init, so that a change reported during Init would reach OnSeat too.
    seat_->changed.Add({this, &InteractionFurnitureBase::OnSeat});
    seat_->Init(ComponentClass::SingPersonActionSave, element, record);
    UIStatue(); // the user may stand there already
}

void InteractionFurnitureBase::Disabled() {
    uiStatus = false; // a disabled box doesn't feel the user leave
    if (SetUUI)
        Destroy(&SetUUI->ThisNode());
}

// -- Its button ------------------------------------------------------------------------------------------------------

static bool IsUser(const Ref<engine::Collider>& other) {
    auto user = OwnPlayer();
    return user && other && &other->ThisNode() == &user->ThisNode();
}
void InteractionFurnitureBase::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (!IsUser(other))
        return;
    uiStatus = true;
    UIStatue();
}
void InteractionFurnitureBase::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (!IsUser(other))
        return;
    uiStatus = false;
    UIStatue();
}

bool InteractionFurnitureBase::IsOwn() const {
    auto user = OwnPlayer();
    return who_ && user && &who_->ThisNode() == &user->ThisNode();
}

// Whether the user's hands are taken, such as by a rod. A seat doesn't count: one can change from it to this one.
static bool IsBusy() {
    auto user = OwnPlayerSet();
    return CLoadComponent::GetInstance()->IsInteraction_ing() && !(user && user->seat);
}

void InteractionFurnitureBase::UIStatue() {
    static const std::map<InteractionFurniture, const char*> icons = {
        {InteractionFurniture::Chair, "chair"},
        {InteractionFurniture::Bed, "sleep"},
        {InteractionFurniture::Tv, "tv"},
        {InteractionFurniture::DrinkAction, "drink"}}; // the others have no button
    auto icon = icons.find(interactionType);
    // A taken seat shows the button to its own user alone, as the way to get up, whatever uiStatus
    // and isBusy_ say. A free one needs the user near and with free hands.
    if (seat_ && icon != icons.end()) // the box doesn't feel who sits there
        ShowUI(who_ ? IsOwn() : uiStatus && !isBusy_, icon->second);
}

void InteractionFurnitureBase::ShowUI(bool status, const std::string& icon) {
    // Made when it is first to be shown and merely hidden afterwards; a call to hide a button that
    // doesn't exist does nothing.
    if (status && !SetUUI)
        SetUUI = ScreenUIIconSet2::Init(seat_->selement()->guid + "_use", PointStart, nullptr, icon,
                                        {this, &InteractionFurnitureBase::OnButton});
    if (SetUUI)
        status ? SetUUI->Group_Show() : SetUUI->Group_Hide();
}

void InteractionFurnitureBase::OnButton(bool, const Ref<ScreenUIIconSet2>&) {
    // The same button serves both ways: once the seat has reported the user, a press ends the use.
    if (IsOwn())
        return AnimatorExit();
    auto set = OwnPlayerSet();
    if (set && set->seat && !*SceneElement::isClearAction)
        set->EndAction(); // gets up from another seat first
    AnimatorEnter();
}

// -- Who is there ----------------------------------------------------------------------------------------------------

void InteractionFurnitureBase::AnimatorEnter() { seat_->Use(true); }
void InteractionFurnitureBase::AnimatorExit() { seat_->Use(false); }

void InteractionFurnitureBase::OnSeat(const Ref<PlayerSet>& avatar, bool begins) {
    who_ = begins ? avatar : nullptr;
    // Kept beside who_, because that Ref becomes empty by itself when the avatar is destroyed. The
    // flag then stays true, and PerFrame knows by it that an end is still due.
    isUsed_ = begins;
    if (begins && !EventFunc.empty())
        avatar->Get<RoleBase>()->AddAnimationClipEvent(ClipName, EventFunc, Parame, LenthTime);
    // who_ is set before these hooks, so IsUsedBy already holds for the newcomer in OnBegin, and
    // for nobody in OnEnd.
    begins ? OnBegin(*avatar) : OnEnd();
    UIStatue();
}

void InteractionFurnitureBase::PerFrame() {
    if (isUsed_ && !who_) // whoever used it has left the room
        OnSeat({}, false);
    // exchange stores the new answer and returns the old one, so the button is worked out again
    // only in a frame where the answer changed.
    if (const bool isBusy = IsBusy(); std::exchange(isBusy_, isBusy) != isBusy)
        UIStatue();
}
