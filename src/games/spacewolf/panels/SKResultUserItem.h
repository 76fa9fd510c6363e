// SKResultUserItem: somebody at the end of a game on the ship: their side, what they did, and a button that follows them.
#pragma once

#include "games/spacewolf/SKUser.h"

namespace engine {
class Button;
class Label;
} // namespace engine
class SKfollowuserdata;

class SKResultUserItem final : public Behaviour {
    DESCRIBED(SKResultUserItem)

    void SetData(const Shared<SKUser>& user, int place);  // 0: the best
    void SetFollow(const Shared<SKfollowuserdata>& data); // none: it isn't known
    void Click();

    // Neither, as long as it isn't known.
    static void ShowGender(Node& man, Node& woman, const SKUser& user,
                           const Shared<SKfollowuserdata>& data);

protected:
    void Created() override;

private:
    void OnFollowed(const std::string& userid, const int& follow);

    // From the template.
    Ref<Node> Face, xuanzhong, good, bad, nan, nv, mvp;
    Ref<engine::Label> index, _name, jishanum, renwunum, votenum;
    Ref<engine::Button> addfriend;

    Shared<SKUser> user_;
};
