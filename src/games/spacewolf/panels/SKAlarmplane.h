// SKAlarmplane: who calls everybody together, and whom they have found asleep.
#pragma once

class SKModelInfo;

class SKAlarmplane final : public Behaviour {
    DESCRIBED(SKAlarmplane)

    void ShowPlane(const std::string& userid, const List<std::string>& targets);
    void SetActive(bool show);

protected:
    void Destroyed() override { LetGo(); }

private:
    void LetGo(); // of the portrait

    // From the template.
    Ref<Node> plane, have, nohave;
    Ref<SKModelInfo> selfinfo, target1info, targetinfo2;
};
