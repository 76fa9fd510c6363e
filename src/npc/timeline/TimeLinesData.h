// TimeLinesData: what happens in a scene, step by step.
#pragma once

class TimeLinesData : public Record {
    DESCRIBED(TimeLinesData)
};
