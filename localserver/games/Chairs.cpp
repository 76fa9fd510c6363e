/*
 * Reads the chairs of a room's scene from its YAML file and gives where one sits on them and where
 * one stands up to. A file that can't be read or parsed ends in a thrown Error, not in an empty
 * list.
 */
#include "localserver/games/Chairs.h"

#include "engine/data/Yaml.h"
#include "engine/files/Files.h"
#include "localserver/World.h"

#include <cmath>

using engine::Yaml;

static Vector3 ToVector(const Yaml& numbers) {
    auto number = [&](int i) { return engine::ToFloat(numbers.Items().at(i).AsText()); };
    return {number(0), number(1), number(2)};
}

Vector3 Chair::Behind() const {
    constexpr float far = 1.3f;
    float way = yaw * engine::DegreesToRadians;
    // At yaw 0 the sine is 0 and the cosine 1, so this is 1.3 less in z.
    return {place.x - std::sin(way) * far, 0, place.z - std::cos(way) * far};
}

std::vector<Chair> ChairsIn(const std::string& roomId) {
    auto room = World::FindRoom(roomId);
    const std::string file =
        engine::Files::ContentFolder() + "/scenes/" + (room ? room->scene_hp : Text()) + ".yaml";
    auto text = engine::Files::Read(file);
    auto scene = text ? Yaml::Parse(*text, file) : engine::Failure(text.error());
    if (!scene)
        throw Error(scene.error());
    std::vector<Chair> chairs;
    for (const auto& [name, chair] : (*scene)["/chairs"].Members())
        chairs.push_back({ToVector(chair["position"]) + ToVector(chair["/seat"]["position"]),
                          ToVector(chair["angles"]).y});
    return chairs;
}
