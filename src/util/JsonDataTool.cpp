#include "util/JsonDataTool.h"

// Halves go away from zero, and there is no "-0.00".
static std::string Part(float value) {
    return engine::ToFixed(std::round(value * 100.0) / 100 + 0.0, 2);
}

Json JsonDataTool::RefJson(Quaternion T) {
    return RefJson(Vector3(T.x, T.y, T.z)).Set("w", Part(T.w));
}
Json JsonDataTool::RefJson(Colour T) {
    return Json::Object({{"r", Part(T.r)}, {"g", Part(T.g)}, {"b", Part(T.b)}, {"a", Part(T.a)}});
}
Json JsonDataTool::RefJson(Vector3 point) {
    return RefJson(Vector2(point)).Set("z", Part(point.z));
}
Json JsonDataTool::RefJson(Vector2 point) {
    return Json::Object({{"x", Part(point.x)}, {"y", Part(point.y)}});
}
