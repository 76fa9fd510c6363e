// AssetBundleVersionInfo: a bundle in a list of versions, with the place that it has in a larger file.
// Not in use yet: ConvertData, GetWillDwonloadSize.
#pragma once

// The same, as those who open such a file want it.
class ItemBundleData final : public Record {
    DESCRIBED(ItemBundleData)
    std::string assetBundleName, packageFileName, packageTypeName, md5;
    long long startPos = 0;
    int size = 0;
};

class AssetBundleVersionInfo final : public Record {
    DESCRIBED(AssetBundleVersionInfo)

    std::string name;
    std::string packFullName; // of the larger file: its type, "$", the rest
    std::string crc, hash;
    int offset = 0; // bytes, as the next
    unsigned size = 0;
    std::string path; // below the folder of downloads

    // Whether both mean the same contents.
    bool operator==(const AssetBundleVersionInfo& other) const {
        return name == other.name && hash == other.hash;
    }
    std::string ToString() const;
    Shared<ItemBundleData> ConvertData() const;
    long long GetWillDwonloadSize() const; // bytes that are missing on the device
};
