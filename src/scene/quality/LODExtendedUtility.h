// LODExtendedUtility: which of its shapes a thing with levels of detail shows, and to which a part of it belongs.
#pragma once

namespace engine {
class Camera;
class DetailLevels;
} // namespace engine

class LODExtendedUtility {
public:
    using Group = Ref<engine::DetailLevels>;

    // The levels to which what `go` draws belongs: none, and -1, when the nearest ones above don't have it.
    static Group GetParentLODGroupComponent(const Ref<Node>& go);
    static Ref<Node> GetParentLODGroupObject(const Ref<Node>& go);
    static int GetLODid(const Ref<Node>& go);

    // Without a camera, the one that people look through.
    static int GetVisibleLOD(const Group& group, const Ref<engine::Camera>& camera = {});
    static float GetRelativeHeight(const Group& group,
                                   const Ref<engine::Camera>& camera); // 1: as high as the picture
    static int GetMaxLOD(const Group& group);
};
