// ABPackListData: which assets are to be packed into which bundle.
// Not in use yet: PushABBuildItem.
#pragma once

class ItemABPackData final : public Record {
    DESCRIBED(ItemABPackData)
    std::string assetBundleName;
    List<std::string> assetNames;

    void SetData(const std::string& bundle, const List<std::string>& assets);
};

class ABPackListData final : public Record {
    DESCRIBED(ABPackListData)
    void PushABBuildItem(const std::string& bundle, const List<std::string>& assets);
    const List<Shared<ItemABPackData>>& GetListData() const { return mListPackData; }

private:
    List<Shared<ItemABPackData>> mListPackData;
};
