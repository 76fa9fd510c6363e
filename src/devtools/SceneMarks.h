// SceneMarks: names that stand on nodes of older scenes, or are known to scripts, and do nothing.
#pragma once

class MuHomePageView final : public Behaviour {
    DESCRIBED(MuHomePageView)
};
class ImpostorTest final : public Behaviour {
    DESCRIBED(ImpostorTest)
};
class OpenImpostorLod final : public Behaviour {
    DESCRIBED(OpenImpostorLod)
    void OpenImpostorLodGroup() {}
};

class LocalSaveTool {
public:
    static void Save() {}
    static void SaveAPI() {}
};

// The way down a slide that no scene has.
class PointConfig {
public:
    static const std::array<Vector3, 59>& slidepath1();
};
