// AniMakerTool: opens and leaves the stages on which shows are made, "AniMaker", and performed again, "PTK".
// Not in use yet: HorLayoutGroup.
#pragma once

namespace AniMgrTool {

class AniMakerTool {
public:
    // The stage is there, and what stood in its way is hidden.
    static Ref<Node> EnterScene(const std::string& stage = "AniMaker");
    static void OutScene(const std::string& stage = "AniMaker");
    static void SceneActive(bool shows); // the place around the stage
    // One child beside the other.
    static void HorLayoutGroup(const Ref<Node>& strip);
};

} // namespace AniMgrTool
