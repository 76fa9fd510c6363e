// SceneHomeExtendGuideItem: a room that the home's guide offers, with its picture and what it costs. A tap chooses it:
// EventType::SceneHomeGuideExtendPoint tells.
#pragma once

class SceneHomeExtendItemData;
namespace engine {
class Picture;
}

class SceneHomeExtendGuideItem final : public Behaviour {
    DESCRIBED(SceneHomeExtendGuideItem)

    void Init(const Shared<SceneHomeExtendItemData>& offer);
    void OnSelected();

private:
    Ref<engine::Picture> icon;
    Ref<Node> state; // one child for each way to pay, in their order
    Shared<SceneHomeExtendItemData> mitemdata;
};
