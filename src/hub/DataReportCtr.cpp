/*
 * Packs each report into a form of texts and sends it quietly through SharedCall. Tell ignores
 * both answer and failure, so its callers never learn that a report was lost; PostExposureReport
 * hands both to its callbacks instead.
 */
#include "hub/DataReportCtr.h"

#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"

DESCRIBE(DataReportCtr, CSingletion<DataReportCtr>)

static void Tell(const std::string& path, const SharedCall::Form& form) {
    SharedCall::Ask(path, form, &SharedCall::Ignore, &SharedCall::Ignore, Asking::Quiet);
}

// One request carries all rooms, as JSON text in a single field: [{"room_id":"7","scene_id":"3"}].
// An empty list is logged and not sent. The entries themselves must not be null.
void DataReportCtr::Report(const List<Shared<RoomData>>& rooms) {
    if (rooms.empty())
        return Log::Error("ROOM DATA IS NULL");
    Json list = Json::Array();
    for (const auto& room : rooms)
        list.Append(Json::Object(
            {{"room_id", std::string(room->room_id)}, {"scene_id", std::string(room->scene_id)}}));
    Tell(PROTOCOLS::roomExposureReport, {{"room_list", list.Write()}});
}

void DataReportCtr::ReportroomJoinReport(const std::string& room_id,
                                         const std::string& room_id_server) {
    Tell(PROTOCOLS::reportroomJoinReport,
         {{"room_id", room_id}, {"room_id_server", room_id_server}});
}

void DataReportCtr::ReportroomStayReport(const std::string& room_id, float duration) {
    Tell(PROTOCOLS::reportroomStayReport, {{"room_id", room_id}, {"duration", ToText(duration)}});
}

void DataReportCtr::RportroomFollowReport(const std::string& room_id, const std::string& uid) {
    Tell(PROTOCOLS::reportroomFollowReport, {{"room_id", room_id}, {"uid", uid}});
}

void DataReportCtr::PostExposureReport(const std::string& exposure, const Callback<Json>& complete,
                                       const Callback<Json>& error) {
    SharedCall::Ask(PROTOCOLS::postExposureReport, {{"exposure", exposure}}, complete, error,
                    Asking::Quiet);
}
