#include "server/calls/Replies.h"

DESCRIBE(Action_SysList::Action_Sys, Record,
         FIELDS(action_id, action_name, action_desc, action_icon, action_file, action_trans,
                action_json))
DESCRIBE(Action_SysList, Record, FIELDS(action_list))
DESCRIBE(TShowList::GoodItem, Record, FIELDS(goods_id, goods_num, mould_id))
DESCRIBE(TShowList::TShowmouldData, Record,
         FIELDS(mould_id, mould_url, mould_face, mould_body, mould_wear, master, jb, jb_origin, zs,
                zs_origin, mould_name, goods))
DESCRIBE(TShowList, Record, FIELDS(mould_list))
DESCRIBE(AlbumList::AlbumData, Record, FIELDS(album_id, album_url, album_url_show, create_time))
DESCRIBE(AlbumList, Record, FIELDS(list))
DESCRIBE(ComentListData, Record, FIELDS(content, create_time))
DESCRIBE(StartListData, Record, FIELDS(user_id, nickname, cnickname, avatar, create_time))
DESCRIBE(CirClePostShowData, Record, FIELDS(mould_list, comment_list, start_list))
DESCRIBE(UpLoad_Info, Record, FIELDS(image, video, mapping, album_id))
