// RoleInObjectSyncController: goes with a placed thing that moves, such as a boat, and carries whoever stands in it.
// They turn with it, but don't tilt.
// Not in use yet: mObjectSyncId.
#pragma once

#include "engine/physics/ContactHandler.h"

namespace engine {
class Mesh;
}

class RoleInObjectSyncController final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(RoleInObjectSyncController)
    // "" is a box. Others than that, Sphere and Cylinder have no room for anybody. `room` is a part of it, as large as
    // this shape; none: all of it.
    void InitObjectSync(const std::string& id, const Ref<Node>& follow, const std::string& shape,
                        const Ref<Node>& room = {});
    void SyncObjectSystemEnter(const Ref<Node>& avatar);
    void SyncObjectSystemExit(const Ref<Node>& avatar);
    void RoleOffObject(); // all of them
    const std::string& mObjectSyncId() const { return id_; }

    void OnTriggerStay(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void FixedStep() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    void AddVolume(const std::string& shape);
    bool IsUser(const Ref<engine::Collider>& other) const;
    bool IsUserInWater() const;

    std::string id_;
    Ref<Node> mFollow, room_, mSonCollider;
    std::vector<Ref<Node>> mRoleObj;
    Ref<engine::Mesh> round_;
    bool mIsDestory = false;
};
