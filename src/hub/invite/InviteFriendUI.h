// InviteFriendUI: people whom the user may ask into the room: those he follows, or his fans. Who is online gets an
// invitation, the others a link.
#pragma once

#include "social/friends/UserInfoData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class Ai;
namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class InviteFriendUI final : public GrowingList {
    DESCRIBED(InviteFriendUI)

    // Over the row, as far as one sees.
    void ShowPrevious() { Scroll(-1); }
    void ShowNext() { Scroll(1); }

protected:
    void Created() override;
    int Count() const override { return int(absent_.size()); }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;
    void PerFrame() override;

private:
    template <class R>
    Callback<List<Shared<R>>, int> Take(const Callback<bool>& done);
    void Scroll(int direction);
    void OnStands(const Ref<Ai>& ai);
    void OnLeft(const std::string& userId);
    void OnFan(const std::string& userId);
    void ShowAbsent();

    bool fans = false; // from the template
    Ref<Node> Previous, Next;
    ListPages<UserInfoData> pages_;
    List<Shared<UserInfoData>> absent_; // those of them who aren't in the room
};

class InviteFriendItem final : public Behaviour {
    DESCRIBED(InviteFriendItem)

    void SetItemData(const Shared<UserInfoData>& person);
    void Invite();

private:
    void ShowState();

    Ref<engine::Picture> m_icon_raw;
    Ref<engine::Label> m_name_text;
    Ref<engine::Button> m_click_but;
    Ref<Node> Online, Invited;
    Shared<UserInfoData> person_;
};
