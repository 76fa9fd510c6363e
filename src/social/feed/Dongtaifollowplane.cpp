/*
 * Shows suggested people as rows with ticks, and follows those still ticked with one request.
 * SetDate copies a template row for each person, a tap flips the tick, and FinishClick reads the
 * rows. A tick is kept only in the switches of two nodes. Rows are destroyed when the list is
 * refilled or closed, so whatever is needed from them must be read before that.
 */
#include "social/feed/Dongtaifollowplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomePageData.h"
#include "social/feed/DongTaiNewController.h"
#include "social/posts/DongTaiController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(Dongtaifollowuseritem, Behaviour, FIELDS(icon, goufalse, goutrue, name, people),
         METHODS(Click))
DESCRIBE(Dongtaifollowplane, Behaviour, FIELDS(grid, useritem), METHODS(Close, FinishClick))

void Dongtaifollowuseritem::InitData(const Shared<UserRecommendList>& user) {
    userid = user->user_id;
    PictureLoader::ShowHead(icon, user->avatar, userid);
    name->SetText(engine::PeersText(user->nickname));
    people->ThisNode().SetActive(user->follow_count > 0);
    ShowTranslated(people, "{0}个粉丝", {ConstantUtils::SetLargeNumber(user->follow_count)});
    goutrue->SetActive(true);
    goufalse->SetActive(false);
}

void Dongtaifollowuseritem::Click() {
    // Takes the old state of goutrue, so it has to come first; in the other order both nodes would
    // end up on, or both off.
    goufalse->SetActive(goutrue->IsSwitchedOn());
    goutrue->SetActive(!goutrue->IsSwitchedOn());
}

std::string Dongtaifollowuseritem::GetFollowId() const {
    return goutrue->IsSwitchedOn() ? userid : std::string();
}

void Dongtaifollowplane::SetDate(const List<Shared<UserRecommendList>>& users) {
    ClearItem();
    SetActive(true);
    grid->GetAbove<engine::ScrollView>()->SetOffset({});
    // Emptied as it is taken, so the choice remembered from a refused request counts for one
    // filling only.
    const auto leftOut = std::exchange(leftOut_, {});
    for (const auto& user : users) {
        auto item = useritem->Copy(grid);
        item->SetActive(true);
        dongtaifollowuseritems.push_back(item->Get<Dongtaifollowuseritem>());
        dongtaifollowuseritems.back()->InitData(user);
        // InitData has just ticked the row, so one Click takes the tick away.
        if (leftOut.contains(user->user_id))
            dongtaifollowuseritems.back()->Click();
    }
}

void Dongtaifollowplane::SetActive(bool isshow) {
    if (isshow == ThisNode().IsSwitchedOn())
        return;
    if (!isshow)
        ClearItem();
    ThisNode().SetActive(isshow);
}

void Dongtaifollowplane::ClearItem() {
    // The list is emptied before the nodes go, so it keeps no references to destroyed rows.
    for (const auto& item : std::exchange(dongtaifollowuseritems, {}))
        Destroy(Ref<Node>(&item->ThisNode()));
}

void Dongtaifollowplane::FinishClick() {
    std::string ids;
    std::set<std::string> others;
    // Rows 11, 12 and 13 with 12 unticked give the ids "11,13" and the others {12}.
    for (const auto& item : dongtaifollowuseritems)
        if (std::string id = item->GetFollowId(); !id.empty())
            ids += (ids.empty() ? "" : ",") + id;
        else
            others.insert(item->UserId());
    if (ids.empty())
        return UniversalHnit::Show(3, "Please select follow friends");
    // Destroys the rows, which is why ids and others were gathered first. The callback holds its
    // own copy of others, as it can run after this method has ended.
    SetActive(false);
    DongTaiController::GetInstance()->AllFollowFriend(ids,
                                                      {this, [=, this] { leftOut_ = others; }});
}
