#include "components/motion/TweenComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Tween.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

#include <algorithm>
#include <cmath>
#include <ranges>

DESCRIBE(TweenComponent, ComponentUniBase)

using ObjComponentConfig::TweenBinderSaveData;

constexpr const char* Underway = "TweenUnderway"; // see RoomBoards

static double ServerTime() {
    auto account = MainAccountData::Instance();
    return account ? account->ExactServerTime() : 0;
}

// -- Setting up ------------------------------------------------------------------------------------------------------

bool TweenComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<TweenBinderSaveData>();
    if (!saved.box || !saved.icon || !settings || settings->tweenSets.empty())
        return false;
    auto tween = saved.element->ThisNode().GetOrAdd<TweenComponent>();
    tween->Init(ComponentClass::TweenBinderSave, saved.element, settings, {}, saved.box,
                saved.icon);
    tween->ResetPosition();
    tween->Arm();
    return true;
}

void TweenComponent::Share() {
    SharedKeys::Hear<Protos::TweenComponentSync>("TweenComponentSync_", &TweenComponent::NetSync,
                                                 Lasting::Yes); // tells it again to who had no link
    SharedKeys::HearText(Underway, &TweenComponent::ComeLater);
    Watcher::On(MessageTypes::RoomLeave, {&TweenComponent::OnLeft});
}

void TweenComponent::Arm() {
    if (data->triggerType == TriggerType::Click || data->triggerType == TriggerType::Enter)
        m_TriggerExtendComponent = TriggerExtendComponent::InitObject(
            cEnumType, boxdata, selement(), data->triggerType,
            {this, &TweenComponent::ClickEventHandler}, icondata, "dinj", 0);
    else if (data->triggerType == TriggerType::AtOnce && data->loopType == TweenCourse::Once)
        // A second later, so that people see it begin.
        engine::CallLater(this, 1, {this, &TweenComponent::Play});
    else if (data->triggerType == TriggerType::AtOnce)
        Play();
}

Ref<TweenComponent> TweenComponent::InitObjectEditor(const Ref<SceneElement>& element,
                                                     const Shared<Data>& record) {
    auto tween = element->ThisNode().GetOrAdd<TweenComponent>();
    tween->data = record;
    tween->m_selement = element;
    tween->cEnumType = ComponentClass::TweenBinderSave;
    return tween;
}

void TweenComponent::ResetPosition() {
    auto above = ThisNode().Parent();
    isLocalNode = above && above->Get<SceneElement>();
    m_startPosition = DefaultTween();
    std::erase_if(data->tweenSets, [](const auto& point) { return !point; });
    for (const auto& point : data->tweenSets)
        for (Quaternion* turn : {&point->Rotate, &point->LocalRotate})
            *turn = Quaternion::Dot(*turn, *turn) > 1e-6f ? turn->Normalised() : Quaternion();
}

Shared<TweenComponent::Point> TweenComponent::DefaultTween() const {
    const Node& node = ThisNode();
    auto now = Create<Point>();
    now->LocalPosition = node.LocalPosition();
    now->LocalRotate = node.LocalRotation();
    now->Position = node.Position();
    now->Rotate = node.Rotation();
    now->Scale = now->LocalScale = node.LocalScale();
    return now;
}

// -- Who starts and stops it -------------------------------------------------------------------------------------------

void TweenComponent::ClickEventHandler(bool on) {
    if (data->triggerType < TriggerType::AtOnce)
        ComponentUniBase::ClickEventHandler(on);
}

void TweenComponent::Play() {
    if (OwnPlayer() || data->triggerType == TriggerType::AtOnce)
        PlayData();
    if (IsTold())
        Tell(true);
}

void TweenComponent::Stop() {
    if (data->triggerType == TriggerType::Click ||
        data->triggerObjectType != TweenBinderSaveData::Shared)
        m_isPlay = false;
    if (IsTold())
        return Tell(false);
    if (data->triggerObjectType == TweenBinderSaveData::Shared)
        return;
    if (IsOnWay())
        state_ = HasLeft() ? IsThere : AtStart;
    if (IsDoor() && state_ == IsThere)
        Close();
}

bool TweenComponent::IsEndless() const {
    return data->triggerType == TriggerType::Click && !IsDoor() &&
           data->loopType != TweenCourse::Once;
}

// Goes back from where it is; each piece takes as long as on the way there.
void TweenComponent::Close() {
    List<Shared<Point>> points;
    const Point* before = nullptr; // the last one in this order
    for (const auto& point : std::views::reverse(WayPoints(m_startPosition))) {
        auto back = Clone(point);
        back->RunTimes = before ? before->RunTimes : 0;
        back->Delaytime_P = before ? before->Delaytime_P : 0;
        back->Delaytime_R = before ? before->Delaytime_R : 0;
        back->Delaytime_S = before ? before->Delaytime_S : 0;
        points.push_back(back);
        before = &*point;
    }
    points.front() = DefaultTween();
    closing_ = TweenPath(points, isLocalNode);
    state_ = Closes;
    begun_ = Clock::Now();
}

void TweenComponent::SwitchKind(bool on) {
    if (on && data->triggerType == TriggerType::AtOnce)
        Play();
    else
        TweenKill();
}

void TweenComponent::PlayData() {
    bool isByItself = data->triggerType == TriggerType::AtOnce;
    if (data->tweenSets.empty())
        return;
    // An endless one was stopped: it goes on until somebody starts it anew.
    const bool isStopped = IsEndless() && !m_isPlay;
    if (IsOnWay() && !isStopped &&
        (data->waitExcuteDone || data->triggerType == TriggerType::Enter))
        return;
    m_rigidbody =
        data->isOpenRigbody ? ThisNode().GetBelow<engine::RigidBody>(Inactive::Include) : nullptr;
    if (data->isOpenRigbody && !m_rigidbody)
        return;
    if (isByItself && data->loopType != TweenCourse::Once) {
        m_isPlay = true;
        return Reconnection(ServerTime() - std::max(0.f, data->delayTime));
    }
    auto from = m_startPosition;
    if (IsDoor() && HasLeft())
        from = DefaultTween(); // a half closed door opens from where it is
    else if (HasLeft())
        TweenKill();
    m_isPlay = true;
    SetOut(from, std::max(0.f, data->delayTime));
}

void TweenComponent::StopData(const Ref<RoleBase>& role) {
    if (!role || role != OwnPlayer())
        return;
    TweenKill();
}

void TweenComponent::Reconnection(double passTime) {
    if (data->triggerType != TriggerType::AtOnce || data->tweenSets.empty())
        return;
    SetOut(m_startPosition, 0);
    bool isOnce = data->loopType == TweenCourse::Once;
    begun_ -= isOnce || course_.Round() <= 0 ? passTime : std::fmod(passTime, course_.Round());
    Follow();
}

void TweenComponent::Restart(float since) {
    if (data->triggerType != TriggerType::AtOnce || data->tweenSets.empty())
        return;
    TweenKill();
    m_isPlay = true;
    SetOut(m_startPosition, std::max(0.f, data->delayTime) - since);
}

void TweenComponent::EditorPlay() {
    TweenKill();
    SetOut(m_startPosition, 0);
}
void TweenComponent::EditorStop() { TweenKill(); }

// -- On its way --------------------------------------------------------------------------------------------------------

List<Shared<TweenComponent::Point>> TweenComponent::WayPoints(const Shared<Point>& from) const {
    List<Shared<Point>> points{from};
    points.insert(points.end(), data->tweenSets.begin(), data->tweenSets.end());
    return points;
}

void TweenComponent::SetOut(const Shared<Point>& from, double delay) {
    course_ = TweenCourse(TweenPath(WayPoints(from), isLocalNode), data->loopType);
    begun_ = Clock::Now() + delay;
    behind_ = Clock::SinceStart() - Clock::Now();
    state_ = HasLeft() ? Goes : Waits;
}

void TweenComponent::TweenKill() {
    m_isPlay = false;
    const bool hasLeft = HasLeft();
    state_ = AtStart;
    if (hasLeft)
        GoTo(TweenPath(WayPoints(m_startPosition), isLocalNode).At(0));
}

void TweenComponent::PerFrame() {
    if (Moves() && !m_rigidbody)
        Follow();
}
void TweenComponent::FixedStep() {
    // After a hold-up this leaps, which has to come before people take their steps: they would fall off it.
    if (Moves() && (m_rigidbody || IsLate()))
        Follow();
}

static double HeldUp() { return Clock::SinceStart() - Clock::Now(); }

// Whether a hold-up of this phone has put it behind the others: theirs went on meanwhile.
bool TweenComponent::IsLate() const {
    constexpr double Seen = 0.1;
    bool goesByItself =
        data->triggerType == TriggerType::AtOnce && data->loopType != TweenCourse::Once;
    return (goesByItself || IsTold()) && std::abs(HeldUp() - behind_) > Seen;
}
void TweenComponent::CatchUp() {
    if (IsLate())
        begun_ -= HeldUp() - std::exchange(behind_, HeldUp());
}

void TweenComponent::Follow() {
    CatchUp();
    double time = Clock::Now() - begun_;
    if (time < 0)
        return;
    if (state_ == Closes) {
        GoTo(closing_.At(time));
        if (time >= closing_.Length())
            state_ = AtStart;
        return;
    }
    state_ = Goes;
    GoTo(course_.At(time));
    if (!course_.IsOver(time))
        return;
    state_ = IsThere;
    m_isPlay = false;
    if (IsDoor() || !m_TriggerExtendComponent)
        return;
    if (m_TriggerExtendComponent->ClickIconBoo)
        EnterClickTriggerExit(); // the next tap starts it again
    else
        m_TriggerExtendComponent->OfferAgain(); // to who has come while it moved
}

// Only changes what is new, as a collider below it would otherwise be placed anew.
void TweenComponent::GoTo(const TweenPath::Pose& pose) {
    Node& node = ThisNode();
    if (!(node.LocalScale() == pose.scale))
        node.SetLocalScale(pose.scale);
    if (isLocalNode) {
        node.SetLocalPosition(pose.position);
        node.SetLocalRotation(pose.rotation);
    } else if (m_rigidbody) {
        m_rigidbody->MoveTo(pose.position);
        m_rigidbody->TurnTo(pose.rotation);
    } else {
        node.SetPosition(pose.position);
        node.SetRotation(pose.rotation);
    }
}

// -- The others ----------------------------------------------------------------------------------------------------------

bool TweenComponent::IsTold() const {
    return data->triggerObjectType == TweenBinderSaveData::Shared &&
           data->triggerType < TriggerType::AtOnce;
}

void TweenComponent::Tell(bool start) {
    const Node& node = ThisNode();
    NetworkController::GetInstance()->SyncPushDotween(start, selement()->guid, data->followTween,
                                                      node.Position(), node.Angles(),
                                                      node.LocalScale());
    TellNewcomers(start);
}

static bool GoesWithItsSeat(const TweenComponent& tween) {
    auto seat = tween.Get<SingPersonActionComponent>();
    return seat && seat->data->isExcuteGenerIcon;
}
static bool SwingsUser(const TweenComponent& tween) {
    auto user = OwnPlayerSet();
    return user && user->seat && GoesWithItsSeat(tween) &&
           user->seat == tween.Get<SingPersonActionComponent>();
}

// Tells the room the guid and when it set out, in milliseconds of the server's time; 0 if it hangs still.
void TweenComponent::TellNewcomers(bool start) const {
    // Nothing to tell: it doesn't move, or goes on without anybody.
    if (start ? !IsOnWay() : !GoesWithItsSeat(*this))
        return;
    const double since = start ? ServerTime() - (Clock::Now() - begun_) : 0;
    Watcher::Dispatch(RoomEvents::BoardShared, Underway,
                      Format("{0}|{1}", selement()->guid, std::llround(since * 1000)));
}

// Hears from the room what TellNewcomers has told, for who comes later or had no link.
void TweenComponent::ComeLater(const std::string& text, const SharedBy&) {
    // Seconds; a smaller leap isn't worth it, as somebody may stand in it.
    constexpr double Seen = 1;
    const auto parts = engine::Split(text, "|");
    auto element = SceneElement::Find(parts.front());
    auto tween = element && parts.size() > 1 ? element->Get<TweenComponent>() : nullptr;
    if (!tween || !tween->IsTold())
        return;
    const double since = double(engine::ToLong(parts[1])) / 1000;
    if (since <= 0) {
        tween->TweenKill();
        if (SwingsUser(*tween)) // the phone slept, and its user was taken to have left the swing
            tween->Play();
        return;
    }
    const double time =
        std::max<double>(ServerTime() - since, -std::max(0.f, tween->data->delayTime));
    if (tween->IsOnWay() && std::abs(Clock::Now() - tween->begun_ - time) < Seen)
        return;
    tween->TweenKill();
    tween->PlayData();
    if (!tween->IsOnWay()) // it can't move without a body
        return;
    tween->begun_ = Clock::Now() - time;
    tween->Follow();
    tween->ShowIcon();
}

static PerVisit<Map<std::string, std::string>> heard; // the last message of each user, by their ids

void TweenComponent::NetSync(const Protos::TweenComponentSync& message, const SharedBy& by) {
    auto element = SceneElement::Find(message.Guid);
    auto tween = element ? element->Get<TweenComponent>() : nullptr;
    const bool isHere = bool(AiController::GetInstance()->GetAIUserInfo(by.userId));
    if (!tween || !isHere || by.isInitial) // what was told before comes from the room, by ComeLater
        return;
    const std::string bytes = message.Serialize();
    if (std::exchange((*heard)[by.userId], bytes) == bytes && by.isLate)
        return; // the same message again, with their avatar
    if (tween->IsOnWay())
        tween->Follow(); // it may have arrived while the phone slept
    if (message.Start)
        tween->PlayData();
    else if (GoesWithItsSeat(*tween))
        tween->TweenKill(); // the swing stops when its user gets up
    else
        tween->m_isPlay = false; // it goes on as before, but can be started anew
    tween->ShowIcon();
}

// When the only user of a swing leaves the room, it hangs still: their phone may be off, and tells nobody.
void TweenComponent::OnLeft(const std::string& userId) {
    heard->erase(userId); // when they come back, the same message counts again
    for (const auto& element : SceneElement::WithComponent(ComponentClass::TweenBinderSave)) {
        auto tween = element->Get<TweenComponent>();
        if (!tween || !tween->IsOnWay() || !GoesWithItsSeat(*tween) ||
            !tween->Get<SingPersonActionComponent>()->HasOnly(userId))
            continue;
        tween->TweenKill();
        tween->TellNewcomers(false);
    }
}

// While something that somebody else has started is on its way, it has no icon.
void TweenComponent::ShowIcon() {
    if (m_TriggerExtendComponent && data->triggerType == TriggerType::Click && IsOnWay() &&
        !IsEndless())
        m_TriggerExtendComponent->TweenIconShow(false);
}
