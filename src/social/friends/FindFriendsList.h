// FindFriendsList: the user's friends, of whom one may be chosen; see FindFriendsController.
#pragma once

#include "proto/records/MasterData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

class FindFriendsList final : public GrowingList {
    DESCRIBED(FindFriendsList)

    void Search(const std::string& name); // "" for all
    void Choose(const std::string& userId);
    Shared<MasterData> Chosen() const; // null until the friend's row has come

    Listeners<> changed; // another one is chosen, or nobody

protected:
    int Count() const override { return int(pages_.rows.size()); }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    Ref<engine::Label> Why; // nobody shows
    std::string search_, chosenId_;
    Shared<MasterData> chosen_;
    ListPages<MasterData> pages_;
};

class FindFriendsItem final : public Behaviour {
    DESCRIBED(FindFriendsItem)

    void SetItemData(const Shared<MasterData>& person, bool isChosen);
    void OnToggled(bool isOn);

private:
    Ref<engine::Toggle> toggle;
    Shared<MasterData> masterData;
};
