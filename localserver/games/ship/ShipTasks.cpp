/*
 * Picks tasks from a table and counts the steps done in them. Next turns a seat and a number of
 * finished tasks into a fresh STask, and Advance changes that task in the caller's hands; no
 * progress is kept here.
 */
#include "localserver/games/ship/ShipTasks.h"

#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "localserver/games/StageScene.h"

#include <algorithm>

static const Json& Row(const std::string& taskId) {
    static const Json rows = Json::Parse(engine::Files::Read(engine::Files::ContentFolder() +
                                                             "/tables/vantor_task_spacewolf.json")
                                             .value())
                                 .value();
    for (const Json& row : rows.Items())
        if (row["task_id"] == taskId)
            return row;
    throw Error("games.yaml: the ship has no task " + taskId);
}

static std::vector<std::string> Points(const Json& texts) {
    auto points = engine::Split(texts.AsText(), ";");
    std::erase(points, "");
    return points;
}

Protos::STask ShipTasks::Next(std::uint32_t seat, std::uint32_t done) {
    const auto& order = GamesFile()["ship-tasks"].Items();
    // Seats count from 1. With five tasks listed, seat 3 after four done gets (2 + 4) % 5 = 1, the
    // second entry.
    const Json& row = Row(order.at((seat - 1 + done) % order.size()).AsText());
    Protos::STask task;
    task.TaskId = std::uint32_t(row["task_id"].AsInt());
    task.TaskType = std::uint32_t(row["task_type"].AsInt());
    task.NeedNum = std::uint32_t(row["task_num"].AsInt());
    task.StartPos = Points(row["task_begin_point"]);
    task.EndPos = Points(row["task_end_point"]);
    return task;
}

std::string ShipTasks::Advance(Protos::STask& task, const std::string& end) {
    if (task.Finish)
        return "This is done already";
    // Erasing the end is what makes a second report of it fail. An empty one skips this and just
    // counts.
    if (!end.empty() && std::erase(task.EndPos, end) == 0)
        return "Somebody has taken it already";
    task.Finish = ++task.CompleteNum >= task.NeedNum;
    return "";
}
