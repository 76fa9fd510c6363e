// OperatingStepManager: what has been done in the editors of scenes and homes, to undo it and do it again:
//
//   auto step = Create<DecorateStep::OperatingStepsData>(build, DecorateStep::StepType::move);
//   step->SetRevokeData(before);
//   step->SetStepData(after);
//   OperatingStepManager::AddSteps(step);
#pragma once

namespace DecorateStep {

ENUM(StepType, move, rot, sca, delete_, copy, look)

class IOperatingSteps {
public:
    virtual ~IOperatingSteps() = default;
    virtual void Revoke(StepType type, const Any& revokedata) = 0;
    virtual void Recovery(StepType type, const Any& stepdata) = 0;
};

class OperatingStepsData final : public Record {
public:
    OperatingStepsData(const Ref<IOperatingSteps>& caller, StepType type)
        : mcaller(caller), msteptype(type) {}
    void SetRevokeData(const Any& data) { revokedata = data; }
    void SetStepData(const Any& data) { stepdata = data; }
    void Revoke();
    void Recovery();

private:
    Ref<IOperatingSteps> mcaller;
    StepType msteptype;
    Any revokedata, stepdata;
};

} // namespace DecorateStep

// Tells MoxEventType::RefreshOperatingStep of each change.
class OperatingStepManager {
    using Step = Shared<DecorateStep::OperatingStepsData>;

public:
    static void AddSteps(const Step& step);
    static void Revoke();
    static void Recovery();
    static void ClearSteps(); // with the editor
    static bool CanRevoke() { return bool(GetRevokeData()); }
    static bool CanRecovery() { return bool(GetRecoveryData()); }
    static Step GetRevokeData();
    static Step GetRecoveryData();

private:
    static inline PerWorld<std::vector<Step>> steps;
    static inline PerWorld<int> applied; // how many of them; those behind are undone
};
