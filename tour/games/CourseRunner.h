// CourseRunner: somebody who runs and jumps over a course along z as people do it, with stick and jump button, for walks of the
// tour. They look where the next ground is.
#pragma once

class CourseRunner {
public:
    ~CourseRunner() { Stop(); }
    void Step(); // again and again, some twenty times a second
    void Stop(); // stands

private:
    static std::optional<Vector3> Ground(Vector3 near); // what one could stand on there
    static std::optional<Vector3> Next(Vector3 feet);

    std::optional<Vector3> aim_; // where they go, or land
    double jumped_ = 0;
};
