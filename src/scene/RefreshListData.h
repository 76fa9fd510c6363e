// RefreshListData: a page of a list of rooms.
#pragma once

#include "proto/records/RoomData.h"

class RefreshListData : public Record {
    DESCRIBED(RefreshListData)

    int begin = 0; // where the server goes on
    int page = 0, pageSize = 0, total = 0, pageMax = 0;
    List<Shared<RoomData>> room_list;
};
