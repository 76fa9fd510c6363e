// SugarPlayerRecordModule: records how the user runs a course, for robots that run it in the same way. The server keeps the
// runs of each course.
// Not in use yet: InRecord.
#pragma once

#include "proto/clients.pb.h"

class SugarPlayerRecordModule final : public Record {
    DESCRIBED(SugarPlayerRecordModule)

    bool InRecord() const { return recording; }
    const std::vector<Protos::SyncUserPosition>& RecordData() const {
        return recordPath.SyncUserPositions;
    }
    void ClearRecordData();
    void StartRecord(); // from the beginning, also while one is recorded; robots stand still
    void StopRecord();  // sends it, too; `finish_time` is how many places it has
    void RecordPlayerSync(
        const Protos::SyncUserPosition& sync); // each time that others are told of the place
    static void UploadRecord(const std::string& scene_id, const std::string& line_data,
                             int finish_time);

private:
    bool recording = false;
    Protos::PlayerPathRecord recordPath;
    int curT = 1;
};
