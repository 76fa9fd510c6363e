// SceneDocuments: the saved scenes of the rooms, as clients build them thing by thing. They are made of the
// scene files of content/, so a room is written once and looks the same in both.
#pragma once

#include "engine/data/Json.h"

class SceneDocuments {
public:
    // Springs throw the racers of the obstacle race at the speed of their power, and everybody else much higher.
    enum class For { Everybody, Racers };
    // Of content/scenes/NAME.yaml, for the scene with that id.
    static Result<Json> Of(const std::string& name, const std::string& sceneId,
                           For people = For::Everybody);
    // The same when clients get the scene as a bundle: only the place where people come in.
    static Result<Json> InBundle(const std::string& name, const std::string& sceneId);
};
