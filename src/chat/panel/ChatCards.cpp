// Cards of people, and what those who rule a room may do there: CommonChatMono's other half.
#include "chat/heads/VoiceUISet.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics.h"
#include "player/CameraController.h"
#include "player/CameraInputTouch.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "scene/document/CustomSceneInfo.h"
#include "social/cards/ImageCard2View.h"
#include "tasks/NewbieGuideController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

using engine::Pointers;
// Also stands in for the rank of somebody who isn't found in the list of people.
constexpr int Guest = CommonChatPushList::Guest;

// Null while there is no chat panel; the list lives in the panel, so it is asked for anew at each
// use and not kept.
static Ref<ChatPeople> People() {
    auto panel = CommonChatSystemController::GetInstance()->commonChatSystemView;
    return panel ? panel->people : nullptr;
}
static bool IsMe(const std::string& userId) { return userId == OwnId(); }
// While the newbie guide runs, a tap on the world neither opens a card nor closes one.
static bool IsGuided() {
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->NewGuideIsUse(GuideType::NewbieGuide);
}

// -- Opening one ------------------------------------------------------------------------------------------------

void CommonChatMono::PersonInfo(const std::string& userId) {
    auto people = People();
    if (!people || IsGuided() || IsMe(userId))
        return;
    const auto person = people->Find(userId); // null for a moment after they came
    // For somebody who isn't in the list yet, both ranks fall back to Guest, even if the user
    // rules the room; RenewCard can put the real ones in later.
    const int own = person ? people->RetRoomLevel() : Guest;
    const bool isVoiceHouse = people->ListKind() == VoiceHouseTyple::Special;
    const bool hasSeat = person && person->MicLink;
    const bool maySitElsewhere = isVoiceHouse && !hasSeat; // so that they have no avatar here
    // A person needs an avatar here to get a card, except in a voice house when they have no seat.
    // So in a voice house somebody with MicLink but no avatar yet gets none, while a listener
    // without either does.
    if (own == -1 || (!maySitElsewhere && !AiController::GetInstance()->GetAi(userId)))
        return;
    // The four acts below are given no id. They go by followUserId when they are pressed, so it
    // has to name the person on the card.
    followUserId = userId;
    SendMessage(isVoiceHouse ? GameCustomEvent::IMAGECard2_VIEW_VOICEHOUSE
                             : GameCustomEvent::ImageCard2View,
                CardOpening{.uid = userId,
                            .isGuest = own == Guest,
                            .role = own,
                            .theirRole = person ? person->sortLeave : Guest,
                            .hasSeat = hasSeat,
                            .bannedAct = {this, &CommonChatMono::BannedOperation},
                            .exileAct = {this, &CommonChatMono::ExileOperation},
                            .setAdminiAct = {this, &CommonChatMono::SetAdiiniOperation},
                            .inviteAct = {this, &CommonChatMono::InvitOperation}});
}

// This card comes without acts and with Guest on both sides, and the list of people isn't asked at
// all.
void CommonChatMono::PersonInfo_AI(const Ref<Node>&, float, const std::string& uid) {
    followUserId = uid;
    SendMessage(GameCustomEvent::ImageCard2View,
                CardOpening{.uid = uid, .role = Guest, .theirRole = Guest});
}

// -- Closing it -------------------------------------------------------------------------------------------------

bool CommonChatMono::ClickUserInfo() const {
    // The id alone isn't enough: it stays set when the card is closed by other means, so the card
    // itself is looked for too.
    return !followUserId.empty() && ImageCard2View::CardOf(followUserId);
}
void CommonChatMono::SetCloseImageCard() {
    if (ClickUserInfo())
        SendMessage(GameCustomEvent::CLOSE_OTHER_CARDVIEW);
    // Cleared after the check above, which needs the id to find the card.
    followUserId.clear();
}
void CommonChatMono::OnLeft(const std::string& userId) {
    if (userId == followUserId)
        SetCloseImageCard();
}

// -- Taps on people ---------------------------------------------------------------------------------------------

// Whether the finger went down beside all buttons, which may be gone when it goes up.
static bool IsOnWorld(const Pointers::Finger& finger) {
    return !finger.on || finger.on->Get<CameraInputTouch>();
}

// A tap is a press on the world that is lifted close to where it began. One start is kept for all
// fingers, so a later press replaces an earlier one, and a press on a button clears it. Presses
// are read before lifts, so that a tap within a single frame has its start.
void CommonChatMono::PerFrame() {
    for (const auto& fingers :
         {Pointers::Down(), Pointers::Lifted()}) // a tap may be shorter than a frame
        for (const auto& finger : fingers)
            if (finger.began)
                touchedAt_ = IsOnWorld(finger) ? std::optional(finger.position) : std::nullopt;
    // Whoever turns the camera doesn't mean the person under the finger.
    for (const auto& finger : Pointers::Lifted())
        if (auto from = std::exchange(touchedAt_, std::nullopt);
            from && (finger.position - *from).Length() < Pointers::DragDistance &&
            CameraInputTouch::IsWorldAt(finger.position) && // a page may have come under the finger
            !VoiceUISet::TakeTap(finger.position))
            Pick(finger.position);
}

// Between feet and hair, also of who sits beside the body that others bump into; so many pixels to each side at least.
static bool IsOn(const Ai& person, Vector2 pixel, const engine::Camera& camera, float least) {
    constexpr float Hair = 0.35f, Face = 0.2f; // half a head's width in the world; above its bone
    auto bone = person.animator ? person.animator->Bone(engine::HumanBone::Head) : nullptr;
    const Vector3 feet = person.ThisNode().Position();
    // Without a head bone the line from feet to head is just Face long, so the touch then has to
    // be near the feet.
    const Vector3 head = (bone ? bone->Position() : feet) + Vector3::Up * Face;
    const Vector3 from = camera.WorldToScreen(feet), to = camera.WorldToScreen(head);
    // A point with z of 0 or less isn't in front of the camera, and its place on the screen means
    // nothing.
    if (from.z <= 0 || to.z <= 0)
        return false;
    // Half a head to the camera's right gives the width in pixels, which shrinks as the person
    // gets farther away.
    const Vector3 side = camera.WorldToScreen(head + camera.ThisNode().Right() * Hair);
    const Vector2 way = Vector2(to) - Vector2(from), touched = pixel - Vector2(from);
    // The touch is projected onto the line from feet to head and held between its ends. With feet
    // at (100, 100), head at (100, 300) and a touch at (120, 200), way is (0, 200), touched is
    // (20, 100) and part is 20000 / 40000 = 0.5; 20 pixels are left to compare with the width. The
    // 1 in the divisor prevents a division by zero when feet and head fall on one pixel.
    const float part =
        std::clamp(Vector2::Dot(touched, way) / std::max(Vector2::Dot(way, way), 1.f), 0.f, 1.f);
    return (touched - way * part).Length() <= std::max(least, side.x - to.x);
}

Ref<Ai> CommonChatMono::FindAi(Vector2 pixel) const {
    constexpr float Reach = 50;
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera || !camera->IsRunning()) // rests while a board is looked at from near by, say
        return {};
    auto isShown = [&](const Ref<Ai>& person) {
        return person && person->ThisNode().IsActive() && person->Shown() > 0;
    };
    auto away = [&](const Ref<Ai>& person) {
        // Nobody counts as infinitely far, so the first person who fits beats an empty find.
        return person ? camera->WorldToScreen(person->ThisNode().Position()).z : INFINITY;
    };
    Ref<Ai> found;
    // A ray finds whose body was hit, and the loop below then looks for somebody nearer whom the
    // ray missed.
    if (auto hit = engine::Physics::CastRay(camera->ScreenToRay(pixel), Reach,
                                            engine::Layers::Mask({"AIPlayer"}))) {
        found = hit->collider->ThisNode().GetAbove<Ai>();
        if (!found)
            return {}; // a thing's button is in front of them
        // A hidden person who is hit counts as no hit, so the loop may still find somebody, with
        // the wider margin.
        if (!isShown(found))
            found = nullptr;
    }
    const float least = found ? 0 : 30; // pixels; who is hit may stand behind somebody who sits
    // The find changes as the loop goes on, so the nearest wins whatever the order. If the ray hit
    // somebody at depth 8, a person under the finger at depth 5 replaces them and one at depth 9
    // doesn't.
    for (const auto& [id, ai] : AiController::GetInstance()->All())
        if (isShown(ai) && away(ai) < away(found) && IsOn(*ai, pixel, *camera, least))
            found = ai;
    return found;
}

void CommonChatMono::Pick(Vector2 pixel) {
    auto people = People();
    if (!people || IsGuided())
        return;
    // With IsOpenCheckOther off, any tap counts as one beside everybody and closes the card.
    auto ai = IsOpenCheckOther ? FindAi(pixel) : nullptr;
    if (!ai)
        return SetCloseImageCard();
    const std::string id = ai->AiUserId;
    // A second tap on the same person leaves the open card alone; if the card has been closed
    // meanwhile, it goes on and opens it again.
    if (id == followUserId && ClickUserInfo())
        return;
    const auto kind = people->ListKind();
    // In other kinds of list the tap opens nothing, and a card that is open stays.
    if (kind == VoiceHouseTyple::Normal || kind == VoiceHouseTyple::Special)
        PersonInfo(id);
}

// -- What a ruler does ------------------------------------------------------------------------------------------

Shared<CommonChatPushList> CommonChatMono::Followed() const {
    // Looked up anew at each call, so it is null as soon as the person is no longer in the list,
    // even if followUserId still names them.
    auto people = People();
    return people ? people->Find(followUserId) : nullptr;
}

// Nothing happens if the card was closed, or shows somebody else.
void CommonChatMono::RenewCard() {
    auto person = *Instance ? (*Instance)->Followed() : nullptr;
    auto card = person ? ImageCard2View::CardOf(person->userid) : nullptr;
    // Ranks and seat are read afresh from the list; the acts aren't passed again, as they go by
    // followUserId anyway.
    if (auto people = People(); people && card)
        card->SetRights({.uid = person->userid,
                         .isGuest = !people->Rules(),
                         .role = people->RetRoomLevel(),
                         .theirRole = person->sortLeave,
                         .hasSeat = person->MicLink},
                        people->ListKind() == VoiceHouseTyple::Special); // the kind of card stays
}

void CommonChatMono::BannedOperation() {
    enum { Mute = 1, Unmute };
    auto person = Followed();
    if (!person)
        return;
    // The list is asked for again when the answer comes, since the panel may have closed by then.
    auto done = [=](int type) {
        if (auto people = People())
            people->SetMuted(person->userid, type == Mute);
    };
    // Followed has just found somebody in the list, so People can't be null here. Whoever is in
    // forbid gets Unmute, which is 2, and anybody else Mute, which is 1.
    bool isMuted = People()->customScenes->forbid.Contains(person->userid);
    CommonChatSystemProxy::Get()->SetSingleUserForbid(person, isMuted ? Unmute : Mute,
                                                      {this, done});
}

void CommonChatMono::ExileOperation() {
    auto person = Followed();
    if (!person)
        return;
    // The id is copied, because followUserId may name somebody else by the time the answer comes.
    auto done = [this, whom = person->userid] {
        if (ImageCard2View::CardOf(whom)) // another card may be open by now
            SetCloseImageCard();
        Toast("已将对方逐出房间");
    };
    CommonChatSystemProxy::Get()->SetBlackList(person, {this, done});
}

void CommonChatMono::SetAdiiniOperation() {
    auto person = Followed();
    if (!person)
        return;
    // Settled before the request and captured by value, so that the words shown afterwards fit
    // what was asked for, even if the rank in the list has changed since.
    bool isManager = person->sortLeave == CommonChatPushList::Manager;
    auto done = [=] { Toast(isManager ? "已将对方解除管理员" : "已将对方设为管理员"); };
    auto proxy = CommonChatSystemProxy::Get();
    if (isManager)
        proxy->UndoManager(person, {this, done});
    else
        proxy->SetManager(person, {this, done});
}

void CommonChatMono::InvitOperation() {
    constexpr int Wants = 2;
    auto person = Followed();
    // Somebody who isn't in the list counts as without a seat, so they are invited up and not
    // asked down.
    const bool hasSeat = person && person->MicLink;
    CommonChatSystemProxy::Get()->SetVoiceUpOrDown(followUserId, !hasSeat, Wants);
    // Shown at once, without waiting for an answer: it says that the request went out, not that
    // the seat has changed.
    Toast(hasSeat ? "已请对方下麦" : "已邀请对方上麦");
    // Comes last because it clears followUserId, which the request above still needs.
    SetCloseImageCard();
}
