// SKDialogCtr: the ship's story: lines of its timeline that all watch at once, those that tasks tell, and the girl whom one
// brings what was done.
#pragma once

#include "core/Singleton.h"

namespace Protos {
struct SStage;
struct SStageStartPush;
} // namespace Protos

class SKDialogCtr final : public CSingletion<SKDialogCtr> {
    DESCRIBED(SKDialogCtr)
    SKDialogCtr();

    // -- What all watch ------------------------------------------------------------------------------------------------------
    void SStagePush(const Protos::SStageStartPush& push);
    void SStageFinishPush(); // the others have seen it, too
    void UnFinishDia(
        const Protos::SStage& stage); // began before the user came back; it isn't shown again
    std::uint32_t StageId = 0;        // 0: none that the user still watches
    std::string TriggerId;            // its line

    // -- One line at a time --------------------------------------------------------------------------------------------------
    void StartLine(const std::string& linename,
                   const Callback<>& action); // once it has ended by itself
    void EndLine();
    bool IsTelling(const std::string& linename) const { return linename == curdialogname; }

    // -- The girl, and nodes of timelines ------------------------------------------------------------------------------------
    bool JudgeHaveTask() const; // one that isn't handed in yet
    bool JudgeTaskIsFinish() const;
    void AllocationTask();
    void SubmitTask();

    // In plots the user plays whoever has the number of their seat, from 0.
    static bool GetPlayerModel(int index);
    static Ref<Node> GetPlayerModelByObj(int index); // none for all others

    void Reset(bool isdestory);

private:
    void GetInstance_OnLineEnd(const std::string& lineName);
    void SStageFinish();
    void EndStart_Pot();

    std::string curdialogname; // "": none
    Callback<> curcallback;
};
