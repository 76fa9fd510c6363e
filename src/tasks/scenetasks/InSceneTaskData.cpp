#include "tasks/scenetasks/InSceneTaskData.h"

DESCRIBE(InSceneTaskData, Record,
         FIELDS(task_id, task_name, task_icon, task_content, task_extend, guide_id, task_status))

// Each entry may have a distance, and the last but one tells how near to the end is near enough.
InSceneTaskData::Way InSceneTaskData::ReadWay(const std::string& text) {
    Way way;
    float distance = 0;
    for (const std::string& entry : engine::Split(text, ";")) {
        std::vector<float> numbers;
        for (const std::string& part : engine::Split(entry, ","))
            numbers.push_back(float(engine::ParseNumber(part).value_or(NAN)));
        if (numbers.size() < 3 || !std::isfinite(numbers[0] + numbers[1] + numbers[2]))
            continue;
        if (!way.points.empty())
            way.distance = distance;
        distance = numbers.size() > 3 && std::isfinite(numbers[3]) ? numbers[3] : 0;
        way.points.push_back({numbers[0], numbers[1], numbers[2]});
    }
    return way;
}
