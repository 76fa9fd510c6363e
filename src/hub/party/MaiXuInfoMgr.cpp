/*
 * Keeps the queue in a plain list, whose order is the order of joining.
 */
#include "hub/party/MaiXuInfoMgr.h"

DESCRIBE(MaiXuInfo, Record, FIELDS(id, power, state))

Shared<MaiXuInfo> MaiXuInfoMgr::FindInfoByIndex(int index) const {
    // With three waiting, 0 to 2 are valid; -1 and 3 give null.
    return index >= 0 && index < TotalItemCount() ? MItemDataList[index] : nullptr;
}

Shared<MaiXuInfo> MaiXuInfoMgr::FindInfoById(int id) const {
    for (const auto& item : MItemDataList)
        if (item->id == id)
            return item;
    return nullptr;
}

void MaiXuInfoMgr::AddOrUpdateInfo(const Shared<MaiXuInfo>& item) {
    // A known id changes nothing, not even its power or state.
    if (!FindInfoById(item->id))
        MItemDataList.push_back(item);
}
void MaiXuInfoMgr::AddOrUpdateInfo(const Infos& items) {
    for (const auto& item : items)
        AddOrUpdateInfo(item);
}

void MaiXuInfoMgr::RemoveInfo(int id) {
    // An id that isn't waiting is ignored.
    if (auto item = FindInfoById(id))
        MItemDataList.Remove(item);
}
