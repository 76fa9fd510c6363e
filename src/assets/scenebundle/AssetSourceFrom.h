// AssetSourceFrom: where a bundle comes from. All but the store's asset packs mean the content server.
#pragma once

ENUM(AssetSourceFrom, Resource, CDN, GooglePack, StreamingAsset, HotFix)
