/*
 * Shows a menu beside a team member, through which their profile is opened, they are removed, or
 * the lead is handed to them. ShowPop stores the member and places the menu; FollowMember places
 * it again or closes it when the team changes. The actions and SetPos read mData unchecked, so
 * ShowPop has to come first. The lead may change while the menu is open, so IsMaster is asked at
 * the tap.
 */
#include "hub/team/UIPlayMateIcon.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Rectangle.h"
#include "hub/team/PlayMateIconController.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopPublic.h"
#include "hub/team/PlayMateType.h"
#include "hub/team/UIPlayMate.h"
#include "social/cards/ImageCard2View.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UIPlayMateIcon, Behaviour, FIELDS(Pop), METHODS(Close, Profile, Remove, Transfer))

void UIPlayMateIcon::Created() {
    Watcher::On(PlayMateType::PM_UpdateTeamData_User, {this, &UIPlayMateIcon::FollowMember});
}

void UIPlayMateIcon::FollowMember() {
    // The team may change before ShowPop has given a member.
    if (!mData)
        return;
    if (PlayMateManager::GetInstance()->GetUserIndex(mData->mUserId) < 0)
        return Close();
    for (const auto& place : Node::FindBehaviours<UIPlayMate_Center_FriendItem>())
        if (place->IsOf(mData->mUserId)) {
            // Places are matched by user id, since a member gets another one when somebody before
            // them leaves.
            mData->mrect = &place->ThisNode();
            SetPos();
        }
}

void UIPlayMateIcon::ShowPop(const Shared<PlayMateIconData>& member) {
    mData = member;
    SetPos();
}

// Beside the head, where there is more room, and within the page.
void UIPlayMateIcon::SetPos() {
    auto page = ThisNode().Rectangle().Area();
    // Measured in this page's coordinates, so that it can be compared with the page's area.
    auto slot = mData->mrect->Rectangle().AreaIn(ThisNode());
    auto& menu = Pop->Rectangle();
    engine::RebuildLayout(*Pop); // its size may not be known yet
    constexpr float gap = 24;
    // With a page from -500 to 500 and a menu 200 wide, a place from -300 to -200 gives x = -200 +
    // 24 = -176, and one from 200 to 300 gives 200 - 24 - 200 = -24.
    float x = slot.Centre().x < page.Centre().x ? slot.Right() + gap : slot.x - gap - menu.Width();
    // For a page from -300 to 300 and a menu 200 high, y stays within -276 and 76: a place centred
    // at 250 asks for 150 and gets 76. std::clamp needs its bounds in order, so the menu must be
    // at least 48 lower than the page.
    float y = std::clamp(slot.Centre().y - menu.Height() / 2, page.y + gap,
                         page.Top() - gap - menu.Height());
    // Anchored at the lower left corner, the position counts from there, hence page.x and page.y
    // come off: -176 becomes 324.
    menu.SetAnchors({0, 0}, {0, 0});
    menu.SetPivot({0, 0});
    menu.SetAnchoredPosition({x - page.x, y - page.y});
}

void UIPlayMateIcon::Close() { SendMessage(GameCustomEvent::CLOSE_PlayMateIcon_VIEW); }

void UIPlayMateIcon::Profile() {
    constexpr int Guest = 4;
    // Copied along with the name, since the chat may be opened after this menu has closed.
    const std::string id = mData->mUserId;
    Callback<> chat = [id, name = std::string(mData->mUserName)] {
        ChatController::Open(id, ChatDataModel::FromStrangers, name);
    };
    SendMessage(GameCustomEvent::ImageCard2View, CardOpening{.uid = id,
                                                             .isGuest = false,
                                                             .role = Guest,
                                                             .theirRole = Guest,
                                                             .chatAct = chat,
                                                             .isShort = true});
    Close();
}

bool UIPlayMateIcon::IsMaster() const {
    const bool isMaster = PlayMateManager::GetInstance()->GetIsMaster();
    if (!isMaster)
        Toast("You are not the homeowner!", 3);
    return isMaster;
}

void UIPlayMateIcon::Remove() {
    if (!IsMaster())
        return;
    // Holds its own id, so that the answer removes the member who was asked about, even if mData
    // has changed since.
    Callback<> remove = [id = std::string(mData->mUserId)] {
        PlayMateManager::GetInstance()->TeamLeaveRequest(id);
    };
    auto question = Translated("Are you sure to kick {0} away?", {mData->mUserName});
    PlayMatePopPublic::Show(question, "CONFIRM", "CANCEL",
                            PlayMateManager::GetInstance()->WhileInThisTeam(remove));
    Close();
}

void UIPlayMateIcon::Transfer() {
    if (!IsMaster())
        return;
    PlayMateManager::GetInstance()->TeamTransferMasterRequest(mData->mUserId);
    Close();
}
