// MoxScene: builds a stage of a game from what was saved of it: first it loads all that the stage needs, later, when
// the game is ready for it, it builds it.
//
//   scene->LoadScene({this, &DANGameStage::OnLoaded});                    // whether all is there
//   scene->Generate(stagenode, {this, &DANGameStage::OnGenerated});
//
// Not in use yet: GetCameraPos, GetCameraRot.
#pragma once

#include "engine/math/Quaternion.h"

class BuildsData;
class CustomScenesData;
class ElementData;
class RefreshSceneSpawn;
class SceneElement;

namespace Mox_HL {

class MoxScene final : public Object {
    DESCRIBED(MoxScene)
    explicit MoxScene(const Shared<CustomScenesData>& scene);

    // What the game will place itself. The first one of an id counts.
    void SetCustomElementData(const List<Shared<ElementData>>& elements);
    void LoadScene(const Callback<bool>& done);
    void Generate(const Ref<Node>& node, const Callback<bool>& complete);
    // One more; none without its model.
    Ref<SceneElement> CreateElement(const Shared<BuildsData>& record);
    void Clear();
    const Ref<RefreshSceneSpawn>& Built() const { return spawn; } // none before Generate

    Vector3 BornPoint() const; // where people come in, once it is loaded
    Vector3 GetCameraPos() const;
    Quaternion GetCameraRot() const;
    const Shared<CustomScenesData>& Data() const { return curscenedata; }
    // Where in the document a thing stands: things may load in any order, and this is the same for everybody.
    int PlaceOf(const SceneElement& element) const;

private:
    void LoadBuild(const Callback<bool>& done);
    bool IsThere() const;
    void Build(const Ref<Node>& node, const Callback<bool>& complete);

    Shared<CustomScenesData> curscenedata;
    List<Shared<ElementData>> customElements;
    std::vector<std::string> bundles_; // the scene can't be shown without them
    bool hasFailed_ = false;
    int files_ = 0;          // still to come
    bool isCleared_ = false; // perhaps before its scene has opened
    Ref<RefreshSceneSpawn> spawn;
};

} // namespace Mox_HL
