#include "chat/heads/VoiceUISet.h"

#include "chat/heads/VoiceMessage.h"
#include "chat/panel/CommonChatPushList.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Frame.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/school.pb.h"
#include "server/commands/Sharing.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(VoiceUISet, Behaviour,
         FIELDS(thisGroup, messageList, messageItem, marks, nameTag, InfoType, MyName, VolumeCanvas,
                ReadYImage, quazIcon, NearQuastion, tweenFishEffect))

static const std::string& OwnId() { return MainAccountData::Instance()->userBase->user_id; }

// -- Who has one ----------------------------------------------------------------------------------------

Ref<VoiceUISet> VoiceUISet::Of(const std::string& userId) {
    const auto* plate = VoiceUIs->Get(userId);
    return plate ? *plate : nullptr;
}
void VoiceUISet::Each(const std::function<void(VoiceUISet&)>& change) {
    for (const auto& [id, plate] : Map(*VoiceUIs))
        if (plate)
            change(*plate);
}

Ref<Node> VoiceUISet::Layer() {
    return ConstantUtils::SetUIparentValue(
        brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Default), "Vocies");
}

static Ref<RoleBase> AvatarOf(const std::string& userId) {
    if (userId == OwnId())
        return PlayerController::GetInstance()->roles();
    return AiController::GetInstance()->GetAi(userId);
}

void VoiceUISet::LoadVocie(const Shared<CommonChatPushList>& person) {
    auto plate = Of(person->userid);
    if (!plate) {
        if (!AvatarOf(person->userid))
            return; // the next call makes it
        auto layer = Layer();
        layer->SetFirstSibling();
        plate = ConstantUtils::LoadResouces<VoiceUISet>("UI/Voice/3DPlayeHeadSin", layer);
        if (!plate)
            return;
        plate->uid = person->userid;
        (*VoiceUIs)[person->userid] = plate;
    }
    plate->SetVolume(person->MicStatus, person->MicVolume);
    plate->SetUserData(person->userName, person->sortLeave);
}

void VoiceUISet::DeVoiveItem(const std::string& userId) {
    if (auto plate = Of(userId))
        Destroy(&plate->ThisNode());
    VoiceUIs->erase(userId);
}
void VoiceUISet::Clear() {
    Each([](VoiceUISet& plate) { Destroy(&plate.ThisNode()); });
    VoiceUIs->clear();
}

void VoiceUISet::Created() {
    Watcher::On(MessageTypes::UpdateUserNickName, {this, &VoiceUISet::UpdateUserNickName});
    quazIcon->Get<engine::Button>()->clicked.Add({this, &VoiceUISet::OnQuestion});
    NearQuastion->Get<engine::Button>()->clicked.Add({this, &VoiceUISet::OpenMicrophone});
    ScaleTo(tweenFishEffect, {0.7f, 0.7f, 1}, 0.5f).SetLoops(-1, engine::TweenLoop::BackAndForth);
    thisGroup->SetAlpha(0);
    engine::OnStage(engine::Stage::Late, {this, &VoiceUISet::Follow}); // after the camera
}
void VoiceUISet::Destroyed() {
    engine::OffStage(engine::Stage::Late, {this, &VoiceUISet::Follow});
    Watcher::Off(MessageTypes::UpdateUserNickName, {this, &VoiceUISet::UpdateUserNickName});
}

// -- What it shows ----------------------------------------------------------------------------------------

void VoiceUISet::SetUserData(const std::string& userName, int sortLeave) {
    // A voice brings the name along, too, several times a second.
    if (std::string name = engine::PeersText(userName); name != MyName->Text())
        VoiceMessage::SetText(MyName, name);
    if (std::exchange(_sortLeave, sortLeave) == sortLeave)
        return;
    bool isOwner = sortLeave == CommonChatPushList::Owner;
    InfoType->ThisNode().SetActive(isOwner || sortLeave == CommonChatPushList::Manager ||
                                   sortLeave == CommonChatPushList::Helper);
    InfoType->SetIcon(isOwner ? "crown" : "star-on");
}

void VoiceUISet::UpdateUserNickName(const std::string& userId, const std::string& name) {
    if (userId == uid)
        VoiceMessage::SetText(MyName, engine::PeersText(name));
}

void VoiceUISet::SetVolume(bool isOpen, float volume) {
    MicStatus = isOpen;
    VolumeCanvas->ThisNode().SetActive(isOpen);
    if (isOpen)
        TweenTo(*VolumeCanvas, &engine::TimeRing::Value, &engine::TimeRing::SetValue, volume,
                0.05f);
}

void VoiceUISet::ShowMessage(const std::string& userId, const std::string& message) {
    if (auto plate = Of(userId))
        plate->Say(message);
}

void VoiceUISet::Say(const std::string& message) {
    constexpr int Most = 2;
    auto older = messageList->Children();
    for (std::size_t i = 0; i < older.size(); ++i) {
        if (older.size() - i < Most)
            older[i]->Get<VoiceMessage>()->UpFun();
        else
            DestroyNow(older[i]);
    }
    auto bubble = messageItem->CopyAs("said", messageList);
    bubble->SetActive(true);
    bubble->Get<VoiceMessage>()->ShowMessage(MyName->Text(), message, MicStatus);
}

// -- Where it is ------------------------------------------------------------------------------------------

bool VoiceUISet::FindHead() {
    if (head_ && role)
        return true;
    role = AvatarOf(uid);
    head_ = role ? role->ThisNode().FindDeep("Bip001 HeadNub") : nullptr;
    if (auto higher = head_ ? head_->Find("nameNode") : nullptr)
        head_ = higher;
    return bool(head_);
}

std::optional<Vector3> VoiceUISet::Head() {
    if (!FindHead() || !role->ThisNode().IsActive())
        return std::nullopt;
    return head_->Position() + Vector3{0, 0.1f, 0};
}

static float ScaleAt(const engine::Camera& camera, Vector3 point) {
    float far = (camera.ThisNode().Position() - point).Length(), view = camera.fieldOfView;
    return (1 - far / (far + 60)) * (1 - (view - 60) / (view + 60));
}

void VoiceUISet::Follow() {
    if (!ThisNode().IsActive())
        return;
    auto camera = CameraController::GetInstance()->GetCamera();
    auto point = Head();
    Vector3 place = camera && point ? camera->WorldToViewport(*point) : Vector3(0, 0, -1);
    bool isSeen = place.z > 0 && place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1.2f;
    thisGroup->SetAlpha(isSeen ? 1 : 0);
    if (!isSeen)
        return;
    nameTag->SetActive(messageList->ChildCount() == 0); // what they say has the name in it
    const Node& parent = *ThisNode().Parent();
    Vector3 pixel = camera->WorldToScreen(*point);
    Vector2 at = engine::Canvas::ToLocal(parent, {pixel.x, pixel.y});
    float scale = ScaleAt(*camera, *point);
    float top = parent.Rectangle().Area().Top() - 24; // near heads reach above the screen
    at.y = std::min(at.y, top - ThisNode().Rectangle().Height() * scale);
    ThisNode().SetLocalPosition({at.x, at.y, 0});
    ThisNode().SetLocalScale({scale, scale, 1});
}

// -- Out of sight -----------------------------------------------------------------------------------------

void VoiceUISet::StateTransform(bool show) { Layer()->SetActive(show); }
void VoiceUISet::HintNameText(bool show) {
    Layer()->GetOrAdd<engine::CanvasGroup>()->SetAlpha(show ? 1 : 0);
}
void VoiceUISet::PersonHintStatus(bool show) {
    Each([&](VoiceUISet& plate) {
        if (plate.uid != OwnId())
            plate.ThisNode().SetActive(show);
    });
}
void VoiceUISet::PersonHintStatus(const std::string& userId, bool show) {
    if (auto plate = Of(userId))
        plate->ThisNode().SetActive(show);
}

// -- Marks ------------------------------------------------------------------------------------------------

void VoiceUISet::ShowMark(const Ref<Node>& mark, bool show) {
    mark->SetActive(show);
    marks->SetActive(std::ranges::any_of(marks->Children(),
                                         [](const Node* one) { return one->IsSwitchedOn(); }));
}

void VoiceUISet::SetReadyImage(const std::string& userId, bool state, bool isMidwayJoin,
                               bool isGameStart) {
    auto plate = Of(userId);
    if (!plate)
        return;
    auto show = [=] { plate->ShowMark(plate->ReadYImage, state && !isGameStart); };
    if (isMidwayJoin)
        CallLater(plate, 1, {plate.Get(), show});
    else
        show();
}
void VoiceUISet::DisAnble() {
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
void VoiceUISet::FishEffect(const std::string& userId, bool show) {
    if (auto plate = Of(userId))
        plate->ShowMark(plate->tweenFishEffect, show);
}

void VoiceUISet::OpenMicrophone() {
    Protos::SchoolOpenMic request;
    request.OpenMicId = uid;
    request.MasterId = OwnId();
    Sharing::Push("schoolMic", request);
}
void VoiceUISet::OnQuestion() {
    if (!isCurrentTeache)
        return;
    OpenMicrophone();
    SetQuestionHead(uid, false, false);
}
