// AIPreLoad: builds the avatar of somebody in the room from what they told the room of their look.
#pragma once

namespace Protos {
struct RoomUserInfo;
struct UserMould;
} // namespace Protos

class AIPreLoad final : public Record {
    DESCRIBED(AIPreLoad)
    using Loaded = Callback<Ref<Node>, Shared<AIPreLoad>>;

    // The callback gets a node named after the user, with a character controller and the avatar.
    void Load(const Shared<Protos::RoomUserInfo>& roomUserInfo, const Loaded& action);
    void ClearLoad(); // nobody is called any more
    // None: they told nothing of it.
    static std::optional<Protos::UserMould> LookOf(const Protos::RoomUserInfo& user);
    static int GenderOf(const Protos::UserMould& look); // of its body

    Shared<Protos::RoomUserInfo> roomUserInfo;

private:
    Ref<Node> MakeRoot() const;
};
