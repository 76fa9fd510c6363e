// MaiXuInfoMgr: who waits for a microphone in a party, in their order. Nobody waits twice.
#pragma once

class MaiXuInfo : public Record {
    DESCRIBED(MaiXuInfo)

    int id = 0, power = 0, state = 0;
};

class MaiXuInfoMgr {
public:
    using Infos = List<Shared<MaiXuInfo>>;

    MaiXuInfoMgr() = default;
    explicit MaiXuInfoMgr(const Infos& items) : MItemDataList(items) {}

    int TotalItemCount() const { return int(MItemDataList.size()); }
    Shared<MaiXuInfo> FindInfoByIndex(int index) const; // both: null when there is none
    Shared<MaiXuInfo> FindInfoById(int id) const;

    void AddOrUpdateInfo(const Shared<MaiXuInfo>& item); // who waits already keeps their place
    void AddOrUpdateInfo(const Infos& items);
    void RemoveInfo(const Shared<MaiXuInfo>& item) { RemoveInfo(item->id); }
    void RemoveInfo(int id);
    void RemoveInfos() { MItemDataList.clear(); }

    Infos MItemDataList;
};
