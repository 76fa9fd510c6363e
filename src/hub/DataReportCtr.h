// DataReportCtr: tells the server which rooms and posts users see, enter and stay in.
// Not in use yet: RportroomFollowReport.
#pragma once

#include "core/Singleton.h"

class RoomData;

class DataReportCtr final : public CSingletion<DataReportCtr> {
    DESCRIBED(DataReportCtr)

    void Report(const List<Shared<RoomData>>& rooms); // shown on the hub's pages
    void ReportroomJoinReport(const std::string& room_id, const std::string& room_id_server);
    void ReportroomStayReport(const std::string& room_id, float duration); // in seconds
    void RportroomFollowReport(const std::string& room_id, const std::string& uid);
    void PostExposureReport(const std::string& exposure, const Callback<Json>& complete,
                            const Callback<Json>& error);
};
