/*
 * Counts the seconds of a recording and shows them on a label and a bar until the limit is
 * reached. A tap on RecordVideo() and the loop at its limit both end in StopRecord(), which tells
 * the listeners once.
 */
#include "media/recording/recordvideotime.h"

#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "util/UtilTool.h"

DESCRIBE(recordvideotime, Behaviour, FIELDS(countime, time, counttime, countbar, recordpan),
         METHODS(RecordVideo))

void recordvideotime::Created() { counttime->SetText(UtilTool::GetTimeTex(countime)); }

bool recordvideotime::RecordVideo() {
    record ? StopRecord() : StartRecord();
    return record;
}

void recordvideotime::StartRecord() {
    record = true;
    curtime = 0;
    Show();
    StartRoutine(IRecordLoop(++run_));
}

void recordvideotime::StopRecord() {
    if (!std::exchange(record, false))
        return;
    Show();
    completerecord();
}

// The recording ends with its page.
void recordvideotime::Disabled() {
    // Unlike StopRecord(), this doesn't call completerecord.
    if (std::exchange(record, false) && recordpan)
        recordpan->SetActive(false);
}

void recordvideotime::Show() {
    recordpan->SetActive(record);
    time->SetText(UtilTool::GetTimeTex(curtime));
    // With countime 10, three seconds fill 0.3 of the bar; max() keeps a limit of 0 from dividing
    // by zero.
    countbar->SetFillAmount(float(curtime) / float(std::max(countime, 1)));
}

Routine recordvideotime::IRecordLoop(int run) {
    for (;;) {
        co_await Seconds(1);
        if (!record || run != run_)
            co_return;
        ++curtime;
        Show();
        if (curtime >= countime)
            StopRecord();
    }
}
