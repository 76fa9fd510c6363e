// InviteFriendUI: people whom the user may ask into the room: those he follows, or his fans. Who is online gets an
// invitation, the others a link.
#pragma once

#include "hub/team/PlayMateList.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class UserInfoData;

class InviteFriendUI final : public PlayMateList {
    DESCRIBED(InviteFriendUI)

    // Over the row, as far as one sees.
    void ShowPrevious() { Scroll(-1); }
    void ShowNext() { Scroll(1); }

protected:
    int Count() const override { return int(dataS.size()); }
    bool IsComplete() const override { return isComplete_; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;
    void PerFrame() override;

private:
    template <class R>
    Callback<List<Shared<R>>, int> Take(const Callback<bool>& done);
    void Scroll(int direction);

    bool fans = false; // from the template
    Ref<Node> Previous, Next;
    List<Shared<UserInfoData>> dataS;
    int page = 0; // the last that came
    bool isComplete_ = false;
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
    static inline PerWorld<Map<std::string, std::string>> invited_; // by person, the room
};
