// Transport: the timetables of buses, and the trains of scenes; see transport.yaml.
#include "engine/data/Yaml.h"
#include "localserver/Answers.h"

using engine::Yaml;

// Answers from transport.yaml, where each scene has its entry: TrainOf gives a scene's train as it
// stands there, or an empty object. Vehicles lists the buses, which all share the scene's one
// route. Route turns that ring of points so that each bus starts from its own place.
static Yaml Of(const std::string& sceneId) { return Answers::File("transport.yaml")[sceneId]; }

Json TrainOf(const std::string& sceneId) {
    Yaml transport = Of(sceneId);
    return transport.Has("train") ? transport["train"].ToJson() : Json::Object();
}

// The points of a route from one of them on, as clients know them.
static Json Route(const Yaml& route, int begins) {
    const auto& points = route.Items();
    int count = int(points.size());
    Json line = Json::Array();
    // `begins` counts from 0, ids from 1. With 4 points and `begins` at 2 the ids run 3, 4, 1, 2,
    // and the last leads on to 3, which closes the ring.
    for (int i = begins; i < begins + count; ++i) {
        // A point is a list of four in fixed order: two coordinates, between which a 0 is put,
        // then the values for "tonext" and "tostop".
        const auto& point = points[i % count].Items();
        line.Append(Json::Object(
            {{"scene_vehicle_line_point_id", ToText(i % count + 1)},
             {"scene_vehicle_line_point_nid", ToText((i + 1) % count + 1)},
             {"scene_vehicle_line_point_pos", point[0].AsText() + ";0;" + point[1].AsText()},
             {"scene_vehicle_line_point_tonext", point[2].AsText()},
             {"scene_vehicle_line_point_tostop", point[3].AsText()}}));
    }
    return line;
}

static Json Vehicles(const Question& question) {
    Yaml transport = Of(question["room_id"]);
    Json buses = Json::Array();
    for (const Yaml& bus : transport["buses"].Items())
        buses.Append(
            Json::Object({{"vehicle_id", bus["id"].AsText()},
                          {"vehicle_prefab", bus["model"].AsText()},
                          {"vehicle_stime", "00:00:00"},
                          {"vehicle_etime", "24:00:00"},
                          {"vehicle_line_list",
                           Route(transport["route"], engine::ToInt(bus["begins"].AsText()))}}));
    return Json::Object({{"vehicle_list", buses}});
}

const Answers::List transportAnswers = {{"room/roomVehicle", &Vehicles}};
