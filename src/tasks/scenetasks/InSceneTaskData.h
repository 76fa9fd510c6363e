// InSceneTaskData: something to do in a scene.
#pragma once

class InSceneTaskData final : public Record {
    DESCRIBED(InSceneTaskData)

    static constexpr int Done = 2;

    Text task_id, task_name, task_icon, task_content;
    Text task_extend; // the way there: "x,y,z,distance;x,y,z"
    Text guide_id;    // "0": nothing leads there
    int task_status = 0;

    bool HasGuide() const { return !guide_id.empty() && guide_id != "0"; }
    struct Way {
        std::vector<Vector3> points;
        float distance = 0; // from which one has arrived
    };
    static Way ReadWay(const std::string& text); // without what is no point
};
