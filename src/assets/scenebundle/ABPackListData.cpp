/*
 * Collects bundle names with their assets as records in a list, in the order of the calls; the
 * same bundle pushed twice gives two entries.
 */
#include "assets/scenebundle/ABPackListData.h"

DESCRIBE(ItemABPackData, Record, FIELDS(assetBundleName, assetNames))
DESCRIBE(ABPackListData, Record, FIELDS(mListPackData))

void ItemABPackData::SetData(const std::string& bundle, const List<std::string>& assets) {
    assetBundleName = bundle;
    assetNames = assets;
}

void ABPackListData::PushABBuildItem(const std::string& bundle, const List<std::string>& assets) {
    auto item = Create<ItemABPackData>();
    item->SetData(bundle, assets);
    mListPackData.push_back(item);
}
