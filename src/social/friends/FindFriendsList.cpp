/*
 * Loads the user's friends page by page, filtered by a name if there is one, and remembers which
 * of them is chosen. Choose sets the choice and fires changed, whether it was called from outside,
 * by a row's toggle or when a new page brings the awaited friend. Rows hold no choice of their own
 * but are drawn from chosenId_.
 */
#include "social/friends/FindFriendsList.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "social/homepage/RoleAvatar.h"

DESCRIBE(FindFriendsList, GrowingList, FIELDS(Why), METHODS(Search))
DESCRIBE(FindFriendsItem, Behaviour, FIELDS(toggle), METHODS(OnToggled))

void FindFriendsList::Search(const std::string& name) {
    // Stores the new name and compares the old one, so ending the input unchanged doesn't load the
    // list again.
    if (std::exchange(search_, name) == name)
        return;
    ShowTranslated(Why, name.empty() ? "暂无好友" : "没有找到这位好友");
    // Drops the rows but not chosen_, so a choice outlasts a search that doesn't list that friend.
    pages_ = {};
    Restart();
}

void FindFriendsList::Ask(const Callback<bool>& done) {
    constexpr int pageSize = 30;
    SharedCall::Form form{{"page", pages_.page + 1}, {"pageSize", pageSize}};
    if (!search_.empty())
        form["nickname"] = search_;
    auto take = [=, this](const Json& reply) {
        const Json& friends = reply["friend"];
        pages_.Add(SharedCall::Rows<MasterData>(friends["list"]), friends["total"].AsInt(),
                   &MasterData::user_id);
        // Somebody may be chosen before their row has come. If "42" was chosen and stands on page
        // 3, the record is found and changed fires when that page arrives; after that chosen_ is
        // set and the test fails.
        for (const auto& person : pages_.rows)
            if (!chosen_ && !chosenId_.empty() && person->user_id == chosenId_)
                Choose(chosenId_);
        done(true);
    };
    SharedCall::Ask(
        PROTOCOLS::circle_friendListNew, form, IfWanted(take), [=](const Json&) { done(false); },
        Asking::Quiet);
}

void FindFriendsList::Choose(const std::string& userId) {
    chosenId_ = userId;
    chosen_ = nullptr;
    for (const auto& person : pages_.rows)
        if (person->user_id == userId)
            chosen_ = person;
    Refresh();
    changed();
}
Shared<MasterData> FindFriendsList::Chosen() const { return chosen_; }

void FindFriendsList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const auto& person = pages_.rows[std::size_t(index)];
    row->Get<FindFriendsItem>()->SetItemData(person, person->user_id == chosenId_);
}

// -- One of them ---------------------------------------------------------------------------------------------------

void FindFriendsItem::SetItemData(const Shared<MasterData>& person, bool isChosen) {
    masterData = person;
    Get<RoleAvatar>()->InitData(person, {});
    // Set silently, so that drawing a row doesn't count as a tap and choose again.
    toggle->SetOnSilently(isChosen);
}

void FindFriendsItem::OnToggled(bool isOn) {
    // Switching off chooses nobody. Choose redraws the list, which also switches off the row
    // chosen before.
    if (masterData)
        ThisNode().GetAbove<FindFriendsList>()->Choose(isOn ? std::string(masterData->user_id)
                                                            : "");
}
