/*
 * Describes a bundle's version, turns it into the form for reading it out of a larger file, and
 * compares its size with what is on the device.
 */
#include "assets/scenebundle/AssetBundleVersionInfo.h"

#include "core/util/PlatformDefine.h"
#include "engine/files/Files.h"

DESCRIBE(ItemBundleData, Record,
         FIELDS(assetBundleName, packageFileName, packageTypeName, startPos, size, md5))
DESCRIBE(AssetBundleVersionInfo, Record, FIELDS(name, packFullName, crc, hash, offset, size, path))

std::string AssetBundleVersionInfo::ToString() const {
    return Format("[name={0}, crc={1}, hash={2}]", name, crc, hash);
}

Shared<ItemBundleData> AssetBundleVersionInfo::ConvertData() const {
    auto item = Create<ItemBundleData>();
    item->assetBundleName = name;
    item->packageFileName = packFullName;
    // "main$12" gives "main"; without a "$" the whole name is kept.
    item->packageTypeName = packFullName.substr(0, packFullName.rfind('$'));
    item->startPos = offset;
    item->size = int(size);
    item->md5 = hash;
    return item;
}

// A file that is too long isn't this one.
long long AssetBundleVersionInfo::GetWillDwonloadSize() const {
    auto file = engine::Files::Below(brask::PlatformDefine::downloadSavePath(), path);
    // No file, or a negative size, counts as 0 bytes. With 400 of 1000 bytes there, 600 are
    // missing.
    long long there = file ? std::max(0ll, engine::Files::Size(*file)) : 0;
    return there < size ? size - there : size;
}
