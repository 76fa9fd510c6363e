#include "ugc/cloth/ClothReplies.h"

DESCRIBE(AlbumListData, BasePage, FIELDS(list))
DESCRIBE(VideoShowData, Record, FIELDS(album_id, album_url, show_id, create_time, dz_num))
DESCRIBE(UserShowResponse, VantaClient::BaseResponse, FIELDS(show_list))
