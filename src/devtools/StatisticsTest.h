// StatisticsTest: the developers' buttons that record downloads and write the lists of PTController.
#pragma once

#include "assets/cache/statisticsType.h"

class StatisticsTest final : public Behaviour {
    DESCRIBED(StatisticsTest)

    void Created() override;

    // The buttons, by their nodes' names.
    void s(); // a visit to a scene begins
    void e(); // and ends
    void an();
    void ad();
    void c();

private:
    void ShowStart(bool isShown);

    bool isopen = true;
    statisticsType _auto = statisticsType::Null; // which downloads are recorded
};
