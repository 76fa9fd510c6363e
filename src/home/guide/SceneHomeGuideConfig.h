// SceneHomeGuideConfig: the points at which the guide adds something to a home, by scene. The designers' table has them.
#pragma once

namespace Mox_SceneHome {

class SceneHomeGuideData final : public Record {
    DESCRIBED(SceneHomeGuideData)
    Text id, guide_id, guide_type, guide_id_pre, guide_id_next;
    Text scene_id, pos_node; // where
    Text guide_status, handle_type, dialog_pre, dialog_after;
};

class SceneHomeGuideConfig {
public:
    using Points = List<Shared<SceneHomeGuideData>>;

    static void Init(const Json& configs); // all tables; later ones take the place of earlier ones

    static inline PerWorld<Points> guidedatas;
    static inline PerWorld<Map<std::string, Points>> guidedic; // by their scenes
};

} // namespace Mox_SceneHome
