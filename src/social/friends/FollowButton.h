// FollowButton: follows somebody or lets them go, and says how the two follow each other, wherever that changed:
//
//   /Follow: {follow-button: }                                      in a row's template
//   Follow->Show(person->user_id, person->follow, MakingFriendProxy::FansList);
#pragma once

namespace engine {
class Button;
class Label;
} // namespace engine

class FollowButton final : public Behaviour {
    DESCRIBED(FollowButton)

    void Show(const std::string& userId, int follow, int source = 0);
    int Follow() const { return follow_; }
    void OnTap();

    static std::string TextOf(int follow); // "" for what isn't 0 to 3

protected:
    void Created() override;

private:
    void Refresh();
    void OnFollowed(const std::string& whom, const int& follow);
    void OnFan(const std::string& whom);
    void OnAnswer(const std::string& whom);

    Ref<engine::Button> NotYet, Followed;
    std::string userId_;
    int follow_ = -1, source_ = 0;
    bool isAsking_ = false;
};
