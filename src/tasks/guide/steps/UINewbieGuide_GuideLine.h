// UINewbieGuide_GuideLine: dots on the ground that lead the user along a path, or to their vehicle, as a part of a
// guide's step.
#pragma once

#include "tasks/scenetasks/CreatGuiderLinerender.h"

class UINewbieGuide_GuideLine final : public Behaviour {
    DESCRIBED(UINewbieGuide_GuideLine)

    // "9,0,-20;2,0,-27.5,1.5": places, and how near the last one is to be. "govehicle": to the user's vehicle, until they
    // sit in it. `camera` says by how many degrees it looks past the way. `endAction` runs once, on arrival.
    void InitGuideLine(const std::string& line, const std::string& camera,
                       const Callback<>& endAction);
    bool GuideLineIsNext() const { return mGuideLineIsEnd; }

protected:
    void Created() override;
    void FixedStep() override;
    void Disabled() override { dots_.reset(); } // the way goes on once it shows again

private:
    void VehicleGuideLine(const Ref<Node>& vehicle);
    void SetCameraRotate();
    void ClearGuideLine();
    void End();

    std::vector<Vector3> mGuideLineList; // what is left of the way
    std::unique_ptr<CreatGuiderLinerender> dots_;
    Ref<Node> mVehicle;
    bool mGuideLineIsEnd = true, isToVehicle_ = false;
    float mJupdeDist = 2;
    float RotateY = 10;
    Callback<> mGuideLineEndAction;
};
