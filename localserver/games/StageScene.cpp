/*
 * Reads a room's scene document once, in the constructor, and keeps each thing's guid, its place
 * and up to three of its components. What games ask afterwards, by tag, by event or for points to
 * stand on, only searches that list. The two free functions serve games.yaml instead: the file
 * itself, and ways written there as lists of coordinates.
 */
#include "localserver/games/StageScene.h"

#include "localserver/Answers.h"
#include "localserver/World.h"

using engine::Yaml;

const Yaml& GamesFile() {
    static const Yaml file = Answers::File("games.yaml");
    return file;
}

std::vector<Vector3> PointsIn(const Yaml& way) {
    std::vector<Vector3> points;
    for (const Yaml& at : way.Items()) {
        auto number = [&](int i) { return engine::ToFloat(at.Items().at(i).AsText()); };
        points.emplace_back(number(0), number(1), number(2));
    }
    return points;
}

StageScene::StageScene(const std::string& roomId) {
    auto room = World::FindRoom(roomId);
    auto document =
        room ? DocumentOf(*room) : engine::Failure("games.yaml: there is no room " + roomId);
    // A room that isn't there and a document that can't be had end alike, so no StageScene exists
    // without its document.
    if (!document)
        throw Error(document.error());
    for (const Json& thing : (*document)["scene_data"]["mbuilds"][0].Items()) {
        Thing known{.guid = thing["guid"].AsText(),
                    .place = Vector3::Parse(thing["pos"].AsText()).value_or(Vector3())};
        if (thing["id"] == "born_point")
            entrance = known.place;
        for (const Json& text : thing["objcomponents"].Items()) {
            // Components are JSON written as text inside the JSON. One that can't be parsed
            // becomes null, fits none of the kinds below and is passed over.
            Json component = Json::Parse(text.AsText()).value_or(Json());
            const std::string kind = component["componentkey"].AsText();
            if (kind == "TagComponent")
                known.tag = component;
            else if (kind == "RevivePointComponent")
                known.points = component["points"];
            else if (kind == "TriggerEventComponent")
                known.event = component;
        }
        things_.push_back(known);
    }
}

std::vector<StageScene::Thing> StageScene::Tagged(const std::string& tag,
                                                  const std::string& args) const {
    std::vector<Thing> found;
    for (const Thing& thing : things_)
        if (thing.tag["tag"] == tag && (args.empty() || thing.tag["args"] == args))
            found.push_back(thing);
    return found;
}

std::vector<Vector3> StageScene::PointsOf(const Thing& thing) {
    std::vector<Vector3> points;
    for (const Json& point : thing.points.Items()) {
        const Json& at = point["revivepoint"];
        // Points are relative to their thing: one at (10, 0, 5) with a point (1, 0, 2) gives (11,
        // 0, 7).
        points.push_back(thing.place +
                         Vector3(at["x"].AsFloat(), at["y"].AsFloat(), at["z"].AsFloat()));
    }
    return points;
}

std::vector<Vector3> StageScene::Points() const {
    std::vector<Vector3> points;
    for (const Thing& thing : things_)
        for (Vector3 point : PointsOf(thing))
            points.push_back(point);
    return points;
}

Vector3 StageScene::ZoneOf(const std::string& eventKey) const {
    // If several things have that event, the first in the document's order counts.
    for (const Thing& thing : things_)
        if (thing.event["eventkey"] == eventKey)
            return thing.place;
    throw Error("a stage has no " + eventKey);
}
