// TaskJianTouModel: the arrow at the user's feet. It turns to the nearest place of the first task or, once that is done, to the
// girl; to another storey it leads by the nearer stairs.
#pragma once

class TaskJianTouModel final : public Behaviour {
    DESCRIBED(TaskJianTouModel)

    void Init(); // there are tasks, or others
    void SetActive(bool show);
    void Stop(bool isstop) { stop = isstop; }

    // From `from`, where to go first on the way to `target`.
    static Vector3 NextOnWay(Vector3 from, Vector3 target);

protected:
    void Created() override;
    void LateFrame() override;

private:
    Ref<Node> GetTarget();

    Ref<Node> childmodel; // the arrow itself
    bool flag = false;    // looks for its target in every second frame
    bool stop = false;
};
