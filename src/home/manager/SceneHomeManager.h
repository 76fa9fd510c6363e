// SceneHomeManager: the user's own home while it is open: its floors, how it is looked at and furnished.
//
//   SceneHomeManager::InitManagerEntity();
//   SceneHomeManager::Instance()->CreateScene(document, sceneId);
#pragma once

class CustomScenesData;

class SceneHomeManager final : public Object {
    DESCRIBED(SceneHomeManager)

    static Ref<SceneHomeManager> Instance() { return instance; }
    static void InitManagerEntity(); // makes it when there is none

    // Closes the hub's pages and builds the home.
    void CreateScene(const Shared<CustomScenesData>& scene, const std::string& sceneId);
    void SetCloseBack(const Callback<>& closed);
    Shared<CustomScenesData> sceneData; // what is open

private:
    static inline Ref<SceneHomeManager> instance;
};
