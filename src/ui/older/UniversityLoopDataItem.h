// UniversityLoopDataItem: the base of cells in lists that build only the rows in sight.
#pragma once

class UniversityLoopDataItem : public Behaviour {
    DESCRIBED(UniversityLoopDataItem)

    virtual void Init() {} // once, before the first record
    virtual void SetItemData(const Any& itemData, int itemIndex) {
        thisData = itemData;
        index = itemIndex;
    }

    Any thisData;
    int index = 0;
};

// UniversityLoopData: a row of JSON as such a cell's record.
class UniversityLoopData : public Record {
    DESCRIBED(UniversityLoopData)

    Json jsondata;
};
