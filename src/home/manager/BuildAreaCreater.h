// BuildAreaCreater: parts a space into cells to build in, and shows their outlines when it has one to copy.
#pragma once

struct BuildCell {
    Vector3 size{1, 1, 1};
    Vector3 pos;
};

class BuildAreaCreater final : public Behaviour {
    DESCRIBED(BuildAreaCreater)

    Vector3 startpos;
    int x = 20, y = 20, height = 5; // cells across, deep and high
    Vector3 size{1, 1, 1};          // of each
    Ref<Node> outlineCube;
    std::vector<BuildCell> buildCells;

protected:
    void FirstRun() override;
};
