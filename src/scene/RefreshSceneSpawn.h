// RefreshSceneSpawn: builds a room from its saved scene, the important things first.
#pragma once

class CustomScenesData;

class RefreshSceneSpawn final : public Behaviour {
    DESCRIBED(RefreshSceneSpawn)

    // `sceneLoadOk`: people can walk there, while the rest still comes.
    void Inti(const Shared<CustomScenesData>& data, const Callback<>& sceneLoadOk, bool iseditor,
              bool priority);
    Ref<Node> GetBornPos() const;
    void SetPlayer(const Ref<Node>& player);
    void DesBuild();
};
