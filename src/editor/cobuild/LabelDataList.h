// LabelDataList: the mark of a part that people may paint: it hangs over the part, tells what the part wears, and a tap
// on it chooses the part.
#pragma once

#include "ui/widgets/AddGroupBase.h"

class SceneElement;
class SpecaMeshData;
namespace engine {
class MeshRenderer;
}

class LabelDataList final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(LabelDataList)

    enum State { Unchanged, Owned, ToBuy };

    // None when the thing is gone.
    static Ref<LabelDataList> InitLabel(const Shared<SpecaMeshData>& part, int index,
                                        const Ref<SceneElement>& element);
    static void KeepOff(float right, float top); // what covers these edges
    static void DeGame();                        // all marks

    void Tap();
    State isLabel() const { return isLabel_; }
    void SetIsLabel(State state);

    Shared<SpecaMeshData> specaMeshData;
    Ref<SceneElement> sceneElement;
    Ref<engine::MeshRenderer> MeshRender; // none: the model lacks this part
    int index = 0;                        // of the part, from 0

protected:
    void FixedStep() override;

private:
    void Show(const Shared<SpecaMeshData>& part, int number, const Ref<SceneElement>& element);

    List<Ref<Node>> icons; // one for each state
    Vector3 place_;        // in the world
    State isLabel_ = Unchanged;
};
