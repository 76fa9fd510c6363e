/*
 * Runs a round of throwing at a hoop for the user and shows the throws of the others. Play takes
 * the controls, puts up the bar and listens to the clips' events; from then on CurrentBallEnum
 * decides what the stick, the button and each frame may do. Holding the button leads to xuli,
 * letting go to sure, and an event of the throw clip sends the ball off with the bar's value.
 * Changes of state and throws go out to the other players, whose OnInput and OnTarget move the
 * balls of that avatar. A round ends through StopDisplay.
 */
#include "components/sport/BasketBallBinderComponent.h"

#include "components/CLoadComponent.h"
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/icons/WorldCameraCreat.h"
#include "components/sport/BasketBallController.h"
#include "components/sport/RankFireListComponent.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Slider.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "player/FreeView.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/PeersPlace.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(BasketBallBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(BasketBallSaveData, ComponentData,
         FIELDS(targetPoint3fen, effectName3f, effectDesc3f, targetPoint2fen, effectName2f,
                effectDesc2f, uiSliderPos, uiSliderRot, uiSliderSca, istimeLimit, timeLimit))
}

using M = MessageTypes;

constexpr float Xulitime = 1; // seconds from one end of the bar to the other

// The table follows the order of BallEventSet, so a new state needs its clip at the same index.
// none and numbers outside the table give null, which OnInput relies on, as it casts a number from
// a message.
static const char* ClipOf(BallEventSet state) {
    static constexpr const char* clips[] = {nullptr,         "basketball_idle", "basketball_walk",
                                            "basketball_cg", "basketball_cw",   "basket_xuli"};
    return int(state) > 0 && int(state) < int(std::size(clips)) ? clips[int(state)] : nullptr;
}

// -- Setting up ------------------------------------------------------------------------------------------------------

void BasketBallBinderComponent::Share() {
    // What an avatar does is a state and is shared as lasting. A throw is a moment, and OnTarget
    // drops one that comes as initial.
    SharedKeys::Hear<Protos::BasketBallInput>("BasketBallInput",
                                              &BasketBallBinderComponent::OnInput, Lasting::Yes,
                                              &Protos::BasketBallInput::IsEnable);
    SharedKeys::Hear<Protos::BasketballTarget>("BasketballTarget",
                                               &BasketBallBinderComponent::OnTarget);
}

// Each hoop hears these from its creation on, not just the one in use. So the handlers check for a
// round themselves; outside one, only stick_ changes.
void BasketBallBinderComponent::Created() {
    Hearing hears(this);
    hears(M::movehandle, &BasketBallBinderComponent::SetInput);
    hears(M::jumphandleEnter, &BasketBallBinderComponent::JumpEnter);
    hears(M::jumphandleExit, &BasketBallBinderComponent::JumpExit);
    hears(M::SceneQuit, &BasketBallBinderComponent::SceneQuit);
    // Whoever is in the room joined during a round has to learn what the user is doing.
    hears(M::RoomJoinOK, &BasketBallBinderComponent::Tell);
}

// Play turns these on and StopDisplay off, and the two must stay paired: BallCWFunction and
// BallCGEndFunction switch the held ball without asking for a round, and rig_ still points at it
// after one.
void BasketBallBinderComponent::ListenToClips(bool on) {
    Hearing change(this, on);
    change("BallCGFunction", &BasketBallBinderComponent::BallCGFunction);
    change("BallCWFunction", &BasketBallBinderComponent::BallCWFunction);
    change("BallCGEndFunction", &BasketBallBinderComponent::BallCGEndFunction);
    change("BallCWEndFunction", &BasketBallBinderComponent::BallCWEndFunction);
}

void BasketBallBinderComponent::InitComplete() {
    if (auto board = ThisNode().GetBelow<RankFireListComponent>(Inactive::Include))
        board->BasketBallRank();
}

// -- A round -----------------------------------------------------------------------------------------------------------

void BasketBallBinderComponent::Play() {
    auto player = OwnPlayer();
    if (!player || m_isPlay)
        return;
    // Basket counts as free here, so that the user can go straight from one hoop to the next.
    auto busy = CLoadComponent::GetInstance()->currentInteractionStateEnum;
    if (busy != UseInteractionState::None && busy != UseInteractionState::Basket) {
        Toast("当前状态无法进行交互");
        return m_TriggerExtendComponent->ExecuteEvent(cEnumType, false);
    }
    // The other hoop must let go before this one takes hold. Both use the same balls of the
    // avatar, and its StopDisplay hides them, clears basketBallBinderComponent and gives back the
    // controls, which would undo the steps below if it came later.
    if (auto other = player->basketBallBinderComponent) {
        other->StopDisplay(true);
        other->m_TriggerExtendComponent->ExecuteEvent(other->cEnumType, false);
    }
    // Comes before ChangeClip, as Tell sends nothing without it.
    m_isPlay = true;
    // Balls still in the air from an earlier round no longer count from here on.
    round_.Next();
    throwBasketBallCount = 0;
    if (data->istimeLimit)
        StartClock();
    ShowBar();
    Watcher::Dispatch(M::basketballShowUi, true, data);
    // Without an animator the rig is empty and the round goes on without a ball, hence the checks
    // of rig_.held elsewhere.
    rig_ = BallRig::Of(*player);
    FindFloor(*player);
    ListenToClips(true);
    // Puts the stick at rest for all who listen. The state is still none, so SetInput only stores
    // the zero, and an old direction can't turn into walking.
    Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    PlayerController::GetInstance()->Take({this, &BasketBallBinderComponent::EndRound},
                                          UseInteractionState::Basket);
    swung_ = 0;
    if (rig_.held)
        rig_.held->SetActive(true);
    ChangeClip(BallEventSet::idle);
    player->basketBallBinderComponent = this;
}

void BasketBallBinderComponent::StartClock() {
    SendMessage(GameCustomEvent::UniversalMatchView_Open);
    // A limit of 0 or less still gives one second. Without a page no clock starts, and the round
    // lasts until something else ends it.
    if (auto page = UniversalMatchController::Page())
        page->OpenTimeParent(true, float(std::max(data->timeLimit, 1)),
                             {this, &BasketBallBinderComponent::OnTimeOver});
}

// If the ranking is open, only the clock closes.
static void StopClock() {
    auto page = UniversalMatchController::Page();
    if (page && page->IsRankListOpen())
        page->StopTime();
    else
        SendMessage(GameCustomEvent::UniversalMatchView_Close);
}

// Points go to the ranking from here only, so a round that ends before its time leaves them out.
// They are handed over before EndRound, whose message makes the others ask for the ranking soon
// after.
void BasketBallBinderComponent::OnTimeOver() {
    int points = std::exchange(throwBasketBallCount, 0);
    if (auto board = ThisNode().GetBelow<RankFireListComponent>(Inactive::Include))
        board->BasketBallPlay(points);
    EndRound();
}

// Disabled calls this as well, with or without a round. The way through EnterClickTriggerExit lets
// the base class take part in the end.
void BasketBallBinderComponent::EndRound() {
    if (m_isPlay)
        EnterClickTriggerExit();
}

void BasketBallBinderComponent::Stop() {
    if (m_isPlay)
        StopDisplay(false);
}

void BasketBallBinderComponent::EnterClickTriggerExit() {
    TypedComponent::EnterClickTriggerExit();
    Stop();
}

// `iscontinue`: the user goes on at another hoop, and keeps the ball.
void BasketBallBinderComponent::StopDisplay(bool iscontinue) {
    // Cleared first, so that an EndRound or Stop called during the steps below finds nothing left
    // to do.
    m_isPlay = false;
    StopClock();
    Watcher::Dispatch(M::basketballShowUi, false, data);
    ListenToClips(false);
    PlayerController::GetInstance()->GiveBack({this, &BasketBallBinderComponent::EndRound});
    // ChangeClip ignores a state that is already set, so without this the idle of the next round
    // might neither play nor be told.
    CurrentBallEnum = BallEventSet::none;
    if (rig_.held)
        rig_.held->SetActive(false);
    if (refreshSliderBall)
        Destroy(&refreshSliderBall->ThisNode());
    if (rig_.floor)
        rig_.floor->SetActive(false);
    if (auto player = OwnPlayer()) {
        player->basketBallBinderComponent = nullptr;
        if (!iscontinue) {
            player->ChangeRideParameters(0);
            player->Stand();
        }
    }
    // When the user goes on, the camera stays, as ShowBar of the next hoop places it anew.
    if (!iscontinue)
        WorldCameraCreat::ClearCamera();
    // The -1 stands for no state; OnInput returns before reading it when the message says that the
    // game is off.
    NetworkController::GetInstance()->BasketBallInput(selement()->guid, false, -1, iscontinue, 0);
}

// Its own camera looks at it, so it stands still on the screen. Both are far below the world, where nobody else sees it.
void BasketBallBinderComponent::ShowBar() {
    constexpr float unit = 0.01f;
    auto camera = WorldCameraCreat::WorldCamera();
    // Without a camera there is no bar to see, but swung_ still runs and decides the throws.
    if (!camera)
        return;
    bar_ = ThisNode().PointToWorld(data->uiSliderPos) + Vector3::Down * 1000;
    Quaternion turned = ThisNode().Rotation() * Quaternion::FromAngles(data->uiSliderRot);
    Node& eye = camera->ThisNode();
    eye.SetParent(nullptr);
    // The camera looks against the bar's forward direction, and the canvas takes the camera's own
    // rotation, so the bar is seen straight on.
    eye.SetRotation(Quaternion::LookAlong(turned * Vector3::Forward * -1, turned * Vector3::Up));
    auto canvas = WorldCameraCreat::CreatCanvas(bar_, eye.Rotation(), Vector3::One * unit);
    canvas->SetTakesPointers(false);
    auto bar = engine::BuildTemplate("UI/PcEditorComponentUI/basketball/basketBallUI",
                                     &canvas->ThisNode());
    bar->SetLocalScale(data->uiSliderSca);
    refreshSliderBall = bar->GetBelow<engine::Slider>();
    LookAtBar();
}

// An upright screen shows less beside the middle, where the bar is. The phone may be turned meanwhile.
void BasketBallBinderComponent::LookAtBar() const {
    constexpr float away = 5;
    auto camera = refreshSliderBall ? WorldCameraCreat::WorldCamera() : Ref<engine::Camera>();
    if (!camera)
        return;
    Node& eye = camera->ThisNode();
    // At an aspect of 0.5 the camera stands 5 / 0.5 = 10 units away; from 1 upwards it stays at 5.
    eye.SetPosition(bar_ - eye.Forward() * (away / std::min(camera->Aspect(), 1.f)));
}

void BasketBallBinderComponent::FindFloor(const RoleBase& avatar) {
    // A rig has a floor ball only if the avatar has an animator, so this check covers the use of
    // the animator below as well.
    if (!rig_.floor)
        return;
    Node& body = avatar.animator->ThisNode();
    // The ray starts 0.2 above the body's position, so that ground level with it is still hit, and
    // ends 2.8 below it.
    auto ground = engine::Physics::CastRay(body.Position() + Vector3::Up * 0.2f, Vector3::Down, 3,
                                           Surroundings(), engine::Triggers::Skip);
    if (!ground)
        return;
    // Measured once as the round starts; ShowBalls compares with this height until the next one.
    heightY = ground->point.y;
    rig_.floor->SetLocalPosition({0.3825f, body.PointToLocal(ground->point).y, 0.15175f});
}

// -- The user ----------------------------------------------------------------------------------------------------------

void BasketBallBinderComponent::ChangeClip(BallEventSet state) {
    auto player = OwnPlayer();
    // Dropping a repeated state lets SetInput call this for every move of the stick without
    // starting the clip again or sending another message.
    if (state == CurrentBallEnum || !player)
        return;
    CurrentBallEnum = state;
    if (const char* clip = ClipOf(state); clip && player->animator) {
        // The avatar and its ball start their clips together, so that the ball keeps to the hands.
        player->animator->CrossFadeFor(0.1f, clip);
        rig_.Play(clip);
    }
    Tell();
}
void BasketBallBinderComponent::Tell() {
    if (m_isPlay)
        NetworkController::GetInstance()->BasketBallInput(selement()->guid, true,
                                                          int(CurrentBallEnum), false, 0);
}

bool BasketBallBinderComponent::Dribbles() const {
    return CurrentBallEnum == BallEventSet::idle || CurrentBallEnum == BallEventSet::walk;
}
void BasketBallBinderComponent::Dribble() {
    ChangeClip(stick_ == Vector2() ? BallEventSet::idle : BallEventSet::walk);
}

void BasketBallBinderComponent::SetInput(float x, float y) {
    stick_ = {x, y};
    // While the user aims or throws, the direction is only stored; Dribble picks it up when the
    // throw is over.
    if (Dribbles())
        Dribble();
}

void BasketBallBinderComponent::Walk() {
    auto player = OwnPlayer();
    if (CurrentBallEnum != BallEventSet::walk || !player)
        return;
    constexpr float fastest = 3.6f;
    const Vector3 way = PlayerController::GetInstance()->WayOf(stick_); // the camera may turn
    if (way != Vector3())
        player->ThisNode().SetRotation(Quaternion::LookAlong(way));
    // A stick at (0.5, 0) gives 1.8 units a second. One at (1, 1) has a length of 1.41, which is
    // cut to 1 and gives 3.6.
    const float speed = fastest * std::min(stick_.Length(), 1.f);
    player->characterController()->Move(way * (speed * Clock::FrameTime()));
}

void BasketBallBinderComponent::ShowBalls() const {
    if (!rig_.held)
        return;
    // A dribble can take the held ball lower than the ground; the floor ball then stands in until
    // it rises again. While aiming or throwing the held one stays.
    bool isBelow = Dribbles() && rig_.held->Position().y < heightY;
    rig_.floor->SetActive(isBelow);
    for (Node* ball : rig_.held->Children()) // its children, as the animator needs the node itself
        ball->SetActive(!isBelow);
}

// The state remains sure until the clip ends, but the held ball is hidden as it leaves the hands.
// From then on this is false, so the bar swings again and the user can already aim anew.
bool BasketBallBinderComponent::IsThrowing() const {
    return CurrentBallEnum == BallEventSet::sure && rig_.held && rig_.held->IsActive();
}

float BasketBallBinderComponent::BarValue() const {
    // One swing up and down takes 2 seconds: 0.25 gives 0.25, 1.5 gives 1 - |1 - 1.5| = 0.5, and 2
    // is back at 0.
    return 1 - std::abs(1 - std::fmod(swung_ / Xulitime, 2.f)); // up and down again
}

void BasketBallBinderComponent::SwingBar() {
    // The bar rests from letting go until the ball leaves, so BallCGFunction judges the value at
    // which the user let go.
    if (IsThrowing())
        return;
    swung_ += Clock::FrameTime();
    if (refreshSliderBall)
        refreshSliderBall->SetValueSilently(BarValue());
}

void BasketBallBinderComponent::PerFrame() {
    if (!m_isPlay)
        return;
    Walk();
    ShowBalls();
    LookAtBar();
    SwingBar();
    auto player = OwnPlayer();
    bool throws = CurrentBallEnum == BallEventSet::sure;
    if (throws && player && player->animator &&
        player->animator->Now().state != ClipOf(BallEventSet::sure))
        BallCGEndFunction(); // another clip has cut the throw short, so its last event won't come
}

void BasketBallBinderComponent::JumpEnter() {
    auto player = OwnPlayer();
    if (!m_isPlay || IsThrowing() || !player)
        return;
    // The user turns to the three-point target, as the result isn't known before the throw.
    // Without the height the avatar doesn't tilt, and within 0.001 units of the target there is no
    // direction to take, so it keeps its own.
    Vector3 way = ThisNode().PointToWorld(data->targetPoint3fen) - player->ThisNode().Position();
    way.y = 0;
    if (way.LengthSquared() > 1e-6f)
        player->ThisNode().SetRotation(Quaternion::LookAlong(way));
    if (rig_.held)
        rig_.held->SetActive(true); // also while the last throw still swings out
    ChangeClip(BallEventSet::xuli);
}

void BasketBallBinderComponent::JumpExit() {
    // Letting go without having aimed, as after a press that came during a throw, changes nothing.
    if (CurrentBallEnum == BallEventSet::xuli)
        ChangeClip(BallEventSet::sure);
}

// -- The ball flies ------------------------------------------------------------------------------------------------------

void BasketBallBinderComponent::Throw(const BallRig& rig, float value, Vector3 target,
                                      std::optional<int> points, const std::string& effect) {
    // The rig must have a held ball. Callers hide it only after this call, as the new ball starts
    // from its place.
    auto ball = engine::BuildTemplate("Prefab/Model/basketball");
    ball->SetPosition(rig.held->Position());
    auto arrived = [=, this, isInRound = round_.StillWanted()] { // later a hit gives no points
        PlayEffect(isInRound() ? points : std::nullopt, effect, target);
    };
    ball->Get<BasketBallController>()->PlaySecond(value, target, {this, arrived});
}

static int PointsFor(float bar) {
    // The middle tenth gives 3 points and the bands beside it 2: 0.2 gives 0, 0.29 gives 2, 0.5
    // gives 3, 0.55 gives 2 and 0.71 gives 0.
    return bar < 0.29f || bar >= 0.71f ? 0 : bar >= 0.45f && bar < 0.55f ? 3 : 2;
}

void BasketBallBinderComponent::BallCGFunction() {
    // Drops an event that comes late, when the user already aims again, and a second one for the
    // same throw, as the ball is hidden by then.
    if (!IsThrowing())
        return;
    int points = PointsFor(BarValue());
    bool isTwo = points == 2;
    // A miss draws its value once, and the same number goes to the others with the target, so that
    // both sides start the flight alike.
    float value = points ? 1 : GameTool::Random(0.3f, 0.85f);
    Vector3 target = ThisNode().PointToWorld(isTwo ? data->targetPoint2fen : data->targetPoint3fen);
    std::string effect = isTwo ? data->effectDesc2f : data->effectDesc3f;
    Throw(rig_, value, target, points, effect);
    rig_.held->SetActive(false);
    NetworkController::GetInstance()->BasketballTarget(selement()->guid, target, value, effect);
}
void BasketBallBinderComponent::BallCWFunction() {
    if (rig_.held)
        rig_.held->SetActive(false);
}

void BasketBallBinderComponent::BallCGEndFunction() {
    if (rig_.held)
        rig_.held->SetActive(true);
    if (CurrentBallEnum == BallEventSet::sure) // or the user aims again
        Dribble();
}

void BasketBallBinderComponent::PlayEffect(std::optional<int> points, const std::string& effect,
                                           Vector3 targePoint) {
    // The user's points count when the ball arrives, not when it is thrown. A throw by somebody
    // else brings none and leaves the score and the callback alone.
    if (points) {
        throwBasketBallCount += *points;
        throwBasketcallback();
    }
    if (effect.empty())
        return;
    // A loaded effect stays under the hoop with the effect as its name, so the next hit finds it
    // there and only plays it again. It moves each time, as the place can differ from hit to hit.
    auto play = [=, this](Ref<Node> node) {
        if (auto known = ThisNode().Find(effect); known && known != node)
            Destroy(std::exchange(node, known)); // another hit has loaded it, too
        if (!node)
            return;
        node->SetName(effect);
        node->SetPosition(targePoint);
        node->SetActive(false); // so that its sound begins anew
        node->SetActive(true);
        for (const auto& particles : node->GetAllBelow<engine::Particles>(Inactive::Include))
            particles->Play();
    };
    if (auto known = ThisNode().Find(effect))
        return play(known);
    auto wanted = Create<ObjComponentConfig::EffectSubitemData>();
    wanted->fxDesc = effect;
    EffectBinderComponent::LoadParticle(wanted, &ThisNode(), {this, play});
}

// -- The others ------------------------------------------------------------------------------------------------------

Ref<BasketBallBinderComponent> BasketBallBinderComponent::Find(const std::string& guid) {
    auto element = SceneElement::Find(guid);
    return element ? element->Get<BasketBallBinderComponent>() : nullptr;
}

// Asks for the ranking a little later, as the other player's result is still on its way to the server.
static void ShowResult(const std::string& hoop) {
    constexpr float Arrives = 2;
    auto element = SceneElement::Find(hoop);
    auto board = element ? element->ThisNode().GetBelow<RankFireListComponent>(Inactive::Include)
                         : Ref<RankFireListComponent>();
    if (board)
        engine::CallLater(board, Arrives, {board, [board] { board->BasketBallRank(); }});
}

// The ball belongs to the avatar, so it shows even if the hoop isn't here.
void BasketBallBinderComponent::OnInput(const Protos::BasketBallInput& message,
                                        const SharedBy& by) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    // An initial message that says off tells of a game that is over; acting on it would put an
    // avatar into idle for no reason. The check of the animator also ensures that the rig below
    // has its balls.
    if (!ai || !ai->animator || (by.isInitial && !message.IsEnable))
        return;
    BallRig rig = BallRig::Of(*ai);
    rig.held->SetActive(message.IsEnable);
    ai->IsAnimatorStopUpdata = message.IsEnable;
    if (!message.IsEnable) {
        ai->ChangeRideParameters(0);
        ShowResult(message.Guid);
        // Moves that they told during the game were dropped, so the avatar begins anew.
        return ai->SwitchState("idle", 0.1f, RoleBase::SameClip::Restarts);
    }
    auto state = BallEventSet(message.BasketAni);
    // An unknown number has no clip, and the avatar goes on with what it does.
    if (const char* clip = ClipOf(state)) {
        // Only a throw may start partway through its clip, at a fraction from 0 to 1; the other
        // clips start at the beginning.
        float from = state == BallEventSet::sure ? std::clamp(message.NormalizedTime, 0.f, 1.f) : 0;
        ai->Dribble(clip, from);
    }
}

void BasketBallBinderComponent::OnTarget(const Protos::BasketballTarget& message,
                                         const SharedBy& by) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    auto hoop = Find(message.Guid);
    const auto target = PeersPlace(message.Pos);
    // Unlike OnInput this needs the hoop, which throws the ball and keeps the effect. A throw
    // without a valid place is dropped.
    if (!hoop || !ai || !ai->animator || by.isInitial || !target)
        return;
    BallRig rig = BallRig::Of(*ai);
    const std::string& effect = message.Effect; // parts of the hoop have names, too
    // PlayEffect would move and replay whatever node under the hoop bears the name it gets. So
    // only the hoop's own two effects pass; with another name the ball flies, but nothing shows
    // when it arrives.
    bool isOfHoop = effect == hoop->data->effectDesc2f || effect == hoop->data->effectDesc3f;
    hoop->Throw(rig, message.SliderFloat, *target, {}, isOfHoop ? effect : "");
    rig.held->SetActive(false);
}
