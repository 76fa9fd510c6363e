// RunBallColours: lays another look over the whole picture, softly, and takes it off again.
#pragma once

#include "engine/draw/Effects.h"

class RunBallColours final : public Behaviour {
    DESCRIBED(RunBallColours)

    void Show(const std::string& lookup); // the name of its picture
    void Hide() { isShown_ = false; }

protected:
    void Created() override;
    void PerFrame() override;

private:
    Shared<engine::ColourLookup> colorLookup;
    bool isShown_ = false;
    float part_ = 0;
};
