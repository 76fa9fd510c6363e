// RefreshSceneDoor: on the first child of a door's model, which people walk into. They come in at the door where a
// scene has no other place for that.
// Not in use yet: GetEndPos.
#pragma once

class RefreshSceneDoor final : public Behaviour {
    DESCRIBED(RefreshSceneDoor)

    Ref<Node> GetBornPos() const { return Door().Find("bornpos"); }
    Vector3 GetEndPos() const; // behind it; the door itself where that isn't marked

private:
    const Node& Door() const { return *ThisNode().Parent(); }
};
