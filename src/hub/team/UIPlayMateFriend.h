// UIPlayMateFriend: whom a team may invite: the user's friends, and people whom the server recommends.
#pragma once

#include "ui/lists/GrowingList.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class FriendList;

class UIPlayMateFriendList final : public GrowingList {
    DESCRIBED(UIPlayMateFriendList)

protected:
    void Created() override;
    int Count() const override;
    bool IsComplete() const override;
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void OnFan(const std::string& whom);

    bool recommended = false; // from the template
};

class UIPlayMateFriendListItem final : public Behaviour {
    DESCRIBED(UIPlayMateFriendListItem)

    void SetData(const Shared<FriendList>& person, int is_online);
    void Invite();

private:
    void PerFrame() override;
    void SetInvite(bool may);

    Shared<FriendList> person_;
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Nick;
    Ref<Node> InviteBtn, Inviteing, Dot;
};
