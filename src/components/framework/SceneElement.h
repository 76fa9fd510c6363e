// SceneElement: a placed object of the scene, with its saved record and its components.
#pragma once

class SceneElement : public Behaviour {
    DESCRIBED(SceneElement)

    std::string guid; // unique in the scene
};
