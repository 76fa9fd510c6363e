// Carriers: the things of a kind that take people along, such as boats or buses, by their ids, and which of the others
// are in them.
#pragma once

class RoleInObjectSyncController;

class Carriers {
public:
    void Add(const std::string& id, const Ref<RoleInObjectSyncController>& carrier);
    // A part of a vehicle; the room in it is the box of its trigger. False when it has none.
    bool AddPart(const std::string& id, const Ref<Node>& part);
    void Clear(); // all get off

    bool Knows(const std::string& id) const;
    bool Carries(const Ref<Node>& avatar) const { return riders_.contains(avatar); }
    // Somebody else gets in. False when there is no such thing, or they are in it already.
    bool Enter(const Ref<Node>& avatar, const std::string& id);
    void Exit(const Ref<Node>& avatar);

private:
    std::vector<Ref<RoleInObjectSyncController>> all_;
    Map<std::string, Ref<RoleInObjectSyncController>> byId_;
    Map<Ref<Node>, std::string> riders_; // what the others are in
};
