/*
 * Keeps one friend on the plaza: the template of their state, played by its timeline, and the
 * avatar that takes the role in it. Show hands over the person and label, and ShowState names the
 * package, which is only remembered until a load has begun. LoadModel starts that load once per
 * item and builds the state at once, without the avatar. When the avatar arrives, TakeAvatar keeps
 * it and has Play build the state again, this time with the avatar bound.
 */
#include "social/plaza/PersonUserInfoItem.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/SaveData.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Timeline.h"
#include "engine/templates/Template.h"
#include "social/plaza/AddPersonLayout.h"
#include "social/plaza/PlazaRecords.h"
#include "social/plaza/ZLDynamicController.h"
#include "social/plaza/ZLDynamicView.h"

DESCRIBE(PersonUserInfoItem, Behaviour)

using VantaClient::CustomRoleController, VantaClient::CustomRoleCreater;

void PersonUserInfoItem::Show(const Shared<FruendList>& person, const Ref<AddPersonLayout>& label) {
    person_ = person;
    label_ = label;
    label_->SetData(person);
}

void PersonUserInfoItem::Destroyed() {
    // isLoad stays true after the avatar has come, so the sign is cleared for finished loads too.
    if (isLoad)
        CustomManager::Instance()->ClearLoadingPlayer(sign_);
    // The label hangs below another node and would outlive this one.
    if (label_)
        Destroy(&label_->ThisNode());
}

void PersonUserInfoItem::ClickImageCard() {
    if (auto plaza = ZLDynamicController::GetInstance()->zLDynamicView)
        plaza->ShowCard(this);
}

// -- Their model ---------------------------------------------------------------------------------------------------

bool PersonUserInfoItem::LoadModel(bool isActive, const Ref<PersonUserInfoItem>& infos) {
    // The exchange stands last, so an inactive call or an item without a person doesn't use up the
    // one load.
    if (!isActive || !infos->person_ || std::exchange(infos->isLoad, true))
        return false;
    infos->Load();
    return true;
}

// Each load has a sign of its own: when the list comes anew, the same person stands here twice until the frame ends.
void PersonUserInfoItem::Load() {
    static PerWorld<int> loads;
    sign_ = "plaza " + ToText(++*loads);
    const std::string wear = person_->mould ? std::string(person_->mould->mould_wear) : "";
    auto look = CustomRoleCreater::Read(wear);
    CustomManager::Instance()->CreatePlayer(sign_, look ? look->gender : int(Gender::Woman),
                                            {this, &PersonUserInfoItem::TakeAvatar}, wear);
    Play();
}

void PersonUserInfoItem::TakeAvatar(const Ref<Node>& avatar) {
    auto role = avatar ? avatar->GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
    // With no role the state plays on without them, and LoadModel won't ask again.
    if (!role)
        return;
    avatar_ = avatar;
    head_ = role->GetBonePos("Bip001 HeadNub");
    role->Get<engine::Animator>()->SetEnabled(false); // the state's timeline moves them
    if (auto look = role->Get<RoleHeadLookAt>())
        look->SetEnabled(false);
    Play();
}

void PersonUserInfoItem::ShowState(const std::string& package) {
    package_ = package;
    if (isLoad)
        Play();
}

void PersonUserInfoItem::Play() {
    // Since the last Play the avatar hangs below the old state, and would be destroyed with it if
    // it stayed there.
    if (avatar_)
        avatar_->SetParent(&ThisNode());
    if (state_)
        Destroy(state_);
    state_ = engine::BuildTemplate("States/" + package_, &ThisNode());
    auto timeline = state_ ? state_->Get<engine::Timeline>() : nullptr;
    if (!timeline)
        return;
    if (avatar_) {
        avatar_->SetParent(state_, Keep::LocalPlace);
        avatar_->SetLocalPosition({});
        avatar_->SetLocalAngles({});
        // The avatar may be switched off, behind somebody else's card.
        timeline->Bind("role",
                       &avatar_->GetBelow<CustomRoleController>(Inactive::Include)->ThisNode());
    }
    timeline->Play();
}

void PersonUserInfoItem::Disabled() {
    if (label_)
        label_->ThisNode().SetActive(false);
}
void PersonUserInfoItem::LateFrame() {
    if (label_)
        label_->Follow(head_);
}
