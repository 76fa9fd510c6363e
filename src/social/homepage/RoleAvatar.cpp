/*
 * Fills a head widget either from the signed-in user's account or from a given record. ISSELF ties
 * it together: an avatar of oneself follows update events and ignores taps, while one of somebody
 * else ignores the events and may open a home page. FirstRun subscribes and fills the former,
 * InitData fills the latter, and both end in UpdateInfo. The GetUrl functions stand apart and look
 * up frame pictures by VIP level.
 */
#include "social/homepage/RoleAvatar.h"

#include "commerce/vip/VipFuntion.h"
#include "commerce/vip/VipUnitConstant.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "proto/records/MasterData.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/VipFrame.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(RoleAvatar, Behaviour, FIELDS(_name, _vip, _icon, ISSELF, CanClick), METHODS(Click))

PerWorld<Map<int, std::string>> RoleAvatar::vipleveliconurl;

// Defined here because the header only declares Label and Picture, which are complete types in
// this file.
RoleAvatar::RoleAvatar() = default;
RoleAvatar::~RoleAvatar() = default;

void RoleAvatar::FirstRun() {
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &RoleAvatar::OnUserChanged});
    VipUnitConstant::VIPHEADICONAddShader(_vip);
    if (ISSELF)
        UpdateInfo(true, nullptr);
}

void RoleAvatar::InitData(const Shared<MasterData>& masterData, const Callback<>& back) {
    // Stored for Click, which hands it to the page it opens.
    tojumpotherbackFuc = back;
    UpdateInfo(false, masterData);
}

// Other users stay who they are.
void RoleAvatar::OnUserChanged(const bool& isself, const Shared<MasterData>& masterData) {
    if (ISSELF)
        UpdateInfo(isself, masterData);
}

void RoleAvatar::UpdateInfo(bool isself, const Shared<MasterData>& masterData) {
    ISSELF = isself;
    // Generic, since the account's record and MasterData are different types that share these
    // field names.
    auto show = [this](const auto& user) {
        userid = user.user_id;
        if (_name)
            _name->SetText(engine::PeersText(user.nickname));
        ShowFrame(user.vip_level, user.vip_etime);
        if (_icon)
            PictureLoader::ShowHead(_icon, user.avatar, user.user_id);
    };
    // The account wins for oneself, and the given record is the fallback. With neither, just the
    // frame is reset to level 0; name, picture and userid stay as they were.
    auto account = MainAccountData::Instance();
    if (isself && account && account->userBase)
        show(*account->userBase);
    else if (masterData)
        show(*masterData);
    else
        ShowFrame(0, 0);
}

void RoleAvatar::ShowFrame(int level, int endTime) {
    if (_vip)
        VipFrame::Show(_vip, level, endTime);
}

void RoleAvatar::Click() {
    // userid is empty until a user has been shown, so an unfilled avatar leads nowhere.
    if (CanClick && !ISSELF && !userid.empty())
        FriendsHomePageController::GetInstance()->OpenPageUI(userid, tojumpotherbackFuc, false);
}

std::string RoleAvatar::GetUrl(int lv) {
    // Built on first use and kept. The key is the row's VIP level, not its id; of two rows with
    // the same level the later one read wins.
    if (vipleveliconurl->empty())
        for (const auto& [id, row] : CfgManager::Instance().dic_CFG_vantor_VIPLevel)
            (*vipleveliconurl)[engine::ToInt(row->vip_level)] = row->vip_avatar_frame;
    const std::string* address = vipleveliconurl->Get(lv);
    // A level without a row gives "".
    return address ? *address : "";
}

std::string RoleAvatar::GetUrl(int lv, int endTime) {
    // An end time of 0 means that none was told, not that it has run out: GetUrl(3, 0) gives the
    // same as GetUrl(3), while a time that is over gives "".
    const bool isTold = endTime != 0;
    return isTold && !VipFuntion::IsValid(endTime) ? "" : GetUrl(lv);
}
