/*
 * Keeps one plate per user id in VoiceUIs and places it over that user's avatar frame by frame.
 * LoadVocie makes the plate or hands it a newer record, and LateFrame then finds the head, decides
 * whether the plate may be seen, and scales it by distance. The tables ready and shownAlone are
 * kept by id outside the plates, so that what is set before a plate exists can be applied when
 * LoadVocie makes it. Name, voice ring and role are redrawn from the person's record, while the
 * marks of games are switched one by one through ShowMark.
 */
#include "chat/heads/VoiceUISet.h"

#include "avatar/body/CombineSkinMesh.h"
#include "chat/heads/VoiceMessage.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatPushList.h"
#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "core/world/Visit.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "player/CameraController.h"
#include "player/FreeView.h"
#include "player/PlayerController.h"
#include "player/others/AiController.h"
#include "player/others/AvatarOf.h"
#include "server/NetworkController.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/ScreenPart.h"
#include "util/ConstantUtils.h"

DESCRIBE(VoiceUISet, Behaviour,
         FIELDS(messageList, messageItem, marks, nameTag, InfoType, MyName, VolumeCanvas,
                ReadYImage, quazIcon, NearQuastion, tweenFishEffect))

// -- Who has one ----------------------------------------------------------------------------------------

Ref<VoiceUISet> VoiceUISet::Of(const std::string& userId) {
    const auto* plate = VoiceUIs->Get(userId);
    return plate ? *plate : nullptr;
}
void VoiceUISet::Each(const std::function<void(VoiceUISet&)>& change) {
    // Goes over a copy of the map, so that a change which adds or removes plates can't upset the
    // loop.
    for (const auto& [id, plate] : Map(*VoiceUIs))
        if (plate)
            change(*plate);
}

Ref<Node> VoiceUISet::Layer() {
    return ConstantUtils::SetUIparentValue(
        brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Default), "Vocies");
}

// Set while the plates are out of sight: whose show all the same.
static PerVisit<std::optional<std::set<std::string>>> shownAlone;
static PerVisit<Map<std::string, bool>> ready; // by their ids

void VoiceUISet::LoadVocie(const Shared<CommonChatPushList>& person) {
    auto plate = Of(person->userid);
    if (!plate) {
        if (AiController::GetInstance()->IsWaiting(person->userid) || !AvatarOf(person->userid))
            return; // the plate is made at a later call, when the avatar stands
        auto layer = Layer();
        layer->SetFirstSibling();
        plate = ConstantUtils::LoadResouces<VoiceUISet>("UI/Voice/3DPlayeHeadSin", layer);
        if (!plate)
            return;
        plate->uid = person->userid;
        // With no set, the plate starts visible. With a set, only the user's own plate and the ids
        // in it do, so an empty set hides everybody else who arrives.
        plate->ThisNode().SetActive(!*shownAlone || plate->uid == OwnId() ||
                                    (*shownAlone)->contains(plate->uid));
        (*VoiceUIs)[person->userid] = plate;
        // Maybe ready before their avatar came.
        plate->ShowMark(plate->ReadYImage, (*ready)[plate->uid]);
    }
    // Must come before ShowVolume, which reads person_. LateFrame and Say use it without a check,
    // so a plate mustn't be left without a record.
    plate->person_ = person;
    plate->ShowVolume();
    plate->NameColorChange(*person);
    plate->SetUserData(person->sortLeave);
}

void VoiceUISet::DeVoiveItem(const std::string& userId) {
    if (auto plate = Of(userId))
        Destroy(&plate->ThisNode());
    VoiceUIs->erase(userId);
}
void VoiceUISet::Clear() {
    // The nodes go before the map is emptied, as Each finds them through the map.
    Each([](VoiceUISet& plate) { Destroy(&plate.ThisNode()); });
    VoiceUIs->clear();
}

void VoiceUISet::Created() {
    quazIcon->Get<engine::Button>()->clicked.Add({this, &VoiceUISet::OnQuestion});
    NearQuastion->Get<engine::Button>()->clicked.Add({this, &VoiceUISet::OpenMicrophone});
    ScaleTo(tweenFishEffect, {0.7f, 0.7f, 1}, 0.5f).SetLoops(-1, engine::TweenLoop::BackAndForth);
    part_ = Get<ScreenPart>();
}

// -- What it shows ----------------------------------------------------------------------------------------

// A change of the voice calls this too, several times a second.
void VoiceUISet::NameColorChange(const CommonChatPushList& person) {
    const auto& own = *MainAccountData::Instance()->userBase;
    bool isOwn = uid == OwnId();
    int level = isOwn ? own.vip_level : person.vipLevel;
    int endTime = isOwn ? own.vip_etime : person.vipEtime;
    bool isValid = VipFuntion::IsValid(endTime);
    // The key of what is on show. A valid level 3 gives {name, 3, end}; once that end has passed
    // it becomes {name, -1, -1}, which differs and causes one redraw. The starting value has level
    // 0 with end -1, so the first call for somebody without VIP goes through even if the name is
    // empty.
    std::tuple now(person.userName, isValid ? level : -1, isValid ? endTime : -1);
    // Stores the new key and compares the old one with it in one step. Whatever else is to depend
    // on the record below this line must also be part of the key, or its changes won't be drawn.
    if (std::exchange(named_, now) == now)
        return;
    auto plate = nameTag->Get<engine::Picture>();
    // The plain fill and colour are set first because ChangeName is called only for a valid VIP.
    // When a VIP ends, the plate falls back to these.
    plate->SetFill("hud");
    MyName->SetColour(
        engine::Theme::Current().colours[isOwn && !isValid ? "own_name" : "on_night"]);
    if (isValid)
        VipFuntion::ChangeName(level, MyName, plate);
    // Read after ChangeName has had the label, so that the microphone takes the colour which the
    // name ends up with.
    VolumeCanvas->ThisNode().Find("Mic")->Get<engine::Icon>()->SetColour(MyName->Colour());
    const bool isDark = plate->Fill() == engine::Fill::Named("hud"); // gold is only seen on dark
    InfoType->SetColour(isDark ? engine::Theme::Current().colours["coin"] : MyName->Colour());
    VoiceMessage::SetText(MyName, engine::PeersText(person.userName));
    VipFuntion::ChangeNewName(MyName, person.userName, level, endTime);
}

void VoiceUISet::SetUserData(int sortLeave) {
    // _sortLeave starts at -1, so the first call with another value is applied and repeats of the
    // same role cost nothing.
    if (std::exchange(_sortLeave, sortLeave) == sortLeave)
        return;
    bool isOwner = sortLeave == CommonChatPushList::Owner;
    InfoType->ThisNode().SetActive(isOwner || sortLeave == CommonChatPushList::Manager ||
                                   sortLeave == CommonChatPushList::Helper);
    InfoType->SetIcon(isOwner ? "crown" : "star-on");
}

void VoiceUISet::ShowVolume() {
    VolumeCanvas->ThisNode().SetActive(person_->MicStatus);
    // The ring is moved only while the microphone is on, as it is hidden otherwise. The short
    // tween smooths the steps between two volumes.
    if (person_->MicStatus)
        TweenTo(*VolumeCanvas, &engine::TimeRing::Value, &engine::TimeRing::SetValue,
                person_->MicVolume, 0.05f);
}

void VoiceUISet::ShowMessage(const std::string& userId, const std::string& message, Colour colour) {
    AvatarOf(userId); // makes the plate of somebody who has just come
    if (auto plate = Of(userId))
        plate->Say(message, colour);
}

void VoiceUISet::Say(const std::string& message, Colour colour) {
    VoiceMessage::Add(messageItem, messageList)
        ->ShowMessage(MyName, message, person_->MicStatus, colour);
}

// -- Where it is ------------------------------------------------------------------------------------------

bool VoiceUISet::FindHead() {
    // The parts found are kept while both references hold. If either is empty, role, head and
    // wardrobe are all looked up again, so that they belong to the same avatar; without a role the
    // other two become empty as well.
    if (head_ && role)
        return true;
    role = AvatarOf(uid);
    head_ = role ? role->ThisNode().FindDeep("Bip001 HeadNub") : nullptr;
    wardrobe_ = head_ ? head_->GetAbove<VantaClient::CombineSkinMesh>() : nullptr;
    return bool(head_);
}

// A name at the height of a frog's head would seem to be that of whoever stands behind it.
static Ref<Node> TopOfDisguise(const RoleBase& role) {
    // The direct children are asked in order and the first "nameNode" wins. An empty result sends
    // Head back to the avatar's own head.
    if (role.CurShapeShift())
        for (const Node* part : role.ThisNode().Children())
            if (auto top = part->Find("nameNode"))
                return top;
    return {};
}

std::optional<Vector3> VoiceUISet::Head() {
    if (!FindHead() || !role->ThisNode().IsActive() || role->IsLeftOut())
        return std::nullopt;
    // The point is taken from the first of these that exists: the top of the disguise, the
    // "nameNode" on the head, the head itself.
    auto other = TopOfDisguise(*role);
    if (!other)
        other = head_->Find("nameNode"); // there while a pet or something else is on the head
    constexpr float Gap = 0.1f;
    const float hat =
        !other && wardrobe_ ? wardrobe_->HatHeight() * wardrobe_->ThisNode().Scale().y : 0;
    // The hat counts only if the head itself is used, and the plate stays at least Gap above its
    // base. A hat of 0.25 on a wardrobe scaled by 2 lifts it by 0.5, one of 0.03 at scale 1 by
    // 0.1, and a "nameNode" also by 0.1.
    return (other ? *other : *head_).Position() + Vector3{0, std::max(hat, Gap), 0};
}

static float ScaleAt(const engine::Camera& camera, Vector3 point) {
    // Both factors are 1 at distance 0 and a view of 60. A distance of 20 gives 0.75 and one of 60
    // gives 0.5; a view of 90 multiplies that by 0.8, one of 40 by 1.2. The result stays above 0
    // for a positive view, which LateFrame needs in order to divide by it.
    float far = (camera.ThisNode().Position() - point).Length(), view = camera.fieldOfView;
    return (1 - far / (far + 60)) * (1 - (view - 60) / (view + 60));
}

// Whether the name would stand over nobody, or on whoever is behind somebody too close to be seen. What they have
// turned into is drawn all the same.
static bool IsNothingDrawn(const RoleBase& role) {
    constexpr float Ghost = 0.2f;
    const bool isThroughTheirEyes = role.CurGetFPS() && OwnPlayer().Get() == &role;
    // A disguise cancels only gethide(). A low Shown() or looking through the user's own eyes
    // counts with a disguise too.
    return (role.gethide() && !role.CurShapeShift()) || role.Shown() < Ghost || isThroughTheirEyes;
}

// A name without its avatar would float on a wall. What somebody says shows all the same.
void VoiceUISet::LateFrame() {
    // This may hold frame after frame once the stored end isn't valid. The comparison in
    // NameColorChange then ends the call early.
    if (!VipFuntion::IsValid(std::get<2>(named_)))
        NameColorChange(*person_); // their VIP time is over
    const bool speaks = messageList->ChildCount() > 0;
    nameTag->SetActive(!speaks); // what is said has the name in it
    const bool isOnlyNamed = !speaks && !marks->IsSwitchedOn();
    part_->rank = isOnlyNamed ? ScreenRank::Name : ScreenRank::Speech;
    auto camera = CameraController::GetInstance()->GetCamera();
    auto point = camera ? Head() : std::nullopt;
    // Only a bare name is given up here; speech and marks keep their point. role can be used
    // without a check because Head gives a point only after FindHead has succeeded.
    if (point && isOnlyNamed && (IsNothingDrawn(*role) || IsBehindAWall(*point)))
        point.reset();
    // Takes the head itself and not the point, which may lie well above the face.
    if (point && role->Shown() == 1 && uid != OwnId())
        ScreenPart::SpareFace(head_->Position());
    // Called with an empty point too, so that the part learns there is nothing to stand over. The
    // return has to stay below it.
    part_->Over(point);
    if (!point)
        return;
    const float scale = ScaleAt(*camera, *point);
    ThisNode().SetLocalScale({scale, scale, 1});
    // Makes up for the scale just set: an Aside() of 30 at scale 0.5 is passed on as 60.
    VoiceMessage::SetAside(messageList, part_->Aside() / scale);
}

bool VoiceUISet::IsBehindAWall(Vector3 head) {
    constexpr double Pause = 0.25;
    constexpr float Leaning = 0.5f;   // metres: people stand close to walls
    constexpr float Touching = 0.05f; // metres: the camera rests against them
    if (uid == OwnId())
        return false;
    // Each plate looks for walls at most four times a second and repeats its last answer in
    // between, so a name may follow a wall up to 0.25 s late. looksAgain_ starts at 0, so the
    // first call looks at once.
    if (const double now = Clock::SinceStart(); now >= looksAgain_) {
        looksAgain_ = now + Pause;
        const Vector3 eye = CameraController::GetInstance()->GetCamera()->ThisNode().Position();
        const Vector3 way = (eye - head).Normalised();
        // way points from the head to the eye, so both ends are drawn inwards. With the eye 4 m
        // from the head, the 3.45 m between them are tested.
        isBehindAWall_ = DistanceToWall(eye - way * Touching, head + way * Leaning).has_value();
    }
    return isBehindAWall_;
}

// -- Out of sight -----------------------------------------------------------------------------------------

void VoiceUISet::StateTransform(bool show) { Layer()->SetActive(show); }
// Changes the alpha and leaves the nodes switched on, unlike StateTransform. TakeTap asks for an
// alpha above 0, so hands that can't be seen take no taps.
void VoiceUISet::ShowNames(bool show) {
    Layer()->GetOrAdd<engine::CanvasGroup>()->SetAlpha(show ? 1 : 0);
}
void VoiceUISet::HintNameText(bool show) {
    // A set isShowNick keeps the names hidden here, even if show is true.
    ShowNames(show && !CommonChatMono::roomSystemSetting->isShowNick);
}
void VoiceUISet::PersonHintStatus(bool show) {
    // Hiding starts with an empty set each time, so exceptions from an earlier hiding are dropped.
    // The set serves plates made later, the loop below those that exist.
    shownAlone->reset();
    if (!show)
        shownAlone->emplace(); // also of avatars that come later
    Each([&](VoiceUISet& plate) {
        if (plate.uid != OwnId())
            plate.ThisNode().SetActive(show);
    });
}
void VoiceUISet::PersonHintStatus(const std::string& userId, bool show) {
    // Remembers the exception for a plate that LoadVocie has yet to make. Without a set there is
    // nothing to remember, as new plates are visible anyway.
    if (show && *shownAlone)
        (*shownAlone)->insert(userId);
    if (auto plate = Of(userId))
        plate->ThisNode().SetActive(show);
}

// -- Marks ------------------------------------------------------------------------------------------------

void VoiceUISet::ShowMark(const Ref<Node>& mark, bool show) {
    mark->SetActive(show);
    // The parent is on while at least one mark is. LateFrame reads it to tell a bare name from a
    // plate with marks, so a mark switched elsewhere would leave that answer stale.
    marks->SetActive(std::ranges::any_of(marks->Children(),
                                         [](const Node* one) { return one->IsSwitchedOn(); }));
}

void VoiceUISet::SetReadyImage(const std::string& userId, bool state, bool isMidwayJoin,
                               bool isGameStart) {
    (*ready)[userId] = state && !isGameStart;
    // The id is copied, as this may run after the caller's string is gone. The state is read only
    // then: if DisAnble comes in between, the mark stays off.
    auto show = [=] { // shows what holds by then
        if (auto plate = Of(userId))
            plate->ShowMark(plate->ReadYImage, (*ready)[userId]);
    };
    if (isMidwayJoin) // their avatar is still to come
        CallLater(Layer(), 1, Callback<>(show));
    else
        show();
}
void VoiceUISet::DisAnble() {
    // The table is emptied as well as the marks, or plates made later would come up as ready.
    ready->clear();
    Each([](VoiceUISet& plate) { plate.ShowMark(plate.ReadYImage, false); });
}
void VoiceUISet::SetQuestionHead(const std::string& userId, bool show, bool isTeacher) {
    if (auto plate = Of(userId)) {
        plate->ShowMark(plate->quazIcon, show);
        plate->isCurrentTeache = isTeacher;
    }
}
void VoiceUISet::SetNearQuastion(const std::string& userId, bool show) {
    if (auto plate = Of(userId))
        plate->ShowMark(plate->NearQuastion, show);
}
void VoiceUISet::CloseAllQuestionHead() {
    Each([](VoiceUISet& plate) { plate.ShowMark(plate.quazIcon, false); });
}
void VoiceUISet::CloseAllNearQuastion() {
    Each([](VoiceUISet& plate) { plate.ShowMark(plate.NearQuastion, false); });
}
void VoiceUISet::FishEffect(const std::string& userId, bool show, const char* icon) {
    auto plate = Of(userId);
    if (!plate)
        return;
    plate->tweenFishEffect->Get<engine::Icon>()->SetIcon(icon);
    plate->ShowMark(plate->tweenFishEffect, show);
}

bool VoiceUISet::TakeTap(Vector2 pixel) {
    // One tap clicks one button at most. Nodes that aren't part of a visible plate's button are
    // passed over, so something lying in front doesn't end the search.
    for (const auto& node : engine::Pointers::AllAt(pixel))
        if (auto hand = node->GetAbove<engine::Button>();
            hand && node->GetAbove<VoiceUISet>() && engine::CanvasGroup::At(*node).alpha > 0) {
            hand->Click();
            return true;
        }
    return false;
}
void VoiceUISet::OpenMicrophone() { NetworkController::GetInstance()->CStudentOpenMic(uid); }
void VoiceUISet::OnQuestion() {
    if (!isCurrentTeache)
        return;
    OpenMicrophone();
    // The default isTeacher also sets isCurrentTeache back to false, so another tap does nothing
    // until the hand is raised again for the teacher.
    SetQuestionHead(uid, false);
}
