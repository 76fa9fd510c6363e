/*
 * Names the fields of each album and show record; one added to a struct must be named here too.
 */
#include "ugc/cloth/ClothReplies.h"

DESCRIBE(AlbumList::AlbumData, Record, FIELDS(album_id, album_url, album_url_show, create_time))
DESCRIBE(AlbumList, Record, FIELDS(list))
DESCRIBE(AlbumListData, BasePage, FIELDS(list))
DESCRIBE(VideoShowData, Record, FIELDS(album_id, album_url, show_id, create_time, dz_num))
DESCRIBE(UserShowResponse, VantaClient::BaseResponse, FIELDS(show_list))
