// DataReportCtr: tells the server which rooms users see, enter and stay in.
#pragma once

#include "core/Singleton.h"

class DataReportCtr final : public CSingletion<DataReportCtr> {
    DESCRIBED(DataReportCtr)

    void ReportroomStayReport(const std::string& room_id, float duration); // in seconds
};
