// StageScene: what a game's rules, and the server's own people, need of a scene: where things stand, as in the document that
// clients get. games.yaml has what they can't find there.
#pragma once

#include "engine/data/Json.h"
#include "engine/data/Yaml.h"
#include "engine/math/Vector.h"

#include <string>
#include <vector>

class StageScene {
public:
    explicit StageScene(const std::string& roomId);

    struct Thing {
        std::string guid;
        engine::Vector3 place;
        Json tag = {}, points = {}, event = {}; // their components; null without one
    };
    std::vector<Thing> Tagged(const std::string& tag,
                              const std::string& args = "") const; // "" for any
    // Where one begins, and is again after a fall: those of a thing, or all.
    static std::vector<engine::Vector3> PointsOf(const Thing& thing);
    std::vector<engine::Vector3> Points() const;
    // In the middle of the zone with that event; throws without one.
    engine::Vector3 ZoneOf(const std::string& eventKey) const;

    engine::Vector3 entrance;

private:
    std::vector<Thing> things_;
};

const engine::Yaml& GamesFile();
std::vector<engine::Vector3> PointsIn(const engine::Yaml& way); // [[1, 0, 2], [3, 0, 2]]
