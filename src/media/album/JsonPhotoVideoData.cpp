/*
 * Describes the album's page and its entries, with their fields.
 */
#include "media/album/JsonPhotoVideoData.h"

DESCRIBE(JsonPhotoVideoDataList, Record, FIELDS(album_id, album_url, create_time, album_url_show))
DESCRIBE(JsonPhotoVideoData, Record, FIELDS(total, list))
