/*
 * Passes presses of the developers' buttons on to PTController, and shows either the start or the
 * end button.
 */
#include "devtools/StatisticsTest.h"

#include "assets/cache/PTController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"

DESCRIBE(StatisticsTest, Behaviour, FIELDS(isopen, _auto), METHODS(s, e, an, ad, c))

void StatisticsTest::Created() {
    // When isopen is off, the recording mode is reset to Null, whatever _auto says, and the node
    // hides itself through c().
    PTController::auto_ = isopen ? _auto : statisticsType::Null;
    if (isopen)
        ShowStart(true);
    else
        c();
}

void StatisticsTest::ShowStart(bool isShown) {
    ThisNode().Find("s")->SetActive(isShown);
    ThisNode().Find("e")->SetActive(!isShown);
}

void StatisticsTest::s() {
    ShowStart(false);
    PTController::Instance()->StartScenestatistics();
}
void StatisticsTest::e() {
    ShowStart(true);
    auto room = RoomSync::GetInstance()->GetRoomData();
    // Without room data the visit still ends, under an empty name.
    PTController::Instance()->EndScenestatistics(room ? std::string(room->room_name) : "");
}
void StatisticsTest::an() { PTController::Instance()->ExportNetstatistics(); }
void StatisticsTest::ad() { PTController::Instance()->ExportDownLoadstatistics(); }
void StatisticsTest::c() { ThisNode().SetActive(false); }
